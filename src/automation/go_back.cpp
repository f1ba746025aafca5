/*
 * Brings the player back to the remembered map, zone and spot, one phase at a time. startGoBack
 * arms the job; goBackStep waits for resumeAt, runs the current phase and adds the ms it returns.
 * The way leads from start through harvest, collect and pickUp in turn, travel, onTheWay and zone
 * to arrive, then idle. goBackRunning keeps the regular check from starting a second trip, while
 * the phase tells whether a job exists; the two don't end at the same moment.
 */
#include "automation/mass_kill_settings.h"

#include "automation/map_graph.h"
#include "automation/mod_helper.h"
#include "automation/mod_switches.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/among.h"
#include "base/frame_tasks.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "requests/request_sender.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "ui/mod_actions.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/people/bean_tree.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int homeTripMs = 5000;  ///< a dead player is back home by then

}  // namespace

void MassKillSettings::startGoBack() {
    // The phase is asked, not goBackRunning, which is already false while arrive is still to come.
    if (goBackJob.phase != Phase::idle) return;
    goBackRunning = true;
    goBackJob.resumeAt = client.now() + goOn(Phase::start, 1000);
}

void MassKillSettings::goBackStep() {
    if (goBackJob.phase == Phase::idle || client.now() < goBackJob.resumeAt) return;
    if (!goBackEnabled) return endGoBack();
    goBackJob.resumeAt = client.now() + runGoBackPhase();
}

void MassKillSettings::endGoBack() {
    // Must come before the job is reset, because isTravellingBack reads the phase and the target
    // from it.
    if (isTravellingBack()) client.travel->stopTravel();
    goBackRunning = false;
    goBackJob = {};
}

void MassKillSettings::switchOffGoBack() {
    endGoBack();
    goBackEnabled = false;
    goBackMapId = goBackZoneId = -1;
}

void MassKillSettings::onNoWay() {
    // Only the job's own trip counts; a failed trip to another map leaves going back switched on.
    if (goBackJob.phase != Phase::onTheWay || client.travel->targetMapId != goBackJob.targetMapId) return;
    switchOffGoBack();
    reportSwitch(client, modAction::goBack);
}

bool MassKillSettings::restAfterRefusal() {
    constexpr int restMs = 15000;
    // The phase stays at zone, so the same change is asked for again after 15 s in place of the
    // usual 1 s.
    if (goBackJob.phase == Phase::zone) goBackJob.resumeAt = client.now() + restMs;
    return true;
}

/// The player may have set out for somewhere else meanwhile.
bool MassKillSettings::isTravellingBack() const {
    return goBackJob.phase == Phase::onTheWay && client.xmapHooks->travelling &&
           client.travel->targetMapId == goBackJob.targetMapId;
}

// Sets the next phase and hands the pause through, so that a phase can end in a single return.
int MassKillSettings::goOn(Phase next, int pauseMs) {
    goBackJob.phase = next;
    return pauseMs;
}

int MassKillSettings::runGoBackPhase() {
    switch (goBackJob.phase) {
        case Phase::idle: break;
        case Phase::start:
            if (!client.mapGraph->isDead()) return goOn(Phase::harvest, 0);
            client.modHelper->goHomeFromDeath();
            return goOn(Phase::harvest, homeTripMs);
        case Phase::harvest: return harvestAtHome();
        case Phase::pressFire: pressFire(); return goOn(Phase::collect, 1000);
        case Phase::collect:
        case Phase::pickUp: return collectNext();
        case Phase::travel:
            // Kept as a copy, so that this trip is still known as the job's own if goBackMapId
            // changes on the way.
            goBackJob.targetMapId = goBackMapId;
            client.travel->travelTo(goBackMapId);
            return goOn(Phase::onTheWay, 0);
        case Phase::onTheWay: return waitOnTheWay();
        case Phase::zone: return askForZone();
        case Phase::arrive:
            client.modHelper->moveSelfTo(goBackX, goBackY);
            // Fighting is switched on here whether or not it was on before the trip.
            client.players->autoFight.on = true;
            return goOn(Phase::idle, 0);
    }
    return 0;
}

