/*
 * Asks the player for text and turns the answer into a request or into panel state. openPrompt()
 * shows the question; submit() receives the text, compares the prompt's title with promptRows and
 * calls the function of the first row that fits, whose result tells whether the prompt closes. The
 * title is the sole link between question and answer, so it must be composed alike on both sides.
 * Consigning a stack takes two prompts, first the count and then the price, with buyQuantity and
 * pendingPrice carrying the state between them.
 */
#include <optional>
#include <utility>

#include "base/text_util.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/clan_emblem_panel.h"
#include "panels/game_panel.h"
#include "panels/panel_actions.h"
#include "requests/request_sender.h"
#include "ui/automation_base.h"
#include "ui/dialogs.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/clan.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

// Nine digits end at 999999999, which a 32-bit int holds; ten could pass its limit of 2147483647.
constexpr int longestAmount = 9;

// Titles that read the same differ in the blanks at their end.
constexpr const char* goldCountMark = " ";
constexpr const char* gemCountMark = "  ";
// The same blanks as for the counts do not clash, since they follow other texts. Here they set the
// price of a stack apart from that of a single item, whose title has no mark.
constexpr const char* goldPriceMark = " ";
constexpr const char* gemPriceMark = "  ";

enum class Prompt { closes, staysOpen };

Prompt refuse(GamePanel& panel, int text, Prompt then = Prompt::closes) {
    panel.client.dialogs->showOkDialog(panel.client.texts->text(text));
    return then;
}

Prompt findClan(GamePanel& panel, const std::string& name) {
    panel.client.topHint->showDefaultTopHint();
    panel.client.requests->searchClan(name);
    return Prompt::closes;
}
Prompt chatWithClan(GamePanel& panel, const std::string& text) {
    constexpr int chat = 0;
    panel.client.topHint->showDefaultTopHint();
    panel.client.requests->sendClanMessage(chat, text, -1);
    return Prompt::closes;
}
Prompt chooseClanEmblem(GamePanel& panel, const std::string& name) {
    panel.openClanIconChooser();
    panel.clanIconChooser->clanName = name;
    return Prompt::closes;
}
Prompt changeClanSlogan(GamePanel& panel, const std::string& slogan) {
    constexpr int edit = 4;
    // The emblem goes along unchanged, as the request carries both. Without a clan nothing is
    // sent.
    if (const ClanPtr& clan = panel.client.players->getMyCharacter()->clan)
        panel.client.requests->clanCreateOrEdit(edit, clan->clanImageId, slogan);
    return Prompt::closes;
}

Prompt lockInventory(GamePanel& panel, const std::string& code) {
    constexpr std::size_t codeLength = 6;
    const std::optional<int> number = parseInteger(code);
    if (!number) return refuse(panel, textKey::protectionCodeDigits, Prompt::staysOpen);
    // Only a number gets this far, so letters leave the player in the prompt. A number of the
    // wrong length, such as 12345, goes back one step and closes; one of the right length goes
    // back twice.
    panel.back();
    if (code.size() != codeLength) return refuse(panel, textKey::protectionCodeLength);
    panel.client.requests->setLockInventory(*number);
    panel.back();
    return Prompt::closes;
}

Prompt chatWithWorld(GamePanel& panel, const std::string& text) {
    panel.client.requests->chatWorld(text);
    return Prompt::closes;
}
Prompt chatWithChosenPlayer(GamePanel& panel, const std::string& text) {
    // Taken out of the panel before the check, so a later answer cannot reach this partner by
    // mistake, even when nothing is sent.
    const CharacterPtr partner = std::exchange(panel.people.chatPartner, nullptr);
    if (partner && partner->charId != panel.client.players->getMyCharacter()->charId)
        panel.client.requests->chatPlayer(text, partner->charId);
    return Prompt::closes;
}

Prompt offerStack(GamePanel& panel, const std::string& text) {
    // Text that is no number becomes 0 and meets the same refusal. Of a stack of 10, the answers 1
    // to 10 pass, 0 and 11 do not.
    const int quantity = parseInteger(text).value_or(0);
    if (!panel.selectedItem || quantity <= 0 || quantity > panel.selectedItem->quantity)
        return refuse(panel, textKey::wrongQuantity);
    panel.offerForTrade(panel.selectedItem, quantity);
    return Prompt::closes;
}
Prompt offerMoney(GamePanel& panel, const std::string& text) {
    const std::optional<int> money = parseInteger(text);
    if (!money || *money < 0) return refuse(panel, textKey::wrongMoney);
    if (*money > panel.client.players->getMyCharacter()->gold) return refuse(panel, textKey::tooLittleMoney);
    // Kept on the main panel, whichever panel asked.
    panel.client.panel->trade.tradeMoney = *money;
    panel.client.requests->tradeAction(tradeStep::offer, -1, tradeStep::moneySlot, *money);
    return Prompt::closes;
}

