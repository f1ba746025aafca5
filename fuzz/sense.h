#pragma once

#include <algorithm>
#include <array>
#include <cstdlib>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "automation/mod_action_listener.h"
#include "automation/mod_settings.h"
#include "automation/mod_switches.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "fuzz/played_game.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "panels/clan_emblem_panel.h"
#include "panels/game_panel.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/waiting.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"
#include "ui/text_prompt.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_captcha.h"
#include "world/scene.h"

/// Somebody who only wants to play on: closes what is open, logs in, gets up, walks. What must always hold is
/// looked at on the way.
class Sense {
public:
    explicit Sense(PlayedGame& playedGame) : game(playedGame) {}

    /// Returns what is wrong; empty when all is well.
    std::string look() {
        for (const bool isOther : {false, true}) {
            if (isOther && !game.host->app.instances->secondLoaded()) break;
            if (isOther) {
                client().modActions->perform(modAction::switchInstance);
                step(1);  // it is shown from the next step on
            }
            takeOver();
            std::string wrong = comeBack();
            if (wrong.empty()) wrong = walk();
            if (wrong.empty()) wrong = compare();
            if (!wrong.empty()) return wrong;
        }
        return {};
    }

private:
    ClientInstance& client() const { return game.client(); }
    Character& me() const { return game.player(); }
    void step(int steps) { game.host->step(steps); }
    int width() const { return client().display->screenWidth; }

    void tap(const CommandPtr& command, const CommandPtr& left = {}, const CommandPtr& right = {}) {
        if (!command) return;
        const int w = command->picture ? command->picture->getWidth() : command->width;
        if (command->hasOwnPosition())
            return game.host->tap(command->x + w / 2, command->y + command->height / 2);
        const int x = command == left ? 30 : command == right ? width() - 30 : width() / 2;
        game.host->tap(x, client().display->screenHeight - 10);
    }
    void typeInto(const TextField& field, const std::string& text) {
        for (int i = 0; i < 2; ++i)  // the second one empties it
            game.host->tap(field.x + field.width - 5, field.y + field.height / 2);
        game.host->type(text);
    }

    bool isFree() const {
        const ClientInstance& at = client();
        return at.dialogs->currentScreen == at.world.get() && !at.dialogs->currentDialog &&
               !at.menu->showing && !at.panel->isShown && !at.infoPopups->front() &&
               !at.textPrompt->showing && !at.waiting->isWaiting() && !me().needsRevival() &&
               !at.monsterCaptcha->monster;
    }

    /// He turns off what plays in his place.
    void takeOver() {
        constexpr int actions = 1100;
        takenOver = &client();
        for (int action = 1; action < actions; ++action)
            if (const ModSwitch* row = findModSwitch(action)) row->flag(client()) = false;
        client().players->autoFight.on = false;
        if (client().xmapHooks->travelling) client().travel->stopTravel();
        client().modSettings->setGameSpeed("1");
        me().speed = std::max(me().speed, 4);
        step(40);
    }

    std::string comeBack() {
        constexpr int enough = 20;
        std::string way;
        for (int tries = 0, calm = 0; calm < 2;) {
            game.startAgainAfterEnd();
            if (takenOver != &client()) takeOver();  // the second game has ended, which leaves the first one
            if (isFree()) {
                ++calm;
                step(30);
                continue;
            }
            calm = 0;
            if (tries == enough) return "the player is stuck:" + way;
            way += " " + goOn(tries++) + ";";
        }
        return {};
    }

    /// The next thing that leads back into the world. Returns what it was.
    std::string goOn(int tries) {
        const ClientInstance& at = client();
        if (at.waiting->isWaiting()) return step(200), "waits";
        if (at.infoPopups->front()) return turnPage();
        if (at.dialogs->currentDialog) return answer();
        if (at.menu->showing) return leaveMenu(tries);
        if (at.textPrompt->showing) return closePrompt(*at.textPrompt);
        if (at.panel->isShown) return closePanel();
        if (at.dialogs->currentScreen == at.world.get()) return getUp();
        if (at.accounts->listOpen) return tap(at.accounts->closeButton), step(10), "closes the accounts";
        return goOnInFront(tries);
    }

