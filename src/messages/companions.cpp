/*
 * Keeps the companion monsters of characters in step with the server, from their appearance
 * through attacks and hits to their removal. A companion goes by the id of its owner, and is held
 * both in the scene's monster list and in the owner's attackMonster, so adding and removing must
 * keep the two in agreement. Most handlers reach it through the owner. They read their fields
 * first and then do nothing, or only a part, when a character or monster is not found.
 */
#include <algorithm>
#include <cstdint>
#include <memory>

#include "base/byte_reader.h"
#include "base/game_sound.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "world/effects/effect_animation.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/scene.h"

namespace {

constexpr int companionSmoke = 18;

void addCompanionSmoke(ClientInstance& client, int x, int y) {
    constexpr int layer = 2, loops = 10;
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, companionSmoke, x, y, layer, loops, -1));
}

/// What a monster has left after a hit, and the number that tells it.
void showHit(ClientInstance& client, Monster& monster, std::int64_t hp, std::int64_t damage) {
    // The remaining life comes from the server and is not worked out from the damage: with hp 70
    // and damage 30 the monster has 70 left.
    setHp(monster, hp);
    showMonsterDamage(client, monster, damage);
}

void removeCompanion(ClientInstance& client, int ownerId) {
    // The owner may be out of view; the scene is cleared of the companion all the same.
    if (const CharacterPtr owner = findCharacter(client, ownerId)) owner->attackMonster = nullptr;
    std::erase_if(client.scene->monsters, [=](const MonsterPtr& monster) {
        if (!isCompanionOf(monster, ownerId)) return false;
        // Done before the list drops its pointer, since shared pointers that form a circle would
        // keep the monster alive. std::erase_if asks once for each element, so the links are
        // released once.
        monster->releaseLinks();
        return true;
    });
}

void onCompanionOut(ClientInstance& client, ByteReader& in) {
    constexpr int distance = 40, restSteps = 30, outside = -100;
    MonsterSetup setup;
    setup.monsterId = in.readInt();
    setup.templateId = in.readShort();
    // Only one amount is sent, so a companion starts with full life.
    setup.hp = setup.hpMax = readShortAmount(in);
    setup.kindByte = 1;
    setup.state = MonsterState::Rest;

    client.sound->playSound17();
    // The same id names the owner and, below, the new monster.
    const CharacterPtr owner = findCharacter(client, setup.monsterId);
    // Without an owner in view, a companion that is already there is kept; with one, it is
    // replaced.
    if (!owner && findCompanion(client, setup.monsterId)) return;
    removeCompanion(client, setup.monsterId);  // the one that came along from another map
    const bool isOwn = isOwnCharacter(client, setup.monsterId);
    setup.x = owner ? owner->x : outside;
    setup.y = owner ? owner->y : outside;
    // Only the player's own companion starts beside its owner: with the owner at x 200 it appears
    // at 240 when dir is 1, otherwise at 160.
    if (isOwn) setup.x += owner->dir == 1 ? distance : -distance;

    const auto companion = std::make_shared<Monster>(client, setup);
    companion->isPet = true;
    // The owner is linked only after the scene has accepted the monster, so attackMonster does not
    // point to one that was turned down.
    if (!client.scene->add(companion)) return;
    if (owner) owner->attackMonster = companion;
    if (!isOwn) return;
    addCompanionSmoke(client, companion->x, companion->y);
    owner->attackMonsterTicks = restSteps;
}

void onCompanionAttacks(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    // The target's id is read with readPlace here, while the hit messages send it as an int.
    const MonsterPtr target = client.scene->findMonsterById(in.readPlace());
    if (owner && owner->attackMonster && target) owner->attackMonster->attackMonster(target);
}

void onCompanionHitsCharacter(ClientInstance& client, ByteReader& in) {
    const int ownerId = in.readInt();
    const CharacterPtr target = findCharacter(client, in.readInt());
    const std::int64_t damage = readShortAmount(in);
    readAmount(in);  // what is left of the target's life
    const MonsterPtr companion = findCompanion(client, ownerId);
    if (!companion || !target) return;
    hitCharacter(*companion, target, damage, 0);
}

void onCompanionHitsMonster(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    const MonsterPtr target = client.scene->findMonsterById(in.readInt());
    const std::int64_t hp = readShortAmount(in);
    const std::int64_t damage = readShortAmount(in);
    if (!owner || !target) return;
    // The attack needs a companion, but the hit below is shown without one, so that the target's
    // life still follows the server.
    if (owner->attackMonster) owner->attackMonster->attackMonster(target);
    showHit(client, *target, hp, damage);
}

void onCompanionVanishEffect(ClientInstance& client, ByteReader& in) {
    const int ownerId = in.readInt();
    const CharacterPtr owner = findCharacter(client, ownerId);
    if (!owner) return;
    // The smoke rises at the companion only for the own character of a client that is not primary;
    // in other cases it rises at the owner.
    const bool atCompanion = !client.isPrimary() && isOwnCharacter(client, ownerId);
    const MonsterPtr& companion = owner->attackMonster;
    // Without a companion there is no position to use. Nothing is removed by this message;
    // onCompanionGone does that.
    if (atCompanion && !companion) return;
    addCompanionSmoke(client, atCompanion ? companion->x : owner->x, atCompanion ? companion->y : owner->y);
    client.sound->playSound17();
}

void onCompanionOwnerStrikes(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    const int skillIndex = in.readUnsignedByte();
    const MonsterPtr target = client.scene->findMonsterById(in.readInt());
    // Damage comes before the remaining life here, the reverse of onCompanionHitsMonster.
    const int damage = in.readInt();
    const int hp = in.readInt();
    if (!owner) return;
    // The skill is played even when the target is not found.
    playSkill(client, *owner, skillIndex);
    if (!target) return;
    owner->focusMonster = target;
    faceTowards(*owner, target->x);
    showHit(client, *target, hp, damage);
}

void onCompanionDies(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    // The link to the owner stays until removeCompanion clears it.
    if (owner && owner->attackMonster) owner->attackMonster->startDying();
}

void onCompanionGone(ClientInstance& client, ByteReader& in) {
    removeCompanion(client, in.readInt());
}

constexpr MessageRow companionMessages[] = {
    {0, "COMPANION_OUT", onCompanionOut},
    {1, "COMPANION_ATTACKS", onCompanionAttacks},
    {2, "COMPANION_HITS_CHARACTER", onCompanionHitsCharacter},
    {3, "COMPANION_HITS_MONSTER", onCompanionHitsMonster},
    {4, "COMPANION_VANISH_EFFECT", onCompanionVanishEffect},
    {5, "COMPANION_OWNER_STRIKES", onCompanionOwnerStrikes},
    {6, "COMPANION_DIES", onCompanionDies},
    {7, "COMPANION_GONE", onCompanionGone},
};

void onCompanionMonster(ClientInstance& client, ByteReader& in) {
    runRow(companionMessages, in.readByte(), client, in);
}

void onCompanionAttackMonster(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    // Looks the target up by place, whereas onCompanionAttacks uses the value as an id.
    const MonsterPtr target = client.scene->getMonsterAt(in.readPlace());
    if (owner && owner->attackMonster && target) owner->attackMonster->attackMonster(target);
}

constexpr MessageRow companionTable[] = {
    {Cmd::companionMonster, "COMPANION_MONSTER", onCompanionMonster},
    {Cmd::companionAttackMonster, "COMPANION_ATTACK_MONSTER", onCompanionAttackMonster},
};

}  // namespace

const TopicRows companionRows = companionTable;
