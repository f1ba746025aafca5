/*
 * Turns taps on the world into a new focus, an attack, a walk or a press on a popup. objectAt
 * finds the nearest object around a world point, and the tap handlers decide what it means; their
 * result tells updateWorldTap whether the tap is used up. onTap works with the present camera,
 * while onTapSettled and onDoubleTap use the camera position saved in the scene's WorldTap, so
 * that they judge the view the first tap was made on. Walks go through moveToPoint and attacks
 * through focusAndFire, and both can leave a pending point there for updateTapMarker.
 */
#include <algorithm>
#include <cstdlib>

#include "base/math_util.h"
#include "base/text.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "screens/world/analog_pad.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/controls.h"
#include "ui/text_prompt.h"
#include "world/effects/drawable_effect.h"
#include "world/map/backdrop.h"
#include "world/map/item_map.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// Steps a press stays visible, for popups as well as for the notice box.
constexpr int pressSteps = 10;

/// Looks for what lies nearest to a tap, with a margin around everything.
class TapSearch {
public:
    TapSearch(int worldX, int worldY) : x(worldX), y(worldY) {}

    /// The great kinds are focused at their heads; their bodies reach down to the feet.
    bool hits(const Focusable& object, int feetY, int margin = 30) const {
        // An object at (100, 200), 40 wide and 60 high, with feet at 200 and the margin of 30, is
        // hit from x 50 to 150 and from y 110 to 230.
        const int width = object.getWidth(), top = object.getY() - object.getHeight() - margin;
        const int bottom = std::max(object.getY() + margin, feetY);
        return !object.isDead() && MathUtil::pointInRect(object.getX() - width / 2 - margin, top,
                                                         width + 2 * margin, bottom - top, x, y);
    }
    void consider(const FocusablePtr& object, int feetY) {
        if (!hits(*object, feetY)) return;
        const int distance = std::abs(x - object->getX()) + std::abs(y - object->getY());
        // On equal distance the earlier object stays, so the order in which objectAt asks decides
        // ties: monsters, NPCs, items, then characters.
        if (best && distance >= bestDistance) return;
        best = object;
        bestDistance = distance;
    }

    FocusablePtr best;

private:
    const int x, y;
    // Has a meaning only once best is set.
    int bestDistance = 0;
};

/// In a duel others are no targets: a tap on them is one on the ground.
bool isBystander(const Character& player, const Focusable* tapped) {
    const Character* opponent = player.focusChar.get();
    // Outside a duel, or without a focused opponent, nobody is a bystander. The opponent's
    // attackMonster counts as part of the opponent.
    if (!player.isFightingPkMode() || !opponent || tapped == opponent ||
        tapped == opponent->attackMonster.get())
        return false;
    // The cast gives null for whatever is no Character, and that remains a target.
    const auto* person = dynamic_cast<const Character*>(tapped);
    return person && person->pkType != PkType::everyone && !person->isFightingPkMode();
}

}  // namespace

FocusablePtr WorldScreen::objectAt(int worldX, int worldY) const {
    // A pet that is the player's own attackMonster is passed over, so that it does not catch taps
    // meant for things around it. Other pets can be tapped.
    const MonsterPtr companion = client.players->getMyCharacter()->attackMonster;
    TapSearch search(worldX, worldY);
    for (const MonsterPtr& monster : client.scene->monsters)
        if (!monster->isPet || monster != companion)
            search.consider(monster, monster->y + client.backdrop->groundOffset);
    for (const NpcPtr& npc : client.scene->npcs) {
        if (npc->isHidden()) continue;
        // With margin 0 the tap must lie on the NPC himself. Items and characters have not been
        // looked at yet, so they cannot outrank him, but a monster found above can.
        if (!search.best && search.hits(*npc, npc->y, 0)) return npc;  // in whatever crowd he stands
        search.consider(npc, npc->y);
    }
    for (const ItemMapPtr& item : client.scene->mapItems) search.consider(item, item->y);
    for (const CharacterPtr& character : client.scene->characters)
        if (!character->isHidden()) search.consider(character, character->y);
    return search.best;
}

// Returns true only when the tap started an action on something already in focus. After false, the
// next step runs onTapSettled, which may still walk there.
bool WorldScreen::onTap() {
    const CharacterPtr player = client.players->getMyCharacter();
    const int x = client.controls->pointerX + client.scene->camera.x,
              y = client.controls->pointerY + client.scene->camera.y;
    const FocusablePtr tapped = objectAt(x, y);
    if (!tapped) return false;
    // tapped is not null from here on, so an empty focusNpc cannot match it by accident.
    const bool isGroundTap = client.map->mapId == mapNumber::crowd && tapped == player->focusNpc;
    if (isBystander(*player, tapped.get()) || isGroundTap) {
        moveToPoint(x, y);
        return false;
    }
    if (tapped == player->focusMonster || tapped == player->focusItem) {
        focusAndFire(tapped);
        return true;
    }
    // The focus must not change while a skill pose, an arrow or a dart is still under way.
    if (player->posing.skillPose || player->arrow || player->dart) return false;
    player->setFocus(tapped);
    tapped->stopMoving();
    return false;
}

