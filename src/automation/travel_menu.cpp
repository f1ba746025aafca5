#include "automation/travel_controller.h"

#include "base/not_built.h"

void TravelController::openGroupMenu() {
    NOT_BUILT();
}

void TravelController::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void TravelController::showMapList(const std::vector<int>&) {
    NOT_BUILT();
}
