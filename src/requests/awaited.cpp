#include "requests/awaited.h"

#include <algorithm>

#include "base/message.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request.h"

namespace {

using namespace answer;

constexpr int anyOfMap = place | life | things | shown;

struct AnswerRow {
    int command;
    int is;
    int firstByte = Message::anyFirstByte;
};
constexpr AnswerRow answerRows[] = {
    {Cmd::myBag, things},
    {Cmd::myChest, things | chest | shown},
    {Cmd::myEquipment, things | worn},
    {Cmd::equippedItemOptions, things | worn},
    {Cmd::itemUpdate, things | worn, 0},
    {Cmd::itemUpdate, things},
    {Cmd::groundItemDroppedByMe, things},
    {Cmd::moneyUpdate, things},
    {Cmd::pendingGoldToGold, things},
    {Cmd::meGoldGain, things},
    {Cmd::ownCharacter, stats | things, 1},   // the class
    {Cmd::ownCharacter, stats | things, 2},   // all skills
    {Cmd::ownCharacter, stats | things, 23},  // a new skill
    {Cmd::ownCharacter, stats | things, 62},  // a better one
    {Cmd::ownCharacter, things | life, 4},    // money and health
    {Cmd::ownCharacter, life, 5},
    {Cmd::ownCharacter, life, 6},
    {Cmd::ownCharacter, list, 63},  // what can be done with somebody
    {Cmd::myStats, stats | list},
    {Cmd::discipleBaseStats, discipleStats},
    {Cmd::secondDiscipleInfo, discipleStats | list},
    {Cmd::meRevive, life},
    {Cmd::mapChangeStart, anyOfMap},
    {Cmd::mapEnter, anyOfMap},

    {Cmd::npcMenuDialog, shown},
    {Cmd::openUiMenu, shown},
    {Cmd::serverMenu, shown},
    {Cmd::singleOptionMenu, shown},
    {Cmd::npcTalk, shown},
    {Cmd::npcPopup, shown},
    {Cmd::serverQuestion, shown},
    {Cmd::inputPrompt, shown},
    {Cmd::clientInput, shown},
    {Cmd::useItemQuestion, shown},
    {Cmd::sellConfirm, shown},
    {Cmd::shop, shown},
    {Cmd::consign, shown},
    {Cmd::combine, list, 1},  // what lies there now: it comes behind the result
    {Cmd::combine, shown},
    {Cmd::intrinsic, shown},
    {Cmd::luckyWheel, shown},
    {Cmd::luckyNumber, shown},
    {Cmd::achievements, shown},
    {Cmd::pickList, shown},
    {Cmd::transport, shown},

    {Cmd::timedIcon, effect},
    {Cmd::characterEffect, effect},
    {Cmd::appearanceOverride, effect},
    {Cmd::fusion, effect},
    {Cmd::flag, list, 0},  // to choose from
    {Cmd::flag, effect},
    {Cmd::bag, effect},
    {Cmd::radar, effect},
    {Cmd::npcSpeech, effect},
    {Cmd::serverHint, effect},
    {Cmd::serverNoticeLine, effect},
    {Cmd::noticeText, effect},
    {Cmd::vehicle, effect | list},

    {Cmd::mePowerGain, deed},
    {Cmd::meCounters, deed},
    {Cmd::activityPoints, deed},
    {Cmd::maxStamina, deed},
    {Cmd::stamina, deed},
    {Cmd::skillCooldowns, deed},
    {Cmd::autoPlay, deed},
    {Cmd::noticePopup, deed},
    {Cmd::taskGet, deed},
    {Cmd::taskNext, deed},
    {Cmd::taskUpdate, deed},
    {Cmd::companionMonster, deed},
    {Cmd::summonEvent, deed},
    {Cmd::mapTimedEffect, deed},
    {Cmd::magicTree, deed},
    {Cmd::discipleInfo, deed},  // asked for all the time

    {Cmd::serverMessage, list},
    {Cmd::chatMessage, list},
    {Cmd::friendList, list},
    {Cmd::enemyList, list},
    {Cmd::topList, list},
    {Cmd::viewedCharPower, list},
    {Cmd::clanInfo, list},
    {Cmd::clanMessage, list},
    {Cmd::clanMembers, list},
    {Cmd::clanSearch, list},
    {Cmd::clanCreateOrEdit, list},
};

int answersOf(const Message& message) {
    const auto row = std::ranges::find_if(
        answerRows, [&](const AnswerRow& one) { return message.is(one.command, one.firstByte); });
    return row == std::end(answerRows) ? 0 : row->is;
}

/// What runs by itself and stands in a menu of the server's. It stands at one only: they take turns.
bool usesMenus(Asker who) {
    return who == Asker::reroll || who == Asker::stars || who == Asker::wheel || who == Asker::travel;
}

}  // namespace

