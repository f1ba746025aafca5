/*
 * Checks that the client's automatic helpers and a hasty player cause the same on the server
 * however late its answers come. FarServer takes the dispatcher's place as listener, queues what
 * arrives and hands it on after a frame once it is due by the game's clock. FarRoad puts it up
 * after entering the world and extends the frame hook, so that unasked updates are mixed in and
 * each frame waits for the real server. Requests aren't delayed, so a test lets the client settle
 * before it compares both sides.
 */
#include <algorithm>
#include <deque>
#include <numeric>

#include "automation/auto_features.h"
#include "automation/mass_kill_settings.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/message.h"
#include "messages/message_dispatcher.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "panels/panel_actions.h"
#include "platform/threads.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "tests/road/road.h"
#include "ui/command.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/data/item_templates.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// Hands over later what the server says, by the game's clock, and seldom all that belongs together at once.
class FarServer : public IMessageHandler {
public:
    // Takes over both the connection's listener and the hook after each frame. Both hold a bare
    // pointer to this object, so it must not be moved, and the host has to outlive it.
    FarServer(HeadlessApp& app, int delayMs) : host(app), delay(delayMs) {
        host.client().mainSession->setListener(this);
        host.afterFrame = [this] { deliver(); };
    }
    // Clears the whole hook, with whatever was wrapped around it, and gives the connection back to
    // the dispatcher. Messages still waiting in the queue are dropped.
    ~FarServer() override {
        host.afterFrame = nullptr;
        host.client().mainSession->setListener(&next());
    }
    // Holds everything back until then, while messages go on queueing. A new call replaces the
    // earlier end, and 0 means no pause. The due times don't move, so much may be overdue
    // afterwards.
    void pauseFor(int ms) { pauseEnd = host.client().now() + ms; }
    /// Both ways are as short as can be, however busy the machine is: only the game's clock counts.
    void waitForServer() {
        // Set before sending, since the answer clears it. The answer comes behind all that the
        // server said earlier on this connection, so once it is here, those messages are in the
        // queue as well.
        isEchoAwaited = true;
        host.client().mainSession->sendMessage(std::make_shared<Message>(echo));
        // Sleeps a millisecond at a time and gives up after 1000 tries, so a dead connection can't
        // hang the test.
        for (int tries = 0; isEchoAwaited && tries < 1000; ++tries) {
            host.client().mainSession->drainReceived();
            platform::sleepMs(1);
        }
    }
    void onMessage(Message& message) override {
        // Swallows the one answer that waitForServer asked for. The exchange runs only for this
        // command and clears the flag, so the next such message goes into the queue like others.
        if (message.command == echo && std::exchange(isEchoAwaited, false)) return;
        // The message is copied, as it has to outlast this call. The delay is the same for all of
        // them, so the queue stays sorted by due time and its front is the next one due.
        late.emplace_back(host.client().now() + delay, message);
    }
    // Changes of the connection are passed on at once and may overtake messages that are still
    // queued.
    void onConnectionFail(bool isMain) override { next().onConnectionFail(isMain); }
    void onDisconnected(bool isMain) override { next().onDisconnected(isMain); }
    void onConnectOK(bool isMain) override { next().onConnectOK(isMain); }

private:
    static constexpr int echo = Cmd::zoneList;  // each request has an answer

    IMessageHandler& next() { return *host.client().dispatcher; }
    // Hands over at most three messages a frame, so that an answer in several parts is seen half
    // arrived. Those 500 ms or more overdue are exempt: of ten messages 600 ms late all ten go
    // out, of ten just due only three, the rest in later frames.
    void deliver() {
        constexpr int packet = 3, behindMs = 500;
        const std::int64_t now = host.client().now();
        for (int handed = 0; now >= pauseEnd && !late.empty() && late.front().first <= now; ++handed) {
            if (handed >= packet && now - late.front().first < behindMs) break;
            // Taken out of the queue before it is handled, so that the handler may cause new
            // entries or a pause without disturbing this one.
            Message message = std::move(late.front().second);
            late.pop_front();
            next().onMessage(message);
        }
    }
    HeadlessApp& host;
    const int delay;
    bool isEchoAwaited = false;
    std::int64_t pauseEnd = 0;
    std::deque<std::pair<std::int64_t, Message>> late;
};

