/*
 * Builds the start menu's column of commands, gives the centre key the action of the focused one,
 * and turns action ids into calls in perform(). enter() resets the screen to the menu; after that
 * the download stage, read through menuMode(), decides whether keys and painting serve the menu or
 * the download. update() drives the automatic login, an ordered server switch and the upkeep of
 * the connection. The captions are taken from the stored player and the selected server, so
 * buildMenuItems() has to run again after either changes, and before anything indexes the list.
 */
#include "screens/front/start_menu_screen.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "base/mod_config.h"
#include "base/mod_texts.h"
#include "base/mod_util.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "base/system_util.h"
#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "requests/request_sender.h"
#include "screens/front/front_view.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/server_grid_screen.h"
#include "session/login.h"
#include "session/resource_download.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"
#include "world/map/backdrop.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

namespace {

namespace action = startMenuAction;

constexpr int clientTypeWithSupport = 4;
constexpr int clientTypeWithoutReconnect = 1;

// A caption of up to 23 stays whole. A longer one keeps its first 23 and gains three dots, so the
// result can reach 26.
std::string shortened(const std::string& caption) {
    constexpr int longest = 23;
    return textLength(caption) > longest ? textStart(caption, longest) + "..." : caption;
}

}  // namespace

void StartMenuScreen::setUp() {
    ModUtil::printScrambledDebug(client);
    client.serverList->loadDefaultList();
    // Comes after the list is loaded, since the items ask it for the selected server's name.
    buildMenuItems();
    startFrontView(client);
}

void StartMenuScreen::buildMenuItems() {
    const std::string player = client.login->storedPlayer();
    const std::string server = client.serverList->selectedName();
    menuItems.clear();
    const auto add = [this](const std::string& caption, auto... action) {
        menuItems.push_back(std::make_shared<Command>(client, caption, action...));
        menuItems.back()->setType();
    };
    // A stored name with a comma in it is not shown: the button then carries only the words before
    // the name, though play() still uses that player.
    const bool isReadable = player.find(',') == std::string::npos;
    add(player.empty() ? "Tạo tài khoản" : shortened("Chơi TK: " + (isReadable ? player : "")), this,
        action::play);
    add("Đổi tài khoản", this, action::changeAccount);
    // Added even when there is no name to show, because paintConnectionDot() finds the server
    // button by its index 2.
    add(server.empty() ? "" : shortened("Máy chủ: " + server), this, action::showServers);
    add("Xóa dữ liệu", this, action::askToDelete);
    if (client.isPrimary() && client.app.modConfig->debugMode)
        add(client.app.modTexts->changeServer, modAction::changeServer);

    const int count = static_cast<int>(menuItems.size());
    // Rows are 30 apart and the start moves up by 15 for each item, so the column stays centred.
    // With 4 items and a height of 320 the first y is 160 - 60 + 28 = 128, followed by 158, 188
    // and 218.
    int y = client.display->screenHeight / 2 - 15 * count + 28;
    for (const CommandPtr& item : menuItems) {
        item->x = (client.display->screenWidth - item->width) / 2;
        item->y = std::exchange(y, y + 30);
    }
}

void StartMenuScreen::enter() {
    focusIndex = 0;
    client.scene->camera.x = client.scene->camera.y = 0;
    buildMenuItems();
    client.loginScreen->made = false;
    // From here menuMode() is true, until an offer changes the stage.
    client.download->stage = DownloadStage::none;
    if (client.download->storedVersion() > 0) client.backdrop->loadEntranceBackground();
    setCentreToFocused();
    client.system->clearAdFlag();
    // The base method has to be named: this class's switchToMe() calls enter() and would recurse
    // without end.
    Screen::switchToMe();
    client.login->restartAutoLogin();
    // Stands last because it may replace the stage and the centre command set above: with pictures
    // missing on a live connection, the menu gives way to the download offer at once.
    if (client.download->picturesMissing && client.serverLink->connectState() == ConnectState::connected)
        enterStartMenuState();
}

