/*
 * Lets the automatic features play for a simulated stretch of time and checks which requests they
 * send, at what pace, and what makes them stop. A test sets switches and the state of the player,
 * calls runFor(), then reads the requests; newRequests() hands over those since its last call and
 * starts the counts anew. Menus, notices and refusals are fed in as the server would send them.
 * With isServerSilent set, requests stay unanswered, which shows whether a feature waits or
 * repeats itself.
 */
#include "automation/auto_features.h"

#include "automation/boss_notice.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "automation/mod_settings.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/frame_tasks.h"
#include "host/instance_switcher.h"
#include "panels/game_panel.h"
#include "screens/lucky_wheel_screen.h"
#include "tests/automation/player_with_helpers.h"
#include "tests/support/receive.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "world/effects/timed_effect.h"
#include "world/map/map_tiles.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"

namespace {

using Commands = std::vector<int>;

// Adds menus with recorded choices, an item laid out for crystallising and server refusals to the
// player of the base fixture.
class AutoFeaturesTest : public PlayerWithHelpers {
protected:
    /// A menu whose entries only tell which of them was performed, counted from 1.
    struct Listener : ActionListener {
        explicit Listener(Menu& theMenu) : menu(theMenu) {}
        // The menu's index starts at 0, so 1 is added. The list grows over the whole test, and
        // later expectations repeat the earlier choices.
        void perform(int, const CommandParam&) override { chosen.push_back(menu.selected + 1); }
        Menu& menu;
        std::vector<int> chosen;
    };
    std::vector<CommandPtr> entriesOf(const std::vector<std::string>& captions) {
        std::vector<CommandPtr> entries;
        for (const std::string& caption : captions)
            entries.push_back(std::make_shared<Command>(client, caption, &listener, 1));
        return entries;
    }
    /// As the server does when the player talks to this NPC.
    void openMenu(const std::vector<std::string>& captions, int npc = 0) {
        const auto speaker = std::make_shared<NpcCharacter>(client, npc, 0, 0, 0, npc, 0);
        const auto kind = std::make_shared<NpcTemplate>();
        kind->id = npc;
        speaker->npcTemplate = kind;
        client.menu->showServerMenu(entriesOf(captions), speaker);
    }
    // Sets up the panel and the item only. The switch, the map, the gold and the number of wanted
    // stars are left to the test, which can omit one to see that nothing is sent.
    void layForStars(const ItemPtr& item) {
        client.panel->kind = PanelKind::combine;
        client.panel->isShown = true;
        features.crystalliseItem = item;
        client.panel->combineList = {item};
    }
    void refuse(const std::string& text) {
        receive(client, Cmd::serverMessage, [&](ByteWriter& out) { out.writeUTF(text); });
        // Closes the dialog that the message may have opened, so that it does not stand in the way
        // of the next steps.
        client.dialogs->closeDialog();
    }

