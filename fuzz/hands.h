/*
 * Plays the game by random input that can be written down and repeated. choose() looks at the
 * client's present state and makes an Act, and perform() finds the deed by the Act's verb and
 * carries it out. An Act holds all that its deed needs besides the game itself, so a story read
 * back with >> can be performed without choosing again. Taps aim at whatever the top layer offers.
 * The dice start from the game's seed, so the choices repeat as long as the game's states do.
 */
#pragma once

#include <algorithm>
#include <fstream>
#include <iterator>
#include <random>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "automation/mod_action_listener.h"
#include "automation/mod_action_rows.h"
#include "automation/mod_switches.h"
#include "fuzz/played_game.h"
#include "gfx/game_display.h"
#include "panels/game_panel.h"
#include "practice/world/tables.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "ui/layers.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"
#include "ui/top_hint.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/monsters/monster.h"
#include "world/people/npc_character.h"
#include "world/scene.h"

/// What hands do: a line in the story of a run.
struct Act {
    // The verb decides what the numbers mean. A tap has its point, the steps it is held and the
    // steps waited afterwards; a drag has its start and its end; a key has its code and the steps
    // it is held; a wait has its steps in x.
    std::string verb;
    int x = 0, y = 0, more = 0, last = 0;
    std::string text = {};
};

// The text comes last because it may hold spaces. All four numbers are written even if unused, as
// in "wait 12 0 0 0 ", so that reading needs no knowledge of the verb.
inline std::ostream& operator<<(std::ostream& out, const Act& act) {
    return out << act.verb << ' ' << act.x << ' ' << act.y << ' ' << act.more << ' ' << act.last << ' '
               << act.text << '\n';
}
inline std::istream& operator>>(std::istream& in, Act& act) {
    in >> act.verb >> act.x >> act.y >> act.more >> act.last;
    // Takes the one space after the last number. Without this it would become part of the text,
    // whose own leading spaces must be kept.
    in.get();
    return std::getline(in, act.text);
}

/// Presses what can be seen, at random but with sense.
class Hands {
public:
    explicit Hands(PlayedGame& playedGame) : game(playedGame), dice(playedGame.seed) {}

    Act choose() {
        // Repeats the last tap at the same point, whatever has moved since. That tap was made
        // without a pause, so the two follow each other directly.
        if (isSecondTapDue) {  // the first one looks, the second one acts
            isSecondTapDue = false;
            return lastTap;
        }
        // One roll is held against rising limits, so the distance between two limits is the chance
        // in percent: 66 for a tap, 5 for a drag, 13 for a key. A new verb has to shift the limits
        // after it.
        const int what = roll(100);
        if (what < 66) return tap();
        // Braces evaluate their values from left to right, so the rolls fall in a fixed order and
        // the same seed gives the same act.
        if (what < 71) return {"drag", roll(width()), roll(height()), roll(width()), roll(height())};
        if (what < 84) return {"key", static_cast<int>(someKey()), roll(5) < 2 ? roll(40) : 0};
        if (what < 88) return {"type", 0, 0, 0, 0, someText()};
        if (what < 90) return {"scroll", roll(width()), roll(height()), roll(7) - 3};
        if (what < 91) return {"travel", roll(1000)};
        if (what < 92) return {"find", roll(1000), roll(20)};
        if (what < 93) return {rareVerbs[roll(std::size(rareVerbs))], roll(1000)};
        if (what < 95) return {"talk", roll(std::ssize(practice::npcs()))};
        // Usually 1 to 40 steps, but one time in ten the range goes up to 400.
        return {"wait", 1 + roll(roll(10) == 0 ? 400 : 40)};
    }

    void perform(const Act& act) {
        // A verb that isn't in the table does nothing and gives no error.
        for (const auto& [verb, deed] : verbs)
            if (act.verb == verb) (this->*deed)(act);
        game.startAgainAfterEnd();
    }

    // Gives 0 to sides - 1. Zero or fewer sides count as one, which avoids a division by zero and
    // gives 0. The plain remainder, unlike the standard distributions, gives the same numbers with
    // every standard library.
    int roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(std::max(1, sides))); }

