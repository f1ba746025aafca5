/*
 * Applies what the server says about single characters: health, body parts, bag, speed, size,
 * fighting mode, attached effects and the commands offered for another player. A handler finds the
 * character, usually by id, and changes it in place. The widest path is a change of fighting mode,
 * which also touches the own player's targets, auto fight and the arena countdown. Bag and body
 * parts changed while a shop is open are written twice, since a saved copy outlasts the shop; a
 * savedHead of -1 means there is no such copy.
 */
#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/character_info.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/world_actions.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/companion_picture.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// HP and regeneration, as four of the messages begin.
struct HealthUpdate {
    int hp, hpMax, hpRegen, mpRegen;

    void applyTo(Character& who) const {
        who.takeToldHp(hp);
        who.hpMax = hpMax;
        who.hpRegen = hpRegen;
        who.mpRegen = mpRegen;
    }
};

HealthUpdate readHealth(ByteReader& in) {
    // Braced initialisers are evaluated from left to right, so these four reads keep the order of
    // the wire. As arguments of a function call they would have no fixed order.
    return {.hp = in.readInt(), .hpMax = in.readInt(), .hpRegen = in.readShort(), .mpRegen = in.readShort()};
}

/// The character on the map, its new vitals applied, and the part that follows them.
std::pair<CharacterPtr, int> readVitalsAndPart(ClientInstance& client, ByteReader& in) {
    // The part is read before the lookup and handed back even when nobody is found, in which case
    // the first of the pair is null. Callers must test it; the vitals of somebody found are
    // already applied by then.
    const int charId = in.readInt();
    const HealthUpdate health = readHealth(in);
    const int part = in.readShort();
    const CharacterPtr who = client.scene->findCharById(charId);
    if (who) health.applyTo(*who);
    return {who, part};
}

void changeOwnPkType(ClientInstance& client, int pkType) {
    Character& player = *client.players->getMyCharacter();
    // Stored first, so the checks below judge the player by the new type.
    player.pkType = pkType;
    if (client.scene->isFightingMap() && pkType != PkType::peaceful) client.world->startArenaCountdown();
    client.logger->debugLog("type pk= " + std::to_string(pkType));
    player.focusNpc = nullptr;
    // The aim at an NPC or an item is always given up, while a monster stays in focus if the
    // player may still attack it.
    if (!player.canAttackMonster(player.focusMonster.get())) player.focusMonster = nullptr;
    player.focusItem = nullptr;
    if (player.isFightingPkMode()) client.players->autoFight.on = false;  // it knows only monsters
}

/// A member of the own side on the map: what is aimed at now is no enemy's.
void dropFocusBesideAllies(ClientInstance& client) {
    Character& player = *client.players->getMyCharacter();
    const auto isAlly = [&](const CharacterPtr& who) { return who && who->pkType == player.pkType; };
    // Peaceful is left out because two peaceful players share a type without being on one side.
    // Otherwise a single ally is enough.
    if (player.pkType != PkType::peaceful && std::ranges::any_of(client.scene->characters, isAlly))
        player.keepFoesInFocus();
}

/// As soon as both fight. Others may fight beside them.
void focusOpponent(ClientInstance& client) {
    Character& player = *client.players->getMyCharacter();
    const CharacterPtr opponent = client.scene->findCharById(player.opponentId);
    // Until both are on the map, the player is fighting and the types match, opponentId stays and
    // a later PK message tries again. Clearing it afterwards makes this a single event, so a
    // target the player picks later is not overridden.
    if (!opponent || !player.isFightingPkMode() || opponent->pkType != player.pkType) return;
    player.opponentId = nobodyId;
    player.focusChar = opponent;
}

// A part of -1 means leave the old one: with part 12, -1 keeps 12 and 30 makes it 30.
void keepUnlessNone(int& part, int newPart) {
    if (newPart != -1) part = newPart;
}

void onCharacterRecord(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who) return;
    const int clanId = in.readInt();
    readCharacterInfo(client, *who, in);
    // Written after readCharacterInfo, so the clan id read ahead of it stands whatever that call
    // fills in.
    who->clanId = clanId;
    who->setAuraCards(in.readShort());
    // Stepped over: without this read the hat id would start one byte early.
    in.readByte();
    who->hatId = in.readShort();
    showBagEffect(client, who);
}

void onCharacterSpeed(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    const int speed = in.readByte();
    if (who) who->speed = speed;
}

void onCharacterHp(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    // This message has no regeneration and its amounts go through readAmount into 64 bits, so
    // readHealth does not fit it.
    const std::int64_t hp = readAmount(in);
    const std::int64_t hpMax = readAmount(in);
    if (!who) return;
    who->takeToldHp(hp);
    who->hpMax = hpMax;
}

