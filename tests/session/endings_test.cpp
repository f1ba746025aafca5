/*
 * Checks that nothing begun on one map or in one login disturbs the next. A fixture logs in by
 * replaying the messages of a practice server, brings the player into some state by messages or
 * directly, and then changes the map, drops the line or logs out. Most tests ask afterwards
 * whether he is visible and walks when an arrow key is pressed. Time passes only in steps of 20 ms
 * on a clock moved by hand, so waits and limits are counted in steps, 50 to the second. The later
 * tests use this to measure how long the client bears a silent server.
 */
#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "automation/auto_kill_pick.h"
#include "automation/mod_hud.h"
#include "automation/mod_settings.h"
#include "base/frame_tasks.h"
#include "base/game_sound.h"
#include "base/sound_func.h"
#include "gfx/text_table.h"
#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "platform/fixed_step_loop.h"
#include "practice/server/place_messages.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "screens/buy_quantity_dialog.h"
#include "screens/card_top_up_screen.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/radar_screen.h"
#include "screens/travel_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/map_change.h"
#include "session/server_link.h"
#include "session/waiting.h"
#include "tests/support/headless_client.h"
#include "tests/support/practice_road.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "ui/world_actions.h"
#include "world/effects/effect_animation.h"
#include "world/effects/timed_effect.h"
#include "world/map/aircraft_animation.h"
#include "world/map/backdrop.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect.h"
#include "world/skills/skill_effect_list.h"
#include "world/skills/skill_object.h"
#include "world/skills/skill_registry.h"

namespace {

// Leads the data message that brings the tiles of a map.
constexpr int askForTiles = 10;

/// A client in the first map, which leaves it and its login in the middle of things.
class Endings : public testing::Test {
public:
    Endings() {
        client.texts->fillTexts();
        logIn();
    }

    // The data messages are replayed only for the first login. Once the world has been shown, the
    // client keeps that data, and later logins need just the rest of the road.
    void logIn() {
        for (const WireFrame& frame : road())
            if (!client.world->worldShownOnce || frame.command != Cmd::dataMessage)
                receive(client, frame.command, frame.payload);
    }
    // The last message of the road is the entry into a map, and its first byte is the map's
    // number. The copy matters, since all tests share the recorded road.
    void changeMap(int mapId = 0) {
        Bytes payload = road().back().payload;
        payload[0] = static_cast<std::int8_t>(mapId);
        receive(client, Cmd::mapEnter, payload);
    }
    // Sends width, height and then one byte per cell, so a width of 30 takes 600 cells. The
    // message does not name its map; the client has to know which one it belongs to.
    void sendTiles(int width) {
        constexpr int height = 20;
        receive(client, Cmd::dataMessage, [&](ByteWriter& out) {
            practice::writeBytes(out, {askForTiles, width, height});
            for (int cell = 0; cell < width * height; ++cell) out.writeByte(255);
        });
    }
    // Has the server send the player off: 1 and 3 take him in a ship, 2 lets him vanish without
    // one.
    void sendAway(int vehicle) {
        receive(client, Cmd::vehicle, [&](ByteWriter& out) {
            out.writeInt(player().charId);
            out.writeByte(vehicle);
        });
    }
    // Throws the ball at the player's own place with himself as its only target, so it takes hold
    // of him for the given time.
    void throwBall(int durationMs) {
        constexpr int ball = 26, character = 1;
        const auto target = std::make_shared<SkillObject>(client);
        target->targetKind = character;
        target->targetId = player().charId;
        client.skillEffects->addServerEffect(ball, 0, 0, player().x, player().y, SkillEffectDepth::front, 0,
                                             durationMs, {target});
    }
    // The clock moves first, so that whatever is due after these 20 ms runs in the same step.
    void step(int steps = 1) {  ///< as the game takes them when nobody looks on
        for (; steps > 0; --steps) {
            host.clock->advanceMs(20);
            host.machine.steps->takeDueSteps();
            client.main->fixedStep();
        }
    }
    // Asks before the first step and once more after the last, so a condition met by the last step
    // still counts. The usual 1000 steps are 20 seconds of play.
    template <class Condition>
    bool stepUntil(Condition isSo, int mostSteps = 1000) {
        for (; mostSteps > 0 && !isSo(); --mostSteps) step();
        return isSo();
    }
    Character& player() { return *client.players->getMyCharacter(); }

    /// The player stands in the world, is seen, and goes where the arrow key leads.
    std::string whatStopsThePlayer() {
        // Returns an empty text when nothing stops him, else the first obstacle in this order:
        // another screen, not being seen, not walking. Tests compare the text, so a failure tells
        // the reason.
        constexpr int enough = 30;
        if (client.dialogs->currentScreen != client.world.get()) return "another screen";
        // An open talk is ended first, because it is the player's to close and would otherwise
        // pass for something left behind.
        if (const InfoPopupPtr talk = client.infoPopups->front())
            client.infoPopups->end(*talk);  // he has read it
        const Character& me = player();
        step(2);
        // He may still be falling or landing. If he does not stand after 60 steps the check goes
        // on regardless, and the walk below decides.
        stepUntil([&] { return me.status == CharStatus::Stand; }, 60);
        if (me.vanished() || me.swallowed() || me.inTransport() || me.hidden || me.paintAtEffectPos())
            return "nobody sees him";
        // More than 30 pixels to the right within 100 steps count as walking. The key is released
        // in either case, so that no later step finds it held.
        const int from = me.x;
        client.controls->onKeyPressed(gameKey::right);
        const bool walks = stepUntil([&] { return me.x > from + enough; }, 100);
        client.controls->onKeyReleased(gameKey::right);
        return walks ? "" : "he stands still";
    }

    // The practice server is asked once and its messages kept for all tests, as building the road
    // anew for each login would give the same frames.
    static const std::vector<WireFrame>& road() {
        static const std::vector<WireFrame> frames = [] {
            const practice::Server server({.resources = RESOURCE_FOLDER});
            return messagesToTheWorld(server);
        }();
        return frames;
    }

