/*
 * Brings characters onto the map, moves them, takes them off and shows or hides NPCs, as the
 * server tells. An arrival is built and read in full before the scene is asked whether it knows
 * him already. The removal message leaves a character in a vehicle alone; if he arrives again
 * while still there, the arrival replaces him. When the own player departs, later messages are
 * held back.
 */
#include <memory>
#include <string>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "host/client_instance.h"
#include "messages/character_info.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "net/message_hold.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "session/map_change.h"
#include "ui/dialogs.h"
#include "world/effects/drawable_effect.h"
#include "world/map/aircraft_animation.h"
#include "world/people/boss_character.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

CharacterPtr makeArrival(ClientInstance& client, int charId, int clanId) {
    constexpr int bossClan = -100;
    // The class is fixed when the object is made, which is why the clan id must be known by now:
    // -100 makes a boss, another id a plain character.
    const CharacterPtr who =
        clanId == bossClan ? std::make_shared<BossCharacter>(client) : std::make_shared<Character>(client);
    who->charId = charId;
    who->clanId = clanId;
    return who;
}

void takeMount(Character& who, int mountId) {
    who.hasMount = mountId != Character::noMount;
    who.takeMount(mountId);
}

/// Older servers leave the end out.
void readBadges(ClientInstance& client, const CharacterPtr& who, ByteReader& in) {
    // The first block is 2 + 1 + 2 bytes and the second 1 + 1. Each is read only if it fits in
    // what is left, so a shorter message leaves those fields as they were.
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

void joinCompanion(ClientInstance& client, Character& owner) {
    // The companion may be on the map before its owner, so it is looked up once the owner is
    // added. It is set as attackMonster before placeCompanion, which is given the owner alone.
    const MonsterPtr companion = findCompanion(client, owner.charId);
    if (!companion) return;
    owner.attackMonster = companion;
    placeCompanion(owner);
}

/// What comes next waits until the player has left the map. Only the world's steps end that.
void holdForDeparture(ClientInstance& client, int steps) {
    // No hold begins while the world is not shown, as nothing would then count its steps.
    if (!client.dialogs->isWorldShown() || client.mapChange->holdScreenUpdate()) return;
    client.messageHold->hold(steps);
}

void onNpcVisibility(ClientInstance& client, ByteReader& in) {
    const NpcPtr npc = client.scene->findNpcByTemplate(in.readPlace());
    if (!npc) return;
    const bool isShown = in.readByte() != 0;
    const bool wasShown = npc->status != CharStatus::Invisible;
    if (isShown == wasShown) return;
    if (wasShown) npc->shownStatus = npc->status;
    // The status from before hiding comes back. An NPC that has none kept, which is 0, appears as
    // Stand.
    const int shownStatus = npc->shownStatus == 0 ? CharStatus::Stand : npc->shownStatus;
    npc->status = isShown ? shownStatus : CharStatus::Invisible;
}

void onPlayerMove(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who) return;
    const int x = in.readShort();
    who->enqueueMove(x, in.readShort(), 0);
}

void onPlayerRemove(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who || who->inVehicle) return;
    if (!who->hidden) client.drawableEffects->spawnAt(effectStrip::smoke, who->x, who->y, 1);
    client.dialogs->forgetQuestionOf(who);
    client.scene->removeCharacter(who);
}

void onPlayerAdd(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const CharacterPtr who = makeArrival(client, charId, in.readInt());
    readCharacterInfo(client, *who, in);
    const int arrivalKind = in.readByte();
    who->poseState = in.readByte();
    takeMount(*who, in.readShort());
    who->flagId = in.readByte();
    who->periodicEffectFlag = in.readByte() == 1;
    readBadges(client, who, in);

    CharacterPtr known = client.scene->findCharById(charId);
    if (known && known->inVehicle) {  // which has not gone yet, and he is back already
        client.scene->removeCharacter(known);
        known = nullptr;
    }
    // Somebody known who is not in a vehicle stays, and the newly read object is thrown away; the
    // flag still goes out by id through setCharAction below.
    if (!known && client.scene->add(who)) {
        client.aircraft->bring(*who, arrivalKind);
        joinCompanion(client, *who);
    }
    client.world->setCharAction(charId, who->flagId);
}

