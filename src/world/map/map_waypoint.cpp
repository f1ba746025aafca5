/*
 * Puts the exits of the current map in place and takes the player to them. add() drops an exit
 * that must stay hidden and gives any other a label whose command leads into perform() with one of
 * two actions. perform() either walks the player there or asks for the next map; if he isn't
 * standing in the exit yet, it sends him off with an ExitArrival that carries the second action.
 * An exit counts only as long as client.map->waypoints lists it.
 */
#include "world/map/map_waypoint.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int walkToExit = 1, enterExit = 2;

/// Enters the exit on arrival. It keeps the exit: the player may get there when the map has gone.
struct ExitArrival : Command {
    explicit ExitArrival(const MapWaypointPtr& goal)
        : Command(goal->client, "", goal.get(), enterExit), exit(goal) {}

    // Owning pointer, as the base class is handed only the bare one.
    MapWaypointPtr exit;
};

/// Exits of the three home maps that only their own people see.
constexpr struct { int mapId, race; } homeMaps[] = {{0, 0}, {7, 1}, {14, 2}};

}  // namespace

MapWaypointPtr MapWaypoint::add(ClientInstance& client, int x1, int y1, int x2, int y2, bool enterable,
                                bool altKind, const std::string& name) {
    const auto exit = std::make_shared<MapWaypoint>(client);
    exit->x1 = x1;
    exit->y1 = y1;
    exit->x2 = x2;
    exit->y2 = y2;
    exit->enterable = enterable;
    exit->altKind = altKind;
    // Tested before the label exists, so a hidden exit leaves nothing in mapPopups. Callers must
    // expect null.
    if (exit->isHiddenHere()) return nullptr;
    exit->createLabel(name);
    client.map->waypoints.push_back(exit);
    return exit;
}

bool MapWaypoint::isHiddenHere() const {
    const MapBackground& map = *client.map;
    const int race = client.players->getMyCharacter()->race;
    const bool isHouse = map.isHome();
    // The cast lets a small negative x1 pass: -1 becomes 65535 and isn't hidden, whereas 0 to 24
    // is.
    if (isHouse && static_cast<std::uint16_t>(x1) < 25) return true;
    for (const auto& home : homeMaps)
        if (altKind && map.mapId == home.mapId && race != home.race) return true;
    return map.isBottomExitMap() && y1 >= 151;
}

void MapWaypoint::createLabel(const std::string& name) {
    const MapBackground& map = *client.map;
    const int middle = x1 + (x2 - x1) / 2;
    int labelX = middle, labelY = 0, action = enterExit;
    if (map.isBottomExitMap() || map.mapId == 47) {
        labelY = y2 - (x1 < 101 ? 48 : 24);
        action = walkToExit;
    } else if (!enterable && !altKind) {
        labelX = x1;
        labelY = y1 - 24;
        action = walkToExit;
    } else if (map.isMap39to41()) {
        labelX = x1;
        labelY = y1 - 16;
    } else {
        labelY = y1 == 0 ? 32 : y1 - 16;
    }
    label = std::make_shared<MapPopup>(client, name, labelX, labelY);
    label->autoReveal = true;
    label->visible = false;
    // A bare this: the exit owns the label and the label owns the command, so a shared pointer
    // would close a ring.
    label->command = std::make_shared<Command>(client, "", this, action);
    client.mapPopups->add(label);
}

void MapWaypoint::perform(int actionId, const CommandParam&) {
    const auto& exits = client.map->waypoints;
    const bool isOnMap = std::ranges::find(exits, this, &MapWaypointPtr::get) != exits.end();
    if (!isOnMap || (actionId != walkToExit && actionId != enterExit)) return;
    client.players->stopFighting();
    const Character& player = *client.players->getMyCharacter();
    // Another exit that has refused him, and in which he still stands, would ask again.
    if (contains(player.x, player.y)) client.players->nextMap.forgetRefusal();
    if (actionId == walkToExit) {
        // From 100 to 200 he heads for the middle, 150; from 100 to 120 for the lower edge, 120.
        walkTo(y1 + 24 < y2 ? (y1 + y2) / 2 : y2);
        client.players->reportMove();
        return;
    }
    if (player.findMapExitHereAlt().get() == this) {
        client.players->askForNextMap(ExitKind::alternative);
        client.players->nextMap.freeHands();
    } else if (player.findMapExitHere().get() == this) {
        client.players->askForNextMap(ExitKind::plain);
        client.controls->clearKeyHeld();
    } else {
        walkTo(y2, std::make_shared<ExitArrival>(shared_from_this()));
    }
}

int MapWaypoint::floorAt(int x) const {
    const int floor = client.map->floorAbove(x, y2, y1);
    // With y1 = 100 and y2 = 150 a floor at 120 is taken, while one at 80 lies above the exit and
    // gives 150.
    return floor < y1 ? y2 : floor;
}

void MapWaypoint::walkTo(int goalY, CommandPtr onArrival) {
    Character& player = *client.players->getMyCharacter();
    const int goalX = (x1 + x2) / 2;
    player.setOut(goalX, goalY, std::move(onArrival));
    player.dir = player.x > goalX ? -1 : 1;
}
