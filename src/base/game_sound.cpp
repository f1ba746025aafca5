#include "base/game_sound.h"

#include "base/not_built.h"

void GameSound::loadSounds() {
    NOT_BUILT();
}

void GameSound::stopMusic() {
    NOT_BUILT();
}

void GameSound::playHitSound(bool) {
    NOT_BUILT();
}

void GameSound::playEvery15th() {
    NOT_BUILT();
}

void GameSound::playAirshipSound() {
    NOT_BUILT();
}

void GameSound::playMusic1() {
    NOT_BUILT();
}

void GameSound::play(int, float) {
    NOT_BUILT();
}

void GameSound::playEvery8thStep(int, float) {
    NOT_BUILT();
}
