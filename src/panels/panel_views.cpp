/*
 * Maps a panel's kind and open tab to the functions that lay it out, paint it, take its input and
 * act on a selection. rowOf() finds the kind in panelKinds; panelView() picks the tab's PanelView
 * from that row, and panelTitle() asks the same row for a title. Small templates wrap GamePanel's
 * methods as plain function pointers, which lets the whole table be built at compile time and
 * keeps it free of state: whatever differs at run time is read from the panel handed to each call.
 */
#include "panels/panel_views.h"

#include <algorithm>
#include <array>
#include <string>

#include "base/mod_texts.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "ui/command.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// An operation of the panel as a column of the table.
template <auto operation, auto... arguments>
void viewStep(GamePanel& panel) {
    (panel.*operation)(arguments...);
}
// Puts the surface first and the fixed arguments after it, so a painter made from paintTradeList
// and OfferSide::own calls paintTradeList(g, OfferSide::own).
template <auto operation, auto... arguments>
void viewPainter(GamePanel& panel, DrawSurface& g) {
    (panel.*operation)(g, arguments...);
}

constexpr PanelView::Step listInput = viewStep<&GamePanel::updateList>;

// Pictures of the header.
template <int id>
int pictureId(GamePanel&) {
    // The picture column holds functions, so even a fixed id such as 526 for the chest needs one.
    return id;
}
int ownAvatar(GamePanel& panel) {
    return panel.client.players->getMyCharacter()->getHeadAvatarId();
}
// The count of characters is one ahead of that of the pets: the first pet is the second character,
// the second pet the third.
int firstPetAvatar(GamePanel& panel) {
    return panel.client.players->getSecondCharacter()->getHeadAvatarId();
}
int secondPetAvatar(GamePanel& panel) {
    return panel.client.players->getThirdCharacter()->getHeadAvatarId();
}
int targetAvatar(GamePanel& panel) {
    return panel.targetCharacter ? panel.targetCharacter->getHeadAvatarId() : -1;
}
int shopPicture(GamePanel& panel) {
    if (panel.isOwnGoodsTab()) return ownAvatar(panel);
    const NpcPtr npc = panel.client.players->getMyCharacter()->focusNpc;
    return npc ? npc->portraitId : -1;
}
int combinePicture(GamePanel& panel) {
    constexpr int anvil = 1410;
    const NpcPtr npc = panel.client.scene->findNpcByTemplate(panel.combineEffect.npcTemplateId);
    // When the scene has no NPC of that template, a fixed picture takes its place, unlike in
    // shopPicture(), which shows none when no NPC is in focus.
    return npc ? npc->portraitId : anvil;
}

void paintTargetHeader(GamePanel& panel, DrawSurface& g) {
    if (panel.targetCharacter) panel.paintCharacterHeader(g, panel.targetCharacter);
}

// The pattern for tabs that show the bag. Chest, pet and main panel change its select step through
// bagTabOf(), while the bag kind and the combine kind reuse just its layout and paint.
constexpr PanelView bagTab = {.layout = viewStep<&GamePanel::layoutBag>,
                              .paint = viewPainter<&GamePanel::paintBagList>,
                              .input = listInput,
                              .select = viewStep<&GamePanel::selectBagItem>,
                              .header = viewPainter<&GamePanel::paintBagStatsHeader>,
                              .picture = ownAvatar};
constexpr PanelView bagTabOf(PanelView::Step select) {
    PanelView view = bagTab;
    view.select = select;
    return view;
}

/// A list below the player's own header.
constexpr PanelView ownList(PanelView::Step layout, PanelView::Painter paint, PanelView::Step select) {
    // Filled by position, in the order of PanelView's fields. Layout, input and select share a
    // type, as do paint and header, so fields swapped there would still compile and do the wrong
    // thing here.
    return {layout, paint, listInput, select, viewPainter<&GamePanel::paintOwnHeader>, ownAvatar};
}
constexpr PanelView accountList(PanelView::Step layout, PanelView::Painter paint, PanelView::Step select) {
    return {layout, paint, listInput, select, viewPainter<&GamePanel::paintAccountHeader>, ownAvatar};
}