    std::string turnPage() {
        const InfoPopupPtr popup = client().infoPopups->front();
        for (const CommandPtr& command : {popup->nextCommand, popup->leftCommand, popup->rightCommand})
            if (command)
                return tap(command, popup->leftCommand, popup->rightCommand), step(15), "turns a page";
        return step(200), "waits for a text to go";
    }
    std::string answer() {
        const DialogBase& dialog = *client().dialogs->currentDialog;
        const CommandPtr left = dialog.left, right = dialog.right;
        const CommandPtr command = &dialog == client().infoDialog.get() ? left
                                   : right                              ? right
                                   : dialog.centre                      ? dialog.centre
                                                                        : left;
        if (!command) return step(300), "waits for an answer";
        const std::string caption = command->caption;
        for (const std::string& line : client().messageDialog->lines)
            isRefused |= line.find("mật khẩu không đúng") != std::string::npos;
        tap(command, left, right);
        return step(10), "says " + caption;
    }
    std::string leaveMenu(int tries) {
        const Menu& menu = *client().menu;
        const std::string first = menu.commands.empty() ? "nothing" : menu.commands.front()->caption;
        const int last = static_cast<int>(menu.commands.size()) - 1;
        const bool hasFallen = me().needsRevival();
        const int entry = hasFallen && last == 2 ? 1 : tries % 2 == 0 ? last : 0;
        if (menu.noCancel || hasFallen)
            game.host->tap(menu.left + entry * Menu::itemWidth + 30 - menu.shownScroll, menu.rowY + 30);
        else
            game.host->tap(width() / 2, 60);
        return step(60), "leaves the menu of " + first;
    }
    std::string closePrompt(const TextPrompt& prompt) {
        tap(prompt.rightCommand);
        if (prompt.showing) tap(prompt.okCommand);
        return step(60), "closes a prompt";
    }
    std::string closePanel() {
        if (const auto& emblems = client().panel->clanIconChooser; emblems && emblems->isOpen)
            return tap(emblems->closeCommand), step(40), "closes the emblems";
        for (const GamePanel* panel : {client().panel.get(), client().panel2.get()})
            if (panel && panel->textPrompt && panel->textPrompt->showing)
                return closePrompt(*panel->textPrompt);
        return tap(client().panel->closeButton), step(40), "closes the panel";
    }
    std::string getUp() {
        const Screen& world = *client().world;
        if (client().monsterCaptcha->monster) {
            for (const char digit : game.known().captcha) game.host->key(static_cast<platform::Key>(digit));
            return step(100), "types the captcha";
        }
        if (!me().needsRevival()) return step(50), "stands";
        if (!world.centre) return step(150), "waits to get up";
        return tap(world.centre, world.left, world.right), step(20), "wants to get up";
    }

    std::string goOnInFront(int tries) {
        const ClientInstance& at = client();
        const Screen* screen = at.dialogs->currentScreen;
        if (screen == at.splashScreen.get()) return step(100), "waits for the start";
        if (screen == at.serverGridScreen.get()) {
            const auto& buttons = at.serverGridScreen->buttons;  // two regions, then the servers of one
            tap(buttons.size() > 2 ? buttons[2] : buttons[0]);
            return step(60), "chooses a server";
        }
        if (screen == at.startMenuScreen.get()) return chooseFromStartMenu();
        if (screen == at.loginScreen.get()) {
            typeInto(at.loginScreen->accountField, game.account());
            typeInto(at.loginScreen->passwordField, PlayedGame::password);
            isRefused = false;
            return tap(at.loginScreen->okCommand), step(80), "logs in";
        }
        if (screen == at.selectCharScreen.get()) {
            const auto& rows = at.selectCharScreen->rowCommands;
            if (!rows.empty()) game.host->tap(rows[0]->x + 30, rows[0]->y + 10);
            return step(100), "chooses a character";
        }
        if (screen == at.createCharScreen.get()) {
            typeInto(at.createCharScreen->nameField, std::string(game.account()) + "1");
            return tap(screen->centre), step(80), "creates a character";
        }
        const CommandPtr command = screen->right && tries % 2 == 0 ? screen->right : screen->left;
        if (!command) return game.host->key(platform::Key::f2), step(60), "presses the right key";
        const std::string caption = command->caption;
        return tap(command, screen->left, screen->right), step(60), "presses " + caption;
    }
    std::string chooseFromStartMenu() {
        const StartMenuScreen& menu = *client().startMenuScreen;
        if (!menu.menuMode()) {
            const CommandPtr command = menu.centre ? menu.centre : menu.left;
            if (command && command->actionId == startMenuAction::startDownload)
                tap(command, menu.left, menu.right);
            return step(400), "downloads";
        }
        const auto entry = [&](int action) {
            const auto found = std::ranges::find(menu.menuItems, action, &Command::actionId);
            return found == menu.menuItems.end() ? nullptr : *found;
        };
        const CommandPtr play = entry(startMenuAction::play), other = entry(startMenuAction::changeAccount);
        const bool isKnown =
            play && play->caption.ends_with(": " + std::string(game.account())) && !isRefused;
        tap(isKnown || !other ? play : other);
        return step(80), isKnown ? "plays" : "changes the account";
    }

