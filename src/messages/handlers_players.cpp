/*
 * Applies messages about characters to the scene: arrivals, moves, departures, fights, hunts and
 * revivals. A handler takes fields from the reader in message order, looks characters up by id,
 * and changes what it finds; an unknown id mostly ends the work quietly. Attacks follow a common
 * path: read skill and targets, turn and aim the attacker, then play the skill, and in fights
 * between players also apply the hit. A vehicle departure marks its passenger, which makes the
 * later removal message leave that character alone.
 */
#include "messages/handlers_players.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/dispatch_characters.h"
#include "messages/dispatch_map.h"
#include "messages/handler_tools.h"
#include "messages/message_dispatcher.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "session/map_change.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/notice_controller.h"
#include "ui/top_hint.h"
#include "world/data/shared_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/map/aircraft_animation.h"
#include "world/monsters/monster.h"
#include "world/people/boss_character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// A vehicle, as the messages name it.
constexpr int ownShip = 1, vanishes = 2, largeShip = 3;

// The own ship depends on race, so kind 1 is replaced by the character's race: for race 2 it gives
// 2, while kind 3 stays 3 whatever the race.
int vehicleKind(const Character& who, int named) {
    return named == ownShip ? who.race : named;
}

// The class must be chosen before the rest of the message is read, because the remaining fields
// are filled into this very object. Clan id -100 makes a boss, other ids an ordinary character.
CharacterPtr makeArrival(ClientInstance& client, int charId, int clanId) {
    constexpr int bossClan = -100;
    const CharacterPtr who =
        clanId == bossClan ? std::make_shared<BossCharacter>(client) : std::make_shared<Character>(client);
    who->charId = charId;
    who->clanId = clanId;
    return who;
}

// The flags are set afresh on each call, so a change of mount clears the old kind: 350 sets only
// variant, 396 only dragon, 532 only monster, and -1 clears all three along with onGroundFlag.
// namedId differs, as ids below mountIdBase leave its former value in place.
void takeMount(Character& who, int mountId) {
    constexpr int noMount = -1, dragonMount = 396, monsterMount = 532;
    who.onGroundFlag = mountId != noMount;
    who.mount.variant = mountId >= 349 && mountId <= 351;
    who.mount.dragon = mountId == dragonMount;
    who.mount.monster = mountId == monsterMount;
    if (mountId >= Character::mountIdBase) who.mount.namedId = mountId;
}

/// Older servers leave the end out.
void readBadges(ClientInstance& client, const CharacterPtr& who, ByteReader& in) {
    // The sizes count the reads below: short, byte and short make 5, two single bytes make 2. With
    // 7 bytes left both blocks are read, with 5 only the first; fields that are absent keep their
    // defaults.
    constexpr int looksBytes = 5, badgeBytes = 2;
    if (in.available() >= looksBytes) {
        who->setAuraCards(in.readShort());
        in.readByte();
        who->hatId = in.readShort();
        showBagEffect(client, who);
    }
    if (in.available() >= badgeBytes) {
        who->listFlagA = in.readByte() == 1;
        who->listFlagB = in.readByte() == 1;
    }
}

void landByVehicle(ClientInstance& client, Character& who, int named) {
    const auto vehicle = std::make_shared<AircraftAnimation>(
        client, who.x, who.y, who.headId, who.dir, AircraftTrip::arrival, false, vehicleKind(who, named));
    vehicle->passengerId = who.charId;
    who.inTransport = true;
    client.aircraft->addAircraft(vehicle);
}

// The own character gets no passenger link and no inVehicle mark; the vehicle is told through
// isOwn instead.
void leaveByVehicle(ClientInstance& client, Character& who, int named) {
    const bool isOwn = who.isLocalPlayer;
    const auto vehicle = std::make_shared<AircraftAnimation>(
        client, who.x, who.y, who.headId, who.dir, AircraftTrip::departure, isOwn, vehicleKind(who, named));
    if (!isOwn) {
        vehicle->passengerId = who.charId;
        // onPlayerRemove skips characters with this mark, so a removal message that arrives during
        // the flight does not take the passenger out of the scene.
        who.inVehicle = true;
    }
    client.aircraft->addAircraft(vehicle);
}

