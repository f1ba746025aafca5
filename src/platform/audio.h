#pragma once

#include <memory>
#include <string>

#include "platform/bytes.h"

namespace platform {

/// A sound in WAV, OGG or MP3. Made by `Audio`; may outlive it.
struct SoundClip;
using SoundClipPtr = std::shared_ptr<SoundClip>;

enum class Loop { no, yes };

/// Short sounds that overlap, and one background source for music. Without a sound device everything works
/// the same and nothing is heard. Volumes go from 0 to 1.
class Audio {
public:
    enum class Device { system, silent };

    explicit Audio(Device device);
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;

    SoundClipPtr load(Bytes file);                   ///< none when it is no sound that can be played
    SoundClipPtr openFile(const std::string& path);  ///< the same, for long pieces: read while they play,
                                                     ///< only in the background

    void play(const SoundClipPtr& clip, float volume);  ///< once, over whatever else sounds
    void stopAll();                                     ///< all short sounds; the background goes on

    /// Takes the place of what played there.
    void playBackground(const SoundClipPtr& clip, float volume, Loop loop);
    void stopBackground();
    void pauseBackground();
    void resumeBackground();
    SoundClipPtr inBackground() const;  ///< also while paused; none when it has ended
    bool isBackgroundPlaying() const;   ///< false while paused

    bool hasDevice() const;

private:
    struct Mixer;
    friend struct SoundClip;

    const std::shared_ptr<Mixer> mixer;
    SoundClipPtr background;
};

}  // namespace platform
