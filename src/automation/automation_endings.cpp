#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "automation/mod_settings.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "host/client_instance.h"
#include "world/map/map_tiles.h"
#include "world/people/notice_controller.h"

namespace {

/// What spends money or strength until it is done, or until nothing can come of it any more.
struct BegunJob {
    bool (*isOn)(const AutoFeatures& features);
    bool (*isAsking)(const AutoFeatures& features);  ///< a refusal of the server can be meant for it
    void (AutoFeatures::*end)();
    const char* ended;  ///< what the player is told
};

bool isRaising(const AutoFeatures& features) {
    return features.statIndex != -1 && features.statTarget > 0;
}
bool isRerolling(const AutoFeatures& features) {
    return features.intrinsicTargetPercent != -1;
}
bool isBuying(const AutoFeatures& features) {
    return features.autoBuyItem != nullptr;
}
bool isAtTheWheel(const AutoFeatures& features) {
    return features.autoLuckyWheel && features.client.map->mapId == AutoFeatures::luckyWheelMap;
}

constexpr BegunJob begunJobs[] = {
    {isRaising, isRaising, &AutoFeatures::stopStatRaise, "Đã dừng tự động tăng chỉ số"},
    {isRerolling, isRerolling, &AutoFeatures::stopReroll, "Đã dừng mở nội tại"},
    {isBuying, isBuying, &AutoFeatures::stopBuying, "Đã dừng mua tự động"},
    {[](const AutoFeatures& features) { return features.autoCrystallise; },
     [](const AutoFeatures& features) { return features.autoCrystallise && features.canCrystallise(); },
     &AutoFeatures::stopCrystallising, "Đã tắt Auto Pha Lê"},
    {[](const AutoFeatures& features) { return features.autoLuckyWheel; }, isAtTheWheel,
     &AutoFeatures::stopLuckyWheel, "Đã tắt Auto VQMM"},
};

void endJobs(ClientInstance& client, bool (*BegunJob::*isMeant)(const AutoFeatures& features)) {
    AutoFeatures& features = *client.autoFeatures;
    for (const BegunJob& job : begunJobs) {
        if (!(job.*isMeant)(features)) continue;
        (features.*job.end)();
        client.noticeMain->addChatHint(job.ended);
    }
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
    for (const BegunJob& job : begunJobs) (features.*job.end)();
    features.autoItems.clear();
    features.toldNoBeans = false;
    client.massKill->switchOffGoBack();
    client.modHud->bossNotices.clear();  // the other one may play on another server
    if (client.xmapHooks->travelling) client.travel->stopTravel();
}

void AutomationLoop::endSpending() {
    endJobs(client, &BegunJob::isOn);
}

void AutomationLoop::onServerRefusal() {
    const bool isInWorld = client.modSettings->addOnButtonsEnabled;  // else it was the login that is refused
    if (!isInWorld || client.autoFeatures->tryFewerPoints()) return;
    endJobs(client, &BegunJob::isAsking);
    client.autoFeatures->giveUpRefusedItem();
    client.massKill->onServerRefusal();
    client.travel->onServerRefusal();
}
