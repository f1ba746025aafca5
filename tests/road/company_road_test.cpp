/*
 * Plays two clients against one practice server and checks that what one player does reaches the
 * other: trades, fights, skills, disciples, clans and the market. The fixture brings both into the
 * world and waits until they see each other. Tests then send requests or use panels, and step both
 * clients together until the expected state shows. Where a client can't bring about or observe a
 * condition, the test reads or changes the server's world inside server->run. Several tests depend
 * on which client has been stepped, because a client learns of a change only by being stepped.
 */
#include <algorithm>
#include <string>

#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "requests/request_sender.h"
#include "tests/road/road.h"
#include "ui/info_panel.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "ui/world_actions.h"
#include "world/data/clan.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

/// Two players in one place.
class CompanyRoad : public Road {
protected:
    // Ids must be positive before either client can look the other up. Waiting for both sightings
    // lets the tests use the result of findCharById without a null check.
    void SetUp() override {
        enterWorld();
        enterWorld(friendly, "banhien");
        ASSERT_TRUE(until([&] { return idOf(player) > 0 && idOf(friendly) > 0; }));
        ASSERT_TRUE(until([&] {
            return player.client().scene->findCharById(idOf(friendly)) &&
                   friendly.client().scene->findCharById(idOf(player));
        }));
    }

    // Replaces the until of Road, which knows nothing of the second client. Each check first steps
    // friendly's host while stepUntil advances the player's, so an exchange that needs answers
    // from both sides can go on. To hold one client back, call stepUntil on the other's host
    // directly.
    template <class Condition>
    bool until(Condition isSo) {
        return player.host->stepUntil([&] {
            friendly.host->step();
            return isSo();
        });
    }
    static Character& self(Player& who) { return *who.client().players->getMyCharacter(); }
    static int idOf(Player& who) { return self(who).charId; }
    // Adds up quantities over all slots with that name and skips empty ones: stacks of 5 and 3
    // count as 8.
    static int countOf(Player& who, const std::string& name) {
        int count = 0;
        for (const ItemPtr& item : self(who).bag)
            if (item && item->itemTemplate->name == name) count += item->quantity;
        return count;
    }
    // Gives the first match, or null if the list has none, so callers that go on to use the item
    // have to check it.
    static ItemPtr thing(const std::vector<ItemPtr>& list, const std::string& name) {
        const auto found = std::ranges::find_if(
            list, [&](const ItemPtr& item) { return item && item->itemTemplate->name == name; });
        return found == list.end() ? nullptr : *found;
    }

    // The base class is constructed before this member, so the server already has a port to give.
    Player friendly{server->port()};
};

TEST_F(CompanyRoad, TwoPlayersTradeWithEachOther) {
    constexpr int invite = 0, stones = 5;
    constexpr std::int64_t price = 700;
    GamePanel& mine = *player.client().panel;
    GamePanel& theirs = *friendly.client().panel;
    // Invites, accepts on the other side and waits until both trade panels are open. It is used
    // twice: for a trade that is broken off and for one that is completed.
    const auto begin = [&] {
        player.client().requests->tradeAction(invite, idOf(friendly), -1, -1);
        ASSERT_TRUE(until([&] { return friendly.client().dialogs->infoPanel != nullptr; }));
        // The command is taken out of the panel before it runs, so the call itself doesn't go
        // through infoPanel while the invitation is being answered.
        const CommandPtr yes = friendly.client().dialogs->infoPanel->acceptCommand;
        yes->perform();
        ASSERT_TRUE(until([&] {
            return mine.isShown && mine.kind == PanelKind::trade && theirs.isShown &&
                   theirs.kind == PanelKind::trade;
        }));
    };
    // Locks an offer the way a player would, by choosing a row in the own tab. The row is the
    // number of offered things plus one: row 2 with one thing offered, row 1 with none.
    const auto lock = [](GamePanel& panel) {
        panel.tab = 1;
        panel.layoutTradeList(OfferSide::own);
        panel.selectedRow = static_cast<int>(panel.trade.tradeOffer.size()) + 1;
        panel.selectTradeItem();
    };

    begin();
    // The panel is closed only after its showGuard has run down to 0.
    ASSERT_TRUE(until([&] { return theirs.showGuard == 0; }));
    theirs.back();
    ASSERT_TRUE(until([&] { return !mine.isShown; })) << "who is left alone is told";

    begin();
    // Measured on the player but also used as friendly's starting count below, so both must begin
    // with the same number of stones.
    const int had = countOf(player, "Đá lục");
    const std::int64_t gold = self(player).gold;
    mine.offerForTrade(thing(self(player).bag, "Đá lục"), stones);
    friendly.client().requests->tradeAction(2, -1, 255, price);
    lock(mine);
    lock(theirs);
    // Each side has to know of the other's lock before either confirms.
    ASSERT_TRUE(until([&] { return mine.trade.tradePartnerLocked && theirs.trade.tradePartnerLocked; }));
    // The partner's money is read from the second panel if the client has one, otherwise from the
    // main panel.
    const GamePanel& shown = player.client().panel2 ? *player.client().panel2 : mine;
    EXPECT_EQ(shown.trade.tradePartnerMoney, price);
    mine.perform(panelAction::confirmTrade, {});
    theirs.perform(panelAction::confirmTrade, {});
    EXPECT_TRUE(until([&] { return self(player).gold == gold + price; }));
    EXPECT_TRUE(until([&] { return countOf(friendly, "Đá lục") == had + stones; }));
    EXPECT_EQ(countOf(player, "Đá lục"), had - stones);
}