/// However late the answers come, the same happens on the server.
class FarRoad : public Road, public testing::WithParamInterface<int> {
protected:
    // More than the 2,147,483,647 that fits into 32 bits, hence the 64-bit type.
    static constexpr std::int64_t plenty = 3'000'000'000;
    static constexpr int picturesASecond = 10;  // nobody looks

    void SetUp() override {
        enterWorld();
        // The tests work out their targets from hpPerPoint, so it has to have arrived.
        ASSERT_TRUE(until([&] { return !me().bag.empty() && me().hpPerPoint > 0; }));
        server->run([&] {
            session().visitor->player->gold = plenty;
            session().visitor->player->potential = 5'000'000;
            practice::sendMoney(session());
        });
        ASSERT_TRUE(until([&] { return me().gold == plenty; }));
        // Only now does the line become slow; entering the world and receiving the gold were not
        // delayed.
        far = std::make_unique<FarServer>(*player.host, GetParam());
        // Keeps a copy of FarServer's hook and calls it first. The wait comes last, so that
        // answers to this frame's requests and noise are queued before the next frame, whatever
        // the speed of the machine.
        player.host->afterFrame = [this, deliver = player.host->afterFrame] {
            deliver();
            if (++frames % 2 == 0) makeNoise();
            far->waitForServer();
        };
        player.host->machine.window->setFrameRate(picturesASecond);
    }
    void TearDown() override { far.reset(); }

    /// His things and numbers come anew all the time, and people chat: no answer to anything.
    void makeNoise() {
        // This goes through the slow line like any answer. Code that takes the next bag or money
        // message for the reply to its own request is caught by it.
        server->run([&] {
            practice::sendBag(session());
            practice::sendMoney(session());
            practice::sendStats(session(), *session().visitor->player);
            ByteWriter line;
            line.writeUTF("");
            line.writeUTF("Ai đi săn không?");
            session().send(Cmd::chatMessage, line);
        });
    }
    // Long enough for twice the delay and a second more, at 20 ms a step: 50 steps for 0 ms, 90
    // for 400 and 250 for 2000.
    void settle() { player.host->step(2 * GetParam() / 20 + 50); }
    // Asks the server's own player, not the client's picture of him. The look runs inside
    // server->run and has to return a plain value, which is copied out before the call ends.
    template <class Look>
    auto there(Look look) {
        decltype(look(*session().visitor->player)) seen{};
        server->run([&] { seen = look(*session().visitor->player); });
        return seen;
    }
    // Adds up all slots, because one kind may lie in several: stacks of 5 and 3 give 8.
    int countThere(int itemId) {
        return there([&](const practice::Player& who) {
            return std::accumulate(who.bag.begin(), who.bag.end(), 0,
                                   [&](int sum, const practice::BagSlot& slot) {
                                       return sum + (slot.itemId == itemId ? slot.count : 0);
                                   });
        });
    }
    void goTo(int map) {
        server->run([&] { server->world->bring(session(), map); });
        ASSERT_TRUE(until([&] { return client().map->mapId == map; }));
        settle();
    }
    practice::Session& session() { return *server->sessions.front(); }
    AutoFeatures& features() { return *client().autoFeatures; }
    // The client's view, which lags behind countThere by the delay. Null if he has none.
    ItemPtr itemInBag(int templateId) { return findItem(me().bag, templateId); }

    std::unique_ptr<FarServer> far;
    int frames = 0;
};

