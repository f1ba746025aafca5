#include "messages/map_entry.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string>
#include <utility>

#include "automation/xmap_hooks.h"
#include "base/byte_reader.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/math_util.h"
#include "base/read_list.h"
#include "gfx/draw_surface.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/map_content.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "panels/task_hint.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/front/create_char_screen.h"
#include "screens/world/world_screen.h"
#include "session/map_change.h"
#include "session/waiting.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/notice_controller.h"
#include "ui/top_hint.h"
#include "world/data/game_data.h"
#include "world/data/shared_records.h"
#include "world/map/aircraft_animation.h"
#include "world/map/backdrop.h"
#include "world/map/map_background.h"
#include "world/map/sky_events.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int countdownKind10 = 10;

void dropTargets(ClientInstance& client) {
    Character& player = *client.players->getMyCharacter();
    player.statusTicks = 0;
    player.status = CharStatus::Fall;
    player.moveStep = nullptr;
    player.focusMonster = nullptr;
    player.focusChar = nullptr;
    player.focusNpc = nullptr;
    player.focusItem = nullptr;
}

void resetScreens(ClientInstance& client) {
    WorldScreen& world = *client.world;
    world.autoFireTicks = 0;
    world.autoFight.fled = false;
    client.scene->camera.frozen =
        false;  // who looked at his cards or at the wheel has arrived like everybody else
    client.createCharScreen->made = false;
    client.noticeMain->enabled = client.noticeSecond->enabled = false;
    client.panel->hide();
    client.sound->stopMusic();
    if (!world.worldShownOnce && !client.createCharScreen->enteredFromCreation)
        client.gameData->reloadPartData();
}

/// Who stands at the bottom edge has come from below and rises into the map.
void riseFromBelow(ClientInstance& client) {
    constexpr int widestShift = 80;
    Character& player = *client.players->getMyCharacter();
    if (player.y < client.map->mapHeightPx - mapBottomEdge) return;
    player.risingUp = true;
    player.x += std::abs(client.math->randomRange(0, widestShift));
    client.players->reportMove();
}

void arrive(ClientInstance& client, int arrivalKind) {
    constexpr int skyRow = 10;
    Character& player = *client.players->getMyCharacter();
    player.inTransport = player.vanished = false;  // however he left while the map's tiles were awaited
    if (arrivalKind == arrival::endsShield) return player.endVanish();
    if (arrivalKind == arrival::plain || player.y > skyRow) return;
    const int vehicle = arrivalKind == arrival::ownVehicle ? player.race : arrivalKind;
    client.aircraft->addAircraft(std::make_shared<AircraftAnimation>(
        client, player.x, player.y, player.headId, player.dir, AircraftTrip::arrival, true, vehicle));
    player.inTransport = true;
}

void showSummonAgain(ClientInstance& client) {
    if (!client.sky->darkSky) return;
    if (isSummonHere(client)) client.sky->showSummonAt(client.sky->summon.x, client.sky->summon.y);
    if (client.surface->zoom > 1) client.sky->startDarkSky();
}

void tellMapName(ClientInstance& client) {
    client.topHint->clearTopHint();
    client.topHint->show(client.map->mapName,
                         client.texts->text(textKey::zone) + " " + std::to_string(client.map->zoneId));
}

/// What every description of a map begins with.
struct MapHead {
    int mapId, regionId, tileSetId, bgKind, mapKind;
    std::string name;
    int zoneId;
};

MapHead readMapHead(ByteReader& in) {
    return {.mapId = in.readUnsignedByte(),
            .regionId = in.readByte(),
            .tileSetId = in.readByte(),
            .bgKind = in.readByte(),
            .mapKind = in.readByte(),
            .name = in.readUTF(),
            .zoneId = in.readByte()};
}

void leaveOldMap(ClientInstance& client) {
    constexpr std::int64_t patienceInWorldMs = 3000;
    client.waiting->startWatchdog();
    if (client.dialogs->isWorldShown()) client.waiting->watchdogTime = client.now() + patienceInWorldMs;
    client.players->mapLoading = true;
    client.mapChange->holdScreenUpdate = true;
    client.world->endMap();
    client.dialogs->closeDialog();
}

/// The map's tiles are there: reads the rest of its message and shows the map. A message that is not whole
/// leaves an empty map, which the player can walk out of.
void finishMapEntry(ClientInstance& client, ByteReader& in) {
    if (!client.guard("ERR map: ", [&] { readMapInfo(client, in); }))
        return client.xmapHooks->onMapLoadFailed();
    client.map->mapNoFightFlag = in.available() > 0 && in.readByte() != 0;
    Camera& camera = client.scene->camera;
    camera.x = camera.targetX;
    camera.y = camera.targetY;
}

