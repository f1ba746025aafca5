/*
 * Names the music and effects by number and offers short methods that play them, mostly at a fixed
 * volume. An effect goes out through play, through playCounted, which also raises playCount, or
 * through playEvery8thStep, which drops calls between the chosen steps. The choice matters beyond
 * the sound itself, because playEvery15th goes by that shared count.
 */
#pragma once

class ClientInstance;

namespace musicId {
// The ids run from 0 without a gap, so `count` must grow by one with each new piece of music.
inline constexpr int airShip = 0;
inline constexpr int rain = 1;
inline constexpr int music2 = 2;
inline constexpr int count = 3;
}  // namespace musicId

/// Effects, in the order of their clips.
namespace soundId {
// Numbering starts at 0, so lowPunch is 2 and destroy2 is 38. A name put in between shifts all
// later ids away from their clips; `count` must stay last to give the total, 39.
enum : int {
    getItem,
    move,
    lowPunch,
    lowKick,
    fly,
    jump,
    panelOpen,
    buttonClose,
    buttonClick,
    mediumPunch,
    mediumKick,
    panelClick,
    eatBean,
    openDialog,
    flying13,
    skillT3,
    skillT5,
    explode1,
    explode2,
    skillT1,
    hpUp,
    skillT6,
    revive,
    gong,
    secondMove,
    bigExplode,
    skillT11,
    skillCharge,
    radarClick,
    radarItem,
    firework,
    specialA0,
    specialA1,
    destroy0,
    destroy1,
    specialB0,
    specialB1,
    specialB2,
    destroy2,
    count
};
}  // namespace soundId

/// The sounds of one instance.
class GameSound {
public:
    explicit GameSound(ClientInstance& instance) : client(instance) {}

    void loadSounds();
    void stopMusic();
    // Does the same as stopMusic, since that already stops effects along with the music.
    void stopSounds() { stopMusic(); }
    bool isMusicPlaying() const { return false; }

    // The number in these method names is the value of the soundId: playSound12 plays eatBean,
    // which is 12, and playSound24Sparse plays secondMove, which is 24.
    void playSound0() { playCounted(soundId::getItem, 0.3F); }
    void playSound1() { playCounted(soundId::move, 0.2F); }
    void playSound1Soft() { playCounted(soundId::move, 0.1F); }
    // Can be called on every step without the sound piling up, as seven of eight steps stay
    // silent.
    void playSound1Scaled(float volume) { playEvery8thStep(soundId::move, volume); }
    void playSound24Sparse() { playEvery8thStep(soundId::secondMove, 0.2F); }
    void playSound4() { playCounted(soundId::fly, 0.2F); }
    void playSound6() { playCounted(soundId::panelOpen, 0.5F); }
    void playSound7() { playCounted(soundId::buttonClose, 0.5F); }
    void playSound8() { playCounted(soundId::buttonClick, 0.5F); }
    void playSound11() { playCounted(soundId::panelClick, 0.5F); }
    void playSound12() { playCounted(soundId::eatBean, 0.5F); }
    // Goes through play and so leaves playCount alone, as do the sounds 20, 28 and 29; switching
    // to playCounted would shift the rhythm of playEvery15th.
    void playSound13() { play(soundId::openDialog, 0.5F); }
    void playSound15() { playCounted(soundId::skillT3, 0.3F); }
    void playSound16() { playCounted(soundId::skillT5, 0.3F); }
    void playSound17() { playCounted(soundId::explode1, 0.5F); }
    void playSound19() { playCounted(soundId::skillT1, 1.0F); }
    void playSound20() { play(soundId::hpUp, 0.5F); }
    void playSound21() { playCounted(soundId::skillT6, 0.5F); }
    void playSound22() { playCounted(soundId::revive, 0.5F); }
    void playSound23() { playCounted(soundId::gong, 0.2F); }
    void playSound25() { playCounted(soundId::bigExplode, 0.5F); }
    void playSound26() { playCounted(soundId::skillT11, 0.3F); }
    void playSound27() { playCounted(soundId::skillCharge, 0.3F); }
    void playSound28() { play(soundId::radarClick, 0.5F); }
    void playSound29() { play(soundId::radarItem, 0.5F); }
    void playFlyingEffectSound(int kind) {
        // Kind 13 has a clip of its own; other kinds share skillT5 with playSound16, but more
        // softly.
        playCounted(kind == 13 ? soundId::flying13 : soundId::skillT5, 0.1F);
    }
    // For an id chosen by the caller; it is neither counted nor checked against soundId::count
    // here.
    void playSoundAt(int effectId, float volume) { play(effectId, volume); }
    void playHitSound(bool kick);
    void playEvery15th();     ///< on every 15th of all counted sounds
    void playAirshipSound();  ///< on every second call
    void playMusic1();        ///< rain

    ClientInstance& client;
    bool soundOn = true;  ///< the player's setting
    // Raised by playCounted and by each call of playEvery15th, whether or not that call plays.
    int playCount = 0;
    // Starts at 1, an odd number, so the first call plays, the second is silent and the third
    // plays again.
    int airshipCalls = 1;
    float effectVolume = 0.5F;  ///< of the skill effects

private:
    // game_sound.cpp: sounds
    void play(int effectId, float volume);
    // Looks only at the current step, so several calls within one such step all play.
    void playEvery8thStep(int effectId, float volume);
    void playCounted(int effectId, float volume) {
        play(effectId, volume);
        ++playCount;
    }
};
