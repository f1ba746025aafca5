/*
 * Runs the framed texts over the game, from opening through scrolling and page turning to closing.
 * InfoPopups holds up to three at once: the paged talk, a one-page text that goes before it for
 * input, and the question of an open menu. New ones come from make(), which measures, places and
 * locks page turning for a moment. A popup counts down its own lifetime in update() and sends its
 * commands back to InfoPopups::perform(). One talk can wait in pendingText until the way is free.
 */
#include "ui/info_popup.h"

#include <algorithm>

#include "base/game_sound.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "platform/link_opener.h"
#include "platform/platform.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/layers.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "ui/world_base.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"

namespace {

constexpr int talkLifetime = 100000;
constexpr int pageGuard = 10;

}  // namespace

void InfoPopup::update() {
    InfoPopups& popups = *client.infoPopups;
    client.noticeMain->enabled = !popups.npcTextPopup;
    // Placed anew on each update, because the menu or the world's soft keys may have come or gone
    // since.
    place();
    if (popups.inputLock > 0)
        --popups.inputLock;
    else
        client.noticeMain->box.restartLine();
    // end() may release this popup, so nothing may follow that touches a member.
    if (--lifetime <= 0) popups.end(*this);
}

void InfoPopup::place() {
    const Screen& world = *client.dialogs->world;
    bottomInset = 0;
    x = client.display->screenWidth / 2 - width / 2 - 1;
    if (client.menu->showing) {
        y = client.menu->rowY - height;
    } else if (world.left || world.centre || world.right || nextCommand || leftCommand) {
        // Soft keys need room, so the box moves up by 15 more pixels and the inset lifts its text
        // by 5. On a screen 240 high, a box of 85 stands at 135 with commands and at 150 without.
        bottomInset = 5;
        y = client.display->screenHeight - height - 20;
    } else {
        y = client.display->screenHeight - height - 5;
    }
}

void InfoPopup::fitHeight(int maxHeight) {
    constexpr int border = 25;
    const int lineCount = static_cast<int>(lines.size());
    const int wanted = lineHeight * lineCount + border;
    // Cuts to whole lines. With 20 lines and maxHeight 160, 265 would be wanted, but (160 - 25) /
    // 12 = 11 lines fit, so height is 157 and scrollLimit 108, the 9 hidden lines.
    height = lineHeight * std::min(lineCount, (maxHeight - border) / lineHeight) + border;
    scrollLimit = wanted - height;
    scrollable = scrollLimit > 0;
}

void InfoPopup::handleInput() {
    const InfoPopupPtr self = weak_from_this().lock();  // a command may close it
    if (scrollable) {
        scrollByPointer();
        scrollByKeys();
    }
    ScreenShared& keys = *client.screenShared;
    // Fire runs the first command there is, in the order next, left, right, so a popup with a
    // single command can be answered without its soft key.
    keys.runSoftKey(keyState::fire, nextCommand ? nextCommand : leftCommand ? leftCommand : rightCommand);
    if (leftCommand) keys.runSoftKey(keyState::leftSoft, leftCommand);
    if (rightCommand) keys.runSoftKey(keyState::rightSoft, rightCommand);
}

void InfoPopup::scrollByPointer() {
    constexpr int buttonBand = 18;  // the soft keys lie over the lower edge
    // The view is written directly instead of through setup(), since the box may have moved. The
    // result of updatePointer() is dropped because lines cannot be picked.
    scroller.viewLeft = x;
    scroller.viewTop = y;
    scroller.viewWidth = width + 2;
    scroller.viewHeight = height - buttonBand;
    scroller.itemSize = lineHeight;
    scroller.maxY = scrollLimit;
    scroller.updatePointer();
    scroller.applyMomentum();
}

void InfoPopup::scrollByKeys() {
    auto& pressed = client.controls->keysPressed;
    // A talk runs on while a key is held.
    const auto& keys = pages.empty() ? pressed : client.controls->keysHeld;
    if (keys[keyState::down]) scrollBy(1);
    if (keys[keyState::up]) scrollBy(-1);
    // Cleared after use, so that the same press does not also move something else later in the
    // step.
    pressed[keyState::down] = pressed[keyState::up] = false;
}

void InfoPopup::scrollBy(int lineCount) {
    scroller.targetY = std::clamp(scroller.targetY + lineHeight * lineCount, 0, scrollLimit);
}

void InfoPopup::perform(int actionId, const CommandParam& param) {
    client.infoPopups->perform(actionId, param);
}

void InfoPopups::showForNpc(const std::string& text, const NpcPtr& npc) {
    // There is one waiting place: a second text that arrives before the first was opened replaces
    // it.
    pendingText = text;
    pendingNpc = npc;
    openWaiting();
}

void InfoPopups::openWaiting() {
    if (pendingText.empty() || currentPopup || client.menu->showing) return;
    // The waiting text is emptied as it is taken, so closing this talk does not open it again.
    const std::string text = std::exchange(pendingText, "");
    showPagedText(text, talkLifetime, std::exchange(pendingNpc, nullptr));
}

