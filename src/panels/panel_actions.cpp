/*
 * Carries out the commands that menus and dialogs hand to a panel. perform finds the command's id
 * in one table and calls the function beside it, after `with` has unpacked the parameter and
 * turned away a missing or empty one. Many rows share a function template and differ just in its
 * arguments, such as the request number or the list an item is taken from. Actions on items look
 * up the place at the moment of the press, send a request and often show a waiting hint. The
 * combine and trade lists are kept in client.panel, even when another panel performs the action.
 */
#include "panels/panel_actions.h"

#include <algorithm>

#include "automation/auto_features.h"
#include "base/among.h"
#include "base/logger.h"
#include "base/mod_config.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_place.h"
#include "panels/shop_goods.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/world/world_screen.h"
#include "ui/chat_entry.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/prompt_titles.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/clan.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

constexpr int noValue = -1;  // in a request or a setting that has none

using Items = const std::vector<ItemPtr>& (*)(const GamePanel& panel);
// The place is a template argument, so each one yields a plain function that can itself be an
// argument of moveItem.
template <int where>
const std::vector<ItemPtr>& ownItems(const GamePanel& panel) {
    return itemsAt(panel.client, where);
}
// Gives a pet's equipment in the same form as ownItems, so that moveItem can take from either.
template <WhichPet which>
const std::vector<ItemPtr>& petItems(const GamePanel& panel) {
    return petOf(panel.client, which).equipment;
}

// What rows of the table do. `Kind`s and steps are those of the requests.
using Parameter = const CommandParam&;

void waitForServer(GamePanel& panel) {
    panel.client.topHint->showDefaultTopHint();
}
/// The dead use nothing.
void waitForThing(GamePanel& panel) {
    // Asked after the request has gone out: the hint comes up just when that left the player
    // waiting.
    if (panel.client.awaited->isWaiting(Asker::player)) waitForServer(panel);
}

// `kind` is the number of the move in the request and `items` the list it starts from. Taking the
// thing at place 5 out of the chest sends kind 0 and place 5.
template <int kind, Items items>
void moveItem(GamePanel& panel, const ItemPtr& item) {
    // The list may have changed since the menu opened. A thing that is no longer in it is not
    // moved.
    const int place = placeOf(items(panel), item);
    if (place == noPlace) return;
    panel.client.requests->moveItem(kind, place);
    waitForThing(panel);
}

/// Tells `act` where the item lies, worn or in the bag, and the place there.
template <class Act>
void withOwnPlace(const GamePanel& panel, const ItemPtr& item, Act act) {
    // Worn things are looked through before the bag. The return ends the search at the first hit,
    // so `act` runs once at most, and not at all if the item is in neither.
    for (const int where : {itemPlace::worn, itemPlace::bag})
        if (const int place = placeOf(itemsAt(panel.client, where), item); place != noPlace)
            return act(where, place);
}

/// Travel capsules open a list of their own, for which the panel makes room.
void leaveAfterCapsule(GamePanel& panel, const ItemPtr& item) {
    constexpr const auto& capsules = ModConfig::capsuleItemIds;
    // It is client.panel that goes back, whichever panel the command came from.
    if (isAmong(capsules, templateIdOf(*item))) panel.client.panel->back();
}

template <int step>
void useOwnItem(GamePanel& panel, const ItemPtr& item) {
    withOwnPlace(panel, item, [&](int where, int place) {
        panel.client.logger->debugLog(step == useStep::use ? "use item" : "remove item");
        panel.client.players->useItem(step, where, place);
        waitForThing(panel);
        // Dropping a capsule opens no list, so the panel stays.
        if (step == useStep::use) leaveAfterCapsule(panel, item);
    });
}
// Like useOwnItem, but with the chest as the only list to search.
template <int step>
void useChestItem(GamePanel& panel, const ItemPtr& item) {
    const int place = placeOf(ownItems<itemPlace::chest>(panel), item);
    if (place == noPlace) return;
    panel.client.players->useItem(step, itemPlace::chest, place);
    waitForThing(panel);
    if (step == useStep::use) leaveAfterCapsule(panel, item);
}
/// The bag may have been sent anew while the server's question stood.
int placeOfAsked(const GamePanel& panel, const ItemImageRecord& asked, int where) {
    // With an item at hand its present place is looked up: asked about at 4 and now at 6, it gives
    // 6. If it is gone the result is noPlace and the callers stop. Without an item the remembered
    // index has to do.
    return asked.item ? placeOf(itemsAt(panel.client, where), asked.item) : asked.index;
}

