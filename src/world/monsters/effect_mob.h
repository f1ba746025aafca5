/*
 * Declares the state and frame sequences of a boss whose picture comes from effect data. Its
 * sequences are played by one shared cursor, and the look selects between plain and variant ones.
 * The flight flags and speed carry a flight across updates, while the wave fields run beside
 * whatever state it is in.
 */
#pragma once

#include <array>
#include <vector>

#include "world/monsters/big_monster_base.h"

/// The boss drawn from effect data: attacks several characters, flies off the screen and shakes it when it
/// lands.
class EffectMob : public BigMonsterBase {
public:
    EffectMob(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
              std::int64_t hpFull, int look);

    // The fall takes its column from landX; the height it lands at is homeY.
    int landX = 0, landY = 0;
    bool variant = false;  ///< its second look
    bool flyingUp = false, fallingDown = false;
    // Pixels per update: grows by 1 while rising and by 2 while falling, and returns to 0 at the
    // top and on landing.
    int flySpeed = 0;
    bool waveOn = false;  ///< a wave of effects runs along the ground
    // Back at 0 once a wave ends, so that the next one starts beside the boss.
    int waveStep = 0;

    // frame sequences; it lands with the second attack's
    static constexpr std::array<int, 12> standSeq{0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1};
    static constexpr std::array<int, 17> standVariantSeq{37, 37, 37, 38, 38, 38, 39, 39, 40,
                                                         40, 40, 39, 39, 39, 38, 38, 38};
    // Serves both looks, and breathing as well, which stops at index 9.
    static constexpr std::array<int, 12> attack0Seq{0, 0, 34, 34, 35, 35, 36, 36, 2, 2, 1, 1};
    static constexpr std::array<int, 23> attack1Seq{0,  0,  0,  4,  4,  6,  6,  9,  9,  10, 10, 13,
                                                    13, 15, 15, 17, 17, 19, 19, 21, 21, 23, 23};
    // Repeated entries hold a frame for several updates; shortening this below 19 entries would
    // lose the hit at cursor 18.
    static constexpr std::array<int, 20> attack1VariantSeq{37, 37, 5,  5,  7,  7,  11, 11, 14, 14,
                                                           16, 16, 18, 18, 20, 20, 22, 22, 24, 24};
    static constexpr std::array<int, 24> attack2Seq{0,  0,  1,  1,  4,  4,  6,  6,  8, 8, 25, 25,
                                                    26, 26, 28, 28, 30, 30, 32, 32, 2, 2, 1,  1};
    static constexpr std::array<int, 21> attack2VariantSeq{37, 37, 37, 38, 38, 5,  5,  7,  7,  11, 11,
                                                           27, 27, 29, 29, 31, 31, 33, 33, 38, 38};
    static constexpr std::array<int, 8> flyUpSeq{8, 8, 9, 9, 10, 10, 12, 12};

    void loadEffectData();
    void loadAltEffectData();
    void effectMobAttack(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                         int kind);
    // Relies on flySpeed being 0, as construction and each landing leave it.
    void effectMobFlyUp() {
        state = 4;
        flyingUp = true;
    }
    // Reports a point above the feet, nearer to them for the variant; the fixed size below
    // replaces the loaded frame's size for callers of these getters.
    int getY() const override { return y - (variant ? 20 : 60); }
    int getWidth() const override { return 60; }
    int getHeight() const override { return 40; }
    void setInjured() override {}  ///< goes on with what it does
    void update() override;
    void paint(DrawSurface& g) override;

protected:
    FrameImagePtr bodyFrames() const override;
    void updateAttackSequence();
    void updateFlight();
    void spreadGroundWave();
};
