/*
 * Finds characters by id and renews the animation that goes with the bag of its owner.
 * `findCharacter` asks `isOwnCharacter` first, so the player's own id is answered from
 * `characterShared` and any other id from the world. The remaining functions are `NOT_BUILT()`
 * alone.
 */
#include "protocol/handler_tools.h"

#include "base/not_built.h"
#include "host/client_instance.h"
#include "screens/world_screen.h"
#include "world/character.h"
#include "world/character_shared.h"
#include "world/effect_animation.h"

CharacterPtr findCharacter(ClientInstance& client, int charId) {
    return isOwnCharacter(client, charId) ? client.characterShared->getMyCharacter()
                                          : client.world->findCharById(charId);
}

MonsterPtr findMonsterAt(ClientInstance&, int) {
    NOT_BUILT();
}

bool isOwnCharacter(ClientInstance& client, int charId) {
    // The player's own character has to exist before this or `findCharacter` is called, as the
    // pointer is followed unchecked.
    return client.characterShared->getMyCharacter()->charId == charId;
}

void playSkill(ClientInstance&, Character&, int) {
    NOT_BUILT();
}

void faceTowards(Character&, int) {
    NOT_BUILT();
}

void showMonsterDamage(ClientInstance&, Monster&, std::int64_t) {
    NOT_BUILT();
}

void dropItem(ClientInstance&, const ItemMapPtr&) {
    NOT_BUILT();
}

void showBagEffect(ClientInstance& client, const CharacterPtr& owner) {
    constexpr int firstAnimated = 201;
    constexpr int lastAnimated = 254;
    // Clears the whole range because the former bag is not known here: going from 210 to 220 must
    // take 210 away. It comes before the check below, so changing to a bag outside the range, such
    // as 100, removes the old animation and adds none.
    for (int effect = firstAnimated; effect <= lastAnimated; ++effect) owner->removeCharEffect(0, effect);
    if (owner->bagId < firstAnimated || owner->bagId > lastAnimated) return;
    constexpr int layer = 2, endless = -1, playsPerLoop = 10, showAlways = 1;
    const auto animation = std::make_shared<EffectAnimation>(client, owner->bagId, owner, layer, endless,
                                                             playsPerLoop, showAlways);
    animation->mode = EffectMode::byOwnerStatus;
    owner->addCharEffect(animation);
}
