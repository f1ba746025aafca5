/*
 * Passes what the screens report or ask on to the part of the automation in charge, with a few
 * decisions of its own. step drives the work over time: travel, then the automation loop, then the
 * fight. Texts from the server come in through onNotice and onTickerText, which search them in
 * lower case for known phrases and switch features or add boss notices accordingly.
 */
#include "automation/automation.h"

#include <utility>

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/auto_kill_pick.h"
#include "automation/automation_loop.h"
#include "automation/boss_notice.h"
#include "automation/input_prompt.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_button.h"
#include "automation/mod_hud.h"
#include "automation/mod_menu.h"
#include "automation/mod_settings.h"
#include "automation/mod_switches.h"
#include "automation/travel_hooks.h"
#include "base/among.h"
#include "base/game_sound.h"
#include "base/mod_config.h"
#include "base/text.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/mod_images.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "requests/awaited.h"
#include "ui/controls.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

void Automation::perform(int actionId, const CommandParam& param) {
    client.modActions->perform(actionId, param);
}

void Automation::step() {
    if (client.modSettings->addOnButtonsEnabled) {
        // Travel runs under its own Asker, the same value by which endRefused finds the travel job
        // when a request is refused.
        client.awaited->askFor(Asker::travel, [this] {
            client.guard("ERR travel: ", [this] { client.xmapHooks->updateTravel(); });
        });
        client.guard("ERR automation: ", [this] { client.automationLoop->runAutomation(); });
    }
    // Doesn't depend on addOnButtonsEnabled. The travelling flag is read after updateTravel, so a
    // journey begun or ended in this step already counts, and he doesn't fight on the way.
    if (!client.xmapHooks->travelling && !client.players->isLeaving()) client.autoKillPick->massKillTick();
}

void Automation::paintHud(DrawSurface& g) {
    client.modHud->paintHud(g);
}

int Automation::rightRowsEnd() const {
    return client.modHud->rightRowsEnd();
}

void Automation::paintButtons(DrawSurface& g, int anchorX, int anchorY) {
    client.addOnButtons->paintShortcutButtons(g, anchorX, anchorY);
}

bool Automation::takeTap() {
    return client.modHud->takeTap();
}

// Opens the menu from either of two places, the gear or the picture at the top centre. The primary
// instance takes part only if secondInstanceEntries is set.
bool Automation::openModMenuByTap() {
    if (client.isPrimary() && !client.app.modConfig->secondInstanceEntries) return false;
    const ImagePtr& button = client.modImages->modFunction.normal;
    if (!button || !client.controls->pointerReleased()) return false;
    const int width = button->getWidth();
    const ModButtonPtr gear = client.addOnButtons->mainButton;
    const bool isOnGear = client.addOnButtons->isMainButtonShown() && gear && gear->hitTest();
    // The picture is centred: on a screen 320 wide, one of 40 begins at x 140, 5 below the top
    // edge.
    if (!isOnGear && !client.controls->isPointerInRect((client.display->screenWidth - width) / 2, 5, width,
                                                       button->getHeight()))
        return false;
    client.modMenu->showModMenu();
    client.sound->playSound8();
    // The tap is used up here, so nothing asked later in the same step reacts to it as well.
    client.controls->clearPointerState();
    return true;
}

void Automation::takeKey(int keyCode) {
    client.modActions->onHotKey(keyCode);
}

bool Automation::takeCommand(const std::string& text) {
    return client.modActions->chat(text);
}

bool Automation::takeAnswer(const std::string& title, const std::string& text) {
    return client.inputPrompt->takeAnswer(title, text);
}

void Automation::onTarget(const Focusable& target) {
    const MassKillSettings& settings = *client.massKill;
    const MonsterPtr& monster = client.players->getMyCharacter()->focusMonster;
    // The address test also guards the null case: target is a real object, so a missing
    // focusMonster can't be equal to it, and templateId is read only from a monster that exists.
    // An empty kill list allows every kind and needs no hint.
    if (!client.isPrimary() && &target == monster.get() && settings.massKill && !settings.killList.empty() &&
        !isAmong(settings.killList, monster->templateId))
        client.noticeMain->addChatHint("Quái đang đánh không có trong danh sách tàn sát");
}

// Both phrases must occur before the text is parsed. The parser gets the text as it came, not the
// lower-case copy, and may still return nothing.
void Automation::onTickerText(const std::string& text) {
    const std::string plain = lowerCase(text);
    if (plain.find("boss") == std::string::npos || plain.find("xuất hiện") == std::string::npos) return;
    if (const BossNoticePtr notice = BossNotice::parseBossNotice(client, text))
        client.modHud->addBossNotice(notice);
}

void Automation::endLogin() {
    client.autoFeatures->restartUsingItems();
    client.autoFeatures->toldNoBeans = false;
    client.modHud->forgetTicker();
    client.modSettings->setAddOnButtonsEnabled(false);
}

void Automation::paintMenuButton(DrawSurface& g) {
    client.modHud->paintTab2Button(g);
}

void Automation::takeMenuTap() {
    if (const ModButtonPtr button = client.addOnButtons->tab2Button; button && button->hitTest())
        button->activate();
}

void Automation::leaveWheel() {
    // Reads and clears the flag in one go, so the hint appears only if the feature was on, and
    // once.
    if (std::exchange(client.autoFeatures->autoLuckyWheel, false))
        client.noticeMain->addChatHint("Đã tắt Auto VQMM (0)");
}

void Automation::onPickListChoice(int row) {
    client.xmapHooks->onPickListChoice(row);
}

// An action without a switch counts as off.
bool Automation::isOn(int action) const {
    const ModSwitch* row = findModSwitch(action);
    return row && row->flag(client);
}

// Returns the text to go on with, which is the notice itself unless a full bag has just switched
// the wheel off. Travel sees each notice first, whatever the wheel does.
std::string Automation::onNotice(const std::string& text) {
    client.guard("ERR travel notice: ", [&] { client.xmapHooks->onServerText(text); });
    AutoFeatures& features = *client.autoFeatures;
    if (!features.autoLuckyWheel) return text;
    const std::string lower = lowerCase(text);
    if (lower.find("hành trang đã đầy") != std::string::npos) {
        features.autoLuckyWheel = false;
        return "Hành trang đầy, đã tắt Auto VQMM (1)";
    }
    // The two phrases may stand apart, so they are searched separately.
    const bool isChestFull =
        lower.find("rương") != std::string::npos && lower.find("đã đầy") != std::string::npos;
    // Once set, the flag stays set through later notices; this method doesn't clear it.
    features.luckyChestFull = features.luckyChestFull || isChestFull;
    return text;
}
