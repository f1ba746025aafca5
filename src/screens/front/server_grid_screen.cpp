/*
 * Lets the player pick a server from a grid of buttons, one region at a time. The button vector
 * begins with the two region buttons and goes on with the servers of the shown region, and layout,
 * painting and the test for an empty region all count on that order. showRegion refills the
 * servers and lays out the grid anew. A server button carries the server's index in its action id,
 * which perform turns back into the selection before it hands over to the start menu.
 */
#include "screens/front/server_grid_screen.h"

#include <algorithm>

#include "base/sound_func.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "screens/front/front_view.h"
#include "screens/front/start_menu_screen.h"
#include "session/login.h"
#include "session/server_list.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/layers.h"
#include "world/map/backdrop.h"

namespace {

constexpr int globalAction = 97;
constexpr int homeAction = 98;
// Server i gets the id 100 + i. The region ids lie below, so the two kinds can't collide however
// long the list is.
constexpr int firstServerAction = 100;
constexpr std::size_t homeRegion = 0, globalRegion = 1, regionCount = 2;  // among the buttons
constexpr int buttonGap = 5;
constexpr int stepX = buttonGap + Command::normalWidth;

int rowStep(const ClientInstance& client) {
    return buttonGap + client.screenShared->softKeyHeight;
}

/// With the free space below them.
int regionsHeight(const ClientInstance& client) {
    return rowStep(client) + 2 * buttonGap;
}

}  // namespace

void ServerGridScreen::setUp() {
    chooseMapBackground(client);
    startFrontView(client);
}

void ServerGridScreen::switchToMe() {
    // Only what plays in the background: the click that led here goes on.
    if (client.isPrimary() && !client.app.soundPlayer->isUserTrackOn())
        client.app.soundPlayer->stopBackground();
    Screen::switchToMe();
    buttons = {std::make_shared<Command>(client, "VIỆT NAM", this, homeAction),
               std::make_shared<Command>(client, "GLOBAL", this, globalAction)};
    // Fills the grid and gives the buttons their places, which they don't have before.
    buttons[homeRegion]->perform();
}

/// Another server may stand where one is being pressed.
void ServerGridScreen::showServers() {
    showRegion(isHomeShown);
    client.layers->opened();
}

// switchToMe must have made the region buttons first. On an empty vector the resize would add null
// pointers, which layoutGrid dereferences.
void ServerGridScreen::showRegion(bool isHome) {
    const ServerList& servers = *client.serverList;
    isHomeShown = isHome;
    buttons.resize(regionCount);
    for (int i = 0; i < servers.size(); ++i) {
        const auto server = static_cast<std::size_t>(i);
        // Group 0 is the home region, and whatever other number a server has puts it into the
        // global one.
        if ((servers.serverGroups[server] == 0) != isHome) continue;
        // The id holds the place in the whole list, not in the grid: with groups 0, 1, 0 the home
        // region shows two buttons with the ids 100 and 102.
        buttons.push_back(
            std::make_shared<Command>(client, servers.serverNames[server], this, firstServerAction + i));
    }
    layoutGrid();
}

/// More than usual where the rows would else leave the screen.
int ServerGridScreen::columnsFor(int servers) const {
    const int usual = client.display->screenWidth > 243 && servers > 2 ? 3 : 2;
    // At least the usual number, so that the bounds of the clamp below stay in order on a narrow
    // screen.
    const int most = std::max(usual, client.display->screenWidth / stepX);
    const int room = client.display->screenHeight - buttonGap - regionsHeight(client);
    // At least one row, or a very low screen would lead to a division by zero.
    const int rows = std::max(1, room / rowStep(client));
    // Rounded up: where 5 rows fit and 6 columns are the most, 24 servers need 28 / 5 = 5 columns,
    // and 12 get the usual 3.
    return std::clamp((servers + rows - 1) / rows, usual, most);
}

/// The region with most servers stands in the middle of the screen; the other begins at the same height.
void ServerGridScreen::layoutGrid() {
    const std::vector<int>& groups = client.serverList->serverGroups;
    const auto rowsFor = [this](int servers) {
        return (servers + columnsFor(servers) - 1) / columnsFor(servers);
    };
    const auto atHome = static_cast<int>(std::ranges::count(groups, 0));
    // Sized for the larger region, not the shown one, so the region buttons don't jump when the
    // player changes between them.
    const int mostRows = rowsFor(std::max(atHome, static_cast<int>(groups.size()) - atHome));
    const int stepY = rowStep(client), regions = regionsHeight(client);
    // The lower bound leaves room for the region buttons, which stand at top - regions and so
    // never higher than buttonGap.
    const int top = std::max(buttonGap + regions, client.display->screenHeight / 2 - mostRows * stepY / 2);

    const auto place = [&](Command& button, int column, int columnCount, int y) {
        button.width = Command::normalWidth;
        button.x = client.display->screenWidth / 2 + stepX * column - columnCount * stepX / 2;
        button.y = y;
    };
    place(*buttons[homeRegion], 0, 2, top - regions);
    place(*buttons[globalRegion], 1, 2, top - regions);
    const int count = static_cast<int>(buttons.size() - regionCount);
    const int columns = columnsFor(count);
    // Filled row by row: with three columns, button 4 comes to column 1 of row 1.
    for (int i = 0; i < count; ++i)
        place(*buttons[regionCount + static_cast<std::size_t>(i)], i % columns, columns,
              top + stepY * (i / columns));
}

void ServerGridScreen::update() {
    moveFrontView(client);
    // The loop must end with the first hit, because a region's button refills the vector that is
    // being walked.
    for (const CommandPtr& button : buttons)
        if (button->isPointerIn()) return button->perform();
}

void ServerGridScreen::updateKey() {
    Screen::updateKey();
    client.controls->clearKeyPressed();
}

void ServerGridScreen::paint(DrawSurface& g) {
    client.backdrop->paintMapBackdrop(g);
    const int headingY = buttons[homeRegion]->y - 22;
    // The heading is left out where it would begin above the screen, as when the region buttons
    // stand at 5.
    if (headingY >= 0)
        client.fonts->font(28).drawString(g, client.texts->text(textKey::chooseServer),
                                          client.display->screenWidth / 2, headingY, alignCentre);
    buttons[isHomeShown ? homeRegion : globalRegion]->pressed = true;
    for (const CommandPtr& button : buttons) button->paint(g);
    static const std::string noServer = "Chưa có máy chủ";
    if (buttons.size() == regionCount)
        client.fonts->font(28).drawString(g, noServer, client.display->screenWidth / 2,
                                          client.display->screenHeight / 2, alignCentre);
    Screen::paint(g);
}

void ServerGridScreen::perform(int actionId, const CommandParam&) {
    if (actionId == homeAction || actionId == globalAction) return showRegion(actionId == homeAction);
    client.login->leaveByHand();
    // selectServer takes no argument, so the index has to be stored before the call.
    client.serverList->selectedIndex = actionId - firstServerAction;
    client.startMenuScreen->selectServer();
    client.startMenuScreen->switchToMe();
}
