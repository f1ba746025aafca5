/*
 * Defines the map name lookup as a bare NOT_BUILT call.
 */
#include "automation/travel_controller.h"

#include "base/not_built.h"

std::string TravelController::mapName(int) const {
    NOT_BUILT();
}
