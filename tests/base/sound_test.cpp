/*
 * Runs the game's sound code in a headless client: the tests put tracks into the music folder, let
 * the frame tasks finish the loading and then ask the shared player what is playing. Two clients
 * can share that player, so several checks turn on which of them is active. Loading is spread over
 * frames, so a test has to call loadSounds() or loadTracks() before it expects anything from clips
 * or tracks.
 */
#include <gtest/gtest.h>

#include "base/frame_tasks.h"
#include "base/game_sound.h"
#include "base/music_folder.h"
#include "base/sound_func.h"
#include "base/step_clock.h"
#include "platform/audio.h"
#include "platform/folder.h"
#include "practice/server/music_tracks.h"
#include "tests/support/headless_client.h"

namespace {

class SoundTest : public testing::Test {
protected:
    SoundTest() { folder.ensureMusicFolder(); }

    void addTrack(const std::string& name, const platform::Bytes& file) {
        host.machine.data->write("music/" + name, file, platform::Flush::later);  // as the game does
    }
    void loadSounds() {
        // Loading only queues routines, so frames are run by hand until none is left.
        client.sound->loadSounds();
        while (!host.app.tasks->routines.empty()) host.app.tasks->runFrame();
    }
    void loadTracks() {
        folder.loadMusicList();
        host.app.tasks->runFrame();
    }

    const platform::Bytes mp3 = practice::makeMusicTracks().front().file;
    HeadlessApp host;
    ClientInstance& client = host.client();
    SoundFunc& player = *host.app.soundPlayer;
    MusicFolder& folder = *host.app.musicFolder;
};

TEST_F(SoundTest, UserTracksLoadOnceAndOnlyWhatPlays) {
    addTrack("b.mp3", mp3);
    // Three bytes are no playable track, and note.txt holds a good one under the wrong ending, so
    // only b.mp3 counts.
    addTrack("broken.mp3", {1, 2, 3});
    addTrack("note.txt", mp3);
    loadTracks();
    EXPECT_EQ(folder.tracks.size(), 1u);
    addTrack("A.MP3", mp3);
    loadTracks();
    // The second load finds b.mp3 again without adding it twice, and takes the ending in capitals
    // too: 1 + 1 = 2.
    EXPECT_EQ(folder.tracks.size(), 2u);
}

TEST_F(SoundTest, OnlyTheShownClientWithItsSoundOnIsHeard) {
    ClientInstance hidden(host.app, InstanceRole::secondary);
    loadSounds();
    hidden.sound->playMusic1();
    EXPECT_FALSE(player.isBackgroundPlaying());
    client.sound->soundOn = false;
    client.sound->playMusic1();
    EXPECT_FALSE(player.isBackgroundPlaying());
    client.sound->soundOn = true;
    client.sound->playMusic1();
    EXPECT_TRUE(player.isBackgroundPlaying());
    hidden.sound->stopMusic();
    EXPECT_TRUE(player.isBackgroundPlaying());
    host.app.instances->active = &hidden;
    client.sound->stopMusic();
    EXPECT_TRUE(player.isBackgroundPlaying()) << "it changes maps unseen";
    // The client must be active again before its stop counts; it also keeps the app from pointing
    // at hidden, which dies before the host does.
    host.app.instances->active = &client;
    client.sound->stopMusic();
    EXPECT_FALSE(player.isBackgroundPlaying());
}

TEST_F(SoundTest, AUserTrackTakesThePlaceOfTheGamesMusic) {
    loadSounds();
    player.playUserTrack(0, client);
    EXPECT_FALSE(player.isUserTrackOn()) << "there is none yet";
    addTrack("a.mp3", mp3);
    loadTracks();
    client.sound->playMusic1();
    // With a single track in the list, even the index -3 has to lead to a track that exists.
    player.playUserTrack(-3, client);
    EXPECT_TRUE(player.isUserTrackOn());
    player.stopAllSounds();
    EXPECT_TRUE(player.isBackgroundPlaying()) << "the user's choice goes on";
    player.togglePause();
    // While the user's track is paused, a request for the game's music must neither start that
    // music nor end the track.
    client.sound->playMusic1();
    EXPECT_FALSE(player.isBackgroundPlaying());
    EXPECT_TRUE(player.isUserTrackOn()) << "it waits, in the rain, too";
    player.togglePause();
    EXPECT_TRUE(player.isBackgroundPlaying());
    player.stopBackground();
    EXPECT_FALSE(player.isUserTrackOn());

    folder.tracks = {player.clips.back()};  // a short one
    player.playUserTrack(0, client);
    EXPECT_TRUE(player.isUserTrackOn());
    // The track has to end by itself; the bound of 5000 sleeps turns one that never ends into a
    // failure instead of a hang.
    for (int ms = 0; player.isUserTrackOn() && ms < 5000; ++ms) platform::sleepMs(1);
    EXPECT_FALSE(player.isUserTrackOn()) << "it has ended";
}

TEST_F(SoundTest, SomeSoundsAreRare) {
    GameSound& sound = *client.sound;
    // Whether this sound plays depends on the step counter: at 9 it is skipped, at 16 it is
    // counted. The hit sound then brings the count to 2.
    client.stepClock->stepCounter = 9;
    sound.playSound1Scaled(1);
    EXPECT_EQ(sound.playCount, 0);
    client.stepClock->stepCounter = 16;
    sound.playSound1Scaled(1);
    sound.playHitSound(true);
    EXPECT_EQ(sound.playCount, 2);
}

}  // namespace