/// Between two steps, so that the next one offers the key to a dialog first.
void MassKillSettings::pressFire() {
    // The client's pointer is only compared with those in the list until a match is found, so one
    // that has left the list by then gets no key.
    client.app.tasks->startRoutine([&app = client.app, pressing = &client] {
        app.instances->forEach([pressing](ClientInstance& one) {
            if (&one != pressing) return;
            one.controls->onKeyPressed(gameKey::fire);
            one.controls->onKeyReleased(gameKey::fire);
        });
        return CoroutineRunner::Progress::finished;
    });
}

/// At home the beans are ripe, and something may lie about.
int MassKillSettings::harvestAtHome() {
    constexpr int harvest = 1;
    if (!client.map->isHome()) return goOn(Phase::travel, 0);
    const std::vector<ItemMapPtr>& lying = client.scene->mapItems;
    // Copied backwards, so that back() is the item lying first: A, B, C become C, B, A and A is
    // fetched first, at the cheap end of the vector.
    goBackJob.items.assign(lying.rbegin(), lying.rend());
    std::erase_if(goBackJob.items,
                  [&](const ItemMapPtr& item) { return client.players->isThrownAway(*item); });
    const auto tree = client.scene->beanTree;
    const bool isOwnHome = client.map->mapId == mapNumber::homeOf(client.players->getMyCharacter()->race);
    // Without a bean to pick, on a tree being upgraded or in the home of another race, the harvest
    // and its key press are left out.
    if (!tree || tree->upgrading || tree->beanCount < 1 || !isOwnHome) return goOn(Phase::collect, 0);
    client.requests->npcButtonAction(harvest);
    return goOn(Phase::pressFire, 500);
}

int MassKillSettings::collectNext() {
    constexpr int pauseMs = 1000;
    std::vector<ItemMapPtr>& items = goBackJob.items;
    // An item takes two phases: collect moves the player to it, and pickUp asks for it a second
    // later. The list can't be empty here, since collect goes on to pickUp only with an item at
    // the back.
    if (goBackJob.phase == Phase::pickUp) {
        client.requests->pickItem(items.back()->itemId);
        items.pop_back();
        return goOn(Phase::collect, pauseMs);
    }
    // The list dates from harvest, so items that have gone since are dropped from the back until
    // one still lies there.
    const std::vector<ItemMapPtr>& lying = client.scene->mapItems;
    while (!items.empty() && !isAmong(lying, items.back())) items.pop_back();
    if (items.empty()) return goOn(Phase::travel, 0);
    client.players->getMyCharacter()->x = items.back()->x;
    client.players->reportMove();
    return goOn(Phase::pickUp, pauseMs);
}

int MassKillSettings::waitOnTheWay() {
    // Asked before the death, so a player who dies on the wanted map is dealt with in the zone
    // phase.
    if (client.map->mapId == goBackMapId) return goOn(Phase::zone, 1000);
    if (client.mapGraph->isDead()) {
        client.modHelper->goHomeFromDeath();
        // The phase stays onTheWay; after 5 s the map and the trip are looked at again.
        return homeTripMs;
    }
    if (client.xmapHooks->travelling) return 200;
    goBackRunning = false;  // it has ended somewhere else: the next check begins anew
    return goOn(Phase::idle, 0);
}

int MassKillSettings::askForZone() {
    if (client.map->mapId != goBackMapId) {  // died here and went home: the next run comes back
        goBackRunning = false;
        return goOn(Phase::idle, 0);
    }
    if (goBackZoneId == -1 || goBackZoneId == client.map->zoneId) {
        // Cleared one phase early; until arrive has run, startGoBack still declines because the
        // phase is not idle.
        goBackRunning = false;
        return goOn(Phase::arrive, 1000);
    }
    if (client.mapGraph->isDead()) {
        client.modHelper->goHomeFromDeath();
        return homeTripMs;
    }
    // The phase is kept, so the change is asked for again until the zone is the wanted one.
    client.requests->changeZone(goBackZoneId);
    return 1000;
}
