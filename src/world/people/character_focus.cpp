/*
 * Decides which monster, npc, character or item is in focus. By hand, cycleFocus walks through
 * what is in view and passes the next one to setFocus, which locks it; by itself, stepAutoFocus
 * waits out its delays and then lets chooseFocus weigh the nearest of each kind. There is one
 * field per kind, so chooseFocus may fill several for a moment until keepFocusKind clears the
 * losers. The flags focusLocked and keepFocus sit in client.players and hold a choice against the
 * automatic one.
 */
#include <algorithm>
#include <array>

#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

/// Kinds of focus, in the order in which they win when they are equally near.
namespace FocusKind {
// The values double as positions in the distances array of chooseFocus, so both orders must change
// together.
constexpr int none = -1, monster = 0, npc = 1, character = 2, item = 3;
}

constexpr int itemReach = 48;
constexpr int anyBagItem = 9;  // an item type that needs no free slot

/// A part of the world, edges included.
struct FocusBox {
    int left, right, top, bottom;

    static FocusBox around(const Focusable& middle, int dx, int dy) {
        return {middle.getX() - dx, middle.getX() + dx, middle.getY() - dy, middle.getY() + dy};
    }
    /// Entities stand where their fields say; what they answer as a touched object may be higher.
    template <class Entity>
    bool contains(const Entity& entity) const {
        return entity.x >= left && entity.x <= right && entity.y >= top && entity.y <= bottom;
    }
};

/// The nearest of all that were offered; of two equally near ones the first.
template <class Pointer>
struct NearestFocus {
    const Character& from;
    Pointer found = nullptr;
    int distance = -1;

    void offer(const Pointer& entity) {
        // Distance is the larger of the two axes: 30 across and 10 down count as 30. A distance of
        // -1 means that nothing was offered yet.
        const int away = std::max(std::abs(entity->x - from.x), std::abs(entity->y - from.y));
        if (distance != -1 && away >= distance) return;
        found = entity;
        distance = away;
    }
};

bool isShown(const CharacterPtr& character) {
    return character && !character->isHidden();
}

/// Some people are talked to only from close by.
FocusBox talkBox(const Character& player, const NpcCharacter* npc) {
    constexpr int closeTalker = 6;
    const bool isClose = npc && npc->npcTemplate && npc->npcTemplate->id == closeTalker;
    return isClose ? FocusBox::around(player, 20, 10) : FocusBox::around(player, 80, 30);
}

/// By itself the player takes nothing that he has thrown away.
enum class Choice { byHand, automatic };

NearestFocus<ItemMapPtr> nearestItem(ClientInstance& client, const Character& player, const FocusBox& box,
                                     Choice choice) {
    // A full bag matters only while repeated fire is on; then just items of the type that needs no
    // slot are offered.
    const bool hasRoom = !client.players->repeatedFire.isOn || !player.isBagFull();
    NearestFocus<ItemMapPtr> nearest{player};
    for (const ItemMapPtr& item : client.scene->mapItems) {
        if (!item || !item->itemTemplate || !box.contains(*item)) continue;
        if (choice == Choice::automatic && client.players->isThrownAway(*item)) continue;
        if (hasRoom || item->itemTemplate->type == anyBagItem) nearest.offer(item);
    }
    return nearest;
}

/// Where the selected skill reaches; some classes strike far up.
FocusBox strikeBox(const Character& player) {
    constexpr std::array reachUp{60, 60, 20, 60, 20, 60};
    constexpr int usualReachUp = 20;
    const int classId = player.skillTree ? player.skillTree->id : -1;
    const int up = classId >= 0 && classId < std::ssize(reachUp) ? reachUp[static_cast<std::size_t>(classId)]
                                                                 : usualReachUp;
    const Skill* skill = player.selectedSkill.get();
    const int rangeX = skill ? skill->rangeX : 0, rangeY = skill ? skill->rangeY : 0;
    // For class 0 at (200, 300) with ranges 50 and 5 the box spans x 140 to 260 and y 235 to 325.
    // Downward it ends at most 30 below the player, however long the range.
    return {player.x - rangeX - 10, player.x + rangeX + 10, player.y - up - rangeY,
            std::min(player.y + rangeY + 20, player.y + 30)};
}

}  // namespace

void Character::setFocus(const FocusablePtr& object) {
    const CharacterPtr me = client.players->getMyCharacter();
    // The order of the casts counts: an NpcCharacter is a Character too, so if it were asked for
    // later it would end up in focusChar.
    if (const auto monster = std::dynamic_pointer_cast<Monster>(object)) {
        dropFocus();
        focusMonster = monster;
    } else if (const auto npc = std::dynamic_pointer_cast<NpcCharacter>(object)) {
        me->dropFocus();
        me->focusNpc = npc;
    } else if (const auto character = std::dynamic_pointer_cast<Character>(object)) {
        if (me->focusChar != character) me->autoFocusDelay = 0;  // he fights no more
        me->dropFocus();
        me->focusChar = character;
    } else if (const auto item = std::dynamic_pointer_cast<ItemMap>(object)) {
        me->dropFocus();
        me->focusItem = item;
    }
    // From now on stepAutoFocus leaves the choice alone while it is in view.
    client.players->focusLocked = true;
}