    std::string walk() {
        std::string wrong = move("keys", [this](int side) {
            hold(side < 0 ? platform::Key::left : platform::Key::right, 35);
            return true;
        });
        if (wrong.empty()) wrong = move("a tap", [this](int side) { return tapBeside(side); });
        return wrong;
    }
    /// To one side or the other, unless something comes between nearly each time.
    template <class Move>
    std::string move(const char* how, Move go) {
        constexpr int attempts = 6, leastWay = 15, leastFailures = 3;
        std::string places;
        int failures = 0;
        for (int attempt = 0; attempt < attempts; ++attempt) {
            if (std::string wrong = comeBack(); !wrong.empty()) return wrong;
            for (const int side : {-1, 1}) {
                const int map = client().map->mapId, from = me().x;
                if (!isFree() || !go(side)) continue;
                if (!isFree() || client().map->mapId != map || std::abs(me().x - from) > leastWay) return {};
                places += " " + std::to_string(from);
                ++failures;
            }
            step(200);
        }
        if (failures < leastFailures) return {};
        return std::string("the player does not walk by ") + how + ": map " +
               std::to_string(client().map->mapId) + ", x" + places;
    }
    /// False where there is no free ground to tap at.
    bool tapBeside(int side) {
        constexpr int distance = 60, rightEdge = 200;  // buttons stand there
        constexpr int skillsWidth = 210, skillsHeight = 80, otherButtons = 120;
        const Camera& camera = client().scene->camera;
        const int x = me().x + side * distance, y = me().y - 5;
        const int seenX = x - camera.x, seenY = y - camera.y;
        const bool isBesideSkills = seenY > client().display->screenHeight - skillsHeight;
        const int leftEdge = isBesideSkills ? skillsWidth : otherButtons;
        const bool isSeen = seenX > leftEdge && seenX < width() - rightEdge;
        if (!isSeen || client().world->objectAt(x, y)) return false;
        game.host->tap(seenX, seenY);
        step(90);
        return true;
    }
    void hold(platform::Key key, int steps) {
        game.host->act({.kind = platform::InputKind::keyDown, .key = key});
        step(steps);
        game.host->act({.kind = platform::InputKind::keyUp, .key = key});
        step(20);
    }

    /// The client comes to believe of the player what the server knows now.
    std::string compare() {
        constexpr int attempts = 8, stepMs = 20, stepsOfBlow = 150, stepsPerLook = 5;
        std::string wrong;
        for (int attempt = 0; attempt < attempts; ++attempt) {
            for (int waited = 0; !isFree() && waited < 30; ++waited) step(10);
            const KnownPlayer known = game.known();
            const int lateMs = game.latenessMs + (game.apartMs > 0 ? PracticeConnection::longestTrainMs : 0);
            const int enough = lateMs / stepMs + stepsOfBlow;
            for (int waited = 0; waited < enough; waited += stepsPerLook) {
                if (!isFree()) return {};  // something new has come
                wrong = difference(known);
                if (wrong.empty()) return {};
                step(stepsPerLook);
            }
        }
        return wrong;
    }
    std::string difference(const KnownPlayer& known) const {
        if (!known.isThere) return "the server's world is without the player";
        constexpr int healing = 5;  // each counts for itself what comes back in time
        const struct {
            const char* name;
            std::int64_t own, servers, leeway;
        } facts[] = {{"map", client().map->mapId, known.map, 0},
                     {"zone", client().map->zoneId, known.zone, 0},
                     {"x", me().x, known.x, 25},
                     {"y", me().y, known.y, 50},
                     {"life", me().hp > 0, known.hp > 0, 0},
                     {"HP", me().hp, known.hp, healing},
                     {"most HP", me().hpMax, known.hpMax, 0},
                     {"power", me().power, known.power, 0},
                     {"potential", me().potential, known.potential, 0},
                     {"gold", me().gold, known.gold, 0},
                     {"gems", me().gems, known.gems, 0},
                     {"rubies", me().bonusGems, known.rubies, 0}};
        for (const auto& [name, own, servers, leeway] : facts)
            if (std::abs(own - servers) > leeway)
                return std::string("the client believes another ") + name + ": " + std::to_string(own) +
                       " for " + std::to_string(servers) + " on map " + std::to_string(known.map);
        const auto list = [](const std::vector<ItemPtr>& items) {
            std::vector<std::pair<int, int>> things;
            for (const ItemPtr& item : items)
                if (item && item->itemTemplate) things.emplace_back(item->itemTemplate->id, item->quantity);
            return things;
        };
        return list(me().bag) != known.bag          ? "the client believes another bag"
               : list(me().equipment) != known.worn ? "the client believes other clothes"
                                                    : "";
    }

    PlayedGame& game;
    const ClientInstance* takenOver = nullptr;
    bool isRefused = false;  ///< the account that the game remembers
};