// Links an arriving owner with a companion monster that is already known and puts it 40 above the
// owner, as y grows downwards. Without a companion the owner stays unchanged.
void joinCompanion(ClientInstance& client, Character& owner) {
    constexpr int lift = 40;
    const MonsterPtr companion = findCompanion(client, owner.charId);
    if (!companion) return;
    owner.attackMonster = companion;
    companion->x = owner.x;
    companion->y = owner.y - lift;
}

/// What comes next waits until the player has left the map. Only the world's steps end that.
void holdForDeparture(ClientInstance& client, int steps) {
    // Messages are held only while the world is shown, since otherwise nothing would count the
    // steps down and they would stay held. A map change that already holds the screen is left to
    // run its own course.
    if (!client.dialogs->isWorldShown() || client.mapChange->holdScreenUpdate) return;
    client.dispatcher->holdMessages = true;
    client.world->travelLockSteps = steps;
}

struct PlayerHit {
    bool isDeferred;  ///< it lands with the attack's dart
    std::int64_t damage;
    bool kills, isCritical;
};

// The first byte tells whether a hit follows. Any value but 1 gives nullopt, and no further byte
// is consumed.
std::optional<PlayerHit> readHit(ByteReader& in) {
    constexpr int hasHit = 1;
    if (in.readByte() != hasHit) return std::nullopt;
    // A braced list is evaluated from left to right, so the fields are read in message order.
    // Designators must also follow the order of the members, which ties the order in PlayerHit to
    // the message.
    return PlayerHit{.isDeferred = in.readByte() != 0,
                     .damage = readShortAmount(in),
                     .kills = in.readBoolean(),
                     .isCritical = in.readBoolean()};
}

// Puts the hit on the target in two parts: the result is noted at once, while the damage is taken
// now only if the hit is not deferred. An unknown target or a missing hit changes nothing.
void strike(ClientInstance& client, const CharacterPtr& target, const std::optional<PlayerHit>& hit) {
    if (!target || !hit) return;
    // Has to be set before takeDamage below, so that the very hit that kills already finds the
    // mark.
    target->dieOnNextHit = hit->kills;
    // A killed local player can't act any more; onResetPoint is one place that lifts this lock.
    if (hit->kills && target->isLocalPlayer) client.players->inputLocked = true;
    target->lastHitFlag = false;
    target->lastHitCrit = hit->isCritical;
    target->lastDamage = hit->damage;
    if (!hit->isDeferred) target->takeDamage(hit->damage, 0, hit->isCritical, false);
}

/// The built-in fight leaves the zone, once, when another player attacks.
void fleeFromAttack(ClientInstance& client) {
    constexpr int anyZone = -1;
    AutoFight& fight = client.world->autoFight;
    // The flag fled is set after the request, so an attack that lists the player among several
    // targets asks for one change of zone, not several.
    if (fight.fled || !fight.on || !fight.allowed) return;
    client.requests->changeZone(anyZone);
    fight.fled = true;
}

// Moves an attacker who is still walking to the end of the current step. The trail is set first
// because it needs the old position, which the next two lines overwrite.
void finishStep(Character& who) {
    constexpr int trailTicks = 10;
    if (!who.moveStep) return;
    who.setTrail(who.x, who.y, trailTicks);
    who.x = who.moveStep->x;
    who.y = who.moveStep->y;
}

// A monster is named by one unsigned byte, its index in the scene. The result may hold null
// entries, so users have to check before they follow one.
std::vector<MonsterPtr> readMonsters(ClientInstance& client, ByteReader& in, int count) {
    return readList(in, count, 1, [&](int) { return client.scene->getMonsterAt(in.readUnsignedByte()); });
}

// The first target decides: if it is missing or unknown, the attacker keeps its former aim.
// Otherwise it turns there and drops its character focus, so that only one kind of target is in
// focus.
void aimAtMonsters(Character& attacker, const std::vector<MonsterPtr>& targets) {
    if (targets.empty() || !targets.front()) return;
    faceTowards(attacker, targets.front()->x);
    attacker.attackMonsters = targets;
    attacker.focusMonster = targets.front();
    attacker.focusChar = nullptr;
}

// Unlike aimAtMonsters this does not turn the attacker; callers do that first, because they differ
// in which target they face.
void aimAtCharacters(Character& attacker, const std::vector<CharacterPtr>& targets) {
    if (targets.empty()) return;
    attacker.attackChars = targets;
    attacker.focusChar = targets.front();
    attacker.focusMonster = nullptr;
}

