#include <algorithm>
#include <array>
#include <optional>

#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "automation/mod_settings.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "host/client_instance.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "world/map/map_tiles.h"
#include "world/people/notice_controller.h"

namespace {

/// What runs by itself for the character that it was begun for.
struct Job {
    bool (*isOn)(const ClientInstance& client);
    void (*end)(ClientInstance& client);
    const char* ended;        ///< what the player is told; nothing of what costs nothing
    std::array<int, 2> asks;  ///< a refusal of these is meant for it
};

template <bool AutoFeatures::*flag>
constexpr Job switchJob(const char* ended = nullptr, std::array<int, 2> asks = {}) {
    return {[](const ClientInstance& client) { return (*client.autoFeatures).*flag; },
            [](ClientInstance& client) { (*client.autoFeatures).*flag = false; }, ended, asks};
}
template <bool MassKillSettings::*flag>
constexpr Job fightJob() {
    return {[](const ClientInstance& client) { return (*client.massKill).*flag; },
            [](ClientInstance& client) { (*client.massKill).*flag = false; }, nullptr, {}};
}

constexpr Job jobs[] = {
    {[](const ClientInstance& client) {
         return client.autoFeatures->statIndex != -1 && client.autoFeatures->statTarget > 0;
     },
     [](ClientInstance& client) { client.autoFeatures->stopStatRaise(); }, "Đã dừng tự động tăng chỉ số",
     {Cmd::ownCharacter}},
    {[](const ClientInstance& client) { return client.autoFeatures->intrinsicTargetPercent != -1; },
     [](ClientInstance& client) { client.autoFeatures->stopReroll(); }, "Đã dừng mở nội tại",
     {Cmd::intrinsic, Cmd::npcMenuDialog}},
    {[](const ClientInstance& client) { return client.autoFeatures->autoBuyItem != nullptr; },
     [](ClientInstance& client) { client.autoFeatures->stopBuying(); }, "Đã dừng mua tự động",
     {Cmd::moneyUpdate}},
    {[](const ClientInstance& client) { return client.autoFeatures->autoCrystallise; },
     [](ClientInstance& client) { client.autoFeatures->stopCrystallising(); }, "Đã tắt Auto Pha Lê",
     {Cmd::combine, Cmd::npcMenuDialog}},
    {[](const ClientInstance& client) { return client.autoFeatures->autoLuckyWheel; },
     [](ClientInstance& client) { client.autoFeatures->stopLuckyWheel(); }, "Đã tắt Auto VQMM",
     {Cmd::luckyWheel, Cmd::npcMenuDialog}},
    switchJob<&AutoFeatures::autoRevive>("Tự động hồi sinh [Tắt]", {Cmd::meRevive}),
    switchJob<&AutoFeatures::autoWorldChat>(),
    switchJob<&AutoFeatures::bossLocate>(),
    switchJob<&AutoFeatures::autoAttack>(),
    fightJob<&MassKillSettings::massKill>(),
    fightJob<&MassKillSettings::massKillPlayers>(),
};

void endJob(ClientInstance& client, const Job& job) {
    if (!job.isOn(client)) return;
    job.end(client);
    if (job.ended) client.noticeMain->addChatHint(job.ended);
}

}  // namespace

void AutomationLoop::onOwnCharacter(int characterId, const std::string& name) {
    const bool isAnother = ownName != name || ownId != characterId;
    ownId = characterId;
    ownName = name;
    if (isAnother) endAll();
}

void AutomationLoop::endAll() {
    AutoFeatures& features = *client.autoFeatures;
    for (const Job& job : jobs) job.end(client);
    client.awaited->forget();
    features.autoItems.clear();
    features.toldNoBeans = false;
    client.massKill->switchOffGoBack();
    client.modHud->bossNotices.clear();  // the other one may play on another server
    if (client.xmapHooks->travelling) client.travel->stopTravel();
}

void AutomationLoop::endSpending() {
    for (const Job& job : jobs)
        if (job.ended) endJob(client, job);
}

void AutomationLoop::endRefused() {
    const std::optional<int> refused = client.awaited->takeRefused();
    if (!refused) return;
    if (*refused == Cmd::ownCharacter && client.autoFeatures->tryFewerPoints()) return;
    for (const Job& job : jobs)
        if (std::ranges::count(job.asks, *refused)) endJob(client, job);
    client.massKill->onServerRefusal();
    client.travel->onServerRefusal();
}