// Second half of using or dropping, after the server has asked back. The dialog closes even if the
// thing is gone by then.
void confirmUse(GamePanel& panel, const std::shared_ptr<ItemImageRecord>& asked) {
    panel.client.dialogs->closeDialog();
    const int place = placeOfAsked(panel, *asked, asked->where);
    if (place == noPlace) return;
    // The answer must fit the question: a use is agreed to as a use, and whatever else was asked
    // as a drop.
    panel.client.players->useItem(asked->kind == useStep::use ? useStep::agreeToUse : useStep::agreeToDrop,
                                  asked->where, place);
    waitForThing(panel);
}

// Goods are named by template and not by place, so no list is searched. `kind` tells the server
// which way of buying is meant, such as 0 for gold and 1 for gems.
template <int kind>
void buyTemplate(GamePanel& panel, const ItemPtr& item) {
    if (item->itemTemplate) panel.client.requests->buyItem(kind, item->itemTemplate->id, 0);
}
void buyForGold(GamePanel& panel, const ItemPtr& item) {
    panel.client.logger->debugLog("mua do");
    buyTemplate<0>(panel, item);
    waitForThing(panel);
}
void buyForGems(GamePanel& panel, const ItemPtr& item) {
    panel.client.messageDialog->showWait();
    buyTemplate<1>(panel, item);
}
// Sends nothing itself. It hands the item and the number of rounds to autoFeatures.
void buyAgainAndAgain(GamePanel& panel, const ItemPtr& item) {
    panel.client.autoFeatures->autoBuyItem = item;
    panel.client.autoFeatures->autoBuyRemaining = AutoFeatures::buyRounds;
}
// First half of a sale, sent with 0; confirmSale sends the same request with 1.
void sellOwnItem(GamePanel& panel, const ItemPtr& item) {
    panel.client.dialogs->closeDialog();
    withOwnPlace(panel, item, [&](int where, int place) {
        panel.client.requests->saleItem(0, where, place);
        waitForThing(panel);
    });
}
void confirmSale(GamePanel& panel, const std::shared_ptr<ItemImageRecord>& asked) {
    panel.client.dialogs->closeDialog();
    // In a sale the record's `kind` says where the thing lies; in confirmUse that is `where`, and
    // `kind` is the step.
    const int place = placeOfAsked(panel, *asked, asked->kind);
    if (place == noPlace) return;
    panel.client.requests->saleItem(1, asked->kind, place);
    waitForThing(panel);
}
// `kind` is both the request's number and the index of the log line, so it must be 0, 1 or 2, as
// in the table.
template <int kind>
void takeBoxItem(GamePanel& panel, const ItemPtr& item) {
    constexpr const char* lines[] = {"nhan do", "xoa do", "nhan tat"};
    const int place = placeOf(shopGoods(panel), item);
    if (place == noPlace) return;
    panel.client.logger->debugLog(lines[kind]);
    // Both branches send the same kind and place. For goods outside the box, buyItem gets the
    // place where buyTemplate gives it a template id.
    if (panel.shop.shopMode == shopKind::box)
        panel.client.requests->takePresent(kind, place);
    else
        panel.client.requests->buyItem(kind, place, 0);
    waitForThing(panel);
}

