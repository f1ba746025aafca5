#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "world/entities.h"

class ClientInstance;
class DrawSurface;

/// How an animation moves and ends. The server may name other numbers; those do not advance.
namespace EffectMode {
inline constexpr int untilNear = 0;  ///< loops inside its window until the player comes near
inline constexpr int inPlace = 1;
inline constexpr int randomFlip = 2;  ///< endless, with a new random flip now and then
inline constexpr int hiddenAtEnd = 3;
inline constexpr int onOwner = 4;
inline constexpr int byOwnerStatus = 5;
}  // namespace EffectMode

/// Plays one effect template at a fixed point of the map or on a character.
class EffectAnimation {
public:
    EffectAnimation(ClientInstance& instance, int effect, int startX, int startY, int paintLayer,
                    int loopCount, int playsALoop);
    EffectAnimation(ClientInstance& instance, int effect, const CharacterPtr& followed, int paintLayer,
                    int loopCount, int playsALoop, int always, int shiftX = 0, int shiftY = 0);

    void updateEffectAnimation();
    void paintEffectAnimation(DrawSurface& g);
    /// Without its own offset; for the layers of the backdrop.
    void paintEffectAnimationAt(DrawSurface& g, int originX, int originY);

    ClientInstance& client;
    int effectId;
    int mode = EffectMode::inPlace;
    int rangeFrom = -1;  ///< window of mode 0 in the frame sequence
    int rangeTo = -1;
    bool rangeLeft = false;
    std::weak_ptr<Character> owner;  ///< weak: characters keep animations of their own
    int position = 0;                ///< index into the sequence
    int frame = 0;
    int x = 0;
    int y = 0;
    int loops;         ///< -1 endless
    int playsPerLoop;  ///< modes 4 and 5: updates spent at the end of a play; -1 one play only
    int playCounter = 0;
    bool visible = true;
    int layer;
    int showAlways = 0;  ///< 0: the owner shows it only while standing
    int flip = 0;
    std::int64_t expiry = 0;  ///< end time that characters set and test
    bool started = false;
    std::vector<int> sequence;
    int offsetX = 0;
    int offsetY = 0;

private:
    int lastPosition() const { return static_cast<int>(sequence.size()) - 1; }
    bool playFixedCycle();  ///< false when the effect has none
    bool chooseSequence(const FrameImage& current, const Character* followed);  ///< false: it cannot play
    void start();
    void step(const Character* followed);
    void advance();
    void loopUntilNear();
    void followFacing(const Character& followed);
    void endPlay(const CharacterPtr& followed);
    void endPlayOnOwner(const CharacterPtr& followed);
    void flipByChance();
    FrameImagePtr currentFrames();  ///< the template's; kept when the cache has let go of it
    FrameImagePtr shownFrames();    ///< none while it is hidden or has no picture

    FrameImagePtr frames;
};

/// The frame cycles of effects 42 to 46, which share one sheet.
inline constexpr int firstFixedCycleEffect = 42;
inline constexpr std::array<std::array<int, 10>, 5> fixedEffectCycles = {{
    {0, 0, 0, 0, 0, 1, 1, 1, 1, 1},
    {2, 2, 2, 2, 2, 3, 3, 3, 3, 3},
    {4, 4, 4, 4, 4, 5, 5, 5, 5, 5},
    {6, 6, 6, 6, 6, 7, 7, 7, 7, 7},
    {8, 8, 8, 8, 8, 9, 9, 9, 9, 9},
}};

/// The running effect animations of the map.
class EffectAnimationList {
public:
    explicit EffectAnimationList(ClientInstance& instance) : client(instance) {}

    void addEffect(const EffectAnimationPtr& animation);  ///< unless the map is full of them
    EffectAnimationPtr findEffectById(int effectId) const;
    void removeEffectById(int effectId);
    void remove(const EffectAnimation* animation);
    void updateEffects();
    void paintEffectLayer1(DrawSurface& g) { paintLayer(g, 1); }
    void paintEffectLayer2(DrawSurface& g) { paintLayer(g, 2); }
    void paintEffectLayer3(DrawSurface& g) { paintLayer(g, 3); }
    void paintEffectLayer4(DrawSurface& g) { paintLayer(g, 4); }
    void paintLayer(DrawSurface& g, int layer);
    /// The animations that go with backdrop layer n + 1, shifted by its parallax.
    void paintBackgroundLayerEffects(DrawSurface& g, int originX, int originY, int n);

    ClientInstance& client;
    std::vector<EffectAnimationPtr> effectList;
};
