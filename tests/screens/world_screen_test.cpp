/*
 * Drives the world screen through its update, tap, key, paint and command methods and looks at
 * what comes of it: fields of the player, the camera and the client's other parts, or the requests
 * recorded in sent. Some tests call a single method, step runs a whole update without painting,
 * and host.step and host.tap go through the app. People, monsters and things are put straight into
 * client.scene, with feet as the height of the ground. Input has to come in order: a press, an
 * update that sees it, the release, and an update that sees that. Where waiting matters, the test
 * moves host.clock itself.
 */
#include "screens/world/world_screen.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "automation/mass_kill_settings.h"
#include "automation/mod_action_listener.h"
#include "automation/travel_controller.h"
#include "base/byte_writer.h"
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/front/login_form_screen.h"
#include "session/logout.h"
#include "session/map_change.h"
#include "tests/support/painted_boxes.h"
#include "tests/support/started_world.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/question_pair.h"
#include "ui/text_field.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "ui/world_actions.h"
#include "world/data/game_data_records.h"
#include "world/data/item.h"
#include "world/data/task_record.h"
#include "world/map/aircraft_animation.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/chat_hint_box.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/point_rect.h"
#include "world/scene.h"
#include "world/skills/skill.h"
#include "world/skills/skill_effect.h"
#include "world/skills/skill_effect_list.h"

