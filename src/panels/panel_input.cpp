/*
 * Turns keys, taps and drags into tab, row, scroll and command changes on a panel, and advances
 * its sliding, flinging and delayed selection one step per call. updateInput deals with closing
 * and command keys first, then the tabs, then the input step of the panel's view. A press is
 * cleared by whoever takes it, so the order of these handlers decides who gets it. Choosing a row
 * starts pending.selectCountdown, and frameUpdate runs the view's select step once that reaches
 * zero. The row and scroll position are also stored tab by tab, which lets a tab reopen with its
 * own row.
 */
#include <algorithm>
#include <cstdlib>
#include <utility>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "base/mod_config.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/clan_emblem_panel.h"
#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_shared.h"
#include "panels/panel_views.h"
#include "panels/shop_goods.h"
#include "requests/request_sender.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/drag_scroller.h"
#include "ui/key_map.h"
#include "ui/layers.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int consignPull = 50;  ///< pixels beyond an end that ask for the next page

/// True once: a press belongs to the first who asks for it.
bool takeKey(Controls& controls, int key) {
    return std::exchange(controls.keysPressed[static_cast<std::size_t>(key)], false);
}

bool isReadingList(PanelKind kind) {
    return kind == PanelKind::noticeText || kind == PanelKind::textLines;
}

// Every kind but pet counts as the second pet here, so the caller has to check the kind first.
int petEquipmentSize(const GamePanel& panel) {
    const WhichPet which = panel.kind == PanelKind::pet ? WhichPet::first : WhichPet::second;
    return static_cast<int>(petOf(panel.client, which).equipment.size());
}

int wornSlotCount(const GamePanel& panel) {
    return static_cast<int>(panel.client.players->getMyCharacter()->equipment.size());
}

// The choice is moved out before hide() and runs last: it can fire only once, and it finds the
// panel already hidden.
void finishSlideOut(GamePanel& panel) {
    const std::function<void()> choice = std::exchange(panel.pending.pendingChoice, nullptr);
    panel.hide();
    if (choice) choice();
}

// Clearing drag.released makes one pull ask for one page, however long the list takes to spring
// back. With scrollMaxY at 200, a scrollY of 251 asks for the next page and -51 for the previous
// one, while 250 and -50 ask for nothing.
void pullConsignPage(GamePanel& panel) {
    if (!panel.drag.released || !panel.hasConsignPages()) return;
    const int step = panel.scrollY < -consignPull                     ? -1
                     : panel.scrollY > panel.scrollMaxY + consignPull ? 1
                                                                      : 0;
    if (step == 0) return;
    panel.drag.released = false;
    panel.requestConsignPage(step);
}

// Pending requests are dropped only when the tab really changes; opening the current tab again
// keeps them.
void openTab(GamePanel& panel, int newTab) {
    panel.forgetChoice();  // it was a row of the last tab
    if (newTab != panel.tab) panel.forgetRequests();
    panel.rowActionsShown = false;
    panel.tab = newTab;
    panel.rememberedTab[static_cast<std::size_t>(panel.kind)] = newTab;
    panel.selectedRow = panel.tabSelectedRow.at(static_cast<std::size_t>(newTab));
}

// Right on the last tab hands the focus to the second panel if there is one, else wraps to the
// first tab. Left takes the focus back and wraps the other way: with three tabs, left on tab 0
// opens tab 2.
void tabKeys(GamePanel& panel) {
    const int last = static_cast<int>(panel.tabTitles.size()) - 1;
    if (takeKey(*panel.client.controls, keyState::right)) {
        if (panel.tab < last)
            openTab(panel, panel.tab + 1);
        else if (panel.client.panel2)
            panel.client.dialogs->panel2HasFocus = true;
        else
            openTab(panel, 0);
    }
    if (takeKey(*panel.client.controls, keyState::left)) {
        panel.client.dialogs->panel2HasFocus = false;
        openTab(panel, panel.tab > 0 ? panel.tab - 1 : last);
    }
}

