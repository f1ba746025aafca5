/*
 * Checks what messages about monsters do to hit points, position, state and the texts that fly up.
 * Every test starts with two standing monsters, 0 and 1, and a player whose number is also 1. A
 * message is sent, then the scene's list and lastText() are compared with what is expected.
 */
#include <gtest/gtest.h>

#include "gfx/game_font.h"
#include "gfx/text_table.h"
#include "practice/server/place_messages.h"
#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "world/effects/flying_texts.h"
#include "world/monsters/monster.h"
#include "world/monsters/sprite_boss.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

using practice::writeBytes, practice::writeInts, practice::writeShorts;

class MonsterMessages : public testing::Test {
protected:
    MonsterMessages() {
        client.fonts->createFonts();
        client.texts->fillTexts();
        for (int id = 0; id < 2; ++id) {
            const auto monster = std::make_shared<Monster>(client);
            monster->monsterId = id;
            monster->state = MonsterState::Stand;
            monster->hp = monster->hpMax = 100;
            // Differs from the starting x, so a monster that is put back home can be told from one
            // that stayed.
            monster->homeX = 300;
            client.scene->monsters.push_back(monster);
        }
        // The same number as the second monster, on purpose: a companion is named by its owner's
        // number and could be mistaken for that monster.
        client.players->getMyCharacter()->charId = 1;
    }

    // Returns the last text in the list that has not been read yet, or an empty one if there is
    // none. It marks all texts as read by setting travelled to -1, so each call reports only what
    // came since the call before.
    std::string lastText() {
        std::string text;
        for (FlyingText& flying : client.flyingTexts->flyingTexts) {
            if (flying.travelled != -1) text = flying.text;
            flying.travelled = -1;
        }
        return text;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    // A reference to the scene's own list, so monsters that messages add or remove show up here.
    std::vector<MonsterPtr>& monsters = client.scene->monsters;
};

}  // namespace

TEST_F(MonsterMessages, AHitTellsItsDamage) {
    struct Case {
        int damage;
        std::vector<int> details;
        std::string text;
        int x;
    };
    const std::string miss = client.texts->text(239);
    // The details after the damage may be missing altogether. Damage of 30 shows "-30"; 0 shows
    // the text for a miss and puts the monster back at its home, 300; 1 and -1 show nothing.
    for (const Case& one : {Case{30, {0, -1}, "-30", 0}, Case{30, {}, "-30", 0}, Case{30, {1, -1}, "-30", 0},
                            Case{0, {0, -1}, miss, 300}, Case{1, {0, -1}, "", 0}, Case{-1, {1, -1}, "", 0}}) {
        monsters[0]->x = 0;
        receive(client, Cmd::monsterHp, [&](ByteWriter& out) {
            out.writeByte(0);
            writeInts(out, {70, one.damage});
            for (const int value : one.details) out.writeByte(value);
        });
        EXPECT_EQ(monsters[0]->hp, 70);
        EXPECT_EQ(lastText(), one.text) << one.damage;
        EXPECT_EQ(monsters[0]->x, one.x) << one.damage;
    }
}

TEST_F(MonsterMessages, ACompanionIsNotTakenForTheMonsterWithItsOwnersNumber) {
    const auto companion = [&](int sub, const std::function<void(ByteWriter&)>& rest) {
        receive(client, Cmd::companionMonster,
                [&](ByteWriter& out) { out.writeByte(sub), out.writeInt(1), rest(out); });
    };
    // The second message names a companion that already exists, so the list must grow from two to
    // three and not to four.
    for (int i = 0; i < 2; ++i)  // the server names it again on the next map
        companion(0, [](ByteWriter& out) { out.writeShort(0), out.writeInt(50); });
    // Stops the test here if the companion is missing, since monsters[2] is read next.
    ASSERT_EQ(monsters.size(), 3u);
    EXPECT_EQ(client.players->getMyCharacter()->attackMonster, monsters[2]);
    // The target is monster 0, with 70 hit points left after 30 of damage.
    companion(3, [](ByteWriter& out) { writeInts(out, {0, 70, 30}); });  // strikes monster 0
    EXPECT_EQ(monsters[0]->hp, 70);
    EXPECT_EQ(lastText(), "-30");
    companion(7, [](ByteWriter&) {});
    EXPECT_EQ(monsters.size(), 2u) << "the map's own monster 1 stays";
    EXPECT_FALSE(client.players->getMyCharacter()->attackMonster);
}

TEST_F(MonsterMessages, TheRevivedRoamAndABossStands) {
    // Takes the place of monster 1 under the same number, so both kinds go through the same
    // message below.
    monsters[1] = std::make_shared<SpriteBossB>(client, 1, 0, 0, 72, 0, 100);
    for (const int place : {0, 1}) {
        Monster& monster = *monsters[static_cast<std::size_t>(place)];
        monster.state = MonsterState::Gone;
        monster.homeX = 310, monster.homeY = 240;
        monster.x = monster.y = 0;  // it died
        // Both ways of being held are switched on, since a revived monster has to be free of each.
        monster.heldBy[40] = monster.timedHold = true;
        receive(client, Cmd::monsterRevive, [&](ByteWriter& out) {
            writeBytes(out, {place, 0, 0}), out.writeInt(100);
        });
        EXPECT_EQ(monster.state, place == 0 ? MonsterState::Move : MonsterState::Stand);
        EXPECT_EQ(std::pair(monster.x, monster.y), std::pair(310, 240));
        EXPECT_FALSE(monster.isHeld());
    }
}

// Each byte is 200, so the messages point at monster 200 while only 0 and 1 exist. They must
// neither change a monster's hit points nor leave items on the ground.
TEST_F(MonsterMessages, WhatNamesNoMonsterIsSkipped) {
    const auto entered = client.scene->mapItems.size();
    for (const int command :
         {Cmd::monsterAttackFlag, Cmd::monsterRevive, Cmd::monsterDie, Cmd::monsterAttackMe,
          Cmd::monsterAttackPlayer, Cmd::monsterHp, Cmd::monsterHpMiss, Cmd::monsterDropItem,
          Cmd::monsterMaxHp, Cmd::monsterFrozen, Cmd::monsterHeld, Cmd::monsterTemplate})
        receive(client, command, [](ByteWriter& out) { out.writeBytes(Bytes(40, 200)); });
    EXPECT_EQ(client.scene->mapItems.size(), entered);
    EXPECT_EQ(monsters[0]->hp, 100);
}