/// Both invite, one agrees, and the other, who hasn't seen it yet, does something else.
TEST_F(CompanyRoad, ATradeOutlastsWhatWasUnderWayWhenItBegan) {
    // Each invites the other, so both have an open invitation when friendly alone accepts.
    for (Player* one : {&player, &friendly}) {
        Player& other = one == &player ? friendly : player;
        one->client().requests->tradeAction(tradeStep::invite, idOf(other));
        ASSERT_TRUE(until([&] { return other.client().dialogs->infoPanel != nullptr; }));
    }
    // Asks the server who the player's partner is, because the player's own client isn't to learn
    // of the trade yet. The id is copied out inside server->run and compared afterwards.
    const auto isTradingThere = [&] {
        int partner = 0;
        server->run(
            [&] { partner = server->world->findSession(idOf(player))->visitor->dealings.exchange.partner; });
        return partner == idOf(friendly);
    };
    const CommandPtr yes = friendly.client().dialogs->infoPanel->acceptCommand;
    yes->perform();
    // Only friendly's host is stepped here. With until, the player's client would also move on and
    // hear that the trade has begun, and the requests below would no longer come from someone who
    // hasn't noticed.
    ASSERT_TRUE(friendly.host->stepUntil(isTradingThere));

    constexpr int list = 0, wholeList = 255, chest = 3, elder = 1;
    RequestSender& ask = *player.client().requests;
    // From here the player sends what he might have had under way: another invitation, an
    // acceptance, lists, NPC menus, zones and pet information. None of it may end the trade on the
    // server or cover it on the screen.
    ask.tradeAction(tradeStep::invite, idOf(friendly));
    ask.tradeAction(tradeStep::accept, idOf(friendly));
    ask.friendAction(list, -1);
    ask.enemyAction(list, -1);
    ask.flagAction(list, wholeList);
    ask.requestTopList("", 0);
    ask.openNpcMenu(chest);
    ask.openNpcMenu(elder);
    // This flag and petPanelRequested are set before their requests, so the answers find the
    // client expecting to open a panel.
    player.client().panel->openZonePanelOnList = true;
    ask.requestZoneList();
    player.client().panel->petPanelRequested = WhichPet::first;
    ask.requestPetInfo();
    int steps = 0;
    // The counter is the whole condition: it lets both clients run for 100 checks, so that late
    // answers have time to do harm.
    until([&] { return ++steps == 100; });
    EXPECT_TRUE(isTradingThere());
    for (Player* one : {&player, &friendly}) {
        EXPECT_TRUE(one->client().panel->isTrading());
        EXPECT_FALSE(one->client().dialogs->infoPanel || one->client().dialogs->currentDialog);
    }
}

