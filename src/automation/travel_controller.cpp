/*
 * Takes the character map by map to a target. travelTo only records the wish; tick does the work:
 * it asks for the links, has PathFinder compute the path, and compares the current map with the
 * stage it stands on to hop, advance or compute anew. Flags put off the settling pause and the
 * recomputation to later ticks, and waits keep hops apart. A travel ends in stopTravel, and by
 * giveUp also with word to massKill.
 */
#include "automation/travel_controller.h"

#include <algorithm>
#include <utility>

#include "automation/auto_features.h"
#include "automation/bag_item_helper.h"
#include "automation/map_graph.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_helper.h"
#include "automation/travel_hooks.h"
#include "base/mod_config.h"
#include "base/text.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr const char* noWayText = "Không thể tìm thấy đường đi";
// The pause after an attempt to leave a map; the settling pause follows on top, so attempts are at
// least 600 ms apart.
constexpr int hopMs = 500;
constexpr int settleMs = 100;

/// The entry of an NPC's menu that leads to these maps, wherever it stands.
struct CaptionRule {
    const char* word;
    // Both ends are included.
    int firstMap, lastMap;
};
// The plant row must stay last, as chooseByCaption takes the last row for its item.
constexpr CaptionRule captionRules[] = {
    {"võ thuật", 129, 129},
    {"tương lai", 92, 103},
    {worldNames::reefPlanet, 131, 133},
    {"thực vật", 161, 164},
};
constexpr int plantMapItem = 992;  ///< also leads to the last of these

// Both must fit: map 95 lies in 92 to 103 and needs "tương lai" in the caption, while map 130 fits
// no rule at all.
bool leadsTo(const CaptionRule& rule, const std::string& caption, int mapId) {
    return mapId >= rule.firstMap && mapId <= rule.lastMap &&
           lowerCase(caption).find(lowerCase(rule.word)) != std::string::npos;
}

}  // namespace

// An id outside the list gets the name of the current map.
std::string TravelController::mapName(int id) const {
    const bool isKnown = id >= 0 && id < std::ssize(mapNames);
    return isKnown ? mapNames[static_cast<std::size_t>(id)] : client.map->mapName;
}

void TravelController::travelTo(int mapId) {
    if (mapId < 0) return client.noticeMain->answer(noWayText);
    // Only a running travel has an old route to drop; the same target again keeps its route. A
    // negative id has returned before and leaves a running travel as it is.
    if (client.xmapHooks->travelling && mapId != targetMapId) recomputePending = true;
    targetMapId = mapId;
    client.players->stopFighting();
    client.xmapHooks->travelling = true;
    sweeps = 0;
    forgetTrouble();
}

// Called whenever the map changes or a new travel begins, so that troubles on different maps don't
// add up. The sweeps are left out on purpose: sweeping changes maps itself and would never reach
// its limit.
void TravelController::forgetTrouble() {
    tries = refusals = 0;
}

void TravelController::stopTravel() {
    client.xmapHooks->travelling = false;
    recomputePending = false;
    // Links and path go together, so the next travel asks for fresh links before it searches.
    client.mapGraph->links.reset();
    path.clear();
    if (client.panel->isShown) client.panel->back();
}

void TravelController::giveUp() {
    stopTravel();
    client.massKill->onNoWay();
}

// The first refusal on a map is let pass, the second ends the travel. The result is true both
// times.
bool TravelController::takeRefusal() {
    if (++refusals < 2) return true;
    client.noticeMain->addChatHint(noWayText);
    giveUp();
    return true;
}

/// The way may still open, but not for ever. A door's sign comes a second after the map, and nobody enters
/// before; over a slow line the first answer may take long, too. So the patience begins with the fourth try.
bool TravelController::triesAgain() {
    constexpr int patienceMs = 10000;
    const std::int64_t now = client.awakeMs();
    // Tries made while the character can't act don't count, so the patience starts over.
    if (!client.players->getMyCharacter()->canAct()) tries = 0;
    // Up to the fourth try the clock is set to now, so the check below can't fail; from the fifth
    // on it measures the time since the fourth.
    if (++tries <= 4) missedSince = now;
    if (now - missedSince < patienceMs) return true;
    client.noticeMain->addChatHint(noWayText);
    giveUp();
    return false;
}