// Steps that need nothing but the thing's shop id: 1 cancels, 2 collects and 5 moves up. The other
// fields go out as noValue.
template <int step>
void consignStep(GamePanel& panel, const ItemPtr& item) {
    panel.client.requests->consignAction(step, item->shopItemId, noValue, noValue, noValue);
    waitForServer(panel);
}
template <bool forGems>
void buyConsigned(GamePanel& panel, const ItemPtr& item) {
    constexpr int buy = 3;
    // The price is sent along with the choice of money, so both must come from the same flag.
    // forGems takes the field that holds 1 for gems in consignForGems.
    const auto price = static_cast<int>(forGems ? item->gemPrice : item->goldPrice);
    panel.client.requests->consignAction(buy, item->shopItemId, forGems, price, noValue);
    waitForServer(panel);
}
template <bool forGems>
void askToConsign(GamePanel& panel, const ItemPtr& item) {
    // Kept on the panel because the later confirmation brings no item with it.
    panel.selectedItem = item;
    panel.askConsignment(forGems);
}
// Takes the item from selectedItem, where askToConsign has put it, and the price and number from
// the item itself. The row for a single thing sends 1, the one for a stack buyQuantity.
template <ConsignStep step>
void consignForGems(GamePanel& panel, Parameter) {
    constexpr int offer = 0, gems = 1;
    panel.client.dialogs->closeDialog();
    const ItemPtr& item = panel.selectedItem;
    // With nothing selected the dialog still closes, but no offer is made.
    if (!item) return;
    panel.client.requests->consignAction(offer, item->shopItemId, gems, static_cast<int>(item->consignPrice),
                                         step == ConsignStep::single ? 1 : item->buyQuantity);
}
void refuseConsignment(GamePanel& panel, Parameter) {
    // The question can also stand without a prompt, so there may be none to close.
    if (panel.textPrompt) panel.textPrompt->close();
    panel.client.dialogs->closeDialog();
}

// Joining goes out as a clan message of kind 2, with no text.
void joinClan(GamePanel& panel, const ClanPtr& clan) {
    constexpr int askToJoin = 2;
    panel.client.dialogs->closeDialog();
    panel.client.requests->sendClanMessage(askToJoin, "", clan->clanId);
}
void showClanMembers(GamePanel& panel, const ClanPtr& clan) {
    waitForServer(panel);
    // Fills the tab's status line while the members are on their way.
    panel.clanTab.statusText = panel.client.texts->text(textKey::pleaseWait);
    panel.client.requests->requestClanMembers(clan->clanId);
}
// The record is a mere carrier here: its index goes out as it is.
void answerClanMessage(GamePanel& panel, const std::shared_ptr<ItemImageRecord>& asked) {
    panel.client.requests->clanMessageReply(asked->index);
}
// 0 makes a leader, 1 a deputy and 2 a member. Expelling is the same request with 255.
template <int role>
void setRole(GamePanel& panel, const std::shared_ptr<ClanMember>& member) {
    panel.client.requests->setClanMemberRole(member->memberId, role);
}

// Things can be added or taken out while another tab is in front. Laying out then would give that
// tab the rows of the combine list.
void layoutCombineList(GamePanel& main) {
    if (main.kind == PanelKind::combine && main.tab == 0) main.layoutCombine();
}
void addToCombine(GamePanel& panel, const ItemPtr& item) {
    ClientInstance& client = panel.client;
    std::vector<ItemPtr>& list = client.panel->combineList;
    // Compares templates, not objects: a second thing of the same template is refused even if it
    // is another piece.
    const auto isSameKind = [&](const ItemPtr& in) { return templateIdOf(*in) == templateIdOf(*item); };
    if (std::ranges::any_of(list, isSameKind)) {
        client.dialogs->showOkDialog(client.texts->text(textKey::alreadyOffered));
        return;
    }
    // The mark sits on the item itself, so takeFromCombine has to clear it again.
    item->highlighted = true;
    list.push_back(item);
    layoutCombineList(*client.panel);
    if (client.autoFeatures->autoCrystallise) client.autoFeatures->chooseForStars(item);
}
void takeFromCombine(GamePanel& panel, const ItemPtr& item) {
    GamePanel& main = *panel.client.panel;
    AutoFeatures& automatic = *panel.client.autoFeatures;
    item->highlighted = false;
    // Compares pointers, so exactly this piece leaves; a piece that is not in the list changes
    // nothing.
    std::erase(main.combineList, item);
    layoutCombineList(main);
    // Without the thing there is nothing left to crystallise, so the choice is cleared.
    if (automatic.autoCrystallise) automatic.chooseForStars(nullptr);
}