    Listener listener{*client.menu};
    AutoFeatures& features = *client.autoFeatures;
};

TEST_F(AutoFeaturesTest, WithAllSwitchesOffNothingIsSent) {
    runFor(40000);
    EXPECT_EQ(newRequests(), Commands());
    // Beyond sending nothing, forty idle seconds must not write an error to the log.
    for (const std::string& line : host.log) EXPECT_EQ(line.find("ERR"), std::string::npos) << line;
}

TEST_F(AutoFeaturesTest, EachFeatureKeepsItsPace) {
    features.autoRevive = features.autoChat = features.zoneRefresh = true;
    features.autoChatText = "xin chào";
    me->serverDead = true;
    // Eight seconds give eight revivals and eight zone lists, one a second, but two chat texts,
    // one in about four seconds.
    runFor(8000);
    EXPECT_EQ(sent.count(Cmd::meRevive), 8);
    EXPECT_EQ(sent.count(Cmd::charChat), 2);
    EXPECT_EQ(sent.count(Cmd::zoneList), 8);

    sent.messages.clear();
    client.map->mapId = 21;  // at home nobody looks for another zone
    runFor(3000);
    EXPECT_EQ(sent.count(Cmd::zoneList), 0);
}

TEST_F(AutoFeaturesTest, TheHiddenGameFeedsItsDiscipleByWhatIsTrueNow) {
    constexpr int seconds = 12;
    // Loading the second instance and switching back to the first leaves the second one running
    // unseen. The frame in between lets tasks that are waiting run.
    host.app.instances->loadSecondInstance();
    host.app.tasks->runFrame();
    host.app.instances->switchToFirst();
    ClientInstance& hidden = *host.app.instances->second;
    SentRequests& asked = SentRequests::of(hidden);
    hidden.players->getMyCharacter()->hasDisciple = hidden.autoFeatures->petBean = true;
    for (const bool isBlockOn : {false, true}) {  // which asks when it is painted
        hidden.modHud->showDiscipleInfo = isBlockOn;
        asked.messages.clear();
        // Time and automation are driven by hand for the hidden instance: 12 seconds in steps of
        // 20 ms are 600 runs. At least 12 / 4 = 3 requests are expected, whether the block is
        // shown or not.
        for (int ms = 0; ms < seconds * 1000; ms += 20) {
            host.clock->advanceMs(20);
            hidden.automationLoop->runAutomation();
        }
        EXPECT_GE(asked.count(Cmd::discipleInfo), seconds / 4) << isBlockOn;
    }
}

TEST_F(AutoFeaturesTest, ABeanIsEatenBelowTheThresholdOfEachValue) {
    ItemTemplate bean;
    bean.type = 6;
    addToBag(13, 0)->itemTemplate = std::make_shared<const ItemTemplate>(bean);
    features.autoBean = true;
    features.beanHpPercent = 50;
    features.beanMpPercent = 20;
    // A value that lies exactly on its threshold does not count as below it. With a full value of
    // 1000, 500 HP is 50 % and 200 KI is 20 %, so no bean is eaten; 499 or 199 alone is enough for
    // one.
    const struct {
        int hp, mp;
        bool eats;
    } cases[] = {{500, 200, false}, {499, 200, true}, {500, 199, true}, {1000, 1000, false}};
    for (const auto& one : cases) {
        me->hp = one.hp;
        me->mp = one.mp;
        runFor(11000);  // a second bean has to wait for ten seconds
        EXPECT_EQ(!newRequests().empty(), one.eats) << one.hp << " HP, " << one.mp << " KI";
    }
}

TEST_F(AutoFeaturesTest, AStatIsRaisedUpToItsTarget) {
    features.setStatTarget("500");
    EXPECT_EQ(lastNotice(), "Có lỗi xảy ra (100)") << "no stat is chosen";
    features.statIndex = 3;
    features.setStatTarget("500");
    EXPECT_EQ(lastNotice(), "Tự động tăng Giáp đến 500");
    // The test raises the armour itself, in place of the server. One second at 498 and one at 499
    // give two requests; at 500 the loop ends, and the two seconds after it must bring no third.
    for (me->baseArmor = 498; me->baseArmor < 500; ++me->baseArmor) runFor(1000);
    EXPECT_EQ(sent.count(Cmd::ownCharacter), 2);
    runFor(2000);
    EXPECT_EQ(sent.count(Cmd::ownCharacter), 2);
    EXPECT_EQ(lastNotice(), "Đã đạt chỉ số yêu cầu");
}

TEST_F(AutoFeaturesTest, AnIntrinsicIsOpenedUntilItIsGoodEnough) {
    const std::string row = "Sức đánh +5% đến 20%";
    // Returns the percentage that was accepted, or -1 if the text and the number do not fit
    // together.
    const auto aim = [&](const std::string& text, int percent) {
        features.intrinsicTargetName = text;
        features.setIntrinsicTarget(percent);
        return features.intrinsicTargetPercent;
    };
    EXPECT_EQ(aim("", 5), -1);
    // The row reaches from 5 to 20 %, so 21 can never be met and is rejected.
    EXPECT_EQ(aim(row, 21), -1);
    EXPECT_EQ(aim("Sức đánh 5%", 3), -1);
    // The upper end itself is allowed. The name is cut before the word in front of the first
    // number, leaving what later results are compared with.
    EXPECT_EQ(aim("Hồi chiêu dưới 9% đến 30%", 30), 30);
    EXPECT_EQ(features.intrinsicTargetName, "Hồi chiêu");
    // Choosing a row while a search is on stops that search; it has to be aimed anew afterwards.
    features.chooseGift(row);
    EXPECT_EQ(lastNotice(), "Đã dừng mở nội tại");
    EXPECT_EQ(aim(row, 15), 15);

    runFor(500);
    EXPECT_EQ(newRequests(), Commands{Cmd::intrinsic});
    openMenu({"a", "b", "c"});
    runFor(600);
    EXPECT_EQ(listener.chosen, Commands()) << "somebody else asks";
    // The entry is found by its caption, not its place: here it is the third, in the next menu the
    // first.
    openMenu({"Xem", "Tự mở", "Mở nội tại"});
    runFor(600);
    EXPECT_EQ(listener.chosen, Commands{3});
    EXPECT_FALSE(client.menu->showing);

    openMenu({"Mở nội tại", "b"});
    // Both must leave the search running: 14 % is below the wanted 15, and 19 % would do but
    // belongs to another intrinsic.
    for (const char* tooLittle : {"Sức đánh +14%", "Hồi chiêu +19%"}) features.onIntrinsicResult(tooLittle);
    EXPECT_EQ(features.intrinsicTargetPercent, 15);
    features.onIntrinsicResult("Sức đánh +15%");
    EXPECT_EQ(lastNotice(), "Mở nội tại Sức đánh 15% thành công!");
    EXPECT_EQ(features.intrinsicTargetPercent, -1);
    // Over all three results only entry 2 was chosen, so the open menu was left without another
    // try.
    EXPECT_EQ(listener.chosen, (Commands{3, 2}));

    openMenu({"Chỉ đường", "Tới trạm khác"});  // by the player, while the last gift was on its way
    // The first gift meets the target and the second holds no percentage; both end the search.
    // Neither may choose from the menu now open, since it is not the one for intrinsics.
    for (const char* gift : {"Sức đánh +19%", "Chưa có"}) {
        features.intrinsicTargetPercent = 15;
        features.intrinsicTargetName = "Sức đánh";
        features.onIntrinsicResult(gift);
        EXPECT_EQ(features.intrinsicTargetPercent, -1);
    }
    EXPECT_EQ(listener.chosen, (Commands{3, 2}));
    EXPECT_TRUE(client.menu->showing);
}

// menuFire() closes the menu here without performing an entry. Choosing by index or receiving a
// result after that must not reach the old "Vứt bỏ", which would throw something away.
TEST_F(AutoFeaturesTest, TheEntriesOfAClosedMenuAreNotChosenAgain) {
    openMenu({"Vứt bỏ"});
    client.menu->menuFire();
    features.chooseServerEntry(0);
    features.onIntrinsicResult("không có gì");
    EXPECT_EQ(listener.chosen, Commands());
}

TEST_F(AutoFeaturesTest, TwentyAreBoughtOneAfterTheOther) {
    features.autoBuyItem = addToBag(12, 0);
    runFor(10000);
    // A purchase goes out as moneyUpdate. The list must hold exactly twenty of them and nothing
    // else, after which the notice reports the end.
    EXPECT_EQ(newRequests(), Commands(20, Cmd::moneyUpdate));
    EXPECT_EQ(lastNotice(), "Đã tự động mua xong 20 Món 12");
}

TEST_F(AutoFeaturesTest, AnItemIsUsedAgainWhenItsEffectIsOver) {
    const ItemPtr drink = addToBag(380, 7, 5);
    features.toggleAutoItem(drink, true);
    runFor(9900);
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 0) << "it waits for the effects that still run";
    // Without an answer the item must not be used a second time, so three seconds give one
    // request.
    isServerSilent = true;
    runFor(3000);
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 1);
    auto& effects = client.players->playerEffects;
    // A running effect is matched to the item by its icon id. The server answers again from here
    // on, so only the effect can be what holds the item back.
    effects.push_back(std::make_shared<TimedEffect>(client, drink->itemTemplate->iconId, 60));
    isServerSilent = false;
    runFor(3000);
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 1) << "it still works";
    effects.clear();
    runFor(1000);
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 2);
    features.toggleAutoItem(drink, false);
    runFor(3000);
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 2);
}

