/*
 * Takes the server's messages about players fighting each other or monsters: attacks, damage,
 * deaths, hunts and revivals. Attack handlers read their targets, aim the attacker at them and
 * then play the skill, so the skill starts with the new focus and lists already set. Damage comes
 * in two ways: as a hit inside an attack between players, applied by strike, or as a told hp value
 * in onPlayerDamaged. Hunts are kept as duelCharId on the characters, together with the player's
 * own focus.
 */
#include <algorithm>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "base/byte_reader.h"
#include "base/read_list.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/point_rect.h"
#include "world/scene.h"

namespace {

// The order of the members is the order in the message: readHit fills them by name, and designated
// initialisers must follow the declaration.
struct PlayerHit {
    bool isDeferred;  ///< it lands with the attack's dart
    std::int64_t damage;
    bool kills, isCritical;
};

std::optional<PlayerHit> readHit(ByteReader& in) {
    constexpr int hasHit = 1;
    // With any other first byte nothing more is read, and the attack carries no hit.
    if (in.readByte() != hasHit) return std::nullopt;
    // Initialisers in braces are evaluated from left to right, so these reads happen in the order
    // written. Plain function arguments would not promise that.
    return PlayerHit{.isDeferred = in.readByte() != 0,
                     .damage = readShortAmount(in),
                     .kills = in.readBoolean(),
                     .isCritical = in.readBoolean()};
}

void strike(Character& attacker, const CharacterPtr& target, const std::optional<PlayerHit>& hit) {
    if (!target || !hit) return;
    // Set before the damage is dealt, and also for a deferred hit, so the mark is already there
    // when the blow lands.
    target->dieOnNextHit = hit->kills;
    if (!hit->isDeferred) return target->takeDamage(hit->damage, 0, hit->isCritical, false);
    // A deferred blow takes no hp here. If it is meant for the local player, the attacker keeps it
    // in thrownBlow until the dart arrives.
    if (target->isLocalPlayer)
        attacker.thrownBlow = target->expectBlow({.hp = hit->damage, .isCritical = hit->isCritical});
}

/// The built-in fight leaves the zone, once, when another player attacks.
void fleeFromAttack(ClientInstance& client) {
    constexpr int anyZone = -1;
    AutoFight& fight = client.players->autoFight;
    // Once fled is set, further attacks pass through here without sending another request.
    if (fight.fled || !fight.on || !fight.allowed) return;
    client.requests->changeZone(anyZone);
    fight.fled = true;
}

// Brings a walking character to the end of its step at once, so that an attack starts from there.
// The trail needs the old position and so must be set before x and y change. Someone who has no
// step to finish is left alone.
void finishStep(Character& who) {
    constexpr int trailTicks = 10;
    if (!who.walk.moveStep) return;
    who.setTrail(who.x, who.y, trailTicks);
    who.x = who.walk.moveStep->x;
    who.y = who.walk.moveStep->y;
}

std::vector<MonsterPtr> readMonsters(ClientInstance& client, ByteReader& in, int count) {
    // A place without a monster can leave an empty pointer in the list, so users of the list must
    // test its entries.
    return readList(in, count, 1, [&](int) { return client.scene->getMonsterAt(in.readPlace()); });
}

// The first monster decides: if it is missing, the whole list is ignored and the former aim stays.
// Otherwise it becomes the focus, and the focused character is cleared so that only one of the two
// is set.
void aimAtMonsters(Character& attacker, const std::vector<MonsterPtr>& targets) {
    if (targets.empty() || !targets.front()) return;
    faceTowards(attacker, targets.front()->x);
    attacker.attackMonsters = targets;
    attacker.focusMonster = targets.front();
    attacker.focusChar = nullptr;
}

// The counterpart for characters. It does not turn the attacker, so callers use faceTowards
// themselves beforehand. An empty list leaves the former aim.
void aimAtCharacters(Character& attacker, const std::vector<CharacterPtr>& targets) {
    if (targets.empty()) return;
    attacker.attackChars = targets;
    attacker.focusChar = targets.front();
    attacker.focusMonster = nullptr;
}

void showDamage(ClientInstance& client, const Character& who, std::int64_t damage, bool isCritical) {
    // y grows downwards, so the text starts above the head: y 300 with a height of 40 gives 260.
    const int top = who.y - who.height;
    const bool isOwn = who.isLocalPlayer;
    if (damage == 0)
        return client.flyingTexts->addMiss(who.x, top, isOwn ? FlyingColour::ownMiss : FlyingColour::miss);
    const int colour = isOwn ? FlyingColour::hit : FlyingColour::hitOfOthers;
    // The critical colour goes before the choice between own and others' hits. Damage of 0 never
    // gets this far, as it is shown as a miss.
    client.flyingTexts->addLoss(damage, who.x, top, isCritical ? FlyingColour::critical : colour);
}

void focusHunt(ClientInstance& client, const CharacterPtr& other) {
    Character& player = *client.players->getMyCharacter();
    // The old focus is dropped first, so that dropping it cannot undo the new one.
    player.dropFocus();
    player.focusChar = other;
    client.players->focusLocked = true;
}

void onPlayerDie(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who) return;
    in.readByte();
    // x is read into a variable because the order in which arguments are evaluated is not fixed;
    // two reads inside the call could swap x and y.
    const int x = in.readShort();
    who->scheduleDeath(x, in.readShort());
}