// The bag beside another panel. Next to the chest its items go there.
void selectBesideMain(GamePanel& panel) {
    // The main panel is asked for its kind because the chest stands there while this bag is the
    // second panel. A bag shown by the main panel itself goes to selectBagItem().
    const bool isBesideChest = !panel.isMain() && panel.client.panel->kind == PanelKind::chest;
    isBesideChest ? panel.selectChestItem() : panel.selectBagItem();
}
void paintBesideHeader(GamePanel& panel, DrawSurface& g) {
    // On the right only the stats block is drawn, 25 to the right of the panel's edge: a panel at
    // 300 has it at 325.
    if (panel.placement == PanelPlacement::right)
        panel.paintStatsBlock(g, panel.panelX + 25, 0);
    else
        panel.paintBagStatsHeader(g);
}

// The main panel's first tab of a trade is the bag, the second panel's the partner's offer.
void layoutTradeStart(GamePanel& panel) {
    panel.isMain() ? panel.layoutBag() : panel.layoutTradeList(OfferSide::partner);
}
// The test must match that of layoutTradeStart(), or the rows painted would not be the ones laid
// out.
void paintTradeStart(GamePanel& panel, DrawSurface& g) {
    panel.isMain() ? panel.paintBagList(g) : panel.paintTradeList(g, OfferSide::partner);
}
// Serves the first two tabs of a trade. The second panel is the partner's side, so it shows the
// partner where the main panel shows the steps.
void paintTradeHeader(GamePanel& panel, DrawSurface& g) {
    panel.isMain() ? panel.paintTradeStepsHeader(g) : paintTargetHeader(panel, g);
}
int tradePicture(GamePanel& panel) {
    return panel.isMain() ? ownAvatar(panel) : targetAvatar(panel);
}

constexpr PanelView::Step selectMain = viewStep<&GamePanel::selectMainTab>;
constexpr PanelView::Step selectTrade = viewStep<&GamePanel::selectTradeItem>;
constexpr PanelView::Step tradeInput = viewStep<&GamePanel::updateTrade>;
constexpr PanelView::Step selectChoice = viewStep<&GamePanel::selectZone>;
// The one view of a shop, whatever tab is open: panelView() steps back to it from the higher tabs.
constexpr PanelView shopView = {.layout = viewStep<&GamePanel::layoutShop>,
                                .paint = viewPainter<&GamePanel::paintShop>,
                                .input = listInput,
                                .select = viewStep<&GamePanel::selectShopItem>,
                                .header = viewPainter<&GamePanel::paintShopHeader>,
                                .picture = shopPicture};

// A parameter cannot be a template argument, even in a constexpr function, so both versions of an
// operation are named and the condition picks one. The two pets act through different select
// methods rather than one with an argument.
constexpr PanelView petEquipment(WhichPet which) {
    const bool first = which == WhichPet::first;
    return {.layout = first ? viewStep<&GamePanel::layoutPetEquipment, WhichPet::first>
                            : viewStep<&GamePanel::layoutPetEquipment, WhichPet::second>,
            .paint = first ? viewPainter<&GamePanel::paintPetEquipment, WhichPet::first>
                           : viewPainter<&GamePanel::paintPetEquipment, WhichPet::second>,
            .input = listInput,
            .select =
                first ? viewStep<&GamePanel::selectPetEquipment> : viewStep<&GamePanel::selectPet2Equipment>,
            .header = first ? viewPainter<&GamePanel::paintPetHeader, WhichPet::first>
                            : viewPainter<&GamePanel::paintPetHeader, WhichPet::second>,
            .picture = first ? firstPetAvatar : secondPetAvatar};
}
// Starts from the equipment view and changes layout, paint and header; input, select and picture
// stay, so a chosen command also goes through selectPetEquipment() or selectPet2Equipment().
constexpr PanelView petCommands(WhichPet which) {
    PanelView view = petEquipment(which);
    view.layout = viewStep<&GamePanel::layoutPetCommands>;
    view.paint = viewPainter<&GamePanel::paintPetCommands>;
    view.header = which == WhichPet::first ? viewPainter<&GamePanel::paintPetStatusHeader, WhichPet::first>
                                           : viewPainter<&GamePanel::paintPetStatusHeader, WhichPet::second>;
    return view;
}