TEST_F(AutoFeaturesTest, WhatWasRefusedADeadOrLostPlayerIsStillUsedLater) {
    features.toggleAutoItem(addToBag(380, 7), true);
    isServerSilent = true;
    // The event happens while the request is still open, and only then does the refusal arrive. It
    // must be put down to the event and not to the item, which stays on the list. A failed ASSERT
    // leaves just this lambda, not the test.
    const auto useUntil = [&](auto happen) {
        newRequests();
        runFor(11000);
        ASSERT_EQ(newRequests(), Commands{Cmd::useItemQuestion});
        happen();
        refuse("Hãy hồi sinh trước đã.");
        runFor(5000);
        me->hp = me->hpMax;
        runFor(5000);
        EXPECT_EQ(features.autoItems.size(), 1u);
    };
    useUntil([&] { me->hp = 0; });
    // Here the connection is lost instead: the login ends and what was awaited is forgotten, so
    // the late refusal belongs to no request.
    useUntil([&] {
        client.automation->endLogin();
        client.awaited->forget();
    });
}

TEST_F(AutoFeaturesTest, StarsAreRaisedUpToTheTarget) {
    constexpr std::int64_t gold = 2'000'000'000;
    client.map->mapId = 5;
    me->gold = gold;
    const ItemPtr item = addToBag(3, 4);
    const auto stars = std::make_shared<ItemOptionTemplate>();
    stars->id = 107;
    // The stars of an item are the value of its option 107. It starts at 2 with 3 wanted, so one
    // more is needed.
    item->options.emplace_back().optionTemplate = stars;
    item->options.back().value = 2;
    features.autoCrystallise = true;
    layForStars(item);
    features.crystalliseTargetStars = 3;
    runFor(200);
    EXPECT_EQ(features.crystalliseState, CrystalliseState::crystallising);
    isServerSilent = true;
    newRequests();
    runFor(3000);
    EXPECT_EQ(newRequests(), Commands{Cmd::combine}) << "once, until the server answers";
    // Delivers the answer that was held back. Only then may the feature react to the menu, where
    // it takes the first entry to upgrade.
    answer();
    openMenu({"Nâng cấp", "Từ chối"}, 21);
    runFor(200);
    EXPECT_EQ(listener.chosen, Commands{1});

    // Reaching the target ends the work on this item and lets go of it, while the switch itself
    // stays on.
    item->options.back().value = 3;
    runFor(500);
    EXPECT_EQ(features.crystalliseState, CrystalliseState::targetReached);
    EXPECT_FALSE(features.crystalliseItem);

    newRequests();
    layForStars(addToBag(3, 4));
    runFor(500);
    EXPECT_EQ(newRequests(), Commands()) << "how many stars this one gets has not been said";
    // The same item can be taken up again with its 3 stars once a higher target is set.
    layForStars(item);
    features.crystalliseTargetStars = 7;
    runFor(500);
    EXPECT_GT(sent.count(Cmd::combine), 0);
    features.autoCrystallise = false;
    newRequests();
    runFor(500);
    EXPECT_EQ(newRequests(), Commands()) << "switching it off ends the wait for the menu";

    features.autoCrystallise = true;
    runFor(500);
    EXPECT_EQ(features.crystalliseState, CrystalliseState::crystallising);
    // The answer still under way refills the list, which alone could look like an item to go on
    // with. The closed panel has to count for more.
    client.panel->isShown = false;  // and its list is filled once more by the answer under way
    newRequests();
    answer();
    runFor(500);
    EXPECT_EQ(newRequests(), Commands()) << "who closes the panel has had enough";
    EXPECT_EQ(features.crystalliseState, CrystalliseState::targetReached);
}

