/*
 * Decides what a press of fire or of a skill does to whatever the player has in focus. actOnFocus
 * picks one target and hands it to a short-lived FocusAction, which faces it, walks closer, talks,
 * picks up, or answers true when the skill may be used at once. A walk ends in a command that
 * fires again at the same target, so a far target is handled in two rounds. pressSkill chooses
 * skills and fires by itself, and buildPlayerCommands fills the panel's list for another player.
 * They share the selected skill, the focus pointers and repeatedFire.
 */
#include <algorithm>
#include <cstdlib>

#include "base/random_gen.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "ui/world_actions.h"
#include "world/data/clan.h"
#include "world/data/task_record.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/monsters/effect_mob.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/move_kind.h"
#include "world/monsters/sprite_boss.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

constexpr int pickUpSkill = 6;
constexpr int noGapSkill = 20;
constexpr int askedItemTemplate = 673;  ///< its pick-up has to be confirmed

// Gives -1 when the skill or its template is absent, so callers can compare with a skill number
// without testing for null.
int templateIdOf(const SkillPtr& skill) {
    return skill && skill->skillTemplate ? skill->skillTemplate->templateId : -1;
}

bool isWideBoss(const Monster& monster) {
    return dynamic_cast<const EffectMob*>(&monster) || dynamic_cast<const SpriteBossB*>(&monster);
}

/// Fire on what is in focus: each operation says whether the skill is to be used now. If not, the player
/// may have been sent closer, where it fires again.
class FocusAction {
public:
    // Player and map are kept as plain references, good for the one call this object lives
    // through. The focused target is copied, because the walk's command needs it after the object
    // is gone.
    FocusAction(WorldScreen& screen, const CommandParam& focused)
        : client(screen.client),
          world(screen),
          player(*client.players->getMyCharacter()),
          map(*client.map),
          aim(focused) {}

    bool onMonster(Monster& monster);
    bool onNpc(NpcCharacter& npc);
    bool onCharacter(Character& target);
    void onItem(const ItemMap& item);

private:
    bool walkTo(int x, int y);
    void dropKeys();
    void face(int x) { player.dir = x < player.x ? -1 : 1; }
    // A point at this distance from x, on the player's side: with the player at 500 and a target
    // at 400, distance 30 gives 430. When both share the same x, the left side is taken.
    int towardPlayer(int x, int distance) const { return player.x > x ? x + distance : x - distance; }
    bool isGround(int x, int y) const { return map.tileHasAllFlags(x, y, TileFlag::Ground); }
    // Standing exactly at the range still counts as within reach. The selected skill must not be
    // null; callers test that first.
    bool isOutOfReach(int dx, int dy) const {
        return dx > player.selectedSkill->rangeX || dy > player.selectedSkill->rangeY;
    }
    bool comeIntoReach(int targetX, int targetY, int margin);
    bool fireWithGap(int targetX, int longReach, int extraGap);
    bool mayTalkTo(int npcTemplate) const;

    ClientInstance& client;
    WorldScreen& world;
    Character& player;
    const MapBackground& map;
    const CommandParam aim;  ///< for the end of a walk
};

void FocusAction::dropKeys() {
    client.controls->clearKeyHeld();
    client.controls->clearKeyPressed();
}

// Answers false so that a caller can return it directly: nothing is fired now, and the command
// fires on arrival.
bool FocusAction::walkTo(int x, int y) {
    player.setOut(x, y, std::make_shared<Command>(client, "", worldAction::fireOnArrival, aim));
    dropKeys();
    return false;
}

/// To where the reach is measured: the feet, not the point of a great boss that is touched.
bool FocusAction::comeIntoReach(int targetX, int targetY, int margin) {
    const int rangeX = player.selectedSkill->rangeX;
    // Being out of reach may be a matter of height alone; then he goes right to the target's x.
    // Otherwise he stops a margin inside the range: range 100 and margin 20 leave him 80 away. The
    // max covers a range shorter than the margin.
    const bool isFar = std::abs(player.x - targetX) > rangeX;
    return walkTo(towardPlayer(targetX, isFar ? std::max(0, rangeX - margin) : 0), targetY);
}

