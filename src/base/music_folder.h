#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

class App;
namespace platform {
struct SoundClip;
}

/// The user's music: every MP3 file in the data folder's "music".
class MusicFolder {
public:
    explicit MusicFolder(App& theApp) : app(theApp) {}

    void ensureMusicFolder();
    void loadMusicList();  ///< with the next frame; what is loaded already stays
    void loadTrack(const std::string& name);

    App& app;
    std::vector<std::shared_ptr<platform::SoundClip>> tracks;
    bool requested = false;  ///< the server was asked for music and has not sent all of it
    int current = -1;

private:
    std::set<std::string> known;  ///< files that are tracks, or will be
};
