#include <algorithm>
#include <optional>

#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "base/mod_texts.h"
#include "base/text.h"
#include "base/text_util.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "ui/menu.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

constexpr int ownStats = 16, petStats = 18;

std::string textBefore(const std::string& text, const std::string& mark) {
    return text.substr(0, text.find(mark));
}

/// The number between the first mark and the "%" behind it.
std::optional<int> percentAfter(const std::string& text, const std::string& mark) {
    const std::size_t start = text.find(mark);
    if (start == std::string::npos) return std::nullopt;
    return parseInteger(textBefore(text.substr(start + mark.size()), "%"));
}

/// What stands between the name of an intrinsic and its value; empty in a text that has none.
std::string separatorIn(const std::string& intrinsic) {
    for (const char* mark : {"+", "dưới "})
        if (intrinsic.find(mark) != std::string::npos) return mark;
    return "";
}

}  // namespace

std::int64_t AutoFeatures::raisedValue(const Character& owner) const {
    switch (statIndex) {
        case 0: return owner.baseHp;
        case 1: return owner.baseMp;
        case 2: return owner.baseDamage;
        case 3: return owner.baseArmor;
        case 4: return owner.baseCrit;
        default: return 0;
    }
}

/// As many as the skills tab offers at once, but none beyond the target.
int AutoFeatures::pointsToAskFor(const Character& owner) const {
    const int gains[] = {owner.hpPerPoint, owner.mpPerPoint, owner.damagePerPoint, 1, 1};
    const int gain = std::max(1, gains[std::clamp(statIndex, 0, 4)]);
    const std::int64_t missing = (statTarget - raisedValue(owner) + gain - 1) / gain;
    int points = statTries.mostPoints;
    while (points > 1 && points > missing) points /= 10;
    return points;
}

bool AutoFeatures::tryFewerPoints() {
    if (statIndex == -1 || statTarget <= 0 || statTries.mostPoints == 1) return false;
    statTries.mostPoints /= 10;
    statTries.fruitless = 0;
    return true;
}

void AutoFeatures::statRaiseStep() {
    constexpr int mostFruitless = 2;
    Players& shared = *client.players;
    const CharacterPtr owner = statOwner == ownStats   ? shared.getMyCharacter()
                               : statOwner == petStats ? shared.getSecondCharacter()
                                                       : shared.getThirdCharacter();
    const std::int64_t value = raisedValue(*owner);
    if (value >= statTarget) {
        stopStatRaise();
        client.noticeMain->addChatHint("Đã đạt chỉ số yêu cầu");
        return;
    }
    statTries.fruitless = value == statTries.lastValue ? statTries.fruitless + 1 : 0;
    statTries.lastValue = value;
    if (statTries.fruitless >= mostFruitless && !tryFewerPoints()) {
        stopStatRaise();
        client.noticeMain->addChatHint("Không tăng thêm được, đã dừng tự động tăng chỉ số");
        return;
    }
    statTries.mostPoints = pointsToAskFor(*owner);  // the more is reached, the fewer are wanted
    client.requests->addPotentialPoints(statOwner, statIndex, statTries.mostPoints);
}

void AutoFeatures::setStatTarget(const std::string& text) {
    const auto& names = client.app.modTexts->statNames;
    const int target = parseInteger(text).value_or(0);
    if (target <= 0 || statIndex < 0 || statIndex >= std::ssize(names)) {
        client.noticeMain->addChatHint("Có lỗi xảy ra (100)");
        return;
    }
    statTarget = target;
    statTries = {};
    client.noticeMain->addChatHint("Tự động tăng " + names[static_cast<std::size_t>(statIndex)] + " đến " +
                                   std::to_string(target));
}

void AutoFeatures::setIntrinsicTarget(int percent) {
    if (intrinsicTargetName.empty()) {
        client.noticeMain->addChatHint("Chỉ số đã chọn không đúng! (1)");
        return;
    }
    const int most = percentAfter(intrinsicTargetName, "đến ").value_or(0);
    if (percent <= 0 || percent > most) {
        client.noticeMain->addChatHint("Chỉ số đã chọn không đúng! (0)");
        return;
    }
    const std::string separator = separatorIn(intrinsicTargetName);
    if (separator.empty()) {
        stopReroll();
        client.noticeMain->addChatHint("Có lỗi xảy ra, vui lòng liên hệ ADMIN!");
        return;
    }
    intrinsicTargetPercent = percent;
    intrinsicTargetName = trimmed(textBefore(intrinsicTargetName, separator));
}

/// Through the server's menu to one more intrinsic.
void AutoFeatures::intrinsicStep() {
    constexpr int openEntry = 2, agreeEntry = 0;
    client.automationLoop->lastIntrinsicStepTime = client.now();
    if (isPlayerChoosing()) return;
    if (intrinsicStepState == 0)
        client.requests->requestIntrinsicMenu(0);
    else
        chooseServerEntry(intrinsicStepState == 1 ? openEntry : agreeEntry);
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
        if (isServerMenuOpen()) client.menu->menuFire();
        return;
    }
    const std::optional<int> percent = percentAfter(text, separator);
    if (intrinsicTargetPercent == -1 || !percent || *percent < intrinsicTargetPercent ||
        trimmed(textBefore(text, separator)) != intrinsicTargetName)
        return;
    client.noticeMain->addChatHint("Mở nội tại " + intrinsicTargetName + " " +
                                   std::to_string(intrinsicTargetPercent) + "% thành công!");
    stopReroll();
    chooseServerEntry(static_cast<int>(client.menu->commands.size()) - 1);
}

void AutoFeatures::autoBuyStep() {
    constexpr int buyKind = 3;
    const ItemPtr item = autoBuyItem;
    if (!item || !item->itemTemplate) {
        autoBuyItem = nullptr;
    } else if (autoBuyRemaining >= 1) {
        client.requests->buyItem(buyKind, item->itemTemplate->id, 0);
        --autoBuyRemaining;
    } else {
        client.noticeMain->addChatHint("Đã tự động mua xong " + std::to_string(buyRounds) + " " +
                                       item->itemTemplate->name);
        stopBuying();
    }
}

void AutoFeatures::stopBuying() {
    autoBuyItem = nullptr;
    autoBuyRemaining = buyRounds;
}
