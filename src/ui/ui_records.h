#pragma once

#include <cstdint>
#include <memory>
#include <string>

class ClientInstance;
class DrawSurface;
namespace platform {
struct SoundClip;
}

class NullPainter {
public:
    virtual ~NullPainter() = default;
    virtual void update() {}
    virtual void paint(DrawSurface& /*g*/, int /*x*/, int /*y*/) {}
    virtual void setValue(int /*value*/) {}
};

/// A point that can wait, step toward a target and paint itself.
struct IntPair {
    IntPair() = default;
    IntPair(int atX, int atY, int atFrame = 0) : x(atX), y(atY), frame(atFrame) {}

    /// -1 already there, 0 just arrived, 1 still far, 2 near.
    int stepToward();
    void paint(DrawSurface& g) {
        if (painter) painter->paint(g, x, y);
    }

    int x = 0;
    int y = 0;
    int frame = 0;
    int delay = 0;
    int counter = 0;
    std::shared_ptr<NullPainter> painter;
    int targetY = 0;
    int targetX = 0;
    int span = 0;  ///< reference distance for stepToward
};

/// A sound clip played by its resource name.
class NamedSound {
public:
    NamedSound(ClientInstance& instance, const std::string& clipName);

    void play();
    bool isPlaying() const { return false; }

    ClientInstance& client;
    std::string name;
    std::shared_ptr<platform::SoundClip> clip;  ///< none when the resource is missing
    std::int64_t lastPlayed = 0;
};