private:
    void doTap(const Act& act) {
        game.host->press(act.x, act.y);
        game.host->step(act.more);
        game.host->release(act.x, act.y);
        game.host->step(act.last);
    }
    void doDrag(const Act& act) {
        // The pointer moves in four equal parts with no game step between them: from 100 to 180 it
        // passes 120, 140 and 160. Multiplying before dividing makes the last move land exactly on
        // the end.
        constexpr int moves = 4;
        game.host->press(act.x, act.y);
        for (int i = 1; i <= moves; ++i)
            game.host->drag(act.x + (act.more - act.x) * i / moves, act.y + (act.last - act.y) * i / moves);
        game.host->release(act.more, act.last);
    }
    void doKey(const Act& act) {
        const auto key = static_cast<platform::Key>(act.x);
        game.host->act({.kind = platform::InputKind::keyDown, .key = key});
        game.host->step(act.y);
        game.host->act({.kind = platform::InputKind::keyUp, .key = key});
    }
    void doType(const Act& act) { game.host->type(act.text); }
    void doScroll(const Act& act) {
        // Acts hold game coordinates, but this raw event needs them multiplied by the zoom: with
        // zoom 2, (120, 80) becomes (240, 160).
        const int zoom = game.client().surface->zoom;
        game.host->act({.kind = platform::InputKind::wheel,
                        .x = act.x * zoom,
                        .y = act.y * zoom,
                        .wheel = static_cast<float>(act.more)});
    }
    void doWait(const Act& act) { game.host->step(act.x); }

    // What he would seldom come to by himself.
    static constexpr const char* rareVerbs[] = {"switch", "automate", "cut", "meet", "order", "order"};
    void doSwitch(const Act&) { game.client().modActions->perform(modAction::switchInstance); }
    void doAutomate(const Act& act) {
        constexpr int actions = 1100;
        // Searches upwards from act.x, starting over at 0 after 1099, until a number has a switch.
        // The loop counts on at least one switch below 1100. The switch is only ever turned on
        // here.
        int action = act.x;
        while (!findModSwitch(action)) action = (action + 1) % actions;
        findModSwitch(action)->flag(game.client()) = true;
    }
    /// As an entry of the automation's menus.
    void doOrder(const Act& act) {
        // Asked when the act is performed, not when it is chosen, so such an act can stand in the
        // story without any effect.
        if (!isWorldFree()) return;
        ClientInstance& client = game.client();
        const auto orders = {featureActions(), settingActions(), buttonActions()};
        const std::span rows = *(orders.begin() + act.x % std::ssize(orders));
        // One number picks both: the remainder by three chose the list, and the quotient chooses
        // the row. With x = 100 that is the second list and, if it has 12 rows, row 33 % 12 = 9.
        const int order = rows[static_cast<std::size_t>(act.x) / orders.size() % rows.size()].id;
        if (order != modAction::showAccounts) client.modActions->perform(order);  // that one is the login's
    }
    void doTalk(const Act& act) {
        if (!isWorldFree()) return;
        game.client().topHint->showDefaultTopHint();
        game.client().requests->openNpcMenu(act.x);
    }
    /// Whoever else plays comes to where he is.
    void doMeet(const Act&) {
        game.asVisitor([](practice::Session& session) {
            // Sessions without a visitor have no one to bring and are passed over. The own visitor
            // follows last, to the map on which he already is.
            for (const auto& other : session.server.sessions)
                if (other->visitor && other.get() != &session)
                    session.server.world->bring(*other, session.visitor->place->plan->id);
            session.server.world->bring(session, session.visitor->place->plan->id);
        });
    }
    void doCut(const Act&) {
        game.asVisitor([](practice::Session& session) { session.close(); });
    }
    void doTravel(const Act& act) {
        game.asVisitor([&](practice::Session& session) {
            const auto& plans = session.server.world->plans;
            // The remainder makes any number a valid map, so the act needn't know how many there
            // are.
            session.server.world->bring(session, plans[static_cast<std::size_t>(act.x) % plans.size()].id);
        });
    }
    void doFind(const Act& act) {
        game.asVisitor([&](practice::Session& session) {
            // Lists the items that have a name, each with its id: index 3 in a range that begins
            // at 500 is 503. The pointers lead into the world's own ranges and are used only
            // within this call.
            std::vector<std::pair<int, const practice::Item*>> items;
            for (const practice::ItemRange& range : session.server.world->itemRanges)
                for (std::size_t i = 0; i < range.items.size(); ++i)
                    if (!range.items[i].name.empty())
                        items.emplace_back(range.firstId + static_cast<int>(i), &range.items[i]);
            const auto& [id, item] = items[static_cast<std::size_t>(act.x) % items.size()];
            auto& bag = session.visitor->player->bag;
            // Replaces whatever lies in that slot. A stackable item comes in 1 to 20 pieces, for
            // example 6 with x = 45, any other as one.
            bag[static_cast<std::size_t>(act.y) % bag.size()] = {id, item->stackable ? 1 + act.x % 20 : 1,
                                                                 practice::traitsOf(*item)};
            // The bag was changed only on the server's side, so it has to be sent to the client.
            practice::sendBag(session);
        });
    }

    // Each verb that choose() gives must stand here, those of rareVerbs included.
    static constexpr std::pair<const char*, void (Hands::*)(const Act&)> verbs[] = {
        {"tap", &Hands::doTap},           {"drag", &Hands::doDrag},     {"key", &Hands::doKey},
        {"type", &Hands::doType},         {"scroll", &Hands::doScroll}, {"wait", &Hands::doWait},
        {"travel", &Hands::doTravel},     {"find", &Hands::doFind},     {"switch", &Hands::doSwitch},
        {"automate", &Hands::doAutomate}, {"cut", &Hands::doCut},       {"talk", &Hands::doTalk},
        {"meet", &Hands::doMeet},         {"order", &Hands::doOrder},
    };

    struct Spot {
        int x, y;
    };
    int width() const { return game.client().display->screenWidth; }
    int height() const { return game.client().display->screenHeight; }

    // True only if the world is the current screen and no other layer, such as a menu or a panel,
    // lies on top of it.
    bool isWorldFree() const {
        const ClientInstance& client = game.client();
        return client.dialogs->currentScreen == client.world.get() && client.layers->top() == Layer::screen;
    }

    Act tap() {
        // Half of the taps in the free world, and three of four elsewhere, aim at what the top
        // layer is known to offer. The rest, and all taps on other layers, go to painted pictures.
        const bool isFree = isWorldFree(), goesOn = roll(4) < (isFree ? 2 : 3);
        const Layer top = game.client().layers->top();
        std::vector<Spot> spots = isFree && goesOn                 ? things()
                                  : top == Layer::panels && goesOn ? rows()
                                  : top == Layer::menu && goesOn   ? entries()
                                                                   : pictures();
        // Things of the world may lie outside the camera, and menu entries may be scrolled away.
        // If nothing is left, the tap goes to a random point of the screen.
        std::erase_if(spots, [this](const Spot& spot) {
            return spot.x < 0 || spot.y < 0 || spot.x >= width() || spot.y >= height();
        });
        const Spot at = spots.empty() ? Spot{roll(width()), roll(height())}
                                      : spots[static_cast<std::size_t>(roll(std::ssize(spots)))];
        isSecondTapDue = isFree && roll(2) == 0;
        const int pause = roll(5) == 0 ? 0 : 12 + roll(10);  // what is new must first be seen
        // One tap in ten is held for 5 to 34 steps. The pause is left out if the second tap is
        // due.
        lastTap = {"tap", at.x, at.y, roll(10) == 0 ? 5 + roll(30) : 0, isSecondTapDue ? 0 : pause};
        return lastTap;
    }

    /// Buttons, entries, letters.
    std::vector<Spot> pictures() const {
        // Takes the boxes seen last. With fewer than 150 of them the minimum keeps the start
        // within the list.
        constexpr std::ptrdiff_t onTop = 150;
        std::vector<Spot> spots;
        for (auto box = game.seen.end() - std::min(std::ssize(game.seen), onTop); box != game.seen.end();
             ++box)
            spots.push_back(
                {static_cast<int>(box->left + box->right) / 2, static_cast<int>(box->top + box->bottom) / 2});
        return spots;
    }

    std::vector<Spot> entries() const {
        const Menu& menu = *game.client().menu;
        std::vector<Spot> spots;
        // Aims 30 pixels into each entry, moved by how far the menu is scrolled.
        for (int i = 0; i < std::ssize(menu.commands); ++i)
            spots.push_back({menu.left + i * Menu::itemWidth + 30 - menu.shownScroll, menu.rowY + 30});
        return spots;
    }

    /// Also those with little in them.
    std::vector<Spot> rows() {
        const GamePanel& panel = *game.client().panel;
        const int left = panel.listX - panel.slideX;
        // A single random point is enough here. Its range starts 30 pixels above the list and so
        // takes in the strip over the rows.
        return {{left + roll(panel.listW), panel.listY - 30 + roll(panel.listH + 30)}};
    }

    std::vector<Spot> things() const {
        const ClientInstance& client = game.client();
        const Camera& camera = client.scene->camera;
        std::vector<Spot> spots;
        // Turns a place in the world into one on the screen: with the camera at (400, 200), an NPC
        // at (500, 300) is tapped at (100, 85).
        const auto add = [&](int x, int y) { spots.push_back({x - camera.x, y - camera.y}); };
        // Each NPC is entered three times, which makes it three times as likely as any other
        // single thing.
        for (const auto& npc : client.scene->npcs)
            for (int i = 0; i < 3; ++i) add(npc->x, npc->y - 15);
        for (const auto& who : client.scene->characters) add(who->x, who->y - 15);
        for (const auto& monster : client.scene->monsters) add(monster->x, monster->y - 10);
        for (const auto& item : client.scene->mapItems) add(item->x, item->y - 5);
        for (const auto& exit : client.map->waypoints)
            add((exit->x1 + exit->x2) / 2, (exit->y1 + exit->y2) / 2);
        return spots;
    }

    platform::Key someKey() {
        using enum platform::Key;
        constexpr platform::Key often[] = {left, right, up, down, enter, f1, f2, f3};
        constexpr platform::Key seldom[] = {tab,     escape,      backspace, space, minus,  equals,
                                            slash,   at,          home,      end,   pageUp, pageDown,
                                            keypad5, keypadEnter, f5,        f12};
        if (roll(5) < 3) return often[roll(std::size(often))];
        if (roll(3) == 0) return seldom[roll(std::size(seldom))];
        // Counts on the key values of digits and small letters being their character codes.
        // Letters come twice as often as digits.
        return static_cast<platform::Key>(roll(3) == 0 ? '0' + roll(10) : 'a' + roll(26));
    }

    std::string someText() {
        // Besides ordinary entries there are a negative number, one too large for 64 bits, bare
        // spaces, emoji and 300 letters in a row. None holds a line break, which would split an
        // Act when it is read back.
        static const std::string texts[] = {"1",
                                            "5",
                                            "99",
                                            "0",
                                            "-1",
                                            "99999999999999999999",
                                            "Chào cả nhà!",
                                            "binhan",
                                            "a",
                                            "ak",
                                            "ts",
                                            "tbb",
                                            "ukhu",
                                            "ahs",
                                            "alogin",
                                            "anhat",
                                            "k 1",
                                            "k 99",
                                            "s 2",
                                            "c 8",
                                            "xmp 5",
                                            "atc xin",
                                            "   ",
                                            "😀 xin chào 😀",
                                            "50000",
                                            std::string(300, 'x')};
        return texts[roll(std::size(texts))];
    }

    // Only referred to, so the game must outlive the hands.
    PlayedGame& game;
    std::mt19937 dice;
    // Holds a tap worth repeating only while isSecondTapDue is set.
    Act lastTap;
    bool isSecondTapDue = false;
};
