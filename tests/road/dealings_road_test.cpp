/*
 * Plays trade, tasks, clans, skills, rankings, duels and the lucky wheel with the game's client
 * against the practice server. A test sends a request and then polls with until() until the answer
 * shows in the client's own state, because answers come later than the call. Where a special
 * beginning is needed, the player is changed inside server->run and the server sends the news.
 * ASSERT guards what later lines depend on, EXPECT the rest.
 */
#include "base/game_sound.h"
#include "net/server_connection.h"
#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "panels/rank_entry.h"
#include "panels/task_hint.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "requests/request_sender.h"
#include "screens/front/start_menu_screen.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/radar_screen.h"
#include "session/logout.h"
#include "tests/road/road.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "world/data/clan.h"
#include "world/data/item.h"
#include "world/data/task_record.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

class DealingsRoad : public Road {
protected:
    // Waits for the first task, because tests read me().task without asking whether it is there.
    void SetUp() override {
        enterWorld();
        ASSERT_TRUE(until([&] { return me().task != nullptr; }));
    }

    RequestSender& ask() { return *client().requests; }

    // Puts the player into a chosen lesson without playing the ones before it. The progress is
    // stored first and the task sent last, so that the client hears the new progress. Nothing
    // waits here: the caller has to poll until the client has caught up.
    void takeUp(practice::Progress progress, int map) {
        server->run([&] {
            practice::Session& session = *server->sessions.front();
            session.visitor->player->progress = progress;
            server->world->bring(session, map);
            practice::sendTask(session, *session.visitor->player);
        });
    }
    /// Talks to an NPC and takes what its menu offers at this place.
    void choose(int npc, int entry) {
        ask().openNpcMenu(npc);
        ASSERT_TRUE(until([&] { return client().menu->showing; }));
        // Marked closed by hand, so that the next wait for a menu can't be satisfied by this one.
        client().menu->showing = false;
        ask().confirmNpcMenu(npc, entry);
    }
};

TEST_F(DealingsRoad, ThingsAreWornImprovedSoldAndBought) {
    constexpr int putOn = 4, clothesSeller = 8, jeweller = 27;
    const int oldBody = me().bodyId;
    ask().moveItem(putOn, 0);
    ASSERT_TRUE(until([&] { return me().bodyId != oldBody; }));
    EXPECT_EQ(me().equipment[0]->options.size(), 4u);

    choose(jeweller, 0);
    ASSERT_TRUE(until([&] { return client().panel->kind == PanelKind::combine; }));
    constexpr int trousers = 1;
    // The place of the stones in the bag. With none there the difference equals the bag's size,
    // and at() below refuses it instead of reading past the end.
    const auto stones = static_cast<std::size_t>(
        std::ranges::find_if(
            me().bag, [](const ItemPtr& item) { return item && item->itemTemplate->name == "Đá lục"; }) -
        me().bag.begin());
    const int stoneCount = me().bag.at(stones)->quantity;
    ask().combine(1, {me().bag[trousers]->index, me().bag[stones]->index});
    // Any result other than none will do, so the test doesn't depend on whether the improvement
    // succeeds. One stone has to be gone in either case.
    ASSERT_TRUE(until([&] { return client().panel->combineEffect.state != CombineResult::none; }));
    EXPECT_TRUE(until([&] { return me().bag[stones]->quantity == stoneCount - 1; }));

    choose(clothesSeller, 0);
    ASSERT_TRUE(until([&] { return client().panel->kind == PanelKind::shop; }));
    // Read before buying, as the checks below measure from it. At a price of 500, three pieces
    // must leave exactly gold - 1500.
    const std::int64_t gold = me().gold;
    const Item& offered = *client().panelShared->shopItems[2][2];
    // With a price of zero the next check would hold at once, without a purchase.
    ASSERT_GT(offered.goldPrice, 0);
    ask().buyItem(0, offered.itemTemplate->id, 3);
    EXPECT_TRUE(until([&] { return me().gold == gold - 3 * offered.goldPrice; }));

    ask().saleItem(1, 1, trousers);
    EXPECT_TRUE(until([&] { return !me().bag[trousers]; }));
    EXPECT_TRUE(until([&] { return me().gold > gold - 3 * offered.goldPrice; }));
}

