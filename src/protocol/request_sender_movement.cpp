/*
 * Movement members of RequestSender, with NOT_BUILT() as each body. Several take no argument at
 * all, so whatever they need must come from the sender's own state.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

void RequestSender::charMove() {
    NOT_BUILT();
}

void RequestSender::requestChangeMap() {
    NOT_BUILT();
}

void RequestSender::requestChangeMapAlt() {
    NOT_BUILT();
}

void RequestSender::finishLoadMap() {
    NOT_BUILT();
}

void RequestSender::changeZone(int) {
    NOT_BUILT();
}

void RequestSender::requestZoneList() {
    NOT_BUILT();
}

void RequestSender::requestMapTransport(int) {
    NOT_BUILT();
}

void RequestSender::transportNow() {
    NOT_BUILT();
}

void RequestSender::teleportToPlayer(int) {
    NOT_BUILT();
}

void RequestSender::returnTownFromDead() {
    NOT_BUILT();
}

void RequestSender::wakeUpFromDead() {
    NOT_BUILT();
}

void RequestSender::reportNoType6Item() {
    NOT_BUILT();
}

void RequestSender::sendElapsedSeconds(int) {
    NOT_BUILT();
}
