/*
 * Answers what the graph needs to know about the player and the current map: home, village and
 * station by race, capsules at hand, the map behind a menu text and the exit that leads to a map.
 * Names tie the game's texts to map ids, since an index in knownMaps is the id itself. buildGroups
 * fills the travel menu from the region table, leaving out the homes of other races.
 */
#include <algorithm>
#include <utility>

#include "automation/bag_item_helper.h"
#include "automation/map_graph.h"
#include "automation/map_graph_tables.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/mod_config.h"
#include "base/text.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int stationOfFirstRace = 24;
constexpr int raceCount = 3;
constexpr int exitEdge = 60;
constexpr const auto& knownMaps = TravelController::mapNames;

/// Two maps are called so: as the place to go back to, the name says nothing.
constexpr const char* ambiguousName = "Rừng đá";

std::string comparable(const std::string& name) {
    return lowerCase(trimmed(name));
}

}  // namespace

// Clamped to 0..2, so stationMap stays within 24 to 26 whatever number the character carries.
int MapGraph::race() const {
    return std::clamp(client.players->getMyCharacter()->race, 0, raceCount - 1);
}

int MapGraph::homeMap() const {
    return mapNumber::homeOf(race());
}

int MapGraph::firstVillageMap() const {
    return mapNumber::villageOf(race());
}

int MapGraph::stationMap() const {
    return stationOfFirstRace + race();
}

void MapGraph::addCapsuleLinks(const std::vector<std::string>& destinations) {
    if (!links) return;  // the travel was stopped meanwhile: the next one asks anew
    const int here = client.map->mapId;
    ensureNode(here);
    // The row number is kept even when earlier rows are skipped, since it is the entry to choose
    // later: if row 0 names no map and row 1 does, the link carries {1}.
    for (std::size_t row = 0; row < destinations.size(); ++row)
        if (const int mapId = mapIdOfMenuText(destinations[row]); mapId != -1)
            addLink(here, mapId, MapNextType::capsule, {static_cast<int>(row)});
}

int MapGraph::mapIdOfMenuText(const std::string& text) const {
    const std::string backMark = "Về chỗ cũ: ";
    if (text == "Về nhà") return homeMap();
    // The name of race 0's station stands for the player's own station: race 2 gets 26, not 24.
    if (text == knownMaps[stationOfFirstRace]) return stationMap();
    std::string name = text;
    if (text.find(backMark) != std::string::npos) {
        name = replace(text, backMark, "");
        const int previous = client.xmapHooks->previousMapId;
        // The previous map is compared first because it can settle even the ambiguous name; only
        // when it doesn't fit is that name given up.
        if (name == client.travel->mapName(previous)) return previous;
        if (name == ambiguousName) return -1;
    }
    // Only ids that both lists cover are searched.
    const std::size_t known = std::min(client.map->mapNames.size(), knownMaps.size());
    const auto end = knownMaps.begin() + static_cast<std::ptrdiff_t>(known);
    const auto found = std::find(knownMaps.begin(), end, name);
    return found == end ? -1 : static_cast<int>(found - knownMaps.begin());
}

int MapGraph::mapIdInBrackets(const std::string& text) {
    const std::size_t opening = text.rfind('[');
    if (opening == std::string::npos) return -1;
    // Without a closing bracket the length below becomes huge, and substr takes everything to the
    // end of the text.
    const std::size_t closing = text.find(']', opening);
    return parseInteger(text.substr(opening + 1, closing - opening - 1)).value_or(-1);
}

void MapGraph::buildGroups() {
    groups.clear();
    GroupMap group;
    for (const int map : regionMaps) {
        if (map != chainEnd) {
            group.idMaps.push_back(map);
            continue;
        }
        // groups.size() counts the regions finished so far, which makes it the index of this one's
        // caption. The exchange leaves an empty group for the next region.
        group.nameGroup = regionCaptions.at(groups.size());
        groups.push_back(std::exchange(group, {}));
    }
    keepOwnHomeMap();
}

void MapGraph::keepOwnHomeMap() {
    for (GroupMap& group : groups)
        std::erase_if(group.idMaps, [own = homeMap()](int map) {
            return map >= mapNumber::firstHome && map <= mapNumber::lastHome && map != own;
        });
}

MapWaypointPtr MapGraph::findWaypointTo(int mapId) const {
    constexpr int middleOfThree = 123, lastOfThree = 124;  // they share one name
    const std::vector<MapWaypointPtr>& exits = client.map->waypoints;
    if (exits.empty()) return nullptr;
    // From 123 the shared name can't tell the way on to 124 from the way back to 122, hence the
    // last exit.
    if (client.travel->targetMapId == lastOfThree && client.map->mapId == middleOfThree) return exits.back();
    const std::string wanted = comparable(client.travel->mapName(mapId));
    const auto found = std::ranges::find_if(exits, [&](const MapWaypointPtr& exit) {
        return exit->label && comparable(waypointLabel(*exit->label)) == wanted;
    });
    return found == exits.end() ? nullptr : *found;
}

int MapGraph::standXFor(const MapWaypoint& exit) const {
    const int width = client.map->mapWidthPx;
    // An exit at the left edge gives 15, one at the right edge width - 15. With a width of 1000,
    // an exit starting at 950 gives 985, and one from 400 to 500 gives 430.
    if (exit.x2 < exitEdge) return 15;
    if (width - exitEdge < exit.x1) return width - 15;
    return exit.x1 + 30;
}

std::string MapGraph::waypointLabel(const MapPopup& popup) {
    std::string label;
    for (const std::string& line : popup.lines) label += line + " ";
    return trimmed(label);
}

bool MapGraph::isDead() const {
    const Character& player = *client.players->getMyCharacter();
    return player.status == CharStatus::DeadLying || player.hp < 1;
}

bool MapGraph::hasNormalCapsule() const {
    return client.bagItems->bagIndexOfItem(ModConfig::normalCapsuleId) != -1;
}

bool MapGraph::hasSpecialCapsule() const {
    return client.bagItems->bagIndexOfItem(ModConfig::specialCapsuleId) != -1;
}

bool MapGraph::canUseNormalCapsule() const {
    // The bag is searched last, only for a living player with the switch on.
    return !isDead() && client.xmapHooks->normalCapsuleOn && hasNormalCapsule();
}

bool MapGraph::canUseSpecialCapsule() const {
    return !isDead() && client.xmapHooks->specialCapsuleOn && hasSpecialCapsule();
}

bool MapGraph::capsuleListPending() const {
    return !client.xmapHooks->capsuleListToPlayer;
}