void tapTabs(GamePanel& panel) {
    constexpr int tabTop = 52, tabHeight = 25;
    panel.hoverTab = -1;
    if (!panel.client.controls->isPointerInRect(panel.listX, tabTop, panel.listW, tabHeight)) return;
    if (panel.kind == PanelKind::messages) {  // its title stands there, and offers to be pressed
        if (panel.client.controls->takeRelease()) panel.client.panel->openPanelInput();
        return;
    }
    const int count = static_cast<int>(panel.tabTitles.size());
    for (int i = 0; i < count; ++i) {
        // The last pixel of each tab's width belongs to none, which leaves a gap between
        // neighbours.
        if (!panel.client.controls->isPointerInRect(panel.tabsX() + i * panel.tabW, tabTop, panel.tabW - 1,
                                                    tabHeight))
            continue;
        panel.hoverTab = i;
        if (!panel.client.controls->takeRelease()) return;
        // Where there are many, they move with each that opens: another one lies below the finger then.
        const int place = -2 - (panel.client.controls->pointerX - panel.listX) / panel.tabW;  // of no row
        if (count * panel.tabW > panel.listW && panel.isSecondStroke(place)) return;
        const bool wasOpen = i == panel.tab;
        openTab(panel, i);
        // A tap on the tab that was already open sends the list back to its top, unless the list
        // is still flinging.
        if (!wasOpen || panel.drag.flingSpeed != 0) return;
        panel.scrollTargetY = 0;
        panel.resetSelection();
        return;
    }
}

/// False when the key asked for another page of the market instead.
bool moveRow(GamePanel& panel, int direction) {
    // Reading lists move three rows a press and stop at their ends; the other lists move by one
    // and may wrap.
    const int stride = isReadingList(panel.kind) ? 3 : 1;
    const int last = panel.rowCount - 1;
    int row = panel.selectedRow + direction * stride;
    if (isReadingList(panel.kind)) {
        row = std::clamp(row, 0, last);
    } else if (row < 0 || row > last) {
        if (panel.hasConsignPages()) {
            panel.requestConsignPage(direction);
            return false;
        }
        // Going up from row 0 stops at -1 when row actions or grid pages lie above the list, and a
        // further press stays there. Without them it wraps to the last row.
        const bool restsAbove = panel.rowActionsShown || panel.gridPageCount > 0;
        row = direction > 0 ? 0 : restsAbove ? -1 : last;
    }
    panel.selectedRow = panel.tabSelectedRow.at(static_cast<std::size_t>(panel.tab)) = row;
    panel.selectedButton = 0;
    if (panel.isClanTab()) panel.clanTabPointer();
    // Puts the row near the middle of the list: row 10 at 24 pixels a row in a list 160 high gives
    // 240 - 80 = 160. Position and target are set together, so the list jumps instead of easing.
    const int centred = panel.bagRowOf(row) * panel.rowH - panel.listH / 2;
    panel.scrollTargetY = panel.scrollY = std::clamp(centred, 0, panel.scrollMaxY);
    return true;
}

// Marks the row without storing it for the tab; frameUpdate does that when the countdown ends.
void selectUnderPointer(GamePanel& panel) {
    panel.selectedRow = panel.rowUnderPointer();
    panel.isRowTapped = true;
    if (panel.isClanTab()) panel.clanSubListPointer();
}

/// The last choice counts, in whichever panel it was made.
void selectAfter(GamePanel& panel, int steps) {
    for (GamePanel* each : {panel.client.panel.get(), panel.client.panel2.get()})
        if (each) each->forgetChoice();
    // Set after the loop, which may reach this same panel and forget its earlier choice.
    panel.pending.selectCountdown = steps;
}

// The press has to start inside the list, but once drag.dragging is set the finger may leave it
// and still pull.
void dragPanelList(GamePanel& panel) {
    const Controls& controls = *panel.client.controls;
    ListDrag& drag = panel.drag;
    const int y = controls.pointerY;
    if (drag.dragging) {
        if (drag.restsAt(y)) selectUnderPointer(panel);
        const bool hasMoved = drag.pull(y, {panel.scrollTargetY, panel.scrollY, panel.scrollMaxY});
        // Once the list moves, the row marked by resting is no longer the one meant.
        if (hasMoved && panel.selectedRow != -1) panel.selectedRow = panel.selectedButton = -1;
    } else if (MathUtil::pointInRect(panel.listX, panel.listY, panel.listW, panel.listH, controls.pressX,
                                     controls.pressY)) {
        drag.press(y);
        // The second tap of a double one meant the list that this one has replaced.
        if (panel.client.layers->isUnread()) drag.loseItem();
    }
}

