#include <array>
#include <optional>
#include <string>
#include <utility>

#include "automation/auto_features.h"
#include "automation/mod_images.h"
#include "automation/mod_menu.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/mod_config.h"
#include "base/music_folder.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "messages/handlers_resources.h"
#include "messages/message_dispatcher.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "panels/panel_list_entry.h"
#include "panels/panel_shared.h"
#include "panels/task_hint.h"
#include "platform/clock.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/delayed_action.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/notice_controller.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/shared_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/effect_template_cache.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_background.h"
#include "world/monsters/monster_template.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

namespace {

constexpr int stepsInARound = 10000;
constexpr int liftOverKeyboard = 94;
constexpr int keyboardLiftSteps = 10;
constexpr int marqueeMargin = 60;
constexpr int marqueeHoldSteps = 150;

/// A server that used to ask for signs of life, or that owes the player his next map, and says nothing more.
bool isServerSilent(const ClientInstance& client) {
    constexpr std::int64_t patienceMs = 30000;
    const Players& shared = *client.players;
    const std::int64_t pingPause = client.requests->pingDelay;
    const bool owesMap = shared.autoPathActive && shared.inputLocked;
    if (pingPause == 0 && !owesMap) return false;
    const std::int64_t silence = client.platform().clock->steadyMs() - client.dispatcher->lastMessageTime;
    return silence > (owesMap ? patienceMs : std::max(patienceMs, 2 * pingPause));
}

/// True for one step each time that the period has passed.
void updateTick(bool& tick, std::int64_t& since, std::int64_t period, std::int64_t now) {
    tick = !tick && now - since >= period;
    if (tick) since = now;
}

}  // namespace

void CanvasController::updateCanvas() {
    if (!noticeQueue.empty() && marqueeText.empty()) {
        const std::string notice = noticeQueue.firstElement();
        noticeQueue.removeElementAt(0);
        showMarquee(notice);
    }
    if (client.stepClock->stepCounter % 5 == 0) client.stepClock->frameTime = client.now();
    liftAboveKeyboard();
    updateTick(client.stepClock->tick780, client.stepClock->tick780Time, 780, client.now());
    updateTick(client.stepClock->tick7800, client.stepClock->tick7800Time, 7800, client.now());
    client.guard("ERR update: ", [this] { countStep(); });

    if (client.dialogs->currentScreen) {
        if (isWaiting()) {
            client.controls->clearKeyPressed();  // nobody sees what they would reach
            updateWait();
        }
        client.guard("ERR update overlay: ", [this] { updateOverlay(); });
        updateScreen();
    }
    client.guard("ERR update: ", [this] { client.delayedAction->runDue(); });
    client.guard("ERR update: ", [this] { client.topHint->tick(); });
    if (resetPending) {
        resetPending = false;
        resetToLoginScreen(*client.startMenuScreen);
    }
    client.guard("ERR connection: ", [this] { updateConnection(*client.mainSession); });
    client.guard("ERR connection: ", [this] { updateConnection(*client.secondSession); });
    if (isWorldShown() && client.mainSession->isConnected() && isServerSilent(client)) onConnectionLost(true);
    client.guard("ERR update: ", [this] { finishResume(); });
    moveMarquee();
    client.controls->wheelDelta = 0;
}

void CanvasController::liftAboveKeyboard() {
    client.controls->keyboardSteps =
        client.platform().input->isScreenKeyboardVisible() ? client.controls->keyboardSteps + 1 : 0;
    if (client.controls->keyboardSteps == 0) client.surface->yOffset = 0;
    if (client.controls->keyboardSteps > keyboardLiftSteps) client.surface->yOffset = liftOverKeyboard;
}

void CanvasController::countStep() {
    constexpr std::int64_t idleMs = 20000;
    if (++client.stepClock->stepCounter <= stepsInARound) return;
    client.stepClock->stepCounter = 0;
    if (client.now() - client.controls->lastInputTime > idleMs &&
        client.dialogs->currentScreen == client.loginScreen.get())
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
}

