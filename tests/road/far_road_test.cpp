#include <deque>

#include "automation/auto_features.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/message.h"
#include "messages/message_dispatcher.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "panels/panel_actions.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/session.h"
#include "requests/request_sender.h"
#include "tests/road/road.h"
#include "ui/menu.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "ui/command.h"

namespace {

/// Hands over what the server says later, by the game's clock.
class FarServer : public IMessageHandler {
public:
    FarServer(HeadlessApp& app, int delayMs) : host(app), delay(delayMs) {
        host.client().mainSession->setListener(this);
        host.afterFrame = [this] { deliver(); };
    }
    ~FarServer() override {
        host.afterFrame = nullptr;
        host.client().mainSession->setListener(next());
    }
    void stall(int ms) { stallEnd = host.client().now() + ms; }
    void onMessage(Message& message) override { late.emplace_back(host.client().now() + delay, message); }
    void onConnectionFail(bool isMain) override { next()->onConnectionFail(isMain); }
    void onDisconnected(bool isMain) override { next()->onDisconnected(isMain); }
    void onConnectOK(bool isMain) override { next()->onConnectOK(isMain); }

private:
    IMessageHandler* next() { return host.client().dispatcher.get(); }
    void deliver() {
        if (host.client().now() < stallEnd) return;
        while (!late.empty() && late.front().first <= host.client().now()) {
            Message message = std::move(late.front().second);
            late.pop_front();
            next()->onMessage(message);
        }
    }
    HeadlessApp& host;
    const int delay;
    std::int64_t stallEnd = 0;
    std::deque<std::pair<std::int64_t, Message>> late;
};

class FarRoad : public Road, public testing::WithParamInterface<int> {
protected:
    void SetUp() override {
        enterWorld();
        ASSERT_TRUE(until([&] { return !me().bag.empty() && me().hpPerPoint > 0; }));
        server->run([&] {
            practice::Player& who = *server->sessions.front()->visitor->player;
            who.gold = 3'000'000'000;
            who.potential = 5'000'000;
            practice::sendMoney(*server->sessions.front());
        });
        player.host->step(20);
        far = std::make_unique<FarServer>(*player.host, GetParam());
    }
    void TearDown() override { far.reset(); }
    template <class Condition>
    bool until(Condition isSo, int mostSteps = 6000) {
        return player.host->stepUntil(isSo, mostSteps);
    }
    template <class Look>
    auto there(Look look) {
        decltype(look(*server->sessions.front()->visitor->player)) seen{};
        server->run([&] { seen = look(*server->sessions.front()->visitor->player); });
        return seen;
    }
    ClientInstance& client() { return player.client(); }
    Character& me() { return *client().players->getMyCharacter(); }
    AutoFeatures& features() { return *client().autoFeatures; }
    ItemPtr find(const std::string& name) {
        const auto found = std::ranges::find_if(
            me().bag, [&](const ItemPtr& item) { return item && item->itemTemplate->name == name; });
        return found == me().bag.end() ? nullptr : *found;
    }
    std::unique_ptr<FarServer> far;
};

TEST_P(FarRoad, Raise) {
    const std::int64_t before = me().baseHp, wanted = before + 100 * me().hpPerPoint;
    features().statIndex = 0;
    features().setStatTarget(std::to_string(wanted));
    EXPECT_TRUE(until([&] { return features().statIndex == -1; }));
    player.host->step(300);
    EXPECT_EQ(there([](const practice::Player& who) { return who.raised[0]; }), 100);
}

TEST_P(FarRoad, RaiseInAPause) {
    const std::int64_t wanted = me().baseHp + 100 * me().hpPerPoint;
    features().statIndex = 0;
    features().setStatTarget(std::to_string(wanted));
    far->stall(15000);
    EXPECT_TRUE(until([&] { return features().statIndex == -1; }));
    player.host->step(300);
    EXPECT_EQ(there([](const practice::Player& who) { return who.raised[0]; }), 100);
}

TEST_P(FarRoad, Drinks) {
    constexpr int drink = 64;
    const auto drinks = [&] {
        int count = 0;
        server->run([&] {
            for (const auto& slot : server->sessions.front()->visitor->player->bag)
                if (slot.itemId == drink) count += slot.count;
        });
        return count;
    };
    server->run([&] {
        auto& session = *server->sessions.front();
        for (auto& slot : session.visitor->player->bag)
            if (slot.itemId == practice::BagSlot::empty) {
                slot.itemId = drink;
                slot.count = 5;
                break;
            }
        practice::sendBag(session);
    });
    const auto has = [&] {
        return std::ranges::any_of(me().bag, [](const ItemPtr& item) {
            return item && item->itemTemplate->id == drink;
        });
    };
    ASSERT_TRUE(until(has));
    const int before = drinks();
    for (const ItemPtr& item : std::vector<ItemPtr>(me().bag))
        if (item && item->itemTemplate->id == drink) features().toggleAutoItem(item, true);
    features().autoItemReadyAt = client().now();
    far->stall(GetParam() == 0 ? 9000 : 0);
    for (int i = 0; i < 40; ++i) {  // he picks things up meanwhile
        player.host->step(15);
        server->run([&] { practice::sendBag(*server->sessions.front()); });
        features().autoItemStep();
    }
    player.host->step(200);
    std::printf("[ far %d ] drunk %d of %d, left on the list %zu\n", GetParam(), before - drinks(), before, features().autoItems.size());
    EXPECT_EQ(before - drinks(), 1);
}

TEST_P(FarRoad, Wear) {
    const int oldBody = me().bodyId;
    const ItemPtr shirt = me().bag[0];
    client().panel->perform(panelAction::wearItem, shirt);
    player.host->step(30);
    client().panel->perform(panelAction::wearItem, shirt);
    player.host->step(300);
    EXPECT_NE(me().bodyId, oldBody);
    EXPECT_NE(there([](const practice::Player& who) { return who.worn[0].itemId; }), -1);
}

TEST_P(FarRoad, Reroll) {
    features().intrinsicTargetPercent = 99;
    features().intrinsicTargetName = "x";
    player.host->step(1000);  // 20 s
    std::printf("[ far %d ] opened %d, panel %d\n", GetParam(),
                there([](const practice::Player& who) { return who.intrinsicsOpened; }), client().panel->isShown);
    EXPECT_GT(there([](const practice::Player& who) { return who.intrinsicsOpened; }), 1);
    EXPECT_FALSE(client().panel->isShown);
}

TEST_P(FarRoad, Stars) {
    constexpr int starMaker = 21, starPlace = 5, wanted = 3, starOption = 107;
    far.reset();
    server->run([&] { server->world->bring(*server->sessions.front(), starPlace); });
    ASSERT_TRUE(until([&] { return client().map->mapId == starPlace; }));
    player.host->step(100);
    client().requests->openNpcMenu(starMaker);
    client().requests->confirmNpcMenu(starMaker, 0);
    ASSERT_TRUE(until([&] { return client().panel->isShown && client().panel->kind == PanelKind::combine; }));
    far = std::make_unique<FarServer>(*player.host, GetParam());
    const std::int64_t gold = there([](const practice::Player& who) { return who.gold; });
    features().autoCrystallise = true;
    features().startCrystallise();
    const ItemPtr hat = find("Nón lá");
    ASSERT_TRUE(hat);
    client().panel->perform(panelAction::addToCombine, hat);
    features().crystalliseTargetStars = wanted;
    EXPECT_TRUE(until([&] { return features().crystalliseState == CrystalliseState::targetReached; }));
    player.host->step(400);
    int stars = 0;
    server->run([&] {
        for (const auto& slot : server->sessions.front()->visitor->player->bag)
            for (const auto& trait : slot.traits)
                if (trait.option == starOption) stars = trait.value;
    });
    EXPECT_EQ(stars, wanted);
    EXPECT_FALSE(client().menu->showing);
    std::printf("[ far %d ] paid %lld times\n", GetParam(),
                static_cast<long long>((gold - there([](const practice::Player& who) { return who.gold; })) / 50'000'000));
}

/// A hasty player taps the NPC, chooses, and taps him again every 300 ms.
TEST_P(FarRoad, Menus) {
    constexpr int tower = 45, npc = 19;
    far.reset();
    server->run([&] { server->world->bring(*server->sessions.front(), tower); });
    ASSERT_TRUE(until([&] { return client().map->mapId == tower; }));
    player.host->step(100);
    me().setFocus(client().scene->findNpcByTemplate(npc));
    me().x = client().scene->findNpcByTemplate(npc)->x + 20;
    me().y = client().scene->findNpcByTemplate(npc)->y;
    far = std::make_unique<FarServer>(*player.host, GetParam());
    int wrong = 0, chosen = 0, towers = 0;
    for (int i = 0; i < 100; ++i) {
        player.host->step(15);
        if (!client().menu->showing) {
            client().world->actOnFocus();
            continue;
        }
        if (client().menu->isMenuAnimating()) continue;
        // what the server stands at, against what is seen
        const bool seesTower = client().menu->commands.front()->caption == "Quay ngay";
        bool isAtTower = false;
        server->run([&] { isAtTower = !server->sessions.front()->visitor->dealings.answers.empty(); });
        ++chosen;
        towers += seesTower;
        if (seesTower != isAtTower) ++wrong;
        if (seesTower) client().menu->showing = false; else { client().menu->selected = 0; client().menu->fireOnClose = true; client().menu->menuFire(); }
    }
    std::printf("[ far %d ] chosen %d, wrong %d, towers %d\n", GetParam(), chosen, wrong, towers);
    EXPECT_EQ(wrong, 0);
    EXPECT_GT(chosen, 3);
}

INSTANTIATE_TEST_SUITE_P(Ms, FarRoad, testing::Values(0, 400, 1000, 2000));

}  // namespace
