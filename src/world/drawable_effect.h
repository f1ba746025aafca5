#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "gfx/image_ptr.h"
#include "world/entities.h"

class ClientInstance;
class DrawSurface;
struct SkillFrameStrip;

/// A small world object that moves and paints itself, and leaves its list on its own when it is over.
class DrawableEffect {
public:
    virtual ~DrawableEffect() = default;
    virtual void update() {}
    virtual void paint(DrawSurface&) {}
    /// Popups share the main list, but the canvas paints them over the screen.
    virtual bool isInfoPopup() const { return false; }
};

using DrawableEffectPtr = std::shared_ptr<DrawableEffect>;
using StripPtr = std::shared_ptr<const SkillFrameStrip>;

/// Plays a frame strip of the game data at a point or on a character.
class EffectInstance : public DrawableEffect {
public:
    EffectInstance(ClientInstance& instance, const StripPtr& strip, int startX, int startY, int plays,
                   int transformCode)
        : client(instance), frames(strip), x(startX), y(startY), loops(plays), transform(transformCode) {}
    EffectInstance(ClientInstance& instance, const StripPtr& strip, const CharacterPtr& followed, int plays)
        : client(instance), frames(strip), target(followed), loops(plays) {}

    void update() override;
    void paint(DrawSurface& g) override;

    ClientInstance& client;
    StripPtr frames;
    int frameIndex = 0;
    int x = 0;
    int y = 0;
    CharacterPtr target;  ///< the character it follows, or none
    int loops;
    int transform = 0;
};

/// Plays a frame strip over the combine view of the game panel.
class TimedPointEffect : public DrawableEffect {
public:
    TimedPointEffect(ClientInstance& instance, const StripPtr& strip, int startX, int startY, int plays)
        : client(instance), frames(strip), x(startX), y(startY), loops(plays) {}

    void update() override;
    void paint(DrawSurface& g) override;

    ClientInstance& client;
    StripPtr frames;
    int frameIndex = 0;
    int x;
    int y;
    int loops;
    int transform = 0;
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
    void spawnTimedEffect(int stripNumber, int x, int y, int loops);
    void spawnFootprint(int x, int y, int transform, int durationMs, bool alternate);
    /// hpDamage and mpDamage -1 take nothing; -100 shows the hit flash only.
    void spawnFlyingEffect(int x, int y, std::int64_t hpDamage, std::int64_t mpDamage,
                           const CharacterPtr& target, int kindIndex);

    void updateAll();  ///< main list, footprints, timed effects
    void clearAll();
    void remove(std::vector<DrawableEffectPtr>& list, const DrawableEffect* effect);

    ClientInstance& client;
    std::vector<DrawableEffectPtr> mainEffectList;
    std::vector<DrawableEffectPtr> timedEffectList;
    std::vector<DrawableEffectPtr> footprintList;
    ImagePtr footprintImage;  ///< loaded at the first paint of a mark
    ImagePtr alternateFootprintImage;
};