TEST_P(FarRoad, WhatIsPaidForIsPaidOnce) {
    constexpr int seller = 8, bean = 60, drink = 64, points = 100;
    // Once without a pause and once with 15 seconds of silence, in which the helper must not take
    // the missing answer for a lost request and pay again.
    for (const int pauseMs : {0, 15000}) {
        const int raised = there([](const practice::Player& who) { return who.raised[0]; });
        features().statIndex = 0;
        // The target is a value, not a number of points: with 200 health and 20 a point, 100
        // points make 2200.
        features().setStatTarget(std::to_string(me().baseHp + points * me().hpPerPoint));
        far->pauseFor(pauseMs);
        server->run([&] { session().tell("Máy chủ sẽ bảo trì."); });  // no refusal; nobody closes it
        EXPECT_TRUE(until([&] { return features().statIndex == -1; }));
        settle();
        EXPECT_EQ(there([](const practice::Player& who) { return who.raised[0]; }) - raised, points)
            << pauseMs;
    }

    client().requests->openNpcMenu(seller);
    client().requests->confirmNpcMenu(seller, 0);
    ASSERT_TRUE(until([&] { return client().panel->isShown && client().panel->kind == PanelKind::shop; }));
    const int before = countThere(bean);
    // A bare item with nothing but its template is enough to order by. The helper clears it when
    // the buying is over.
    const auto wares = std::make_shared<Item>();
    wares->itemTemplate = client().itemTemplates->get(bean);
    features().autoBuyItem = wares;
    EXPECT_TRUE(until([&] { return !features().autoBuyItem; }));
    settle();
    EXPECT_EQ(countThere(bean) - before, AutoFeatures::buyRounds);
    client().panel->closeNow();
    client().menu->showing = false;

    server->run([&] {
        // Puts five drinks into the first empty slot, so the bag must have one.
        auto& bag = session().visitor->player->bag;
        *std::ranges::find(bag, practice::BagSlot::empty, &practice::BagSlot::itemId) = {drink, 5, {}};
        practice::sendBag(session());
    });
    ASSERT_TRUE(until([&] { return itemInBag(drink) != nullptr; }));
    features().toggleAutoItem(itemInBag(drink), true);
    // Due at once, so the first round drinks. The other rounds fall into the silence or into the
    // time the drink works, and of five exactly four have to be left.
    features().autoItemReadyAt = client().now();
    far->pauseFor(9000);
    for (int second = 0; second < 15; ++second) {
        player.host->step(50);
        features().autoItemStep();
    }
    EXPECT_EQ(countThere(drink), 4) << "it works for a minute";
}

/// He taps until he sees that something has happened.
TEST_P(FarRoad, ASecondTryUndoesNothing) {
    constexpr int seller = 8, drink = 64, bean = 60, tapSteps = 10;
    server->run([&] {
        auto& bag = session().visitor->player->bag;
        *std::ranges::find(bag, practice::BagSlot::empty, &practice::BagSlot::itemId) = {drink, 5, {}};
    });
    // The bag wasn't sent above; the noise brings it, and this gives it time to arrive.
    settle();
    const auto countHere = [&](int itemId) {
        const ItemPtr item = itemInBag(itemId);
        return item ? item->quantity : 0;
    };
    // Taps every 10 steps until the client's count changes, then returns by how much the server's
    // count moved. With 2000 ms of delay that is about ten taps, and still the result has to be 1.
    // The difference is absolute because drinking lowers the count and buying raises it.
    const auto tapUntilSeen = [&](int itemId, auto tap) {
        const int before = countHere(itemId);
        for (int taps = 0; taps < 50 && countHere(itemId) == before; ++taps) {
            tap();
            player.host->step(tapSteps);
        }
        settle();
        return std::abs(countThere(itemId) - before);
    };
    const auto drinkOne = [&] { client().panel->perform(panelAction::useItem, itemInBag(drink)); };
    EXPECT_EQ(tapUntilSeen(drink, drinkOne), 1);

    far->pauseFor(1600);  // one slow menu says nothing about what is asked later
    client().requests->openNpcMenu(seller);
    client().requests->confirmNpcMenu(seller, 0);
    ASSERT_TRUE(until([&] { return client().panel->isShown && client().panel->kind == PanelKind::shop; }));
    for (int bought = 0; bought < 3; ++bought)
        EXPECT_EQ(tapUntilSeen(bean, [&] { client().requests->buyItem(0, bean, 1); }), 1);
    // Four drinks are left after the first part, so single taps have to bring the client to 3, 2
    // and 1.
    for (int left = 3; left > 0; --left) {
        ASSERT_TRUE(until([&] { return !client().topHint->sticky; })) << "no press counts before";
        drinkOne();
        EXPECT_TRUE(until([&] { return countHere(drink) == left; }, 200)) << "a single tap is enough";
    }
    client().panel->closeNow();
    client().menu->showing = false;

    // Holds the item itself, since the bag is sent anew all the time and the slot changes once he
    // wears it. After four tries the server must have this shirt on him, not the one it replaced.
    const ItemPtr shirt = me().bag[0];
    for (int tries = 0; tries < 4; ++tries) {
        client().panel->perform(panelAction::wearItem, shirt);
        player.host->step(20);
    }
    settle();
    const int worn = there([](const practice::Player& who) { return who.worn[0].itemId; });
    EXPECT_EQ(worn, shirt->itemTemplate->id);
}

