#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "gfx/image_ptr.h"
#include "world/entities.h"
#include "world/skills/skill_object.h"

class ClientInstance;
class DrawSurface;
class ImageRegion;

/// Where a skill effect is painted. Any other number from the game means the back layer.
namespace SkillEffectDepth {
inline constexpr int screen = 0;
inline constexpr int front = 1;
inline constexpr int middle = 2;
inline constexpr int back = 3;
}  // namespace SkillEffectDepth

/// What a skill effect shows. Beam, volley and ball are also the numbers of their skills.
namespace SkillEffectType {
inline constexpr int firstBanner = 0, lastBanner = 2;
inline constexpr int ballFlash = 16, volleyFlash = 17;
inline constexpr int beamAura = 18, volleyAura = 19, ballAura = 20;
inline constexpr int beamBurst = 21, volleyBurst = 22, ballBurst = 23;
inline constexpr int beam = 24, volley = 25, ball = 26;
}  // namespace SkillEffectType

/// The picture of a type: looked up by name first, else the packaged picture with the fallback id.
struct SkillEffectImage {
    int type;
    int variant;  ///< -1 any
    int skillTemplate;
    int number;
    int fallbackId;
};

/// One visible piece of a big skill, or the banner that ends a battle zone.
class SkillEffect {
public:
    struct Banner {
        int dropY = 0;
        int dropSpeed = 0;
        int stopY = 0;
    };
    struct Beam {
        int length = 0;
        int height = 0;
        int distance = 0;  ///< from the caster to the skill's point
        bool ending = false;
    };
    struct Ball {
        enum class Phase { pullIn, drop, land, burst, hold };
        struct Place {
            int x = 0;
            int y = 0;
        };
        Phase phase = Phase::pullIn;
        int x = 0;  ///< the ground point
        int y = 0;
        int seqPos = 0;
        int seq2Pos = 0;
        int fallExtra = 0;
        int riseSpan = 0;
        int dropOffset = 0;
        int fallSpeed = 0;
        int radius = 0;
        int angle = 0;
        int leadAngle = 0;
        int angleStep = 0;
        int spinSpeed = 0;
        std::vector<Place> orbit;  ///< one for each target; one when there are none
    };

    /// The caster is a copy of the character; the effect keeps it and never follows the original.
    SkillEffect(ClientInstance& instance, int effectType, int kindVariant, int casterLook,
                const CharacterPtr& casterCopy, const SkillObjectPtr& skillPoint, int listDepth,
                int durationMs, int scatter, int skillGrade);
    SkillEffect(ClientInstance& instance, int effectType, int kindVariant, int casterLook, int startX,
                int startY, int listDepth, int facingValue, int durationMs,
                const std::vector<SkillObjectPtr>& skillTargets, int skillGrade = 0);

    void update();
    void paint(DrawSurface& g);

    // skill_effect.cpp: pictures, banner, flash, aura and burst
    void createBanner();
    void updateBanner();
    void paintBanner(DrawSurface& g);
    void createFlash();
    void updateFlash();
    void paintFlash(DrawSurface& g);
    void createAura();
    void updateAura();
    void paintAura(DrawSurface& g);
    void createBurst();
    void updateBurst();
    void paintBurst(DrawSurface& g);

    // skill_effect_beam.cpp: beam and volley
    void createBeam();
    void updateBeam();
    void paintBeam(DrawSurface& g);
    void createVolley();
    void updateVolley();
    void paintVolley(DrawSurface& g);

    // skill_effect_ball.cpp: the energy ball and the targets that it swallows
    void createBall();
    void updateBall();
    void paintBall(DrawSurface& g);

    ClientInstance& client;
    int type;
    int variant;
    int look;       ///< image set of the caster
    int grade = 0;  ///< handed on to the effects that this one starts
    int spread = 0;
    int interval = 0;  ///< volley: ms between two launches
    int framePeriod = 4;
    int x = 0;
    int y = 0;
    int facing = 0;
    int transform = 0;
    int depth;
    int tick = 0;
    int duration;  ///< ms; below 1 the effect lasts as long as its frames
    std::int64_t createdAt = 0;
    bool ended = false;
    CharacterPtr caster;
    SkillObjectPtr target;                ///< the skill's point, for beam and volley
    std::vector<SkillObjectPtr> targets;  ///< whom the ball swallows
    std::vector<SkillObjectPtr> pieces;   ///< the volley's fragments, in launch order
    std::vector<ImageRegionPtr> images;
    ImageRegionPtr picture;  ///< the banner's
    std::span<const std::uint8_t> sequence;
    std::span<const std::uint8_t> sequence2;
    Banner banner;
    Beam beam;
    Ball ball;

private:
    // skill_effect.cpp
    void create();  ///< pictures and the set-up of the type's family
    void loadImages();
    void addImage(const SkillEffectImage& row);
    int frameOf(const ImageRegion& region, int ticksPerFrame) const;
    bool isTimeOver() const { return passedMs() >= duration; }
    std::int64_t passedMs() const;
    void endWithFrames(int ticksPerFrame);  ///< or with its duration, when it has one
    void placeBurst();

    // skill_effect_beam.cpp
    void paintBeamBody(DrawSurface& g, int frame);
    void launch(SkillObject& piece, bool isLast);
    void fly(SkillObject& piece) const;

    // skill_effect_ball.cpp
    void startBallFlash(int kind, int atX, int atY, int listDepth, int durationMs);
    void pullTargetsIn();
    void dropBall();
    void placeTargets();
    void holdTargets(bool held);
    void hideTargets();
};

inline constexpr SkillEffectImage skillEffectImages[] = {
    {16, 0, 26, 7, 28},  {16, 1, 26, 2, 23},  {17, -1, 25, 2, 16}, {18, -1, 24, 0, 9},
    {19, -1, 25, 0, 14}, {20, -1, 26, 0, 21}, {21, -1, 24, 1, 10}, {22, -1, 25, 1, 15},
    {23, -1, 26, 1, 22}, {24, -1, 24, 2, 11}, {24, -1, 24, 3, 12}, {24, -1, 24, 4, 13},
    {25, -1, 25, 3, 17}, {25, -1, 25, 4, 18}, {25, -1, 25, 5, 19}, {25, -1, 25, 6, 20},
};
/// First picture of the energy ball by variant, any other variant takes the last row; all share the second.
inline constexpr SkillEffectImage ballGroundImages[] = {
    {26, 0, 26, 4, 25}, {26, 1, 26, 5, 26}, {26, 2, 26, 6, 27}, {26, -1, 26, 0, 0}};
inline constexpr SkillEffectImage ballImage = {26, -1, 26, 3, 24};