TEST_F(AutoFeaturesTest, GoldBarsAreSoldForTheWantedStarsUntilNoneIsLeft) {
    client.map->mapId = 5;
    features.autoCrystallise = true;
    layForStars(addToBag(3, 4));
    addToBag(457, 9);
    runFor(1000);
    EXPECT_EQ(newRequests(), Commands()) << "nobody has asked for a star";
    features.crystalliseTargetStars = 3;
    features.startCrystallise();
    // Two bars in 400 ms: one is sold about every 200 ms, through the request for using an item.
    runFor(400);
    EXPECT_EQ(newRequests(), Commands(2, Cmd::useItemQuestion));
    // Selling depends on the map: it pauses on map 6 and goes on by itself back on map 5, without
    // another start.
    client.map->mapId = 6;
    runFor(2000);
    EXPECT_EQ(newRequests(), Commands()) << "the player has left";
    client.map->mapId = 5;
    runFor(400);
    EXPECT_GT(sent.count(Cmd::useItemQuestion), 0);
    // Just above sixty billion no further bar is sold, although some are left.
    me->gold = 60'000'000'001;
    newRequests();
    runFor(400);
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 0) << "there is enough";
    me->gold = 0;
    // Removes the bars, which were added to the bag last. With 2 billion in gold the feature stays
    // on; with 1 billion, the part that is kept, it switches itself off.
    me->bag.pop_back();
    me->gold = 2'000'000'000;
    runFor(1000);
    EXPECT_TRUE(features.autoCrystallise) << "what they have brought is spent first";
    me->gold = 1'000'000'000;  // which is kept
    features.startCrystallise();
    runFor(100);
    EXPECT_FALSE(features.autoCrystallise);
}

