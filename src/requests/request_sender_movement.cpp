#include <algorithm>

#include "base/logger.h"
#include "host/client_instance.h"
#include "messages/message_dispatcher.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "world/map/map_background.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

/// Flying costs KI: a hundredth of the base value, twice that in the first transformed shape. None on a
/// mount.
void payForFlight(ClientInstance& client, Character& me) {
    if (!me.onGroundFlag) me.mp += (me.poseState == 1 ? 2 : 1) * (me.baseMp / -100);
    me.mp = std::max<std::int64_t>(0, me.mp);
    client.world->bars.mpHold = true;
    client.world->bars.mpHoldSteps = 0;
}

}  // namespace

void RequestSender::charMove() {
    Character& me = *client.players->getMyCharacter();
    const bool stands = me.x == me.lastSentX && me.y == me.lastSentY;
    if (stands || me.y <= 0 || me.inTransport || me.skillLocked) return;
    if (client.players->autoPathActive || client.dispatcher->holdMessages) return;

    const bool yChanged = me.y != me.lastSentY;
    me.lastSentX = me.x;
    me.lastSentY = me.y;

    constexpr int tile = MapBackground::tileSize;
    const bool airborne = client.map->tileFlagsAt(me.x / tile, me.y / tile) == 0;
    if (airborne && me.pastIntroTasks) payForFlight(client, me);

    Request request = send(Cmd::playerMove);
    request.putByte(airborne ? 1 : 0).putShort(me.x);
    if (yChanged) request.putShort(me.y);
    ++client.world->moveReportCount;
}

void RequestSender::requestChangeMap() {
    send(Cmd::changeMap);
}

void RequestSender::requestChangeMapAlt() {
    send(Cmd::changeMapAlt);
}

void RequestSender::finishLoadMap() {
    send(Cmd::finishLoadMap);
}

void RequestSender::changeZone(int zone) {
    send(Cmd::changeZone).putByte(zone);
}

void RequestSender::requestZoneList() {
    send(Cmd::zoneList);
}

void RequestSender::requestMapTransport(int index) {
    client.logger->debugLog("request magic tree");
    send(Cmd::pickList).putByte(index);
}

void RequestSender::transportNow() {
    client.logger->debugLog("------------transportNow  ");
    send(Cmd::transport);
}

void RequestSender::teleportToPlayer(int charId) {
    send(Cmd::playersPosition).putInt(charId);
}

void RequestSender::returnTownFromDead() {
    send(Cmd::returnTownFromDead);
}

void RequestSender::wakeUpFromDead() {
    send(Cmd::meRevive);
}

void RequestSender::reportNoType6Item() {
    send(Cmd::reportNoType6Item);
}

void RequestSender::sendElapsedSeconds(int seconds) {
    send(Cmd::elapsedSeconds).putInt(seconds);
}
