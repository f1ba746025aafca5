#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "world/entities.h"

class ClientInstance;

/// Switches and lists of mass kill and pick-up, and the way back to a stored spot after a death.
class MassKillSettings {
public:
    /// The way back is stepped by the main thread, with pauses of its own.
    struct GoBackJob {
        enum class Phase { idle, start, harvest, pressFire, collect, pickUp, travel, onTheWay, zone, arrive };
        Phase phase = Phase::idle;
        std::int64_t resumeAt = 0;
        int targetMapId = -1;           ///< of the travel that it has begun
        std::vector<ItemMapPtr> items;  ///< still to be collected at home, last first
    };

    explicit MassKillSettings(ClientInstance& instance) : client(instance) {}

    void countHit(const MonsterPtr& monster);        ///< for a monster that is about to die
    void resetSuperHits(const MonsterPtr& monster);  ///< a super monster's death starts the count anew

    // go_back.cpp
    void startGoBack();  ///< does nothing while a run is under way
    void goBackStep();
    void endGoBack();  ///< with the travel that it has begun
    void switchOffGoBack();
    void onNoWay();           ///< its travel can't get there
    bool restAfterRefusal();  ///< a full zone is asked for less often

    ClientInstance& client;

    bool massKill = false;
    bool massKillPlayers = false;
    bool avoidSuperMonsters = false;
    bool crossTerrain = true;      ///< walking first climbs the highest ground on the way
    bool teleportToTarget = true;  ///< else it walks
    std::vector<int> killList;     ///< monster template ids; empty means every kind
    bool fastSkill = false;        ///< take the skill from the skill bar, not from skillIds

    bool goBackEnabled = false;
    bool goBackRunning = false;
    int goBackMapId = -1;   ///< -1 none
    int goBackZoneId = -1;  ///< -1 none
    int goBackX = 0;
    int goBackY = 0;
    GoBackJob goBackJob;

    bool autoPick = true;
    bool pickAll = true;  ///< also what belongs to another character
    bool pickFar = false;
    std::vector<int> noPickList;  ///< item template ids

    static constexpr std::array skillIds = {0, 2, 17, 4, 13};  ///< tried in this order
    static constexpr int maxPickTries = 20;
    static constexpr int deathsUntilSuper = 10;

private:
    using Phase = GoBackJob::Phase;
    int goOn(Phase next, int pauseMs);
    int runGoBackPhase();  ///< ms until the next one
    int harvestAtHome();
    int collectNext();
    int waitOnTheWay();
    bool isTravellingBack() const;
    void pressFire();
    int askForZone();
};