TEST_F(DealingsRoad, TheHandLeadsANewPlayerThroughTheLessonAtHome) {
    constexpr int slope = 40, house = 22, village = 7, elder = 1, chest = 3, beanTree = 4;
    constexpr int fromChest = 0, harvest = 0;
    takeUp({practice::lessonAtHome, 0, 0}, slope);
    const MapBackground& map = *client().map;
    const TaskHint& hand = *client().taskHint;
    ASSERT_TRUE(until([&] { return map.mapId == slope && hand.hintOn && hand.hintX > me().x; }));
    // Lets go of the key first, so that the press counts as a new one even if an earlier walk
    // still holds it. The key then stays down, and he keeps walking after the call.
    const auto walkRight = [&] {
        player.host->act({.kind = platform::InputKind::keyUp, .key = platform::Key::right});
        player.host->act({.kind = platform::InputKind::keyDown, .key = platform::Key::right});
    };
    walkRight();
    ASSERT_TRUE(until([&] { return map.mapId == house && !client().players->mapLoading; }));

    // The step, the NPC found for it and the place of the hand have to agree in the same moment,
    // as they may catch up one after another.
    const auto isPointedAt = [&](int npc, int step) {
        return until([&] {
            const NpcPtr target = client().scene->findTaskNpc();
            return me().task->stepIndex == step && target && target->npcTemplate->id == npc &&
                   hand.hintX == target->x;
        });
    };
    EXPECT_TRUE(isPointedAt(elder, 2));
    // Sixty pixels before the right edge, for example 540 on a map 600 wide. Passing it and then
    // standing left of it with no map loading shows that he reached the exit and was put back.
    const int doorway = map.mapWidthPx - 60;
    walkRight();
    EXPECT_TRUE(until([&] { return me().x > doorway; }));
    ASSERT_TRUE(until([&] { return me().x < doorway && !client().players->mapLoading; }))
        << "he is sent back";
    EXPECT_EQ(map.mapId, house);
    // The NPC's words come in a popup that Enter closes. The closing is checked without a wait, so
    // it must not depend on an answer from the server.
    const auto hearElder = [&] {
        ask().openNpcMenu(elder);
        ASSERT_TRUE(until([&] { return client().infoPopups->currentPopup != nullptr; }));
        player.host->step(12);  // he reads it
        player.host->key(platform::Key::enter);
        EXPECT_FALSE(client().infoPopups->currentPopup);
    };
    hearElder();
    ASSERT_TRUE(isPointedAt(chest, 3));
    ask().moveItem(fromChest, 0);
    ASSERT_TRUE(until([&] { return me().task->stepIndex == 4; }));
    client().panel->closeNow();
    ASSERT_TRUE(isPointedAt(beanTree, 4));
    choose(beanTree, harvest);
    ASSERT_TRUE(isPointedAt(elder, 5));
    hearElder();
    ASSERT_TRUE(until([&] { return me().task->taskId == 1; }));
    // The same walk that was turned back at step 2 now has to lead out.
    walkRight();
    EXPECT_TRUE(until([&] { return map.mapId == village; })) << "the way is free";
}

