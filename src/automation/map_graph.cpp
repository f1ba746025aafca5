/*
 * Builds the graph of ways between maps and, when a capsule can be used, keeps the refresh open
 * for its list. buildFromTables starts over from the fixed tables and the player's race and task.
 * refresh calls it and uses a capsule; later calls then wait for the list or the deadline.
 */
#include "automation/map_graph.h"

#include <iterator>

#include "automation/map_graph_tables.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "host/client_instance.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

/// Some maps refuse capsules without a word; the travel then goes on without them.
constexpr std::int64_t capsuleListPatienceMs = 5000;

}  // namespace

void MapGraph::buildFromTables() {
    links.emplace();
    addLinkRows();
    addChainRows();
    addHomeLinks();
    addStationLink();
    addTaskLink();
}

void MapGraph::addLinkRows() {
    for (const NpcLinkRow& row : npcLinkRows) {
        std::vector<int> info = {row.npc, row.option};
        // A next option of 0 is real, only negatives mean none: {48, 45, 20, 3, 0} gives info {20,
        // 3, 0}, while {45, 48, 19, 3} gives {19, 3}.
        if (row.nextOption >= 0) info.push_back(row.nextOption);
        addLink(row.from, row.to, MapNextType::npcMenu, info);
    }
}

void MapGraph::addChainRows() {
    // Starting as chainEnd keeps the very first map from linking backwards. In the chain 42, 0, 1
    // map 0 gets a link to 42 and then one to 1.
    int before = chainEnd;
    for (std::size_t i = 0; i < std::size(mapChains); ++i) {
        const int map = mapChains[i];
        if (map != chainEnd) {
            if (before != chainEnd) addLink(map, before, MapNextType::autoWaypoint);
            const int after = mapChains[i + 1];  // the last one closes its chain
            if (after != chainEnd) addLink(map, after, MapNextType::autoWaypoint);
        }
        before = map;
    }
}

void MapGraph::addHomeLinks() {
    const int village = firstVillageMap();
    addLink(village, homeMap(), MapNextType::autoWaypoint);
    addLink(homeMap(), village, MapNextType::autoWaypoint);
}

// One way only; the ways to the market stand in npcLinkRows.
void MapGraph::addStationLink() {
    constexpr int market = 84, pilot = 10;
    addLink(market, stationMap(), MapNextType::npcMenu, {pilot, 0});
}

void MapGraph::addTaskLink() {
    constexpr int lastTaskWithout = 30;
    const auto& task = client.players->getMyCharacter()->task;
    if (task && task->taskId > lastTaskWithout) addLink(19, 109, MapNextType::npcMenu, {12, 0});
}

void MapGraph::addLink(int from, int to, MapNextType type, const std::vector<int>& info) {
    ensureNode(from);
    links->at(from).push_back({to, type, info});
}

void MapGraph::ensureNode(int id) {
    if (!links) links.emplace();
    links->try_emplace(id);
}

// The pointer holds until buildFromTables replaces the graph. Null means no graph or no node for
// this map.
const std::vector<MapNext>* MapGraph::linksFrom(int id) const {
    if (!links) return nullptr;
    const auto found = links->find(id);
    return found == links->end() ? nullptr : &found->second;
}

void MapGraph::refresh() {
    if (awaitingCapsuleList) {
        if (capsuleListPending() && client.awakeMs() < capsuleListDue) return;
        // Also reached when the deadline passes without a list; setting the flag here makes
        // capsuleListPending false in that case too.
        client.xmapHooks->capsuleListToPlayer = true;
        refreshPending = awaitingCapsuleList = false;
        return;
    }
    buildFromTables();
    if (canUseSpecialCapsule()) {
        client.travel->useSpecialCapsule();
    } else if (canUseNormalCapsule()) {
        client.travel->useNormalCapsule();
    } else {
        refreshPending = false;
        return;
    }
    awaitingCapsuleList = true;
    capsuleListDue = client.awakeMs() + capsuleListPatienceMs;
}