// A rest has already marked its row in dragPanelList, so it needs only one more step. A tap marks
// its row now and leaves it marked for ten steps before the select step runs.
void releasePanelList(GamePanel& panel) {
    panel.drag.released = true;
    const ListDrag::Picked picked = panel.drag.release(
        panel.client.controls->pointerY, {panel.scrollTargetY, panel.scrollY, panel.scrollMaxY});
    if (picked == ListDrag::Picked::byRest) selectAfter(panel, 1);
    if (picked != ListDrag::Picked::byTap) return;
    selectUnderPointer(panel);
    selectAfter(panel, 10);
    panel.client.sound->playSound11();
}

}  // namespace

void GamePanel::frameUpdate() {
    // A dialog or a menu may have taken the release.
    if (client.controls->isPointerLost()) drag.dragging = worldMap.dragActive = false;
    if (textPrompt && textPrompt->showing) return;
    if (isMain()) client.panelShared->droppedPanels.clear();
    if (pending.pendingPrice) {
        constexpr int stepsBeforePrice = 10;
        // The first nine calls only count and the tenth asks for the price; until then the panel
        // neither slides nor scrolls.
        if (++pending.promptDelay < stepsBeforePrice) return;
        pending.promptDelay = 0;
        askConsignPrice();
        return;
    }
    if (dragScroller) dragScroller->applyMomentum();
    if (clanIconChooser && clanIconChooser->isOpen) {
        clanIconChooser->emblemPanelUpdate();
        return;
    }
    tick();
    if (pending.selectCountdown > 0 && --pending.selectCountdown == 0) {
        // Stored before the select step runs, so the row lands under the tab it was chosen in even
        // if that step opens another.
        tabSelectedRow.at(static_cast<std::size_t>(tab)) = selectedRow;
        if (const PanelView::Step select = panelView(*this).select) select(*this);
    }
    for (const PanelListEntryPtr& entry : client.clanMessages->entryList) entry->updateAge();
    if (combineEffect.state != CombineResult::none) tickCombineEffect();
}

void GamePanel::slide() {
    if (slideX != slideTargetX && !drag.dragging) {
        // Four times the distance, shifted right by three, is half the way per step: 100 pixels
        // left gives 400 >> 3 = 50.
        slideSpeedX = (slideTargetX - slideX) * 4;
        const int sum = slideFracX + slideSpeedX;
        slideX += sum >> 3;
        slideFracX = sum & 15;
    }
    // Halving would creep at the end, so the last nine pixels are taken at once.
    if (std::abs(slideTargetX - slideX) <= 9) slideX = slideTargetX;
    // Read after the movement above, so the slide out starts on the next step; with hideNotch the
    // panel jumps there in this one.
    if (std::exchange(closing, false)) slideTargetX = listW;
    if (client.app.modConfig->hideNotch) slideX = slideTargetX;
    const bool isOut = placement == PanelPlacement::left && slidesOut() && slideX >= listW - 10;
    if (isOut) finishSlideOut(*this);
}

// The pull is checked first because the fling and the easing below bring scrollY back within its
// bounds, where the pull could no longer be seen.
void GamePanel::tick() {
    if (showGuard > 0) --showGuard;
    pullConsignPage(*this);
    slide();
    if (!drag.dragging) stepFling(drag.flingSpeed, scrollMaxY, scrollTargetY, scrollY);
    if (scrollY != scrollTargetY && !drag.dragging) easeToward(scrollTargetY, scrollY, scrollFracY);
    tabScrollY.at(static_cast<std::size_t>(tab)) = scrollY;
}

