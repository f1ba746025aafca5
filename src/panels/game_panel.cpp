/*
 * Holds what all kinds of panel share: opening, placing, sliding, going back and closing, and the
 * selection, scroll and row menu of their lists. openKind has setType end the old kind and work
 * out the new geometry, then runs the layout of the new kind; show() makes it visible. Leaving
 * goes through leaveKind, which stops what belongs to the old kind, and back() then either slides
 * the panel out or opens the parent list. The main panel also owns the state of a second panel
 * beside it.
 */
#include <algorithm>
#include <utility>

#include "base/among.h"
#include "base/game_sound.h"
#include "base/mod_config.h"
#include "gfx/game_display.h"
#include "gfx/picture_files.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/clan_emblem_panel.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "panels/panel_views.h"
#include "panels/task_hint.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/layers.h"
#include "ui/menu.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

// Counted in steps from show(); until they have passed, back() and closeFor() refuse to close the
// panel.
constexpr int showGuardSteps = 20;

TabTitles firstTabTitles(const TextTable& texts, PanelKind kind) {
    constexpr std::pair<PanelKind, std::array<int, 3>> lists[] = {
        {PanelKind::chest, {textKey::chestTab}},
        {PanelKind::zones, {textKey::zonesTab}},
        {PanelKind::worldMap, {textKey::mapTab}},
        {PanelKind::combine, {textKey::combineTab}},
        {PanelKind::trade, {textKey::bagTab, textKey::ownOfferTab, textKey::partnersOfferTab}},
    };
    if (kind == PanelKind::main) return tabTitlesOf(texts.listOfLists(textKey::mainTabs));
    if (kind == PanelKind::pet || kind == PanelKind::pet2)
        return tabTitlesOf(texts.listOfLists(textKey::petTabsWithBag));
    const auto* row = std::ranges::find(lists, kind, &std::pair<PanelKind, std::array<int, 3>>::first);
    // A kind without titles of its own gets one blank tab, since setType clamps the tab to
    // tabCount - 1 and needs at least one.
    if (row == std::end(lists)) return {TabTitle{}};
    TabTitles titles;
    // Rows with fewer than three lists are filled up with zeros, which are skipped here: the chest
    // gets one title and trade three.
    for (const int list : row->second)
        if (list != 0) titles.push_back(tabTitleOf(texts.list(list)));
    return titles;
}

/// Ends what must not outlast the shown kind by a moment, though its list may still be seen sliding out.
void leaveKind(GamePanel& panel) {
    ClientInstance& client = panel.client;
    // Leaving the main panel also leaves the one beside it. That call takes the first branch, so
    // this goes no deeper than one level.
    if (!panel.isMain())
        client.panelShared->dropSecondPanel();
    else if (client.panel2)
        leaveKind(*client.panel2);

    // The menu is shared by the whole client, so it is closed only if this panel opened it.
    if (panel.hasRowMenu()) client.menu->showing = false;
    panel.itemPopup = nullptr;
    if (panel.textPrompt) panel.textPrompt->close();
    if (panel.clanIconChooser) panel.clanIconChooser->isOpen = false;
    panel.pending = {};
    panel.drag = {};
    panel.firstStroke = {};
    panel.rowActionsShown = false;
    panel.combineEffect.state = CombineResult::none;
    panel.inputEnabled = true;
    if (!panel.isMain()) return;

    panel.forgetRequests();  // what comes late takes nobody's place
    // Undoes the saveParts that show() does for a shop.
    client.players->getMyCharacter()->restoreSavedParts();
    if (panel.kind != PanelKind::trade || !panel.isShown) return;
    const DialogBase* question = client.dialogs->currentDialog;
    if (question && question->left && question->left->actionId == panelAction::confirmTrade)
        client.dialogs->closeDialog();  // its yes would be taken for the next trade
    // Setting tradeDone while reading it makes sure the cancel goes out once at most, and not at
    // all for a trade already done.
    if (!std::exchange(panel.trade.tradeDone, true)) client.requests->tradeAction(tradeStep::cancel);
}

