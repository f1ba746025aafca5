/*
 * Carries out what the server tells bosses to do: attack, swallow, grab, move, appear and vanish.
 * Four commands lead here. Two address bosses that are characters, found by id; the others address
 * bosses that are monsters, found through Monster, and choose the action by a kind byte. Attacks
 * share one reader for the list of victims and damages, which is handed on to the boss object.
 * What follows the kind byte depends on the kind, so each branch has to read exactly its own
 * fields in order.
 */
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/among.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "world/monsters/big_monster.h"
#include "world/monsters/effect_mob.h"
#include "world/monsters/monster.h"
#include "world/monsters/sprite_boss.h"
#include "world/people/boss_character.h"
#include "world/people/character.h"
#include "world/scene.h"

namespace {

constexpr int farOutside = -1000;  // where a boss waits that is not on the map

/// Whom a boss hits, and how hard. A victim may be none.
struct BossHits {
    // The two lists run in parallel: damages[i] belongs to victims[i], so both must grow together.
    std::vector<CharacterPtr> victims;
    std::vector<std::int64_t> damages;
};

/// Free at once, also of an arm that only reaches out yet.
void spitOut(ClientInstance& client, Character& victim) {
    // The exchange clears the flag and returns its old value, so a victim that was not swallowed,
    // or that is down, keeps its present posture.
    if (std::exchange(victim.away.swallowed, false) && !victim.isDown()) victim.standOrFall();
    for (const CharacterPtr& other : client.scene->characters)
        if (const auto boss = std::dynamic_pointer_cast<BossCharacter>(other))
            if (boss->grabbedChar.get() == &victim) boss->grabbedChar = nullptr;
}

BossHits readBossHits(ClientInstance& client, ByteReader& in) {
    // One hit is an int id and an int damage, 4 + 4 bytes; three hits take 24.
    constexpr int hitBytes = 8;
    const int count = in.checkedCount(in.readCountOrNone(), hitBytes);
    BossHits hits;
    for (int i = 0; i < count; ++i) {
        const int charId = in.readInt();
        client.logger->debugLog("char ID=" + std::to_string(charId));
        // The result is stored even when nobody is found, because skipping it would shift later
        // damages onto the wrong victims.
        hits.victims.push_back(findCharacter(client, charId));
        hits.damages.push_back(in.readInt());
    }
    return hits;
}

std::shared_ptr<BossCharacter> findBoss(ClientInstance& client, int charId) {
    // The cast gives null for a character that is no BossCharacter, so callers must test the
    // result.
    return std::dynamic_pointer_cast<BossCharacter>(client.scene->findCharById(charId));
}

void setLanding(EffectMob& boss, int x, int y) {
    boss.homeX = boss.landX = x;
    boss.homeY = boss.landY = y;
}

void runSpriteBossA(ClientInstance& client, ByteReader& in, SpriteBossA& boss, int kind) {
    constexpr int walk = 5, leave = 7;
    if (kind == walk) return boss.bossAMoveToX(in.readShort());
    if (kind == leave) return boss.leaveMap();
    // Of the kinds that onBigMonster sends here, 3 and 4 get this far and carry hits; 5 carries a
    // single x and 7 nothing.
    BossHits hits = readBossHits(client, in);
    boss.bossASetMultiTarget(std::move(hits.victims), hits.damages, kind);
}

void runSpriteBossB(ClientInstance& client, ByteReader& in, SpriteBossB& boss, int kind) {
    constexpr int leave = 6;
    if (kind == leave) return boss.leaveMap();
    // Here kinds 0, 1 and 2 carry hits, while 6 has no further fields.
    BossHits hits = readBossHits(client, in);
    boss.bossBSetMultiTarget(std::move(hits.victims), hits.damages, kind);
}

void onBossAttack(ClientInstance& client, ByteReader& in) {
    const auto boss = findBoss(client, in.readInt());
    const int action = in.readByte();
    const int x = in.readShort();
    const int y = in.readShort();
    BossHits hits = readBossHits(client, in);
    // The boss is tested after the whole message has been read. The victims are moved into the
    // call, so hits.victims must not be used afterwards.
    if (boss) boss->startBossAction(action, x, y, std::move(hits.victims), hits.damages);
}

void onBossState(ClientInstance& client, ByteReader& in) {
    constexpr int release = 0, swallow = 1, grab = 2, bar = 3;
    const int sub = in.readByte();
    if (sub == release) {
        if (const CharacterPtr who = findCharacter(client, in.readInt())) spitOut(client, *who);
    } else if (sub == swallow) {
        const CharacterPtr who = findCharacter(client, in.readInt());
        const int x = in.readShort();
        const int y = in.readShort();
        if (!who) return;
        who->x = x;
        who->y = y;
        who->away.swallowed = true;
    } else if (sub == grab) {
        const auto boss = findBoss(client, in.readInt());
        const int victimId = in.readInt();
        // The victim is passed on as an id and is not looked up here.
        if (boss) boss->startGrab(victimId);
    } else if (sub == bar) {
        client.world->bossBarValue = in.readByte();
    }
}

void onEffectMonster(ClientInstance& client, ByteReader& in) {
    // Counting goes on from 2: flyUp is 3, hitAtOnce 4, changeLook 5, appear 6, attackNobody 7,
    // land 8, leave 9 and end 10. A new kind has to stand before end, and inserting one in the
    // middle renumbers those behind it.
    enum : int { lastAttack = 2, flyUp, hitAtOnce, changeLook, appear, attackNobody, land, leave, end };
    client.logger->debugLog("big boss--------------------------------------------------");
    const auto boss = Monster::findEffectMob(client);
    const int kind = in.readUnsignedByte();
    if (!boss || kind >= end) return;
    // Kinds 0, 1, 2 and 4 are followed by a list of hits.
    if (kind <= lastAttack || kind == hitAtOnce) {
        BossHits hits = readBossHits(client, in);
        boss->effectMobAttack(std::move(hits.victims), hits.damages, kind);
    } else if (kind == attackNobody) {
        boss->effectMobAttack({}, {}, kind);
    } else if (kind == changeLook) {
        boss->variant = true;
        boss->state = MonsterState::Stand;
    } else if (kind == leave) {
        // Home and landing point move away together with the position, so none of them still
        // points at the map.
        setLanding(*boss, farOutside, farOutside);
        boss->x = boss->y = farOutside;
    } else {
        // What remains is flyUp, appear and land (3, 6 and 8), which all begin with a position.
        const int x = in.readShort();
        const int y = in.readShort();
        if (kind == appear) {
            boss->loadEffectData();
            boss->x = x;
            boss->y = y;
            // Appearing sets the position itself and returns before the landing point is touched;
            // the other two set the landing point and leave x and y alone.
            return;
        }
        setLanding(*boss, x, y);
        if (kind == flyUp) boss->effectMobFlyUp();
        if (kind == land) boss->state = MonsterState::Stand;
    }
}

/// Kinds 10 to 29.
void handleBigMonster(ClientInstance& client, ByteReader& in, int kind) {
    constexpr int move = 10, firstAttack = 11, lastAttack = 20, pause = 21, vanish = 23;
    // The place comes first for each of these kinds. Without a monster there the rest of the
    // message stays unread.
    const auto monster = Monster::getBigMonsterAt(client, in.readPlace());
    if (!monster) return;
    if (kind == move) {
        // Read in a statement of its own, because the order in which two arguments are evaluated
        // is not fixed and x must come before y.
        const int x = in.readShort();
        monster->bigMonsterMoveTo(x, in.readShort());
    } else if (kind >= firstAttack && kind <= lastAttack) {
        BossHits hits = readBossHits(client, in);
        // The attack number counts from 1: kind 11 becomes 1 and kind 20 becomes 10. The last byte
        // follows the hits, which the statement above has already consumed.
        monster->bigMonsterAttack(std::move(hits.victims), hits.damages, kind - move, in.readByte());
    } else if (kind == pause) {
        const int x = in.readShort();
        const int y = in.readShort();
        monster->standX = x;
        monster->standY = y;
        monster->bigMonsterSetState4();
    } else if (kind == vanish) {
        // Kinds 22 and 24 to 29 match no branch and change nothing.
        monster->bigMonsterVanish();
    }
}

void onBigMonster(ClientInstance& client, ByteReader& in) {
    constexpr int bossBKinds[] = {0, 1, 2, 6}, bossAKinds[] = {3, 4, 5, 7};
    constexpr int firstOfBigMonsters = 10, lastOfBigMonsters = 29;
    const int kind = in.readUnsignedByte();
    // The kinds of the two sprite bosses interleave below 10 (0, 1, 2, 6 and 3, 4, 5, 7), so they
    // are matched by list and not by range.
    const auto isOneOf = [kind](const auto& kinds) { return isAmong(kinds, kind); };
    if (isOneOf(bossBKinds)) {
        if (const auto boss = Monster::findSpriteBossB(client)) runSpriteBossB(client, in, *boss, kind);
    } else if (isOneOf(bossAKinds)) {
        if (const auto boss = Monster::findSpriteBossA(client)) runSpriteBossA(client, in, *boss, kind);
    } else if (kind >= firstOfBigMonsters && kind <= lastOfBigMonsters) {
        handleBigMonster(client, in, kind);
    }
}

constexpr MessageRow bossTable[] = {
    {Cmd::bossAttack, "BOSS_ATTACK", onBossAttack, AnsweredBy::controller2},
    {Cmd::bossState, "BOSS_STATE", onBossState, AnsweredBy::controller2},
    {Cmd::effectMonster, "EFFECT_MONSTER", onEffectMonster, AnsweredBy::controller2},
    {Cmd::bigMonster, "BIG_MONSTER", onBigMonster, AnsweredBy::controller2},
};

}  // namespace

const TopicRows bossRows = bossTable;