namespace {

using Numbers = std::vector<int>;

class WorldTest : public StartedWorld {
protected:
    // One update of the world. The counter goes first, so that the update sees a new step number;
    // host.clock isn't moved by it.
    void step() {
        ++client.stepClock->stepCounter;
        world.update();
    }
    // Sets the key as held without any key event. No event releases it either, so later calls in
    // the same test still find it down.
    void hold(int key) { client.controls->keysHeld[static_cast<std::size_t>(key)] = true; }
    // The monster has life left and stands, so a tap can find it; objectAt passes over one that is
    // dying.
    MonsterPtr addMonster(int x, int y) {
        const auto monster = std::make_shared<Monster>(client);
        monster->x = x;
        monster->y = y;
        monster->width = monster->height = 20;
        monster->hp = 10;
        monster->state = MonsterState::Stand;
        client.scene->monsters.push_back(monster);
        return monster;
    }
    // He has no template yet. Tests that wait for openUiMenu give him one before they let the
    // player talk to him.
    NpcPtr addNpc(int x, int y) {
        client.scene->npcs.push_back(std::make_shared<NpcCharacter>(client, -1, 0, x, y, 0, 0));
        return client.scene->npcs.back();
    }
};

TEST_F(WorldTest, TheCameraEasesToItsTargetAndStaysInTheMap) {
    Numbers moves;
    client.scene->camera.x = 400;
    client.scene->camera.targetX = 500;
    client.scene->camera.targetY = client.scene->camera.y;
    for (int i = 0; i < 19; ++i) {
        const int before = client.scene->camera.x;
        world.updateCamera();
        moves.push_back(client.scene->camera.x - before);
    }
    // The steps are a quarter of the way that is left, with the remainder carried on: 100 gives
    // 25, 75 gives 18 and leaves 3 quarters, 57 and those 3 give 15. Without the remainder the
    // view would stop for good 3 pixels before its target; with it, the last pixel comes after
    // three calls that move nothing.
    EXPECT_EQ(moves, (Numbers{25, 18, 15, 10, 8, 6, 5, 3, 2, 2, 2, 1, 1, 0, 1, 0, 0, 0, 1}));

    client.scene->camera.targetX = client.scene->camera.targetY = 9000;
    for (int i = 0; i < 9; ++i) world.updateCamera();
    // The view ends one tile before the end of the map, to the right as well as below, however far
    // away the target lies.
    EXPECT_EQ(client.scene->camera.x, (width - 1) * 24 - client.display->screenWidth);
    EXPECT_EQ(client.scene->camera.y, (height - 1) * 24 - client.display->screenHeight);
}

TEST_F(WorldTest, AViewDraggedToTheEdgeSlowsDown) {
    client.scene->camera.x = 40;
    client.controls->onPointerPressed(200, 150);
    world.updateDragPan();
    Numbers places;
    for (int x = 230; x <= 320; x += 30) {
        client.controls->onPointerDragged(x, 150);
        world.updateDragPan();
        places.push_back(client.scene->camera.x);
    }
    // The finger goes 30 pixels further each time, but the view follows by 7, 4, 3 and 2 only, as
    // it comes near the edge.
    EXPECT_EQ(places, (Numbers{33, 29, 26, 24}));
    EXPECT_FALSE(player.isOwnSingleton);
    client.controls->onPointerReleased(320, 150);
    world.updateDragPan();
    EXPECT_FALSE(client.controls->pointerReleased()) << "a drag is no tap";

    const int place = client.scene->camera.x;
    // The press, a slide of 12 pixels and the release all happen before a single update. The view
    // must stay, and yet the release is used up, so nothing later takes it for a tap.
    client.controls->onPointerPressed(200, 150);
    client.controls->onPointerDragged(212, 150);
    client.controls->onPointerReleased(212, 150);
    world.updateDragPan();
    EXPECT_EQ(client.scene->camera.x, place);
    EXPECT_FALSE(client.controls->pointerReleased()) << "nor is a slide that is too short to drag";
}

TEST_F(WorldTest, TheBarShowsALossByAndByAndAGainAtOnce) {
    Numbers shown;
    client.players->bars.shownHp = 100;
    player.hp = 20;
    for (int i = 0; i < 9; ++i) {
        world.update();
        shown.push_back(static_cast<int>(client.players->bars.shownHp));
    }
    // Half of the difference goes in each update, cut to a whole number but at least 1: 80 gives
    // 40, then 20, 10, 5, 2, 1, 1 and 1. Without that least step the bar would stay at 21, since
    // half of 1 is 0.
    EXPECT_EQ(shown, (Numbers{60, 40, 30, 25, 23, 22, 21, 20, 20}));
    player.hp = 90;
    world.update();
    EXPECT_EQ(client.players->bars.shownHp, 90);
}

TEST_F(WorldTest, ALuckyNumberRollsToItsDigits) {
    // One digit begins at 10, which is no digit to be read, and has to end at 0; the other goes
    // from 3 to 7.
    world.spin.digits = {{.target = 0, .shown = 10, .delay = 1}, {.target = 7, .shown = 3, .delay = 1}};
    world.spin.life = 100;
    world.spin.result = "07";
    world.spin.secondStart = client.now();
    int steps = 0;
    for (; world.spin.life > 0 && steps < 2000; ++steps) {
        // The clock and the steps must go on together, as the rolling is timed by seconds and the
        // reading by steps. At 20 ms a step, 21 seconds are 1050 steps; with the 100 for reading
        // that makes 1150, below the limit of 1200.
        host.clock->advanceMs(20);
        step();
    }
    EXPECT_LT(steps, 1200) << "21 seconds, and 100 steps in which the number is read";
    EXPECT_EQ(world.spin.digits[0].shown, 0);
    EXPECT_EQ(world.spin.digits[1].shown, 7);
    EXPECT_EQ(world.spin.seconds, 0) << "the next one has all its time";
}

TEST_F(WorldTest, ATapFindsWhatLiesNearest) {
    const MonsterPtr near = addMonster(500, 300), far = addMonster(530, 300),
                     companion = addMonster(300, 300);
    const NpcPtr npc = addNpc(540, 300), other = addNpc(420, 300);
    companion->isPet = true;
    player.attackMonster = companion;
    const struct {
        int x;
        FocusablePtr found;
    } taps[] = {{501, near}, {520, far}, {539, npc}, {431, other}, {300, nullptr}, {900, nullptr}};
    // A tap at 520 is 10 from the far monster and 20 from the near one and from the npc. At 539
    // the npc is 1 away and the monster 9. At 300 it lies right on the companion, who isn't to be
    // found.
    for (const auto& tap : taps) EXPECT_EQ(world.objectAt(tap.x, 290), tap.found) << tap.x;
    // The dying monster is only 1 pixel from the tap, but the answer is the living one 29 pixels
    // away.
    near->state = MonsterState::Dying;
    EXPECT_EQ(world.objectAt(501, 290), far);

    const auto customer = std::make_shared<Character>(client), passerby = std::make_shared<Character>(client);
    client.scene->characters = {customer, passerby};
    // The tap at 419 hits the customer exactly and is 1 pixel off the npc, who wins nevertheless.
    // At 455 the npc is 35 pixels away and no longer stands in the way.
    customer->x = 419;
    passerby->x = 455;
    customer->y = passerby->y = 300;
    EXPECT_EQ(world.objectAt(419, 290), other) << "a merchant is found in a crowd";
    EXPECT_EQ(world.objectAt(455, 290), passerby) << "who is beside him can be meant, too";
}

TEST_F(WorldTest, ATapSendsThePlayerWhereHeCanGo) {
    const struct {
        bool canFly;
        int x, y, toX, toY;
    } taps[] = {{true, 700, 100, 700, 100},         // into the air
                {false, 700, 100, 700, feet},       // onto the ground below it
                {true, 700, feet + 10, 700, feet},  // the ground's top
                {true, 30, 200, 0, 200},            // an edge is an exit
                {true, width * 24 - 20, 200, width * 24, 200}};
    for (const auto& tap : taps) {
        // This flag decides whether a place in the air can be a target. The step is emptied each
        // time, so that a target left from the row before can't pass for a new one.
        player.pastIntroTasks = tap.canFly;
        player.walk.moveStep = nullptr;
        world.moveToPoint(tap.x, tap.y);
        ASSERT_TRUE(player.walk.moveStep);
        EXPECT_EQ(player.walk.moveStep->x, tap.toX);
        EXPECT_EQ(player.walk.moveStep->y, tap.toY);
    }
}

TEST_F(WorldTest, ADoubleTapOnSomebodyFarOffEndsInATalk) {
    const NpcPtr npc = addNpc(player.x + 150, feet);
    addNpc(player.x + 250, feet);
    // With this camera the pointer at 250 lies on player.x + 150, where the first npc stands. When
    // the view has moved on by 100, the same pointer lies on the second one at player.x + 250. The
    // second tap must still count for the first npc.
    client.scene->camera.x = player.x - 100;
    client.scene->camera.y = feet - 200;
    const auto tap = [&] {
        client.controls->onPointerPressed(250, 195);
        world.updateDragPan();
        client.controls->onPointerReleased(250, 195);
        for (int i = 0; i < 2; ++i) world.updateWorldTap();
    };
    tap();
    EXPECT_EQ(player.focusNpc, npc);
    EXPECT_FALSE(player.walk.arrivalCommand) << "one tap only leads there";
    host.clock->advanceMs(500);     // a slow hand
    client.scene->camera.x += 100;  // the view goes with him, and shows somebody else under the pointer
    tap();
    EXPECT_TRUE(player.walk.arrivalCommand);
    EXPECT_EQ(player.focusNpc, npc);
}

TEST_F(WorldTest, AQuickTapOnAnotherThingIsNoDoubleTap) {
    const MonsterPtr first = addMonster(player.x + 100, feet), second = addMonster(player.x - 100, feet);
    // Pointer 300 is the first monster here and pointer 100 the second. The clock isn't moved
    // between the taps, so only the different target keeps them from being a double tap.
    client.scene->camera.x = player.x - 200;
    client.scene->camera.y = feet - 200;
    const auto tap = [&](int x) {
        client.controls->onPointerPressed(x, 195);
        world.updateDragPan();
        client.controls->onPointerReleased(x, 195);
        for (int i = 0; i < 2; ++i) world.updateWorldTap();
    };
    tap(300);
    EXPECT_EQ(player.focusMonster, first);
    tap(100);
    EXPECT_EQ(player.focusMonster, second);
    EXPECT_TRUE(player.walk.moveStep);
}

TEST_F(WorldTest, AWalkEndsAtWhomItWasFor) {
    const auto fruit = std::make_shared<ItemMap>(client);
    fruit->itemTemplate = std::make_shared<ItemTemplate>();
    fruit->x = player.x + 150;
    fruit->y = feet;
    const NpcPtr npc = addNpc(player.x + 160, feet);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    // Puts the player where the fruit lies, 10 pixels from the npc, and carries out what the walk
    // was for. A failed ASSERT_TRUE leaves only this lambda, not the test.
    const auto arrive = [&] {
        ASSERT_TRUE(player.walk.arrivalCommand);
        player.x = fruit->x;
        player.performArrivalCommand();
    };
    player.setFocus(fruit);
    world.focusAndFire(fruit);
    player.setFocus(npc);  // somebody else has picked the fruit up
    // The npc has the focus now and is near enough to talk to. Nothing may be opened, because the
    // command belongs to the fruit and not to whatever is in focus on arrival.
    arrive();
    EXPECT_EQ(sent.count(Cmd::openUiMenu), 0);
    // Away from both again, so that the npc needs a walk of his own with its own command.
    player.x = 600;
    world.focusAndFire(npc);
    arrive();
    EXPECT_EQ(sent.count(Cmd::openUiMenu), 1);
}

TEST_F(WorldTest, WhoIsHeldCanStillTalk) {
    const NpcPtr npc = addNpc(player.x + 30, feet);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    player.setFocus(npc);
    for (const int skill : {holdSkill::lockOn, holdSkill::freezing, holdSkill::sleeping, holdSkill::dazing}) {
        // Each round starts afresh: one hold alone, no cooldown, no hint and no recorded request.
        // A hint left over from the last talk would hold back the next one. The npc is 30 pixels
        // away, so no walk comes into it.
        player.holds = {};
        player.holds.by[static_cast<std::size_t>(skill)] = true;
        world.assistCooldown = 0;
        client.topHint->clearTopHint();
        sent.messages.clear();
        world.doFire(false);
        EXPECT_EQ(sent.count(Cmd::openUiMenu), 1) << skill;
    }
}

TEST_F(WorldTest, WhatAWalkWasForWaitsForTheServerToo) {
    const NpcPtr npc = addNpc(player.x + 160, feet);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    player.setFocus(npc);
    world.focusAndFire(npc);
    ASSERT_TRUE(player.walk.moveStep);
    // He is set down at his goal, so the hint alone can delay the talk. While it is shown the walk
    // keeps its step and its command, and the next call after it has gone carries them out and
    // drops the step.
    player.x = player.walk.moveStep->x;
    client.topHint->showDefaultTopHint();
    player.walkToMoveStep();
    EXPECT_EQ(sent.count(Cmd::openUiMenu), 0);
    client.topHint->clearTopHint();
    player.walkToMoveStep();
    EXPECT_EQ(sent.count(Cmd::openUiMenu), 1);
    EXPECT_FALSE(player.walk.moveStep);
}

TEST_F(WorldTest, AShortKeyDuringABlowIsForItsEndAndTheChatOpensAtOnce) {
    // A short press: the key is down for one update and already up in the next.
    const auto press = [&](int key) {
        client.controls->onKeyPressed(key);
        world.updateKey();
        client.controls->onKeyReleased(key);
        world.updateKey();
    };
    player.posing.skillPose = std::make_shared<SkillAnimation>();
    // The key comes and goes while the pose lasts. It must be remembered, since the menu opens in
    // the first update after the pose, when the key is no longer down.
    press('x');
    EXPECT_FALSE(client.menu->showing);
    player.posing.skillPose = nullptr;
    world.updateKey();
    EXPECT_TRUE(client.menu->showing);
    client.menu->showing = false;
    player.posing.skillPose = std::make_shared<SkillAnimation>();
    // The chat can't wait like the menu: a letter typed right after it would be taken for a key of
    // the world instead of going into the field.
    press('r');
    EXPECT_TRUE(client.textPrompt->showing);
    client.textFieldShared->typeText("x");
    EXPECT_EQ(client.textPrompt->field.text, "x") << "what follows at once is its line";
    player.posing.skillPose = nullptr;
}

TEST_F(WorldTest, WhatIsPressedWhileTheServerIsAwaitedIsNotForLater) {
    client.players->mapLoading = false;
    const NpcPtr npc = addNpc(player.x + 30, feet);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    player.setFocus(npc);
    client.topHint->showStickyHint("Xin chờ");
    // Both the tap and the key would do something without the hint: one sends him walking, the
    // other talks to the npc in focus. Five steps after the hint is gone, neither may have been
    // made up for.
    host.tap(420, 150);
    host.key(platform::Key::enter);
    client.topHint->forget();
    host.step(5);
    EXPECT_FALSE(player.walk.moveStep);
    EXPECT_EQ(sent.count(Cmd::openUiMenu), 0);
}

TEST_F(WorldTest, SpeechTakesTheTapsOnlyWhereItIsSeen) {
    constexpr int fightingMap = 112;
    client.players->mapLoading = false;
    client.noticeSecond->addSpeech("Mua không?", std::make_shared<Character>(client), false);
    host.step(60);
    const NoticeController& speech = *client.noticeSecond;
    // A point inside the box. Its place is relative to where the speech is shown, so both parts
    // have to be added; the 60 steps before give the speech time to appear.
    const int x = speech.shownX + speech.box.boxX + 20, y = speech.shownY + speech.box.boxY + 10;
    EXPECT_TRUE(world.isSpeechAt(x, y));
    client.map->mapId = fightingMap;
    player.pkType = PkType::everyone;
    EXPECT_FALSE(world.isSpeechAt(x, y)) << "a tap there sends the player on";
}

TEST_F(WorldTest, KeysTurnRunAndJump) {
    // Left stays held to the end of the test, and up from the moment it is set, so what changes
    // below comes from repeated updates and not from new presses.
    hold(keyState::left);
    world.updateKey();
    EXPECT_EQ(player.dir, -1);
    EXPECT_EQ(player.status, CharStatus::Stand) << "the first press only turns him round";
    world.updateKey();
    EXPECT_EQ(player.status, CharStatus::Run);
    EXPECT_EQ(player.vx, -player.speed);

    hold(keyState::up);
    player.holds.lockedOn = true;
    world.updateKey();
    EXPECT_FALSE(player.holds.lockedOn) << "whoever leaves lets go";
    EXPECT_EQ(player.status, CharStatus::Jump);
    EXPECT_EQ(player.vx, -player.speed) << "the jump keeps the run's speed";
    int rises = 0;
    for (int i = 0; i < 12; ++i) {
        // The speed is emptied before each update, so that -7 can only come from a new push. Up
        // goes on lifting him for 8 of these 12 updates and then no more, however long it is held.
        player.vy = 0;
        world.updateKey();
        rises += player.vy == -7;
    }
    EXPECT_EQ(rises, 8);

    // A held up key turns a fall into flight, even with no KI left.
    player.status = CharStatus::Fall;
    player.mp = 0;
    player.vy = 9;
    player.stateTicks = 5;
    world.updateKey();
    EXPECT_EQ(player.status, CharStatus::Fly);
}

TEST_F(WorldTest, ALeapEndsOnTheFloorAndNeverInTheGround) {
    constexpr int floorRow = 17;
    player.x = 60;
    EXPECT_TRUE(client.modActions->onHotKey('a'));
    // From 60 the leap to the left ends at 36, one and a half tiles from the edge, and that is the
    // place that is sent.
    EXPECT_EQ(player.lastSentX, 36) << "others would see him leap out of the picture";
    auto& flags = client.map->tileFlags;
    // Rows from groundRow to 16 become air, and row 17 is the new floor. Tiles are stored row by
    // row, so a row begins at its number times width. The player hangs 8 pixels above the floor,
    // and the leap down must end on its top, not below.
    std::fill(flags.begin() + groundRow * width, flags.begin() + floorRow * width, 0);
    player.y = floorRow * MapBackground::tileSize - 8;
    EXPECT_TRUE(client.modActions->onHotKey('s'));
    EXPECT_EQ(player.y, floorRow * MapBackground::tileSize);
    const int x = player.x, wall = (x + 100) / MapBackground::tileSize;
    // A wall 100 pixels to the right, in the row just above the floor. The leap isn't shortened
    // before it; he stays where he is.
    flags.at(static_cast<std::size_t>((floorRow - 1) * width + wall)) = TileFlag::Ground;
    EXPECT_TRUE(client.modActions->onHotKey('d'));
    EXPECT_EQ(player.x, x);
}

TEST_F(WorldTest, CommandsAskTheServer) {
    const auto partner = std::make_shared<Character>(client);
    partner->charId = 77;
    client.scene->characters.push_back(partner);
    player.focusChar = partner;
    // Numbers of four bytes are written with the highest byte first, so 77 ends in 77 after three
    // zeros. Without a param the id is -1, four times 255, although the partner is in focus: the
    // focus doesn't stand in for it. The payload is what follows the command code.
    const struct {
        int action;
        CommandParam param;
        int command;
        Numbers payload;
    } rows[] = {
        {worldAction::acceptPractice, partner, Cmd::pvpInvite, {1, 4, 0, 0, 0, 77}},
        {worldAction::acceptPractice, {}, Cmd::pvpInvite, {1, 4, 255, 255, 255, 255}},
        {worldAction::offerDuel, partner, Cmd::pvpInvite, {0, 3, 0, 0, 0, 77}},
        {worldAction::offerTrade, partner, Cmd::trade, {0, 0, 0, 0, 77}},
        {worldAction::answerNo,
         std::make_shared<QuestionPair>(QuestionPair{5, 6}),
         Cmd::clanInvite,
         {2, 0, 0, 0, 5, 0, 0, 0, 6}},
        {worldAction::fuseDisciple, {}, Cmd::petStatus, {5}},
    };
    for (const auto& row : rows) {
        world.perform(row.action, row.param);
        ASSERT_FALSE(sent.messages.empty());
        EXPECT_EQ(sent.messages.back()->command, row.command);
        const auto payload = sent.messages.back()->getData();
        EXPECT_EQ(Numbers(payload.begin(), payload.end()), row.payload) << row.action;
    }
}

TEST_F(WorldTest, TheMenuOverAPlayerIsForNobodyElse) {
    player.charId = 1;
    player.task = std::make_shared<TaskRecord>();
    player.task->taskId = 2;
    // The commands are built anew for each person, and the first is carried out. The id after the
    // leading byte shows for whom it was made; commands kept from the first round would still send
    // 77.
    for (const int id : {77, 78}) {
        player.focusChar = std::make_shared<Character>(client);
        player.focusChar->charId = id;
        player.focusChar->x = player.x, player.focusChar->y = player.y;
        world.buildPlayerCommands();
        ASSERT_EQ(client.panel->commandList.size(), 2U);
        client.panel->commandList[0]->perform();
        ByteReader request(sent.lastPayload());
        request.readByte();
        EXPECT_EQ(request.readInt(), id);
    }
    client.topHint->clearTopHint();  // he has been befriended
    // Three things must come together for the menu to open at the key: a pending command, a person
    // who was chosen, and no fight with him just before. Here the first two are given and only the
    // fight stands against it.
    player.pendingCommand = std::make_shared<Command>(client, "Menu", worldAction::openPlayerMenu);
    client.players->focusLocked = true;
    player.autoFocusDelay = 1;  // they have fought
    world.doFire(true);
    EXPECT_FALSE(client.panel->isShown);
    // The focus is emptied first, so that setFocus meets somebody new and not the person it
    // already has.
    const CharacterPtr person = std::exchange(player.focusChar, nullptr);
    player.setFocus(person);                     // anew
    for (const bool isChosen : {false, true}) {  // else he is only the nearest one
        client.players->focusLocked = isChosen;
        world.doFire(true);
        EXPECT_EQ(client.panel->isShown, isChosen) << "the key opens it, too";
    }
}

TEST_F(WorldTest, NothingOfACharacterOutlivesHisLogout) {
    // What could be left over is spread over several owners: the world, the sky, the effects, the
    // players and the panel. Each gets something here that the logout has to clear.
    world.mapEntryPlayer = client.players->getMyCharacter();
    world.skills.keySkills[0] = std::make_shared<Skill>();
    world.clanNotice = client.sky->tickerDark = true;
    client.skillEffects->addServerEffect(1, -1, 0, 0, 0, SkillEffectDepth::screen, 0, -1, {});
    client.players->getSecondCharacter()->hpMax = 500;
    client.panel->commandList = {std::make_shared<Command>(client, "Kết bạn", worldAction::addFriend)};
    client.logout->resetToLoginScreen(*client.loginScreen);
    EXPECT_EQ(client.players->getSecondCharacter()->hpMax, 0);
    EXPECT_TRUE(client.skillEffects->screenLayer.effects.empty());
    EXPECT_FALSE(world.mapEntryPlayer) << "he would go on walking, unseen";
    EXPECT_FALSE(world.skills.keySkills[0]);
    EXPECT_TRUE(client.panel->commandList.empty()) << "the next player's menus would name his friends";
    EXPECT_FALSE(world.clanNotice || client.sky->tickerDark);
}

TEST_F(WorldTest, TheServerHearsOfEachArrivalAndOfNoReturnFromTheCards) {
    // Both ways begin with a frozen camera, so the number of requests depends on the way taken and
    // not on the state before it.
    client.scene->camera.frozen = true;
    world.switchToMe();
    EXPECT_EQ(sent.count(Cmd::finishLoadMap), 0);
    client.scene->camera.frozen = true;
    client.mapChange->resetWorldForNewMap(arrival::plain);
    EXPECT_EQ(sent.count(Cmd::finishLoadMap), 1);
}

TEST_F(WorldTest, ANoticeIsStillBesideThePlayerOnTheNextMap) {
    client.scene->camera.x = 900;
    player.x = 1300;
    client.noticeMain->addChatHint("Máy chủ sắp bảo trì");
    player.x = 60;
    client.mapChange->resetWorldForNewMap(arrival::plain);
    // The camera has to be set for the new map before the notice is placed. With the old camera at
    // 900 the notice would be at 60 - 900 = -840, out of sight.
    EXPECT_EQ(client.noticeMain->shownX, player.x - client.scene->camera.x);
    EXPECT_GE(client.noticeMain->shownX, 0);
}

TEST_F(WorldTest, ASkillStandsInOneSlot) {
    auto skill = std::make_shared<Skill>();
    skill->skillTemplate = std::make_shared<SkillTemplate>();
    player.skills = {skill};
    world.skills.keySkills[2] = skill;
    const auto put = [&](int slot) {
        client.guard("", [&] { world.perform(worldAction::putIntoKeySlot, SkillSlotChoice{skill, slot}); });
    };
    skill->skillTemplate->templateId = 4;
    put(5);
    // All ten slots are sent, one byte for each, with 255 for an empty one. The 4 stands at index
    // 5 alone, because putting the skill there has taken it out of slot 2.
    EXPECT_EQ(sent.messages.back()->getData(), (Bytes{255, 255, 255, 255, 255, 4, 255, 255, 255, 255}));
    EXPECT_FALSE(world.skills.keySkills[2]);
    EXPECT_EQ(world.skills.keySkills[5], skill);
    put(10);
    EXPECT_EQ(world.skills.keySkills[5], skill) << "there is no such slot";
    // The copy shares its template with the old skill. The choice still holds the old one, so the
    // slot must be filled with the skill the player has now under the same template id.
    const auto nextLevel = std::make_shared<Skill>(*skill);
    player.skills = {nextLevel};
    put(1);
    EXPECT_EQ(world.skills.keySkills[1], nextLevel) << "reached while the menu was open";
}

TEST_F(WorldTest, ANumberKeyTakesTheSkillOfItsSlot) {
    for (std::size_t slot = 0; slot < world.skills.keySkills.size(); ++slot) {
        world.skills.keySkills[slot] = std::make_shared<Skill>();
        world.skills.keySkills[slot]->skillTemplate = std::make_shared<SkillTemplate>();
        world.skills.keySkills[slot]->skillTemplate->templateId = 50 + static_cast<int>(slot);
    }
    // Keys 1 to 9 stand for slots 0 to 8, and 0 for the last, slot 9. The release lets the next
    // key count as a new press.
    for (const char key : std::string("1290")) {
        client.controls->onKeyPressed(key);
        world.updateKey();
        client.controls->onKeyReleased(key);
        EXPECT_EQ(player.selectedSkill,
                  world.skills.keySkills[key == '0' ? 9 : static_cast<std::size_t>(key - '1')])
            << key;
    }
}

TEST_F(WorldTest, WhatIsTypedIsChatUnlessItWasAskedFor) {
    client.texts->setLanguage(0);
    // Blanks at both ends are cut off and capitals become small before the line is sent.
    world.submit(" Chào Bạn ", "");
    ASSERT_EQ(sent.count(Cmd::charChat), 1);
    EXPECT_EQ(sent.lastPayload().readUTF(), "chào bạn");
    // The title alone tells what the typed text is an answer to. An empty answer leaves the
    // question open, so the 9 that follows is still a speed and not a line of chat.
    client.textPrompt->title = "Nhập tốc độ chạy";
    world.submit("", "");
    EXPECT_EQ(client.textPrompt->title, "Nhập tốc độ chạy");
    world.submit("9", "");
    EXPECT_EQ(player.speed, 9);
    EXPECT_EQ(sent.count(Cmd::charChat), 1);
}

TEST_F(WorldTest, WhatIsTypedAfterAPromptWasGivenUpIsChat) {
    constexpr int askForBeanPercent = 42;
    client.texts->setLanguage(0);
    TextPrompt& prompt = *client.textPrompt;
    client.modActions->perform(askForBeanPercent, {});
    ASSERT_TRUE(prompt.showing);
    // The question is given up without an answer. The chat then uses the same prompt, so a
    // question that was still remembered would take the 35 for its percentage and nothing would be
    // said.
    prompt.rightCommand->perform();
    client.controls->lastTypedKey = 'r';
    world.updateKey();
    ASSERT_TRUE(prompt.showing);
    host.clock->advanceMs(2000);
    prompt.field.setText("35");
    prompt.okCommand->perform();
    ASSERT_EQ(sent.count(Cmd::charChat), 1);
    EXPECT_EQ(sent.lastPayload().readUTF(), "35");
}

TEST_F(WorldTest, ABrokenZoneListLeavesTheOldOne) {
    ByteWriter list;
    // The number of zones comes first, then five bytes for each. The fifth is 0 for the first zone
    // and 1 for the second, after which two names follow, each with a number. The cut list ends
    // just where those names should begin.
    for (const int value : {2, 0, 1, 5, 15, 0, 1, 0, 7, 15, 1}) list.writeByte(value);
    const Bytes cut = list.toByteArray();
    list.writeUTF("Sen");
    list.writeInt(1);
    list.writeUTF("Mai");
    list.writeInt(2);
    ByteReader whole(list.toByteArray());
    world.readZoneList(whole);
    ASSERT_EQ(world.zones.size(), 2U);
    EXPECT_EQ(world.zones[1].topNameB, "Mai");
    ByteReader broken(cut);
    world.readZoneList(broken);
    // The new list may take the place of the old one only once it has been read to its end.
    EXPECT_EQ(world.zones.size(), 2U);
}

TEST_F(WorldTest, ASummonFlashesAndThenAppears) {
    client.sky->beginSummon(false);
    // The summon is still pending before the 51st step and over after it. Sending it off takes as
    // many steps, and darkSky changes only with these two.
    for (int frame = 1; frame <= 51; ++frame) {
        EXPECT_TRUE(client.sky->summon.pending);
        step();  // it need not be painted
    }
    EXPECT_FALSE(client.sky->summon.pending);
    EXPECT_EQ(client.sky->summon.frame, 0);
    EXPECT_TRUE(client.sky->darkSky);
    client.sky->beginDismiss();
    for (int frame = 1; frame <= 51; ++frame) step();
    EXPECT_FALSE(client.sky->darkSky);

    // The flash must end by itself without being painted, or the player would stay busy.
    client.sky->startWhiteFlash(600, 300);
    for (int steps = 0; steps < 100; ++steps) step();
    EXPECT_FALSE(client.players->isPlayerBusy());
}

TEST_F(WorldTest, TheBuiltInFightTakesASkillThatIsReadyAlsoUnseen) {
    const auto skill = std::make_shared<Skill>();
    skill->skillTemplate = std::make_shared<SkillTemplate>();
    skill->skillTemplate->kind = 1;
    skill->cooldownMs = 500;
    skill->notReady = true;  // no picture of it has been painted since
    skill->lastUseTime = client.now();
    world.skills.keySkills[0] = skill;
    client.players->autoFight.allowed = true;
    player.focusMonster = addMonster(player.x + 50, feet);
    world.autoFightStep();
    EXPECT_NE(player.selectedSkill, skill);
    // Exactly the cooldown has passed, and that is enough. notReady is still set, so the fight has
    // to reckon with lastUseTime rather than with the flag.
    host.clock->advanceMs(500);
    world.autoFightStep();
    EXPECT_EQ(player.selectedSkill, skill);

    // With no monster in focus the fight would look for the next one, but a dead player mustn't be
    // moved for it.
    player.focusMonster = nullptr;
    player.hp = 0;  // he has fallen on his way out of the last map
    const int x = player.x;
    world.autoFightStep();
    EXPECT_EQ(player.x, x);
}

TEST_F(WorldTest, TheBuiltInFightLeadsNobodyBackWhoGoesElsewhere) {
    player.selectedSkill = std::make_shared<Skill>();
    player.selectedSkill->skillTemplate = std::make_shared<SkillTemplate>();
    player.selectedSkill->skillTemplate->kind = 1;
    const MonsterPtr monster = addMonster(player.x + 300, feet);
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"to the edge of the map", [&] { world.moveToPoint(10, feet); }},
        {"on a journey", [&] { client.travel->travelTo(5); }},
    };
    for (const auto& [name, leave] : ways) {
        // Focus, fight and repeated fire are set again for each way, since the way before has
        // ended them. The monster is 300 pixels off, so anything left on during the 40 steps would
        // draw him back to it.
        player.focusMonster = monster;
        client.players->autoFight = {.allowed = true, .on = true};
        client.players->repeatFire();
        leave();
        for (int i = 0; i < 40; ++i) step();
        EXPECT_FALSE(client.players->autoFight.on || client.players->repeatedFire.isOn) << name;
    }
}