    // The client is started from the host and the request recorder is looked up from the client,
    // so these three must stay in this order.
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
};

// The beginnings are plain function pointers. They can capture nothing and reach the game through
// the fixture they are handed.
struct UnderWay {
    const char* what;
    void (*begin)(Endings& at);
};

// The client has no tiles for this map, so entering it starts a wait that ends with sendTiles or
// with the client's patience.
constexpr int unknownMap = 99;

// Each entry begins one state and leaves it unfinished. Where a state needs time to set in, the
// entry steps until it has, since leaving too early would test nothing.
const UnderWay thingsUnderWay[] = {
    {"nothing", [](Endings&) {}},
    {"in a vehicle",
     [](Endings& at) {
         at.sendAway(1);
         EXPECT_TRUE(at.stepUntil([&] { return at.player().inTransport(); }));
     }},
    {"vanished", [](Endings& at) { at.sendAway(2); }},
    {"swallowed", [](Endings& at) { at.player().away.swallowed = true; }},
    {"locked on", [](Endings& at) { at.player().holds.by[32] = true; }},
    {"frozen", [](Endings& at) { at.player().holds.by[40] = at.player().holds.by[41] = true; }},
    {"asleep", [](Endings& at) { at.player().holds.by[42] = true; }},
    {"blinded",
     [](Endings& at) {
         at.player().blinding.eyesClosed = true;
         at.player().blinding.eyesClosedTime = 60;
         at.client.sky->blindFlash = true;
     }},
    {"fused", [](Endings& at) { at.player().startBindState(4); }},
    {"in a flight",
     [](Endings& at) {
         at.player().y -= 100;
         at.player().startFlyFromJump();
     }},
    {"held by an energy ball",
     [](Endings& at) {
         // The ball lasts 32 seconds and the wait at most 20, so it still has hold of him when the
         // test leaves.
         at.throwBall(32000);
         EXPECT_TRUE(at.stepUntil([&] { return at.player().paintAtEffectPos(); }));
     }},
    {"in an energy ball",
     [](Endings& at) {
         // The same ball, but left at the stage in which the player can no longer be seen.
         at.throwBall(32000);
         EXPECT_TRUE(at.stepUntil([&] { return at.player().vanished(); }));
     }},
    {"during a summon", [](Endings& at) { at.client.sky->beginSummon(true); }},
    {"in a talk",
     [](Endings& at) { at.client.infoPopups->showPagedText("Chào con", 1000, at.client.scene->npcs.at(0)); }},
    {"with a prompt open",
     [](Endings& at) { at.client.textPrompt->open(at.client.world.get(), "số lượng"); }},
    {"with a menu open", [](Endings& at) { at.client.world->openGameMenu(); }},
    {"in a trade",
     [](Endings& at) {
         at.client.panel->openKind(PanelKind::trade);
         at.client.panel->show();
         at.client.panelShared->makeSecondPanel().show();
     }},
    {"on a journey", [](Endings& at) { at.client.travelScreen->open(30, 0); }},
    {"at the wheel", [](Endings& at) { at.client.luckyWheelScreen->switchToMe(); }},
    {"looking at his cards", [](Endings& at) { at.client.radarScreen->switchToMe(); }},
    {"with tiles awaited", [](Endings& at) { at.changeMap(unknownMap); }},
    {"in a vehicle, with tiles awaited",
     [](Endings& at) {
         // The order counts: the wait for tiles comes first, so he is sent away from a map that is
         // not there yet.
         at.changeMap(unknownMap);
         at.sendAway(2);
     }},
    {"charging", [](Endings& at) { at.player().startCharge(true); }},
    {"with a beam in flight",
     [](Endings& at) { at.player().charge.chargeOn = at.player().charge.chargeBeamOn = true; }},
    {"transforming", [](Endings& at) { at.player().transformed = true; }},
    {"waiting for a killing hit", [](Endings& at) { at.player().dieOnNextHit = true; }},
    {"sent back from an exit",
     [](Endings& at) {
         // The exit has been asked for, and then he is thrown back 50 pixels sideways and 200 up,
         // so he is still in the air when the test leaves.
         at.client.players->nextMap.await();
         at.player().jumpTo(at.player().x + 50, at.player().y - 200);
     }},
    {"leaping", [](Endings& at) { at.player().pendingTeleport = {.ticks = 0, .x = 900, .y = 40}; }},
    {"placed by the server", [](Endings& at) { at.player().scheduleTeleport(900, 40, 1); }},
    {"rising", [](Endings& at) { at.player().risingUp = true; }},
};

}  // namespace

TEST_F(Endings, WhateverIsUnderWayEndsWithTheMapAndWithTheLogin) {
    struct WayOut {
        const char* name;
        void (*leave)(Endings& at);
    };
    const WayOut waysOut[] = {
        {"the next map", [](Endings& at) { at.changeMap(); }},
        {"a map that fails",
         [](Endings& at) {
             // Cut to 60 bytes, the message ends before the map is fully read. The complete one
             // after it must find nothing half done.
             Bytes payload = road().back().payload;
             payload.resize(60);
             receive(at.client, Cmd::mapEnter, payload);
             at.changeMap();
         }},
        {"a logout",
         [](Endings& at) {
             at.client.loginScreen->logout();
             at.logIn();
         }},
        {"a lost connection",
         [](Endings& at) {
             at.client.serverLink->onConnectionLost();
             // The loss is acted on in the steps that follow, and the dialog that reports it has
             // to be closed before the next login.
             at.step(2);
             at.client.dialogs->closeDialog();
             at.logIn();
         }},
        {"the server's word",
         [](Endings& at) {
             receive(at.client, Cmd::backToStartMenu);
             EXPECT_EQ(at.client.dialogs->currentScreen, at.client.startMenuScreen.get());
             at.logIn();
         }},
        {"the server's registration",
         [](Endings& at) {
             receive(at.client, Cmd::openRegistration, Bytes{0});
             EXPECT_EQ(at.client.dialogs->currentScreen, at.client.registerScreen.get());
             at.logIn();
         }},
    };
    // Each thing ends once with the next map and once with one of the five other ways, taken in
    // turn: the first thing meets the failing map, the second the logout, and the sixth the
    // failing map again.
    std::size_t next = 0;
    const auto leaveInTheMiddleOf = [&](const UnderWay& thing, const WayOut& way) {
        SCOPED_TRACE(std::string(thing.what) + ", then " + way.name);
        thing.begin(*this);
        step(2);
        way.leave(*this);
        // A failed ASSERT leaves just this lambda, so the remaining pairs are still tried. That
        // works because the lambda returns nothing.
        ASSERT_EQ(whatStopsThePlayer(), "");
        ASSERT_FALSE(client.panel->isShown || client.panel2 || client.sky->isSummonViewHeld());
    };
    for (const UnderWay& thing : thingsUnderWay) {
        leaveInTheMiddleOf(thing, waysOut[0]);
        leaveInTheMiddleOf(thing, waysOut[1 + next++ % (std::size(waysOut) - 1)]);
    }
}