// Floats the amount above the head. A miss is tested before a critical hit, so damage 0 shows the
// miss text even when marked critical. For the local player 120 gives "-120" in colour 0, or in
// colour 3 if critical; for others a plain hit uses colour 5.
void showDamage(ClientInstance& client, const Character& who, std::int64_t damage, bool isCritical) {
    constexpr int missText = 239, criticalColour = 3;
    struct Colours {
        int miss, hit;
    };
    constexpr Colours ownColours = {7, 0}, otherColours = {4, 5};
    const Colours& colours = who.isLocalPlayer ? ownColours : otherColours;
    const bool isMiss = damage == 0;
    client.world->addFlyingText(isMiss ? client.texts->text(missText) : "-" + std::to_string(damage), who.x,
                                who.y - who.height, 0, -3,
                                isMiss       ? colours.miss
                                : isCritical ? criticalColour
                                             : colours.hit);
}

// The other kinds of focus are cleared first so that they cannot compete with the hunted
// character, then the focus is locked on it.
void focusHunt(ClientInstance& client, const CharacterPtr& other) {
    Character& player = *client.players->getMyCharacter();
    player.focusNpc = nullptr;
    player.focusMonster = nullptr;
    player.focusItem = nullptr;
    player.focusChar = other;
    client.players->focusLocked = true;
}

}  // namespace

void onNpcVisibility(ClientInstance& client, ByteReader& in) {
    const NpcPtr npc = client.scene->findNpcByTemplate(in.readByte());
    if (!npc) return;
    const bool isShown = in.readByte() != 0;
    const bool wasShown = npc->status != CharStatus::Invisible;
    if (isShown == wasShown) return;
    // Remembered before hiding overwrites it, so that showing the NPC again brings back the same
    // status. A remembered 0 means there is none yet, and the NPC then simply stands.
    if (wasShown) npc->shownStatus = npc->status;
    const int shownStatus = npc->shownStatus == 0 ? CharStatus::Stand : npc->shownStatus;
    npc->status = isShown ? shownStatus : CharStatus::Invisible;
}

void onPlayerDie(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who) return;
    // Read only to step over it; without this the coordinates would start one byte early.
    in.readByte();
    // C++ leaves the order in which arguments are evaluated open. Reading x on its own line makes
    // sure that it comes before y.
    const int x = in.readShort();
    who->scheduleDeath(x, in.readShort());
}

void onPlayerMove(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who) return;
    const int x = in.readShort();
    who->enqueueMove(x, in.readShort(), 0);
}

void onPlayerRemove(ClientInstance& client, ByteReader& in) {
    constexpr int vanishEffect = 60;
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    // A passenger stays in the scene because the departing vehicle still refers to it.
    if (!who || who->inVehicle) return;
    if (!who->hidden) client.drawableEffects->spawnAt(vanishEffect, who->x, who->y, 1);
    // The local pointer keeps the character alive after it leaves the list, so its links can still
    // be released on the next line.
    std::erase(client.scene->characters, who);
    who->releaseLinks();
}

void onPlayerAdd(ClientInstance& client, ByteReader& in) {
    constexpr int skyRow = 10;
    // Kept in a variable because the id is needed again below, and because two reads in one
    // argument list would have no fixed order.
    const int charId = in.readInt();
    const CharacterPtr who = makeArrival(client, charId, in.readInt());
    readCharacterInfo(client, *who, in);
    const int arrivalKind = in.readByte();
    who->poseState = in.readByte();
    takeMount(*who, in.readShort());
    who->flagId = in.readByte();
    who->periodicEffectFlag = in.readByte() == 1;
    readBadges(client, who, in);

    // A character who is already in the scene is not added twice; the newly built one is then
    // dropped when the handler ends. Its flag still reaches the world in the last line.
    if (!client.scene->findCharById(charId)) {
        const bool comesByVehicle = arrivalKind != arrival::plain && arrivalKind != arrival::endsShield;
        // A landing is shown only near the top of the map, at y of 10 or less. With
        // arrival::plain, with arrival::endsShield or further down, the character appears without
        // a vehicle.
        if (comesByVehicle && who->y <= skyRow) landByVehicle(client, *who, arrivalKind);
        if (arrivalKind == arrival::endsShield) who->endVanish();
        joinCompanion(client, *who);
        client.scene->characters.push_back(who);
    }
    client.world->setCharAction(charId, who->flagId);
}

