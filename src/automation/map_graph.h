#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "world/entities.h"

class ClientInstance;
class MapPopup;

enum class MapNextType {
    autoWaypoint = 0,  ///< walk through the exit that names the map
    npcMenu = 1,       ///< info: NPC template id, then the options to choose
    npcPanel = 2,      ///< info: NPC template id, option, entry of the transport list
    position = 3,
    capsule = 4,  ///< info: entry of the capsule's list
};

/// A way to a neighbouring map.
struct MapNext {
    int mapId = 0;
    MapNextType type = MapNextType::autoWaypoint;
    std::vector<int> info;
};

/// One entry of the travel menu.
struct GroupMap {
    std::string nameGroup;
    std::vector<int> idMaps;
};

/// How the maps connect, for the player as it is now and from where it stands.
class MapGraph {
public:
    explicit MapGraph(ClientInstance& instance) : client(instance) {}

    // map_graph.cpp: links and their refresh
    void buildFromTables();
    void addLinkRows();
    void addChainRows();
    void addHomeLinks();
    void addStationLink();
    void addTaskLink();
    void addLink(int from, int to, MapNextType type, const std::vector<int>& info = {});
    void ensureNode(int id);
    const std::vector<MapNext>* linksFrom(int id) const;
    void refresh();

    // map_graph_places.cpp: the player's own maps, capsules, groups, exits and the player's state
    int race() const;
    int homeMap() const;
    int firstVillageMap() const;
    int stationMap() const;
    void addCapsuleLinks(const std::vector<std::string>& destinations);
    int mapIdOfMenuText(const std::string& text) const;  ///< -1 when the text names no single map
    static int mapIdInBrackets(const std::string& text);
    void buildGroups();
    void keepOwnHomeMap();
    MapWaypointPtr findWaypointTo(int mapId) const;
    int standXFor(const MapWaypoint& exit) const;
    static std::string waypointLabel(const MapPopup& popup);
    bool isDead() const;
    bool hasNormalCapsule() const;
    bool hasSpecialCapsule() const;
    bool canUseNormalCapsule() const;
    bool canUseSpecialCapsule() const;
    bool capsuleListPending() const;

    ClientInstance& client;
    std::vector<GroupMap> groups;
    std::optional<std::map<int, std::vector<MapNext>>> links;  ///< none until the next refresh; order matters
    bool refreshPending = false;
    bool awaitingCapsuleList = false;
    std::int64_t capsuleListDue = 0;  ///< from then on it is not waited for
};
