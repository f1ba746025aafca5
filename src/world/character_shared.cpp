#include "world/character_shared.h"

#include "base/not_built.h"

void CharacterShared::loadImages() {
    NOT_BUILT();
}

const CharacterPtr& CharacterShared::getMyCharacter() {
    NOT_BUILT();
}

const CharacterPtr& CharacterShared::getSecondCharacter() {
    NOT_BUILT();
}

const CharacterPtr& CharacterShared::getThirdCharacter() {
    NOT_BUILT();
}

void CharacterShared::onTaskStep(bool) {
    NOT_BUILT();
}

void CharacterShared::clearTask() {
    NOT_BUILT();
}

void CharacterShared::clearNpcTaskMarkers() {
    NOT_BUILT();
}