TEST_F(Endings, NothingOfOneLoginIsLeftForTheNext) {
    // The two functions belong together: one leaves a mark on the running login, and the other
    // finds out whether it is still there.
    struct Trace {
        const char* what;
        void (*leave)(ClientInstance& game);
        bool (*isLeft)(const ClientInstance& game);
    };
    // The last trace leaves nothing by itself. Its setting is on after a login, so it relies on
    // the login at the end of each round to switch it on again.
    const Trace traces[] = {
        {"the sound of rain", [](ClientInstance& game) { game.sound->playMusic1(); },
         [](const ClientInstance& game) { return game.app.soundPlayer->isBackgroundPlaying(); }},
        {"hints that the next character has not seen",
         [](ClientInstance& game) { game.players->taskHints.hintTask3Seen = true; },
         [](const ClientInstance& game) { return game.players->taskHints.hintTask3Seen; }},
        {"the leave to delete the account",
         [](ClientInstance& game) {
             receive(game, Cmd::deleteAccountEntry, [](ByteWriter& out) { out.writeByte(1); });
         },
         [](const ClientInstance& game) { return game.settingsActions->deleteAccountAllowed; }},
        {"a text that runs through the view",
         [](ClientInstance& game) { game.modHud->queueTickerText("Máy chủ sắp bảo trì"); },
         [](const ClientInstance& game) { return game.modHud->tickerRunning; }},
        {"what the last clan has said",
         [](ClientInstance& game) {
             game.clanMessages->addEntry(std::make_shared<PanelListEntry>(game), -1, false);
         },
         [](const ClientInstance& game) { return !game.clanMessages->entryList.empty(); }},
        {"a backdrop of the last map's variant, in which the lowest picture stands in for all",
         [](ClientInstance& game) { game.map->bgVariant = 3; },
         [](const ClientInstance& game) {
             // The variant shows itself only in what gets loaded, so the probe loads the entrance
             // backdrop first. Equal first and last layers mean that the old variant was still in
             // force.
             game.backdrop->loadEntranceBackground();
             const auto& layers = game.backdrop->layerImages;
             return layers.front() == layers.back();
         }},
        {"what somebody has said to him",
         [](ClientInstance& game) {
             game.noticeSecond->addSpeech("Chào", std::make_shared<Character>(game), false);
         },
         [](const ClientInstance& game) { return game.noticeSecond->box.current != nullptr; }},
        {"automation that takes a refused login for a refused wish", [](ClientInstance&) {},
         [](const ClientInstance& game) { return game.modSettings->addOnButtonsEnabled; }},
    };
    void (*const waysOut[])(ClientInstance & game) = {
        [](ClientInstance& game) { game.loginScreen->logout(); },
        [](ClientInstance& game) { receive(game, Cmd::backToStartMenu); },
        [](ClientInstance& game) { receive(game, Cmd::openRegistration, Bytes{0}); },
    };
    while (!host.app.tasks->routines.empty()) host.app.tasks->runFrame();  // the sounds are loaded
    for (const auto& leave : waysOut) {
        // All marks are made before the one departure, and each is confirmed first. A mark that
        // was never there would make the check after leaving worthless.
        for (const Trace& trace : traces) {
            trace.leave(client);
            EXPECT_TRUE(trace.isLeft(client)) << trace.what;
        }
        leave(client);
        for (const Trace& trace : traces) EXPECT_FALSE(trace.isLeft(client)) << trace.what;
        logIn();
    }
}

TEST_F(Endings, WhoLogsOutAsksForNoCharactersBeforeHisNextLogin) {
    EXPECT_TRUE(client.login->dataUpdateRequested) << "he has come in without the login form";
    client.loginScreen->logout();
    // Cleared after the logout, so that a character request counts only if it is sent in the steps
    // that follow.
    sent.messages.clear();
    step(5);
    EXPECT_EQ(sent.count(Cmd::selectCharacter), 0);
}

TEST_F(Endings, TheBuiltInFightFleesFromAnAttackOnceAMap) {
    // Lets a stranger attack the player and tells whether the fight asks for another zone. Open
    // questions and sent messages are forgotten each time, so a second attack stays unanswered
    // only because this map's way out has been used.
    const auto flees = [this] {
        const auto foe = std::make_shared<Character>(client);
        foe->charId = 77;
        client.scene->characters = {foe};
        client.players->autoFight.on = client.players->autoFight.allowed = true;
        client.awaited->forget();
        sent.messages.clear();
        receive(client, Cmd::playerAttackPlayer, [&](ByteWriter& out) {
            constexpr int skill = 0, targets = 1, noHit = 0;
            out.writeInt(foe->charId);
            practice::writeBytes(out, {skill, targets});
            out.writeInt(player().charId);
            // The blow misses, so the flight is an answer to the attack itself and not to lost
            // health.
            out.writeByte(noHit);
        });
        return sent.count(Cmd::changeZone) == 1;
    };
    EXPECT_TRUE(flees());
    EXPECT_FALSE(flees()) << "the way out is asked for already";
    changeMap();
    EXPECT_TRUE(flees());
}

TEST_F(Endings, WhoStaysBehindAsksNothingAnyMore) {
    const CharacterPtr other = std::make_shared<Character>(client);
    other->charId = 7;
    client.scene->add(other);
    // The question comes from player 7, who stands on the old map. An answer given after the
    // change could no longer reach him there, so the panel has to go.
    client.world->showInviteQuestion(7, 0, "Đấu với mình nhé?", PkType::duel);
    ASSERT_TRUE(client.dialogs->infoPanel);
    changeMap();
    EXPECT_FALSE(client.dialogs->infoPanel);
}

TEST_F(Endings, AListThatComesTooLateOpensNoPanel) {
    // The list names no zones at all. Whether the panel opens depends on the wish set before, not
    // on what the list contains.
    const auto isOpenedByZones = [&] {
        receive(client, Cmd::zoneList, [](ByteWriter& out) { out.writeByte(0); });
        return client.panel->isShown;
    };
    void (*const ends[])(Endings & at) = {
        [](Endings& at) { at.changeMap(); },
        [](Endings& at) {
            receive(at.client, Cmd::serverMessage,
                    [](ByteWriter& out) { out.writeUTF("Không thể đổi khu vực lúc này"); });
        },
    };
    for (const auto& end : ends) {
        // The player's wish to see the zones is set again for each ending, which has to cancel it:
        // first a map change, then a message that refuses him.
        client.panel->openZonePanelOnList = true;
        end(*this);
        EXPECT_FALSE(isOpenedByZones()) << "others ask for it too";
    }
    // The counterpart: with the wish still standing, the same empty list opens the panel.
    client.panel->openZonePanelOnList = true;
    EXPECT_TRUE(isOpenedByZones());
}