TEST_F(CompanyRoad, AFightEndsForBothHoweverItEnds) {
    constexpr int challenge = 0;
    // Starts a fight of the given kind with challenges from both sides, of which only friendly
    // accepts one. The player's own invitation must then disappear by itself, as must the sticky
    // hint. A duel is offered through the world action, other kinds by a direct request.
    const auto begin = [&](int kind) {
        if (kind == PkType::duel)
            player.client().world->perform(worldAction::offerDuel,
                                           player.client().scene->findCharById(idOf(friendly)));
        else
            player.client().requests->pvpAction(challenge, kind, idOf(friendly));
        friendly.client().requests->pvpAction(challenge, kind, idOf(player));
        ASSERT_TRUE(until([&] { return friendly.client().dialogs->infoPanel != nullptr; }));
        const CommandPtr yes = friendly.client().dialogs->infoPanel->acceptCommand;
        yes->perform();
        ASSERT_TRUE(until([&] { return self(player).pkType == kind && self(friendly).pkType == kind; }));
        EXPECT_FALSE(player.client().dialogs->infoPanel) << "he needn't accept what has begun";
        EXPECT_TRUE(player.host->stepUntil([&] { return !player.client().topHint->sticky; }, 20));
    };
    const auto isPeace = [&] { return self(player).pkType == 0 && self(friendly).pkType == 0; };
    begin(PkType::practice);
    server->run([&] {
        practice::LivingWorld& world = *server->world;
        // Twenty attacks in one go are meant to be more than enough to bring friendly down, yet
        // his health has to stop at 1.
        for (int i = 0; i < 20; ++i) world.attackPerson(*world.findSession(idOf(player)), idOf(friendly));
        EXPECT_EQ(world.findSession(idOf(friendly))->visitor->hp, 1) << "nobody dies of practice";
    });
    EXPECT_TRUE(until(isPeace));
    // The character is held across the end of the fight, to check that the player's view of
    // friendly neither keeps a target nor lies down.
    const CharacterPtr seen = player.client().scene->findCharById(idOf(friendly));
    EXPECT_FALSE(seen->focusChar || seen->isDown());
    // Friendly is restored from 1 health before the duel, and the wait confirms that the player's
    // client has seen it.
    server->run([&] { practice::refresh(*server->world->findSession(idOf(friendly))); });
    EXPECT_TRUE(until([&] { return seen->hp == self(friendly).hpMax; }));
    begin(PkType::duel);
    // The second ending: one fighter leaves for another zone, and both must still return to pkType
    // 0.
    player.client().requests->changeZone(1);
    EXPECT_TRUE(until(isPeace));
}

TEST_F(CompanyRoad, SkillsHelpSomebodyUpOrHoldHimForAWhile) {
    constexpr int healing = 7, sleep = 22, beatsOfSleep = 200;
    practice::LivingWorld& world = *server->world;
    // Sets the caster's skill and the target's health on the server and attacks at once, all in a
    // single run, so each use starts from a known health.
    const auto use = [&](int skill, int hpOfOther) {
        server->run([&] {
            practice::Session& caster = *world.findSession(idOf(player));
            caster.visitor->pose = practice::skillId(skill, 1);
            world.findSession(idOf(friendly))->visitor->hp = hpOfOther;
            world.attackPerson(caster, idOf(friendly));
        });
    };
    Character& seen = *player.client().scene->findCharById(idOf(friendly));
    use(healing, 10);
    // Health must rise above the 10 it was set to without becoming full, and both clients must
    // show the same value.
    EXPECT_TRUE(until([&] { return seen.hp > 10 && seen.hp < seen.hpMax && self(friendly).hp == seen.hp; }));
    // Both clients are told of the death by hand, while use sets the server's health to 0. Healing
    // then has to raise him in both views.
    self(friendly).die(self(friendly).x, self(friendly).y);
    seen.die(seen.x, seen.y);
    use(healing, 0);
    EXPECT_TRUE(until([&] { return !self(friendly).isDown() && !seen.isDown(); }));

    // Set only now: the two healings above worked without it.
    server->run([&] { world.findSession(idOf(player))->visitor->fighting = practice::Fighting::everybody; });
    use(sleep, 100);
    ASSERT_TRUE(until([&] { return self(friendly).holds.by[41] && seen.holds.by[41]; }));
    // Runs 200 beats of the world directly instead of waiting for them to pass, after which both
    // clients must drop the hold.
    server->run([&] {
        for (int i = 0; i < beatsOfSleep; ++i) world.beat();
    });
    EXPECT_TRUE(until([&] { return !self(friendly).holds.by[41] && !seen.holds.by[41]; }));
}