// The message has two layouts, chosen by the attacker's id. For the player's own attack there
// follow two bytes, one target and the hit, and only the hit is applied. For others there follow
// the skill, a counted list of targets and the hit, and the attack is also shown.
void onPlayerAttackPlayer(ClientInstance& client, ByteReader& in) {
    const int attackerId = in.readInt();
    if (isOwnCharacter(client, attackerId)) {
        in.readByte();
        in.readByte();
        const CharacterPtr target = findCharacter(client, in.readInt());
        return strike(*client.players->getMyCharacter(), target, readHit(in));
    }
    const CharacterPtr attacker = client.scene->findCharById(attackerId);
    if (!attacker) return;
    constexpr int idBytes = 4;
    const int skillIndex = in.readUnsignedByte();
    const std::vector<CharacterPtr> targets =
        readList(in, in.readCount(), idBytes, [&](int) { return findCharacter(client, in.readInt()); });
    const std::optional<PlayerHit> hit = readHit(in);

    // The step is finished before the turning, so that the direction is taken from where the
    // attacker ends up.
    finishStep(*attacker);
    for (const CharacterPtr& target : targets) {
        if (!target) continue;
        if (target->isLocalPlayer) fleeFromAttack(client);
        // Each turn replaces the one before, so the attacker ends up facing the last target that
        // was found.
        faceTowards(*attacker, target->x);
    }
    aimAtCharacters(*attacker, targets);
    playSkill(client, *attacker, skillIndex);
    // The message carries a single hit, which goes to the last target: with three targets only the
    // third is struck. The focus, by contrast, went to the first.
    if (!targets.empty()) strike(*attacker, targets.back(), hit);
}

void onPvpInvite(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    const int charId = in.readInt();
    const int unused = in.readInt();
    // The text comes last in the message, so it can be read inside the call; the other values had
    // to be read before it.
    client.world->showInviteQuestion(charId, unused, in.readUTF(), kind);
}

void onPlayerAttackNP(ClientInstance& client, ByteReader& in) {
    constexpr int mostTargets = 10, idBytes = 4;
    const CharacterPtr attacker = client.scene->findCharById(in.readInt());
    if (!attacker) return;
    const int skillIndex = in.readUnsignedByte();
    const std::vector<MonsterPtr> monsters = readMonsters(client, in, in.readCount());
    const std::vector<CharacterPtr> targets =
        readList(in, std::min(mostTargets, in.available() / idBytes), idBytes,
                 [&](int) { return findCharacter(client, in.readInt()); });

    // Monsters come first, so when there are characters too, aimAtCharacters takes the focus over
    // and clears the focused monster. The list of attacked monsters stays.
    aimAtMonsters(*attacker, monsters);
    if (!targets.empty() && targets.front()) {
        faceTowards(*attacker, targets.front()->x);
        aimAtCharacters(*attacker, targets);
    }
    playSkill(client, *attacker, skillIndex);
}