void StartMenuScreen::switchToMe() {
    client.skillEffects->clearAllSkillEffects();
    enter();
    client.automation->endLogin();
}

void StartMenuScreen::selectServer() {
    ServerList& servers = *client.serverList;
    // If useServer() reports false, nothing below runs: the connection, the download and the
    // remembered server are left alone.
    if (!servers.useServer(servers.selectedIndex)) return;
    servers.rememberServer();
    if (client.isPrimary()) servers.shareWithSecondGame();
    client.serverLink->startAttempt();
    client.download->end();  // another server may have other pictures
    client.serverLink->closeConnections();
    client.mainSession->forgetReceived();  // it would offer the download of a server that he has left
    buildMenuItems();
    // Raised only after the old connections are closed. cancelDownload() lowers it, so choosing a
    // server also undoes what a cancelled download left behind.
    client.serverLink->autoConnect = true;
    client.serverLink->idleCount = 0;
    client.serverLink->interruptions = {};
}

// Needs a filled menuItems, as at() throws for an index outside it. The new command has no caption
// but shares listener and action with the focused button, so the centre key does the same as a tap
// on it.
void StartMenuScreen::setCentreToFocused() {
    const Command& focused = *menuItems.at(static_cast<std::size_t>(focusIndex));
    centre = std::make_shared<Command>(client, "", focused.listener, focused.actionId);
}

void StartMenuScreen::update() {
    autoLoginStep(client);
    client.automation->takeMenuTap();
    updateServerSwitch();
    client.serverLink->updateAttempt();
    ++client.scene->camera.x;
    // At 100 percent there is nothing left to cancel, so the button goes. In menu mode the centre
    // command belongs to the focused item and must stay.
    if (!menuMode() && client.download->downloadPercent() == 100) centre = nullptr;
    Screen::update();
    client.serverLink->keepConnected();
}

bool StartMenuScreen::menuMode() const {
    return client.download->stage == DownloadStage::none;
}

void StartMenuScreen::updateKey() {
    if (menuMode()) updateMenuKeys();
    // Runs even after a tapped item has been performed, as the return in updateMenuKeys() ends
    // only that method.
    Screen::updateKey();
}

void StartMenuScreen::updateMenuKeys() {
    const int count = static_cast<int>(menuItems.size());
    for (int i = 0; i < count; ++i) {
        const CommandPtr item = menuItems[static_cast<std::size_t>(i)];  // performing it may make new ones
        if (!item->isPointerIn()) continue;
        focusIndex = i;
        focusShown = false;
        setCentreToFocused();
        // Leaves at the first hit. The action may have rebuilt menuItems, after which count and i
        // would no longer fit the list.
        return item->perform();
    }
    // Up adds count - 1 instead of taking 1 away, so the index cannot become negative. With 4
    // items, up from 0 gives (0 + 3) % 4 = 3, and down from 3 gives 0.
    for (const auto& [key, step] : {std::pair(keyState::down, 1), std::pair(keyState::up, count - 1)}) {
        // The key is cleared as it is read, so one press moves the focus once and
        // Screen::updateKey() does not see it again.
        if (!std::exchange(client.controls->keysPressed[static_cast<std::size_t>(key)], false)) continue;
        focusIndex = (focusIndex + step) % count;
        focusShown = true;
        setCentreToFocused();
    }
    if (focusShown) menuItems[static_cast<std::size_t>(focusIndex)]->pressed = true;
}