TEST_F(CompanyRoad, ADiscipleStandsBesideItsMasterUntilItIsSentHomeOrBecomesOneWithHim) {
    constexpr int follow = 0, goHome = 3, fuse = 4;
    // A disciple's id is its master's id added to firstDisciple. It is looked up afresh each time
    // because the character comes and goes during the test; null means that it isn't there.
    const auto disciple = [&] {
        return friendly.client().scene->findCharById(practice::firstDisciple + idOf(player));
    };
    const auto isSeen = [&] { return disciple() != nullptr; };
    const auto isAlone = [&] { return !isSeen(); };
    ASSERT_TRUE(until(isSeen));
    const practice::MapPlan* plan = findMap(server->world->plans, player.client().map->mapId);
    ASSERT_TRUE(plan);
    EXPECT_FALSE(isInFrontOfNpc(*plan, disciple()->x)) << "both could not be told apart";
    const Dialogs& dialogs = *friendly.client().dialogs;
    friendly.client().requests->tradeAction(0, disciple()->charId, -1, -1);
    // Either a dialog or the panel ends the wait, and the next check rules out the panel, so the
    // answer must have been a dialog.
    EXPECT_TRUE(until([&] { return dialogs.currentDialog || dialogs.panel->isShown; }));
    EXPECT_FALSE(dialogs.panel->isShown) << "his master would learn nothing of it";
    player.client().requests->petStatus(goHome);
    EXPECT_TRUE(until(isAlone));
    player.client().requests->petStatus(follow);
    EXPECT_TRUE(until(isSeen));
    player.client().requests->petStatus(fuse);
    EXPECT_TRUE(until(isAlone));
    // Becoming one binds the master for a while. He must be free and able to act again before the
    // same request is sent a second time to part them.
    EXPECT_TRUE(until([&] { return !self(player).bound && !player.client().players->isInputLocked(); }));
    player.client().requests->petStatus(fuse);
    EXPECT_TRUE(until(isSeen)) << "they part again";
}

TEST_F(CompanyRoad, AClanInvitesAndTakesInWhoAsks) {
    constexpr int found = 2, invite = 0, askForBeans = 1, askToJoin = 2, expel = -1, deputy = 1, agree = 0;
    RequestSender& leader = *player.client().requests;
    leader.clanCreateOrEdit(found, 1, "Hoa Sen");
    ASSERT_TRUE(until([&] { return self(player).clan != nullptr; }));
    leader.clanInvite(invite, idOf(friendly), -1, -1);
    ASSERT_TRUE(until([&] { return friendly.client().dialogs->infoPanel != nullptr; }));
    const CommandPtr yes = friendly.client().dialogs->infoPanel->acceptCommand;
    yes->perform();
    // Friendly's clan as the player's client shows it, with -1 for none. Checking it beside
    // friendly's own state proves that the news reached both.
    const auto seen = [&] { return player.client().scene->findCharById(idOf(friendly))->clanId; };
    ASSERT_TRUE(until([&] { return self(friendly).clan && seen() == self(player).clan->clanId; }));
    constexpr int emblem = 101;
    EXPECT_TRUE(until([&] {
        return self(friendly).bagId == emblem &&
               player.client().scene->findCharById(idOf(friendly))->bagId == emblem;
    }));
    player.client().panel->clanTab.clanView = ClanView::members;
    leader.setClanMemberRole(idOf(friendly), deputy);
    ASSERT_TRUE(until([&] { return self(friendly).clanRole == deputy; }));
    // A few more steps give the clan tab time to react to the new role; it must stay on the
    // members view.
    player.host->step(5);
    EXPECT_EQ(player.client().panel->clanTab.clanView, ClanView::members) << "where the new role is seen";
    // A reference to the live list, so the sizes awaited below follow the notes as they come and
    // go: 1, 0, 1 and then 2.
    const auto& notes = player.client().clanMessages->entryList;
    friendly.client().requests->sendClanMessage(askForBeans, "", -1);
    ASSERT_TRUE(until([&] { return notes.size() == 1; }));
    leader.setClanMemberRole(idOf(friendly), expel);
    ASSERT_TRUE(until([&] { return player.client().menu->showing; })) << "that is asked first";
    // Expelling opens a menu first, and this answer confirms it; until then friendly is still in
    // the clan.
    leader.confirmNpcMenu(5, 0);
    ASSERT_TRUE(until([&] { return !self(friendly).clan && seen() == -1; }));
    const ChatEntryPtr& told = friendly.client().noticeMain->box.current;
    EXPECT_TRUE(until([&] { return told && told->text == "Bạn không còn trong bang Hoa Sen"; }));
    EXPECT_TRUE(until([&] { return notes.size() == 0; })) << "who has left gets no more beans";
    // The clan id comes from the player, since friendly no longer has a clan to read it from.
    friendly.client().requests->sendClanMessage(askToJoin, "", self(player).clan->clanId);
    ASSERT_TRUE(until([&] { return notes.size() == 1; }));
    leader.answerClanRequest(notes.firstElement()->id, agree);
    ASSERT_TRUE(until([&] { return self(friendly).clan != nullptr; }));

    friendly.client().requests->sendClanMessage(askForBeans, "", -1);
    // The answered request to join stays in the list, so the request for beans makes two. The
    // reply below goes to the first element, which has to be the newer note for the counts to come
    // out.
    ASSERT_TRUE(until([&] { return notes.size() == 2; }));
    leader.clanMessageReply(notes.firstElement()->id);
    // Looks in one client's member list for a member with exactly these counts. After one gift the
    // player has 1 given and 0 received, friendly 0 and 1, and both windows must show both rows.
    const auto hasCounted = [](Player& window, Player& who, int given, int received) {
        return std::ranges::any_of(window.client().panel->clanTab.ownMembers, [&](const auto& member) {
            return member->memberId == idOf(who) && member->beansGiven == given &&
                   member->beansReceived == received;
        });
    };
    for (Player* window : {&player, &friendly})
        EXPECT_TRUE(
            until([&] { return hasCounted(*window, player, 1, 0) && hasCounted(*window, friendly, 0, 1); }));
}