// A single item goes out as 1; afterQuantity relies on the buyQuantity that takeConsignCount()
// stored.
template <ConsignStep step>
Prompt consignForGold(GamePanel& panel, const std::string& text) {
    constexpr int offer = 0, gold = 0;
    const std::optional<int> price = parseInteger(text);
    if (!price) return refuse(panel, textKey::wrongMoney);
    if (const ItemPtr& item = panel.selectedItem)
        panel.client.requests->consignAction(offer, item->shopItemId, gold, *price,
                                             step == ConsignStep::single ? 1 : item->buyQuantity);
    return Prompt::closes;
}
// Leaves the text unused because confirmGemConsign() reads the price from the prompt's field
// itself.
template <ConsignStep step>
Prompt consignForGems(GamePanel& panel, const std::string&) {
    panel.confirmGemConsign(step);
    return Prompt::closes;
}
template <ConsignMoney money>
Prompt takeConsignCount(GamePanel& panel, const std::string& text) {
    const int quantity = parseInteger(text).value_or(0);
    if (!panel.selectedItem || quantity <= 0 || quantity > panel.selectedItem->quantity)
        return refuse(panel, textKey::wrongQuantity, Prompt::staysOpen);
    panel.selectedItem->buyQuantity = quantity;
    // The price is not asked here: both questions share one TextPrompt, and submit() closes it as
    // soon as this returns.
    panel.pending.pendingPrice = money;
    return Prompt::closes;
}

struct PromptRow {
    int title;
    const char* mark;
    Prompt (*answer)(GamePanel& panel, const std::string& text);
};
// Rows with the same text key must differ in the mark, as the first match wins. The enterQuantity
// text with two blanks, for instance, leads to the count for gems.
constexpr PromptRow promptRows[] = {
    {textKey::enterClanName, "", findClan},
    {textKey::clanChat, "", chatWithClan},
    {textKey::enterNewClanName, "", chooseClanEmblem},
    {textKey::enterSlogan, "", changeClanSlogan},
    {textKey::enterProtectionCode, "", lockInventory},
    {textKey::enterWorldChat, "", chatWithWorld},
    {textKey::chatWithPlayer, "", chatWithChosenPlayer},
    {textKey::enterTradeQuantity, "", offerStack},
    {textKey::enterTradeMoney, "", offerMoney},
    {textKey::consignForGold, "", consignForGold<ConsignStep::single>},
    {textKey::consignForGold, goldPriceMark, consignForGold<ConsignStep::afterQuantity>},
    {textKey::consignForGems, "", consignForGems<ConsignStep::single>},
    {textKey::consignForGems, gemPriceMark, consignForGems<ConsignStep::afterQuantity>},
    {textKey::enterQuantity, goldCountMark, takeConsignCount<ConsignMoney::gold>},
    {textKey::enterQuantity, gemCountMark, takeConsignCount<ConsignMoney::gems>},
};

}  // namespace

TextPrompt& GamePanel::ownPrompt() {
    if (!textPrompt) {
        textPrompt = std::make_shared<TextPrompt>(client);
        textPrompt->setupCommands();
    }
    textPrompt->listener = this;
    return *textPrompt;
}

void GamePanel::openPrompt(const std::string& title, const std::string& hint, InputMode mode, int maxLength) {
    constexpr int longestText = 80;
    TextPrompt& prompt = ownPrompt();
    prompt.title = title;
    prompt.field.placeholder = hint;
    prompt.field.setInputMode(mode);
    prompt.field.maxLength = maxLength > 0 ? maxLength : longestText;
    prompt.open(this, "");
}

// With 5 pieces for gems the title is the enterQuantity text and two blanks, which submit() leads
// to takeConsignCount(); a single piece goes straight to the price.
void GamePanel::askConsignment(bool forGems) {
    if (!selectedItem) return;
    const TextTable& texts = *client.texts;
    if (selectedItem->quantity > 1)
        openPrompt(texts.text(textKey::enterQuantity) + (forGems ? gemCountMark : goldCountMark),
                   texts.text(textKey::enterQuantity), InputMode::number, longestAmount);
    else
        openPrompt(texts.text(forGems ? textKey::consignForGems : textKey::consignForGold),
                   texts.text(textKey::enterMoney), InputMode::number, longestAmount);
}

void GamePanel::askConsignPrice() {
    const TextTable& texts = *client.texts;
    // Built before the reset below, so that clearing pendingPrice cannot change the currency.
    const std::string title = pendingGoldPrice() ? texts.text(textKey::consignForGold) + goldPriceMark
                                                 : texts.text(textKey::consignForGems) + gemPriceMark;
    pending.pendingPrice.reset();
    openPrompt(title, texts.text(textKey::enterMoney), InputMode::number, longestAmount);
}

void GamePanel::submit(const std::string& text, const std::string&) {
    if (!textPrompt) return;
    const std::shared_ptr<TextPrompt> prompt = textPrompt;  // the answer may replace it
    const std::string title = prompt->title;
    // An empty answer just closes the prompt, and the automation has the first claim on the
    // others, so titles it takes need no row below.
    if (text.empty() || client.automation->takeAnswer(title, text)) return prompt->close();
    for (const PromptRow& row : promptRows) {
        if (title != client.texts->text(row.title) + row.mark) continue;
        if (row.answer(*this, text) == Prompt::closes) prompt->close();
        return;
    }
}

void GamePanel::confirmGemConsign(ConsignStep step) {
    const std::optional<int> price = parseInteger(ownPrompt().field.getText());
    if (!price || !selectedItem) {
        client.dialogs->showOkDialog(client.texts->text(textKey::wrongMoney));
        return;
    }
    // Stored on the item, since the commands below carry just an action and no price.
    selectedItem->consignPrice = *price;
    client.dialogs->showTwoCommandDialog(
        client.texts->text(textKey::askToConsign),
        makeCommand(client.texts->text(textKey::yes), step == ConsignStep::single
                                                          ? panelAction::confirmConsignment
                                                          : panelAction::confirmConsignedStack),
        makeCommand(client.texts->text(textKey::no), panelAction::refuseConsignment));
}