/// Who stands too close steps back first, unless there is no ground or somebody holds him.
bool FocusAction::fireWithGap(int targetX, int longReach, int extraGap) {
    const int dx = std::abs(player.x - targetX);
    int gap = 20;
    // Skills that reach further than longReach keep a distance of 60 instead of 20.
    if (player.selectedSkill->rangeX > longReach) {
        gap = 60;
        if (dx < 20) player.setTrail(player.x, player.y, 10);
    }
    const int feet = player.y + 3;
    // The ledge counts only for somebody who stands on ground now; in the air he may be moved over
    // a drop.
    const bool atLedge = isGround(player.x, feet) && !isGround(towardPlayer(targetX, gap), feet);
    if (dx <= gap && !atLedge && !player.isHeldByFoe()) {
        const int formerX = player.x;
        // He is set there at once, without walking: a target at 400, the player at 410, gap 60 and
        // extra 30 put him at 490.
        player.x = towardPlayer(targetX, gap + extraGap);
        player.stayInView();
        if (player.isAtMapExit()) player.x = formerX;  // he is fighting, not leaving
        face(targetX);
        // Reported after the last correction of x, so what goes out is the place he really fires
        // from.
        client.players->reportMove();
    }
    dropKeys();
    return true;
}

bool FocusAction::onMonster(Monster& monster) {
    // A copy keeps the skill alive and the same throughout, even if the player's selection changes
    // meanwhile.
    const SkillPtr skill = player.selectedSkill;
    // Set before any of the tests below, so it holds even when this press fires nothing.
    client.players->autoFight.on = !player.isFightingPkMode();
    // A big monster at rest loses the focus, and the walk toward it ends.
    if (Monster::isBigMonster(&monster) && monster.state == MonsterState::Rest) {
        player.focusMonster = nullptr;
        player.walk = {};
        return false;
    }
    if (!player.canAttackMonster(&monster) || client.monsterCaptcha->monster || !skill ||
        player.isSelfSkill())
        return false;

    // How far away a target may be: the player's distance from camera.x or half the view,
    // whichever is larger. With the player at 900, the camera at 600 and a half width of 200 this
    // is 300.
    const int viewReach = std::max(std::abs(player.x - client.scene->camera.x), client.scene->view.halfWidth);
    // Special skills go through pressSkill, without the tests of death, distance and reach that
    // follow.
    if (player.isSpecialSkill()) {
        face(monster.x);
        world.pressSkill(skill);
        return false;
    }
    // checkSkillUsable stands last because it may show a message, which a dead or distant monster
    // should not cause.
    if (monster.isDead() || std::abs(player.x - monster.x) > viewReach || !world.checkSkillUsable())
        return false;

    face(monster.x);
    player.vx = 0;
    const int dx = std::abs(player.x - monster.x), dy = std::abs(player.y - monster.y);
    const bool isWide = isWideBoss(monster);
    if (isOutOfReach(dx, dy)) return comeIntoReach(monster.x, monster.y, isWide ? 50 : 20);
    if (templateIdOf(skill) == noGapSkill) return true;
    const MonsterTemplate* kind = monster.getTemplate();
    // A flyer more above or below than beside him is met at its own height first: with dx 10 and
    // dy 40 he moves one step ahead and to the monster's y.
    if (dy > dx && dy > 30 && kind && kind->moveKind == MoveKind::flyer)
        return walkTo(player.x + player.dir, monster.y);
    return fireWithGap(monster.x, 100, isWide ? 30 : 0);
}