void CanvasController::updateWait() {
    constexpr int secondsToWait = 15;
    const std::int64_t now = client.now();
    if (loadingCountdown > 0 && client.loginScreen->retrySeconds < 1) {
        hideWorldForLoading();
        if (now - loadingCountdownTime >= 1000) {
            --loadingCountdown;
            client.logger->debugLog("[COUNT] == " + std::to_string(loadingCountdown));
            if (loadingCountdown == 0) loadingCountdown = secondsToWait;
            loadingCountdownTime = now;
        }
    }
    if (watchdogTime < now) endWait();
}

void CanvasController::endWait() {
    startWatchdog();
    if (isWorldShown()) {
        holdScreenUpdate = false;  // should the map's tiles still come, they finish it
        client.dispatcher->tileRequests = 0;
        return client.world->switchToMe();
    }
    resetPending = true;
    client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
}

void CanvasController::updateOverlay() {
    client.infoPopups->openWaiting();
    if (const InfoPopupPtr popup = client.infoPopups->front()) {  // held for the call: it may close itself
        popup->update();
        popup->handleInput();
    } else if (client.dialogs->currentDialog) {
        client.dialogs->currentDialog->update();
    } else if (client.menu->showing) {
        client.menu->updateMenu();
        client.menu->updateMenuKey();
    } else if (client.panel->isShown) {
        updatePanels();
    }
}

void CanvasController::updatePanels() {
    GamePanel& panel = *client.panel;
    panel.frameUpdate();
    if (client.panel2 && client.panel2->isShown) client.panel2->frameUpdate();
    for (GamePanel* asking : {&panel, client.panel2.get()})
        if (asking && asking->textPrompt && asking->textPrompt->showing) return asking->updateInputBoxKeys();

    // Any call below may close the second panel.
    const auto second = [this] {
        return client.panel2 && client.panel2->isShown ? client.panel2.get() : nullptr;
    };
    const auto isDragged = [&] { return panel.drag.dragging || (second() && second()->drag.dragging); };
    // A drag belongs to the panel that it began in, wherever the pointer goes.
    const auto isPointerOn = [&](const GamePanel& on) {
        return isDragged() ? on.drag.dragging
                           : client.controls->isPointerInRect(on.panelX, on.panelY, on.panelW, on.panelH);
    };
    const auto isTappedBeside = [&] {
        return client.controls->pointerReleased && panel.inputEnabled &&
               client.controls->isPointerInRect(panel.panelX + panel.panelW, panel.panelY,
                                                client.display->screenWidth - 2 * panel.panelW, panel.panelH);
    };
    if (isPointerOn(panel)) client.dialogs->panel2HasFocus = false;
    if (second() && isPointerOn(*second())) client.dialogs->panel2HasFocus = true;
    // Between the two panels a tap belongs to neither, unless it ends a drag.
    if (client.panel2 && isTappedBeside() && !isDragged()) {
        if (!openModMenuByTap()) panel.back();
        return;
    }
    (client.panel2 && client.dialogs->panel2HasFocus ? *client.panel2 : panel).updateInput();
    if (!client.panel2 || isPointerOn(panel))
        panel.updateInput();
    else if (second() && isPointerOn(*second()))
        second()->updateInput();
    if (isTappedBeside() && !openModMenuByTap()) panel.back();
}

bool CanvasController::openModMenuByTap() {
    if (client.isPrimary() && !client.app.modConfig->secondInstanceEntries) return false;
    const ImagePtr& button = client.modImages->modFunction.normal;
    if (!button || !client.controls->pointerReleased) return false;
    const int width = button->getWidth();
    if (!client.controls->isPointerInRect((client.display->screenWidth - width) / 2, 5, width,
                                          button->getHeight()))
        return false;
    client.modMenu->showModMenu();
    client.sound->playSound8();
    client.controls->clearPointerState();
    return true;
}

