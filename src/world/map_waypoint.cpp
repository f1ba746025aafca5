/*
 * Holds methods of MapWaypoint whose bodies are NOT_BUILT() alone; their unnamed parameters are
 * not read.
 */
#include "world/map_waypoint.h"

#include "base/not_built.h"

MapWaypointPtr MapWaypoint::add(ClientInstance&, int, int, int, int, bool, bool, const std::string&) {
    NOT_BUILT();
}

void MapWaypoint::perform(int, const CommandParam&) {
    NOT_BUILT();
}

bool MapWaypoint::isHiddenHere() const {
    NOT_BUILT();
}

void MapWaypoint::createLabel(const std::string&) {
    NOT_BUILT();
}

void MapWaypoint::walkHere() {
    NOT_BUILT();
}