// This menu is opened with showMenu(), as the player's own, while an intrinsic is wanted. The
// single request at the end shows that none was sent in the five seconds it was open.
TEST_F(AutoFeaturesTest, AMenuOfThePlayerIsLeftAlone) {
    features.intrinsicTargetPercent = 5;
    client.menu->showMenu(entriesOf({"Mua", "Mua số lượng"}));
    runFor(5000);
    EXPECT_EQ(listener.chosen, Commands());
    EXPECT_TRUE(client.menu->showing);
    client.menu->menuFire();
    runFor(600);
    EXPECT_EQ(sent.count(Cmd::intrinsic), 1);
}

TEST_F(AutoFeaturesTest, WhatTheServerRefusesIsNotAskedForAgain) {
    client.modSettings->addOnButtonsEnabled = true;
    client.map->mapId = 5;
    me->gold = 2'000'000'000;
    features.intrinsicTargetPercent = 5;
    features.autoBuyItem = addToBag(12, 0);
    features.autoCrystallise = true;
    layForStars(addToBag(3, 4));
    features.crystalliseTargetStars = 3;
    features.toggleAutoItem(addToBag(380, 7), true);
    isServerSilent = true;
    // A turn lasts eleven seconds, longer than the ten that pass before an item is used, and ends
    // with a refusal for whatever is then being waited for.
    for (int turn = 0; turn < 2; ++turn) {  // two speak by menus
        runFor(11000);
        refuse("Không đủ tiền.");
    }
    // Shows that these two had really asked. Otherwise the silence at the end would prove nothing.
    EXPECT_GT(sent.count(Cmd::combine), 0);
    EXPECT_GT(sent.count(Cmd::useItemQuestion), 0);
    newRequests();
    runFor(5000);
    EXPECT_EQ(newRequests(), Commands());
}