TEST_F(CompanyRoad, OneSellsInTheMarketAndTheOtherBuys) {
    constexpr int seller = 30, offer = 0, collect = 2, buy = 3, price = 2;
    constexpr std::size_t ownTab = 4, othersTab = 3;
    for (Player* who : {&player, &friendly}) {
        // The server moves each player to map 84 directly, and the client has to arrive before the
        // seller is addressed.
        server->run([&] { server->world->bring(*server->world->findSession(idOf(*who)), 84); });
        ASSERT_TRUE(until([&] { return who->client().map->mapId == 84; }));
    }
    // Waits for all five tabs, so that the indexes 3 and 4 used below exist.
    const auto open = [&](Player& who) {
        who.client().requests->openNpcMenu(seller);
        who.client().requests->confirmNpcMenu(seller, 0);
        ASSERT_TRUE(until(
            [&] { return who.client().panel->isShown && who.client().panelShared->shopItems.size() == 5; }));
    };
    open(player);
    const ItemPtr stones = thing(player.client().panelShared->shopItems[ownTab], "Đá lục");
    ASSERT_TRUE(stones);
    player.client().requests->consignAction(offer, stones->shopItemId, 0, price, 4);
    ASSERT_TRUE(until([&] { return player.client().panelShared->shopItems[ownTab][0]->quantity == 4; }));

    // Friendly opens the market only after the offer appears in the player's own tab, so his list
    // can already contain it.
    open(friendly);
    const ItemPtr ware = thing(friendly.client().panelShared->shopItems[othersTab], "Đá lục");
    ASSERT_TRUE(ware);
    EXPECT_EQ(ware->goldPrice, price);
    // Both counts are taken before the purchase, so the checks measure what the sale alone
    // changed.
    const int had = countOf(friendly, "Đá lục"), ingots = countOf(player, "Thỏi vàng");
    friendly.client().requests->consignAction(buy, ware->shopItemId, 0, price, -1);
    // The stones' arrival shows that the sale is done, so the seller's request to collect can't
    // come before it.
    EXPECT_TRUE(until([&] { return countOf(friendly, "Đá lục") == had + 4; }));
    player.client().requests->consignAction(
        collect, player.client().panelShared->shopItems[ownTab][0]->shopItemId, -1, -1, -1);
    // The price is for the whole lot: four stones at 2 bring in 2 ingots, not 8.
    EXPECT_TRUE(until([&] { return countOf(player, "Thỏi vàng") == ingots + price; }));
}
