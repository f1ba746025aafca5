#include "world/character_shared.h"

#include "base/not_built.h"
#include "world/character.h"

void CharacterShared::loadImages() {
    NOT_BUILT();
}

const CharacterPtr& CharacterShared::getMyCharacter() {
    if (!myCharacter) {
        myCharacter = std::make_shared<Character>(client);
        myCharacter->isOwnSingleton = myCharacter->isLocalPlayer = true;
    }
    return myCharacter;
}

const CharacterPtr& CharacterShared::getSecondCharacter() {
    if (!pet1Character) pet1Character = std::make_shared<Character>(client);
    return pet1Character;
}

const CharacterPtr& CharacterShared::getThirdCharacter() {
    if (!pet2Character) pet2Character = std::make_shared<Character>(client);
    return pet2Character;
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
