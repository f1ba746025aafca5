#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "world/monster.h"

/// What the big kinds have in common: they act on the server's orders only, play their own frame sequences,
/// ease toward a point by quarters, and carry a big shadow and an HP bar of double width.
class BigMonsterBase : public Monster {
public:
    BigMonsterBase(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                   std::int64_t hpFull);

    bool showShadow = true;
    int shadowX = 0;
    int frameCursor = 0;
    int frame = 0;
    std::vector<CharacterPtr> attackTargets;  ///< an entry may be none
    std::vector<std::int64_t> attackDamages;  ///< one a target
    int attackKind = 0;

    void stopMoving() override;
    void attackCharacter(CharacterPtr target) override;
    void attackMonster(MonsterPtr target) override;

protected:
    virtual FrameImagePtr bodyFrames() const = 0;
    void advanceFrame(std::span<const int> sequence);
    void easeToward(int toX, int toY);
    void faceFirstTarget();
    void hitTargets(int effectId);  ///< every target takes its damage; 0 plays no effect
    void paintHeldBody(DrawSurface& g);
    void paintBody(DrawSurface& g);
    void paintBigShadow(DrawSurface& g, int atY);
    void paintDoubleHpBar(DrawSurface& g, int trailLength);
};