void onCharacterHeadwear(ClientInstance& client, ByteReader& in) {
    const auto [who, part] = readVitalsAndPart(client, in);
    if (!who) return;
    who->extraPart = part;
    if (part == -1) who->clearExtraPartForClass0();
}

void onCharacterBody(ClientInstance& client, ByteReader& in) {
    if (const auto [who, part] = readVitalsAndPart(client, in); who) wearBody(*who, part);
}

void onCharacterLeg(ClientInstance& client, ByteReader& in) {
    if (const auto [who, part] = readVitalsAndPart(client, in); who) wearLeg(*who, part);
}

void onCharacterVitals(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    const HealthUpdate health = readHealth(in);
    if (who) health.applyTo(*who);
}

void onCharacterHpEffect(ClientInstance& client, ByteReader& in) {
    constexpr int levelUp = 1, hit = 2;
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    const std::int64_t hp = readAmount(in);
    // The kind lies between the two amounts on the wire and must be read there. Level up adds an
    // effect and a hit adds a reaction; another kind changes the health alone.
    const int kind = in.readByte();
    const std::int64_t hpMax = readAmount(in);
    if (!who) return;
    who->takeToldHp(hp);
    who->hpMax = hpMax;
    if (kind == levelUp) {
        client.drawableEffects->spawnStrengthening(who);
    }
    if (kind == hit) who->playHitReaction();
}

void onCharacterRevived(ClientInstance& client, ByteReader& in) {
    constexpr int reviveEffect = 109;
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    const std::int64_t hp = readAmount(in);
    const std::int64_t hpMax = readAmount(in);
    const int x = in.readShort();
    const int y = in.readShort();
    if (!who) return;
    who->takeToldHp(hp);
    who->hpMax = hpMax;
    who->placeAt(x, y);
    who->getUp();
    // Set after getUp, so that 3 stands whatever getUp leaves behind.
    who->stateTicks = 3;
    client.drawableEffects->spawnOnCharacter(reviveEffect, who, 2);
}

void onPkType(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const int pkType = in.readByte();
    client.logger->debugLog("CID = " + std::to_string(charId));
    if (client.map->mapId == mapNumber::arena) client.world->startArenaCountdown();
    if (isOwnCharacter(client, charId)) {
        changeOwnPkType(client, pkType);
    } else if (const CharacterPtr who = client.scene->findCharById(charId)) {
        client.logger->debugLog("type pk= " + std::to_string(who->pkType));
        who->pkType = pkType;
        if (who->isFightingPkMode()) {
            Character& player = *client.players->getMyCharacter();
            // A player who already aims at somebody he can attack keeps that target; otherwise the
            // new fighter takes its place.
            if (!player.canAttackCharacter(player.focusChar.get())) player.focusChar = who;
            client.dialogs->forgetQuestionOf(who);
        } else {
            who->focusChar = nullptr;  // whom he has fought
        }
    } else {
        return;
    }
    // Either side's message may be the one that makes both fight, so these run after the own and
    // the other player's change alike. The new pkType must be in place by now, as both compare
    // types.
    focusOpponent(client);
    dropFocusBesideAllies(client);
    client.logger->debugLog("update type pk= ");
}

void onBag(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    const int bag = in.readUnsignedByte();
    if (!owner) return;
    owner->bagId = bag;
    if (owner->savedHead != -1)
        owner->savedBag = bag;  // put on in an open shop, it stays on when that closes
    showBagEffect(client, owner);
}

void onAppearanceOverride(ClientInstance& client, ByteReader& in) {
    constexpr int ended = -1;
    const int mode = in.readByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    if (!who) return;
    if (mode == ended) {
        // Ending lifts the override and the pose but leaves head, body and leg as they are. No
        // parts are read in this case.
        who->partsOverridden = false;
        who->poseState = 0;
        return;
    }
    const int head = in.readShort();
    const int body = in.readShort();
    const int leg = in.readShort();
    who->poseState = in.readByte();
    who->partsOverridden = true;
    who->transformed = false;
    who->moveLocked = false;
    keepUnlessNone(who->headId, head);
    keepUnlessNone(who->bodyId, body);
    keepUnlessNone(who->legId, leg);
    if (who->savedHead == -1) return;
    keepUnlessNone(who->savedHead, head);  // given in an open shop, they stay when that closes
    keepUnlessNone(who->savedBody, body);
    keepUnlessNone(who->savedLeg, leg);
}