TEST_F(AutoFeaturesTest, ARaiseTakesWhatCanBePaidAndNoMoreThanWanted) {
    me->hpPerPoint = 20;
    me->baseHp = 100;
    features.statIndex = 0;
    features.setStatTarget("400");
    // Skips the two bytes in front of the number of points in the last request.
    const auto pointsAsked = [&] {
        ByteReader in = sent.lastPayload();
        in.readByte();
        in.readByte();
        return in.readShort();
    };
    runFor(1000);
    // From 100 to 400 at 20 a point would take 15 points, but the request asks for 10, a step that
    // does not overshoot the target.
    EXPECT_EQ(pointsAsked(), 10);
    runFor(4000);  // nothing comes of it
    // As the value has not moved, the step falls to a single point.
    EXPECT_EQ(pointsAsked(), 1);
    // One point has worked, 100 + 20 = 120, so the raise goes on with steps of 1. When six more
    // seconds bring no change, it gives up and the stat index returns to -1.
    me->baseHp = 120;
    runFor(1000);
    EXPECT_EQ(pointsAsked(), 1);
    runFor(6000);
    EXPECT_EQ(features.statIndex, -1);
}

TEST_F(AutoFeaturesTest, AnotherCharacterInheritsNothing) {
    // Makes character 7 the known one before anything is begun; otherwise the next call with 7
    // could count as a change.
    client.automationLoop->onOwnCharacter(7, "ba");
    const auto begin = [&] {
        features.statIndex = 0;
        features.setStatTarget("400");
        features.intrinsicTargetPercent = 5;
        client.travel->travelTo(3);
        client.massKill->goBackEnabled = features.autoWorldChat = true;
        client.modHud->bossNotices = {std::make_shared<BossNotice>()};
    };
    // All parts are joined, so one that was lost is enough to fail the check for the same
    // character.
    const auto isBegun = [&] {
        return features.statIndex == 0 && features.intrinsicTargetPercent == 5 &&
               client.modHud->bossNotices.size() == 1 && client.xmapHooks->travelling &&
               client.massKill->goBackEnabled && features.autoWorldChat;
    };
    begin();
    client.automationLoop->onOwnCharacter(7, "ba");
    EXPECT_TRUE(isBegun()) << "the same one is back";
    // Another id has to end what was under way for the first: raise, search, travel, way back,
    // world chat and the boss notices.
    client.automationLoop->onOwnCharacter(8, "tư");
    EXPECT_EQ(features.statIndex, -1);
    EXPECT_EQ(features.intrinsicTargetPercent, -1);
    EXPECT_FALSE(client.xmapHooks->travelling || client.massKill->goBackEnabled || features.autoWorldChat);
    EXPECT_TRUE(client.modHud->bossNotices.empty());
}

TEST_F(AutoFeaturesTest, TheWayToTheLuckyWheelLeadsThroughItsMenus) {
    client.map->mapId = 45;
    features.autoLuckyWheel = true;
    runFor(20);
    EXPECT_EQ(me->x, 450);
    newRequests();
    // The steps on the way are about a second apart, so each stretch of 1020 ms leaves room for
    // one of them.
    runFor(1020);
    EXPECT_EQ(newRequests(), Commands{Cmd::openUiMenu});
    // The wanted caption is broken over two lines and must still be found, here as entry 2. The
    // question after it is answered with entry 1.
    openMenu({"Nói chuyện", "Vòng quay\nmay mắn", "Từ chối"}, 19);
    runFor(1020);
    openMenu({"Đồng ý", "Từ chối"}, 19);
    runFor(1020);
    EXPECT_EQ(listener.chosen, (Commands{2, 1}));

    client.dialogs->currentScreen = client.luckyWheelScreen.get();
    me->gold = 1'000'000'000;
    isServerSilent = true;
    runFor(3000);
    EXPECT_EQ(sent.count(Cmd::luckyWheel), 1) << "it waits for the prizes";
    // A hint from the server ends the wait for the prizes without ending the feature, so a second
    // spin follows.
    client.awaited->onMessage(Message(Cmd::serverHint));
    runFor(1100);
    EXPECT_EQ(sent.count(Cmd::luckyWheel), 2) << "a full chest was only a word";
    // At 200 million the gold is no longer spent: the answer brings no third spin and the feature
    // switches itself off.
    me->gold = 200'000'000;
    client.awaited->onMessage(Message(Cmd::serverHint));
    runFor(1100);
    EXPECT_EQ(sent.count(Cmd::luckyWheel), 2) << "the rest is kept";
    EXPECT_FALSE(features.autoLuckyWheel);
}