void onPlayersPosition(ClientInstance& client, ByteReader& in) {
    // An entry is an int id, two shorts for the place and an int for HP: 4 + 2 + 2 + 4 = 12 bytes.
    constexpr int entryBytes = 12;
    const int count = in.checkedCount(std::max(0, in.readByte()), entryBytes);
    for (int i = 0; i < count; ++i) {
        const CharacterPtr who = client.scene->findCharById(in.readInt());
        const int x = in.readShort();
        const int y = in.readShort();
        const int hp = in.readInt();
        // Skipped only after the whole entry is read, so an unknown character does not shift the
        // entries behind it.
        if (!who) continue;
        who->placeAt(x, y);
        who->takeToldHp(hp);
    }
}

void onCharChat(ClientInstance& client, ByteReader& in) {
    const CharacterPtr speaker = findCharacter(client, in.readInt());
    const std::string text = in.readUTF();
    if (speaker) speaker->sayChat(text);
}

void onVehicle(ClientInstance& client, ByteReader& in) {
    constexpr int nothing = 0, longestDeparture = 500, vanishingSteps = 50;
    client.topHint->clearTopHint();
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int kind = in.readByte();
    if (!who || kind == nothing) return;
    if (who->isLocalPlayer) {
        // Vanishing takes a short hold of 50 steps, a ship one of up to 500.
        holdForDeparture(client, kind == vanishes ? vanishingSteps : longestDeparture);
        client.world->centre = nullptr;
    }
    // Kinds 1 and 3 get a vehicle, with 1 turned into the character's race there. Kind 2 has none,
    // and the character just fades through startVanish.
    if (kind == ownShip || kind == largeShip) leaveByVehicle(client, *who, kind);
    if (kind == vanishes) who->startVanish();
}

// The message has two layouts. For the own character two bytes are skipped, then come one target
// and the hit, and no skill is played here. For others come the skill, a counted list of targets
// and the hit.
void onPlayerAttackPlayer(ClientInstance& client, ByteReader& in) {
    const int attackerId = in.readInt();
    if (isOwnCharacter(client, attackerId)) {
        in.readByte();
        in.readByte();
        const CharacterPtr target = findCharacter(client, in.readInt());
        return strike(client, target, readHit(in));
    }
    const CharacterPtr attacker = client.scene->findCharById(attackerId);
    if (!attacker) return;
    constexpr int idBytes = 4;
    const int skillIndex = in.readUnsignedByte();
    const std::vector<CharacterPtr> targets =
        readList(in, in.readByte(), idBytes, [&](int) { return findCharacter(client, in.readInt()); });
    const std::optional<PlayerHit> hit = readHit(in);

    // Must come before the turning below, since the direction depends on the attacker's final x.
    finishStep(*attacker);
    for (const CharacterPtr& target : targets) {
        if (!target) continue;
        if (target->isLocalPlayer) fleeFromAttack(client);
        // Each known target turns the attacker again, so the last one decides. With targets A, B
        // and C the attacker ends up facing C, while aimAtCharacters focuses A and the hit below
        // goes to C.
        faceTowards(*attacker, target->x);
    }
    aimAtCharacters(*attacker, targets);
    playSkill(client, *attacker, skillIndex);
    if (!targets.empty()) strike(client, targets.back(), hit);
}

void onPvpInvite(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    const int charId = in.readInt();
    const int unused = in.readInt();
    client.world->showInviteQuestion(charId, unused, in.readUTF(), kind);
}

void onPlayerAttackNP(ClientInstance& client, ByteReader& in) {
    constexpr int mostTargets = 10, idBytes = 4;
    const CharacterPtr attacker = client.scene->findCharById(in.readInt());
    if (!attacker) return;
    const int skillIndex = in.readUnsignedByte();
    const std::vector<MonsterPtr> monsters = readMonsters(client, in, in.readByte());
    // This list has no count of its own; it takes the rest of the message, up to 10 ids. With 14
    // bytes left, 14 / 4 gives 3 ids.
    const std::vector<CharacterPtr> targets =
        readList(in, std::min(mostTargets, in.available() / idBytes), idBytes,
                 [&](int) { return findCharacter(client, in.readInt()); });

    // Monsters come first and characters second, so when both are present the character keeps the
    // focus, because aimAtCharacters clears the monster's.
    aimAtMonsters(*attacker, monsters);
    if (!targets.empty() && targets.front()) {
        faceTowards(*attacker, targets.front()->x);
        aimAtCharacters(*attacker, targets);
    }
    playSkill(client, *attacker, skillIndex);
}