// Steps up one level: most lists return to the main panel, social lists to the account list, and a
// notice to the list of notices. Kinds without a parent slide out.
void openParentOf(GamePanel& panel, PanelKind kind) {
    switch (kind) {
        case PanelKind::zones:
        case PanelKind::pickList:
        case PanelKind::worldMap:
        case PanelKind::flags:
        case PanelKind::settings:
        case PanelKind::accountList:
        case PanelKind::pet:
        case PanelKind::modToggles:
        case PanelKind::textLines:
        case PanelKind::pet2:
            panel.openMainPanel();
            panel.appearAtOnce();
            break;
        case PanelKind::messages:
        case PanelKind::friends:
        case PanelKind::enemies:
            panel.openKind(PanelKind::accountList);
            panel.appearAtOnce();
            break;
        case PanelKind::notices: panel.openMainPanel(); break;
        case PanelKind::noticeText: panel.openNotices(); break;
        case PanelKind::main:
        case PanelKind::shop:
        case PanelKind::chest:
        case PanelKind::bag:
        case PanelKind::achievements:
        case PanelKind::playerCommands:
        case PanelKind::combine:
        case PanelKind::trade:
        case PanelKind::ranking:
        case PanelKind::ownConsignment:
        case PanelKind::autoFunctions:
        case PanelKind::optionList: panel.closing = true; break;
    }
}

/// The world is seen again, or the list that the last one was opened from.
void returnFromKind(const GamePanel& panel) {
    ClientInstance& client = panel.client;
    client.noticeMain->enabled = true;
    client.panelShared->forgetWorldMap();
    client.layers->opened();
    client.world->offerRevival();
    client.taskHint->updateFocusNpc();
}

}  // namespace

GamePanel::GamePanel(ClientInstance& instance, PanelRole panelRole) : client(instance), role(panelRole) {
    // -1 stands for no remembered tab, and setType clamps it to the first.
    rememberedTab.fill(-1);
    (isMain() ? client.dialogs->panel : client.dialogs->panel2) = this;
}

void GamePanel::setUp() {
    initRememberedTabs();
    selectCommand = std::make_shared<Command>(client, "Chọn");
    closeButton = makeCommand("", panelAction::back);
    closeButton->picture = client.pictures->loadScaledImage("/mainImage/myTexture2dbtX.png");
    closeButton->centredFocus = true;
    closeButton->clickSound = false;
}

// The titles are made on first use and then kept. Callers may assign through the reference to
// replace them, which takes effect at the next setType.
TabTitles& GamePanel::titlesOf(PanelKind which) {
    TabTitles& titles = kindTabTitles[static_cast<std::size_t>(which)];
    if (titles.empty()) titles = firstTabTitles(*client.texts, which);
    return titles;
}

void GamePanel::nameMainTabs(int titles) {
    mainTabTitles() = tabTitlesOf(client.texts->listOfLists(titles));
}

void GamePanel::initRememberedTabs() {
    rememberedTab.fill(-1);
    // Turns the pointer's place on the screen into one on the map: a scroll of 100 and a press at
    // 40 give 140.
    worldMap.tapX = worldMap.scrollX + client.controls->pressX;
    worldMap.tapY = worldMap.scrollY + client.controls->pressY;
}

void GamePanel::openKind(PanelKind newKind, PanelPlacement where) {
    // The server sends them anew when the player has changed something in them.
    constexpr PanelKind changedByRows[] = {PanelKind::friends, PanelKind::enemies, PanelKind::achievements};
    // Both this and the scroll are read before setType, which changes the kind and sets the
    // remembered scrolls to zero.
    const bool isSeen = isOpenAs(newKind) && isAmong(changedByRows, newKind);
    const int lastScroll = scrollY;
    setType(newKind, where);
    if (isSeen) {
        // Put back before the layout runs, so that restoreScroll can find it and the list stays
        // where the player left it.
        tabScrollY.front() = lastScroll;
        appearAtOnce();
    }
    if (const PanelView::Step layout = panelView(*this).layout) layout(*this);
}

