/*
 * Supplies the handlers behind the buttons and their menus, as a table that pairs an action id
 * with a function. A handler takes the client and the parameter from its ModActionCall, checks
 * what the action needs, and leaves the work to the client's parts, such as the bag, the panel,
 * the menus and the request sender. Changing an add-on button takes two steps: a menu sends the
 * slot and the kind, then a text prompt is opened or the button is removed.
 */
#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/bag_item_helper.h"
#include "automation/input_prompt.h"
#include "automation/map_shift.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_action_rows.h"
#include "automation/mod_hud.h"
#include "automation/mod_menu.h"
#include "base/mod_config.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "requests/request_sender.h"
#include "ui/mod_actions.h"
#include "ui/prompt_titles.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

// The flag is a member pointer fixed at compile time, so one body serves both rows of the table
// that switch a group of buttons.
template <auto flag>
void switchButtons(const ModActionCall& call) {
    bool& isShown = (*call.client.modHud).*flag;
    isShown = !isShown;
    // Both flags are plain bools, so the address tells which one was switched and so which name
    // the message gets.
    const bool areTravelButtons = &isShown == &call.client.modHud->showTravelButtons;
    call.tell(std::string("Đã ") + (isShown ? "hiện" : "ẩn") + " nút " +
              (areTravelButtons ? "XMAP" : "Trợ năng"));
}

/// What has to be typed for a button of each kind. Its number stands in the title, for the answer.
struct ButtonPrompt {
    const char* title;
    const char* hint;
    InputMode mode;
};
constexpr ButtonPrompt itemPrompt = {promptTitle::buttonItem, "VD: 457", InputMode::number};
constexpr ButtonPrompt signPrompt = {promptTitle::buttonSign, "VD: A", InputMode::alnum};
constexpr ButtonPrompt chatPrompt = {promptTitle::buttonChat, "VD: Xin chào!", InputMode::text};
constexpr ButtonPrompt placePrompt = {promptTitle::buttonPlace, "VD: 60,75 ở vị trí x=60 y=75",
                                      InputMode::text};
// Indexed by the kind that showButtonMenu puts into its parameter, so the order must match its
// captions: 0 is the item, 1 to 4 are buttons that need just a sign, 5 is the chat text.
constexpr ButtonPrompt promptsByKind[] = {itemPrompt, signPrompt, signPrompt,
                                          signPrompt, signPrompt, chatPrompt};

// The number is the kind when a button is added and the slot when one is placed.
void ask(const ModActionCall& call, const ButtonPrompt& prompt, int number) {
    call.client.inputPrompt->openInputPromptMode(
        *call.client.textPrompt, prompt.title + std::to_string(number), prompt.hint, prompt.mode);
}

void changeButton(const ModActionCall& call) {
    // The first number past the prompts means removal, so another prompt in the table would move
    // it; removeKind in the button menu has to move along. With six prompts "2-6" removes the
    // button of slot 2, while "2-0" asks for an item.
    constexpr int removeKind = std::size(promptsByKind);
    const auto [slot, kind] = call.numbers();
    if (kind >= 0 && kind < removeKind) return ask(call, promptsByKind[kind], kind);
    // Other numbers, negative ones included, are ignored.
    if (kind != removeKind) return;
    call.client.addOnButtons->removeAddOnButton(slot);
}

/// Its list takes the place of whatever panel is open when it comes.
void useCapsule(const ModActionCall& call) {
    // The order of the ids is the order of preference: the first one found in the bag is used and
    // the rest are not looked at. With none in the bag nothing happens.
    for (const int id : ModConfig::capsuleItemIds) {
        if (call.client.bagItems->bagIndexOfItem(id) == -1) continue;
        call.client.topHint->showDefaultTopHint();
        return call.client.bagItems->useItemById(id);
    }
}

