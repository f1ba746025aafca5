/*
 * Moves the player straight to an exit at the left, at the right or in the middle of the map.
 * shift has collectExitTargets sort the exits into three stands, then goes to the one asked for
 * or, if it is unset, to a fallback x on the ground. Maps 85 to 91 skip the sorting and go through
 * shiftOnPlanetMaps.
 */
#include "automation/map_shift.h"

#include <algorithm>

#include "automation/mod_helper.h"
#include "host/client_instance.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int besideEdge = 60;
constexpr int insideExit = 15;

MapShift::Stand standLeftIn(const MapWaypoint& exit) {
    return {exit.x1 + insideExit, exit.floorAt(exit.x1 + insideExit)};
}

MapShift::Stand standRightIn(const MapWaypoint& exit) {
    return {exit.x2 - insideExit, exit.floorAt(exit.x2 - insideExit)};
}

}  // namespace

void MapShift::shift(Side side) {
    const int map = client.map->mapId;
    if ((map >= 45 && map <= 47) || client.players->getMyCharacter()->needsRevival()) return;
    if (map >= 85 && map <= 91) return shiftOnPlanetMaps(side);

    collectExitTargets();
    const int width = client.map->mapWidthPx;
    const auto goTo = [this](const Stand& stand, int otherwiseX) {
        if (stand.isSet())
            client.modHelper->moveSelfTo(stand.x, stand.y);
        else
            client.modHelper->moveSelfTo(otherwiseX, groundYAt(otherwiseX));
        // The exit takes him at once: before his next step a fight that runs by itself would lead him back.
        client.players->getMyCharacter()->leaveThroughExit();
    };
    switch (side) {
        case Side::left: return goTo(leftStand, besideEdge);
        case Side::right: return goTo(rightStand, width - besideEdge);
        case Side::middle: goTo(middleStand, width / 2); break;
    }
    // The door is entered only when a middle exit was found, not at the fallback in the centre.
    if (middleStand.isSet()) client.modHelper->enterDoorHere();
}

void MapShift::collectExitTargets() {
    // Stands from an earlier call must not survive, since a side without an exit is simply left
    // unset.
    leftStand = middleStand = rightStand = {};
    const std::vector<MapWaypointPtr>& exits = client.map->waypoints;
    const int rightEdge = client.map->mapWidthPx - besideEdge;
    if (exits.size() == 2) {
        const MapWaypoint* first = exits[0].get();
        const MapWaypoint* second = exits[1].get();
        const bool onOneEdge = (first->x2 < besideEdge && second->x2 < besideEdge) ||
                               (first->x1 > rightEdge && second->x1 > rightEdge);
        // Two exits are told apart by their right ends: with x2 at 500 and 30 they swap, and the
        // one at 30 becomes the left. If both lie at the same edge, their order in the list
        // decides.
        if (!onOneEdge && first->x2 >= second->x2) std::swap(first, second);
        leftStand = standLeftIn(*first);
        rightStand = standRightIn(*second);
        return;
    }
    // With any other number of exits, the last one found for a side wins. At a width of 1000 an x2
    // below 60 is left, above 940 right, and the rest middle.
    for (const MapWaypointPtr& exit : exits) {
        if (exit->x2 < besideEdge)
            leftStand = standLeftIn(*exit);
        else if (exit->x2 > rightEdge)
            rightStand = standRightIn(*exit);
        else
            middleStand = standLeftIn(*exit);
    }
}

int MapShift::groundYAt(int x) const {
    constexpr int highest = 74, lowest = 770;
    // Scans downwards and stops at the first ground; a hit at the top probe, 74, gives 72.
    for (int y = highest; y <= lowest; y += MapBackground::tileSize)
        if (client.map->tileHasAllFlags(x, y, TileFlag::Ground)) return y - 2;
    return lowest;
}

void MapShift::shiftOnPlanetMaps(Side side) {
    constexpr int firstGuide = 30, lastGuide = 36;
    if (side != Side::middle) {
        const int x = side == Side::left ? besideEdge : client.map->mapWidthPx - besideEdge;
        return client.modHelper->moveSelfTo(x, groundYAt(x));
    }
    const auto& npcs = client.scene->npcs;
    const auto guide = std::ranges::find_if(npcs, [](const NpcPtr& npc) {
        return npc && npc->npcTemplate && npc->npcTemplate->id >= firstGuide &&
               npc->npcTemplate->id <= lastGuide;
    });
    // Without such an NPC on the map the middle shift does nothing.
    if (guide == npcs.end()) return;
    client.players->getMyCharacter()->focusNpc = *guide;
    client.modHelper->moveSelfTo((*guide)->x, (*guide)->y - 3);
}
