/*
 * Raises one base stat of the player or a companion towards a target, one request per step.
 * setStatTarget starts afresh, and each statRaiseStep compares the stat with its value at the
 * previous request to see whether that one worked.
 */
#include <algorithm>

#include "automation/auto_features.h"
#include "base/mod_texts.h"
#include "base/text_util.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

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
    // The clamp keeps the index inside the array, and the minimum of 1 prevents a division by
    // zero.
    const int gain = std::max(1, gains[std::clamp(statIndex, 0, 4)]);
    // Rounded up: from 905 to 1000 at 20 per point, 114 / 20 gives 5 points. A mostPoints of 100
    // then falls to 10 and on to 1.
    const std::int64_t missing = (statTarget - raisedValue(owner) + gain - 1) / gain;
    int points = statTries.mostPoints;
    while (points > 1 && points > missing) points /= 10;
    return points;
}

// Must not run again before the last request could take effect: an unchanged value counts as a
// failure.
void AutoFeatures::statRaiseStep() {
    Players& shared = *client.players;
    const CharacterPtr owner = statOwner == potentialOf::self       ? shared.getMyCharacter()
                               : statOwner == potentialOf::disciple ? shared.getSecondCharacter()
                                                                    : shared.getThirdCharacter();
    const std::int64_t value = raisedValue(*owner);
    if (value >= statTarget) {
        stopStatRaise();
        client.noticeMain->addChatHint("Đã đạt chỉ số yêu cầu");
        return;
    }
    const bool isFruitless = value == statTries.lastValue;
    // Not even a single point helped, so smaller requests are no way out.
    if (isFruitless && statTries.mostPoints == 1) {
        stopStatRaise();
        client.noticeMain->addChatHint("Không tăng thêm được, đã dừng tự động tăng chỉ số");
        return;
    }
    // A smaller lot may still be affordable. The limit only falls until a new target resets it.
    if (isFruitless) statTries.mostPoints /= 10;
    statTries.lastValue = value;
    statTries.mostPoints = pointsToAskFor(*owner);  // the more is reached, the fewer are wanted
    client.requests->addPotentialPoints(statOwner, statIndex, statTries.mostPoints);
}

void AutoFeatures::setStatTarget(const std::string& text) {
    const auto& names = client.app.modTexts->statNames;
    // Text that is no number becomes 0 and is refused like a negative one; the former target then
    // stays.
    const int target = parseInteger(text).value_or(0);
    if (target <= 0 || statIndex < 0 || statIndex >= std::ssize(names)) {
        client.noticeMain->answer("Có lỗi xảy ra (100)");
        return;
    }
    statTarget = target;
    // Forgets the last value and the lowered limit, which belong to the former target.
    statTries = {};
    client.noticeMain->answer("Tự động tăng " + names[static_cast<std::size_t>(statIndex)] + " đến " +
                              std::to_string(target));
}
