#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "gfx/image_ptr.h"
#include "world/entities.h"
#include "world/people/blow.h"

class ClientInstance;
class DrawSurface;
struct SkillFrameStrip;

/// Strips that several places play.
namespace effectStrip {
inline constexpr int smoke = 60;  ///< in which people and monsters come and go
inline constexpr int skillSmoke = 173;
inline constexpr int held = 113;
}  // namespace effectStrip

/// What a projectile does where it arrives.
enum class Arrival { strikes, flashes };

/// A small world object that moves and paints itself, and leaves its list on its own when it is over.
class DrawableEffect {
public:
    virtual ~DrawableEffect() = default;
    virtual void update() {}
    virtual void paint(DrawSurface&) {}
};

using DrawableEffectPtr = std::shared_ptr<DrawableEffect>;
using StripPtr = std::shared_ptr<const SkillFrameStrip>;

/// Plays a frame strip of the game data.
class StripEffect : public DrawableEffect {
public:
    StripEffect(ClientInstance& instance, const StripPtr& strip, int startX, int startY, int plays,
                int transformCode = 0)
        : client(instance), frames(strip), x(startX), y(startY), loops(plays), transform(transformCode) {}

    ClientInstance& client;
    StripPtr frames;
    int frameIndex = 0;
    int x;
    int y;
    int loops;
    int transform;

protected:
    enum class Reach { view, everywhere };

    bool playOn();  ///< false when the last play is over
    void paintFrame(DrawSurface& g, Reach reach) const;
    bool mayPaint();  ///< on the smallest screens only a few are painted at a time
};

/// At a point or on a character of the world.
class EffectInstance : public StripEffect {
public:
    using StripEffect::StripEffect;
    EffectInstance(ClientInstance& instance, const StripPtr& strip, const CharacterPtr& followed, int plays)
        : StripEffect(instance, strip, 0, 0, plays), target(followed) {}

    void update() override;
    void paint(DrawSurface& g) override;

    CharacterPtr target;  ///< the character it follows, or none

private:
    bool hasTargetLeft() const;
};

/// Over the combine view of the game panel.
class TimedPointEffect : public StripEffect {
public:
    using StripEffect::StripEffect;

    void update() override;
    void paint(DrawSurface& g) override;
};

/// The footprint that a running character leaves.
class FootprintMark : public DrawableEffect {
public:
    FootprintMark(ClientInstance& instance, int footX, int footY, int transformCode, std::int64_t endTime,
                  bool otherFoot)
        : client(instance),
          x(footX),
          y(footY),
          transform(transformCode),
          expiry(endTime),
          alternate(otherFoot) {}

    void update() override;
    void paint(DrawSurface& g) override;

    ClientInstance& client;
    int x;
    int y;
    int transform;
    std::int64_t expiry;
    bool alternate;
};

/// The lists that hold the small world objects of an instance, and the operations that fill them.
/// Strip numbers count from 1; a number that names no strip adds nothing.
class DrawableEffectLists {
public:
    explicit DrawableEffectLists(ClientInstance& instance) : client(instance) {}

    void spawnAt(int stripNumber, int x, int y, int loops);
    void spawnAtWithFlags(int stripNumber, int x, int y, int loops, int transform);
    void spawnOnCharacter(int stripNumber, const CharacterPtr& character, int loops);
    void spawnStrengthening(const CharacterPtr& who);  ///< a bean, or a level gained
    void spawnTimedEffect(int stripNumber, int x, int y, int loops);
    void spawnFootprint(int x, int y, int transform, int durationMs, bool alternate);
    void spawnFlyingEffect(int x, int y, BlowPtr blow, const CharacterPtr& target, int kindIndex,
                           Arrival arrival = Arrival::strikes);  ///< the blow may be none

    void updateAll();  ///< main list, footprints, timed effects
    void clearAll();
    void remove(std::vector<DrawableEffectPtr>& list, const DrawableEffect* effect);

    /// Dust that a runner leaves, flying left (slot 0) or right.
    struct Swipe {
        int age = -1;  ///< -1 while free
        int x = 0;
        int y = 0;
    };
    bool startSwipe(int side, int x, int y);  ///< false while that side's dust still flies
    void updateSwipes();

    ClientInstance& client;
    std::vector<DrawableEffectPtr> mainEffectList;
    std::vector<DrawableEffectPtr> timedEffectList;
    std::vector<DrawableEffectPtr> footprintList;
    ImagePtr footprintImage;  ///< loaded with the first mark
    ImagePtr alternateFootprintImage;
    std::array<Swipe, 2> swipes;
    int effectGroundOffset = 0;
    int effectPaintCount = 0;  ///< painted in this frame

private:
    template <class Effect, class... Arguments>
    void spawn(std::vector<DrawableEffectPtr>& list, int stripNumber, Arguments&&... arguments);
};
