#include "requests/awaited.h"

#include <algorithm>

#include "base/message.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"

namespace {

enum Answer { things = 1, shown = 2, stats = 4, life = 8 };

struct RequestRow {
    int request;
    std::size_t about;  ///< so many bytes say what it is about; none: it may be sent again
    int answers;
    int patienceMs;
};
constexpr int longest = 12000, ofMenus = 5000;
constexpr RequestRow requestRows[] = {
    {Cmd::useItemQuestion, 3, things | shown, longest},
    {Cmd::moveItem, 2, things, longest},
    {Cmd::moneyUpdate, 3, things | shown, longest},
    {Cmd::sellConfirm, 4, things | shown, longest},
    {Cmd::combine, 1, shown, longest},
    {Cmd::luckyWheel, 2, shown, longest},
    {Cmd::ownCharacter, 2, stats, longest},
    {Cmd::meRevive, 1, life, longest},
    {Cmd::openUiMenu, 0, shown, ofMenus},
    {Cmd::npcMenuDialog, 0, things | shown, ofMenus},
    {Cmd::intrinsic, 0, shown, ofMenus},
};

struct AnswerRow {
    int command;
    int is;
};
constexpr AnswerRow answerRows[] = {
    {Cmd::myBag, things},
    {Cmd::myChest, things},
    {Cmd::myEquipment, things},
    {Cmd::itemUpdate, things},
    {Cmd::moneyUpdate, things},
    {Cmd::discipleInfo, things | stats},
    {Cmd::myStats, stats},
    {Cmd::discipleBaseStats, stats},
    {Cmd::secondDiscipleInfo, things | stats},
    {Cmd::meRevive, life},
    {Cmd::npcMenuDialog, shown},
    {Cmd::openUiMenu, shown},
    {Cmd::serverMenu, shown},
    {Cmd::singleOptionMenu, shown},
    {Cmd::npcTalk, shown},
    {Cmd::npcPopup, shown},
    {Cmd::serverQuestion, shown},
    {Cmd::inputPrompt, shown},
    {Cmd::clientInput, shown},
    {Cmd::shop, shown},
    {Cmd::combine, shown},
    {Cmd::sellConfirm, shown},
    {Cmd::useItemQuestion, shown},
    {Cmd::transport, shown},
    {Cmd::pickList, shown},
    {Cmd::luckyWheel, shown},
    {Cmd::intrinsic, shown},
    {Cmd::mapChangeStart, shown | life | things},
    {Cmd::mapEnter, shown | life | things},
};

const RequestRow* rowOf(int request) {
    const auto* row = std::ranges::find(requestRows, request, &RequestRow::request);
    return row == std::end(requestRows) ? nullptr : row;
}

}  // namespace

bool Awaited::begin(const Message& request) {
    const RequestRow* row = rowOf(request.command);
    if (!row) return true;
    const Bytes& all = request.getData();
    if (request.command == Cmd::ownCharacter && all.at(0) > 20) return true;
    const Bytes about(all.begin(),
                      all.begin() + static_cast<std::ptrdiff_t>(std::min(row->about, all.size())));
    isWaiting();
    const auto isSame = [&](const Asked& one) {
        return one.request == request.command && one.about == about && one.toldAt == 0;
    };
    if (row->about > 0 && std::ranges::any_of(waiting, isSame)) return false;
    waiting.push_back({request.command, about, client.awakeMs(), 0});
    return true;
}

void Awaited::onMessage(int command) {
    heardAt = client.awakeMs();
    if (command == Cmd::serverMessage) {
        toldAt = heardAt;
        for (Asked& one : waiting) one.toldAt = heardAt;
    }
    const auto* answer = std::ranges::find(answerRows, command, &AnswerRow::command);
    if (answer == std::end(answerRows)) return;
    for (const Asked& one : waiting)
        if ((rowOf(one.request)->answers & answer->is) != 0) usualMs = static_cast<int>(heardAt - one.at);
    std::erase_if(waiting, [&](const Asked& one) { return (rowOf(one.request)->answers & answer->is) != 0; });
}

bool Awaited::isWaiting() {
    std::erase_if(waiting,
                  [&](const Asked& one) { return heardAt - one.at > rowOf(one.request)->patienceMs; });
    return !waiting.empty();
}

std::int64_t Awaited::unheardMs() const {
    const auto first = std::ranges::find_if(waiting, [this](const Asked& one) { return one.at > heardAt; });
    return first == waiting.end() ? 0 : client.awakeMs() - first->at;
}

std::optional<int> Awaited::takeRefused() {
    constexpr int answerMs = 1000;
    const auto refused = std::ranges::find_if(waiting, [&](const Asked& one) {
        return one.toldAt != 0 && client.awakeMs() - one.toldAt > answerMs;
    });
    if (refused == waiting.end()) return std::nullopt;
    const int request = refused->request;
    waiting.erase(refused);
    return request;
}
