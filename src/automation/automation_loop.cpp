/*
 * Runs one pass over a fixed table of steps. A row that is wanted, whose pause has passed and
 * whose asker has no answer outstanding is carried out, and its stamp is renewed afterwards. The
 * order of the rows matters, since a row works with what those above it have just changed: the
 * star count is refreshed before the crystallise step reads it, and the go-back check may start
 * the job that the row below it advances. The two longer steps, checkGoBack and
 * refreshCrystalliseStars, are members here and are reached through the table as well.
 */
#include "automation/automation_loop.h"

#include <algorithm>

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/bag_item_helper.h"
#include "automation/map_graph.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "automation/travel_controller.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/notice_controller.h"

namespace {

/// A step of the automation: when it is wanted, the stamp that paces it and the least ms between two runs.
/// Without a stamp it runs every time.
struct AutomationRow {
    bool (*isOn)(ClientInstance& client);
    // A pointer to a member, not to a value: the table is one constant, while the time is read
    // from the loop that walks it, so two clients never share a stamp.
    std::int64_t AutomationLoop::*stamp;
    int pauseMs;
    void (*run)(ClientInstance& client);
    Asker asker = Asker::player;  ///< what asks in its own name waits for the answer
};

// Makes a plain function out of a flag, because the table holds function pointers and these cannot
// carry a captured flag.
template <bool AutoFeatures::*flag>
bool isFeatureOn(ClientInstance& client) {
    return (*client.autoFeatures).*flag;
}

template <void (AutoFeatures::*step)()>
void runFeature(ClientInstance& client) {
    ((*client.autoFeatures).*step)();
}

bool isAlways(ClientInstance&) {
    return true;
}

using Features = AutoFeatures;
using Loop = AutomationLoop;

// Rows are tried from top to bottom in each pass. With both bean rows on, the first renews the
// shared stamp after about 1000 ms, so the 3000 ms of the second are not reached.
constexpr AutomationRow automationRows[] = {
    {isAlways, nullptr, 0, [](ClientInstance& client) { client.addOnButtons->routeModButtonTouch(); }},
    {[](ClientInstance& client) { return client.isPrimary() && client.modHud->showDiscipleInfo; },
     &Loop::lastPetInfoTime, 501, [](ClientInstance& client) { client.requests->requestPetInfo(); }},
    // These speak with the server by its menus. The re-roll never rests: it comes last.
    {isAlways, nullptr, 0, [](ClientInstance& client) { client.automationLoop->refreshCrystalliseStars(); }},
    {isAlways, &Loop::lastStarTime, 0, runFeature<&Features::crystalliseStep>, Asker::stars},
    {isFeatureOn<&Features::autoLuckyWheel>, &Loop::lastLuckyWheelTime, 1001,
     runFeature<&Features::luckyWheelStep>, Asker::wheel},
    {[](ClientInstance& client) { return client.autoFeatures->intrinsicTargetPercent != -1; },
     &Loop::lastIntrinsicStepTime, 501, runFeature<&Features::intrinsicStep>, Asker::reroll},
    {[](ClientInstance& client) { return client.autoFeatures->autoBuyItem != nullptr; },
     &Loop::lastAutoBuyTime, 201, runFeature<&Features::autoBuyStep>, Asker::purchase},
    {[](ClientInstance& client) { return client.autoFeatures->isRaising(); }, &Loop::lastStatRaiseTime, 1000,
     runFeature<&Features::statRaiseStep>, Asker::raise},
    {[](ClientInstance& client) { return client.massKill->goBackEnabled; }, &Loop::lastGoBackCheckTime, 3001,
     [](ClientInstance& client) { client.automationLoop->checkGoBack(); }},
    {isAlways, nullptr, 0, [](ClientInstance& client) { client.massKill->goBackStep(); }, Asker::wayBack},
    // The two share a stamp, so the pet gets its beans only while the player's own rule is off.
    {isFeatureOn<&Features::autoBean>, &Loop::lastBeanCheckTime, 1000, runFeature<&Features::beanStep>},
    {isFeatureOn<&Features::petBean>, &Loop::lastBeanCheckTime, 3000, runFeature<&Features::petBeanStep>},
    {isFeatureOn<&Features::autoChat>, &Loop::lastAutoChatTime, 4000, runFeature<&Features::autoChatStep>},
    {isFeatureOn<&Features::autoWorldChat>, &Loop::lastWorldChatTime, 30000,
     runFeature<&Features::worldChatStep>},
    {[](ClientInstance& client) { return !client.map->isCurrentMapListed(); }, &Loop::lastAutoItemTime, 1000,
     [](ClientInstance& client) {
         // Both actions hang on one stamp and one condition: on a listed map neither the item step
         // nor the zone refresh runs.
         client.autoFeatures->autoItemStep();
         if (client.autoFeatures->zoneRefresh) client.requests->requestZoneList();
     }},
    {isFeatureOn<&Features::autoRevive>, &Loop::lastReviveTime, 1000, runFeature<&Features::reviveStep>,
     Asker::revival},
    {isFeatureOn<&Features::bossFocus>, &Loop::lastBossFocusTime, 500,
     [](ClientInstance& client) { client.autoFeatures->focusBoss(false); }},
    {isFeatureOn<&Features::autoAttack>, nullptr, 0, runFeature<&Features::autoAttackStep>},
    {isAlways, nullptr, 0, [](ClientInstance& client) { client.modHud->scrollTicker(); }},
};

}  // namespace

