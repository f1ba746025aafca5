#include "automation/map_graph.h"

#include "base/not_built.h"

void MapGraph::addCapsuleLinks() {
    NOT_BUILT();
}

int MapGraph::mapIdOfMenuText(const std::string&) const {
    NOT_BUILT();
}

int MapGraph::mapIdInBrackets(const std::string&) {
    NOT_BUILT();
}

void MapGraph::buildGroups() {
    NOT_BUILT();
}

void MapGraph::keepOwnHomeMap() {
    NOT_BUILT();
}

MapWaypointPtr MapGraph::findWaypointTo(int) const {
    NOT_BUILT();
}

int MapGraph::standXFor(const MapWaypoint&) const {
    NOT_BUILT();
}

std::string MapGraph::waypointLabel(const MapPopup&) {
    NOT_BUILT();
}

bool MapGraph::isDead() const {
    NOT_BUILT();
}

bool MapGraph::isFreeToMove() const {
    NOT_BUILT();
}

bool MapGraph::hasNormalCapsule() const {
    NOT_BUILT();
}

bool MapGraph::hasSpecialCapsule() const {
    NOT_BUILT();
}

bool MapGraph::canUseNormalCapsule() const {
    NOT_BUILT();
}

bool MapGraph::canUseSpecialCapsule() const {
    NOT_BUILT();
}

bool MapGraph::capsuleListPending() const {
    NOT_BUILT();
}