TEST_F(Endings, WhoSetsOutAnewForgetsWhatTheLastWayWasFor) {
    // Sets out with a talk to hold on arrival, then sets out by the given means. The new way may
    // bring a command of its own, so the check asks for a walk under way and for any command but
    // the old one.
    const auto isForgottenBy = [&](auto&& setOut) {
        const auto talk = std::make_shared<Command>(client, "", worldAction::fireOnArrival);
        player().setOut(player().x + 200, player().y, talk);
        setOut();
        return player().walk.moveStep && player().walk.arrivalCommand != talk;
    };
    EXPECT_TRUE(isForgottenBy([&] { client.autoKillPick->walkTo(player().x - 90, player().y); }));
    // Without exits the loop below would pass without testing anything.
    ASSERT_FALSE(client.mapPopups->popups.empty());
    for (const MapPopupPtr& exit : client.mapPopups->popups)
        EXPECT_TRUE(isForgottenBy([&] { exit->command->perform(); }));
}

TEST_F(Endings, WhoLeavesWhileASummonedFigureComesOrGoesHasSeenItDoSo) {
    // The map changes in the middle of the coming, and then in the middle of the going. Both count
    // as finished: the sky is dark after the first and bright after the second.
    client.sky->beginSummon(false);
    changeMap();
    EXPECT_TRUE(client.sky->darkSky);
    client.sky->beginDismiss();
    changeMap();
    EXPECT_FALSE(client.sky->darkSky);
}

TEST_F(Endings, AMapThatFailsHasNoWeatherOfTheLastOne) {
    constexpr int rain = 0;
    client.ambience->addAmbient(rain);
    EXPECT_TRUE(client.ambience->hasRain());
    // The summon is left running as well, so its effects have to be gone along with the rain when
    // the broken entry has been read.
    client.sky->beginSummon(true);
    Bytes payload = road().back().payload;
    payload.resize(60);
    receive(client, Cmd::mapEnter, payload);
    EXPECT_EQ(client.dialogs->currentScreen, client.world.get());
    EXPECT_FALSE(client.ambience->hasRain());
    EXPECT_TRUE(client.effectAnimations->effectList.empty());
}

TEST_F(Endings, WhoIsPutFarBelowAMapStandsInIt) {
    // The largest value a signed short can carry, 32767.
    constexpr int farBelow = 0x7fff;
    receive(client, Cmd::resetPoint, [](ByteWriter& out) {
        out.writeShort(300);
        out.writeShort(farBelow);
    });
    EXPECT_EQ(whatStopsThePlayer(), "");
    EXPECT_LE(player().y, client.map->mapHeightPx);

    Bytes payload = road().back().payload;
    constexpr std::size_t nameAt = 5, zoneBytes = 1, xBytes = 2;
    // A text begins with its length in two bytes, of which the low one is read here, so the name
    // must be short. A name of 8 bytes puts the height at 5 + 2 + 8 + 1 + 2 = 18.
    const std::size_t yAt = nameAt + 2 + payload[nameAt + 1] + zoneBytes + xBytes;
    // Numbers travel with the high byte first, so 0x7f goes before 0xff.
    payload[yAt] = farBelow >> 8;
    payload[yAt + 1] = farBelow & 0xff;
    receive(client, Cmd::mapEnter, payload);
    EXPECT_EQ(whatStopsThePlayer(), "");
}

TEST_F(Endings, WhoeverTookThePlayerAwayGivesBackOnlyWhatHeTook) {
    Character& me = player();
    // Throws a ball that lasts a second and waits through both its stages, until it holds him and
    // until no effect is left in the front layer. Whatever hides him afterwards is not the ball's
    // doing.
    const auto throwShortBall = [&] {
        throwBall(1000);
        EXPECT_TRUE(stepUntil([&] { return me.away.insideEffect; }));
        EXPECT_TRUE(stepUntil([&] { return client.skillEffects->frontLayer.effects.empty(); }));
    };
    // Alone, the ball has to give back all it took. After that he has vanished or been swallowed
    // before it comes, and its end must not undo either state.
    throwShortBall();
    EXPECT_FALSE(me.isTakenAway());
    me.startVanish();
    throwShortBall();
    EXPECT_TRUE(me.vanished());
    me.endVanish();
    EXPECT_FALSE(me.isTakenAway());
    me.away.swallowed = true;
    throwShortBall();
    EXPECT_TRUE(me.swallowed());
}

TEST_F(Endings, AWaitForTilesEndsWithTheLogin) {
    changeMap(unknownMap);
    // While tiles are awaited the screens get no updates, which is right on the map but would
    // leave the start menu dead after the loss.
    EXPECT_TRUE(client.mapChange->holdScreenUpdate());
    client.serverLink->onConnectionLost();
    step(2);
    EXPECT_EQ(client.dialogs->currentScreen, client.startMenuScreen.get());
    EXPECT_FALSE(client.mapChange->holdScreenUpdate()) << "the start menu would never connect";
}

TEST_F(Endings, AWaitForTilesIsGivenUpButTheyMayStillCome) {
    changeMap(unknownMap);
    // 1600 steps are 32 seconds. The client gives up waiting within them and shows the map empty,
    // yet it must still accept the tiles if they come later.
    EXPECT_TRUE(stepUntil([&] { return !client.mapChange->holdScreenUpdate(); }, 1600));
    EXPECT_FALSE(client.waiting->isWaiting()) << "the player sees an empty map";
    sendTiles(30);
    EXPECT_EQ(client.map->mapWidthPx, 30 * MapBackground::tileSize);
    EXPECT_EQ(whatStopsThePlayer(), "");
}

TEST_F(Endings, WhatTheServerAsksWhileAMapsTilesAreAwaitedIsSeenOnArrival) {
    // Sends a menu with one entry and tells whether it is open. It is used before the change and
    // during the wait, because the first menu must close and the second must last.
    const auto ask = [&] {
        receive(client, Cmd::serverMenu, [](ByteWriter& out) {
            out.writeUTF("");
            out.writeByte(1);
            out.writeUTF("Vào hang");
            out.writeShort(3);
        });
        return client.menu->showing;
    };
    ASSERT_TRUE(ask());
    changeMap(unknownMap);
    EXPECT_FALSE(client.menu->showing) << "the old map's";
    ASSERT_TRUE(ask());
    // A dialog is opened on top of the menu during the same wait, and the arrival must keep both.
    client.dialogs->showOkDialog("Chào con");
    sendTiles(30);
    EXPECT_TRUE(client.menu->showing);
    EXPECT_TRUE(client.dialogs->currentDialog);

    // The same for a list that opens the panel, and below for an input form, which is a screen of
    // its own and must still be the current one after the arrival.
    changeMap(unknownMap);
    receive(client, Cmd::pickList, [](ByteWriter& out) {
        out.writeByte(1);
        out.writeUTF("Làng"), out.writeUTF("");
    });
    sendTiles(30);
    EXPECT_TRUE(client.panel->isShown);

    const Screen* const form = client.buyQuantityDialog.get();
    changeMap(unknownMap);
    receive(client, Cmd::clientInput, [](ByteWriter& out) {
        out.writeUTF("Mã quà"), out.writeByte(1);
        out.writeUTF("Mã"), out.writeByte(0);
    });
    sendTiles(30);
    EXPECT_EQ(client.dialogs->currentScreen, form);
    // The form was opened on the map now left, so this change takes it away, although the one
    // before kept it.
    changeMap(unknownMap);
    sendTiles(30);
    EXPECT_EQ(client.dialogs->currentScreen, client.world.get()) << "the old map's";
}