void TravelController::tick() {
    MapGraph& graph = *client.mapGraph;
    // Nothing moves while a pause runs, the links are being fetched or an answer to the travel is
    // due.
    if (isWaiting() || graph.refreshPending || client.awaited->isWaiting(Asker::travel)) return;
    // Stands before the recomputation: after a death both flags are set, and the pause must come
    // first. The exchange clears the flag, so each is served once.
    if (std::exchange(settlePending, false)) return startWait(settleMs);
    // With the links gone, the next tick's findRoute asks for new ones.
    if (std::exchange(recomputePending, false)) {
        graph.links.reset();
        path.clear();
        return;
    }
    if (path.empty() && !findRoute()) return;

    const int here = client.map->mapId;
    const auto stage = static_cast<std::size_t>(pathIndex);
    // A dead character has not arrived, even on the target map; it falls to the next branch and
    // goes home first.
    if (here == path.back() && !graph.isDead()) {
        client.noticeMain->addChatHint("|4|Đã đến nơi");
        stopTravel();
    } else if (here == path[stage]) {
        // May end the travel and clear the path, so nothing after it may use the path.
        leaveStage();
        startWait(hopMs);
    } else if (stage + 1 < path.size() && here == path[stage + 1]) {
        ++pathIndex;
        forgetTrouble();
    } else {
        // Neither on this stage nor on the next: something else moved the character, so the route
        // must start from here.
        recomputePending = true;
        forgetTrouble();
    }
}

// True when a path is ready for the same tick. False either while links are still to come, which
// later ticks try again, or when there is no route and the travel has ended.
bool TravelController::findRoute() {
    const MapGraph& graph = *client.mapGraph;
    if (!graph.links) {
        client.mapGraph->refreshPending = true;
        return false;
    }
    path = PathFinder(graph).findPath(client.map->mapId, targetMapId);
    pathIndex = 0;
    if (!path.empty()) return true;
    client.noticeMain->addChatHint(noWayText);
    giveUp();
    return false;
}

void TravelController::leaveStage() {
    if (client.mapGraph->isDead()) {
        client.modHelper->goHomeFromDeath();
        // Going home leads off the route, so the old path is of no use.
        recomputePending = settlePending = true;
        forgetTrouble();
    } else if (!client.players->isLeaving() && triesAgain()) {
        // The next stage exists here: tick sends a living character on the last map to the arrival
        // branch instead. While it is already leaving, triesAgain isn't called and no try is
        // counted.
        settlePending = true;
        hopTo(path[static_cast<std::size_t>(pathIndex) + 1]);
    }
}

// The pause ends itself: the first call after its time clears the flag.
bool TravelController::isWaiting() {
    if (waiting && client.now() - waitStart >= waitLength) waiting = false;
    return waiting;
}

void TravelController::startWait(int ms) {
    waiting = true;
    waitStart = client.now();
    waitLength = ms;
}

void TravelController::hopTo(int mapId) {
    // Kept for chooseByCaption, which matches menu entries against the map wanted.
    hopTargetMapId = mapId;
    if (const std::vector<MapNext>* links = client.mapGraph->linksFrom(client.map->mapId)) {
        const auto link = std::ranges::find(*links, mapId, &MapNext::mapId);
        if (link != links->end()) return takeLink(MapNext(*link));  // a hop may end the travel and its links
    }
    client.noticeMain->addChatHint("Lỗi tại dữ liệu");
}

void TravelController::takeLink(const MapNext& link) {
    switch (link.type) {
        case MapNextType::autoWaypoint: return walkThroughExit(link);
        case MapNextType::npcMenu: return askNpcMenu(link);
        case MapNextType::npcPanel: return askNpcPanel(link);
        case MapNextType::position: return reportPositionLink();
        case MapNextType::capsule: return takeCapsule(link);
    }
}

void TravelController::walkThroughExit(const MapNext& link) {
    const MapWaypointPtr exit = client.mapGraph->findWaypointTo(link.mapId);
    // No exit known yet: nothing is sent, but the attempt has counted, and tick comes back until
    // the patience ends.
    if (!exit) return;
    const int x = client.mapGraph->standXFor(*exit);
    // The character must stand at the exit before the door request, which acts on its position.
    client.modHelper->moveSelfTo(x, exit->floorAt(x));
    client.modHelper->enterDoorHere();
}

