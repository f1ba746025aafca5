/*
 * Passes the effects and music of one client instance to the sound player, which belongs to the
 * app. Some effects depend on chance, on the step counter or on how many sounds were counted
 * before. The instance goes along with each sound that is played.
 */
#include "base/game_sound.h"

#include "base/math_util.h"
#include "base/sound_func.h"
#include "base/step_clock.h"
#include "host/app.h"
#include "host/client_instance.h"

namespace {

constexpr float musicVolume = 0.3F;

}  // namespace

void GameSound::loadSounds() {
    client.app.soundPlayer->loadAll();
}

void GameSound::stopMusic() {
    // The player is not this instance's own and stops everything at once, so an instance that is
    // not both primary and active leaves it alone.
    if (client.isPrimary() && client.isActive()) client.app.soundPlayer->stopAllSounds();
}

void GameSound::play(int effectId, float volume) {
    client.app.soundPlayer->playEffect(effectId, volume, client);
}

void GameSound::playEvery8thStep(int effectId, float volume) {
    // Plays at steps 0, 8, 16 and so on; calls in between are dropped and not counted.
    if (client.stepClock->stepCounter % 8 == 0) playCounted(effectId, volume);
}

void GameSound::playHitSound(bool kick) {
    const bool low = client.math->randomRange(0, 3) == 0;
    if (kick)
        playCounted(low ? soundId::lowKick : soundId::mediumKick, 0.1F);
    else
        playCounted(low ? soundId::lowPunch : soundId::mediumPunch, 0.1F);
}

void GameSound::playEvery15th() {
    // The call itself counts as one. At a playCount of 14 it plays; at 13 it only moves the count
    // to 14.
    if (++playCount % 15 == 0) play(soundId::skillT1, 0.5F);
}

void GameSound::playAirshipSound() {
    if (airshipCalls++ % 2 != 0) client.app.soundPlayer->playMusic(musicId::airShip, musicVolume, client);
}

void GameSound::playMusic1() {
    client.app.soundPlayer->playMusic(musicId::rain, musicVolume, client);
}