// Titles of the kinds that show no tabs.
using Title = std::optional<std::string>;
// The key is a template argument because KindRow::title is a plain function pointer and has no
// room for a value.
template <int key>
Title titleText(const GamePanel& panel) {
    return panel.client.texts->text(key);
}
// Gives a title only while a second panel exists; alone, the panel gets none and shows its tabs
// instead.
template <int key>
Title titleBesideSecond(const GamePanel& panel) {
    return panel.client.panel2 ? titleText<key>(panel) : std::nullopt;
}
// The trade's main panel needs its tabs to switch between the offers, so only the second panel has
// a title.
template <int key>
Title titleOnSecond(const GamePanel& panel) {
    return panel.isMain() ? std::nullopt : titleText<key>(panel);
}
Title messagesTitle(const GamePanel& panel) {
    return panel.client.texts->text(textKey::messages) + panel.client.app.modTexts->tapToChat;
}
Title rankingTitle(const GamePanel& panel) {
    return panel.ranking.rankingTitle;
}
Title modTogglesTitle(const GamePanel& panel) {
    return panel.client.app.modTexts->modFunctions;
}
Title playerInfoTitle(const GamePanel& panel) {
    return panel.client.app.modTexts->playerInfo;
}

// The main kind fills all five. Rows with fewer leave the rest empty, with a null header, which
// panelView() takes as the sign of a tab that is not there. A sixth tab needs a higher number
// here.
constexpr std::size_t mostViews = 5;
struct KindRow {
    PanelKind kind;
    Title (*title)(const GamePanel&);        ///< none: the kind shows its tabs
    std::array<PanelView, mostViews> views;  ///< by tab; those beyond the last one are like it
};