TEST_F(Endings, AServerThatAnswersNothingIsFoundOut) {
    // The world counts as lost once the start menu is shown. The seconds of successive calls add
    // up as long as nothing arrives.
    const auto isLostAfter = [&](int seconds) {
        step(seconds * 50);
        return client.dialogs->currentScreen == client.startMenuScreen.get();
    };
    EXPECT_FALSE(isLostAfter(100)) << "on a quiet map it has nothing to say";
    // With a question open the silence begins to count: 50 seconds are borne, and 50 + 15 = 65 are
    // too many.
    client.requests->openNpcMenu(7);
    EXPECT_FALSE(isLostAfter(50));
    EXPECT_TRUE(isLostAfter(15));

    client.createCharScreen->ensureMade();
    client.createCharScreen->switchToMe();
    EXPECT_FALSE(isLostAfter(100)) << "he is still thinking of a name";
    // Choosing a name asks the server nothing, so 100 seconds of it do no harm. The wait begins
    // when the new character has been sent.
    client.requests->createCharacter("sương", 0, 0);
    EXPECT_TRUE(isLostAfter(65));
}

TEST_F(Endings, ThePaceOfThePingsIsKnownAfterAWhile) {
    // Takes the pauses in seconds before each ping and then lets 55 silent seconds pass. The
    // connection is marked as new first, so that the pace learned in one call does not carry over
    // to the next.
    const auto lostAfterPings = [&](std::initializer_list<int> pauses) {
        client.mainSession->connectedFlag = true;  // another login
        step();
        for (const int seconds : pauses) {
            step(seconds * 50);
            receive(client, Cmd::ping);
            client.requests->answerPing();
        }
        step(55 * 50);
        return client.dialogs->currentScreen == client.startMenuScreen.get();
    };
    EXPECT_FALSE(lostAfterPings({1}));
    EXPECT_FALSE(lostAfterPings({1, 20}));
    // The last pause lasted 60 seconds, so 55 are nothing unusual. Two pauses of 15 below make 55
    // far too long, whereas the single pause of 20 above does not settle a pace yet.
    EXPECT_FALSE(lostAfterPings({1, 20, 60}));
    EXPECT_TRUE(lostAfterPings({1, 15, 15}));
}

TEST_F(Endings, WhoIsSwallowedOnAMapWhoseTilesAreAwaitedStaysSo) {
    constexpr int swallow = 1;
    changeMap(unknownMap);
    receive(client, Cmd::bossState, [&](ByteWriter& out) {
        out.writeByte(swallow);
        out.writeInt(player().charId);
        practice::writeShorts(out, {300, 200});
    });
    // Sent off while already swallowed. On arrival the journey has to be over, but not the hold of
    // the one who swallowed him.
    sendAway(2);
    sendTiles(30);
    EXPECT_TRUE(player().swallowed());
    EXPECT_FALSE(player().vanished());
}

TEST_F(Endings, ACompanionComesAlongAndStandsBehindTheMapsMonsters) {
    const auto comesOut = [&] {
        receive(client, Cmd::companionMonster, [&](ByteWriter& out) {
            out.writeByte(0);
            out.writeInt(player().charId);
            out.writeShort(0);
            out.writeLong(100);
        });
    };
    // The count of the map's own monsters, against which both arrivals are measured.
    const auto monsters = client.scene->monsters.size();
    comesOut();
    const MonsterPtr companion = player().attackMonster;
    ASSERT_TRUE(companion);
    // The entry builds the monsters anew. The same companion must be added after them, not a copy
    // and not in front.
    changeMap();
    EXPECT_EQ(player().attackMonster, companion);
    ASSERT_EQ(client.scene->monsters.size(), monsters + 1);
    EXPECT_EQ(client.scene->monsters.back(), companion);

    // The second case forgets the old companion, and a new one is announced before the map's tiles
    // are there. It must not take the first place in the list, or the places by which the server
    // names the other monsters would shift.
    player().attackMonster = nullptr;
    changeMap(unknownMap);
    comesOut();
    sendTiles(30);
    ASSERT_EQ(client.scene->monsters.size(), monsters + 1);
    EXPECT_EQ(client.scene->monsters.back(), player().attackMonster) << "the server names monsters by place";
}

TEST_F(Endings, WhatTheServerNeverSentIsAskedForAgain) {
    constexpr int withoutPackage = 20;
    auto& templates = client.monsterTemplates->templates;
    // One more than the number, so that it is a valid index for a template that no package has
    // filled.
    templates.resize(withoutPackage + 1);
    templates[withoutPackage].id = withoutPackage;
    client.monsterTemplates->loadFrames(templates[withoutPackage]);
    // The request alone sets the frames, and this keeps the client from asking twice. At the end
    // of the login they must go, or the next one would take them for loaded.
    EXPECT_TRUE(templates[withoutPackage].frames);
    client.logout->endLogin();
    EXPECT_FALSE(templates[withoutPackage].frames);
}

TEST_F(Endings, WhoLooksAtSomethingWhileTilesAreAwaitedStaysInTheGame) {
    const std::function<void()> sights[] = {
        [&] { client.radarScreen->switchToMe(); },
        [&] { client.luckyWheelScreen->startWheel({1}, 0, 100, -1); },
        [&] { client.buyQuantityDialog->showBuyQuantity(1, "Mã quà"); },
    };
    for (const auto& look : sights)
        for (const bool isOldMaps : {true, false}) {
            // Each sight is opened once on the old map, before the change, and once during the
            // wait for the new one.
            if (isOldMaps) look();
            changeMap(unknownMap);
            if (!isOldMaps) look();
            client.waiting->leave();  // by Escape, as a login is left
            EXPECT_FALSE(client.logout->resetPending) << isOldMaps;
            // Reset so that a failure in one round does not make the following ones fail too.
            client.logout->resetPending = false;
            sendTiles(30);
        }
}

TEST_F(Endings, TheTilesThatCountAreThoseOfTheLastMap) {
    changeMap(unknownMap - 1);
    changeMap(unknownMap);
    // These tiles answer the first of the two changes, as answers come in the order of the
    // questions. They must not end the wait for the second map; the different widths, 30 and 40,
    // show which tiles were used.
    sendTiles(30);
    EXPECT_TRUE(client.players->mapLoading);
    sendTiles(40);
    EXPECT_FALSE(client.players->mapLoading);
    EXPECT_EQ(client.map->mapWidthPx, 40 * MapBackground::tileSize);
}

