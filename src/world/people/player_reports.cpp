#include <algorithm>

#include "base/logger.h"
#include "base/require.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "ui/controls.h"
#include "ui/top_hint.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

/// Flying costs KI: a hundredth of the base value, twice that in the first transformed shape. None on a
/// mount.
void payForFlight(ClientInstance& client, Character& me) {
    if (!me.hasMount) me.mp += (me.poseState == 1 ? 2 : 1) * (me.baseMp / -100);
    me.mp = std::max<std::int64_t>(0, me.mp);
    client.players->bars.mpHold = true;
    client.players->bars.mpHoldSteps = 0;
}

}  // namespace

void Players::reportMove() {
    Character& me = *getMyCharacter();
    const bool stands = me.x == me.lastSentX && me.y == me.lastSentY;
    if (stands || me.y <= 0 || me.inTransport() || me.skillLocked) return;
    if (!client.map->hasGround || isLeaving()) return;

    const bool yChanged = me.y != me.lastSentY;
    me.lastSentX = me.x;
    me.lastSentY = me.y;

    constexpr int tile = MapBackground::tileSize;
    const bool isAirborne = client.map->tileFlagsAt(me.x / tile, me.y / tile) == 0;
    if (isAirborne && me.pastIntroTasks) payForFlight(client, me);
    client.requests->charMove(isAirborne, me.x, yChanged ? std::optional(me.y) : std::nullopt);
    ++moveReportCount;
}

void Players::askForNextMap(ExitKind kind) {
    if (nextMap.isOwed()) return;  // behind a door, the second request would lead him back
    reportMove();
    if (kind == ExitKind::alternative)
        client.requests->requestChangeMapAlt();
    else
        client.requests->requestChangeMap();
    nextMap.await();
    client.controls->clearKeyPressed();
    client.topHint->showDefaultTopHint();
}

void Players::awaitArrival() {
    nextMap.await();
    nextMap.freeHands();
    client.awaited->echo.call();  // a silent server doesn't refuse him
}

/// Meanwhile he can open menus and panels. Where the server speaks only of other things he is free after a
/// while. One that says nothing at all may have lost the line: its map comes late, or it is left.
void Players::waitForNextMap() {
    if (nextMap.tiesHands() && !client.topHint->active)
        client.topHint->show(client.texts->text(textKey::pleaseWait), "");
    constexpr std::int64_t longestEchoMs = 5000;  // after what may have been a no; an echo may be lost
    const bool mayCome = client.awaited->echo.isOwed() && nextMap.doubtedMs(client.awakeMs()) < longestEchoMs;
    if (!mayCome && !nextMap.countStep()) refuseNextMap();
}

void Players::refuseNextMap() {
    if (!nextMap.isOwed()) return;
    nextMap.refuse();
    client.controls->clearKeyHeld();  // else he runs into the exit again and again
    client.topHint->forget();
    Character& me = *getMyCharacter();
    me.away.inTransport = me.away.vanished = false;  // he hasn't left
}

bool Players::isLeaving() const {
    return nextMap.isOwed() || client.messageHold->holdMessages();
}

void Players::sendAttack(const std::vector<MonsterPtr>& monsters, const std::vector<CharacterPtr>& characters,
                         int kind) {
    client.guard("attack: ", [&] {
        std::vector<MonsterTarget> targets;
        for (const MonsterPtr& monster : monsters)
            targets.push_back({require(monster).monsterId, monster->isPet});
        std::vector<int> charIds;
        for (const CharacterPtr& character : characters)
            charIds.push_back(character ? character->charId : -1);
        client.requests->sendAttack(targets, charIds, kind, getMyCharacter()->dir);
    });
}

void Players::selectSkill(int templateId) {
    Character& me = *getMyCharacter();
    me.selectedSkillId = templateId;
    client.logger->logInfo(me.name + " SELECT SKILL " + std::to_string(templateId));
    client.requests->selectSkill(templateId);
}

void Players::useItem(int kind, int where, int index, int templateId) {
    if (getMyCharacter()->status != CharStatus::DeadLying)
        client.requests->useItem(kind, where, index, templateId);
}