void CanvasController::updateScreen() {
    if (!holdScreenUpdate) client.guard("ERR update: ", [this] { client.dialogs->currentScreen->update(); });
    if (!client.panel->isShown && !client.infoPopups->npcTextPopup)
        client.guard("ERR update key: ", [this] { client.dialogs->currentScreen->updateKey(); });
    client.guard("ERR update: ", [this] { client.taskHint->updateTaskHint(); });
}

void CanvasController::updateConnection(ServerConnection& session) {
    if (session.connectedFlag.exchange(false)) onConnected(session.isMain);
    if (session.disconnectedFlag.exchange(false)) {
        if (session.isMain)
            onConnectionLost(true);
        else
            onSecondConnectionLost();
    }
    // The splash screen tries again, which is refused for a moment after the last attempt.
    const bool mustWait = client.dialogs->currentScreen == client.splashScreen.get() && !session.mayConnect();
    if (!mustWait && session.connectFailedFlag.exchange(false)) {
        client.logger->platformInfo("connect fail");
        if (session.isMain)
            onConnectFailed(true);
        else
            onSecondConnectFailed();
    }
}

void CanvasController::onConnected(bool isMain) {
    if (!isMain) {
        client.requests->sendClientInfoSecond();
        client.requests->sendClientTextSecond();
        return;
    }
    forgetOtherServer();
    ServerList& servers = *client.serverList;
    servers.useServer(servers.hasSelected() ? servers.selectedIndex : 0);
    client.requests->sendClientInfo();
    client.requests->sendClientText();
}

/// What one server does says nothing about the next one.
void CanvasController::forgetOtherServer() {
    client.requests->pingDelay = 0;  // this one may never ask for signs of life
    if (!client.isPrimary() || !client.app.modConfig->imageFlip) return;
    const std::optional<std::string> flipping = client.records->loadString("imageFlipServer");
    if (flipping && *flipping != client.mainSession->address()) client.app.modConfig->imageFlip = false;
}

/// Only what was asked of the second server is lost with it.
void CanvasController::onSecondConnectionLost() {
    if (client.requests->resourceRequestOnMain) return;
    const bool isDownloadLost =
        client.startMenuScreen->downloadStarted || storedResourceVersion(client) == -1;
    if (client.dialogs->currentScreen == client.startMenuScreen.get() && isDownloadLost)
        client.startMenuScreen->openStartMenu();
    if (client.dialogs->currentScreen == client.loginScreen.get() && client.loginScreen->isDataAwaited())
        onConnectionLost(false);
}

void CanvasController::onSecondConnectFailed() {
    if (client.requests->resourceRequestOnMain) return;
    StartMenuScreen& startMenu = *client.startMenuScreen;
    if (client.dialogs->currentScreen == &startMenu && startMenu.downloadStarted) {
        startMenu.connectState = ConnectState::closed;
        startMenu.openStartMenu();
    }
}

void CanvasController::closeConnections() {
    for (ServerConnection* session : {client.mainSession.get(), client.secondSession.get()}) {
        session->resetGameSession();
        session->closeSession();
    }
    if (client.isPrimary()) client.app.musicFolder->requested = false;  // nobody sends the rest
}

void CanvasController::onConnectionLost(bool isMain) {
    closeConnections();
    resetPending = true;
    if (client.dispatcher->resourceDownloadActive) {
        client.dialogs->showCommandDialog(client.texts->text(textKey::restart), canvasAction::exit);
        return;
    }
    const std::string text = textOfLoss();
    if (client.dialogs->currentScreen == client.startMenuScreen.get()) client.dialogs->closeDialog();
    client.players->mapLoading = client.loginScreen->waiting = false;
    if (isMain) client.startMenuScreen->connectState = ConnectState::closed;
    client.dialogs->showOkDialog(text);
}

