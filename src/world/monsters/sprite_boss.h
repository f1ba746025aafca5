/*
 * Declares a common boss layer and two concrete bosses built on it. The base supplies the start of
 * an attack and the standing, rushing and striking steps; the derived classes supply frame
 * sequences, sizes, the frames to draw and an update() that combines those steps. Sequences are
 * walked with a shared cursor, so repeated numbers hold a picture for longer and the length of a
 * sequence sets how long its attack lasts.
 */
#pragma once

#include <array>
#include <span>
#include <utility>
#include <vector>

#include "world/monsters/big_monster_base.h"

/// Two bosses drawn from effect data that act on the server's boss actions only.
class SpriteBoss : public BigMonsterBase {
public:
    using BigMonsterBase::BigMonsterBase;

    static constexpr std::array<int, 12> standSeq{0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 1, 1};

    void setMultiTarget(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                        int kind);
    // Changes positions only; the state and the stored targets stay as they are.
    void leaveMap();
    void setInjured() override {}  ///< goes on with what it does
    void paint(DrawSurface& g) override;

protected:
    // In the 12-entry attacks, cursor 8 is the last entry of the third picture.
    static constexpr int strikeFrame = 8;  ///< of most attacks: the cursor at which they hit

    void updateStanding();
    // Callers compare the cursor after this returns, so a hit frame must be a valid index of the
    // sequence passed in.
    void stepAttack(std::span<const int> sequence);
    void rushAtTarget();  ///< closes in and stays where it gets to
    void strikeTargets();
};

class SpriteBossA : public SpriteBoss {
public:
    SpriteBossA(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                std::int64_t hpFull);

    static constexpr std::array<int, 12> walkSeq{0, 0, 0, 2, 2, 2, 3, 3, 3, 4, 4, 4};
    static constexpr std::array<int, 12> attack3Seq{0, 0, 0, 4, 4, 4, 5, 5, 5, 6, 6, 6};
    static constexpr std::array<int, 17> attack4Seq{0, 0, 0, 7, 7, 7, 8, 8, 8, 9, 9, 9, 10, 10, 10, 11, 11};

    void bossASetMultiTarget(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                             int kind) {
        setMultiTarget(std::move(targets), damages, kind);
    }
    // Only x is chosen here: updateWalk() holds y at standY and goes back to Stand on arrival.
    void bossAMoveToX(int toX) {
        standX = toX;
        state = MonsterState::Move;
    }
    int getY() const override { return y - 40; }
    int getWidth() const override { return 40; }
    int getHeight() const override { return 40; }
    void update() override;

protected:
    FrameImagePtr bodyFrames() const override;
    void updateAttackSequence();
    void updateWalk();
};

class SpriteBossB : public SpriteBoss {
public:
    SpriteBossB(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                std::int64_t hpFull);

    static constexpr std::array<int, 12> attack0Seq{0, 0, 0, 7, 7, 7, 8, 8, 8, 9, 9, 9};
    static constexpr std::array<int, 12> attack1Seq{0, 0, 0, 10, 10, 10, 11, 11, 11, 12, 12, 12};
    // The slam hits at cursor 12, the first entry of picture 3, right after picture 6 has been
    // held for six entries.
    static constexpr std::array<int, 21> attack2Seq{4, 4, 4, 5, 5, 5, 6, 6, 6, 6, 6,
                                                    6, 3, 3, 3, 2, 2, 2, 1, 1, 1};

    void bossBSetMultiTarget(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                             int kind) {
        setMultiTarget(std::move(targets), damages, kind);
    }
    int getY() const override { return y - 50; }
    int getWidth() const override { return 50; }
    int getHeight() const override { return 40; }
    void update() override;

protected:
    FrameImagePtr bodyFrames() const override;
    void updateAttackSequence();
};
