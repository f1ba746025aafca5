#include "platform/audio.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <utility>

namespace platform {

namespace {

constexpr int soundsAtOnce = 32;

int mixerVolume(float volume) {
    return volume > 0 ? static_cast<int>(std::lround(std::min(volume, 1.0f) * MIX_MAX_VOLUME)) : 0;
}

}  // namespace

/// The open sound system. It plays into the void where there is no device. The last clip closes it.
struct Audio::Mixer {
    explicit Mixer(Device wantedDevice) : wanted(wantedDevice) {
        openBest();
        SDL_AddEventWatch(watchDevices, this);
    }
    ~Mixer() {
        SDL_DelEventWatch(watchDevices, this);
        close();
    }
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    /// The system's sound may end and come back, or come later than the game.
    void lookForDevice() {
        if (!isLost || SDL_GetTicks() - openedAt < pauseMs) return;
        close();
        openBest();
    }

    bool isOpen = false;
    bool hasDevice = false;
    Mix_Music* music = nullptr;  ///< in the background

private:
    void openBest() {
        constexpr int smooth = 1024, quicklyClosed = 256;  // samples a buffer; closing waits for two of them
        isOpen = hasDevice = wanted == Device::system && open(smooth);
        isLost = wanted == Device::system && !hasDevice;
        if (!isOpen) {
            SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
            isOpen = open(quicklyClosed);
            SDL_ResetHint(SDL_HINT_AUDIODRIVER);
        }
        if (isOpen) Mix_AllocateChannels(soundsAtOnce);
        openedAt = SDL_GetTicks();
        // A try takes as long as a frame, so they become rarer.
        pauseMs = hasDevice ? shortestPauseMs : std::min(pauseMs * 2, 60 * shortestPauseMs);
    }

    void close() {
        if (!isOpen) return;
        if (music) Mix_FreeMusic(std::exchange(music, nullptr));
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    static bool open(int samplesPerBuffer) {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
        // To try without one would fill the terminal with the system's complaints.
        const bool hasAny = SDL_GetNumAudioDevices(0) != 0;
        // Always the same format: clips that are loaded already fit the next device, too.
        constexpr int changes = 0;
        if (hasAny &&
            Mix_OpenAudioDevice(44100, MIX_DEFAULT_FORMAT, 2, samplesPerBuffer, nullptr, changes) == 0)
            return true;
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }

    /// From the thread that plays.
    static int SDLCALL watchDevices(void* mixer, SDL_Event* event) {
        const bool isOurs = event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0;
        if (isOurs) static_cast<Mixer*>(mixer)->isLost = true;
        return 0;
    }

    const Device wanted;
    std::atomic<bool> isLost = false;
    static constexpr std::uint32_t shortestPauseMs = 5000;
    std::uint32_t openedAt = 0, pauseMs = shortestPauseMs / 2;
};

struct SoundClip {
    explicit SoundClip(std::shared_ptr<Audio::Mixer> openMixer) : mixer(std::move(openMixer)) {}
    ~SoundClip() {
        if (chunk) Mix_FreeChunk(chunk);
    }
    SoundClip(const SoundClip&) = delete;
    SoundClip& operator=(const SoundClip&) = delete;

    SDL_RWops* stream() const {
        return path.empty() ? SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()))
                            : SDL_RWFromFile(path.c_str(), "rb");
    }
    Mix_Music* openMusic() const {
        SDL_RWops* source = stream();
        // Left to guess, the library takes what a server has sent for any of thirty formats.
        return source ? Mix_LoadMUSType_RW(source, path.empty() ? MUS_WAV : MUS_MP3, 1) : nullptr;
    }

    const std::shared_ptr<Audio::Mixer> mixer;
    Bytes file;
    std::string path;            ///< set when the file stays on the disk
    Mix_Chunk* chunk = nullptr;  ///< decoded, for short sounds
};

Audio::Audio(Device device) : mixer(std::make_shared<Mixer>(device)) {}

Audio::~Audio() {
    stopAll();
    stopBackground();
}

SoundClipPtr Audio::load(Bytes file) {
    auto clip = std::make_shared<SoundClip>(mixer);
    clip->file = std::move(file);
    if (!mixer->isOpen) return clip;
    SDL_RWops* source = clip->stream();
    clip->chunk = source ? Mix_LoadWAV_RW(source, 1) : nullptr;
    return clip->chunk ? clip : nullptr;
}

SoundClipPtr Audio::openFile(const std::string& path) {
    auto clip = std::make_shared<SoundClip>(mixer);
    clip->path = path;
    if (!mixer->isOpen) return clip;
    Mix_Music* music = clip->openMusic();
    if (!music) return nullptr;
    Mix_FreeMusic(music);
    return clip;
}

void Audio::play(const SoundClipPtr& clip, float volume) {
    mixer->lookForDevice();
    if (!clip || !clip->chunk || !mixer->isOpen) return;
    int channel = Mix_GroupAvailable(-1);
    if (channel < 0) channel = Mix_GroupOldest(-1);
    if (channel < 0) return;
    Mix_HaltChannel(channel);
    Mix_Volume(channel, mixerVolume(volume));
    Mix_PlayChannel(channel, clip->chunk, 0);
}

void Audio::stopAll() {
    if (mixer->isOpen) Mix_HaltChannel(-1);
}

void Audio::playBackground(const SoundClipPtr& clip, float volume, Loop loop) {
    stopBackground();
    if (!clip || !mixer->isOpen) return;
    mixer->music = clip->openMusic();
    if (!mixer->music) return;
    background = clip;
    Mix_VolumeMusic(mixerVolume(volume));
    Mix_PlayMusic(mixer->music, loop == Loop::yes ? -1 : 1);
}

void Audio::stopBackground() {
    if (mixer->music) Mix_FreeMusic(std::exchange(mixer->music, nullptr));
    background.reset();
}

void Audio::pauseBackground() {
    if (mixer->music) Mix_PauseMusic();
}

void Audio::resumeBackground() {
    if (mixer->music) Mix_ResumeMusic();
}

SoundClipPtr Audio::inBackground() const {
    return mixer->music && Mix_PlayingMusic() ? background : nullptr;
}

bool Audio::isBackgroundPlaying() const {
    return inBackground() && !Mix_PausedMusic();
}

bool Audio::hasDevice() const {
    return mixer->hasDevice;
}

}  // namespace platform
