#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "world/entities.h"

class ClientInstance;

enum class PickItemKind {
    canNotPickItem,
    pickItemNormal,
    pickItemTraining,  ///< far, but the player has the training effect
    pickItemMassKill,  ///< far, but mass kill is on
};

/// Fights and collects on its own, one tick a step of the world screen.
class AutoKillPick {
public:
    struct GroundPoint {
        int x = 0;
        int y = 0;
    };

    explicit AutoKillPick(ClientInstance& instance) : client(instance) {}

    // auto_kill_pick.cpp: the tick, the pick-up queue
    void massKillTick();
    bool pickStep();  ///< true when the tick ends with it
    // True when the next tick comes after a rest, not at once.
    bool killMonstersStep();
    bool killCharactersStep();
    bool isPaused();
    void pauseFor(int ms);
    PickItemKind pickKind(const ItemMap& item) const;

    // auto_kill_choice.cpp: targets, skills, walking
    bool isTraining() const;  ///< the player has the training effect
    bool isListed(const Monster& monster) const;
    bool isTargetable(const Monster& monster) const;
    MonsterPtr nearestTargetable() const;
    MonsterPtr fallbackTarget() const;  ///< need not be alive: the player waits where it will come back
    CharacterPtr lastAttackableCharacter() const;
    SkillPtr chooseSkill();
    bool isBetterSkill(const SkillPtr& a, const SkillPtr& b);
    bool isSkillReady(const SkillPtr& skill);  ///< also clears the skill's mark once its cooldown has passed
    void attackMonster(const MonsterPtr& monster);
    void markSkillUsed(const SkillPtr& skill);
    void walkTo(int x, int y);
    GroundPoint highestGroundBetween(int fromX, int toX) const;
    int nearestGroundY(int x) const;

    ClientInstance& client;
    bool paused = false;
    std::int64_t pauseStart = 0;
    std::int64_t pauseLength = 0;
    std::vector<ItemMapPtr> pickQueue;
    bool pickQueueActive = false;

private:
    // auto_kill_pick.cpp
    void holdAt(int x, int y);
    void jumpTo(int x, int y);
    bool comeTo(int x, int y);    ///< to a target just chosen; true when the player stands there already
    bool approach(int x, int y);  ///< true when it walks
    SkillPtr findReadySkill();
    bool strike(const MonsterPtr& monster, const SkillPtr& skill);
};