void onResetPoint(ClientInstance& client, ByteReader& in) {
    const int x = in.readShort();
    const int y = in.readShort();
    client.logger->logWarning(std::string("Controler RESET_POINT  ") +
                              (client.players->autoPathActive ? "True" : "False"));
    // Input is released on each reset, whatever had locked it, so the player can walk again from
    // the place the server gives.
    client.players->inputLocked = false;
    if (client.players->autoPathActive) client.controls->clearKeyHeld();  // refused at an exit
    client.players->getMyCharacter()->jumpTo(x, y);
}

void onPlayerAttackMonster(ClientInstance& client, ByteReader& in) {
    constexpr int mostTargets = 10;
    const CharacterPtr attacker = client.scene->findCharById(in.readInt());
    if (!attacker) return;
    const int skillIndex = in.readUnsignedByte();
    // The monsters fill the rest of the message at one byte each, so the bytes left are the count:
    // 3 bytes mean 3 monsters, 13 are cut to 10.
    aimAtMonsters(*attacker, readMonsters(client, in, std::min(mostTargets, in.available())));
    playSkill(client, *attacker, skillIndex);
}

void onPlayerDamaged(ClientInstance& client, ByteReader& in) {
    constexpr int noEffect = -1, silentPkType = 4;
    const CharacterPtr who = findCharacter(client, in.readInt());
    const std::int64_t hp = readAmount(in);
    const std::int64_t damage = readShortAmount(in);
    // The last two fields are optional. A message that ends early means no critical hit and no
    // effect.
    const bool isCritical = in.available() > 0 && in.readBoolean();
    const int effect = in.available() > 0 ? in.readByte() : noEffect;
    if (!who) return;
    // HP is taken as told and the damage is not subtracted here. With hp 900 and damage 100 the
    // character gets 900, and the 100 serves for the reaction and the flying text.
    who->takeToldHp(hp);
    if (damage != 0) who->playHitReaction();
    if (effect != noEffect)
        client.effectAnimations->addEffect(
            std::make_shared<EffectAnimation>(client, effect, who->x, who->y, 3, 1, -1));
    if (who->pkType != silentPkType) showDamage(client, *who, damage, isCritical);
}

void onMoveFast(ClientInstance& client, ByteReader& in) {
    constexpr int idBytes = 4;
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int x = in.readShort();
    const int y = in.readShort();
    // The first character gets the place as a pending teleport, while the optional second one is
    // put there at once. The message may end before the second id.
    if (who) who->pendingTeleport = {.ticks = 0, .x = x, .y = y};
    if (in.available() < idBytes) return;
    const CharacterPtr placed = findCharacter(client, in.readInt());
    if (placed) placed->placeAt(x, y);
}

void onHuntMe(ClientInstance& client, ByteReader& in) {
    constexpr int huntBeginsText = 166;
    const CharacterPtr hunter = client.scene->findCharById(in.readInt());
    if (!hunter) return;
    // The hunter's duel is set to the own character; onHuntTarget does the reverse and sets the
    // own character's duel to the target.
    hunter->duelCharId = client.players->getMyCharacter()->charId;
    focusHunt(client, hunter);
    client.noticeMain->addChatHint(hunter->name + client.texts->text(huntBeginsText));
}

void onHuntTarget(ClientInstance& client, ByteReader& in) {
    const int targetId = in.readInt();
    client.players->getMyCharacter()->duelCharId = targetId;
    focusHunt(client, client.scene->findCharById(targetId));
}

void onClearHunt(ClientInstance& client, ByteReader& in) {
    // A message without an id means the own character.
    const CharacterPtr who =
        in.available() > 0 ? findCharacter(client, in.readInt()) : client.players->getMyCharacter();
    if (who) who->duelCharId = nobodyId;
}

void onCompanionAttackMonster(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    const MonsterPtr target = client.scene->getMonsterAt(in.readUnsignedByte());
    // The owner's attackMonster is the companion that joinCompanion has linked, so it is the
    // companion who attacks. Owner, companion and target must each be known, or nothing happens.
    if (owner && owner->attackMonster && target) owner->attackMonster->attackMonster(target);
}

void onPlayerRevive(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int x = in.readShort();
    const int y = in.readShort();
    if (!who) return;
    // Placed before the revival, so that the character comes back to life at the new place and not
    // where it fell.
    who->placeAt(x, y);
    who->reviveFull();
}
