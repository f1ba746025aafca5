#include "requests/awaited.h"

#include <algorithm>

#include "base/message.h"
#include "requests/command_codes.h"
#include "requests/request.h"

namespace {

/// What comes of a request; all else are words, or comes with a refusal, too, as the bag does.
constexpr int effects[] = {
    Cmd::myChest,           Cmd::myEquipment,        Cmd::itemUpdate,     Cmd::moneyUpdate,
    Cmd::pendingGoldToGold, Cmd::meGoldGain,         Cmd::ownCharacter,   Cmd::myStats,
    Cmd::discipleBaseStats, Cmd::secondDiscipleInfo, Cmd::meRevive,       Cmd::mapChangeStart,
    Cmd::mapEnter,          Cmd::timedIcon,          Cmd::npcMenuDialog,  Cmd::openUiMenu,
    Cmd::serverMenu,        Cmd::singleOptionMenu,   Cmd::serverQuestion, Cmd::inputPrompt,
    Cmd::clientInput,       Cmd::useItemQuestion,    Cmd::sellConfirm,    Cmd::shop,
    Cmd::combine,           Cmd::intrinsic,          Cmd::luckyWheel,     Cmd::pickList,
    Cmd::transport,
};

/// What runs by itself and stands in a menu of the server's. It stands at one only: they take turns, and let
/// the player go first.
bool usesMenus(Asker who) {
    return who == Asker::reroll || who == Asker::stars || who == Asker::wheel || who == Asker::travel;
}

/// Whether nothing has come of it is asked of these.
bool mayBeIgnored(Asker who) {
    return who == Asker::things || who == Asker::revival;
}

}  // namespace

bool Awaited::begin(const Message& request, Again again) {
    const auto isSame = [&](const Asked& one) {
        return one.request == request.command && one.payload == request.getData();
    };
    if (again == Again::refused && std::ranges::any_of(waiting, isSame)) return false;
    if (mayBeIgnored(asker) || doubtful.contains(asker)) {  // what is said until then is no answer to it
        echo.call();
        echo.send();
    }
    waiting.push_back({request.command, request.getData(), asker, echo.call()});
    return true;
}

void Awaited::onMessage(const Message& message) {
    for (Asked& one : waiting) {
        if (!echo.isNext(one.echo)) continue;
        one.isTold = one.isTold || message.command == Cmd::serverMessage;
        one.hasEffect = one.hasEffect || std::ranges::count(effects, message.command) > 0;
    }
    if (!echo.hear(message)) return;
    std::erase_if(waiting, [&](const Asked& one) {
        if (!echo.hasCome(one.echo)) return false;
        if (one.hasEffect)
            ignored.erase(one.asker);
        else
            ignored.insert(one.asker);
        if (one.isTold && one.asker != Asker::player) (one.hasEffect ? doubtful : refused).insert(one.asker);
        return true;
    });
}

bool Awaited::isWaiting(Asker who) const {
    return std::ranges::any_of(waiting, [&](const Asked& one) {
        return one.asker == who || (usesMenus(who) && (usesMenus(one.asker) || one.asker == Asker::player));
    });
}

bool Awaited::isIgnored(Asker who) const {
    return ignored.contains(who);
}

std::optional<Asker> Awaited::takeRefused() {
    if (refused.empty()) return std::nullopt;
    return refused.extract(refused.begin()).value();
}

void Awaited::forget() {
    waiting.clear();
    ignored.clear();
    refused.clear();
    doubtful.clear();
    echo.forget();
}