TEST_F(AutoFeaturesTest, TheWayBackAfterADeathEndsAtTheStoredSpot) {
    MassKillSettings& settings = *client.massKill;
    settings.goBackEnabled = true;
    settings.goBackMapId = client.map->mapId = 3;
    settings.goBackZoneId = client.map->zoneId = 2;
    settings.goBackX = 700;
    settings.goBackY = floorY;
    // Map and zone already match the stored spot and the player is alive, so there is nothing to
    // ask for.
    runFor(4000);
    EXPECT_EQ(newRequests(), Commands());

    me->hp = 0;
    runFor(5000);
    EXPECT_EQ(newRequests(), Commands{Cmd::returnTownFromDead});
    me->hp = 100;
    // Only the zone differs now, so a change of zone is the one thing to request. The test then
    // sets the zone itself, as the server's consent would.
    client.map->zoneId = 5;
    runFor(7000);
    EXPECT_GT(sent.count(Cmd::changeZone), 0);
    client.map->zoneId = 2;
    runFor(3000);
    EXPECT_EQ(me->x, 700);
    // Arriving means more than standing at x 700: fighting is on again and the way back is no
    // longer marked as running.
    EXPECT_TRUE(client.players->autoFight.on);
    EXPECT_FALSE(settings.goBackRunning);
}

TEST_F(AutoFeaturesTest, WhoIsBeingRevivedIsNotSentHome) {
    // Both features want to act on the death. While the revival is unanswered it goes first, and
    // the return to town has to wait for its outcome.
    client.massKill->goBackEnabled = features.autoRevive = isServerSilent = true;
    me->hp = 0;
    runFor(4000);
    EXPECT_EQ(newRequests(), Commands{Cmd::meRevive});
    refuse("Không đủ ngọc.");
    runFor(9000);
    EXPECT_GT(sent.count(Cmd::returnTownFromDead), 0) << "it was refused";

    // The refusal had ended the revival, so it is switched on again for the second case, in which
    // the server does answer but the player stays dead.
    features.autoRevive = true;
    newRequests();
    // A message arrives each second, so the wait for an answer keeps ending. The feature must
    // still notice after some tries that nothing has changed and send the player to town.
    for (int seconds = 0; seconds < 15; ++seconds) {
        runFor(1000);
        client.awaited->onMessage(Message(Cmd::serverNoticeLine));  // "Không đủ ngọc", for one
    }
    EXPECT_GT(sent.count(Cmd::returnTownFromDead), 0) << "nothing comes of it";
}

TEST_F(AutoFeaturesTest, AWayBackThatIsSwitchedOffMovesNobody) {
    MassKillSettings& settings = *client.massKill;
    settings.goBackEnabled = true;
    settings.goBackMapId = 3;
    runFor(1500);
    EXPECT_TRUE(settings.goBackRunning);
    EXPECT_TRUE(client.xmapHooks->travelling);
    // Only the travel is stopped, not the way back, which therefore starts it again within the
    // next 4.5 seconds.
    client.travel->stopTravel();
    runFor(4500);
    EXPECT_TRUE(client.xmapHooks->travelling) << "a travel that ended short begins anew";
    // Switching off must also end the travel that the way back had begun. The position is read
    // after this point and may not change during nine seconds.
    settings.goBackEnabled = false;
    settings.goBackMapId = settings.goBackZoneId = -1;
    const int x = me->x;
    runFor(9000);
    EXPECT_EQ(me->x, x);
    EXPECT_FALSE(settings.goBackRunning || client.xmapHooks->travelling);
}

}  // namespace
