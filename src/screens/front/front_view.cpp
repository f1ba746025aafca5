/*
 * Shares among the screens before the world a drifting backdrop, corner texts, two yes/no
 * questions and the automatic return into the game. The questions only open a dialog; the answer
 * comes back later to the listener's perform. autoLoginStep is called again and again and does at
 * most one thing per call, chosen by the connection and by the screen that is showing. Its
 * progress lives in the login's autoLoginTarget, so nothing is remembered here between calls.
 */
#include "screens/front/front_view.h"

#include "base/among.h"
#include "base/mod_config.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/waiting.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

namespace {

// Both the first camera position and the one it falls back to after the last step.
constexpr int frontViewStartX = 100;

/// Else the two would throw each other out again and again.
const ClientInstance* otherGameWith(const ClientInstance& client, const std::string& account) {
    const ClientInstance* other = client.app.otherGame(client);
    // The address counts too, because the same name on another server is another account. A game
    // that still sits on a front screen only remembers the account and doesn't hold it.
    const bool hasIt = other && other->login->storedPlayer() == account &&
                       other->login->serverAddress() == client.login->serverAddress() &&
                       !isBeforeLogin(*other);
    return hasIt ? other : nullptr;
}

}  // namespace

bool isBeforeLogin(const ClientInstance& client) {
    const Screen* const beforeLogin[] = {client.splashScreen.get(), client.serverGridScreen.get(),
                                         client.startMenuScreen.get(), client.loginScreen.get(),
                                         client.registerScreen.get()};
    // A game that is waiting doesn't count, even with one of these screens showing. The character
    // choice isn't in the list either: whoever is there has logged in.
    return !client.waiting->isWaiting() && isAmong(beforeLogin, client.dialogs->currentScreen);
}

void startFrontView(ClientInstance& client) {
    client.world->initLayout(-1, -1);
    client.scene->camera.x = frontViewStartX;
    client.scene->camera.y = 200;
}

void chooseMapBackground(ClientInstance& client) {
    const auto kind = static_cast<int>(client.now() % 9);
    // The remainder is 0 to 8, and 5 and 6 turn into 4, so kind 4 comes up for three of the nine
    // remainders.
    client.map->bgKind = kind == 5 || kind == 6 ? 4 : kind;
}

void moveFrontView(ClientInstance& client) {
    int& x = client.scene->camera.x;
    // On a screen 240 wide x runs from 100 to 820; the next step would be 821 and becomes 100.
    if (++x > 3 * client.display->screenWidth + frontViewStartX) x = frontViewStartX;
}

void paintCornerTexts(ClientInstance& client, DrawSurface& g, const std::string& version) {
    const GameFont& font = client.fonts->font(28);  // the sky may be as light as its letters
    const int right = client.display->screenWidth - 2;
    font.drawString(g, client.app.modConfig->supportLink, right, 2, alignRight);
    font.drawString(g, version, right, 17, alignRight);
}

void askGuestToLeave(ClientInstance& client, ActionListener& listener) {
    // Both answers go to the listener, so its perform has to handle leave as well as stay, and
    // close the dialog itself.
    const auto answer = [&](int caption, int action) {
        return std::make_shared<Command>(client, client.texts->text(caption), &listener, action);
    };
    client.dialogs->showTwoCommandDialog(client.texts->text(textKey::accountWouldBeLost),
                                         answer(textKey::yes, guestAnswer::leave),
                                         answer(textKey::no, guestAnswer::stay));
}

// On true the caller must stop, since the action follows only after a "yes". The command carries
// the address that was asked about, so that the listener can compare it with the one in force by
// then.
bool askBeforeNewServer(ClientInstance& client, ActionListener& listener, int action) {
    if (!client.login->isNewServer()) return false;
    const std::string address = client.login->serverAddress();
    client.dialogs->showTwoCommandDialog(
        "Máy chủ " + client.serverList->selectedName() + " có địa chỉ mới: " + address +
            ". Bạn có muốn đăng nhập ở đó?",
        std::make_shared<Command>(client, client.texts->text(textKey::yes), &listener, action, address),
        std::make_shared<Command>(client, client.texts->text(textKey::no), canvasAction::dismiss));
    return true;
}

void autoLoginStep(ClientInstance& client) {
    constexpr std::int64_t pauseMs = 3000;
    const auto target = client.login->autoLoginTarget;
    if (!client.login->isBroughtBack() || target->done) return;
    // While the other game holds the account, no try is made here and lastTry stays as it is.
    if (const ClientInstance* other = otherGameWith(client, target->accountName)) {
        if (other->dialogs->isWorldShown()) client.login->leaveByHand();  // the player has taken it there
        return;
    }
    if (client.now() < client.login->noLoginBefore) return;
    if (client.now() - target->lastTry <= pauseMs) return;
    // Noted before the branches, so that each way out below costs the full pause. After a try at
    // 10000 the next one comes at 13001 at the earliest.
    target->lastTry = client.now();

    const Screen* screen = client.dialogs->currentScreen;
    // The target isn't done yet: later calls go on from the start menu once the connection is
    // back.
    if (client.serverLink->connectState() != ConnectState::connected)
        return client.startMenuScreen->switchToMe();
    if (screen == client.selectCharScreen.get()) {
        client.dialogs->closeDialog();  // it told of the lost server
        client.selectCharScreen->perform(SelectCharScreen::enterAction, target->characterId);
        target->done = true;
        return;
    }
    // Stands below the character choice, because it guards only the steps that lead to a new
    // login.
    if (!client.login->mayLogInUnasked()) return;
    if (screen == client.loginScreen.get()) {
        client.loginScreen->loginUnasked();
        target->done = true;
        return;
    }
    // An account that is remembered no more may still be the one of the last login.
    const Account account = target->findAccount(client.accounts->accounts);
    // Without a password the found account is of no use, and the login keeps the one it has. If
    // that one bears another name than the target, the next line gives up for good.
    if (!account.password.empty()) client.login->setAccount(account);
    target->done = client.login->storedPlayer() != target->accountName;
    if (target->done) return;
    // Only shows the form. A later call finds it as the current screen and sends the login.
    client.loginScreen->ensureMade();
    client.loginScreen->switchToMe();
}
