#include "base/sound_func.h"

#include "base/not_built.h"

void SoundFunc::loadAll() {
    NOT_BUILT();
}

void SoundFunc::playEffect(int, float, const ClientInstance&) {
    NOT_BUILT();
}

void SoundFunc::playMusic(int, float, const ClientInstance&) {
    NOT_BUILT();
}

void SoundFunc::stopAllSounds() {
    NOT_BUILT();
}

void SoundFunc::stopBackground() {
    NOT_BUILT();
}

bool SoundFunc::isBackgroundPlaying() const {
    NOT_BUILT();
}

void SoundFunc::playUserTrack(int) {
    NOT_BUILT();
}

void SoundFunc::stopUserTrack() {
    NOT_BUILT();
}

void SoundFunc::togglePause() {
    NOT_BUILT();
}

bool SoundFunc::isHeard(const ClientInstance&) const {
    NOT_BUILT();
}
