#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "world/monsters/monster.h"

/// What the big kinds have in common: they act on the server's orders only, play their own frame sequences,
/// ease toward a point by quarters, and carry a big shadow and an HP bar of double width.
class BigMonsterBase : public Monster {
public:
    BigMonsterBase(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                   std::int64_t hpFull);

    int standX = 0, standY = 0;  ///< where it stands, or is on its way to
    bool showShadow = true;
    int shadowX = 0;
    int frameCursor = 0;
    int frame = 0;
    std::vector<CharacterPtr> attackTargets;  ///< an entry may be none
    std::vector<BlowPtr> attackBlows;         ///< one a target
    int attackKind = 0;

    void releaseLinks() override;
    void stopMoving() override;
    void comeBack() override;

protected:
    virtual FrameImagePtr bodyFrames() const = 0;
    void loadEffectFrames(int effectId, FrameImagePtr& place);  ///< without a file the server is asked
    void advanceFrame(std::span<const int> sequence);
    void easeToward(int toX, int toY);
    void faceFirstTarget();
    CharacterPtr firstTarget() const { return attackTargets.empty() ? nullptr : attackTargets.front(); }
    void startAttack(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages, int kind);
    void hitTargets(int effectId);   ///< effect 0 plays none
    void shootAtTargets(int fromY);  ///< the damage flies to each
    void smoke(int halfWidth, int fromY, int toY);
    void paintBody(DrawSurface& g);
    void paintBigShadow(DrawSurface& g, int atY);
    void paintDoubleHpBar(DrawSurface& g, int trailLength);
    void paintBoss(DrawSurface& g);  ///< all of a boss that is drawn from effect data
};