TEST_F(Endings, NoPlaceOfTheLastMapIsToldOnTheNextOne) {
    constexpr int patience = 1600, aimedSkill = 24;
    // Aims a skill and reports whether the server has been told a place, be it by a move or by the
    // skill. It adds up everything since the messages were last cleared, so moves sent during the
    // steps before count as well.
    const auto tellsOfHimself = [&] {
        player().sendSkillAim(aimedSkill);
        return sent.count(Cmd::playerMove) + sent.count(Cmd::skillPhase) > 0;
    };
    for (const int key : {gameKey::left, gameKey::right, gameKey::up}) {
        changeMap();
        step(30);
        const int start = player().x;
        client.controls->onKeyPressed(key);
        // The key stays down for the rest of the round. He is walking or jumping when the exit is
        // asked for, and the momentum must not lead to a message about the new map.
        step(20);
        client.players->nextMap.await();  // he has run into an exit
        step(50);
        changeMap(unknownMap);
        sent.messages.clear();
        step(100);
        EXPECT_FALSE(tellsOfHimself()) << key;
        // The wait for the tiles has been given up, but without them his place is still not known
        // to be one on the new map, so the silence goes on.
        ASSERT_TRUE(stepUntil([&] { return !client.mapChange->holdScreenUpdate(); }, patience));
        step(100);
        EXPECT_FALSE(tellsOfHimself()) << "he walks on the last map's ground";
        sendTiles(30);
        // With the tiles he stands where the server has put him, wherever the held key may have
        // led him meanwhile. From then on his place is told again.
        EXPECT_EQ(player().x, start);
        EXPECT_TRUE(tellsOfHimself());
        client.controls->onKeyReleased(key);
    }
}

TEST_F(Endings, AWordOfTheServerRefusesNobodyWhoseMapMayBeBehindIt) {
    // Two answers of this kind prove that the server sends them. The client can then ask the same
    // question behind a request and take its echo as a sign that all before it has been dealt
    // with.
    for (int proof = 0; proof < 2; ++proof) receive(client, Cmd::levelCaptions, Bytes{0});
    client.players->askForNextMap(ExitKind::plain);
    step();
    sent.messages.clear();
    receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Máy chủ sẽ bảo trì."); });
    // He is moved by hand, which would normally be reported. The report is held back because the
    // new map may already be on its way behind the message.
    player().x += 12;
    step(100);
    EXPECT_TRUE(client.players->nextMap.isOwed());
    EXPECT_EQ(sent.count(Cmd::playerMove), 0) << "it would be a place on the next map";
    EXPECT_FALSE(client.players->isInputLocked()) << "it may have been a refusal, and the echo be lost";
    receive(client, Cmd::levelCaptions, Bytes{0});  // the server has taken up all that it was asked
    step();
    EXPECT_FALSE(client.players->nextMap.isOwed());

    // Now the echo stays away. Six seconds after the message the request counts as refused, so the
    // player is not held for an answer that will not come.
    client.players->askForNextMap(ExitKind::plain);
    step();
    receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Chưa đủ sức mạnh"); });
    step(6 * 50);
    EXPECT_FALSE(client.players->nextMap.isOwed()) << "it was a refusal, and the echo is lost";

    client.players->askForNextMap(ExitKind::plain);
    step();
    receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Máy chủ sẽ bảo trì."); });
    // After four seconds the map is still owed: an echo lost earlier must not make this request
    // look refused too soon.
    step(4 * 50);
    EXPECT_TRUE(client.players->nextMap.isOwed()) << "the lost one was that of another request";
}

TEST_F(Endings, AMessageBeforeTheTilesHoldsNobodyForEver) {
    // 31 seconds in steps. A message that arrives before the tiles waits behind the map, so it may
    // not prolong the wait, and its dialog has to be there when the wait is over.
    constexpr int patience = 31 * 50;
    changeMap(unknownMap);
    receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Chào"); });
    EXPECT_TRUE(stepUntil([&] { return !client.mapChange->holdScreenUpdate(); }, patience));
    EXPECT_FALSE(client.waiting->isWaiting());
    EXPECT_EQ(client.dialogs->currentDialog, client.messageDialog.get()) << "now it is read";
}

TEST_F(Endings, AHeldArrowLeadsOnInTheNextMap) {
    const auto walksOn = [&] {
        const int from = player().x;
        return stepUntil([&] { return player().x > from + 30; }, 100);
    };
    // Stays pressed to the end of the test. The second change leads to the same map 1, which is
    // how a refusal at the exit looks, and there the held key must not move him.
    client.controls->onKeyPressed(gameKey::right);
    changeMap(1);
    EXPECT_TRUE(walksOn());
    changeMap(1);
    EXPECT_FALSE(walksOn()) << "the exit had refused him: he would run into it again and again";
}

TEST_F(Endings, WhoHasFallenOnHisWayOutWalksInTheNextMapOnceHeHasHp) {
    player().serverDead = true;
    player().die(player().x, player().y);
    step(100);
    changeMap(1);
    // Nothing has told the client that he has health again, so he can neither be moved by key nor,
    // as below, be set on his way.
    EXPECT_EQ(whatStopsThePlayer(), "he stands still");
    player().setOut(player().x + 100, player().y);
    step(2);
    EXPECT_FALSE(player().walk.moveStep);
    // Word of his health is enough to let him walk, without a message of his revival.
    player().takeToldHp(100);
    EXPECT_EQ(whatStopsThePlayer(), "") << "not every server says that he is revived, too";
}

TEST_F(Endings, ALineUnderWayIsFinishedOnTheNextMap) {
    client.textPrompt->open(client.world.get(), "");
    // Typed in two halves with a map change between them. The prompt must keep both its text and
    // the keyboard.
    host.type("nhat");
    changeMap();
    ASSERT_TRUE(client.textPrompt->showing);
    host.type(" do");
    EXPECT_EQ(client.textPrompt->field.text, "nhat do");

    constexpr int pauseMs = 1000;
    client.textPrompt->close();  // as other prompts do with their panel
    // The same key opens the prompt when pressed as a hot key. Right after typing it is taken for
    // the rest of the line, and after a pause of 1000 / 20 = 50 steps it works again.
    host.key(platform::Key::r);
    EXPECT_FALSE(client.textPrompt->showing) << "a letter of the line, no hot key";
    host.step(pauseMs / 20);
    host.key(platform::Key::r);
    EXPECT_TRUE(client.textPrompt->showing);
}