/// A server says why before it hangs up: what the player is still reading stays above the rest.
std::string CanvasController::textOfLoss() const {
    const std::string& lost = client.texts->text(textKey::serverOff);
    const CommandPtr ok = client.dialogs->currentDialog == client.messageDialog.get()
                              ? client.dialogs->currentDialog->centre
                              : nullptr;
    if (!ok || ok->listener != this || ok->actionId != canvasAction::closeDialog) return lost;
    std::string told;
    for (const std::string& line : client.messageDialog->lines) told += line + " ";
    told = trimmed(told.substr(0, told.find(lost)));
    return told.empty() ? lost : told + "\n" + lost;
}

void CanvasController::onConnectFailed(bool isMain) {
    if (client.dialogs->currentScreen == client.splashScreen.get()) {
        tryFirstServer();
        return;
    }
    client.mainSession->resetGameSession();
    client.secondSession->resetGameSession();
    StartMenuScreen& startMenu = *client.startMenuScreen;
    startMenu.switchPending = false;
    if (client.dispatcher->resourceDownloadActive) {
        client.dialogs->showCommandDialog(client.texts->text(textKey::restart), canvasAction::exit);
        return;
    }
    const bool isMenuAtRest =
        client.dialogs->currentScreen == &startMenu && startMenu.menuMode && !isWaiting();
    if (isMain && (isMenuAtRest || client.dialogs->currentScreen == client.registerScreen.get())) {
        startMenu.connectState = ConnectState::closed;  // both try again, and what was typed stays
        return;
    }
    LoginFormScreen& loginForm = *client.loginScreen;
    loginForm.waiting = false;
    if (loginForm.made)
        resetPending = true;
    else
        loginForm.ensureMade();
    loginForm.serverName = client.serverList->selectedName();
    client.players->mapLoading = false;
    if (isMain) startMenu.connectState = ConnectState::closed;
    if (client.dialogs->currentScreen == &startMenu) {
        startMenu.menuMode = true;
        startMenu.switchToMe();
    } else {
        startMenu.idleCount = 0;
    }
}

/// The splash screen's chosen server does not answer: twice the first one of the list gets its chance. Then
/// the splash screen soon leads to the start menu, where another one can be chosen.
void CanvasController::tryFirstServer() {
    std::array<bool, 2>& tried = client.serverList->fallbackTried;
    if (tried[1]) return;
    tried[tried[0] ? 1 : 0] = true;
    if (client.serverList->useServer(0))
        connectMainServer();
    else
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
}

void CanvasController::connectMainServer() {
    const SessionSettings& settings = *client.settings;
    const bool isLossUntold = client.mainSession->disconnectedFlag;
    if (!client.mainSession->isConnected() && !isLossUntold)
        client.mainSession->connect(settings.serverHost, settings.serverPort);
}

void CanvasController::connectSecondServer() {
    const SessionSettings& settings = *client.settings;
    if (client.secondSession->isConnected()) return;
    client.logger->debugLog("IP2= " + settings.secondServerHost +
                            " PORT 2= " + std::to_string(settings.secondServerPort));
    client.secondSession->connect(settings.secondServerHost, settings.secondServerPort);
}

void CanvasController::finishResume() {
    if (!std::exchange(client.main->isResume, false)) return;
    if (client.dialogs->currentDialog && client.dialogs->currentDialog->left &&
        client.dialogs->currentDialog->left->listener) {
        const CommandPtr command = client.dialogs->currentDialog->left;
        command->perform();
    }
}

void CanvasController::showMarquee(const std::string& text) {
    marqueeText = text;
    marqueeSpeed = -1;
    marqueeX = client.display->screenWidth - marqueeMargin;
    marqueeHold = 0;
}

void CanvasController::moveMarquee() {
    if (marqueeText.empty() || !isWorldShown()) return;
    marqueeX += 2 * marqueeSpeed;
    const ImagePtr& mark = client.panelShared->newMarkImage;
    if (marqueeX - (mark ? mark->getWidth() : 0) > marqueeMargin) return;
    marqueeSpeed = 0;
    if (++marqueeHold > marqueeHoldSteps) marqueeText.clear();
}

bool CanvasController::isWorldShown() const {
    return client.dialogs->currentScreen == client.world.get();
}