// The checks run in order: a locked trade refuses everything, then a thing already offered is
// refused. A stack asks how many first, and a single thing goes straight in with quantity 0.
void addToTrade(GamePanel& panel, const ItemPtr& item) {
    ClientInstance& client = panel.client;
    const std::vector<ItemPtr>& offer = client.panel->trade.tradeOffer;
    if (panel.trade.tradeLocked)
        client.dialogs->showOkDialog(client.texts->text(textKey::unlockFirst));
    else if (std::ranges::any_of(offer, [&](const ItemPtr& in) { return in->index == item->index; }))
        client.dialogs->showOkDialog(client.texts->text(textKey::alreadyOffered));
    else if (item->quantity > 1)
        panel.askTradeQuantity();
    else
        panel.offerForTrade(item, 0);
}
void takeFromTrade(GamePanel& panel, const ItemPtr& item) {
    constexpr int ownOfferTab = 1;
    GamePanel& main = *panel.client.panel;
    // The offered copy carries its bag place as index. That one number finds it in the offer and
    // tells the server what to take back.
    const int slot = item->index;
    std::erase_if(main.trade.tradeOffer, [slot](const ItemPtr& in) { return in->index == slot; });
    // The rows are laid out again just when the player's own offer is the tab in view.
    if (main.tab == ownOfferTab) main.layoutTradeList(OfferSide::own);
    panel.client.requests->tradeAction(tradeStep::takeBack, noValue, slot);
}
void confirmTrade(GamePanel& panel, Parameter) {
    panel.client.dialogs->closeDialog();
    // Set before back(), so the panel closes with the trade already marked as done.
    panel.trade.tradeDone = true;
    panel.client.requests->tradeAction(tradeStep::confirm);
    panel.back();
}

void chatWithPlayer(GamePanel& panel, const std::shared_ptr<ChatEntry>& entry) {
    if (!entry->speaker) return;
    const TextTable& texts = *panel.client.texts;
    // Stored before the prompt opens, since what is typed there does not say whom it is for.
    panel.people.chatPartner = entry->speaker;
    panel.openPrompt(texts.text(textKey::chatWithPlayer),
                     texts.text(textKey::chatWith) + " " + entry->speaker->name, InputMode::text);
}
// 1 adds and 2 removes, as the table has it. An entry without a speaker sends nothing.
template <int action>
void changeFriend(GamePanel& panel, const std::shared_ptr<ChatEntry>& entry) {
    if (entry->speaker) panel.client.requests->friendAction(action, entry->speaker->charId);
}
// The panel closes at once, where removeEnemy leaves it open and shows the hint.
void takeRevenge(GamePanel& panel, const std::shared_ptr<ChatEntry>& entry) {
    if (entry->speaker) panel.client.requests->enemyAction(1, entry->speaker->charId);
    panel.client.panel->closeNow();
}
void removeEnemy(GamePanel& panel, const std::shared_ptr<ChatEntry>& entry) {
    if (entry->speaker) panel.client.requests->enemyAction(2, entry->speaker->charId);
    waitForServer(panel);
}
void teleportTo(GamePanel& panel, int charId) {
    panel.client.requests->teleportToPlayer(charId);
}
void challengeRanked(GamePanel& panel, const std::shared_ptr<RankEntry>& entry) {
    panel.client.requests->sendChallenge(entry->playerId);
}

constexpr int longestNumber = 10;

