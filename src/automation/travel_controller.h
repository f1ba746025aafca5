#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "automation/path_finder.h"
#include "gfx/world_names.h"
#include "ui/listeners.h"

class ClientInstance;
struct MapNext;

/// Carries out one travel: takes the next link of the route, waits, looks where the character has arrived.
class TravelController : public ActionListener {
public:
    static constexpr const auto& mapNames = worldNames::maps;  ///< by map id, as the server writes them

    explicit TravelController(ClientInstance& instance) : client(instance) {}

    // travel_controller.cpp: the travel and its hops
    void travelTo(int mapId);
    void stopTravel();
    void giveUp();       ///< there is no way, or none for this player
    bool takeRefusal();  ///< the second one on the same map ends the travel
    void tick();
    bool findRoute();   ///< false when there is none yet, or none at all
    void leaveStage();  ///< toward the next map of the route
    bool triesAgain();  ///< else he has given up
    bool isWaiting();
    void startWait(int ms);
    void hopTo(int mapId);
    void takeLink(const MapNext& link);
    void walkThroughExit(const MapNext& link);
    void askNpcMenu(const MapNext& link);
    bool chooseByCaption(int npc);
    void askNpcPanel(const MapNext& link);
    void reportPositionLink();
    void takeCapsule(const MapNext& link);
    void sweepForNpc();
    void rememberPreviousMap();
    void useNormalCapsule();
    void useSpecialCapsule();
    void useCapsule(int templateId);

    // travel_menu.cpp: the menu of regions and its map lists
    void openGroupMenu();
    void perform(int actionId, const CommandParam& param) override;
    void showMapList(const std::vector<int>& ids);

    std::string mapName(int id) const;  ///< the current map's name for an id without one

    ClientInstance& client;
    int targetMapId = 0;
    MapPath path;  ///< empty: to be computed
    int pathIndex = 0;
    bool recomputePending = false;
    bool settlePending = false;    ///< a hop was just sent
    int tries = 0;                 ///< to leave this map
    std::int64_t missedSince = 0;  ///< when the first ones had led nowhere
    int refusals = 0;              ///< on this map
    bool waiting = false;
    std::int64_t waitStart = 0;
    std::int64_t waitLength = 0;
    int hopTargetMapId = 0;
    int sweepSide = 0;  ///< direction of the NPC search among maps 27, 28 and 29
    int sweeps = 0;     ///< maps on which this travel has looked for him

private:
    void forgetTrouble();  ///< that of another map or travel
};
