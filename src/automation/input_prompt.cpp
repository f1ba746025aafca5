/*
 * Opens the shared text prompt and later sends the answer to whoever needs it. The title is the
 * only link between the two: opening sets it, and takeAnswer compares it with the rows of a table,
 * reads the button's number behind it if there is one, and calls the row's function. A title that
 * matches no row is left to the caller. A new question therefore needs both a title and a row
 * here. Checks of the text itself belong to the functions that the rows call.
 */
#include "automation/input_prompt.h"

#include <optional>
#include <string_view>

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/mod_settings.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "ui/mod_actions.h"
#include "ui/prompt_titles.h"
#include "ui/text_prompt.h"
#include "world/data/item.h"
#include "world/people/notice_controller.h"

namespace {

/// What the automation asks for in the text prompt. A title that ends with "- " has a button's number behind
/// it.
struct ChatPromptRow {
    std::string_view title;
    // The number is 0 for a title that has none behind it.
    void (*take)(ClientInstance& client, const std::string& text, int number);
};

void takeStarCount(ClientInstance& client, const std::string& text, int) {
    AutoFeatures& features = *client.autoFeatures;
    // A text that is no number becomes 0 and is refused together with 0 and negative counts.
    const int stars = parseInteger(text).value_or(0);
    if (stars <= 0) return client.noticeMain->answer("Số sao đã nhập không đúng");
    if (const ItemPtr& item = features.crystalliseItem; item && item->itemTemplate)
        client.noticeMain->answer("Đập " + item->itemTemplate->name + " đến " + std::to_string(stars) +
                                  " sao");
    // The crystallise steps take this as their goal: with a thing chosen, canCrystallise needs it
    // above 0.
    features.crystalliseTargetStars = stars;
}

void takeOptionValue(ClientInstance& client, const std::string& text, int) {
    // Only the form is checked here; setIntrinsicTarget tests the range against the chosen
    // intrinsic.
    if (const std::optional<int> percent = parseInteger(text))
        client.autoFeatures->setIntrinsicTarget(*percent);
    else
        client.noticeMain->answer("Chỉ số đã nhập không hợp lệ");
}

// The first matching row takes the answer, so no title that ends with "- " may be the beginning of
// a later row's title.
constexpr ChatPromptRow chatPromptRows[] = {
    {promptTitle::gameSpeed,
     [](ClientInstance& client, const std::string& text, int) { client.modSettings->setGameSpeed(text); }},
    {promptTitle::runSpeed,
     [](ClientInstance& client, const std::string& text, int) { client.modSettings->setRunSpeed(text); }},
    {promptTitle::frameRate,
     [](ClientInstance& client, const std::string& text, int) { client.modSettings->setFps(text, true); }},
    {promptTitle::buttonItem,
     [](ClientInstance& client, const std::string& text, int number) {
         // The button's number is added to the first quick action: number 2 gives useQuickItem +
         // 2.
         client.addOnButtons->createAddOnButton(text, number + modAction::useQuickItem, false,
                                                AddOnButtons::anySlot, true);
     }},
    {promptTitle::buttonSign,
     [](ClientInstance& client, const std::string& text, int number) {
         client.addOnButtons->createAddOnButton(text, number + modAction::useQuickItem, true,
                                                AddOnButtons::anySlot, true);
     }},
    {promptTitle::buttonChat,
     [](ClientInstance& client, const std::string& text, int number) {
         // The button is made with the fixed "CH", and the words to say are kept apart from it.
         // There is one such text, so a later answer replaces it.
         client.addOnButtons->chatButtonText = text;
         client.addOnButtons->createAddOnButton("CH", number + modAction::useQuickItem, true,
                                                AddOnButtons::anySlot, true);
     }},
    {promptTitle::buttonPlace, [](ClientInstance& client, const std::string& text,
                                  int number) { client.addOnButtons->moveAddOnButton(text, number); }},
    {promptTitle::statTarget,
     [](ClientInstance& client, const std::string& text, int) { client.autoFeatures->setStatTarget(text); }},
    {promptTitle::beanHp, [](ClientInstance& client, const std::string& text,
                             int) { client.autoFeatures->setBeanThreshold(text, false); }},
    {promptTitle::beanMp, [](ClientInstance& client, const std::string& text,
                             int) { client.autoFeatures->setBeanThreshold(text, true); }},
    {promptTitle::beanInterval, [](ClientInstance& client, const std::string& text,
                                   int) { client.autoFeatures->setBeanInterval(text); }},
    {promptTitle::starCount, takeStarCount},
    {promptTitle::optionValue, takeOptionValue},
};

bool isTitleOf(const ChatPromptRow& row, std::string_view title) {
    // A row with a number behind its title needs only the same beginning, the others the whole
    // title. An exact title thus leaves an empty rest in takeAnswer.
    return row.title.ends_with("- ") ? title.starts_with(row.title) : title == row.title;
}

}  // namespace

void InputPrompt::openInputPrompt(TextPrompt& prompt, const std::string& title, const std::string& hint) {
    constexpr int longestNumber = 10;
    openInputPromptMode(prompt, title, hint, InputMode::number);
    // The largest int, 2147483647, has ten digits, so no positive int is cut short.
    prompt.field.maxLength = longestNumber;
}

void InputPrompt::openInputPromptMode(TextPrompt& prompt, const std::string& title, const std::string& hint,
                                      InputMode mode) {
    // Must be spelled as in the table, or takeAnswer won't know the answer as its own.
    prompt.title = title;
    prompt.field.placeholder = hint;
    prompt.field.setInputMode(mode);
    prompt.field.caretHold = 10;
    // The shared prompt has no listener before the first chat.
    prompt.open(prompt.listener ? prompt.listener : client.world.get(), "");
}

bool InputPrompt::takeAnswer(const std::string& title, const std::string& text) {
    for (const ChatPromptRow& row : chatPromptRows) {
        if (!isTitleOf(row, title)) continue;
        const std::string rest = title.substr(row.title.size());
        // What follows a second dash is ignored: a rest of "3-abc" gives 3. Without a dash, find
        // returns npos and the whole rest is read.
        const std::optional<int> number = parseInteger(rest.substr(0, rest.find('-')));
        // A rest that is not a number drops the answer without a call, yet the title counts as
        // handled and the result is true.
        if (number || rest.empty()) row.take(client, text, number.value_or(0));
        return true;
    }
    return false;
}
