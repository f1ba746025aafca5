/*
 * Plays fights on a small map with a headless client: skills and their cost, whom the player may
 * or should attack, damage, death and revival, holds, darts, focus, and the people and bosses of a
 * map. Tests change the characters directly or feed in server messages, then let steps pass and
 * look at the characters and at the count of requests sent. Ten steps take 200 ms, so waiting
 * times can be counted in steps. Much of it turns on one rule: a loss is expected before its
 * picture lands, and is taken off once, by the picture, by the server's word or when the picture
 * is lost.
 */
#include <functional>

#include "base/message.h"
#include "base/step_clock.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "tests/support/receive.h"
#include "tests/world/player_on_map.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "ui/world_actions.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/item.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/frame_image.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/bean_tree.h"
#include "world/people/boss_character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/dart.h"
#include "world/skills/skill.h"

namespace {

class CharacterFightTest : public PlayerOnMap {
protected:
    // One strip and one pose of four frames fill all 200 places of their tables, so whichever
    // number a skill or effect names below that, something is found. The skill member is declared
    // last in the class but already exists here, since member initializers run before this body.
    CharacterFightTest() {
        const auto strip = std::make_shared<SkillFrameStrip>();
        strip->frames.resize(3);
        client.gameData->effectStrips.entries.assign(200, strip);
        const auto pose = std::make_shared<SkillAnimation>();
        pose->id = 50;
        pose->hitEffect = 1;
        pose->groundFrames.resize(4);
        pose->airFrames.resize(4);
        client.gameData->skillAnimations.entries.assign(200, pose);
        me->selectedSkill = skill;
        skill->skillTemplate = std::make_shared<SkillTemplate>();
        skill->skillTemplate->kind = 1;
        skill->skillId = 50;
        skill->cooldownMs = 500;
        skill->rangeX = skill->rangeY = 100;
    }

    MonsterPtr addMonster(int x) {
        const auto monster = std::make_shared<Monster>(client);
        monster->x = x;
        monster->y = floorY;
        monster->hp = monster->hpMax = 100;
        monster->state = MonsterState::Stand;
        client.scene->monsters.push_back(monster);
        return monster;
    }

    NpcPtr addNpc(int x, int templateId = -1) {
        const auto npc = std::make_shared<NpcCharacter>(client, templateId, 1, x, floorY, templateId, 0);
        client.scene->npcs.push_back(npc);
        return npc;
    }

    // Starts the stroke directly, without the keys and the checks that belong to firing.
    void useSkill() { me->useSkill(client.gameData->skillAnimations.get(skill->skillId), 0); }

    /// With the keys read in each, so that repeated fire goes on.
    void stepWithKeys(int steps) {
        for (int i = 0; i < steps; ++i) {
            client.world->updateAutoFire();
            step();
        }
    }

    // One message tells of one fighter, so a duel takes two, one for each side. The comma
    // operators keep the three writes in order.
    void beginDuel(int charId) {
        constexpr int fightingMode = 35;
        receive(client, Cmd::ownCharacter, [&](ByteWriter& out) {
            out.writeByte(fightingMode), out.writeInt(charId), out.writeByte(PkType::duel);
        });
    }