void WorldScreen::onTapSettled() {
    const WorldTap& tap = client.scene->tap;
    const int x = client.controls->pointerX + tap.cameraX, y = client.controls->pointerY + tap.cameraY;
    // The first taker wins: a popup, then the notice box, and the ground only if neither was hit.
    if (!hitMapPopup(x, y) && !hitNoticeBox(x, y)) moveToPoint(x, y);
}

// Returning false lets updateWorldTap treat the same release as a single tap.
bool WorldScreen::onDoubleTap() {
    const WorldTap& tap = client.scene->tap;
    const CharacterPtr player = client.players->getMyCharacter();
    const int x = client.controls->pointerX + tap.cameraX, y = client.controls->pointerY + tap.cameraY;
    const FocusablePtr tapped = objectAt(x, y);
    if (!tapped) return hitMapPopup(x, y) || hitNoticeBox(x, y);
    const auto* monster = dynamic_cast<const Monster*>(tapped.get());
    const bool isFocusedNpc = tapped == player->focusNpc;
    const bool isGround = (monster && !player->canAttackMonster(monster)) ||
                          isBystander(*player, tapped.get()) ||
                          (client.map->mapId == mapNumber::crowd && isFocusedNpc);
    if (isGround) {
        moveToPoint(x, y);
        return true;
    }
    // While the captcha has its monster, the focused NPC is the one target still accepted.
    if (isBlockedAbove(tapped.get()) || (client.monsterCaptcha->monster && !isFocusedNpc)) return false;
    const bool isInFocus = isFocusedNpc || tapped == player->focusMonster || tapped == player->focusChar ||
                           tapped == player->focusItem;
    if (!isInFocus) return false;  // the first tap was for something else
    focusAndFire(tapped);
    return true;
}

void WorldScreen::moveToPoint(int worldX, int worldY) {
    WorldTap& tap = client.scene->tap;
    constexpr int edge = 48;
    constexpr int tile = MapBackground::tileSize;
    const MapBackground& map = *client.map;
    const CharacterPtr player = client.players->getMyCharacter();
    if ((analogMode && client.analogPad->claimsPointer()) || client.textPrompt->showing) return;
    // Every walk from here ends the fight first, including the two to the map's edges.
    const auto setOut = [&](int x, int y) {
        client.players->stopFighting();
        player->setOut(x, y);
    };
    // A tap close to a side goes all the way to that side and skips the search for ground. On a
    // map 1000 wide, x 30 becomes 0 and x 970 becomes 1000.
    if (worldX > 0 && worldX < edge) return setOut(0, worldY);
    if (worldX > map.mapWidthPx - edge && worldX < map.mapWidthPx) return setOut(map.mapWidthPx, worldY);

    tap.x = worldX;
    tap.y = worldY;
    player->noMoveTicks = 0;
    // y grows downwards, so this is a tap nearly straight below the player, which starts no walk.
    if (worldY > player->y && std::abs(worldX - player->x) < 12) return;

    // Who can fly goes where he is sent; others to the ground there.
    const int reach = player->pastIntroTasks && player->mp > 0 ? 0 : 1000;
    bool hasGround = false;
    const auto standAt = [&](int y) {
        hasGround = map.tileHasAllFlags(tap.x, y, TileFlag::Ground);
        if (hasGround) tap.y = MapBackground::snapYToTile(y);
        return hasGround;
    };
    // Ground below is preferred to ground above. A reach of 0 looks less than 60 down and less
    // than 40 up, a reach of 1000 less than 1060 and 1040. Both loops must end at the first hit,
    // because standAt moves tap.y and further steps would count from the moved point.
    for (int below = 0; below < reach + 60 && tap.y + below < map.mapHeightPx - tile; below += tile)
        if (standAt(tap.y + below)) break;
    for (int above = 0; !hasGround && above < reach + 40; above += tile) standAt(tap.y - above);

    tap.pending = true;
    if (!hasGround && tap.y < player->y - 50) player->noMoveTicks = 20;
    if (player->holds.lockedOn) player->clearLockOn();
    setOut(tap.x, tap.y);
    player->dir = player->x <= tap.x ? 1 : -1;
}