TEST_F(Endings, WhoeverWasSentBackFromAnExitIsHeardOfAgain) {
    // The flight back can be cut short by death, revival or another teleport, or run to its end
    // undisturbed as in the last entry. In each case the lock on the exit must be lifted.
    void (*const endsOfTheFlight[])(Character&) = {
        [](Character& me) { me.die(me.x, me.y); },
        [](Character& me) { me.reviveFull(); },
        [](Character& me) { me.scheduleTeleport(300, 100, 1); },
        [](Character&) {},
    };
    for (const auto& end : endsOfTheFlight) {
        changeMap();
        client.players->nextMap.await();
        receive(client, Cmd::resetPoint, [&](ByteWriter& out) {
            // Puts him 40 pixels aside and 100 up, so that he needs a while to come down.
            practice::writeShorts(out, {player().x + 40, player().y - 100});
        });
        EXPECT_TRUE(client.players->nextMap.isAsked()) << "else the exit would take him at once";
        // A few steps let the flight begin before it is cut short. From then on the lock has 100
        // steps, two seconds, to go.
        step(3);
        end(player());
        EXPECT_TRUE(stepUntil([&] { return !client.players->nextMap.isAsked(); }, 100));
    }
}

TEST_F(Endings, WhoIsRefusedAfterAJourneyIsWhereHeSetOff) {
    constexpr int ownShip = 1, vanishes = 2, largeShip = 3;
    const auto sayNo = [&] {
        receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Chưa được"); });
        step(10);
        EXPECT_NE(client.dialogs->currentDialog, nullptr) << "he reads why";
        client.dialogs->closeDialog();
    };
    const auto sendBack = [&] {
        receive(client, Cmd::resetPoint, [&](ByteWriter& out) {
            practice::writeShorts(out, {player().x, player().y});
        });
    };
    const auto speakOfOtherThings = [&] {
        receive(client, Cmd::ping);
        // One step more than ten seconds. A server that has spoken of something else since and
        // still brings no map counts as having refused.
        step(501);
    };
    const auto getUpAgain = [&] {
        // Dying and being revived on the spot also ends the journey, although nobody has refused
        // it in words.
        player().die(player().x, player().y);
        receive(client, Cmd::meRevive);
    };
    // Free means that the world is shown, he is in no vehicle and not vanished, and no exit is
    // held as asked for. Three steps let the refusal take effect first.
    const auto isFree = [&] {
        step(3);
        return client.dialogs->isWorldShown() && !player().inTransport() && !player().vanished() &&
               !client.players->nextMap.isAsked();
    };
    for (const auto& refuse :
         {std::function<void()>(sayNo), {sendBack}, {speakOfOtherThings}, {getUpAgain}}) {
        client.travelScreen->open(0, 0);
        step();
        // Makes sure that the journey has really taken him, or the check after the refusal would
        // prove nothing.
        EXPECT_FALSE(isFree());
        refuse();
        EXPECT_TRUE(isFree());

        for (const int vehicle : {ownShip, vanishes, largeShip}) {
            sendAway(vehicle);
            // The refusal must come when the vehicle has done its part and the map is owed. Before
            // that there is nothing to refuse.
            EXPECT_TRUE(stepUntil([&] { return client.players->nextMap.isOwed(); }, 1000));
            EXPECT_FALSE(isFree());
            refuse();
            EXPECT_TRUE(isFree()) << vehicle;
        }
    }
}

TEST_F(Endings, WhateverThePlayerLooksAtOnAJourneyHeArrives) {
    const std::function<void()> sights[] = {
        [&] { client.radarScreen->switchToMe(); },
        [&] { client.luckyWheelScreen->startWheel({1}, 0, 100, -1); },
        [&] { client.cardTopUpScreen->switchToMe(); },
        [&] { client.buyQuantityDialog->showBuyQuantity(1, "Mã quà"); },
    };
    const auto isOnTheWay = [&] { return client.dialogs->currentScreen == client.travelScreen.get(); };
    for (const auto& look : sights) {
        sent.messages.clear();
        look();
        // The journey opens over a sight already shown and is then covered by the same sight
        // again, so it must survive in both positions.
        client.travelScreen->open(1, 0);
        EXPECT_TRUE(isOnTheWay());
        look();
        EXPECT_FALSE(isOnTheWay());
        step(150);
        // The journey of one second has run out during these 150 steps, three seconds, and has
        // been reported once although its screen was covered.
        EXPECT_EQ(sent.count(Cmd::transport), 1);
        client.world->switchToMe();  // he closes it
        EXPECT_TRUE(isOnTheWay());
        client.players->refuseNextMap();
        step();
        EXPECT_EQ(whatStopsThePlayer(), "");
        EXPECT_FALSE(client.scene->camera.frozen) << "he would walk out of the picture";
        // Ends the request for the next round, which would otherwise start with an exit still
        // asked for.
        client.players->nextMap.end();
    }
}