    const SkillPtr skill = std::make_shared<Skill>();
};

TEST_F(CharacterFightTest, ASkillIsPaidForAndStrikesOnce) {
    me->focusMonster = addMonster(420);
    skill->kiCost = 15;
    skill->skillTemplate->kiCostType = 1;
    useSkill();
    // With cost type 1 the 15 is a percentage: 150 of 1000 is taken.
    EXPECT_EQ(me->mp, 850);
    step(10);  // whether it is painted or not
    EXPECT_EQ(sent.count(Cmd::playerAttackMonster), 1);
    EXPECT_FALSE(me->posing.skillPose);
    EXPECT_EQ(me->focusMonster->lastAttacker, me);
    EXPECT_TRUE(me->attackTargets.empty());

    useSkill();  // 200 ms later
    // Only 200 of the 500 ms have passed. The use is refused and must cost nothing.
    EXPECT_TRUE(skill->notReady);
    EXPECT_EQ(me->mp, 850);
    host.clock->advanceMs(300);
    // Type 2 takes all but 1 of the 850, whatever the cost says.
    skill->skillTemplate->kiCostType = 2;
    useSkill();
    EXPECT_EQ(me->mp, 1);
    host.clock->advanceMs(500);
    // Type 0 takes the plain 15. Only 1 is left, and the result stops at 0 instead of going below.
    skill->skillTemplate->kiCostType = 0;
    useSkill();
    EXPECT_EQ(me->mp, 0);
}

TEST_F(CharacterFightTest, FireHammeredWhileAShotFliesStrikesOnceAUse) {
    const auto flying = std::make_shared<DartKind>();
    flying->stepsPerFrame = 1;
    flying->speed = 1024;
    client.gameData->dartKinds.entries = {flying};
    const auto thrown = std::make_shared<SkillAnimation>(*client.gameData->skillAnimations.get(50));
    thrown->groundFrames[1].projectile = 100;
    client.gameData->skillAnimations.entries.assign(200, thrown);
    me->focusMonster = addMonster(me->x + 150);
    skill->kiCost = 1;
    // 300 steps are 6000 ms, enough for several uses at a cooldown of 500. Each use costs 1, so
    // the mp that are gone count the uses, and there must be one attack request for each of them.
    for (int i = 0; i < 300; ++i) {
        useSkill();
        step();
    }
    EXPECT_GT(1000 - me->mp, 2);
    EXPECT_EQ(sent.count(Cmd::playerAttackMonster), 1000 - me->mp);
}

TEST_F(CharacterFightTest, ADuelOfOthersTakesNobodysTarget) {
    constexpr int fighter = 7, stranger = 8;
    const CharacterPtr other = addOther(fighter, me->x + 300);
    const MonsterPtr monster = addMonster(me->x + 60);
    me->charId = 1;
    skill->level = 1;
    me->setFocus(monster);
    client.players->repeatedFire.isOn = true;
    // Only one side is told and it isn't the player's, so the fight with the monster has to go on
    // and the fighter must not be struck.
    beginDuel(fighter);
    stepWithKeys(100);
    EXPECT_GT(sent.count(Cmd::playerAttackMonster), 1);
    EXPECT_EQ(sent.count(Cmd::playerAttackPlayer), 0);
    monster->state = MonsterState::Gone;
    const MonsterPtr next = addMonster(me->x + 50);
    // The old target is gone and the fighter stands in view 300 away; after five seconds the
    // choice must still be the next monster.
    step(250);
    EXPECT_EQ(me->focusMonster, next) << "the fighter is still in view";
    client.players->autoFight.on = true;
    beginDuel(fighter);
    // With the player's own message the duel becomes his: automatic fighting ends and the monster
    // gives way to the fighter told before.
    beginDuel(me->charId);  // the opponent is often told first
    EXPECT_FALSE(client.players->autoFight.on || me->focusMonster);
    EXPECT_EQ(me->focusChar, other);
    addOther(stranger, me->x + 50);
    beginDuel(stranger);
    EXPECT_EQ(me->focusChar, other);
    next->isPet = true;
    // A companion carries its owner's character number as its monster number, which ties this one
    // to the opponent.
    next->monsterId = fighter;
    me->setFocus(next);
    client.world->focusAndFire(next);
    EXPECT_FALSE(client.players->autoFight.on) << "his companion belongs to the duel";
}

TEST_F(CharacterFightTest, WhomThePlayerHasAskedIsHisOpponentAmongAllWhoFight) {
    constexpr int asked = 7, strangers[] = {8, 9, 10};
    const CharacterPtr opponent = addOther(asked, me->x + 300);
    // The strangers stand at 50 and the opponent at 300, so a choice of the nearest would be
    // wrong.
    for (const int stranger : strangers) addOther(stranger, me->x + 50);
    me->charId = 1;
    // Four rounds: the duel offered or accepted, and the opponent told before or after the player.
    // Two strangers start fighting before either and a third afterwards; none of them may take the
    // focus.
    for (const auto agrees : {worldAction::offerDuel, worldAction::acceptDuel}) {
        for (const bool isToldFirst : {true, false}) {
            // Undoes the duel of the round before, so that the messages start a new one.
            me->pkType = opponent->pkType = PkType::peaceful;
            client.world->perform(agrees, opponent);
            beginDuel(strangers[0]);
            beginDuel(strangers[1]);
            beginDuel(isToldFirst ? asked : me->charId);
            step(2);
            beginDuel(isToldFirst ? me->charId : asked);
            EXPECT_EQ(me->focusChar, opponent) << agrees << isToldFirst;
            beginDuel(strangers[2]);
            EXPECT_EQ(me->focusChar, opponent) << agrees << isToldFirst;
        }
    }
}

TEST_F(CharacterFightTest, WhoseFightIsOverIsntStruckAgainUnasked) {
    constexpr int ownFlag = 3, otherFlag = 4;
    const CharacterPtr foe = addOther(7, me->x + 60);
    me->flagId = ownFlag;
    skill->level = 1;
    // Clears the earlier requests first, so the count covers just these steps.
    const auto strokesIn = [&](int steps) {
        sent.messages.clear();
        stepWithKeys(steps);
        return sent.count(Cmd::playerAttackPlayer);
    };
    struct Row {
        const char* name;
        std::function<void()> end, beginAnew;
    };
    const auto revive = [&] { foe->reviveFull(); };
    // The flag is captured by value, because the parameter is gone when the returned function is
    // called; foe lives as long as the test and can be held by reference.
    const auto raise = [&](int flag) { return [&foe, flag] { foe->flagId = flag; }; };
    auto& people = client.scene->characters;
    // Each row ends the fight in another way and then makes the same foe open to attack again.
    // Looking at him once more must not bring the strokes back, as no new order to fire was given.
    for (const Row& row : {Row{"falls", [&] { foe->die(foe->x, foe->y); }, revive},
                           Row{"changes his flag", raise(ownFlag), raise(otherFlag)},
                           Row{"leaves", [&] { people.clear(); }, [&] { people = {foe}; }}}) {
        foe->flagId = otherFlag;
        me->setFocus(foe);
        client.world->focusAndFire(foe);
        EXPECT_GT(strokesIn(100), 1) << row.name;
        row.end();
        step();  // with a panel over the world no keys are read
        row.beginAnew();
        me->setFocus(foe);
        EXPECT_EQ(strokesIn(100), 0) << row.name;
    }
    // Here the order is given while the foe lies dead. His revival may meet at most the one
    // stroke, but no repeated fire.
    foe->die(foe->x, foe->y);
    client.world->focusAndFire(foe);
    foe->reviveFull();
    EXPECT_LE(strokesIn(100), 1) << "the tap was for who lay there";
}

TEST_F(CharacterFightTest, WhoeverOnlyStandsBesideAFightIsNotStruck) {
    // Answers with two truths, whether monsters and whether people were struck, since a fight that
    // passes to the wrong side would be missed by a single count.
    const auto strokesIn = [&](int steps) {
        sent.messages.clear();
        stepWithKeys(steps);
        return std::pair(sent.count(Cmd::playerAttackMonster) > 0, sent.count(Cmd::playerAttackPlayer) > 0);
    };
    constexpr std::pair monsters(true, false), nobody(false, false), people(false, true);
    const CharacterPtr passerBy = addOther(7, me->x + 40);
    // Companion, passer-by and monster stand at 30, 40 and 60, so the wrong targets are both
    // nearer than the right one.
    const MonsterPtr companion = addMonster(me->x + 30), monster = addMonster(me->x + 60);
    companion->isPet = true;
    companion->monsterId = passerBy->charId;
    me->flagId = 3;
    passerBy->flagId = 4;
    skill->level = 1;
    // Fights the monster and lets it vanish. The five steps at the end let the loss of the target
    // be noticed while the fight itself is still on.
    const auto fightMonster = [&] {
        monster->state = MonsterState::Stand;
        me->setFocus(monster);
        client.world->focusAndFire(monster);
        EXPECT_EQ(strokesIn(100), monsters);
        monster->state = MonsterState::Gone;
        strokesIn(5);
    };
    // The player has flag 3. Flag 0 makes the passer-by peaceful, 4 makes him open to attack; in
    // neither case may the fight move over to him when the monster is gone.
    for (const int flag : {0, 4}) {
        passerBy->flagId = flag;
        fightMonster();
        EXPECT_EQ(strokesIn(400), nobody);
        EXPECT_EQ(me->focusChar == passerBy, flag == 0) << "who is peaceful can be talked to";
        monster->state = MonsterState::Stand;
        EXPECT_EQ(strokesIn(400), monsters) << "the fight goes on beside flag " << flag;
    }
    // Choosing him by hand during a fight does turn the strokes on him, unlike the automatic
    // choice.
    me->setFocus(passerBy);
    EXPECT_EQ(strokesIn(100), people) << "chosen by key";

    const auto lookAtHim = [&] { me->setFocus(passerBy); };
    const auto raiseFlag = [&] { passerBy->flagId = 4; };
    const struct {
        const char* name;
        std::function<void()> begin, becomeFoe;
    } rows[] = {
        {"raises his flag", [&] { passerBy->flagId = 0; }, raiseFlag},
        {"raises it while he is looked at", [&] { passerBy->flagId = 0, lookAtHim(); }, raiseFlag},
        {"is revived", [&] { passerBy->die(passerBy->x, floorY); }, [&] { passerBy->reviveFull(); }},
    };
    // Each row begins with the passer-by as no possible target and makes him one after 400 steps
    // without a monster. The change alone must not draw the strokes to him.
    for (const auto& row : rows) {
        fightMonster();
        row.begin();
        strokesIn(400);
        row.becomeFoe();
        EXPECT_EQ(strokesIn(400), nobody) << row.name;
    }
    passerBy->flagId = 0;
    fightMonster();
    addMonster(me->x + 100);
    // With a support skill the choice turns round: the person is taken although a new monster
    // stands at 100.
    skill->skillTemplate->kind = SkillKind::support;
    strokesIn(400);
    EXPECT_EQ(me->focusChar, passerBy) << "he can be healed beside the next monster";
}

TEST_F(CharacterFightTest, WhoPicksSomethingUpBeginsNoFightAndEndsNone) {
    const ItemMapPtr fruit = ItemMap::lying(client, 0, 1, 0, me->x, floorY, 0);
    fruit->itemTemplate = std::make_shared<ItemTemplate>();
    const MonsterPtr monster = addMonster(me->x + 60);
    skill->level = 1;
    // The round without a fight has to come first, because nothing ends the fight that the second
    // one begins.
    for (const bool isFighting : {false, true}) {
        if (isFighting) client.world->focusAndFire(monster);
        client.scene->mapItems = {fruit};
        me->setFocus(fruit);
        client.world->focusAndFire(fruit);
        // Emptying the map and the focus stands for the item having been picked up. After that the
        // monster is in focus both times, but it is struck only if the fight was on before.
        client.scene->mapItems.clear();
        me->focusItem = nullptr;
        sent.messages.clear();
        stepWithKeys(400);
        EXPECT_EQ(me->focusMonster, monster);
        EXPECT_EQ(sent.count(Cmd::playerAttackMonster) > 0, isFighting);
    }
}

TEST_F(CharacterFightTest, WhomThePlayerMayAttack) {
    struct Row {
        const char* name;
        int ownPk, pk, ownFlag, flag, duelWith, mapId;
        bool allowed;
    };
    const CharacterPtr other = addOther(7, 420);
    // Each row sets all six values, so no row leans on the one before. A duel partner of -9999
    // means none; 7 is the other's number.
    for (const Row& row : {
             Row{"peace", 0, 0, 0, 0, -9999, 0, false},
             Row{"both fight", 3, 3, 0, 0, -9999, 0, true},
             Row{"different fights", 3, 4, 0, 0, -9999, 0, false},
             Row{"an outlaw", 0, 5, 0, 0, -9999, 0, true},
             Row{"same flag", 0, 0, 3, 3, -9999, 0, false},
             Row{"other flag", 0, 0, 3, 4, -9999, 0, true},
             Row{"hostile flags", 0, 0, 8, 8, -9999, 0, true},
             Row{"no flag", 0, 0, 3, -1, -9999, 0, false},
             Row{"duel", 0, 0, 0, 0, 7, 0, true},
             Row{"duel on a peaceful map", 0, 0, 0, 0, 7, 10, false},
         }) {
        me->pkType = row.ownPk;
        other->pkType = row.pk;
        me->flagId = row.ownFlag;
        other->flagId = row.flag;
        me->duelCharId = row.duelWith;
        client.map->mapId = row.mapId;
        EXPECT_EQ(me->canAttackCharacter(other.get()), row.allowed) << row.name;
    }
    // Both with type 3 could fight, as the second row shows, so a refusal now comes from the one
    // thing changed next: first the status, then, with the other standing again, the kind of
    // skill.
    me->pkType = other->pkType = 3;
    other->status = CharStatus::DeadLying;
    EXPECT_FALSE(me->canAttackCharacter(other.get()));
    other->status = CharStatus::Stand;
    skill->skillTemplate->kind = 2;
    EXPECT_FALSE(me->canAttackCharacter(other.get()));
    EXPECT_FALSE(me->canAttackCharacter(nullptr));
}

TEST_F(CharacterFightTest, DamageKillsAndRevivalHeals) {
    const CharacterPtr other = addOther(7, 420);
    other->duelCharId = 3;
    me->pkType = 4;
    me->takeDamage(1200, 5, true, false);
    // The blow of 1200 is larger than the hp but leaves 1, as a blow alone doesn't kill before the
    // server says so. The outer brackets keep the macro from splitting the type at its comma.
    EXPECT_EQ(std::pair(me->hp, me->mp), (std::pair<std::int64_t, std::int64_t>(1, 995)));
    me->dieOnNextHit = true;
    // With dieOnNextHit set the death waits for a blow, so the player still stands.
    me->die(me->x, me->y);
    EXPECT_EQ(me->status, CharStatus::Stand);
    step();
    EXPECT_EQ(me->hp, 1) << "the server hasn't said that he has fallen";
    // This blow releases the death that was waiting, and the other's duel is ended with it. The
    // body first flies and lies down within three steps.
    me->takeDamage(1, 0, false, false);
    EXPECT_EQ(me->status, CharStatus::DeadFly);
    EXPECT_EQ(other->duelCharId, -9999);
    step(3);
    EXPECT_EQ(me->status, CharStatus::DeadLying);
    me->reviveFull();
    EXPECT_EQ(me->hp, 1000);
    EXPECT_EQ(me->status, CharStatus::Stand);
    EXPECT_FALSE(me->moveLocked);

    // For other people too a blow that is too large doesn't kill; only the told hp of 0 do.
    other->takeDamage(1200, 0, false, false);  // he may have recovered meanwhile
    step(3);
    EXPECT_FALSE(other->isDown());
    other->takeToldHp(0);
    step(3);
    EXPECT_EQ(other->status, CharStatus::DeadLying);
}

TEST_F(CharacterFightTest, WhoHasRecoveredIsStillBlindedAndSeesAgain) {
    // The move lock is shared by recovering and being blind. The end of the first must leave it in
    // place until the second is over too.
    me->recovering = me->moveLocked = true;
    me->blinding = {.eyesClosed = true, .eyesClosedTime = 2, .eyesClosedTickTime = client.now()};
    EXPECT_FALSE(me->isStillRecovering());
    EXPECT_TRUE(me->blinding.eyesClosed);
    step(200);
    EXPECT_FALSE(me->moveLocked);
}

TEST_F(CharacterFightTest, WhatComesBackInASleepIsCounted) {
    me->hp = 100;
    me->hpRegen = 2;
    // Thirty ticks have gathered, and a single step has to count them all: 100 + 30 * 2 = 160.
    client.stepClock->ticks7800 = 30;
    step();
    EXPECT_EQ(me->hp, 160);
}

TEST_F(CharacterFightTest, EachHoldKeepsThePlayerFromSomethingElse) {
    // The two answers say whether a stroke still goes out: the first if the hold comes before the
    // skill is used, the second if it comes after. Freezing, for one, stops new strokes but lets a
    // begun one reach its request.
    const struct {
        std::size_t hold;
        bool startsStrokes, endsThem;
    } rows[] = {{holdSkill::lockOn, true, true},
                {holdSkill::freezing, false, true},
                {holdSkill::sleeping, false, true},
                {holdSkill::dazing, false, false}};
    for (const auto& row : rows) {
        for (const bool isBegun : {false, true}) {
            me->focusMonster = addMonster(420);
            // Lets the cooldown of the round before run out, so that only the hold can keep the
            // skill back.
            host.clock->advanceMs(skill->cooldownMs);
            sent.messages.clear();
            if (isBegun) useSkill();
            me->holds.by[row.hold] = true;
            if (!isBegun) useSkill();
            step(10);
            EXPECT_EQ(sent.count(Cmd::playerAttackMonster) == 1, isBegun ? row.endsThem : row.startsStrokes)
                << row.hold;
            me->holds = {};
            step(10);
        }
    }
}

TEST_F(CharacterFightTest, WhoCantActBeginsNoSkill) {
    constexpr int stroke = 0, recovery = 8, beam = 10, river = 24;
    // The first entry changes nothing and is the counter-test: each skill must begin in it and in
    // no other.
    const std::function<void()> states[] = {
        [] {},
        [&] { me->die(me->x, floorY - 200); },  // and still falls
        [&] { me->status = CharStatus::DeadLying; },
        [&] { me->blinding.eyesClosed = true; },
        [&] { me->transformed = true; },
        [&] { me->holds.by[holdSkill::freezing] = true; },
    };
    me->focusMonster = addMonster(me->x + 5);
    skill->level = 1;
    client.map->hasGround = true;
    for (const auto& state : states) {
        for (const int templateId : {stroke, recovery, beam, river}) {
            // Everything that a skill could have left behind is set back before each case, or one
            // that began would look begun in the next as well. Time 0 also lifts the cooldown and
            // serves as the mark of an unused skill.
            place(*me, 400, CharStatus::Stand);
            me->posing = {};
            me->charge = {};
            me->recovering = me->transformed = false;
            me->blinding = {};
            me->holds = {};
            skill->lastUseTime = 0;
            skill->skillTemplate->templateId = templateId;
            skill->skillTemplate->kind = templateId == river ? SkillKind::special : SkillKind::attack;
            sent.messages.clear();
            state();
            client.world->doFire(true);
            if (templateId == recovery) me->useSelectedSkill();  // by its key
            if (templateId == river) client.world->pressSkill(skill);
            // The skills begin in different ways, by a pose, a beam, recovering, a step from the
            // place or a request, so any one of these signs counts.
            const bool hasBegun = me->posing.skillPose || me->charge.beamOn || me->recovering ||
                                  skill->lastUseTime != 0 || me->x != 400 || sent.count(Cmd::skillPhase) != 0;
            // The address tells the counter-test from the other states, so the loop has to run by
            // reference.
            EXPECT_EQ(hasBegun, &state == states) << &state - states << " " << templateId;
        }
    }
    // Tried once lying dead and once frozen. Two full presses of the key and a tap must not leave
    // repeated fire switched on for later.
    for (const auto& state : {states[2], states[5]}) {
        place(*me, 400, CharStatus::Stand);
        state();
        for (const bool isPressed : {true, false, true, false}) {
            client.controls->keysPressed[keyState::fire] = isPressed;
            client.world->updateAutoFire();
        }
        client.world->focusAndFire(me->focusMonster);  // by a tap
        EXPECT_FALSE(client.players->repeatedFire.isOn) << "nor strikes by himself when he is back";
    }
    // The player is still frozen from the last round. What he can't start in this state he also
    // doesn't lose by a tap.
    client.players->repeatFire();
    client.world->focusAndFire(me->focusMonster);
    EXPECT_TRUE(client.players->repeatedFire.isOn) << "who was in a fight is in it still";
}

TEST_F(CharacterFightTest, DeathEndsWhateverHeldTheBody) {
    const auto strike = [&](Character& who) {
        who.startSkillPose(client.gameData->skillAnimations.get(50), 0);
    };
    // Each entry puts something on the body that could lock it, hold its pose or delay its fall.
    // Death has to clear it and revival must not bring it back.
    const std::function<void(Character&)> states[] = {
        [](Character& who) { who.holds.by[40] = true; },
        [](Character& who) { who.holds.by[41] = true; },
        [](Character& who) { who.holds.by[42] = true; },
        [](Character& who) { who.holds.by[32] = true; },
        [&](Character& who) { who.lockOnCharacter(me); },
        [](Character& who) { who.blinding.eyesClosed = true; },
        [](Character& who) { who.startCharge(true); },
        strike,
        [](Character& who) { who.dieOnNextHit = true; },
        [](Character& who) { who.transformed = true; },
        [](Character& who) { who.away.swallowed = true; },
        [&](Character& who) {  // lets go of it in death
            who.race = 2;
            // Changes the skill that all cases share. As the last entry it doesn't touch the
            // others.
            skill->skillTemplate->templateId = 14;
            who.startCharge(true);
            who.charge.specialTimeLeft = 500;
        },
    };
    const CharacterPtr other = addOther(7, 420);
    for (std::size_t i = 0; i < std::size(states); ++i) {
        for (const CharacterPtr& who : {other, me}) {
            SCOPED_TRACE(std::to_string(i) + (who == me ? " me" : " other"));
            place(*who, 420, CharStatus::Stand);
            states[i](*who);
            if (who == me)
                me->die(3, floorY);  // past the edge, where the own one can't go
            else
                other->scheduleDeath(0, 0);
            // 150 steps give a charge or pose time to end; by then the body must lie and the input
            // be free.
            step(150);
            EXPECT_EQ(who->status, CharStatus::DeadLying);
            EXPECT_FALSE(who->posing.skillPose);
            EXPECT_FALSE(client.players->isInputLocked());
            who->reviveFull();
            step(30);
            EXPECT_FALSE(who->isDown());
            // A loss of just 1 shows that a leftover dieOnNextHit or hold doesn't turn the next
            // blow into a death or swallow it.
            who->takeDamage(1, 0, false, true);
            EXPECT_EQ(who->hp, 999);
        }
    }
}

TEST_F(CharacterFightTest, TheDeadStayDownWhereTheyArePut) {
    const CharacterPtr other = addOther(7, 420);
    const std::function<void(Character&)> moves[] = {
        [](Character& who) { who.scheduleTeleport(300, floorY, 1); },
        [](Character& who) { who.pendingTeleport = {.ticks = 0, .x = 300, .y = floorY}; },
        [](Character& who) { who.enqueueMove(300, floorY, 0); },
        [](Character& who) { who.jumpTo(300, floorY); },
    };
    for (const CharacterPtr& who : {me, other}) {
        for (const auto& move : moves) {
            // The jump is tried for the player alone.
            if (who == other && &move == &moves[3]) continue;
            // With 0 steps the order reaches a body still in the air, with 50 one that already
            // lies. Both have to end lying at 300.
            for (const int fallenFor : {0, 50}) {
                place(*who, 420, CharStatus::Stand);
                who->die(420, floorY - 20);
                step(fallenFor);
                move(*who);
                step(50);
                EXPECT_EQ(std::tuple(who->status, who->x, who->y),
                          std::tuple(CharStatus::DeadLying, 300, floorY))
                    << (who == me) << &move - moves << fallenFor;
            }
        }
    }
    // With the lock lifted only death itself can keep the player from walking to 500.
    me->moveLocked = false;  // a new shape that was under way
    me->setOut(500, floorY);
    step(5);
    EXPECT_EQ(std::pair(me->status, me->x), std::pair(CharStatus::DeadLying, 300));
}

TEST_F(CharacterFightTest, ToldHpContainTheHitsOnTheirWay) {
    const CharacterPtr other = addOther(7, 500);
    for (const CharacterPtr& who : {me, other}) {
        place(*who, 420, CharStatus::Stand);
        // Three blows of 90 and a flying one of 60 make 330, and 1000 - 330 is the 670 told next.
        // The told number already contains all four, so it must not sink further when they land.
        for (int i = 0; i < 3; ++i) {
            const MonsterPtr monster = addMonster(430);
            monster->hitDamage = 90;
            monster->attackCharacter(who);
        }
        client.drawableEffects->spawnFlyingEffect(900, floorY, who->expectBlow({.hp = 60}), who, 0);
        who->takeToldHp(670);
        EXPECT_EQ(who->hp, 670);
        for (const MonsterPtr& monster : client.scene->monsters)
            for (int i = 0; i < 60; ++i) monster->update();
        client.drawableEffects->updateAll();
        // Enough rounds for the effect to fly its way to the end, so the last check isn't made too
        // early.
        for (int i = 0; i < 700; ++i) client.drawableEffects->updateAll();
        EXPECT_EQ(who->hp, 670);
    }
}

TEST_F(CharacterFightTest, EachThrownBlowLandsWithItsOwnDart) {
    const auto flying = std::make_shared<DartKind>();
    flying->stepsPerFrame = 1;
    flying->speed = 1024;
    client.gameData->dartKinds.entries = {flying};
    const auto pose = client.gameData->skillAnimations.get(50);
    const CharacterPtr near = addOther(7, me->x + 60), far = addOther(8, me->x + 200);
    // A loss of 0 makes a throw without an expected blow, which is a miss: the dart flies but
    // takes nothing.
    const auto throwAt = [&](const CharacterPtr& thrower, int loss) {
        thrower->focusChar = me;
        if (loss != 0) thrower->thrownBlow = me->expectBlow({.hp = loss});
        thrower->dart = std::make_shared<Dart>(client, thrower, 0, pose, thrower->x, thrower->y);
    };
    const auto land = [&](const CharacterPtr& thrower) {
        for (int i = 0; i < 500 && thrower->dart; ++i) {
            // The local copy keeps the dart alive while its own method runs, as landing can take
            // it from the thrower. The limit of 500 ends the loop if it doesn't land.
            const std::shared_ptr<Dart> dart = thrower->dart;
            dart->updateDart();
        }
        return me->hp;
    };
    throwAt(far, 50);
    throwAt(near, 200);
    // The near dart was thrown second and lands first with its own 200, leaving 800; the far one
    // then takes its 50. Blows taken in the order of throwing would give 950 here.
    EXPECT_EQ(land(near), 800);
    EXPECT_EQ(land(far), 750);
    throwAt(near, 0);
    EXPECT_EQ(land(near), 750) << "a throw that misses";
    throwAt(far, 100);
    // 750 - 100 is the told 650, so the dart on its way has nothing left to take.
    me->takeToldHp(650);
    EXPECT_EQ(land(far), 650);
}

TEST_F(CharacterFightTest, ABlowLandsAlsoWithoutItsPicture) {
    const MonsterPtr monster = addMonster(430);
    monster->hitDamage = 90;
    monster->attackCharacter(me);
    client.drawableEffects->spawnFlyingEffect(900, floorY, me->expectBlow({.hp = 60}), me, 0);
    const CharacterPtr thrower = addOther(7, 500);
    thrower->thrownBlow = me->expectBlow({.hp = 5});
    // All three blows are expected but none has landed, so the hp are still full.
    step();
    EXPECT_EQ(me->hp, 1000);
    // Each loss now falls when its carrier is lost: 60 with the effects, 5 with the thrower's
    // links, 5 with a pose that throws nothing. That leads from 1000 over 940 and 935 to 930.
    client.drawableEffects->clearAll();  // a menu opens
    step();
    EXPECT_EQ(me->hp, 940);
    thrower->releaseLinks();
    step();
    EXPECT_EQ(me->hp, 935);
    thrower->thrownBlow = me->expectBlow({.hp = 5});
    thrower->startSkillPose(client.gameData->skillAnimations.get(50), 0);  // has no dart
    step(6);
    EXPECT_EQ(me->hp, 930);
    // The monster's blow has waited since the start and falls by itself once it has taken too
    // long, which brings 930 to 840.
    step(150);  // somebody holds the monster
    EXPECT_EQ(me->hp, 840);
    monster->attackCharacter(me);
    // A new attack replaces the old one, whose 90 must fall at once instead of being forgotten.
    monster->attackMonster(addMonster(500));  // a companion that is called away
    step();
    EXPECT_EQ(me->hp, 750);
    monster->attackCharacter(me);
    // Leaving the map settles the open blow before the hp are looked at: 750 - 90 = 660.
    me->leaveMap();
    EXPECT_EQ(me->hp, 660);
}

TEST_F(CharacterFightTest, AStrikeThatTheServerDoesntConfirmIsOver) {
    me->focusMonster = addMonster(420);
    useSkill();
    me->skillLocked = true;  // as by a leap onto the target
    // The move is held back while the lock lasts. It isn't told after 50 steps but once after 150,
    // so the lock gives way without an answer.
    me->x += 100;
    step(50);
    EXPECT_EQ(sent.count(Cmd::playerMove), 0);
    step(100);
    EXPECT_EQ(sent.count(Cmd::playerMove), 1);
}

TEST_F(CharacterFightTest, APoseRunsOutWhileItsPlayerIsBlind) {
    me->focusMonster = addMonster(420);
    useSkill();
    step();
    // The blindness comes after the first step, before the stroke has gone out. The pose still has
    // to run to its end, but without the request to attack.
    me->blinding.eyesClosed = true;
    me->blinding.eyesClosedTime = 0;
    me->blinding.eyesClosedTickTime = client.now();
    step(10);
    EXPECT_FALSE(me->isPosing());
    step(200);
    EXPECT_FALSE(me->blinding.eyesClosed);
    EXPECT_EQ(sent.count(Cmd::playerAttackMonster), 0);
}

TEST_F(CharacterFightTest, ChargesAndTransformationsEnd) {
    me->transformed = true;
    // 501 steps are a little over ten seconds; the transformation ends by itself and gives up the
    // move lock with it.
    step(501);
    EXPECT_FALSE(me->transformed);
    EXPECT_FALSE(me->moveLocked);

    me->race = 0;
    me->startCharge(true);
    EXPECT_TRUE(me->charge.beamHold);
    EXPECT_TRUE(me->moveLocked);
    step(502);
    EXPECT_FALSE(me->charge.beamHold);
    EXPECT_FALSE(me->moveLocked);
}

TEST_F(CharacterFightTest, ABeamThatDoesntFlyLeavesThePlayerFree) {
    skill->skillTemplate->templateId = 10;
    // The beam is kept back by the hold in the first round and not in the second. In both the
    // charge has to end within 100 steps and leave neither a busy player nor a locked one.
    for (const bool isRefused : {true, false}) {
        me->focusMonster = addMonster(420);
        me->holds.by[40] = isRefused;
        me->startCharge(false);
        me->charge.specialTimeLeft = 500;
        EXPECT_TRUE(client.players->isPlayerBusy());
        step(100);
        EXPECT_FALSE(client.players->isPlayerBusy()) << isRefused;
        EXPECT_FALSE(me->charge.chargeBeamOn) << isRefused;
        EXPECT_FALSE(me->moveLocked) << isRefused;
    }
}

TEST_F(CharacterFightTest, ABigSkillRunsThroughItsPhases) {
    const CharacterPtr other = addOther(7, 420);
    other->startBigSkill(0, true, 3, 0, -1, 100, 0, 0);
    // The first phase lifts the body, here by 3 in one step.
    step();
    EXPECT_EQ(other->frame, 23);
    EXPECT_EQ(other->y, floorY - 3);
    other->startBigSkillPhase(1, 0, nullptr, 100, 0, 0, {}, 0, 0);
    step();
    EXPECT_EQ(other->frame, 31);
    // The limits of 100 make a phase that doesn't end fail the checks below instead of hanging the
    // test.
    for (int i = 0; i < 100 && other->bigSkill.on; ++i) step();
    EXPECT_FALSE(other->bigSkill.on);
    EXPECT_EQ(other->frame, 12);
    for (int i = 0; i < 100 && other->status == CharStatus::Fall; ++i) step();
    EXPECT_EQ(other->y, floorY);
}

TEST_F(CharacterFightTest, TheNearestIsFocused) {
    // Empties all four kinds of focus, because one already set would be kept, and sets the step
    // counter to a fixed value so that each try runs under the same conditions.
    const auto autoFocus = [&] {
        me->focusNpc = nullptr;
        me->focusMonster = nullptr;
        me->focusChar = nullptr;
        me->focusItem = nullptr;
        client.stepClock->stepCounter = 1;
        me->stepAutoFocus();
    };
    const MonsterPtr near = addMonster(440), dead = addMonster(405);
    dead->state = MonsterState::Gone;
    const NpcPtr npc = addNpc(360);
    // Seen from 400 the person at 360 and the monster at 440 are both 40 away, and the monster
    // wins. At 361 the person is 39 away and is taken. The one at 405 is nearer than both but
    // gone.
    autoFocus();
    EXPECT_EQ(me->focusMonster, near);
    EXPECT_FALSE(me->focusNpc);
    npc->x = 361;
    autoFocus();
    EXPECT_EQ(me->focusNpc, npc);
    EXPECT_FALSE(me->focusMonster);
    npc->hidden = true;
    autoFocus();
    EXPECT_EQ(me->focusMonster, near);

    npc->hidden = false;
    for (const bool isShown : {false, true}) {  // the server hides people by their status
        npc->status = isShown ? CharStatus::Stand : CharStatus::Invisible;
        autoFocus();
        me->focusNpc = npc;
        // The focus is set by hand here, so this shows that an invisible person also loses a focus
        // he already has.
        me->stepAutoFocus();
        EXPECT_EQ(me->focusNpc == npc, isShown);
    }
    npc->x = 1000;
    const MonsterPtr companion = addMonster(410);
    // The own companion is known by attackMonster and stands nearest at 410, so only its role can
    // rule it out.
    companion->isPet = true;
    me->attackMonster = companion;
    autoFocus();
    EXPECT_EQ(me->focusMonster, near) << "the own companion is no target";
    companion->x = 1000;

    client.scene->mapItems = {ItemMap::lying(client, 0, 1, 0, me->x, floorY, 0)};
    const ItemMapPtr rubbish = client.scene->mapItems.back();
    rubbish->itemTemplate = std::make_shared<ItemTemplate>();
    autoFocus();
    EXPECT_EQ(me->focusItem, rubbish);
    client.players->leaveLying(*rubbish);
    autoFocus();
    EXPECT_EQ(me->focusMonster, near) << "not what he has thrown away";
    me->focusNearestItem();
    EXPECT_EQ(me->focusItem, rubbish) << "unless he wants it";
    // Leaving the map also takes away the mark of what was thrown away; otherwise a new item with
    // the same number would be passed over.
    rubbish->leaveMap();
    client.scene->mapItems = {rubbish};  // another one with its number
    autoFocus();
    EXPECT_EQ(me->focusItem, rubbish);
    client.scene->mapItems.clear();

    me->setFocus(near);
    near->x = 790;  // out of reach, but chosen by hand and in view
    client.stepClock->stepCounter = 1;
    me->stepAutoFocus();
    EXPECT_EQ(me->focusMonster, near);
    // A focus chosen by hand holds at 790 and is lost at 2000, so the range that keeps it is wider
    // than the one that finds a target but still has an end.
    near->x = 2000;
    me->stepAutoFocus();
    EXPECT_FALSE(me->focusMonster);
}

TEST_F(CharacterFightTest, TheFocusGoesRound) {
    const MonsterPtr monster = addMonster(300);
    const CharacterPtr other = addOther(7, 200), neverFocused = addOther(-114, 210);
    const NpcPtr npc = addNpc(500);
    std::vector<const void*> order;
    for (int i = 0; i < 4; ++i) {
        me->cycleFocus();
        // The three focus pointers have different types, and the casts to a plain address give the
        // expression one type and the list something to compare.
        order.push_back(me->focusChar      ? static_cast<const void*>(me->focusChar.get())
                        : me->focusMonster ? static_cast<const void*>(me->focusMonster.get())
                                           : static_cast<const void*>(me->focusNpc.get()));
    }
    // The round goes by position, 200, 300, 500, and then starts again. The character with number
    // -114 at 210 is left out.
    EXPECT_EQ(order, (std::vector<const void*>{other.get(), monster.get(), npc.get(), other.get()}));
    client.scene->characters.clear();
    client.scene->monsters.clear();
    client.scene->npcs.clear();
    me->cycleFocus();
    EXPECT_FALSE(me->focusChar);
    EXPECT_FALSE(client.players->focusLocked);
}

TEST_F(CharacterFightTest, OneEffectOfAKindStaysOnACharacter) {
    const auto add = [&](int effectId) {
        const auto effect = std::make_shared<EffectAnimation>(client, effectId, 0, 0, 0, 1, -1);
        me->addCharEffect(effect);
        return effect;
    };
    add(3);
    // The second effect 3 takes the first one's place in meaning but not in order: the old one
    // goes and the new one is added at the end, after 4.
    const auto other = add(4), again = add(3);
    EXPECT_EQ(me->charEffects, (std::vector{other, again}));
    // No effect 9 is there, so nothing is removed; -1 as the first argument clears the whole list.
    me->removeCharEffect(0, 9);
    EXPECT_EQ(me->findCharEffect(3), again);
    me->removeCharEffect(-1, 0);
    EXPECT_TRUE(me->charEffects.empty());
}

TEST_F(CharacterFightTest, PeopleOfTheMapDontDie) {
    auto kind = std::make_shared<NpcTemplate>();
    kind->id = 51;
    client.gameData->npcTemplates.entries.assign(52, kind);
    const NpcPtr npc = addNpc(500, 51);
    npc->setNpcCountdown(0, 1);
    // 120 times 20 ms are 2.4 seconds for a countdown of one. It must stop at 0 and leave the
    // person standing.
    for (int i = 0; i < 120; ++i) {
        host.clock->advanceMs(20);
        npc->update();
    }
    EXPECT_EQ(npc->status, 1);
    EXPECT_EQ(npc->countdownSeconds, 0);

    client.map->mapId = 51;
    // All places of the table and the person share this one template, so the new number holds for
    // him at once.
    kind->id = 6;
    npc->frame = 0;
    std::vector<int> frames;
    for (int i = 0; i < 3; ++i) {
        npc->update();
        frames.push_back(npc->frame);
    }
    EXPECT_EQ(frames, (std::vector{1, 0, 1}));
    EXPECT_EQ(npc->dir, -1);
}

TEST_F(CharacterFightTest, TheBeanTreeIsAskedAndHarvested) {
    const auto tree = std::make_shared<NpcWithButton>(client, 4, 1, 500, floorY, 4, 0);
    tree->beanCapacity = 5;
    const auto grow = [&](int steps) {
        for (int i = 0; i < steps; ++i) tree->update();
    };
    grow(19);
    EXPECT_EQ(sent.count(Cmd::magicTree), 0);
    // After 80 updates there is still one request, because the tree doesn't ask again while an
    // answer is awaited. Once the message has come, 20 more updates bring the second.
    grow(61);
    EXPECT_EQ(sent.count(Cmd::magicTree), 1) << "the answer is on its way";
    client.awaited->onMessage(Message(Cmd::magicTree));
    grow(20);
    EXPECT_EQ(sent.count(Cmd::magicTree), 2);
    tree->beanCount = 5;
    // Two places for five beans: the harvest must not read beyond the shorter lists.
    tree->beanX = tree->beanY = {1, 2};  // fewer places than beans
    // The message finds the tree through the scene.
    client.scene->beanTree = tree;
    receive(client, Cmd::magicTree, [](ByteWriter& out) {
        constexpr int harvest = 2, beansLeft = 1, secondsToTheNext = 300;
        out.writeByte(harvest);
        out.writeShort(beansLeft);
        out.writeInt(secondsToTheNext);
    });
    EXPECT_EQ(tree->secondsLeft, 300);
    grow(4);
    EXPECT_EQ(tree->beanCount, 1);
    EXPECT_FALSE(tree->harvesting);
}

TEST_F(CharacterFightTest, TheBossStrikesThoseWhoAreThere) {
    const auto boss = std::make_shared<BossCharacter>(client);
    place(*boss, 300, CharStatus::Stand);
    const CharacterPtr victim = addOther(7, 500);
    victim->pkType = 4;
    // Plays until the action ends or the limit is reached, and checks in each step that the frame
    // exists in the strip the action is drawn from. A failed ASSERT leaves only this lambda, so
    // the checks after the call still run.
    const auto play = [&](int most) {
        for (int i = 0; i < most && boss->bossAction != -1; ++i) {
            ++client.stepClock->stepCounter;
            boss->update();
            if (boss->bossAction == -1) return;
            const Players& shared = *client.players;
            const FrameImagePtr& seen = boss->bossAction > 1 ? shared.bossFramesB : shared.bossFramesA;
            ASSERT_LT(boss->bossFrame, std::ssize(seen->frames)) << "nobody sees action " << boss->bossAction;
        }
    };
    // The first target is null and its 5 is dropped; the victim loses the 100 in the second place.
    boss->startBossAction(0, 420, floorY, {nullptr, victim}, {5, 100});
    play(100);
    EXPECT_EQ(boss->bossAction, -1);
    EXPECT_EQ(victim->hp, 900);
    // The victim is named twice and loses 100 for each, from 900 to 700.
    boss->startBossAction(1, 420, floorY, {nullptr, victim, victim}, {5, 100, 100});
    play(200);
    EXPECT_EQ(boss->bossAction, -1);
    EXPECT_EQ(victim->hp, 700);
    EXPECT_EQ(boss->x, victim->x);

    boss->startGrab(7);
    for (int i = 0; i < 40 && !victim->swallowed(); ++i) {
        // The grab is carried by an effect, so effects and boss are stepped in turn.
        client.effectAnimations->updateEffects();
        boss->update();
    }
    EXPECT_TRUE(victim->swallowed());
    // Once the victim is free, a later update of the boss must not swallow it again. A grab at
    // number 99, which nobody here has, must simply pass.
    victim->away.swallowed = false;  // the server lets it go
    boss->update();
    EXPECT_FALSE(victim->swallowed());
    boss->startGrab(99);
    boss->update();

    // The boss dies with this blow of 100 still open. It falls all the same, which makes 700 into
    // 600.
    boss->startBossAction(0, 3000, floorY, {victim}, {100});  // so far off that it ends in hovering
    play(100);
    boss->scheduleDeath(300, floorY);
    step();
    boss->update();
    EXPECT_TRUE(boss->isDown());
    step();
    EXPECT_EQ(victim->hp, 600) << "what the dead have struck, lands";
}

TEST_F(CharacterFightTest, ABurstPostIsGone) {
    constexpr int post = 50;
    const auto kind = std::make_shared<NpcTemplate>();
    kind->id = post;
    client.gameData->npcTemplates.entries.assign(post + 1, kind);
    const NpcPtr npc = addNpc(me->x, post);
    npc->frameImages = {1};
    client.players->sequenceOn = true;
    for (int i = 0; i < 150; ++i) npc->update();
    // The burst changes the shared template, so a person made later from the same number is
    // invisible as well.
    EXPECT_EQ(kind->id, npcNumber::beanTree);
    for (const NpcPtr& one : {npc, addNpc(me->x, post)}) EXPECT_EQ(one->status, CharStatus::Invisible);
}

}  // namespace