void TravelController::askNpcMenu(const MapNext& link) {
    const int npc = link.info.at(0);
    // Without the NPC on this map there is nobody to ask, so the search for it takes the place of
    // this hop.
    if (!client.scene->findNpcByTemplate(npc)) return sweepForNpc();
    client.modHelper->walkToNpc(npc);
    client.requests->openNpcMenu(npc);
    if (chooseByCaption(npc)) return;
    // The first number in info is the NPC, the others are entries of menus one inside the other,
    // confirmed in that order.
    for (std::size_t i = 1; i < link.info.size(); ++i) client.requests->confirmNpcMenu(npc, link.info[i]);
}

/// The menu on the screen is the answer to an earlier attempt. False when none of its entries decides.
bool TravelController::chooseByCaption(int npc) {
    if (!client.autoFeatures->isServerMenuOpen(npc)) return false;
    const std::vector<CommandPtr>& entries = client.menu->commands;
    const auto entry = std::ranges::find_if(entries, [this](const CommandPtr& candidate) {
        return std::ranges::any_of(captionRules, [&](const CaptionRule& rule) {
            return leadsTo(rule, candidate->caption, hopTargetMapId);
        });
    });
    if (entry != entries.end()) {
        // The answer is the position in the list as shown, so it stays right when the server adds
        // or moves entries.
        client.requests->confirmNpcMenu(npc, static_cast<int>(entry - entries.begin()));
        return true;
    }
    const CaptionRule& plants = std::end(captionRules)[-1];
    if (hopTargetMapId < plants.firstMap || hopTargetMapId > plants.lastMap) return false;
    // Maps 161 to 164 without a fitting entry are reached with the item. True even without one in
    // the bag, so that askNpcMenu doesn't confirm its fixed entries in a menu that lacks the right
    // one.
    if (client.bagItems->bagIndexOfItem(plantMapItem) != -1) client.bagItems->useItemById(plantMapItem);
    return true;
}

// Info holds the NPC, the menu entry that opens the list, and the place in that list; the requests
// must go out in this order.
void TravelController::askNpcPanel(const MapNext& link) {
    const int npc = link.info.at(0);
    client.modHelper->walkToNpc(npc);
    client.requests->openNpcMenu(npc);
    client.requests->confirmNpcMenu(npc, link.info.at(1));
    client.requests->requestMapTransport(link.info.at(2));
}

// No movement is made for such a link, so the travel ends instead of trying it again.
void TravelController::reportPositionLink() {
    client.dialogs->showOkDialog("Đây là lỗi, vui lòng báo cáo lại với ADMIN");
    client.topHint->clearTopHint();
    giveUp();
}

void TravelController::takeCapsule(const MapNext& link) {
    // Before the request, while the current map is still the one being left.
    rememberPreviousMap();
    client.requests->requestMapTransport(link.info.at(0));
}

/// One NPC stands now on this, now on that of three neighbouring maps.
void TravelController::sweepForNpc() {
    constexpr int left = 27, middle = 28, right = 29, mostSweeps = 30;
    if (++sweeps > mostSweeps) {
        client.noticeMain->addChatHint(noWayText);
        return giveUp();
    }
    const int here = client.map->mapId;
    if (here == left || here == right) {
        // Remembers the end just left, so that the middle map leads on to the other: 27, 28, 29,
        // 28, 27.
        sweepSide = here == left ? 0 : 1;
        hopTo(middle);
    } else {
        hopTo(sweepSide == 0 ? right : left);
    }
    settlePending = true;
}

void TravelController::rememberPreviousMap() {
    client.xmapHooks->previousMapId = client.map->mapId;
}

void TravelController::useNormalCapsule() {
    useCapsule(ModConfig::normalCapsuleId);
}

void TravelController::useSpecialCapsule() {
    useCapsule(ModConfig::specialCapsuleId);
}

void TravelController::useCapsule(int templateId) {
    // The flag above is cleared first, so it is already down when the item takes effect.
    client.xmapHooks->capsuleListToPlayer = false;
    client.bagItems->useItemById(templateId);
}
