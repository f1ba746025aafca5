#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "world/people/character.h"

/// The boss among the characters: sweeps the ground, rises, dives from victim to victim, grabs.
class BossCharacter : public Character {
public:
    explicit BossCharacter(ClientInstance& instance);

    int bossAction = -1;  ///< 0 sweep, 1 rise, 2 hover, 3 dive, -1 an ordinary character
    int bossFrameIndex = 0, bossFrame = 0;
    int actionTargetX = 0, actionTargetY = 0;
    int savedDir = 0;
    std::vector<CharacterPtr> victims;  ///< an entry may be none
    std::vector<BlowPtr> victimBlows;
    int victimIndex = 0;
    bool sweepActive = false;
    int sweepOffset = 0;
    EffectAnimationPtr grabEffect;
    CharacterPtr grabbedChar;
    bool carriesVictim = false;

    // frames of each action; the first two are drawn from one picture, the others from a second one
    static constexpr std::array<int, 30> actionSeq0{0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 5, 5, 5,
                                                    5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5};
    static constexpr std::array<int, 15> actionSeq1{0, 0, 6, 6, 7, 7, 8, 8, 9, 9, 9, 9, 9, 10, 10};
    static constexpr std::array<int, 26> actionSeq2{0, 0, 1, 1, 2, 2, 3, 3,  4,  4,  5,  5,  6,
                                                    6, 7, 7, 8, 8, 9, 9, 10, 10, 11, 11, 12, 12};
    static constexpr std::array<int, 8> actionSeq3{13, 13, 14, 14, 15, 15, 16, 16};
    static constexpr std::array<std::span<const int>, 4> actionFrameSeqs{actionSeq0, actionSeq1, actionSeq2,
                                                                         actionSeq3};

    void loadBossFramesA();
    void loadBossFramesB();
    void startBossAction(int action, int targetX, int targetY, std::vector<CharacterPtr> hit,
                         const std::vector<std::int64_t>& damages);
    void startGrab(int targetId);
    void releaseLinks() override;
    void update() override;
    void paint(DrawSurface& g) override;

private:
    void updateGrab();
    void updateSweep();
    void updateDive();
    void strikeVictim(std::size_t place);
    void advanceBossFrame(std::span<const int> sequence);
};