void GamePanel::updateInput() {
    // The main panel's inputEnabled governs the second panel too.
    if ((textPrompt && textPrompt->showing) || !client.panel->inputEnabled) return;
    if (clanIconChooser && clanIconChooser->isOpen) {
        // While the chooser is open, the panel's close button closes the chooser and not the
        // panel.
        if (closeButton->isPointerIn()) clanIconChooser->closeCommand->perform();
        clanIconChooser->emblemPanelUpdateKeys();
        return;
    }
    if (slidesOut() || !isShown) return;
    if (closeButton->isPointerIn()) {
        closeButton->perform();
        return;
    }
    if (takeKey(*client.controls, keyState::rightSoft)) {
        if (kind != PanelKind::worldMap) {
            back();
            return;
        }
        openMainPanel();
        appearAtOnce();
    }
    // Taken on a line of its own so that both presses are used up; inside the || below, a fire
    // press would leave this one behind for a later reader.
    const bool isLeftFired = takeKey(*client.controls, keyState::leftSoft);
    const bool isFired = takeKey(*client.controls, keyState::fire) || isLeftFired;
    if (isFired) isRowTapped = false;
    // An actionId below 1 stands for choosing the row, which goes through the countdown; others
    // are performed at once.
    if (isFired && selectCommand->actionId < 1)
        selectAfter(*this, 2);
    else if (isFired)
        perform(selectCommand->actionId, selectCommand->parameter);
    // Letting go outside the panel at the end of a drag must not close it.
    const bool isScrolling = drag.dragging || (dragScroller && dragScroller->drag.dragging);
    const bool isTapOutside = client.controls->pointerReleased() &&
                              !client.controls->isPointerInRect(panelX, panelY, panelW, panelH) &&
                              !isScrolling;
    if (isMain() && !client.panel2 && isTapOutside) {
        if (!client.automation->openModMenuByTap()) back();
        return;
    }
    updateTabs();
    if (const PanelView::Step input = panelView(*this).input) input(*this);
    const bool isScrolledByHolding = kind == PanelKind::worldMap || (kind == PanelKind::main && tab == 0);
    if (!isScrolledByHolding) client.controls->clearKeyHeld();
    // Presses nobody took are dropped here, so they can't act in a later step.
    client.controls->clearKeyPressed();
}

void GamePanel::updateInputBoxKeys() {
    if (!textPrompt || !textPrompt->showing) return;
    const auto run = [this](const CommandPtr& command, int key) {
        // Taken before the command is tested, so the key is used up even where the prompt has no
        // such command.
        const bool isPressed = takeKey(*client.controls, key);
        if (command && (isPressed || command->isPointerIn())) command->perform();
    };
    run(textPrompt->okCommand, keyState::leftSoft);
    run(textPrompt->rightCommand, keyState::rightSoft);
    run(textPrompt->centreCommand, keyState::fire);
    if (const int typed = std::exchange(client.controls->lastTypedKey, 0)) textPrompt->keyInput(typed);
    client.controls->clearKeyHeld();
    client.controls->clearKeyPressed();
}

// Keys go to the grid pages or to the tabs, not to both. The right key is only looked at here,
// since gridPageKeys has to take it itself.
void GamePanel::updateTabs() {
    if (drag.dragging || (dragScroller && dragScroller->drag.dragging)) return;
    const int oldTab = tab;
    const auto& keys = client.controls->keysPressed;
    if (gridPagingBlocksTabs() || (isBagTab() && selectedRow >= 0 && keys[keyState::right]))
        gridPageKeys();
    else if (!rowActionsShown)
        tabKeys(*this);
    tapTabs(*this);
    if (tab == oldTab) return;
    // The page count belonged to the last tab and would keep blocking the tab keys.
    gridPageCount = 0;
    client.sound->playSound11();
    if (const PanelView::Step layout = panelView(*this).layout) layout(*this);
    selectedRow = tabSelectedRow.at(static_cast<std::size_t>(tab));
}

void GamePanel::updateList() {
    // moveRow clamps to rowCount - 1, which needs at least one row.
    if (rowCount < 1) return;
    if (takeKey(*client.controls, keyState::up) && !moveRow(*this, -1)) return;
    if (takeKey(*client.controls, keyState::down) && !moveRow(*this, 1)) return;
    if (client.controls->pointerDown()) {
        // Keeps pullConsignPage from asking for a page until the finger is lifted.
        drag.released = false;
        dragPanelList(*this);
    }
    if (drag.dragging && client.controls->takeRelease()) releasePanelList(*this);
}