// A kind belongs here once, since rowOf() stops at the first match. Views stand in the order of
// the tabs, and those after the first need a header, or panelView() would pass over them.
constexpr KindRow panelKinds[] = {
    {PanelKind::main,
     nullptr,
     {{{.layout = [](GamePanel& panel) { panel.quest.scrollY = 0; },
        .paint = viewPainter<&GamePanel::paintQuestTab>,
        .input = viewStep<&GamePanel::updateQuestTab>,
        .select = selectMain,
        .header = viewPainter<&GamePanel::paintOwnHeader>,
        .picture = ownAvatar},
       bagTabOf(selectMain),
       {.layout = viewStep<&GamePanel::layoutSkills>,
        .paint = viewPainter<&GamePanel::paintSkillsTab>,
        .input = listInput,
        .select = selectMain,
        .header = viewPainter<&GamePanel::paintPotentialHeader>,
        .picture = ownAvatar},
       {.layout = viewStep<&GamePanel::layoutClanTab>,
        .paint = viewPainter<&GamePanel::paintClanTab>,
        .input =
            [](GamePanel& panel) {
                // The input column takes one function, so this one runs the list first and then
                // the clan tab's own part.
                panel.updateList();
                panel.updateClanTab();
            },
        .select = selectMain,
        .header = viewPainter<&GamePanel::paintClanHeader>},
       accountList(viewStep<&GamePanel::layoutFunctions>, viewPainter<&GamePanel::paintFunctions>,
                   selectMain)}}},
    {PanelKind::shop, nullptr, {{shopView}}},
    {PanelKind::chest,
     titleBesideSecond<textKey::chest>,
     {{{.layout = viewStep<&GamePanel::layoutChest>,
        .paint = viewPainter<&GamePanel::paintChest>,
        .input = listInput,
        .select = viewStep<&GamePanel::selectChestItem>,
        .header = viewPainter<&GamePanel::paintChestHeader>,
        .picture = pictureId<526>},
       bagTabOf(viewStep<&GamePanel::selectChestItem>)}}},
    {PanelKind::zones,
     titleText<textKey::chooseZone>,
     {{{viewStep<&GamePanel::layoutZoneList>, viewPainter<&GamePanel::paintZoneList>, listInput, selectChoice,
        viewPainter<&GamePanel::paintZoneHeader>, pictureId<561>}}}},
    {PanelKind::worldMap,
     titleText<textKey::map>,
     {{{viewStep<&GamePanel::prepareWorldMap>, viewPainter<&GamePanel::paintWorldMap>,
        viewStep<&GamePanel::updateWorldMap>, viewStep<&GamePanel::selectWorldMap>,
        viewPainter<&GamePanel::paintMapHeader>, ownAvatar}}}},
    {PanelKind::bag,
     titleText<textKey::equipment>,
     {{{.layout = bagTab.layout,
        .paint = bagTab.paint,
        .input = listInput,
        .select = selectBesideMain,
        .header = paintBesideHeader,
        .picture = ownAvatar}}}},
    {PanelKind::messages,
     messagesTitle,
     {{ownList(viewStep<&GamePanel::layoutMessages>, viewPainter<&GamePanel::paintMessages>,
               viewStep<&GamePanel::selectMessage>)}}},
    {PanelKind::achievements,
     titleText<textKey::achievements>,
     {{ownList(nullptr, viewPainter<&GamePanel::paintAchievements>,
               viewStep<&GamePanel::claimAchievement>)}}},
    {PanelKind::playerCommands,
     titleText<textKey::whatToDo>,
     {{{.layout = viewStep<&GamePanel::layoutPlayerCommands>,
        .paint = viewPainter<&GamePanel::paintPlayerCommands>,
        .input = listInput,
        .select =
            [](GamePanel& panel) {
                // Looked up before the panel closes, and the closure keeps its own copy:
                // commandList and selectedRow are not read again once closing has begun. Without a
                // command in the selected row nothing happens and the panel stays.
                const CommandPtr command = entryAt(panel.commandList, panel.selectedRow);
                if (command) panel.closeFor([command] { command->perform(); });
            },
        .header = paintTargetHeader,
        .picture = targetAvatar}}}},
    {PanelKind::friends,
     titleText<textKey::friends>,
     {{ownList(viewStep<&GamePanel::layoutFriends>, viewPainter<&GamePanel::paintFriends>,
               viewStep<&GamePanel::selectFriend>)}}},
    {PanelKind::combine,
     titleBesideSecond<textKey::upgrade>,
     {{{.layout = viewStep<&GamePanel::layoutCombine>,
        .paint = viewPainter<&GamePanel::paintCombine>,
        .input = viewStep<&GamePanel::updateCombine>,
        .select = viewStep<&GamePanel::selectCombineItem>,
        .header = viewPainter<&GamePanel::paintCombineHeader>,
        .picture = combinePicture},
       {.layout = bagTab.layout,
        .paint = bagTab.paint,
        .input = viewStep<&GamePanel::updateCombine>,
        .select = viewStep<&GamePanel::selectCombineItem>,
        .header = viewPainter<&GamePanel::paintOwnHeader>,
        .picture = ownAvatar}}}},
    {PanelKind::trade,
     titleOnSecond<textKey::partnersOffer>,
     {{{layoutTradeStart, paintTradeStart, tradeInput, selectTrade, paintTradeHeader, tradePicture},
       {viewStep<&GamePanel::layoutTradeList, OfferSide::own>,
        viewPainter<&GamePanel::paintTradeList, OfferSide::own>, tradeInput, selectTrade, paintTradeHeader,
        tradePicture},
       {viewStep<&GamePanel::layoutTradeList, OfferSide::partner>,
        viewPainter<&GamePanel::paintTradeList, OfferSide::partner>, tradeInput, selectTrade,
        paintTargetHeader, targetAvatar}}}},
    {PanelKind::pickList,
     titleText<textKey::chooseDestination>,
     {{{viewStep<&GamePanel::layoutPickList>, viewPainter<&GamePanel::paintPickList>, listInput, selectChoice,
        viewPainter<&GamePanel::paintMapHeader>, ownAvatar}}}},
    {PanelKind::ranking,
     rankingTitle,
     {{ownList(viewStep<&GamePanel::layoutTopList>, viewPainter<&GamePanel::paintTopList>,
               viewStep<&GamePanel::selectTopEntry>)}}},
    {PanelKind::enemies,
     titleText<textKey::enemies>,
     {{ownList(viewStep<&GamePanel::layoutEnemies>, viewPainter<&GamePanel::paintEnemies>,
               viewStep<&GamePanel::selectEnemy>)}}},
    {PanelKind::ownConsignment,
     titleText<textKey::consignment>,
     {{ownList(viewStep<&GamePanel::layoutSpecialShop>, viewPainter<&GamePanel::paintShop>,
               viewStep<&GamePanel::selectShopItem>)}}},
    {PanelKind::flags,
     titleText<textKey::changeFlag>,
     {{ownList(viewStep<&GamePanel::layoutFlagList>, viewPainter<&GamePanel::paintFlagList>,
               viewStep<&GamePanel::selectFlag>)}}},
    {PanelKind::settings,
     titleText<textKey::settings>,
     {{accountList(viewStep<&GamePanel::layoutSettings>, viewPainter<&GamePanel::paintSettings>,
                   viewStep<&GamePanel::selectSetting>)}}},
    {PanelKind::accountList,
     titleText<textKey::account>,
     {{accountList(viewStep<&GamePanel::layoutAccountList>, viewPainter<&GamePanel::paintAccountList>,
                   viewStep<&GamePanel::selectAccountEntry>)}}},
    {PanelKind::pet,
     nullptr,
     {{petEquipment(WhichPet::first), petCommands(WhichPet::first),
       bagTabOf(viewStep<&GamePanel::selectPetEquipment>)}}},
    {PanelKind::autoFunctions,
     titleText<textKey::autoFunctions>,
     {{{.layout = viewStep<&GamePanel::layoutAutoReviveList>,
        .header = viewPainter<&GamePanel::paintAccountHeader>,
        .picture = ownAvatar}}}},
    {PanelKind::notices,
     titleText<textKey::notices>,
     {{ownList(nullptr, viewPainter<&GamePanel::paintNotices>, viewStep<&GamePanel::selectNotice>)}}},
    {PanelKind::noticeText,
     titleText<textKey::notices>,
     {{ownList(nullptr, viewPainter<&GamePanel::paintNoticeText>, nullptr)}}},
    {PanelKind::optionList,
     nullptr,
     {{ownList(viewStep<&GamePanel::layoutOptionList>, viewPainter<&GamePanel::paintOptionList>,
               viewStep<&GamePanel::selectOption>)}}},
    {PanelKind::modToggles,
     modTogglesTitle,
     {{accountList(viewStep<&GamePanel::layoutSingleList>, viewPainter<&GamePanel::paintSingleList>,
                   viewStep<&GamePanel::selectSingleList>)}}},
    {PanelKind::textLines,
     playerInfoTitle,
     {{ownList(nullptr, viewPainter<&GamePanel::paintTextLines>, nullptr)}}},
    {PanelKind::pet2,
     nullptr,
     {{petEquipment(WhichPet::second), petCommands(WhichPet::second),
       bagTabOf(viewStep<&GamePanel::selectPet2Equipment>)}}},
};

