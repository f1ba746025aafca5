#include "automation/travel_controller.h"

#include "base/not_built.h"

void TravelController::travelTo(int) {
    NOT_BUILT();
}

void TravelController::stopTravel() {
    NOT_BUILT();
}

void TravelController::tick() {
    NOT_BUILT();
}

bool TravelController::isWaiting() {
    NOT_BUILT();
}

void TravelController::startWait(int) {
    NOT_BUILT();
}

void TravelController::hopTo(int) {
    NOT_BUILT();
}

void TravelController::takeLink(const MapNext&) {
    NOT_BUILT();
}

void TravelController::walkThroughExit(const MapNext&) {
    NOT_BUILT();
}

void TravelController::askNpcMenu(const MapNext&) {
    NOT_BUILT();
}

void TravelController::askNpcPanel(const MapNext&) {
    NOT_BUILT();
}

void TravelController::reportPositionLink() {
    NOT_BUILT();
}

void TravelController::takeCapsule(const MapNext&) {
    NOT_BUILT();
}

void TravelController::sweepForNpc() {
    NOT_BUILT();
}

void TravelController::rememberPreviousMap() {
    NOT_BUILT();
}

void TravelController::useNormalCapsule() {
    NOT_BUILT();
}

void TravelController::useSpecialCapsule() {
    NOT_BUILT();
}