// Answers false on every path: talking never uses a skill.
bool FocusAction::onNpc(NpcCharacter& npc) {
    constexpr int talkDistance = 60, talkHeight = 40, talkPause = 50;
    if (npc.isHidden()) return false;
    face(npc.x);
    npc.dir = -player.dir;
    if (std::abs(player.y - npc.y) > talkHeight) {
        // A larger difference in height is not walked but jumped: with the player at 500 and the
        // other at 400 he is put at 360, and standOrFall settles him from there.
        player.y = npc.y - talkHeight;
        player.standOrFall();
    }
    // The random part keeps the stopping place from being the same each time.
    if (std::abs(player.x - npc.x) >= talkDistance)
        return walkTo(towardPlayer(npc.x, 20 + client.random->nextInt(20)), player.y);
    dropKeys();
    // While the cooldown is above zero another press does nothing more, so holding the key does
    // not ask for the menu again and again.
    if (world.assistCooldown > 0 || !npc.npcTemplate || !mayTalkTo(npc.npcTemplate->id)) return false;
    world.assistCooldown = talkPause;
    client.topHint->showDefaultTopHint();
    // The position goes out ahead of the menu request.
    client.players->reportMove();
    client.requests->openNpcMenu(npc.npcTemplate->id);
    return false;
}

/// The first task opens the things of the house one after the other.
bool FocusAction::mayTalkTo(int npcTemplate) const {
    if (!player.task || player.task->taskId != 0) return true;
    const int step = player.task->stepIndex;
    // Number 3 opens at step 3 and number 4 at step 4, so at step 3 the one can be talked to and
    // the other cannot.
    return !(npcTemplate == 4 && step <= 3) && !(npcTemplate == 3 && step <= 2);
}

bool FocusAction::onCharacter(Character& target) {
    constexpr int menuDistanceX = 60, menuDistanceY = 40;
    if (client.monsterCaptcha->monster) return false;
    face(target.x);
    const int dx = std::abs(player.x - target.x), dy = std::abs(player.y - target.y);
    if (player.canAttackCharacter(&target) || player.isSupportSkill()) {
        if (!player.selectedSkill || !world.checkSkillUsable()) return false;
        player.vx = 0;
        if (isOutOfReach(dx, dy)) return comeIntoReach(target.x, target.y, 20);
        // Long reach begins above 60 here, against 100 for monsters: a skill with range 80 keeps
        // 60 away from a person but 20 from a monster.
        return templateIdOf(player.selectedSkill) == noGapSkill || fireWithGap(target.x, 60, 0);
    }
    if (dx >= menuDistanceX || dy >= menuDistanceY)
        return walkTo(towardPlayer(target.x, 20 + client.random->nextInt(20)), target.y);
    // Once more opens the menu: its button may lie behind what that one says. Not for who strikes on when a
    // duel is over, or the monster is gone and somebody else has come into focus.
    const CommandPtr menu = player.pendingCommand;
    const bool isChosen =
        (client.players->focusLocked || client.players->keepFocus) && player.autoFocusDelay == 0;
    // The menu has to belong to this very person; the panel may still hold the commands built for
    // somebody else.
    if (menu && isChosen && client.dialogs->panel->targetCharacter.get() == &target)
        menu->perform();
    else
        world.buildPlayerCommands();
    return false;
}

void FocusAction::onItem(const ItemMap& item) {
    constexpr int pickDistance = 40;
    face(item.x);
    // Exactly 40 to the side is near enough, while exactly 40 in height still means walking.
    if (std::abs(player.x - item.x) > pickDistance || std::abs(player.y - item.y) >= pickDistance) {
        walkTo(item.x, item.y);
        return;
    }
    dropKeys();
    if (item.itemTemplate && item.itemTemplate->id == askedItemTemplate) {
        // For this item the question takes the place of the request; nothing is sent from here.
        world.confirmSpecialPickUp();
    } else {
        client.requests->pickItem(item.itemId);
    }
}

}  // namespace