void onPlayerAttackMonster(ClientInstance& client, ByteReader& in) {
    constexpr int mostTargets = 10;
    const CharacterPtr attacker = client.scene->findCharById(in.readInt());
    if (!attacker) return;
    const int skillIndex = in.readUnsignedByte();
    // There is no count here either. A monster's place takes at least one byte, so the bytes left
    // bound the number: 7 bytes allow 7 monsters, 30 allow 10.
    aimAtMonsters(*attacker, readMonsters(client, in, std::min(mostTargets, in.available())));
    playSkill(client, *attacker, skillIndex);
}

void onPlayerDamaged(ClientInstance& client, ByteReader& in) {
    constexpr int noEffect = -1;
    const CharacterPtr who = findCharacter(client, in.readInt());
    const std::int64_t hp = readAmount(in);
    const std::int64_t damage = readShortAmount(in);
    // The last two fields may be absent: a message that ends early means not critical and no
    // effect. An effect byte of -1 says the same as a missing one.
    const bool isCritical = in.available() > 0 && in.readBoolean();
    const int effect = in.available() > 0 ? in.readByte() : noEffect;
    if (!who) return;
    // The told hp is taken even when the damage is 0; the reaction needs real damage. The number,
    // or the miss for 0, is left out in practice fights.
    who->takeToldHp(hp);
    if (damage != 0) who->playHitReaction();
    if (effect != noEffect)
        client.effectAnimations->addEffect(
            std::make_shared<EffectAnimation>(client, effect, who->x, who->y, 3, 1, -1));
    if (who->pkType != PkType::practice) showDamage(client, *who, damage, isCritical);
}

void onHuntMe(ClientInstance& client, ByteReader& in) {
    const CharacterPtr hunter = client.scene->findCharById(in.readInt());
    if (!hunter) return;
    // Here the hunter is given the player's id; in onHuntTarget the player is given the target's.
    // Both then put the player's focus on the other one.
    hunter->duelCharId = client.players->getMyCharacter()->charId;
    focusHunt(client, hunter);
    client.noticeMain->addChatHint(hunter->name + client.texts->text(textKey::huntBegins));
}

void onHuntTarget(ClientInstance& client, ByteReader& in) {
    const int targetId = in.readInt();
    client.players->getMyCharacter()->duelCharId = targetId;
    focusHunt(client, client.scene->findCharById(targetId));
}

void onClearHunt(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who =
        in.available() > 0 ? findCharacter(client, in.readInt()) : client.players->getMyCharacter();
    if (who) who->duelCharId = nobodyId;
}

void onPlayerRevive(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int x = in.readShort();
    const int y = in.readShort();
    if (!who) return;
    // The character is put in its new place before it is revived, so it does not come to life
    // where it fell.
    who->placeAt(x, y);
    who->reviveFull();
}

constexpr MessageRow playerFightTable[] = {
    {Cmd::playerDie, "PLAYER_DIE", onPlayerDie},
    {Cmd::playerAttackPlayer, "PLAYER_ATTACK_PLAYER", onPlayerAttackPlayer},
    {Cmd::pvpInvite, "PVP_INVITE", onPvpInvite},
    {Cmd::playerAttackNP, "PLAYER_ATTACK_N_P", onPlayerAttackNP},
    {Cmd::playerAttackMonster, "PLAYER_ATTACK_MONSTER", onPlayerAttackMonster},
    {Cmd::playerDamaged, "PLAYER_DAMAGED", onPlayerDamaged},
    {Cmd::huntMe, "CUU_SAT_ME", onHuntMe},
    {Cmd::huntTarget, "CUU_SAT_TARGET", onHuntTarget},
    {Cmd::clearHunt, "CLEAR_CUU_SAT", onClearHunt},
    {Cmd::playerRevive, "PLAYER_REVIVE", onPlayerRevive},
};

}  // namespace

const TopicRows playerFightRows = playerFightTable;