TEST_F(DealingsRoad, TheHandShowsTheWayToTheNextLessons) {
    constexpr int village = 7, outskirts = 43, scarecrow = 0, basket = 73, pest = 5;
    const TaskHint& hand = *client().taskHint;
    // The hand has to stand at the middle of the exit's label: with x 100 and width 60 that is
    // 130. The name only has to begin the first line.
    const auto isPointedAtExit = [&](const std::string& name) {
        return until([&] {
            const auto& labels = client().mapPopups->popups;
            return std::ranges::any_of(labels, [&](const MapPopupPtr& label) {
                return label->lines.front().starts_with(name) && hand.hintX == label->x + label->boxWidth / 2;
            });
        });
    };
    // Several monsters of a kind may be about, so one that is marked as the target and stands
    // exactly at the hand's x is enough.
    const auto isPointedAtMonster = [&](int kind) {
        return until([&] {
            return std::ranges::any_of(client().scene->monsters, [&](const MonsterPtr& monster) {
                return monster->templateId == kind && monster->hintTarget && hand.hintX == monster->x;
            });
        });
    };
    takeUp({1, 0, 0}, village);
    EXPECT_TRUE(isPointedAtMonster(scarecrow));
    takeUp({1, 1, 0}, village);
    EXPECT_TRUE(isPointedAtExit("Nhà"));
    takeUp({2, 0, 0}, village);
    EXPECT_TRUE(isPointedAtExit("Sườn"));
    takeUp({3, 0, 0}, outskirts);
    client().players->taskHints.hintTask3Seen = true;  // the map was open
    EXPECT_TRUE(isPointedAtMonster(pest));

    server->run([&] {
        practice::Session& session = *server->sessions.front();
        practice::Place& place = *session.visitor->place;
        // He is set at the beast's home before he strikes. The fight happens on the server alone,
        // and the client has to learn of it through the task count.
        session.visitor->x = place.beasts[0].home.x;
        while (place.beasts[0].hp > 0) server->world->attackBeast(session, 0);
        EXPECT_EQ(place.items.back().itemId, basket);
        server->world->pickUp(session, place.items.back().id);
    });
    EXPECT_TRUE(until([&] { return me().task->count == 1; }));
}

TEST_F(DealingsRoad, TheFirstTaskLeadsToANeighbourAndANewShirt) {
    constexpr int putOn = 4, chest = 3, neighbour = 8;
    const int first = me().task->taskId;
    ask().openNpcMenu(chest);
    ask().openNpcMenu(neighbour);
    ASSERT_TRUE(until([&] { return me().task->stepIndex == 1; }));
    ask().moveItem(putOn, 0);
    EXPECT_TRUE(until([&] { return me().task->taskId == first + 1; }));
    // Read after the task id has changed, so these are the counts of the following task, not the
    // first one's.
    EXPECT_EQ(me().task->stepCounts, (std::vector{3, 1}));
}

TEST_F(DealingsRoad, AClanTakesThePlayerInAndHearsHim) {
    constexpr int say = 0, join = 2;
    ask().searchClan("diều");
    ASSERT_TRUE(until([&] { return !client().panel->clanTab.foundClans.empty(); }));
    ask().sendClanMessage(join, "", client().panel->clanTab.foundClans[0]->clanId);
    ASSERT_TRUE(until([&] { return me().clan != nullptr; }));
    EXPECT_EQ(client().panel->clanTab.ownMembers.size(), 3u);
    ask().sendClanMessage(say, "Chào cả bang!", 0);
    ASSERT_TRUE(until([&] { return client().clanMessages->entryList.size() == 1; }));
    EXPECT_EQ(client().clanMessages->entryList.firstElement()->lines,
              std::vector<std::string>{"Chào cả bang!"});
    client().logout->resetToLoginScreen(*client().startMenuScreen);
    ASSERT_TRUE(until([&] { return client().mainSession->hasAnswered(); }));
    enterAgain(player, "binhan");
    ASSERT_TRUE(until([&] { return me().clan != nullptr; }));
    // Exactly one: the line has to be there after the new login and must not stand there twice.
    EXPECT_EQ(client().clanMessages->entryList.size(), 1);
    constexpr int guide = 5, yes = 0;
    // Leaving asks back first. Until yes is sent he is still a member, which is checked while the
    // menu is open.
    ask().leaveClan();
    ASSERT_TRUE(until([&] { return client().menu->showing; }));
    EXPECT_TRUE(me().clan);
    ask().confirmNpcMenu(guide, yes);
    EXPECT_TRUE(until([&] { return me().clan == nullptr; }));
}

