/*
 * Ends what runs by itself when the character changes, when it is told to, or when a request is
 * refused. Each such activity is a row in one of two tables, with functions to ask whether it is
 * on and to end it. The AutomationLoop methods walk through these rows and differ in which they
 * pick and whether the player is told. A new activity needs a row here, or none of these endings
 * reaches it.
 */
#include <optional>

#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "automation/mod_switches.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "host/client_instance.h"
#include "requests/awaited.h"
#include "screens/lucky_wheel_screen.h"
#include "world/people/notice_controller.h"

namespace {

/// What runs by itself for the character that it was begun for.
struct Job {
    // Plain function pointers, so the lambdas in the tables must not capture anything; they get
    // the client passed in instead.
    bool (*isOn)(const ClientInstance& client);
    void (*end)(ClientInstance& client);
    // Null ends the job without a word.
    const char* ended = nullptr;  ///< what the player is told
    Asker asker = Asker::player;  ///< in whose name it asks; the player's: a refusal doesn't end it
    // Null means that a refusal always ends the job; otherwise true keeps it running.
    bool (*goesOn)(ClientInstance& client) = nullptr;  ///< what it does about a refusal
};

/// They spend money or strength until they are done.
constexpr Job spendingJobs[] = {
    {.isOn = [](const ClientInstance& client) { return client.autoFeatures->isRaising(); },
     .end = [](ClientInstance& client) { client.autoFeatures->stopStatRaise(); },
     .ended = "Đã dừng tự động tăng chỉ số"},
    {.isOn = [](const ClientInstance& client) { return client.autoFeatures->intrinsicTargetPercent != -1; },
     .end = [](ClientInstance& client) { client.autoFeatures->stopReroll(); },
     .ended = "Đã dừng mở nội tại",
     .asker = Asker::reroll},
    {.isOn = [](const ClientInstance& client) { return client.autoFeatures->autoBuyItem != nullptr; },
     .end = [](ClientInstance& client) { client.autoFeatures->stopBuying(); },
     .ended = "Đã dừng mua tự động",
     .asker = Asker::purchase},
    {.isOn = [](const ClientInstance& client) { return client.autoFeatures->autoCrystallise; },
     .end = [](ClientInstance& client) { client.autoFeatures->stopCrystallising(); },
     .ended = "Đã tắt Auto Pha Lê",
     .asker = Asker::stars},
    {.isOn = [](const ClientInstance& client) { return client.autoFeatures->autoLuckyWheel; },
     .end = [](ClientInstance& client) { client.autoFeatures->stopLuckyWheel(); },
     .ended = "Đã tắt Auto VQMM",
     .asker = Asker::wheel},
    {.isOn = [](const ClientInstance& client) { return client.luckyWheelScreen->autoSpin.running; },
     .end = [](ClientInstance& client) { client.luckyWheelScreen->stopAutoSpin(); },
     .ended = "Đã dừng quay tự động"},
};

// endSpending leaves these alone. The rows without a text end silently.
constexpr Job otherJobs[] = {
    {.isOn = [](const ClientInstance& client) { return client.autoFeatures->autoRevive; },
     .end = [](ClientInstance& client) { client.autoFeatures->autoRevive = false; },
     .ended = "Tự động hồi sinh [Tắt]",
     .asker = Asker::revival},
    {.isOn = [](const ClientInstance& client) { return !client.autoFeatures->autoItems.empty(); },
     .end = [](ClientInstance& client) { client.autoFeatures->stopUsingItems(); },
     .asker = Asker::things,
     .goesOn = [](ClientInstance& client) { return client.autoFeatures->giveUpItem(); }},
    {.isOn = [](const ClientInstance& client) { return client.autoFeatures->bossLocate; },
     .end = [](ClientInstance& client) { client.modHud->forgetBosses(); }},
    {.isOn = [](const ClientInstance& client) { return client.massKill->goBackEnabled; },
     .end = [](ClientInstance& client) { client.massKill->switchOffGoBack(); },
     .asker = Asker::wayBack,
     .goesOn = [](ClientInstance& client) { return client.massKill->restAfterRefusal(); }},
    {.isOn = [](const ClientInstance& client) { return client.xmapHooks->travelling; },
     .end = [](ClientInstance& client) { client.travel->stopTravel(); },
     .asker = Asker::travel,
     .goesOn = [](ClientInstance& client) { return client.travel->takeRefusal(); }},
};

// Visits the spending jobs first, then the others, each in the order of its table.
template <class Act>
void forEachJob(Act act) {
    for (const Job& job : spendingJobs) act(job);
    for (const Job& job : otherJobs) act(job);
}

void endAndTell(ClientInstance& client, const Job& job) {
    // Without this test the player would be told of the end of something that wasn't running.
    if (!job.isOn(client)) return;
    job.end(client);
    if (job.ended) client.noticeMain->addChatHint(job.ended);
}

}  // namespace

void AutomationLoop::onOwnCharacter(int characterId, const std::string& name) {
    // Compared before the new values are stored. Id and name must both match, so a character of
    // the same name with another id counts as another.
    const bool isAnother = ownName != name || ownId != characterId;
    ownId = characterId;
    ownName = name;
    if (isAnother) endAll();
}

// Calls each end function without asking isOn, so these must bear being called for a job that is
// off. Nothing is told. Switches are cleared only if they last as long as the character.
void AutomationLoop::endAll() {
    forEachJob([this](const Job& job) { job.end(client); });
    for (const ModSwitch& row : allModSwitches())
        if (row.lasts == Lasts::character) row.flag(client) = false;
}

// Tells of each job that was really running, so several hints may come from one call.
void AutomationLoop::endSpending() {
    for (const Job& job : spendingJobs) endAndTell(client, job);
}

// Ends every running job of that asker and doesn't consult goesOn. Rows that name no asker belong
// to Asker::player.
void AutomationLoop::end(Asker who) {
    forEachJob([&](const Job& job) {
        if (job.asker == who) endAndTell(client, job);
    });
}

void AutomationLoop::endRefused() {
    // Asks until no refusal is left, so several that came together are all dealt with in one call.
    while (const std::optional<Asker> refused = client.awaited->takeRefused())
        forEachJob([&](const Job& job) {
            // goesOn has effects of its own, so it is called only for a job that is on. A refused
            // journey goes on if takeRefusal returns true; a refused reroll has no goesOn and ends
            // with its hint.
            if (job.asker == *refused && job.isOn(client) && !(job.goesOn && job.goesOn(client)))
                endAndTell(client, job);
        });
}