int GamePanel::rowUnderPointer() const {
    const int place = scrollY + client.controls->pointerY - listY;
    int row = place / rowH;
    if ((kind == PanelKind::pet || kind == PanelKind::pet2) && tab == 0) {
        const int worn = petEquipmentSize(*this);
        // Skills below the equipment have their own height. With 5 pieces at 24 pixels and skills
        // at 40, place 190 gives 5 + (190 - 120) / 40 = row 6.
        if (row >= worn) row = worn + (place - rowH * worn) / petSkillHeight;
    } else if (isBagTab()) {
        const int worn = wornSlotCount(*this);
        const int column =
            std::clamp((client.controls->pointerX - listX - 2) / bagCellPitch, 0, bagColumnCount - 1);
        row = (place - 3) / rowH;
        if (row >= worn) row = worn + (row - worn) * bagColumnCount + column;
    }
    // A negative place is tested apart because division rounds toward zero: -5 / 24 would pass for
    // row 0.
    return place < 0 || row >= rowCount ? -1 : row;
}

// A second stroke doesn't renew the first, so the 600 ms always count from the stroke that was
// stored. A stroke elsewhere or a later one starts anew.
bool GamePanel::isSecondStroke(int place) {
    constexpr std::int64_t doubleStrokeMs = 600;
    if (firstStroke.place == place && client.now() - firstStroke.at < doubleStrokeMs) return true;
    firstStroke = {place, client.now()};
    return false;
}

// Positive steps scroll toward the top: 2 steps are -24 pixels. For the panel's own list only the
// target moves, and tick() eases the list there.
void GamePanel::keyScroll(int steps) {
    constexpr int pixelsPerStep = 12;
    const int pixels = -steps * pixelsPerStep;
    if (clanIconChooser && clanIconChooser->isOpen) return clanIconChooser->scroller->scrollBy(pixels);
    const int pointerX = client.controls->hoverX;
    if (placement == PanelPlacement::right ? pointerX < listX : pointerX > listW) return;
    if (kind == PanelKind::main && tab == 0 && dragScroller) return dragScroller->scrollBy(pixels);
    scrollTargetY = std::clamp(scrollTargetY + pixels, 0, scrollMaxY);
}

bool GamePanel::isOwnGoodsTab() const {
    return kind == PanelKind::shop && !client.panelShared->hasRoomForSecond() &&
           tab == static_cast<int>(tabTitles.size()) - 1;
}

bool GamePanel::isBagTab() const {
    switch (kind) {
        case PanelKind::main:
        case PanelKind::chest:
        case PanelKind::combine: return tab == 1;
        case PanelKind::bag: return tab == 0;
        case PanelKind::trade: return tab == 0 && isMain();
        case PanelKind::pet:
        case PanelKind::pet2: return tab == 2;
        default: return isOwnGoodsTab() && shop.shopMode != shopKind::market;
    }
}

// Outside a bag tab, worn equals the index, so the index comes back unchanged.
int GamePanel::bagRowOf(int index) const {
    const int worn = isBagTab() ? wornSlotCount(*this) : index;
    return index < worn ? index : worn + (index - worn) / bagColumnCount;
}

// With several tabs only row 0 turns pages, so the tab keys still work from the other rows; with a
// single tab any selected row does.
bool GamePanel::gridPagingBlocksTabs() const {
    return gridPageCount > 0 && (tabTitles.size() > 1 ? selectedRow == 0 : selectedRow >= 0);
}

// Both keys are used up even when no page lies that way. Right on the last page moves the focus to
// the second panel, if there is one.
void GamePanel::gridPageKeys() {
    if (takeKey(*client.controls, keyState::left) && gridPage > 0) --gridPage;
    if (!takeKey(*client.controls, keyState::right) || selectedRow < 0) return;
    if (gridPage < gridPageCount - 1) {
        ++gridPage;
    } else if (client.panel2) {
        client.dialogs->panel2HasFocus = true;
        client.panel2->selectedRow = 0;
    }
}

bool GamePanel::hasConsignPages() const {
    return isMain() && shop.shopMode == shopKind::market &&
           tab < static_cast<int>(shop.consignPageCount.size()) &&
           shop.consignPageCount[static_cast<std::size_t>(tab)] > 1;
}

// Wraps at both ends: of 5 pages, page 0 with step -1 gives (0 - 1 + 5) % 5 = 4. The count must
// not be zero, which hasConsignPages guarantees to the callers here. The stored page is left as it
// is.
void GamePanel::requestConsignPage(int step) {
    constexpr int showPage = 4;
    const auto part = static_cast<std::size_t>(tab);
    const int count = shop.consignPageCount.at(part);
    client.topHint->showDefaultTopHint();
    client.requests->consignAction(showPage, -1, tab, (shop.consignPage.at(part) + step + count) % count, -1);
}