// Answers whether the caller is to use the skill now. With several things in focus the order is
// monster, NPC, person, item, except that the pick-up skill goes for an item first.
bool WorldScreen::actOnFocus() {
    const CharacterPtr player = client.players->getMyCharacter();
    // Held during the call: acting may drop a focus.
    const MonsterPtr monster = player->focusMonster;
    const NpcPtr npc = player->focusNpc;
    const CharacterPtr person = player->focusChar;
    const ItemMapPtr item = player->focusItem;
    if (isBlockedAbove(person.get()) || isBlockedAbove(monster.get()) || isBlockedAbove(npc.get()) ||
        client.textPrompt->showing || client.topHint->sticky || client.players->isInputLocked())
        return false;

    const bool picksUp = templateIdOf(player->selectedSkill) == pickUpSkill;
    if (picksUp && item) {
        goToFocusItem();
        return false;
    }
    // A support skill without an NPC in focus needs no approach: it is used from where he stands,
    // if it is usable at all.
    if (player->isSupportSkill() && !npc && !picksUp) return checkSkillUsable();
    // While a skill's pose is still running, no new action starts on the target.
    if (player->posing.skillPose) return false;
    if (monster) return FocusAction(*this, monster).onMonster(*monster);
    if (npc) return FocusAction(*this, CharacterPtr(npc)).onNpc(*npc);
    if (person) return FocusAction(*this, person).onCharacter(*person);
    goToFocusItem();
    return false;
}

void WorldScreen::goToFocusItem() {
    if (const ItemMapPtr item = client.players->getMyCharacter()->focusItem)
        FocusAction(*this, item).onItem(*item);
}

void WorldScreen::confirmSpecialPickUp() {
    constexpr int guide = npcNumber::guide, itemPicture = 5820;
    // With a menu already open the question is not put a second time.
    if (client.menu->showing) return;
    const auto race = static_cast<std::size_t>(client.players->getMyCharacter()->race);
    const auto npc = std::make_shared<NpcCharacter>(client, guide, 0, -100, 100, guide,
                                                    client.noticeMain->iconSlots.at(race)[2]);
    // The answer has no other link to the item, so the NPC carries the template number along.
    npc->carriedValue = askedItemTemplate;
    showNpcMenu({client.texts->text(textKey::yes), client.texts->text(textKey::no)}, npc);
    client.infoPopups->showQuestion(client.texts->text(textKey::askToPickUp), npc, itemPicture);
}

// Looks for a ceiling between the player and a higher target, in the player's own column. A hit
// also stops the repeated fire and the walk, so this is more than a question. No target, or one
// level with him or below, gives false.
bool WorldScreen::isBlockedAbove(const Focusable* target) {
    constexpr int probeStep = 5;
    if (!target) return false;
    Character& player = *client.players->getMyCharacter();
    // The height is lowered before each probe: from 300 toward a target at 288 it tests 295, 290
    // and 285, so the last probe may lie a little beyond the target.
    for (int y = player.y; y > target->getY();) {
        y -= probeStep;
        if (!client.map->tileHasAllFlags(player.x, y, TileFlag::Ceiling)) continue;
        client.players->repeatedFire = {};
        player.walk = {};
        return true;
    }
    return false;
}

bool WorldScreen::checkSkillUsable() {
    const Character& player = *client.players->getMyCharacter();
    // Ki is tested first, because isSkillUsable fails on it too and the player would then be told
    // that the skill is not learned. Having no skill selected does end in that dialog.
    if (player.selectedSkill &&
        player.mp < player.kiNeededFor(*player.selectedSkill, Character::KiCheck::byHand)) {
        client.noticeMain->answer(client.texts->text(textKey::tooLittleKi));
        client.players->repeatedFire = {};
        return false;
    }
    if (isSkillUsable()) return true;
    client.dialogs->showOkDialog(client.texts->text(textKey::skillNotLearned));
    return false;
}

// The silent form of checkSkillUsable, without messages. Level 0 counts as not learned only for
// skills whose template has a maximum level above zero.
bool WorldScreen::isSkillUsable() const {
    const Character& player = *client.players->getMyCharacter();
    const SkillPtr& skill = player.selectedSkill;
    return skill && skill->skillTemplate &&
           player.mp >= player.kiNeededFor(*skill, Character::KiCheck::byHand) &&
           (skill->skillTemplate->maxLevel <= 0 || skill->level != 0);
}

