/*
 * Writes the requests for movement, maps, zones and revival, all on the main connection. Those
 * that take the character elsewhere or revive it are awaited, while steps, the zone list and
 * reports are sent without waiting for anything.
 */
#include "base/logger.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"

void RequestSender::charMove(bool isAirborne, int x, std::optional<int> y) {
    Request request = send(Cmd::playerMove);
    request.putByte(isAirborne ? 1 : 0).putShort(x);
    // Without a y the message ends after x, so its length shows whether the height changed: a step
    // on the ground to 300 writes 0, 300, and a new height of 120 adds 120.
    if (y) request.putShort(*y);
}

void RequestSender::requestChangeMap() {
    send(Cmd::changeMap).awaited();
}

void RequestSender::requestChangeMapAlt() {
    send(Cmd::changeMapAlt).awaited();
}

void RequestSender::finishLoadMap() {
    send(Cmd::finishLoadMap);
}

void RequestSender::changeZone(int zone) {
    send(Cmd::changeZone).awaited().putByte(zone);
}

void RequestSender::requestZoneList() {
    send(Cmd::zoneList);
}

void RequestSender::requestMapTransport(int index) {
    client.logger->debugLog("request magic tree");
    send(Cmd::pickList).awaited().putByte(index);
}

void RequestSender::transportNow() {
    client.logger->debugLog("------------transportNow  ");
    send(Cmd::transport).awaited();
}

void RequestSender::teleportToPlayer(int charId) {
    send(Cmd::playersPosition).awaited().putInt(charId);
}

void RequestSender::returnTownFromDead() {
    send(Cmd::returnTownFromDead).awaited();
}

// Unlike returnTownFromDead, a repeat is refused while the first is waiting, so one death doesn't
// ask for several revivals.
void RequestSender::wakeUpFromDead() {
    send(Cmd::meRevive).once();
}

void RequestSender::reportNoType6Item() {
    send(Cmd::reportNoType6Item);
}

void RequestSender::sendElapsedSeconds(int seconds) {
    send(Cmd::elapsedSeconds).putInt(seconds);
}