TEST_P(FarRoad, AJourneyTakesEachMapOnce) {
    constexpr int farStation = 26;
    std::vector<int> maps = {client().map->mapId};
    client().xmapHooks->specialCapsuleOn = false;
    client().travel->travelTo(farStation);
    // The condition also does work: at each new map it notes the id, sends a harmless word and
    // starts 14 seconds of silence, the moment when a second departure would be tempting.
    EXPECT_TRUE(until([&] {
        if (maps.back() != client().map->mapId) {
            maps.push_back(client().map->mapId);
            server->run([&] { session().tell("Máy chủ sẽ bảo trì."); });  // no refusal
            far->pauseFor(14000);
        }
        return !client().xmapHooks->travelling;
    }));
    settle();
    EXPECT_EQ(there([](const practice::Player& who) { return who.map; }), farStation);
    // Keeps the order of travel for the message, as sorting destroys it. Sorting brings equal ids
    // together: 7, 8, 7 becomes 7, 7, 8, and the pair is found.
    const std::vector<int> way = maps;
    std::ranges::sort(maps);
    EXPECT_EQ(std::ranges::adjacent_find(maps), maps.end()) << testing::PrintToString(way);
}

TEST_P(FarRoad, WhoFightsByHimselfWins) {
    constexpr int wood = 8, prey = 3;
    goTo(wood);
    client().massKill->massKill = true;
    const auto hunted = [](const practice::Player& who) {
        int all = 0;
        for (const auto& [kind, count] : who.hunted) all += count;
        return all;
    };
    EXPECT_TRUE(until([&] { return there(hunted) >= prey; }));
    // Stopped before comparing, or his power would go on changing while the last answers travel.
    client().massKill->massKill = false;
    settle();
    EXPECT_EQ(me().power, there([](const practice::Player& who) { return who.power; }));
}

TEST_P(FarRoad, WhoFallsComesBackWithBeansFromHome) {
    constexpr int battlefield = 8, bean = 2;
    goTo(battlefield);
    const int before = countThere(bean);
    MassKillSettings& settings = *client().massKill;
    settings.goBackEnabled = true;
    settings.goBackMapId = battlefield;
    settings.goBackX = me().x;
    settings.goBackY = me().y;
    // With one point of health the next blow fells him. The way back was set before, with the
    // place where he stands now.
    server->run([&] { session().visitor->hp = 1; });
    client().massKill->massKill = true;
    EXPECT_TRUE(until([&] { return client().map->mapId != battlefield; }));
    EXPECT_TRUE(until([&] { return client().map->mapId == battlefield && !settings.goBackRunning; }));
    EXPECT_GT(countThere(bean), before);
}

/// Both at once, while his things and his health change.
TEST_P(FarRoad, GiftsAndStarsComeThroughTheirOwnMenus) {
    constexpr int starMaker = 21, starPlace = 5, wanted = 3, starOption = 107;
    goTo(starPlace);
    client().requests->openNpcMenu(starMaker);
    client().requests->confirmNpcMenu(starMaker, 0);
    ASSERT_TRUE(until([&] { return client().panel->isShown && client().panel->kind == PanelKind::combine; }));
    features().autoCrystallise = true;
    const ItemPtr hat = *std::ranges::find_if(
        me().bag, [](const ItemPtr& item) { return item && item->itemTemplate->name == "Nón lá"; });
    client().panel->perform(panelAction::addToCombine, hat);
    features().crystalliseTargetStars = wanted;
    features().intrinsicTargetPercent = 99;
    features().intrinsicTargetName = "x";
    const auto opened = [](const practice::Player& who) { return who.intrinsicsOpened; };
    // Both helpers have to get on side by side: the stars are finished and the item let go, and
    // meanwhile at least two gifts were opened.
    EXPECT_TRUE(until([&] {
        return features().crystalliseState == CrystalliseState::targetReached &&
               !features().crystalliseItem && there(opened) >= 2;
    }));
    EXPECT_EQ(client().panel->kind, PanelKind::combine) << "another entry was chosen";
    features().stopReroll();
    settle();
    // Read from the server's bag. A hat without the trait has 0 stars, and the result has to be
    // exactly 3, so one try too many would show.
    const int stars = there([&](const practice::Player& who) {
        const auto slot = std::ranges::find(who.bag, hat->itemTemplate->id, &practice::BagSlot::itemId);
        const auto made = std::ranges::find(slot->traits, starOption, &practice::Trait::option);
        return made == slot->traits.end() ? 0 : made->value;
    });
    EXPECT_EQ(stars, wanted);
    EXPECT_FALSE(features().isServerMenuOpen(starMaker));
}