TEST_F(WorldTest, ASkillMayTakeAllTheKiThatIsLeft) {
    player.selectedSkill = std::make_shared<Skill>();
    player.selectedSkill->skillTemplate = std::make_shared<SkillTemplate>();
    player.selectedSkill->kiCost = 40;
    // The cost is 40: with 39 he can't, with exactly 40 he can and has nothing left.
    for (const int ki : {39, 40, 41}) {
        player.mp = ki;
        EXPECT_EQ(world.checkSkillUsable(), ki >= 40) << ki;
    }
}

TEST_F(WorldTest, OnlyTheFreeStepBackToStrikeAndOnlyTheLivingEat) {
    player.selectedSkill = std::make_shared<Skill>();
    player.selectedSkill->skillTemplate = std::make_shared<SkillTemplate>();
    player.selectedSkill->level = 1;
    player.selectedSkill->rangeX = player.selectedSkill->rangeY = 50;
    player.focusMonster = addMonster(player.x + 5, feet);
    // At 5 pixels from the monster he is too close and steps back before he strikes. Whoever is
    // held stays in place, and this is tried first, while nothing has moved him yet.
    for (const bool isHeld : {true, false}) {
        const int x = player.x;
        player.holds.by[40] = isHeld;
        world.actOnFocus();
        EXPECT_EQ(player.x == x, isHeld);
    }
    player.x = 40;
    player.focusMonster->x = 45;
    world.actOnFocus();
    EXPECT_EQ(player.x, 36) << "others would see him jump out of the picture and back";
    const auto exit = std::make_shared<MapWaypoint>(client);
    // The step back would end at 36, right on the border of this exit, and so he must do without
    // it.
    exit->x2 = 36, exit->y2 = 2 * feet;
    client.map->waypoints = {exit};
    player.x = 40;
    world.actOnFocus();
    EXPECT_EQ(player.x, 40) << "he fights, and doesn't leave";

    const auto bean = std::make_shared<ItemTemplate>();
    bean->type = itemType::bean;
    player.bag = {std::make_shared<Item>()};
    player.bag[0]->itemTemplate = bean;
    // Being dazed doesn't keep him from eating; only having no life does. Ten seconds go by before
    // each try, so both have waited equally long.
    player.holds.by[holdSkill::dazing] = true;
    for (const int hp : {0, 10}) {
        player.hp = hp;
        host.clock->advanceMs(10000);
        world.eatBean();
        EXPECT_EQ(sent.count(Cmd::useItemQuestion), hp == 0 ? 0 : 1);
    }
}

