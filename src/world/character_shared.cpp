/*
 * Loads the images that characters share and creates three shared characters on first request. The
 * getters hand out references to the stored pointers, so a caller that must outlive a later
 * replacement should copy the pointer. The three task methods consist of NOT_BUILT() alone.
 */
#include "world/character_shared.h"

#include "base/not_built.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "world/character.h"

void CharacterShared::loadImages() {
    // Wraps a bare name into the full path: "rong" becomes "/mainImage/myTexture2drong.png".
    const auto load = [this](const std::string& name) {
        return client.canvas->loadScaledImage("/mainImage/myTexture2d" + name + ".png");
    };
    blinkImage = load("mat-trai-dat");
    blinkImageRace1 = load("mat-gio");
    mountImages = {.image10 = load("thucuoi10"),
                   .image11 = load("thucuoi11"),
                   .image20 = load("thucuoi20"),
                   .image21 = load("thucuoi21"),
                   .image22 = load("thucuoi22"),
                   .image23 = load("thucuoi23"),
                   .image30 = load("thucuoi30"),
                   .image31 = load("thucuoi31"),
                   .dragon = load("rong"),
                   .dragonWing = load("canhrong")};
}

// Created on the first call, and later calls return the same object. Both flags are set only at
// creation; the other two getters leave them at their defaults.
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