/// He taps again as soon as something seems not to happen.
TEST_P(FarRoad, AHastyPlayerSeesTheMenuThatTheServerStandsAt) {
    constexpr int tower = 45, npc = 19;
    goTo(tower);
    const NpcPtr keeper = client().scene->findNpcByTemplate(npc);
    me().setFocus(keeper);
    me().placeAt(keeper->x + 20, keeper->y);
    Menu& menu = *client().menu;
    int chosen = 0;
    for (int taps = 0; taps < 100; ++taps) {
        player.host->step(15);
        if (!menu.showing) client().world->actOnFocus();
        if (!menu.showing || menu.isMenuAnimating()) continue;
        // The first caption tells which menu the client shows, the list of answers where the
        // server stands. If they differed, entry 0 would mean one thing to the player and another
        // to the server.
        const bool seesWheel = menu.commands.front()->caption == "Quay ngay";
        bool isAtWheel = false;
        server->run([&] { isAtWheel = !session().visitor->dealings.answers.empty(); });
        EXPECT_EQ(seesWheel, isAtWheel) << "choice " << chosen;
        ++chosen;
        menu.selected = 0;
        menu.fireOnClose = !seesWheel;
        menu.menuFire();
    }
    // Without this the test would pass even if no menu had ever been ready to compare.
    EXPECT_GT(chosen, 5);
}

TEST_P(FarRoad, ARaiseEndsSoonWhereThePointsDo) {
    constexpr int cheapest = 1200, mostSeconds = 40;
    // Enough for seven of the cheapest raises, while the target asks for 1000 points. The helper
    // has to stop by itself within 2000 steps, with less left than one more raise costs.
    server->run([&] { session().visitor->player->potential = 7 * cheapest; });
    features().statIndex = 0;
    features().setStatTarget(std::to_string(me().baseHp + 1000 * me().hpPerPoint));
    EXPECT_TRUE(until([&] { return features().statIndex == -1; }, mostSeconds * 50));
    EXPECT_LT(there([](const practice::Player& who) { return who.potential; }), cheapest);
}

/// Whatever else changes meanwhile, a refusal is heard.
TEST_P(FarRoad, WhoCanPayForNoGiftSearchesNoMore) {
    constexpr int mostSeconds = 60;
    server->run([&] {
        session().visitor->player->gold = 0;
        practice::sendMoney(session());
    });
    features().intrinsicTargetPercent = 99;
    features().intrinsicTargetName = "x";
    EXPECT_TRUE(until([&] { return features().intrinsicTargetPercent == -1; }, mostSeconds * 50));
}

/// While a gift is looked for in menus of the server's, he may be asked something, too.
TEST_P(FarRoad, NothingElseAnswersWhatThePlayerIsAsked) {
    constexpr int remove = 2, lan = 4242;
    server->run([&] { session().visitor->player->friends.insert(lan); });
    features().intrinsicTargetPercent = 99;
    features().intrinsicTargetName = "x";
    // The lines are joined with spaces, so the words are found even where the text was broken
    // between them.
    const auto isAsked = [&] {
        const auto question = client().infoPopups->question;
        if (!client().menu->showing || !question) return false;
        std::string text;
        for (const std::string& line : question->lines) text += line + " ";
        return text.find("bạn bè") != std::string::npos;
    };
    for (int tries = 0; tries < 8; ++tries) {
        // Each try starts at another moment of the search: after 30 to 100 steps without delay,
        // after 30 to 450 with 2000 ms.
        player.host->step(30 + tries * (10 + GetParam() / 40));
        client().requests->friendAction(remove, lan);
        EXPECT_TRUE(until(isAsked, 1000));
        settle();
        EXPECT_TRUE(isAsked());
        // Closed without an answer. If the friend is gone at the end, something else has said yes.
        client().menu->showing = false;
    }
    EXPECT_TRUE(there([&](const practice::Player& who) { return who.friends.contains(lan); }));
    // Shows that the search really ran beside the questions.
    EXPECT_GT(there([](const practice::Player& who) { return who.intrinsicsOpened; }), 0);
}

// Each test runs once per delay. Even with 0 a message passes through the queue and reaches the
// client a frame later.
INSTANTIATE_TEST_SUITE_P(Ms, FarRoad, testing::Values(0, 400, 2000));

}  // namespace