TEST_F(WorldTest, APressThatWaitsForAPoseIsOnePress) {
    player.selectedSkill = std::make_shared<Skill>();
    player.selectedSkill->skillTemplate = std::make_shared<SkillTemplate>();
    player.focusMonster = addMonster(player.x + 50, feet);
    // A reference to the flag itself, so the test and updateAutoFire read and write the same one.
    bool& fire = client.controls->keysPressed[keyState::fire];
    host.clock->advanceMs(5000);
    fire = true;
    // The flag stays set over four updates, as it does when a press has to wait. Counting each
    // update as a press would start the repeating here. Only after an update without it does the
    // next one count as the second press.
    for (int i = 0; i < 4; ++i) world.updateAutoFire();
    EXPECT_FALSE(client.players->repeatedFire.isOn);
    fire = false;
    world.updateAutoFire();
    fire = true;
    world.updateAutoFire();
    EXPECT_TRUE(client.players->repeatedFire.isOn) << "the second press repeats";
    // One more press ends the repeating, and the updates that still see it mustn't start it again.
    fire = true;
    for (int i = 0; i < 4; ++i) world.updateAutoFire();
    EXPECT_FALSE(client.players->repeatedFire.isOn);
}

TEST_F(WorldTest, WhatIsTypedElsewherePicksNothingUp) {
    client.scene->mapItems.push_back(ItemMap::lying(client, 0, 1, 0, player.x + 20, feet, 0));
    client.scene->mapItems.back()->itemTemplate = std::make_shared<ItemTemplate>();
    // Picking up by itself is switched off, so that a request can only come from the key.
    client.massKill->autoPick = false;
    // The requests are counted from the start of the test, so the case in which something is
    // picked up has to come last.
    const auto typeQ = [&] {
        client.controls->keysPressed[keyState::q] = true;
        step();
        return sent.count(Cmd::groundItemPickedByMe) > 0;
    };
    GamePanel& panel = *client.panel;
    panel.textPrompt = std::make_shared<TextPrompt>(client);
    panel.textPrompt->showing = true;
    EXPECT_FALSE(typeQ());
    panel.textPrompt->showing = false;
    client.monsterCaptcha->monster = std::make_shared<Monster>(client);
    EXPECT_FALSE(typeQ());
    client.monsterCaptcha->monster = nullptr;
    EXPECT_TRUE(typeQ());
}