/// Also of a thing that has lain there since before, or that has got its stars already.
void askStarCount(GamePanel& panel, const ItemPtr& item) {
    AutoFeatures& automatic = *panel.client.autoFeatures;
    // Choosing is skipped for the thing already chosen, so asking for the count again does not
    // start the choice anew.
    if (automatic.crystalliseItem != item) automatic.chooseForStars(item);
    panel.openPrompt(promptTitle::starCount, "Chỉ được nhập số", InputMode::number, longestNumber);
}
void askOptionValue(GamePanel& panel, const std::string& option) {
    // The prompt gives back just a number, so the option it belongs to is handed over first.
    panel.client.autoFeatures->chooseGift(option);
    panel.openPrompt(promptTitle::optionValue, "Chỉ nhập số", InputMode::number, longestNumber);
}

// The three rows of the table send 1, 10 or 100 points for the same stat. The stat comes as a
// reference because `with` passes parameters that way.
template <int amount>
void raisePotential(GamePanel& panel, const int& stat) {
    panel.client.requests->addPotentialPoints(potentialOf::self, stat, amount);
    panel.client.dialogs->closeDialog();
    waitForServer(panel);
}
/// Says what the next level costs, or who teaches it.
template <int ultimateText>
void explainLevel(GamePanel& panel, const SkillPtr& next) {
    const TextTable& texts = *panel.client.texts;
    // A skill without a template counts as an ordinary one.
    const bool isUltimate = next->skillTemplate && next->skillTemplate->isSpecial();
    // For an ultimate skill the text is ready and depends on whether the row improves or learns
    // it. For the rest the sentence is put together around the cost and infoText.
    panel.client.dialogs->showOkDialog(
        isUltimate ? texts.text(ultimateText)
                   : texts.text(textKey::whenYouHave) + std::to_string(next->potentialCost) +
                         texts.text(textKey::levelIsFree) + next->infoText + texts.text(textKey::orBuyBook));
}
// Sends nothing; the slot is chosen in the menu that the world screen shows.
void chooseSkillSlot(GamePanel& panel, const std::shared_ptr<SkillTemplate>& skill) {
    panel.client.world->showKeySlotMenu(*skill);
}

void closePanelDialog(GamePanel& panel, Parameter) {
    panel.client.dialogs->closeDialog();
}
void leaveGuestAccount(GamePanel& panel, Parameter) {
    panel.client.loginScreen->leaveGuestAccount();
}
// The number is the row picked in the flag list, so 0 is a valid flag.
void chooseFlag(GamePanel& panel, const int& flag) {
    constexpr int choose = 1;
    panel.client.requests->flagAction(choose, flag);
    panel.client.panel->closeNow();
}
void changeScreenSize(GamePanel& panel, Parameter) {
    ClientInstance& client = panel.client;
    // Saves the opposite of the present size: at zoom 2 it writes 1 for a small window, at zoom 1
    // it writes 0. Written before the program is told to exit, so that the next start can find it.
    client.records->saveIntFirst(recordName::smallWindow, client.surface->zoom > 1 ? 1 : 0);
    client.dialogs->canvas->perform(canvasAction::exit, {});
}

using Action = void (*)(GamePanel& panel, Parameter param);

/// An action that needs its parameter does nothing without it.
template <class Needed, void (*action)(GamePanel&, const Needed&)>
void with(GamePanel& panel, Parameter param) {
    // Null when the parameter holds another type, so a command built with the wrong one does
    // nothing.
    const auto* needed = std::get_if<Needed>(&param);
    // Pointers are tested for being empty as well. An int would also turn into a bool, but 0 is a
    // value like any other there, as flag 0 shows, so ints are left out. Types that have no bool
    // form need no such test.
    if constexpr (!std::is_same_v<Needed, int> && std::is_constructible_v<bool, const Needed&>) {
        if (!needed || !*needed) return;
    }
    if (needed) action(panel, *needed);
}
// Actions behind this get an item that is there, and so most of them use it unchecked.
template <void (*action)(GamePanel&, const ItemPtr&)>
constexpr Action withItem = with<ItemPtr, action>;

