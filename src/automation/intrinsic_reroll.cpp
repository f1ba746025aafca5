/*
 * Asks the server for one intrinsic after another until the chosen one comes with at least the
 * wanted percent. chooseGift keeps the name, and setIntrinsicTarget checks the percent and thereby
 * starts the work, since any target but -1 lets the automation loop call intrinsicStep.
 * onIntrinsicResult compares what came out and ends it.
 */
#include <optional>

#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "base/text.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "ui/command.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "world/people/notice_controller.h"

namespace {

// Without the mark, find returns npos and the whole text comes back.
std::string textBefore(const std::string& text, const std::string& mark) {
    return text.substr(0, text.find(mark));
}

/// The number between the first mark and the "%" behind it.
std::optional<int> percentAfter(const std::string& text, const std::string& mark) {
    const std::size_t start = text.find(mark);
    if (start == std::string::npos) return std::nullopt;
    // For "HP +12% đến 20%" the mark "+" gives 12 and the mark "đến " gives 20.
    return parseInteger(textBefore(text.substr(start + mark.size()), "%"));
}

/// What stands between the name of an intrinsic and its value; empty in a text that has none.
std::string separatorIn(const std::string& intrinsic) {
    for (const char* mark : {"+", "dưới "})
        if (intrinsic.find(mark) != std::string::npos) return mark;
    return "";
}

}  // namespace

/// The one wanted before is not looked for any more: under this name it would never be found.
void AutoFeatures::chooseGift(const std::string& name) {
    // Ending comes before the new name is set, because stopping a re-roll clears the name.
    client.automationLoop->end(Asker::reroll);
    intrinsicTargetName = name;
}

void AutoFeatures::setIntrinsicTarget(int percent) {
    if (intrinsicTargetName.empty()) {
        client.noticeMain->answer("Chỉ số đã chọn không đúng! (1)");
        return;
    }
    // Without an upper bound in the name this is 0, and then every percent is refused.
    const int most = percentAfter(intrinsicTargetName, "đến ").value_or(0);
    if (percent <= 0 || percent > most) {
        client.noticeMain->answer("Chỉ số đã chọn không đúng! (0)");
        return;
    }
    const std::string separator = separatorIn(intrinsicTargetName);
    if (separator.empty()) {
        stopReroll();
        client.noticeMain->answer("Có lỗi xảy ra, vui lòng liên hệ ADMIN!");
        return;
    }
    intrinsicTargetPercent = percent;
    // Cut to the bare name, as onIntrinsicResult cuts the result: "HP +12% đến 20%" becomes "HP".
    // The bound is lost with it, so another percent needs chooseGift first.
    intrinsicTargetName = trimmed(textBefore(intrinsicTargetName, separator));
}

bool AutoFeatures::isGiftMenuOpen() const {
    if (!isServerMenuOpen()) return false;
    std::string text;
    if (const InfoPopupPtr question = client.infoPopups->question)
        for (const std::string& line : question->lines) text += line + " ";
    for (const CommandPtr& entry : client.menu->commands) text += entry->caption + " ";
    // Line breaks become spaces, so the words are found even where the caption is broken between
    // them.
    return lowerCase(replace(text, "\n", " ")).find("nội tại") != std::string::npos;
}

/// Through the server's menu to one more intrinsic.
void AutoFeatures::intrinsicStep() {
    constexpr int openEntry = 2, agreeEntry = 0;
    // Set here too, so that a call from outside the loop's table also holds back the next one.
    client.automationLoop->lastIntrinsicStepTime = client.now();
    const bool isAsked = isGiftMenuOpen();
    if (client.menu->showing && !isAsked) return;  // somebody else's
    // With the menu gone, an unfinished round starts again from the request.
    if (!isAsked) intrinsicStepState = 0;
    if (intrinsicStepState == 0)
        client.requests->requestIntrinsicMenu(0);
    else
        chooseServerEntry(intrinsicStepState == 1 ? openEntry : agreeEntry);
    // A round is request, entry 2, entry 0, and then state 0 again.
    intrinsicStepState = (intrinsicStepState + 1) % 3;
}

void AutoFeatures::stopReroll() {
    intrinsicTargetPercent = -1;
    intrinsicTargetName.clear();
    intrinsicStepState = 0;
}

void AutoFeatures::onIntrinsicResult(const std::string& text) {
    const std::string separator = separatorIn(text);
    if (separator.empty()) {
        stopReroll();
        if (isGiftMenuOpen()) client.menu->menuFire();
        return;
    }
    const std::optional<int> percent = percentAfter(text, separator);
    // With 15 wanted, 14 goes on and 15 or more ends it, but only under the same name; without a
    // target nothing is compared.
    if (intrinsicTargetPercent == -1 || !percent || *percent < intrinsicTargetPercent ||
        trimmed(textBefore(text, separator)) != intrinsicTargetName)
        return;
    // Must come before stopReroll, which clears both the name and the percent shown here.
    client.noticeMain->addChatHint("Mở nội tại " + intrinsicTargetName + " " +
                                   std::to_string(intrinsicTargetPercent) + "% thành công!");
    stopReroll();
    // Picks the last entry of the menu, index 2 of three.
    if (isGiftMenuOpen()) chooseServerEntry(static_cast<int>(client.menu->commands.size()) - 1);
}