void GamePanel::setType(PanelKind newKind, PanelPlacement where) {
    if (isMain()) {  // a second panel is made anew for each view
        // A panel that is hidden or on its way out starts a new visit, so show() will note the
        // next kind as the one that back() closes from.
        if (!isShown || slidesOut()) firstKind.reset();
        // Must run while kind still holds the old value, because leaveKind uses it to decide
        // whether a trade has to be cancelled.
        endKind();
        client.layers->opened();
        if (newKind != PanelKind::combine) clearCombineList();
    }
    kind = newKind;
    const int width = client.display->panelWidth;
    const int screenWidth = client.display->screenWidth;
    const bool isLeft = where == PanelPlacement::left;
    placement = where;
    shop.shopMode = -1;
    gridPageCount = 0;
    panelW = width;
    panelH = client.display->screenHeight;
    panelY = 0;
    rowH = listRowHeight;
    listY = 80;
    listW = width - 4;
    // The list starts at 80, so taking off 96 leaves 16 free below it.
    listH = panelH - 96;
    panelX = isLeft ? 0 : screenWidth - width + 2;
    listX = isLeft ? 2 : screenWidth - listW;
    slideTargetX = isLeft ? 0 : screenWidth - width;
    slideX = isLeft ? listW : -width - screenWidth;

    tabTitles = titlesOf(kind);
    const int tabCount = static_cast<int>(tabTitles.size());
    // Up to four tabs are 39 wide each. From five on, five must fit the panel: a width of 176
    // gives 34.
    tabW = tabCount <= 4 ? 39 : width / 5 - 1;
    resetSelection();
    tabSelectedRow.assign(tabTitles.size(), selectedRow);
    tabScrollY.assign(tabTitles.size(), 0);
    const int remembered = rememberedTab[static_cast<std::size_t>(kind)];
    // With three tabs a remembered 7 becomes 2, and -1 becomes 0.
    tab = std::clamp(remembered, 0, tabCount - 1);

    dragScroller = nullptr;
    // Starting at the target leaves nothing to slide.
    if (client.app.modConfig->hideNotch) slideX = slideTargetX;
}

int GamePanel::tabsX() const {
    const int row = static_cast<int>(tabTitles.size()) * tabW;
    const int hidden = row - listW;
    if (hidden <= 0) return listX + listW / 2 - row / 2;
    // Shifts the row so that the open tab is centred, without leaving a gap at either end. Seven
    // tabs of 34 in a list 172 wide hide 66: tab 3 shifts the row by 33, and tab 6 would ask for
    // 135 but gets 66.
    return listX - std::clamp(tab * tabW + tabW / 2 - listW / 2, 0, hidden);
}

void GamePanel::show() {
    closeButton->x = placement == PanelPlacement::right ? panelX + 3 : 156;
    closeButton->y = 3;
    // Without touch the button goes to the bottom right corner of the screen, whichever side the
    // panel is on.
    if (!client.display->isTouch) {
        closeButton->x = client.display->screenWidth - 19;
        closeButton->y = client.display->screenHeight - 19;
    }
    showGuard = showGuardSteps;
    isShown = true;
    // Kept while the player moves between lists of one visit, so back() knows where the visit
    // began.
    if (!firstKind) firstKind = kind;
    closing = false;
    client.sound->playSound6();
    client.topHint->clearTopHint();
    if (const InfoPopupPtr talk = client.infoPopups->currentPopup) client.infoPopups->end(*talk);
    if (kind == PanelKind::shop) client.players->getMyCharacter()->saveParts();
}

bool GamePanel::slidesOut() const {
    return closing || (placement == PanelPlacement::left && slideTargetX >= listW - 10);
}

void GamePanel::endKind() {
    // Has to come before the trade is cleared, because it reads tradeDone.
    leaveKind(*this);
    trade = {};
    commandList.clear();
    targetCharacter = nullptr;
}

void GamePanel::hide() {
    endKind();
    isShown = false;
    // Done here and not in leaveKind, so the list can still be seen while the panel slides out.
    clearCombineList();
}