void StartMenuScreen::paint(DrawSurface& g) {
    if (menuMode()) {
        client.backdrop->paintMapBackdrop(g);
    } else {
        g.setColor(0);
        g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
        g.drawImageScaled(client.pictures->background, 0, 0, client.display->screenWidth,
                          client.display->screenHeight);
    }
    paintCornerTexts(client, g, "v" + client.settings->versionText + " (x" + std::to_string(g.zoom) + ")");
    // An open dialog hides the menu and the download view alike; the backdrop, the corner texts
    // and what Screen::paint() draws remain.
    if (!client.dialogs->currentDialog) {
        if (menuMode())
            paintMenu(g);
        else
            paintDownload(g);
    }
    Screen::paint(g);
}

void StartMenuScreen::paintMenu(DrawSurface& g) {
    for (const CommandPtr& item : menuItems) item->paint(g);
    // Opens the clip to the whole screen, so that a region left by the items cannot cut off the
    // dot or the automation's button.
    g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
    paintConnectionDot(g);
    client.automation->paintMenuButton(g);
}

void StartMenuScreen::paintConnectionDot(DrawSurface& g) {
    constexpr int side = 7, blinkSteps = 20, hiddenSteps = 11;
    // The third item from buildMenuItems(). Another order there would move the dot to a different
    // button.
    const Command& server = *menuItems.at(2);
    const int state = client.serverLink->connectState();
    const bool isConnecting = state == ConnectState::connecting;
    // Makes the dot blink while connecting: in every 20 steps it is hidden for the counts 0 to 10
    // and shown for 11 to 19.
    if (isConnecting && client.stepClock->stepCounter % blinkSteps < hiddenSteps) return;
    const int free = client.display->screenWidth - client.fonts->font(5).measureWidth(server.caption);
    // The dot sits 10 left of the centred caption, but at least 3 inside the button. With a screen
    // 320 wide and the button at x 80, a caption 100 wide puts it at 100; one 160 wide would give
    // 70, so 83 is taken.
    const int x = std::max((free >> 1) - 10, server.x + 3);
    // The state's value picks the row in imgStat, each row 7 high, so the numbering of
    // ConnectState and the picture must agree. Connecting borrows the row of the connected state.
    const int row = isConnecting ? ConnectState::connected : state;
    g.drawRegion(client.hudImages->imgStat, 0, row * side, side, side, RegionTransform::none, x,
                 server.y + (isConnecting ? 10 : 9), 0);
}

void StartMenuScreen::perform(int actionId, const CommandParam&) {
    switch (actionId) {
        case action::startDownload: startDownload(); break;
        case action::cancelDownload:
        case action::cancelDownloadToo: cancelDownload(); break;
        case action::play: play(); break;
        case action::changeAccount:
            client.login->leaveByHand();
            client.loginScreen->ensureMade();
            client.loginScreen->switchToMe();
            break;
        case action::registerAccount:
        case action::registerAccountToo: registerAccount(); break;
        case action::showServerMenu: showServerMenu(); break;
        case action::chooseFromMenu:
            client.login->leaveByHand();
            // selectServer() works on selectedIndex, so the choice is written there first. The
            // menu position can serve as the index because showServerMenu() adds the names in list
            // order.
            client.serverList->selectedIndex = client.menu->selected;
            selectServer();
            break;
        case action::showServers: client.serverGridScreen->switchToMe(); break;
        case action::dismissAndShowServers:
            client.dialogs->closeDialog();
            client.serverGridScreen->switchToMe();
            break;
        case action::showGraphicsMenu: showGraphicsMenu(); break;
        case action::lowGraphics: setLowGraphics(true); break;
        case action::highGraphics: setLowGraphics(false); break;
        case action::openSupport:
            if (!client.download->downloadStarted() && client.system->clientType == clientTypeWithSupport)
                client.system->openSupportLink();
            break;
        case action::askToDelete: askToDelete(); break;
        case action::deleteData:
            client.records->deleteServerData();
            client.serverList->forgetStoredList();  // a server may have sent one that leads nowhere
            showRestartDialog();
            break;
        case action::dismiss: client.dialogs->closeDialog(); break;
        case action::reconnect:
            // This client type only has its dialog closed. For the others autoConnect is raised
            // and the idle count starts at 0 again, while the dialog is not closed here.
            if (client.system->clientType == clientTypeWithoutReconnect) {
                client.dialogs->closeDialog();
            } else {
                client.serverLink->idleCount = 0;
                client.serverLink->autoConnect = true;
            }
            break;
        case action::connect: client.serverLink->connectMainServer(); break;
        case action::leaveGame: client.settings->exitGame(); break;
        default: break;
    }
}