TEST_F(WorldTest, WhatIsSaidAtTheEdgeOfTheScreenIsShownAsAWholeOrNotAtAll) {
    const int screenWidth = client.display->screenWidth, middle = screenWidth / 2;
    const CharacterPtr speaker = addNpc(0, player.y);
    speaker->sayChat("Gió đẹp quá!", chatLine::atOnce);
    const auto bubble = speaker->chatBubble;
    const auto paintedWith = [&](const decltype(bubble)& shown) {
        speaker->chatBubble = shown;
        return paintedBoxes(*client.surface, [&](DrawSurface& g) { world.paint(g); });
    };
    // Paints the same scene without and with the bubble and takes the boxes that are new as the
    // bubble's. The result is the distance from the leftmost to the rightmost of them.
    const auto widthAt = [&](int x) {
        speaker->x = client.scene->camera.x + x;
        const std::vector<PaintedBox> silent = paintedWith(nullptr);
        float left = static_cast<float>(screenWidth), right = 0;
        for (const PaintedBox& box : paintedWith(bubble)) {
            const auto isSame = [&](const PaintedBox& other) {
                return other.left == box.left && other.top == box.top && other.right == box.right;
            };
            if (std::ranges::any_of(silent, isSame)) continue;
            left = std::min(left, box.left), right = std::max(right, box.right);
        }
        // When no box is new, left is still the screen's width and right is 0; the negative
        // difference then counts as 0.
        return std::max(0, static_cast<int>(right - left));
    };
    const int whole = widthAt(middle);
    EXPECT_GT(whole, 50);
    // Up to 5 pixels beyond either edge the bubble keeps its whole width, so it has to be moved
    // inwards rather than cut off. At 40 pixels beyond, nothing of it is painted.
    for (const int x : {-5, 5, screenWidth - 5, screenWidth + 5}) EXPECT_EQ(widthAt(x), whole) << x;
    for (const int x : {-40, screenWidth + 40}) EXPECT_EQ(widthAt(x), 0) << x;
}