const KindRow* rowOf(PanelKind kind) {
    const auto* row = std::ranges::find(panelKinds, kind, &KindRow::kind);
    return row == std::end(panelKinds) ? nullptr : row;
}

}  // namespace

// The result refers to the table or to a static empty view, so it stays valid after the call; a
// change of kind or tab needs a new call, though.
const PanelView& panelView(const GamePanel& panel) {
    static constexpr PanelView nothing;
    constexpr std::size_t functionsTab = 4;
    const KindRow* row = rowOf(panel.kind);
    if (!row) return nothing;
    // Clamped while still signed: -1 becomes 0 and 7 becomes 4, whereas -1 cast first would turn
    // into a huge index.
    auto tab = static_cast<std::size_t>(std::clamp(panel.tab, 0, static_cast<int>(mostViews) - 1));
    // Without a clan tab the functions stand in its place.
    if (panel.kind == PanelKind::main && tab == 3 && !panel.isClanTab()) tab = functionsTab;
    while (tab > 0 && !row->views[tab].header) --tab;
    // By now tab stands on a filled view. A pet panel has three, so tab 4 goes back over 3 to 2; a
    // shop ends at 0 from anywhere. The change from clan tab to functions came first, so it works
    // on the tab the user opened.
    return row->views[tab];
}

// None has three sources: a kind without a row, a row without a title function, and a function
// that itself declines, as titleBesideSecond() does without a second panel.
std::optional<std::string> panelTitle(const GamePanel& panel) {
    const KindRow* row = rowOf(panel.kind);
    return row && row->title ? row->title(panel) : std::nullopt;
}