void CanvasController::resetToLoginScreen(Screen& screen) {
    // Whatever fails here, the player gets to the login.
    const auto attempt = [this](auto&& step) { client.guard("Loi tai doResetToLoginScr ", step); };
    attempt([this] { client.sound->stopMusic(); });
    client.loginScreen->waiting = false;
    client.loginScreen->retrySeconds = 0;
    endLogin();
    attempt([this] { closeConnections(); });
    for (ServerConnection* session : {client.mainSession.get(), client.secondSession.get()})
        session->forgetReceived();
    attempt([&screen] { screen.switchToMe(); });

    StartMenuScreen& startMenu = *client.startMenuScreen;
    startMenu.idleCount = 0;
    startMenu.connectState = ConnectState::connecting;
    startMenu.menuMode = true;
    startMenu.autoConnect = true;
}

void CanvasController::endLogin() {
    const auto attempt = [this](auto&& step) { client.guard("ERR end of login: ", step); };
    attempt([this] { closePanels(); });
    attempt([this] { client.world->endMap(); });
    attempt([this] { forgetTalks(); });
    attempt([this] { client.world->releaseGameScreen(); });
    attempt([this] { emptyWorld(); });
    attempt([this] { forgetUnanswered(); });
}

void CanvasController::forgetTalks() {
    client.infoPopups->forget();
    client.textPrompt->returnToChat();
    client.players->inputLocked = false;
    client.topHint->forget();
    client.noticeMain->clearNotice();
    client.noticeSecond->clearNotice();
    client.noticeSecond->speakerId = 0;
    client.taskHint->hintOn = false;
    client.dispatcher->holdMessages = false;
}

void CanvasController::emptyWorld() {
    client.dispatcher->pendingMapMessage = nullptr;
    client.dispatcher->tileRequests = 0;
    holdScreenUpdate = client.players->mapLoading = false;
    client.scene->battleZone = nullptr;
    bannerTable.clearAll();
    noticeQueue.removeAllElements();
    marqueeText.clear();
    client.map->bgVariant = client.map->loadedBgVariant = 0;
    client.map->bgLayers.clear();
    client.ambience->ambientList.clear();
    client.effectAnimations->effectList.clear();
    client.skillEffects->clearAllSkillEffects();
    client.clanMessages->entryList.removeAllElements();
    client.players->resetMyCharacter();
    WorldScreen& world = *client.world;
    client.scene->timedEffects.clear();
    world.captcha.monster = nullptr;
    world.worldShown = true;
    world.initLayout(-1, -1);
    client.scene->camera.x = 100;
}

void CanvasController::closePanels() {
    client.menu->showing = false;
    client.autoFeatures->openZonePanelOnList = false;
    client.autoFeatures->petPanelRequested.reset();
    client.panelShared->forgetPlayer();
}

/// What the server was asked for and never sent is asked for again.
void CanvasController::forgetUnanswered() {
    client.monsterTemplates->forgetUnanswered();
    client.effectTemplates->forgetUnanswered();
    client.bgImages->forgetUnanswered();
    const auto isEmpty = [](const IdRecordPtr& record) { return record->recordIcon.empty(); };
    std::erase_if(client.idRecords->clanIcons, isEmpty);
    std::erase_if(client.idRecords->bagFrames, [&](const auto& bag) { return isEmpty(bag.second); });
}

bool CanvasController::startSwipe(int side, int x, int y) {
    Swipe& swipe = swipes[side == 1 ? 0 : 1];
    if (client.display->lowGraphics || swipe.age != -1) return false;
    swipe = {0, x, y};
    return true;
}

void CanvasController::updateSwipes() {
    constexpr int lastAge = 4;
    for (std::size_t slot = 0; slot < swipes.size(); ++slot) {
        Swipe& swipe = swipes[slot];
        if (client.display->lowGraphics || swipe.age == -1) continue;
        swipe.age = swipe.age == lastAge ? -1 : swipe.age + 1;
        swipe.x += slot == 0 ? -1 : 1;
        --swipe.y;
    }
}
