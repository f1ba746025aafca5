/*
 * Loads music and effects into one list and plays them through the app's audio, as single clips or
 * as the one background piece. loadAll has to run first; while the list is empty, requests for its
 * clips do nothing. A request to play passes isHeard, which asks the instance it came from. The
 * user's tracks take the same background place, so starting music and stopping all sounds first
 * look at what is there.
 */
#include "base/sound_func.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <string>

#include "base/among.h"
#include "base/frame_tasks.h"
#include "base/game_sound.h"
#include "base/music_folder.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/audio.h"
#include "platform/folder.h"
#include "platform/platform.h"

namespace {

constexpr float userTrackVolume = 0.4F;

}  // namespace

void SoundFunc::loadAll() {
    // The list gets its full size at once, so a second call ends here, and slots whose turn has
    // not come are null.
    if (!clips.empty()) return;
    clips.resize(musicId::count + soundId::count);
    app.tasks->startRoutine([this, slot = 0]() mutable {
        loadClip(slot);
        return ++slot == std::ssize(clips) ? CoroutineRunner::Progress::finished
                                           : CoroutineRunner::Progress::goesOn;
    });
}

void SoundFunc::loadClip(int slot) {
    // Music fills the first slots, so slot musicId::count + 2 loads res/sound/2.wav.
    const bool isMusic = slot < musicId::count;
    const std::string path =
        isMusic ? "res/music/" + std::to_string(slot) : "res/sound/" + std::to_string(slot - musicId::count);
    auto& clip = clips[static_cast<std::size_t>(slot)];
    if (std::optional<platform::Bytes> file = app.platform.resources->read(path + ".wav"))
        clip = app.platform.audio->load(std::move(*file));
    if (!clip) app.platform.log->warning("no sound: " + path);
}

bool SoundFunc::isHeard(const ClientInstance& from) const {
    return from.isActive() && from.sound->soundOn;
}

void SoundFunc::playClip(int slot, float volume, const ClientInstance& from) {
    if (!isHeard(from) || slot < 0 || static_cast<std::size_t>(slot) >= clips.size()) return;
    app.platform.audio->play(clips[static_cast<std::size_t>(slot)], volume);
}

void SoundFunc::playEffect(int effectId, float volume, const ClientInstance& from) {
    playClip(musicId::count + effectId, volume, from);
}

void SoundFunc::playMusic(int music, float volume, const ClientInstance& from) {
    // 0.5 becomes 0.2, while 0.3 or less becomes 0.01, so the result stays above zero.
    const float quieter = volume > 0.3F ? volume - 0.3F : 0.01F;
    // This piece goes out as an ordinary clip and leaves the background place alone. Others start
    // only when that place is empty, so running music is not begun anew.
    if (music == musicId::airShip) {
        playClip(music, quieter + 0.2F, from);
    } else if (isHeard(from) && !clips.empty() && !app.platform.audio->inBackground()) {
        app.platform.audio->playBackground(clips.at(static_cast<std::size_t>(music)), quieter,
                                           platform::Loop::yes);
    }
}

void SoundFunc::stopAllSounds() {
    app.platform.audio->stopAll();
    if (!isUserTrackOn()) stopBackground();
}

void SoundFunc::stopBackground() {
    app.platform.audio->stopBackground();
}

bool SoundFunc::isBackgroundPlaying() const {
    return app.platform.audio->isBackgroundPlaying();
}

void SoundFunc::playUserTrack(int index, const ClientInstance& from) {
    const auto& tracks = app.musicFolder->tracks;
    if (!from.isPrimary() || !isHeard(from) || tracks.empty()) return;
    const int last = static_cast<int>(tracks.size()) - 1;
    // With three tracks, 7 plays the last and -1 the first. The check for an empty list must come
    // before, as clamp needs an upper bound of at least 0.
    const auto& track = tracks[static_cast<std::size_t>(std::clamp(index, 0, last))];
    app.platform.audio->playBackground(track, userTrackVolume, platform::Loop::no);
}

bool SoundFunc::isUserTrackOn() const {
    const platform::SoundClipPtr clip = app.platform.audio->inBackground();
    return clip && isAmong(app.musicFolder->tracks, clip);
}

void SoundFunc::togglePause() {
    if (isBackgroundPlaying())
        app.platform.audio->pauseBackground();
    else
        app.platform.audio->resumeBackground();
}