// The bag is looked up at the moment of the tap, since the item may have been used up after the
// button was made. A call without a number does nothing.
void useQuickItem(const ModActionCall& call) {
    const int* id = call.as<int>();
    if (id && call.client.bagItems->bagIndexOfItem(*id) != -1) call.client.bagItems->useItemById(*id);
}

void openZoneList(const ModActionCall& call) {
    // Set before the request goes out, so that it already holds when the list comes.
    call.client.panel->openZonePanelOnList = true;
    call.client.requests->requestZoneList();
}

void offerTradeToFocus(const ModActionCall& call) {
    // A copy of the shared pointer, so the partner lives on through both calls below even if the
    // focus changes.
    const CharacterPtr partner = call.client.players->getMyCharacter()->focusChar;
    if (!partner) return call.tell("Chưa chọn mục tiêu");
    call.client.requests->tradeAction(tradeStep::invite, partner->charId);
    call.tell("Đã gửi lời mời giao dịch đến " + partner->name);
}

void openDisciple(const ModActionCall& call) {
    if (!call.client.players->getMyCharacter()->hasDisciple) return call.tell("Yêu cầu có đệ tử");
    call.client.panel->openMainPanel();
    call.client.panel->requestPet1();
}

// An empty text means that no chat button was set up; nothing is sent then.
void sayChatText(const ModActionCall& call) {
    const std::string& text = call.client.addOnButtons->chatButtonText;
    if (!text.empty()) call.client.requests->chat(text);
}

// The handlers capture nothing, which lets lambdas, functions and template instances stand in one
// constexpr table. An action without a row here is not handled by this table.
constexpr ModActionRow modButtonRows[] = {
    {modAction::buttonsMenu, [](const ModActionCall& call) { call.client.modMenu->showButtonsMenu(); }},
    {modAction::switchTravelButtons, switchButtons<&ModHud::showTravelButtons>},
    {modAction::switchAssistButtons, switchButtons<&ModHud::showAssistButtons>},
    {modAction::buttonMenu,
     [](const ModActionCall& call) {
         // Without a number the menu gets -1, which is no slot, and so it answers with its notice
         // of an invalid button.
         const int* slot = call.as<int>();
         call.client.modMenu->showButtonMenu(slot ? *slot : -1);
     }},
    {modAction::changeButton, changeButton},
    {modAction::placeButton,
     [](const ModActionCall& call) {
         if (const int* slot = call.as<int>()) ask(call, placePrompt, *slot);
     }},
    {modAction::removeButtons,
     [](const ModActionCall& call) {
         call.client.addOnButtons->clearAddOnButtons();
         call.tell("Đã xoá tất cả chức năng");
     }},
    {modAction::useCapsule, useCapsule},
    {modAction::useEarrings, [](const ModActionCall& call) { call.client.bagItems->useEarrings(); }},
    {modAction::openZoneList, openZoneList},
    {modAction::shiftRight, [](const ModActionCall& call) { call.client.mapShift->shiftRight(); }},
    {modAction::shiftMiddle, [](const ModActionCall& call) { call.client.mapShift->shiftMiddle(); }},
    {modAction::shiftLeft, [](const ModActionCall& call) { call.client.mapShift->shiftLeft(); }},
    {modAction::modMenu, [](const ModActionCall& call) { call.client.modMenu->showModMenu(); }},
    {modAction::useQuickItem, useQuickItem},
    {modAction::nextBoss, [](const ModActionCall& call) { call.client.autoFeatures->focusBoss(true); }},
    {modAction::offerTrade, offerTradeToFocus},
    {modAction::openDisciple, openDisciple},
    {modAction::massKillButton,
     [](const ModActionCall& call) { call.client.modActions->perform(modAction::massKill); }},
    {modAction::sayChatText, sayChatText},
    {modAction::graphicsMenu, [](const ModActionCall& call) { call.client.modMenu->showGraphicsMenu(); }},
};

}  // namespace

// The span points to a table that lives as long as the program, so callers may keep it.
std::span<const ModActionRow> buttonActions() {
    return modButtonRows;
}