/// The first press of another skill chooses it, the next one uses it.
void WorldScreen::pressSkill(const SkillPtr& pressed) {
    Players& players = *client.players;
    const SkillPtr skill = pressed;  // the slot that names it may change
    const CharacterPtr player = players.getMyCharacter();
    if (player->charge.chargeBeamOn || players.isPlayerBusy() || (player->task && player->task->taskId < 2))
        return;
    const bool isShooting = player->dart || player->arrow || player->getSkillPoseFrames();
    // On the primary client a shot under way keeps its skill: pressing a different one is ignored
    // until dart, arrow and pose are gone.
    if (client.isPrimary() && skill != player->selectedSkill && isShooting) return;

    const bool isOther = skill != skills.lastChosenSkill;
    // With nothing chosen before, a press is no switch, so the very first skill is used at once.
    const bool isSwitch = skills.lastChosenSkill && isOther;
    const bool hasKind = skill && skill->skillTemplate;
    if (isSwitch || !hasKind || !skill->skillTemplate->isForSelf()) skillBar.selectedSlot = -1;
    if (!hasKind) return;
    const SkillTemplate& kind = *skill->skillTemplate;
    // Set before the branches, since firing and the focus tests work with the selected skill.
    player->selectedSkill = skill;
    if (isSwitch) {
        players.selectSkill(kind.templateId);
        players.repeatedFire = {};
    } else if (kind.isSpecial()) {
        player->sendSkillAim(kind.templateId);
        players.repeatedFire = {};
    } else if (kind.isForSelf()) {
        chooseSkill(skill);
    } else {
        // A first press has not been announced by the switch branch, so it is announced here
        // before firing.
        if (isOther) players.selectSkill(kind.templateId);
        // Leaving here skips the last line, so a support skill pressed without a person in focus
        // is not remembered as chosen.
        if (kind.isSupport() && !player->focusChar) return;
        if (player->hasAttackableFocus()) {
            doFire(true);
            players.firedBySkillPress = true;
        }
    }
    skills.lastChosenSkill = skill;
}

// Fills the panel's list with what the player may do to the person in focus. Repeated fire and
// held keys are dropped even when nothing is added. A list already built for the same person is
// kept, so calling this again adds no duplicates.
void WorldScreen::buildPlayerCommands() {
    const Character& player = *client.players->getMyCharacter();
    const CharacterPtr target = player.focusChar;
    PanelBase& panel = *client.dialogs->panel;
    std::vector<CommandPtr>& commands = panel.commandList;
    client.players->repeatedFire = {};
    client.controls->clearKeyHeld();
    if (panel.targetCharacter != target) commands.clear();  // these were for somebody else
    if (!target || target->charId < 0 || player.charId < 0 || !commands.empty()) return;
    panel.targetCharacter = target;

    const auto add = [&](const std::string& caption, worldAction::Id action, const CommandParam& param = {}) {
        commands.push_back(std::make_shared<Command>(client, caption, action, param));
    };
    const TextTable& texts = *client.texts;
    const TextTable::Texts& words = texts.list(textKey::playerCommands);
    const int taskId = player.task ? player.task->taskId : 0;
    // Task 14 is the threshold for both kinds of fight. The duel further down also excludes the
    // DeadFly state, which practice does not.
    const bool mayDuel = taskId >= 14 && target->status != CharStatus::DeadLying;
    if (taskId >= 2) {
        add(texts.text(textKey::befriend), worldAction::addFriend, target);
        add(texts.text(textKey::trade), worldAction::offerTrade, target);
    }
    // Inviting takes a clan role of 0 or 1 and a target whose clan id is -1.
    if (player.clan && player.clanRole <= 1 && target->clanId == -1)
        add(words.at(4), worldAction::inviteToClan, target);
    if (mayDuel && target->status != CharStatus::DeadFly) add(words.at(0), worldAction::offerDuel, target);
    if (mayDuel && player.clan && player.clan->clanId == target->clanId)
        add(words.at(1), worldAction::offerPractice, target);
    if (!player.skillTree) return;
    for (const auto& kind : player.skillTree->skillTemplates) {
        if (!kind || !kind->isSupport()) continue;
        // The tree lists kinds of skill, not what the player owns, so each support skill is looked
        // up among his own and needs a level above 0.
        const SkillPtr learned = player.findOwnSkill(kind->templateId);
        if (learned && learned->level > 0)
            add(kind->name, worldAction::useSupportSkill, PersonChoice{.person = target, .skill = learned});
    }
}