void onMapEnter(ClientInstance& client, ByteReader& in) {
    const MapHead head = readMapHead(in);
    leaveOldMap(client);
    MapBackground& map = *client.map;
    if (map.mapId == head.mapId) client.controls->clearKeyHeld();  // refused at an exit, he stops before it
    map.mapId = head.mapId;
    map.regionId = head.regionId;
    map.tileSetId = head.tileSetId;
    map.bgKind = head.bgKind;
    map.mapKind = head.mapKind;
    map.mapName = head.name;
    map.zoneId = head.zoneId;
    client.mapChange->pendingMapMessage = nullptr;
    if (map.readMapFile(head.mapId)) return finishMapEntry(client, in);
    client.mapChange->pendingMapMessage = std::make_shared<ByteReader>(in);
    ++client.mapChange->tileRequests;
    client.requests->requestMapTemplate(head.mapId);
}

void onMapChangeStart(ClientInstance& client, ByteReader&) {
    client.players->autoPathActive = true;
    client.players->inputLocked = true;
    Character& player = *client.players->getMyCharacter();
    player.focusMonster = nullptr;
    player.focusNpc = nullptr;
    player.focusChar = nullptr;
    player.focusItem = nullptr;
    player.focusCandidates.clear();
    player.duelCharId = nobodyId;
    client.world->resetCommands();
    client.world->centre = nullptr;
}

void onTileTypes(ClientInstance& client, ByteReader& in) {
    using Entry = MapBackground::TileTypeEntry;
    constexpr int leastEntryBytes = 5;
    const auto readEntry = [&](int) {
        Entry entry{in.readInt(), {}};
        entry.tileIds = readList(in, in.readByte(), 1, [&](int) { return in.readByte(); });
        return entry;
    };
    client.map->tileTypes = readList(
        in, in.readByte(), 1, [&](int) { return readList(in, in.readByte(), leastEntryBytes, readEntry); });
}

constexpr MessageRow mapEntryTable[] = {
    {Cmd::mapEnter, "MAP_ENTER", onMapEnter},
    {Cmd::mapChangeStart, "MAP_CHANGE_START", onMapChangeStart},
    {Cmd::tileTypes, "TILE_TYPES", onTileTypes},
};

}  // namespace

const TopicRows mapEntryRows = mapEntryTable;

void onMapTileData(ClientInstance& client, ByteReader& in) {
    int& due = client.mapChange->tileRequests;
    due = std::max(0, due - 1);
    if (due > 0) return;  // the player has been sent on meanwhile
    const std::shared_ptr<ByteReader> mapMessage =
        std::exchange(client.mapChange->pendingMapMessage, nullptr);
    if (!mapMessage) return;
    client.logger->debugLog("REQUEST MAP TEMPLATE");
    const bool hasTiles = client.guard("2 LOI TAI CASE REQUEST_MAPTEMPLATE ",
                                       [&] { client.map->installTiles(TileGrid::read(in)); });
    if (!hasTiles) return client.xmapHooks->onMapLoadFailed();
    client.logger->logError("   M apsize= " + std::to_string(client.map->tileIds.size()));
    finishMapEntry(client, *mapMessage);
}

bool isSummonHere(const ClientInstance& client) {
    const Summon& summon = client.sky->summon;
    return client.map->mapId == summon.map && client.map->zoneId == summon.zone;
}

void resetWorldForNewMap(ClientInstance& client, int arrivalKind) {
    WorldScreen& world = *client.world;
    Character& player = *client.players->getMyCharacter();
    resetScreens(client);
    world.initLayout(arrivalKind == arrival::ownVehicle ? player.x : -1,
                     arrivalKind == arrival::plain ? -1 : 0);
    client.map->reloadTilesIfChanged();
    client.map->loadTiles(client.map->tileSetId);
    dropTargets(client);
    client.controls->clearPointerState();
    riseFromBelow(client);
    world.loadSpecialPictures();
    client.backdrop->loadBackground(client.map->bgKind);
    player.countdownKind10 = std::ranges::any_of(player.timedEffects, [](const CountdownPtr& effect) {
        return effect->effectType == countdownKind10;
    });
    client.controls->clearKeyPressed();  // an arrow that is held leads on
    world.bars.shownHp = player.hp;
    world.bars.shownMp = player.mp;
    client.players->autoPathActive = client.players->inputLocked = false;
    world.switchToMe();
    arrive(client, arrivalKind);
    showSummonAgain(client);
    client.dialogs->closeDialog();
    tellMapName(client);
    client.mapChange->holdScreenUpdate = false;
    client.taskHint->pointAtMarkedMonster();
    client.taskHint->updateFocusNpc();
}