void Character::dropFocus() {
    focusMonster = nullptr;
    clearNpcFocus();
    focusChar = nullptr;
    focusItem = nullptr;
    if (isLocalPlayer) client.players->keepFocus = false;
}

void Character::clearNpcFocus() {
    if (isLocalPlayer) focusNpc = nullptr;
}

void Character::keepFocusKind(int kind) {
    client.players->keepFocus = false;
    // FocusKind::none clears nothing; chooseFocus passes it when its searches found nothing, and
    // the fields are empty by then.
    if (kind < FocusKind::monster || kind > FocusKind::item) return;
    if (kind != FocusKind::monster) focusMonster = nullptr;
    if (kind != FocusKind::npc) clearNpcFocus();
    if (kind != FocusKind::character) focusChar = nullptr;
    if (kind != FocusKind::item) focusItem = nullptr;
}

void Character::cycleFocus() {
    // During a skill pose or a shot the list is rebuilt only if an earlier one had entries.
    if ((posing.skillPose || arrow || dart) && focusCandidates.empty()) return;
    const Camera& camera = client.scene->camera;
    const FocusBox view{camera.x + 10, camera.x + client.display->screenWidth - 10, camera.y + 10,
                        camera.y + client.scene->view.height};
    std::size_t next = 0;
    focusCandidates.clear();
    const auto add = [&](const auto& entity, const auto& focused) {
        focusCandidates.push_back(entity);
        // Taken after the push, the size is the place after the focused one. The third of five
        // gives 3, the fourth entry; the last gives 5, which wraps to 0 below; without a match
        // next stays 0.
        if (entity == focused) next = focusCandidates.size();
    };

    constexpr int neverFocused = -114, pitMap = 129, pitEdge = 264;
    const bool seesPlayers = client.map->mapId != pitMap || y > pitEdge;
    for (const CharacterPtr& other : client.scene->characters)
        if (seesPlayers && isShown(other) && view.contains(*other) && other->charId != neverFocused)
            add(other, focusChar);
    // In this mode items and npcs are left out, and monsters are taken by canAttackMonster instead
    // of by the view.
    if (isFightingPkMode()) {
        for (const MonsterPtr& monster : client.scene->monsters)
            if (canAttackMonster(monster.get())) add(monster, focusMonster);
    } else {
        for (const ItemMapPtr& item : client.scene->mapItems)
            if (item && item->itemTemplate && view.contains(*item)) add(item, focusItem);
        for (const MonsterPtr& monster : client.scene->monsters)
            if (monster && !monster->isDead() && view.contains(*monster)) add(monster, focusMonster);
        for (const NpcPtr& npc : client.scene->npcs)
            if (isShown(npc) && view.contains(*npc)) add(npc, focusNpc);
    }

    if (focusCandidates.empty()) {
        dropFocus();
        client.players->focusLocked = false;
    } else {
        setFocus(FocusablePtr(focusCandidates[next < focusCandidates.size() ? next : 0]));
    }
}

void Character::stepAutoFocus() {
    constexpr int pauseAfterAttack = 200;
    bool& focusLocked = client.players->focusLocked;
    if (posing.skillPose || arrow || dart) {
        // Set anew on every step of the pose or shot, so the 200 steps of rest count from its end.
        autoFocusDelay = pauseAfterAttack;
        return;
    }
    if (autoFocusDelay > 0) {
        --autoFocusDelay;
        return;
    }
    if (focusMonster && focusMonster->isDead()) focusChar = nullptr;  // a fighter of another duel
    if (client.players->keepFocus && focusChar) return;
    if (focusLocked && focusChar && !isShown(focusChar)) focusChar = nullptr;
    // An attackable character in focus isn't replaced by the automatic choice, and the steps
    // picked by isEvery(2) choose nothing.
    if (isEvery(2) || canAttackCharacter(focusChar.get())) return;
    if (focusLocked && isFocusInView()) return;
    focusLocked = false;
    chooseFocus();
    if (isFightingPkMode()) keepFoesInFocus();
}

// Runs after chooseFocus has settled on one kind, so in this mode the result may be no focus at
// all.
void Character::keepFoesInFocus() {
    if (focusMonster && !focusMonster->isPet) focusMonster = nullptr;
    focusNpc = nullptr;
    focusItem = nullptr;
}