struct ActionRow {
    int id;
    Action action;
};
// One row for each command; the order matters only if an id stood twice, as the first would win.
// Two commands may share a function, as learning and buying for tickets do. Lambdas fit here
// because they capture nothing and so turn into plain function pointers.
constexpr ActionRow panelActionRows[] = {
    {panelAction::takeFromChest, withItem<moveItem<0, ownItems<itemPlace::chest>>>},
    {panelAction::putIntoChest, withItem<moveItem<1, ownItems<itemPlace::bag>>>},
    {panelAction::putWornIntoChest, withItem<moveItem<3, ownItems<itemPlace::worn>>>},
    {panelAction::back, [](GamePanel& panel, Parameter) { panel.back(); }},
    {panelAction::wearItem, withItem<moveItem<4, ownItems<itemPlace::bag>>>},
    {panelAction::useItem, withItem<useOwnItem<useStep::use>>},
    {panelAction::takeOff, withItem<moveItem<5, ownItems<itemPlace::worn>>>},
    {panelAction::dropItem, withItem<useOwnItem<useStep::drop>>},
    {panelAction::confirmUse, with<std::shared_ptr<ItemImageRecord>, confirmUse>},
    {panelAction::giveToDisciple, withItem<moveItem<6, ownItems<itemPlace::bag>>>},
    {panelAction::takeFromDisciple, withItem<moveItem<7, petItems<WhichPet::first>>>},
    {panelAction::giveToSecondDisciple, withItem<moveItem<8, ownItems<itemPlace::bag>>>},
    {panelAction::takeFromSecondDisciple, withItem<moveItem<9, petItems<WhichPet::second>>>},
    {panelAction::useFromChest, withItem<useChestItem<useStep::use>>},
    {panelAction::dropFromChest, withItem<useChestItem<useStep::drop>>},

    {panelAction::buyForGold, withItem<buyForGold>},
    {panelAction::buyForGems, withItem<buyForGems>},
    {panelAction::sell, withItem<sellOwnItem>},
    {panelAction::confirmSell, with<std::shared_ptr<ItemImageRecord>, confirmSale>},
    {panelAction::learn, withItem<buyTemplate<3>>},
    {panelAction::buyForTickets, withItem<buyTemplate<3>>},
    {panelAction::buyRepeatedly, withItem<buyAgainAndAgain>},
    {panelAction::buyMany, withItem<buyTemplate<4>>},
    {panelAction::takeFromBox, withItem<takeBoxItem<0>>},
    {panelAction::deleteFromBox, withItem<takeBoxItem<1>>},
    {panelAction::takeAllFromBox, withItem<takeBoxItem<2>>},
    {panelAction::consignForGold, withItem<askToConsign<false>>},
    {panelAction::consignForGems, withItem<askToConsign<true>>},
    {panelAction::cancelConsignment, withItem<consignStep<1>>},
    {panelAction::collectConsignment, withItem<consignStep<2>>},
    {panelAction::buyConsignedForGold, withItem<buyConsigned<false>>},
    {panelAction::buyConsignedForGems, withItem<buyConsigned<true>>},
    {panelAction::moveConsignmentUp, withItem<consignStep<5>>},
    {panelAction::confirmConsignment, consignForGems<ConsignStep::single>},
    {panelAction::confirmConsignedStack, consignForGems<ConsignStep::afterQuantity>},
    {panelAction::refuseConsignment, refuseConsignment},

    {panelAction::joinClan, with<ClanPtr, joinClan>},
    {panelAction::showClanMembers, with<ClanPtr, showClanMembers>},
    {panelAction::answerClanMessage, with<std::shared_ptr<ItemImageRecord>, answerClanMessage>},
    {panelAction::makeLeader, with<std::shared_ptr<ClanMember>, setRole<0>>},
    {panelAction::makeDeputy, with<std::shared_ptr<ClanMember>, setRole<1>>},
    {panelAction::makeMember, with<std::shared_ptr<ClanMember>, setRole<2>>},
    {panelAction::expelMember, with<std::shared_ptr<ClanMember>, setRole<255>>},

    {panelAction::addToCombine, withItem<addToCombine>},
    {panelAction::takeFromCombine, withItem<takeFromCombine>},
    {panelAction::addToTrade, withItem<addToTrade>},
    {panelAction::takeFromTrade, withItem<takeFromTrade>},
    {panelAction::confirmTrade, confirmTrade},

    {panelAction::chatWithPlayer, with<std::shared_ptr<ChatEntry>, chatWithPlayer>},
    {panelAction::removeFriend, with<std::shared_ptr<ChatEntry>, changeFriend<2>>},
    {panelAction::addFriend, with<std::shared_ptr<ChatEntry>, changeFriend<1>>},
    {panelAction::teleportToPlayer,
     [](GamePanel& panel, Parameter param) {
         // teleportTo takes its id by value, which does not fit `with`, so the parameter is
         // unpacked by hand.
         if (const int* charId = std::get_if<int>(&param)) teleportTo(panel, *charId);
     }},
    {panelAction::closeRankMenu, [](GamePanel& panel, Parameter) { panel.itemPopup = nullptr; }},
    {panelAction::challenge, with<std::shared_ptr<RankEntry>, challengeRanked>},
    {panelAction::revenge, with<std::shared_ptr<ChatEntry>, takeRevenge>},
    {panelAction::removeEnemy, with<std::shared_ptr<ChatEntry>, removeEnemy>},

    {panelAction::raiseOnce, with<int, raisePotential<1>>},
    {panelAction::raiseTenTimes, with<int, raisePotential<10>>},
    {panelAction::raiseHundredTimes, with<int, raisePotential<100>>},
    {panelAction::upgradeSkill, with<SkillPtr, explainLevel<textKey::improveUltimate>>},
    {panelAction::learnSkill, with<SkillPtr, explainLevel<textKey::learnUltimate>>},
    {panelAction::putIntoSlot, with<std::shared_ptr<SkillTemplate>, chooseSkillSlot>},

    {panelAction::askStarCount, withItem<askStarCount>},
    {panelAction::askOptionValue,
     [](GamePanel& panel, Parameter param) {
         if (const auto* option = std::get_if<std::string>(&param)) askOptionValue(panel, *option);
     }},

    {panelAction::closeDialog, closePanelDialog},
    {panelAction::closeDialogToo, closePanelDialog},
    {panelAction::changeAccount, leaveGuestAccount},
    {panelAction::keepAccount, closePanelDialog},
    {panelAction::changeFlag, with<int, chooseFlag>},
    {panelAction::closeFlagMenu, [](GamePanel&, Parameter) {}},  // the menu has closed already
    {panelAction::changeScreenSize, changeScreenSize},
};

}  // namespace

// An id that is not in the table is passed over in silence.
void GamePanel::perform(int actionId, const CommandParam& param) {
    const auto* row = std::ranges::find(panelActionRows, actionId, &ActionRow::id);
    if (row != std::end(panelActionRows)) row->action(*this, param);
}

// Puts a copy into the offer, so the place and quantity set here do not touch the thing in the
// bag. addToTrade gives quantity 0 for a single thing. A thing that has left the bag meanwhile is
// not offered.
void GamePanel::offerForTrade(const ItemPtr& item, int quantity) {
    const int place = placeOf(ownItems<itemPlace::bag>(*this), item);
    if (place == noPlace) return;
    const auto offered = std::make_shared<Item>();
    offered->itemTemplate = item->itemTemplate;
    offered->options = item->options;
    // The bag place serves as the slot number from here on: addToTrade finds doubles by it and
    // takeFromTrade takes back by it.
    offered->index = place;
    offered->quantity = quantity;
    client.panel->trade.tradeOffer.push_back(offered);
    client.requests->tradeAction(tradeStep::offer, noValue, offered->index, quantity);
}