void onViewedCharPower(ClientInstance& client, ByteReader& in) {
    // Stepped over: the values go to the character the panel has as its target.
    in.readInt();
    const std::int64_t power = readAmount(in);
    const std::string title = in.readUTF();
    const CharacterPtr viewed = client.panel->targetCharacter;
    if (!viewed) return;
    viewed->power = power;
    viewed->levelTextFromServer = title;
}

void onCharacterStrip(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    if (!who) return;
    if (in.readByte() != 1) {
        if (who->attachedEffect) who->attachedEffect->vanish();
        who->attachedEffect = nullptr;
        return;
    }
    const auto companion = std::make_shared<EffectState>(client);
    companion->imageId = in.readShort();
    // The fields from here on may be missing from a short message, and a missing one counts as 0.
    const int frameCount = in.available() > 0 ? in.readByte() : 0;
    const int cycleLength = in.available() > 0 ? in.readCount() : 0;
    // An entry is one byte, so the length is cut to what is left: 10 announced with 6 remaining
    // gives 6.
    const std::vector<int> cycle =
        readList(in, std::min(cycleLength, in.available()), 1, [&](int) { return in.readByte(); });
    const int width = readShortOr(in, 0);
    const int height = readShortOr(in, 0);
    // Without a cycle no frames are set, and the effect is attached with its image id alone.
    if (!cycle.empty()) companion->setFrames(frameCount, cycle, width, height);
    who->attachedEffect = companion;
}

void onSizePercent(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (who) who->sizePercent = in.readByte();
}

struct PlayerCommand {
    std::string caption, subCaption;
    int code;
};

/// What the player may do with somebody whose commands he has opened.
void onPlayerCommands(ClientInstance& client, ByteReader& in) {
    // Two empty strings of 2 bytes each and a short make 6.
    constexpr int leastCommandBytes = 6;
    const std::vector<PlayerCommand> commands =
        readList(in, in.readCountOrNone(), leastCommandBytes, [&](int) {
            return PlayerCommand{.caption = in.readUTF(), .subCaption = in.readUTF(), .code = in.readShort()};
        });
    GamePanel& panel = *client.panel;
    const CharacterPtr person = panel.targetCharacter;
    // The answer counts only while the panel still shows player commands for somebody; if the
    // player has moved on to another panel, it is dropped. An empty answer leaves the earlier
    // commands standing.
    if (commands.empty() || panel.kind != PanelKind::playerCommands || !person) return;
    std::erase_if(panel.commandList, [](const CommandPtr& command) {  // those of an earlier answer
        return command->actionId == worldAction::playerDetail;
    });
    for (const PlayerCommand& offered : commands) {
        // The command holds the person together with the code, so it still means him if the
        // panel's target changes later.
        auto command = std::make_shared<Command>(client, offered.caption, worldAction::playerDetail,
                                                 PersonChoice{.person = person, .code = offered.code});
        command->subCaption = offered.subCaption;
        panel.commandList.push_back(command);
    }
    panel.layoutPlayerCommands();
}

constexpr MessageRow peopleSubTable[] = {
    {7, "CHARACTER_RECORD", onCharacterRecord},
    {8, "CHARACTER_SPEED", onCharacterSpeed},
    {9, "CHARACTER_HP", onCharacterHp},
    {10, "CHARACTER_HEADWEAR", onCharacterHeadwear},
    {11, "CHARACTER_BODY", onCharacterBody},
    {12, "CHARACTER_LEG", onCharacterLeg},
    {13, "CHARACTER_VITALS", onCharacterVitals},
    {14, "CHARACTER_HP_EFFECT", onCharacterHpEffect},
    {15, "CHARACTER_REVIVED", onCharacterRevived},
    {35, "PK_TYPE", onPkType},
    {63, "PLAYER_COMMANDS", onPlayerCommands},
};

constexpr MessageRow peopleTable[] = {
    {Cmd::appearanceOverride, "APPEARANCE_OVERRIDE", onAppearanceOverride},
    {Cmd::viewedCharPower, "VIEWED_CHAR_POWER", onViewedCharPower},
    {Cmd::bag, "BAG", onBag},
    {Cmd::characterStrip, "CHARACTER_STRIP", onCharacterStrip, AnsweredBy::controller2},
    {Cmd::sizePercent, "SIZE_PERCENT", onSizePercent, AnsweredBy::controller2},
};

}  // namespace

// Two tables because the keys differ: Cmd values in the first, bare sub numbers in the second.
const TopicRows peopleRows = peopleTable;
const TopicRows peopleSubRows = peopleSubTable;