void AutomationLoop::runAutomation() {
    endRefused();
    for (const AutomationRow& row : automationRows) {
        // The comparison is strict: with a pause of 501, a step stamped at 10000 is skipped at
        // 10500 and runs at 10501. The null test must come before the stamp is read.
        if (!row.isOn(client) || (row.stamp && client.now() - this->*row.stamp < row.pauseMs)) continue;
        // A row held back here keeps its old stamp, so it is due in the first pass after the wait,
        // provided its pause has passed.
        if (row.asker != Asker::player && client.awaited->isWaiting(row.asker)) continue;
        client.awaited->askFor(row.asker,
                               [&] { client.guard("ERR automation: ", [&] { row.run(client); }); });
        // Stamped after the run, so the pause counts from the end of the step.
        if (row.stamp) this->*row.stamp = client.now();
    }
}

/// The player is brought back after a death, and from another map or zone.
void AutomationLoop::checkGoBack() {
    MassKillSettings& settings = *client.massKill;
    // A trip already under way must not be stopped and begun again by the stopTravel below.
    if (settings.goBackRunning) return;
    // -1 stands for no demand. With map 5 and zone -1 remembered, any zone of map 5 will do and
    // map 7 counts as elsewhere; with both at -1 only a death leads on.
    const bool isElsewhere = (settings.goBackMapId != -1 && settings.goBackMapId != client.map->mapId) ||
                             (settings.goBackZoneId != -1 && settings.goBackZoneId != client.map->zoneId);
    if (!isElsewhere && !client.mapGraph->isDead()) return;
    client.travel->stopTravel();
    if (!client.mapGraph->isDead()) client.noticeMain->addChatHint("Goback Tọa Độ đang bật, quay về chỗ cũ");
    settings.startGoBack();
}

void AutomationLoop::refreshCrystalliseStars() {
    AutoFeatures& features = *client.autoFeatures;
    // Who closes the panel has had enough, though the answer under way fills its list once more.
    const bool isCombining = client.panel->isShown && client.panel->kind == PanelKind::combine;
    if (!isCombining) features.chooseForStars(nullptr);
    // Set before the early return, so that -1 is left whenever the count is unknown;
    // hasStarsWanted can't hold for -1.
    features.crystalliseStars = -1;
    const ItemPtr& item = features.crystalliseItem;
    // The very same object must still lie at its index. Once the bag holds another object there,
    // the stars of the old one say nothing.
    if (!features.autoCrystallise || !item || client.bagItems->bagItemAt(item->index) != item) return;
    const auto stars = std::ranges::find_if(item->options, [](const ItemOption& option) {
        return option.optionTemplate && option.optionTemplate->id == itemOption::starSlots;
    });
    // A thing without the star option has 0 stars, which is a known count, unlike -1.
    features.crystalliseStars = stars == item->options.end() ? 0 : stars->value;
}
