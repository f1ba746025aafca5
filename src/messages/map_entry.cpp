/*
 * Brings the client onto a new map by one of two paths. onMapEnter copies the message's head into
 * the map and, if the map file can be read, finishes at once. Otherwise the half-read message is
 * parked until onMapTileData has installed the tiles sent by the server. Both paths end in
 * finishMapEntry, which reads the rest of the map message.
 */
#include "messages/map_entry.h"

#include <memory>
#include <string>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/map_content.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "session/map_change.h"
#include "ui/controls.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

namespace {

/// What every description of a map begins with.
struct MapHead {
    int mapId, regionId, tileSetId, bgKind, mapKind;
    std::string name;
    int zoneId;
};

MapHead readMapHead(ByteReader& in) {
    // A braced list is evaluated from left to right, so these reads follow the message. The
    // members of MapHead must therefore stay in message order.
    return {.mapId = in.readUnsignedByte(),
            .regionId = in.readByte(),
            .tileSetId = in.readByte(),
            .bgKind = in.readByte(),
            .mapKind = in.readByte(),
            .name = in.readUTF(),
            .zoneId = in.readPlace()};
}

/// The map's tiles are there: reads the rest of its message and shows the map. A message that is not whole
/// leaves an empty map, which the player can walk out of.
void finishMapEntry(ClientInstance& client, ByteReader& in) {
    if (!client.guard("ERR map: ", [&] { readMapInfo(client, in); }))
        return client.mapChange->onMapLoadFailed();
    // The flag may be missing at the end of the message and then counts as 0.
    client.map->mapNoFightFlag = in.available() > 0 && in.readByte() != 0;
    Camera& camera = client.scene->camera;
    camera.x = camera.targetX;
    camera.y = camera.targetY;
}

void onMapEnter(ClientInstance& client, ByteReader& in) {
    const MapHead head = readMapHead(in);
    client.mapChange->leave();
    MapBackground& map = *client.map;
    // Must come before the new id is stored, or the comparison would hold for any map.
    if (map.mapId == head.mapId) client.controls->clearKeyHeld();  // refused at an exit, he stops before it
    map.mapId = head.mapId;
    map.regionId = head.regionId;
    map.tileSetId = head.tileSetId;
    map.bgKind = head.bgKind;
    map.mapKind = head.mapKind;
    map.mapName = head.name;
    map.zoneId = head.zoneId;
    if (map.readMapFile(head.mapId)) return finishMapEntry(client, in);
    // The reader already stands behind the head, so finishMapEntry can later go on with the
    // player's position.
    client.mapChange->awaitTiles(in);
}

void onMapChangeStart(ClientInstance& client, ByteReader&) {
    client.mapChange->begin();
}

void onTileTypes(ClientInstance& client, ByteReader& in) {
    using Entry = MapBackground::TileTypeEntry;
    constexpr int leastEntryBytes = 5;
    const auto readEntry = [&](int) {
        Entry entry{in.readInt(), {}};
        entry.tileIds = readList(in, in.readCount(), 1, [&](int) { return in.readByte(); });
        return entry;
    };
    // The table is assigned once the nested lists are complete, so a read that throws leaves the
    // former one in place. An entry takes at least 5 bytes: an int and the count of its tile ids.
    client.map->tileTypes = readList(
        in, in.readCount(), 1, [&](int) { return readList(in, in.readCount(), leastEntryBytes, readEntry); });
}

constexpr MessageRow mapEntryTable[] = {
    {Cmd::mapEnter, "MAP_ENTER", onMapEnter},
    {Cmd::mapChangeStart, "MAP_CHANGE_START", onMapChangeStart},
    {Cmd::tileTypes, "TILE_TYPES", onTileTypes},
};

}  // namespace

const TopicRows mapEntryRows = mapEntryTable;

void onMapTileData(ClientInstance& client, ByteReader& in) {
    const std::shared_ptr<ByteReader> mapMessage = client.mapChange->takeMapMessage();
    // With no map message waiting, the tiles are ignored and the current map is left alone.
    if (!mapMessage) return;
    client.logger->debugLog("REQUEST MAP TEMPLATE");
    const bool hasTiles = client.guard("2 LOI TAI CASE REQUEST_MAPTEMPLATE ",
                                       [&] { client.map->installTiles(TileGrid::read(in)); });
    if (!hasTiles) return client.mapChange->onMapLoadFailed();
    client.logger->logError("   M apsize= " + std::to_string(client.map->tileIds.size()));
    finishMapEntry(client, *mapMessage);
}