bool Awaited::begin(const Message& request, int answers, Again again) {
    dropOverdue();
    const auto isSame = [&](const Asked& one) {
        return one.request == request.command && one.payload == request.getData() && one.at > toldAt;
    };
    // No answer comes sooner than usual: what has come since was for something else.
    const bool isHasty = isSame(lastByHand) && client.awakeMs() - lastByHand.at < usualMs * 3 / 4;
    if (again == Again::refused && (isHasty || std::ranges::any_of(waiting, isSame))) return false;
    std::erase_if(waiting, isSame);
    const bool maySayNothing = answers == choice;
    if (!maySayNothing && owesSince <= heardAt) owesSince = client.awakeMs();
    waiting.push_back({request.command, request.getData(), answers, asker, client.awakeMs()});
    if (asker == Asker::player) lastByHand = waiting.back();
    return true;
}

bool Awaited::onMessage(const Message& message) {
    constexpr int longestUsualMs = 1500, pauseMs = 5000;
    const std::int64_t now = client.awakeMs();
    if (now - heardAt > pauseMs) speaksSince = now;
    heardAt = now;
    if (message.command == Cmd::serverMessage) toldAt = heardAt;
    const int is = answersOf(message);
    const auto isAnswered = [&](const Asked& one) { return (one.answers & is) != 0; };
    const auto last = std::ranges::find_if(waiting.rbegin(), waiting.rend(), isAnswered);
    const bool isTelling = (is & shown) != 0 && (is & place) == 0;  // all else may come for any reason
    if (last != waiting.rend() && isTelling)
        usualMs = static_cast<int>(std::min<std::int64_t>(heardAt - last->at, longestUsualMs));
    for (const Asked& one : waiting)
        if (isAnswered(one)) ignored.erase(one.asker);
    const bool hasCome = std::erase_if(waiting, isAnswered) > 0;
    dropOverdue();
    return (is & shown) != 0 || (!isMenuDue() && (hasCome || (is & list) != 0));
}

/// The player has asked for a menu, or chosen in one, which may lead to the next: what else comes meanwhile
/// is no reason to go on. But a dialog may have come in its place, and some say nothing at all.
bool Awaited::isMenuDue() const {
    constexpr int menuMs = 2500;
    return std::ranges::any_of(waiting, [&](const Asked& one) {
        const int patienceMs = one.answers == shown ? menuMs : one.answers == choice ? usualMs * 3 / 2 : 0;
        return one.asker == Asker::player && one.at > toldAt && client.awakeMs() - one.at < patienceMs;
    });
}

bool Awaited::isWaiting(Asker who) {
    dropOverdue();
    return std::ranges::any_of(waiting, [&](const Asked& one) {
        return one.asker == who || (usesMenus(who) && usesMenus(one.asker));
    });
}

bool Awaited::isIgnored(Asker who) const {
    return ignored.contains(who);
}

void Awaited::dropOverdue() {
    constexpr int patienceMs = 5000;
    std::erase_if(waiting, [&](const Asked& one) {
        const bool isLate = isOverdue(one.at, patienceMs);
        if (isLate) ignored.insert(one.asker);
        return isLate;
    });
}

/// When the network has stood still, the answer may be among all that comes at once.
bool Awaited::isOverdue(std::int64_t askedAt, int patienceMs) const {
    constexpr int catchUpMs = 2000, longestMs = 20000;
    const bool isUpToDate = heardAt - speaksSince > catchUpMs;
    return (isUpToDate && heardAt - askedAt > patienceMs) || client.awakeMs() - askedAt > longestMs;
}

bool Awaited::isRefused(std::int64_t askedAt) const {
    constexpr int answerMs = 1000;
    return toldAt >= askedAt && client.awakeMs() - toldAt > answerMs + usualMs;
}

std::int64_t Awaited::unheardMs() const {
    return owesSince > heardAt ? client.awakeMs() - owesSince : 0;
}

void Awaited::forget() {
    waiting.clear();
    ignored.clear();
    lastByHand = {};
    owesSince = 0;
}

std::optional<Asker> Awaited::takeRefused() {
    const auto refused = std::ranges::find_if(
        waiting, [&](const Asked& one) { return one.asker != Asker::player && isRefused(one.at); });
    if (refused == waiting.end()) return std::nullopt;
    const Asker who = refused->asker;
    std::erase_if(waiting, [&](const Asked& one) { return one.asker == who; });
    return who;
}