TEST_F(DealingsRoad, WhoTransformsIsHeldUntilTheServerGivesHimHisNewShape) {
    // Set by hand, so that its return to false shows the answer at work. A flag that was false
    // from the start would prove nothing.
    me().transformed = true;
    ask().sendSkillPhase(SkillPhase::transform);
    ASSERT_TRUE(until([&] { return me().poseState != 0; }));
    EXPECT_FALSE(me().transformed);
}

TEST_F(DealingsRoad, TheUltimateSkillIsLearnedWhereTheSkillPageSays) {
    constexpr int ultimate = 26, lesson = 1;
    // He must not know it beforehand, or the wait below would be over at once.
    EXPECT_FALSE(me().findOwnSkill(ultimate));
    choose(practice::towerNpc, lesson);
    EXPECT_TRUE(until([&] { return me().findOwnSkill(ultimate) != nullptr; }));
}

TEST_F(DealingsRoad, TheStrongestLeadsTheRanking) {
    server->run([&] { server->sessions.front()->visitor->player->power = 1'000'000; });
    ask().requestTopList("", 0);
    ASSERT_TRUE(until([&] { return !client().panel->ranking.rankingList.empty(); }));
    EXPECT_EQ(client().panel->ranking.rankingList.front()->name, me().name);
    EXPECT_EQ(client().panel->ranking.rankingList.front()->infoText, "Sức mạnh 1m");
}

TEST_F(DealingsRoad, AFriendIsVisitedAndChallenged) {
    constexpr int friendly = 900'000, yes = 0;
    // First from afar, where the challenge is refused. The same call has to work once the friend
    // has been visited.
    ask().pvpAction(0, 3, friendly);
    EXPECT_TRUE(player.reads("không ở đây"));
    ask().teleportToPlayer(friendly);
    ASSERT_TRUE(until([&] { return client().scene->findCharById(friendly) != nullptr; }));
    EXPECT_FALSE(me().canAttackCharacter(client().scene->findCharById(friendly).get()));
    ask().pvpAction(yes, 3, friendly);
    EXPECT_TRUE(until([&] { return me().canAttackCharacter(client().scene->findCharById(friendly).get()); }));
}

TEST_F(DealingsRoad, TheWheelPaysOutAndACardComesIntoUse) {
    constexpr int fairMaster = 42, listCards = 0, useCard = 1, frog = 3;
    server->run([&] {
        practice::Session& session = *server->sessions.front();
        // One coin in the last slot, so that of the two capsules chosen below one is paid with the
        // coin and the other with gold.
        session.visitor->player->bag.back() = {practice::luckyCoin, 1};
        practice::sendBag(session);
    });
    choose(fairMaster, 0);
    LuckyWheelScreen& wheel = *client().luckyWheelScreen;
    ASSERT_TRUE(player.sees(wheel));
    const std::int64_t gold = me().gold;
    player.host->step(12);  // he looks first
    player.host->key(platform::Key::digit2);
    player.host->key(platform::Key::digit3);
    ASSERT_TRUE(until([&] { return wheel.paidCount() == 1; })) << "the other one takes a coin";
    wheel.pressSpin();
    ASSERT_TRUE(until([&] { return wheel.state == WheelState::panelSliding; }));
    EXPECT_TRUE(wheel.slots[1].revealed);
    // Two capsules were chosen, but the gold falls by one price: at 100 each it drops by 100, not
    // 200.
    EXPECT_EQ(me().gold, gold - wheel.pricePerCapsule);
    EXPECT_FALSE(me().bag.back()) << "the coin is gone";
    wheel.pressWheelButton(WheelButton::close);

    server->run([&] { server->sessions[0]->visitor->player->hunted[frog] = 1; });
    ask().radarAction(listCards, -1);
    ASSERT_TRUE(player.sees(*client().radarScreen));
    ask().radarAction(useCard, frog);
    EXPECT_TRUE(until([&] { return client().radarScreen->activeEntries.size() == 1; }));
}
