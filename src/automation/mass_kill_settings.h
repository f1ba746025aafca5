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
        enum class Phase {
            idle,
            start,
            home,
            harvest,
            fire,
            walkToItem,
            pickItem,
            travel,
            onTheWay,
            zone,
            arrive
        };
        Phase phase = Phase::idle;
        std::int64_t resumeAt = 0;
        std::vector<ItemMapPtr> items;
        int itemIndex = 0;
    };

    explicit MassKillSettings(ClientInstance& instance) : client(instance) {}

    void startGoBack();  ///< does nothing while a run is under way
    void goBackStep();
    void countHit(const MonsterPtr& monster);
    void resetSuperHits(const MonsterPtr& monster);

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
};