void GamePanel::closeFor(std::function<void()> choice) {
    if (showGuard > 0 || slidesOut()) return;
    leaveKind(*this);
    closing = true;
    returnFromKind(*this);
    // Set only after leaveKind, which empties pending and would lose the choice.
    pending.pendingChoice = std::move(choice);
}

void GamePanel::back() {
    const bool isPartOfMain = kind == PanelKind::trade || client.panel->kind == PanelKind::combine;
    if (!isMain() && isPartOfMain) return client.panel->back();  // which is of no use alone
    if (showGuard > 0) {
        closing = false;
        client.controls->takeRelease();  // else the same tap would ask again
        return;
    }
    if (slidesOut()) return;
    const PanelKind from = kind;
    leaveKind(*this);
    constexpr int noChallenge = -1;
    if (from == PanelKind::ranking) client.requests->sendChallenge(noChallenge);

    // Zones opened from the main list go back to it, but zones opened on their own close the
    // panel.
    if (from == firstKind)
        closing = true;
    else
        openParentOf(*this, from);
    returnFromKind(*this);
}

// Closes without sliding and, unlike back(), ignores the guard and takes no step to a parent list.
void GamePanel::closeNow() {
    if (!isShown) return;
    hide();
    closing = true;
    returnFromKind(*this);
}

void GamePanel::openSecondBag() {
    if (!client.panelShared->hasRoomForSecond()) return;
    // When the view is opened anew, its bag has just been dropped.
    const auto& dropped = client.panelShared->droppedPanels;
    const bool isAnew = isShown && !dropped.empty() && dropped.back()->kind == PanelKind::bag;
    const int lastScroll = isAnew ? dropped.back()->scrollY : 0;
    GamePanel& beside = client.panelShared->makeSecondPanel();
    beside.openBagRight();
    // The scroll limit is known only once the bag has been opened, so the old scroll is fitted to
    // it here; the bag may have become shorter.
    beside.scrollTargetY = beside.scrollY = std::clamp(lastScroll, 0, beside.scrollMaxY);
    beside.show();
}

void GamePanel::resetSelection() {
    selectedRow = client.display->isTouch ? -1 : 0;
}

void GamePanel::restoreScroll(int contentHeight) {
    // Content of 600 in a list of 400 can scroll by 200, so a remembered 250 comes back as 200.
    scrollMaxY = std::max(0, contentHeight - listH);
    const int last =
        tab < static_cast<int>(tabScrollY.size()) ? tabScrollY[static_cast<std::size_t>(tab)] : 0;
    scrollTargetY = scrollY = std::clamp(last, 0, scrollMaxY);
}

void GamePanel::makeRoomOnTop() {
    // Meant for a row added above the others: moving the remembered scroll by one row keeps the
    // same entries in view after the next layout. A list at its top stays there and shows the new
    // row.
    if (scrollY > 0) tabScrollY.at(static_cast<std::size_t>(tab)) = scrollY + rowH;
}

CommandPtr GamePanel::makeCommand(const std::string& caption, panelAction::Id action,
                                  const CommandParam& param) {
    return std::make_shared<Command>(client, caption, this, static_cast<int>(action), param);
}

void GamePanel::showRowMenu(std::vector<CommandPtr> commands, int row) {
    // Where nothing can be done, what a popup says of it can at least be closed.
    if (commands.empty())
        commands.push_back(makeCommand(client.texts->text(textKey::close), panelAction::closeMenu));
    // The first command marks the menu as this panel's own, which hasRowMenu checks by comparing
    // objects.
    rowMenu = commands.front();
    // The menu is placed at the lower edge of the row: row 2 with rows of 24, the list at 80 and a
    // scroll of 10 gives 142.
    client.menu->showMenuAt(commands, panelX, listY + rowH * (row + 1) - scrollY);
}

bool GamePanel::hasRowMenu() const {
    const Menu& menu = *client.menu;
    return menu.showing && !menu.commands.empty() && menu.commands.front() == rowMenu;
}