TEST_F(WorldTest, TapsOnEmptySkillPlacesReachTheWorldAndDragsGoOnOverFullOnes) {
    const int x = world.skillBar.x + world.skillBar.slotX[0] + 20, y = world.skillBar.slotY[0] + 20;
    const auto release = [&](int atX, int atY) {
        client.controls->onPointerReleased(atX, atY);
        for (int i = 0; i < 2; ++i) world.updateKey();
    };
    client.display->isTouch = client.display->wideScreen = true;
    // The slot is empty, so the bar mustn't keep the tap, and the player sets off.
    client.controls->onPointerPressed(x, y);
    world.updateKey();
    release(x, y);
    EXPECT_TRUE(player.walk.moveStep);

    player.walk.moveStep = nullptr;
    const auto skill = world.skills.keySkills[0] = std::make_shared<Skill>();
    // Now the slot is full, but the press begins beside it and is dragged over it in four moves.
    // The view goes on moving, and letting go over the slot is neither a walk nor a tap.
    client.controls->onPointerPressed(x + 200, y - 100);
    for (const int left : {150, 100, 50, 0}) {
        world.updateKey();
        client.controls->onPointerDragged(x + left, y);
    }
    world.updateKey();
    EXPECT_TRUE(world.pan.moving);
    release(x, y);
    EXPECT_FALSE(player.walk.moveStep || client.scene->tap.time != 0);
}

}  // namespace
