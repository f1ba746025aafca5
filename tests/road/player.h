/*
 * Drives a headless game client from outside, by captions and places on the screen: it starts the
 * client against a local port, finds a button, taps where it is drawn, types into fields and reads
 * dialogs. Everything goes through host, so startGame must come before any other call. Waiting
 * means stepping the client until a condition holds, and the methods that wait report by their
 * result whether it did.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "base/mod_config.h"
#include "base/text_scrambler.h"
#include "gfx/game_display.h"
#include "practice/server/server.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/account_manager.h"
#include "tests/support/headless_client.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/screen.h"

/// Somebody who knows the game by its screens only: reads captions, taps them and types. What the game keeps
/// lasts from one start to the next.
class Player {
public:
    explicit Player(int serverPort) : port(serverPort) {}

    void startGame() {
        // Without this, make_unique would build the new app while the old one still lived, since
        // the assignment drops the old one last.
        host.reset();  // one game at a time
        host = std::make_unique<HeadlessApp>(folder.path);
        const std::string servers = "Sen:127.0.0.1:" + std::to_string(port) + ":0,0,0";
        // Set after the app is built and before it starts, so the client begins with this one
        // server, whose caption is "Sen".
        host->app.modConfig->defaultServerList = TextScrambler::scramble(servers);
        host->start();
    }
    ClientInstance& client() { return host->client(); }

    /// Waits for a button with this caption and taps it; false when none comes.
    bool tap(const std::string& caption) {
        const CommandPtr found = readButton(caption);
        if (!found) return false;
        // A button that has its own place is tapped in its middle: x 100 and width 60 give 130.
        if (found->hasOwnPosition()) {
            host->tap(found->x + found->width / 2, found->y + found->height / 2);
            return true;
        }
        // The others belong to the bottom row. What is neither the screen's left nor its right
        // command counts as the middle one.
        const bool isLeft = found == client().dialogs->currentScreen->left,
                   isRight = found == client().dialogs->currentScreen->right;
        host->tap(isLeft    ? 30
                  : isRight ? client().display->screenWidth - 30
                            : client().display->halfWidth,
                  client().display->screenHeight - 10);
        return true;
    }
    // Both taps land five pixels inside the right edge, so old text does not stay in front of the
    // new.
    void typeInto(const TextField& field, const std::string& text) {
        host->step(3);               // it is seen
        for (int i = 0; i < 2; ++i)  // the second one empties it
            host->tap(field.x + field.width - 5, field.y + field.height / 2);
        host->type(text);
    }
    bool reads(const std::string& part) {
        return host->stepUntil([&] { return message().find(part) != std::string::npos; });
    }
    // Compares addresses: it must be this very screen object, not one of the same kind.
    bool sees(const Screen& screen) {
        return host->stepUntil([&] { return client().dialogs->currentScreen == &screen; });
    }

    const int port;
    std::unique_ptr<HeadlessApp> host;

private:
    // Each line gets a space after it, so a phrase broken into "wrong" and "password" is still
    // found as "wrong password". Without a dialog the text is empty.
    std::string message() {
        std::string text;
        if (client().dialogs->currentDialog)
            for (const std::string& line : client().messageDialog->lines) text += line + " ";
        return text;
    }

    /// While he reads, the wait for a server may come before it.
    CommandPtr readButton(const std::string& caption) {
        // A caption has to be there still after 12 steps of reading. If it has gone, the wait
        // begins anew, five times at most.
        constexpr int mostLooks = 5, readingSteps = 12;
        for (int looks = 0; looks < mostLooks; ++looks) {
            if (!host->stepUntil([&] { return button(caption) != nullptr; })) return nullptr;
            host->step(readingSteps);
            // Looked up again, because the command seen before the reading steps may have been
            // replaced by another with the same caption.
            if (const CommandPtr found = button(caption)) return found;
        }
        return nullptr;
    }

    // Slots may be null, hence the check before the caption is compared. The whole caption must
    // match, and the first match wins.
    CommandPtr button(const std::string& caption) {
        const std::vector<CommandPtr> shown = buttons();
        const auto found = std::ranges::find_if(
            shown, [&](const CommandPtr& one) { return one && one->caption == caption; });
        return found == shown.end() ? nullptr : *found;
    }

    // The order is that of what covers what: an open dialog hides everything else, then comes the
    // account list, and only then the screen with its own buttons or its bottom row.
    std::vector<CommandPtr> buttons() {
        const Screen* screen = client().dialogs->currentScreen;
        if (const DialogBase* dialog = client().dialogs->currentDialog)
            return {dialog->left, dialog->centre, dialog->right};
        if (client().accounts->listOpen) return client().accounts->loginButtons;
        if (screen == client().startMenuScreen.get() && client().startMenuScreen->menuMode())
            return client().startMenuScreen->menuItems;
        if (screen == client().serverGridScreen.get()) return client().serverGridScreen->buttons;
        return {screen->left, screen->centre, screen->right};
    }

    const ScratchFolder folder;
};
