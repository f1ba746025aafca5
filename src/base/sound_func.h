#pragma once

#include <memory>
#include <vector>

class App;
class ClientInstance;
namespace platform {
struct SoundClip;
}

/// The app's one sound player. A request is heard only while its instance is shown and has its sound on.
class SoundFunc {
public:
    explicit SoundFunc(App& theApp) : app(theApp) {}

    void loadAll();  ///< once, a clip a frame: decoding all would hold up the start
    void playEffect(int effectId, float volume, const ClientInstance& from);
    void playMusic(int musicId, float volume, const ClientInstance& from);
    void stopAllSounds();  ///< the user's own track goes on
    void stopBackground();
    bool isBackgroundPlaying() const;

    // The user's own tracks, in the primary instance only.
    void playUserTrack(int index, const ClientInstance& from);
    bool isUserTrackOn() const;  ///< also while paused
    void togglePause();

    App& app;
    /// Music first, then the effects; none when missing.
    std::vector<std::shared_ptr<platform::SoundClip>> clips;

private:
    bool isHeard(const ClientInstance& from) const;
    void loadClip(int slot);
    void playClip(int slot, float volume, const ClientInstance& from);
};