void StartMenuScreen::play() {
    const std::string player = client.login->storedPlayer();
    // Fits the caption from buildMenuItems(), which offers a new account instead of play when no
    // player is stored.
    if (player.empty()) return registerAccount();
    const auto& target = client.login->autoLoginTarget;
    // An automatic login meant for another account is given up, so it cannot interfere with the
    // one chosen here. A target for the same account stays.
    if (target && target->accountName != player) client.login->leaveByHand();
    client.serverLink->leaveOtherServer();
    client.login->serverName = client.serverList->selectedName();
    client.loginScreen->loginWithStoredAccount();
}

/// The server has sent the client to another one: first the connection follows, then the login.
void StartMenuScreen::updateServerSwitch() {
    // Counts calls of update(): the 50th selects the server, which closes the old connection, and
    // the 100th goes on to the login. The 50 steps between them leave time to connect. The first
    // test is for equality, so that selectServer() runs once per switch.
    constexpr int connectStep = 50, loginStep = 100;
    if (!client.serverLink->switchPending()) return;
    const int step = ++*client.serverLink->switchFrames;
    if (step == connectStep) selectServer();
    if (step < loginStep) return;
    // Cleared before the early return below, so the switch is over even if no login may follow.
    // Otherwise this part would run again at each later step.
    client.serverLink->switchFrames.reset();
    client.loginScreen->ensureMade();
    client.players->mapLoading = false;  // the menu is seen again, and connects
    client.serverLink->idleCount = 0;
    if (!client.login->mayLogInUnasked()) return;
    client.loginScreen->loginUnasked();
    client.requests->selectCharacterDefault();
}

void StartMenuScreen::registerAccount() {
    client.serverLink->leaveOtherServer();
    client.login->serverName = client.serverList->selectedName();
    client.registerScreen->showRegister();
}

void StartMenuScreen::showServerMenu() {
    client.serverList->reloadServerList();
    // With a single server there is nothing to choose, so no menu opens.
    if (client.serverList->size() == 1) return;
    std::vector<CommandPtr> entries;
    for (const std::string& name : client.serverList->serverNames)
        entries.push_back(std::make_shared<Command>(client, name, this, action::chooseFromMenu));
    client.menu->showMenu(entries);
}

void StartMenuScreen::showGraphicsMenu() {
    client.menu->showMenu({std::make_shared<Command>(client, "Cấu hình thấp", this, action::lowGraphics),
                           std::make_shared<Command>(client, "Cấu hình cao", this, action::highGraphics)});
    // Preselects the present setting; 0 and 1 are the positions of the two entries above.
    client.menu->selected = client.display->isLowGraphicsChosen() ? 0 : 1;
}

void StartMenuScreen::setLowGraphics(bool on) {
    client.display->chooseLowGraphics(on);
    showRestartDialog();
}

void StartMenuScreen::askToDelete() {
    client.dialogs->showTwoCommandDialog(
        "Bạn cần xóa trong trường hợp có lỗi tải dữ liệu. Khi xóa xong, bạn phải tải lại toàn bộ để có thể "
        "chơi.",
        std::make_shared<Command>(client, client.texts->text(textKey::yes), this, action::deleteData),
        std::make_shared<Command>(client, client.texts->text(textKey::no), this, action::dismiss));
}

void StartMenuScreen::showRestartDialog() {
    client.dialogs->askToRestart(textKey::restartForNewData);
}