void onPlayersPosition(ClientInstance& client, ByteReader& in) {
    // An int, two shorts and an int: 4 + 2 + 2 + 4.
    constexpr int entryBytes = 12;
    const int count = in.checkedCount(in.readCountOrNone(), entryBytes);
    for (int i = 0; i < count; ++i) {
        const CharacterPtr who = client.scene->findCharById(in.readInt());
        const int x = in.readShort();
        const int y = in.readShort();
        const int hp = in.readInt();
        // Skipped after the four reads, not before, so that the next entry starts at its own id.
        if (!who) continue;
        who->placeAt(x, y);
        who->takeToldHp(hp);
    }
}

void onVehicle(ClientInstance& client, ByteReader& in) {
    constexpr int nothing = 0, ownShip = 1, vanishes = 2, largeShip = 3;
    constexpr int longestDeparture = 500, vanishingSteps = 50;
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int kind = in.readByte();
    if (!who || kind == nothing) return;
    if (who->isLocalPlayer) {
        // Only the own player's departure holds messages back, for 50 steps when he vanishes and
        // 500 otherwise. For others the messages go on.
        holdForDeparture(client, kind == vanishes ? vanishingSteps : longestDeparture);
        client.world->centre = nullptr;
    }
    if (kind == ownShip || kind == largeShip) client.aircraft->fetch(*who, kind);
    if (kind != vanishes) return;
    who->startVanish();
    if (who->isLocalPlayer) client.players->awaitArrival();
}

void onResetPoint(ClientInstance& client, ByteReader& in) {
    const int x = in.readShort();
    const int y = in.readShort();
    client.logger->logWarning(std::string("Controler RESET_POINT  ") +
                              (client.players->nextMap.isAsked() ? "True" : "False"));
    client.players->getMyCharacter()->jumpTo(x, y);
}

void onMoveFast(ClientInstance& client, ByteReader& in) {
    constexpr int idBytes = 4;
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int x = in.readShort();
    const int y = in.readShort();
    if (who) who->pendingTeleport = {.ticks = 0, .x = x, .y = y};
    // A second id may follow. That character is put on the same spot at once, while the first gets
    // there through a pending teleport; with fewer than 4 bytes left there is no second.
    if (in.available() < idBytes) return;
    const CharacterPtr placed = findCharacter(client, in.readInt());
    if (placed) placed->placeAt(x, y);
}

void onPlaceCharacter(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int x = in.readShort();
    const int y = in.readShort();
    const int kind = in.readByte();
    if (!who) return;
    // Kind 0 gives plain smoke and another kind the skill smoke; the same value goes on to
    // scheduleTeleport.
    client.drawableEffects->spawnOnCharacter(kind == 0 ? effectStrip::smoke : effectStrip::skillSmoke, who,
                                             1);
    who->scheduleTeleport(x, y, kind);
}

constexpr MessageRow peopleMoveTable[] = {
    {Cmd::npcVisibility, "NPC_VISIBILITY", onNpcVisibility},
    {Cmd::playerMove, "PLAYER_MOVE", onPlayerMove},
    {Cmd::playerRemove, "PLAYER_REMOVE", onPlayerRemove},
    {Cmd::playerAdd, "PLAYER_ADD", onPlayerAdd},
    {Cmd::playersPosition, "PLAYERS_POSITION", onPlayersPosition},
    {Cmd::vehicle, "VEHICLE", onVehicle},
    {Cmd::resetPoint, "RESET_POINT", onResetPoint},
    {Cmd::moveFast, "MOVE_FAST", onMoveFast},
    {Cmd::placeCharacter, "PLACE_CHARACTER", onPlaceCharacter, AnsweredBy::controller2},
};

}  // namespace

// The handlers sit in an unnamed namespace, so other code reaches them through these rows; a new
// one needs a row in the table.
const TopicRows peopleMoveRows = peopleMoveTable;