bool Character::isFocusInView() const {
    const Camera& camera = client.scene->camera;
    // Ten wider at the sides, where cycleFocus is ten narrower, so a target isn't lost just by
    // stepping over the edge. With a width of 320 and the camera at 0, x up to 310 can be picked
    // and up to 330 is kept.
    const FocusBox view{camera.x - 10, camera.x + client.display->screenWidth + 10, camera.y,
                        camera.y + client.display->screenHeight - client.scene->view.bottomBarHeight + 10};
    return (focusMonster && !focusMonster->isDead() && view.contains(*focusMonster)) ||
           (isShown(focusNpc) && view.contains(*focusNpc)) || (focusChar && view.contains(*focusChar)) ||
           (focusItem && view.contains(*focusItem));
}

/// What is focused stays so while it is near; else the nearest of all kinds is taken.
void Character::chooseFocus() {
    FocusBox talk = talkBox(*this, focusNpc.get());
    if (isShown(focusNpc) && talk.contains(*focusNpc)) return keepFocusKind(FocusKind::npc);
    clearNpcFocus();
    NearestFocus<NpcPtr> npc{*this};
    for (const NpcPtr& other : client.scene->npcs) {
        if (!isShown(other)) continue;
        talk = talkBox(*this, other.get());
        if (talk.contains(*other)) npc.offer(other);
    }
    focusNpc = npc.found;

    // An item still near is kept; keepFocusKind then drops the npc found just above.
    if (focusItem && talk.contains(*focusItem)) return keepFocusKind(FocusKind::item);
    const auto item = nearestItem(
        client, *this, focusItem ? talk : FocusBox::around(*this, itemReach, itemReach), Choice::automatic);
    focusItem = item.found;

    // Fire that goes on by itself goes on at the next monster, and at nobody whom the player hasn't chosen.
    const RepeatedFire& fire = client.players->repeatedFire;
    const FocusBox reach = strikeBox(*this);
    const auto isInReach = [&](const MonsterPtr& one) {
        return one && !one->isDead() && reach.contains(*one) && canAttackMonster(one.get());
    };
    // Likewise a monster that can still be struck stays, though a nearer npc or item was found
    // above.
    if (isInReach(focusMonster)) return keepFocusKind(FocusKind::monster);
    NearestFocus<MonsterPtr> monster{*this};
    for (const MonsterPtr& other : client.scene->monsters)
        if (isInReach(other) && !(fire.isOn && other->isPet)) monster.offer(other);
    focusMonster = monster.found;

    // Must follow the monster search, since isAtHand reads the result: with repeated fire on and a
    // monster to strike, no character but fire.foe is taken. Without such a monster, those who
    // can't be attacked are allowed too.
    const bool strikesMonster = focusMonster && !isSupportSkill();
    const auto isAtHand = [&](const CharacterPtr& other) {
        const bool isUnasked =
            fire.isOn && other != fire.foe && (strikesMonster || canAttackCharacter(other.get()));
        return isShown(other) && reach.contains(*other) && !isUnasked;
    };
    if (isAtHand(focusChar)) return keepFocusKind(FocusKind::character);
    NearestFocus<CharacterPtr> character{*this};
    // While a death is pending no new character is searched for, and focusChar becomes empty.
    if (!pendingDeath)
        for (const CharacterPtr& other : client.scene->characters)
            if (isAtHand(other)) character.offer(other);
    focusChar = character.found;

    int winner = FocusKind::none, nearest = -1;
    const std::array distances{monster.distance, npc.distance, character.distance, item.distance};
    for (int kind = 0; kind < std::ssize(distances); ++kind) {
        const int distance = distances[static_cast<std::size_t>(kind)];
        // Only a strictly nearer kind takes over. With monster 40, npc 25, character 25 and no
        // item, npc beats monster, the equal character doesn't beat npc, and -1 is skipped: the
        // winner is npc.
        if (distance == -1 || (nearest != -1 && distance >= nearest)) continue;
        nearest = distance;
        winner = kind;
    }
    keepFocusKind(winner);
}

void Character::focusNearestItem() {
    // A search by hand may return items that were thrown away, and it leaves the other focus
    // fields as they are.
    if (!focusItem)
        focusItem =
            nearestItem(client, *this, FocusBox::around(*this, itemReach, itemReach), Choice::byHand).found;
}

bool Character::isOnScreen() const {
    const Camera& camera = client.scene->camera;
    if (isHidden()) return false;
    return FocusBox{camera.x, camera.x + client.display->screenWidth, camera.y + 10,
                    camera.y + client.scene->view.height}
        .contains(*this);
}

bool Character::hasAttackableFocus() const {
    return focusMonster || canAttackCharacter(focusChar.get());
}