void WorldScreen::focusAndFire(const FocusablePtr& aim) {
    WorldTap& tap = client.scene->tap;
    const FocusablePtr target = aim;  // firing may drop the focus that names it
    const CharacterPtr player = client.players->getMyCharacter();
    if (!target) return;
    client.automation->onTarget(*target);
    if ((client.monsterCaptcha->monster && target != player->focusNpc) || isBlockedAbove(target.get()))
        return;

    showFocusMarker(target.get());
    player->walk = {};
    // The walk and the speed are cleared and the target is stopped, so that both stand still when
    // doFire runs.
    player->vx = player->vy = 0;
    target->stopMoving();
    // To talk and to pick something up begins no fight.
    if (player->hasAttackableFocus() && player->canAct()) client.players->repeatFire();
    doFire(true);
    // Read after firing. updateTapMarker looks at this point in a later call and draws no walking
    // marker if an object is still found there, apart from the focused NPC on the crowd map.
    tap.x = target->getX();
    tap.y = target->getY();
    tap.pending = true;
}

void WorldScreen::showFocusMarker(const Focusable* target) {
    constexpr int markerPause = 10;
    constexpr int enemyMarker = 135, friendMarker = 136;
    constexpr int farther[] = {80, 200, 400};  ///< each adds a loop
    if (!target || focusMarkerCooldown > 0) return;
    // updateTapMarker counts this down once per step. It is set before the kind of target is
    // known, so a target without a marker starts the pause too.
    focusMarkerCooldown = markerPause;
    const Character& player = *client.players->getMyCharacter();
    const bool isPerson = target == player.focusChar.get();
    const bool isEnemy = target == player.focusMonster.get() ||
                         (isPerson && player.canAttackCharacter(player.focusChar.get()));
    if (!isEnemy && !isPerson && target != player.focusNpc.get() && target != player.focusItem.get()) return;
    const int distance = std::abs(player.x - target->getX());
    // A distance of 250 passes 80 and 200 and gives 3 loops; exactly 80 gives 1, and the most is
    // 4.
    const auto loops = 1 + std::ranges::count_if(farther, [&](int limit) { return distance > limit; });
    client.drawableEffects->spawnAt(isEnemy ? enemyMarker : friendMarker, target->getX(), target->getY(),
                                    static_cast<int>(loops));
}

bool WorldScreen::hitMapPopup(int worldX, int worldY) {
    constexpr int upperExit = 24;
    const bool isFighting = client.players->getMyCharacter()->pkType != PkType::peaceful;
    for (const MapPopupPtr& popup : client.mapPopups->popups) {
        const int lift = client.backdrop->groundOffset;  // it is painted that much higher
        // The box grows upwards while its lower edge stays: with y 300, height 40 and a lift of 12
        // it spans 288 to 340.
        if (!MathUtil::pointInRect(popup->x, popup->y - lift, popup->boxWidth, popup->boxHeight + lift,
                                   worldX, worldY))
            continue;
        // This ends the whole search, so no popup behind it is tried either. An invisible popup,
        // in contrast, is merely passed over.
        if (popup->y <= upperExit && client.map->isBottomExitMap() && isFighting) return false;
        if (!popup->visible || popup->outOfView) continue;
        popup->setPressCountdown(pressSteps);
        return true;
    }
    return false;
}

bool WorldScreen::isSpeechAt(int x, int y) const {
    const NoticeController& notice = *client.noticeSecond;
    const ChatHintBox& box = notice.box;
    if (!box.current || !box.current->speaker || notice.isHidden()) return false;
    // Works in screen coordinates, as the box does not move with the camera. With shownX -10 and
    // boxX 100 it reaches from 70 to 270.
    const int boxLeft = std::abs(notice.shownX) + box.boxX - 40, boxTop = std::abs(notice.shownY) + box.boxY;
    return MathUtil::pointInRect(boxLeft, boxTop, 200, box.boxHeight, x, y);
}

bool WorldScreen::hitNoticeBox(int worldX, int worldY) {
    if (!isSpeechAt(worldX - client.scene->camera.x, worldY - client.scene->camera.y)) return false;
    // updateCountdowns runs this down and opens the messages at 0.
    noticePressTicks = pressSteps;
    return true;
}

bool WorldScreen::isCaptchaKeyRowTouched() const {
    const MonsterCaptcha& captcha = *client.monsterCaptcha;
    if (!captcha.monster) return false;
    // The row is centred: 5 keys at a pitch of 30 are 150 wide and start at x 85 on a screen 320
    // wide. updateCaptchaKeys computes the same left edge, so the two must change together.
    const int width = captcha.keyPitch * static_cast<int>(charactersOf(captcha.keys).size());
    return client.controls->isPointerInRect((client.display->screenWidth - width) / 2,
                                            client.display->screenHeight - 40, width, captcha.keyPitch);
}