void InfoPopups::showPagedText(const std::string& text, int lifetime, const NpcPtr& npc) {
    const std::vector<std::string> pages = splitAll(text, "\n");
    if (pages.empty()) return;
    currentPopup = make(pages.front(), lifetime, npc);
    currentPopup->pages = pages;
    currentPopup->nextCommand = std::make_shared<Command>(
        client, client.texts->text(pages.size() == 1 ? textKey::close : textKey::next), this, nextPageAction,
        CommandParam{}, client.display->screenWidth / 2 - 35, client.display->screenHeight - 35);
    // make() placed the popup before nextCommand existed; placing it again lets bottomInset and y
    // allow for the button.
    currentPopup->place();
    client.sound->playSound13();
}

void InfoPopups::showNpcText(const std::string& text, int lifetime, const NpcPtr& npc) {
    npcTextPopup = make(text, lifetime, npc);
    // A non-empty page list makes scrollByKeys() read held keys, as it does for a talk.
    npcTextPopup->pages = {text};
    client.sound->playSound13();
}

void InfoPopups::showQuestion(const std::string& text, const NpcPtr& npc, int icon) {
    constexpr int iconHeight = 15;
    question = make(text, talkLifetime, npc);
    question->icon = icon;
    if (icon != 0) question->height += iconHeight;
    question->place();
}

InfoPopupPtr InfoPopups::make(const std::string& text, int lifetime, const NpcPtr& npc) {
    const auto popup = std::make_shared<InfoPopup>(client);
    const int menuLeft = client.menu->showing ? client.menu->left : 0;
    // The order matters: the width decides the wrapping, the line count the height, and the height
    // the place. Up to 9 characters get a box of 64; longer text on a screen of 400 without a menu
    // gets min(370, 320) = 320.
    popup->width = client.display->screenWidth == 128 ? client.display->screenWidth
                   : textLength(text) <= 9            ? 64
                                           : std::min(client.display->screenWidth - menuLeft - 30, 320);
    popup->lines = wrapMarkup(*client.fonts, text, popup->width - 10);
    popup->npc = npc;
    popup->lifetime = lifetime;
    popup->fitHeight(client.display->screenHeight - 80);
    popup->place();
    inputLock = pageGuard;
    client.layers->opened();
    return popup;
}

InfoPopupPtr InfoPopups::aboveMenu() const {
    if (!client.menu->showing) return nullptr;
    // An item's text goes before the question, and the main panel before the second one.
    for (const PanelBase* panel : {client.dialogs->panel, client.dialogs->panel2})
        if (panel && panel->itemPopup) return panel->itemPopup;
    return question;
}

bool InfoPopups::isGuideTalking() const {
    const InfoPopupPtr talk = front() ? front() : client.menu->showing ? question : nullptr;
    return talk && talk->npc && talk->npc->charId == npcNumber::guide;
}

void InfoPopups::perform(int actionId, const CommandParam& param) {
    switch (actionId) {
        case openLinkAction:
            // The link is opened only if the parameter holds a string; the dialog and the text
            // close either way.
            if (const auto* link = std::get_if<std::string>(&param)) client.platform().links->open(*link);
            client.dialogs->closeDialog();
            closeNpcText();
            break;
        case closeTextAction: closeNpcText(); break;
        case nextPageAction:
            // make() sets the lock to 10 updates, so one long or doubled press does not skip a
            // page unread.
            if (inputLock <= 0) nextPage();
            break;
        default: break;
    }
}

void InfoPopups::nextPage() {
    const InfoPopupPtr shown = currentPopup;
    if (!shown) return;
    const int page = shown->pageIndex + 1;
    if (page >= static_cast<int>(shown->pages.size())) return closeTalk();
    // The new popup takes over the remaining lifetime, not a fresh one, so the pages of a talk
    // share one time limit. Being new, it also starts unscrolled. The copy in shown keeps the old
    // page alive for the lines below.
    currentPopup = make(shown->pages[static_cast<std::size_t>(page)], shown->lifetime, shown->npc);
    currentPopup->pageIndex = page;
    currentPopup->pages = shown->pages;
    currentPopup->nextCommand = shown->nextCommand;
    currentPopup->place();
}

void InfoPopups::closeTalk() {
    currentPopup = nullptr;
    restoreNotices();
    // Has to come after currentPopup is cleared, since openWaiting() does nothing while a talk is
    // open.
    openWaiting();
}

void InfoPopups::closeNpcText() {
    npcTextPopup = nullptr;
    restoreNotices();
}

void InfoPopups::end(const InfoPopup& popup) {
    // The popup is compared by address alone, because closing it may already have destroyed it.
    if (npcTextPopup.get() == &popup) closeNpcText();
    if (currentPopup.get() == &popup) closeTalk();
}

void InfoPopups::forget() {
    currentPopup = npcTextPopup = question = nullptr;
    // The waiting talk is dropped too, and closeTalk() is not used here because it would open that
    // talk.
    pendingText.clear();
    pendingNpc = nullptr;
    restoreNotices();
}

void InfoPopups::restoreNotices() {
    client.noticeMain->enabled = !npcTextPopup;
    client.noticeMain->box.restartLine();
}

bool InfoPopups::scrollByWheel(int steps) {
    const InfoPopupPtr popup = front() ? front() : aboveMenu();
    if (!popup) return false;
    // A positive step moves two lines, 24 pixels, toward the start. The wheel counts as taken even
    // when the text has nothing to scroll.
    popup->scrollBy(-2 * steps);
    return true;
}