TEST_F(Endings, ASilentServerIsToldAndLeft) {
    constexpr int aSecond = 50, aShip = 1;
    const auto isInTheWorld = [&] { return client.dialogs->currentScreen == client.world.get(); };
    step(60 * aSecond);
    EXPECT_TRUE(isInTheWorld()) << "some servers never ask for signs of life";
    // Steps through 20 seconds in which nothing may be said and 15 more in which the client has to
    // give up. Both the dialog and the start menu are required, so he is also told why.
    const auto isLeftAfterAWhile = [&] {
        step(20 * aSecond);
        EXPECT_FALSE(client.dialogs->currentDialog) << "it has had no time to answer";
        step(15 * aSecond);
        const bool isTold = client.dialogs->currentDialog != nullptr;
        client.dialogs->closeDialog();
        return isTold && client.dialogs->currentScreen == client.startMenuScreen.get();
    };
    // Spreads one exit over 5000 pixels each way, so the player stands in it wherever he is. An
    // open exit takes him with the next step, while a door has to be used by command.
    const auto enter = [&](bool isDoor) {
        const auto exit = std::make_shared<MapWaypoint>(client);
        exit->x1 = exit->y1 = 0, exit->x2 = exit->y2 = 5000, exit->enterable = isDoor;
        client.map->waypoints = {exit};
        step();
        if (isDoor) exit->perform(2, {});
    };
    for (const bool isDoor : {false, true}) {
        enter(isDoor);
        // Any answer, even a refusal, shows that the server is alive, so a further minute of
        // silence is no reason to leave.
        receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Chưa được"); });
        step(60 * aSecond);
        EXPECT_TRUE(isInTheWorld()) << "it has answered";
        client.dialogs->closeDialog();
        client.players->nextMap.end();
    }
    for (const bool isDoor : {false, true}) {
        enter(isDoor);
        EXPECT_TRUE(isLeftAfterAWhile());
        logIn();
    }
    enter(true);
    EXPECT_TRUE(stepUntil([&] { return client.players->nextMap.isOwed(); }));
    // The journey lasts 60 seconds, longer than the usual limit. As long as it runs, the server
    // owes nothing.
    client.travelScreen->open(60, 0);  // which a door may lead to
    step(55 * aSecond);
    EXPECT_EQ(client.dialogs->currentScreen, client.travelScreen.get()) << "there was nothing to say";
    logIn();
    client.travelScreen->open(0, 0);
    EXPECT_TRUE(isLeftAfterAWhile()) << "he would fly for ever";
    logIn();
    sendAway(aShip);
    EXPECT_TRUE(isLeftAfterAWhile()) << "nobody can do anything in a vehicle";
    logIn();
    for (int pings = 0; pings < 3; ++pings) {
        receive(client, Cmd::ping);
        step(10 * aSecond);
    }
    EXPECT_TRUE(isInTheWorld());
    // Pings at a steady 10 seconds have set the pace. The last of them is 10 + 21 = 31 seconds old
    // by now, too long for this server.
    step(21 * aSecond);
    EXPECT_FALSE(isInTheWorld());

    logIn();
    for (int proof = 0; proof < 2; ++proof) receive(client, Cmd::levelCaptions, Bytes{0});
    using Answer = std::function<void()>;
    // Both run once a second. The zone list is sent only if it has been asked for, so it shows
    // that the client, left without a reply to its question, tries others.
    const Answer sayNothing = [] {}, showZones = [&] {
        if (sent.count(Cmd::zoneList) > 0) receive(client, Cmd::zoneList, Bytes{0});
    };
    int lost = 0;
    const Answer loseOne = [&] {
        // The counter moves only when the question has been asked, so the first one goes
        // unanswered and all later ones get their reply.
        if (sent.count(Cmd::levelCaptions) > 0 && lost++ > 0) receive(client, Cmd::levelCaptions, Bytes{0});
    };
    const Answer sendPictures = [&] { receive(client, Cmd::smallImage, Bytes{0, 0, 0, 1, 0, 0, 0, 0}); };
    // Plays 70 seconds in which the given number of menus is opened, one every ten seconds: 1
    // means only at the start, 7 means at 0, 10 and so on to 60. None of them is answered
    // directly.
    const auto staysFor = [&](const Answer& answer, int requests) {
        for (int proof = 0; proof < 2; ++proof) receive(client, Cmd::levelCaptions, Bytes{0});
        for (int seconds = 0; seconds < 70; ++seconds) {
            // Keeps the line busy with news of other players, so that silence alone cannot explain
            // a departure. What counts is whether anything answers the client.
            receive(client, Cmd::playerMove);  // of others
            // Cleared each second, so that an answer replies only to what was asked in the last
            // one.
            sent.messages.clear();
            if (seconds % 10 == 0 && seconds / 10 < requests) client.requests->openNpcMenu(0);
            step(aSecond);
            answer();
        }
        return isInTheWorld();
    };
    EXPECT_TRUE(staysFor(showZones, 1)) << "it no longer answers one question, but all others";
    EXPECT_TRUE(staysFor(showZones, 7)) << "however often it is asked";
    EXPECT_TRUE(staysFor(loseOne, 1)) << "not everywhere are there zones";
    EXPECT_TRUE(staysFor(sendPictures, 1)) << "a slow line brings what was asked for before";
    EXPECT_FALSE(staysFor(sayNothing, 1)) << "it speaks on, but may be deaf";
}

TEST_F(Endings, WhoeverSleptStillWaitsForHisAnswersButNotForTimeThatHasPassed) {
    constexpr int aSecond = 50, anHour = 3600;
    // The clock jumps by an hour and a single step follows, as after a computer has slept. That
    // step must recognise the gap before it judges any limit.
    const auto sleep = [&] {
        host.clock->advanceMs(anHour * 1000);
        step();  // before anything is read that came meanwhile
    };
    const auto isInTheWorld = [&] { return client.dialogs->currentScreen == client.world.get(); };
    for (int pings = 0; pings < 2; ++pings) {
        // Two signs of life ten seconds apart, so that a pace is being learned when the sleep
        // comes.
        receive(client, Cmd::ping);
        step(10 * aSecond);
    }
    auto& drinks = client.players->playerEffects;
    // One effect lasts two hours and one half an hour. After an hour asleep the second must be
    // gone and the first have an hour left: effects run on during sleep, while waits for the
    // server do not.
    drinks = {std::make_shared<TimedEffect>(client, 5, 2 * anHour),
              std::make_shared<TimedEffect>(client, 6, anHour / 2)};
    client.topHint->showStickyHint("...");
    sleep();
    EXPECT_TRUE(client.topHint->sticky);
    EXPECT_TRUE(isInTheWorld());
    step();
    ASSERT_EQ(drinks.size(), 1u);
    EXPECT_NEAR(drinks.front()->secondsLeft, anHour, 1);

    receive(client, Cmd::ping);
    // Had the hour been taken for a pause between pings, 35 silent seconds would pass for normal.
    step(35 * aSecond);
    EXPECT_FALSE(isInTheWorld()) << "the sleep was no pause between two signs of life";

    // The same for a wait for a map: the hour asleep does not use it up, but 31 seconds awake do.
    client.players->mapLoading = true;
    client.waiting->startWatchdog();
    sleep();
    EXPECT_TRUE(client.players->mapLoading);
    step(31 * aSecond);
    EXPECT_FALSE(client.players->mapLoading);
}

TEST_F(Endings, CooldownsAndMasteryAreOneCharacters) {
    SkillRegistry& registry = *client.skillRegistry;
    const SkillPtr skill = player().skills.at(0);
    // Both values are set to 900. Claiming the registry for the same character keeps them, and
    // claiming it for another number clears them.
    skill->lastUseTime = skill->mastery = 900;
    registry.belongTo(player().charId);
    EXPECT_EQ(skill->mastery, 900);
    registry.belongTo(player().charId + 1);
    EXPECT_EQ(skill->lastUseTime + skill->mastery, 0);
}

TEST_F(Endings, DyingTakesNothingOutOfThePlayersHands) {
    client.textPrompt->open(client.world.get(), "");
    client.textPrompt->field.setText("chào cả");
    player().serverDead = true;
    // The prompt was open before he fell and must survive until he lies dead, with its text
    // intact, while the command to revive is offered beside it.
    player().die(player().x, player().y);
    ASSERT_TRUE(stepUntil([&] { return player().status == CharStatus::DeadLying; }));
    EXPECT_TRUE(client.textPrompt->showing);
    EXPECT_EQ(client.textPrompt->field.text, "chào cả");
    EXPECT_TRUE(client.world->reviveCommand);
}
