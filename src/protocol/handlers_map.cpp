/*
 * Three handlers here decode messages into the client: one fills the map's table of tile types,
 * one stores and decodes a background picture, one builds the list of background layer templates.
 * Each takes its fields from the reader strictly in message order, since every read moves the
 * position for the next. Both lists are built whole before they replace the old ones on the map.
 * Pictures and layer templates meet through the picture id, which a picture message carries and
 * each template names. The other handlers leave their parameters unnamed and consist of
 * NOT_BUILT().
 */
#include "protocol/handlers_map.h"

#include <algorithm>
#include <memory>
#include <string>

#include "automation/mod_config.h"
#include "base/not_built.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "base/text_scrambler.h"
#include "gfx/image.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "world/bg_image_layer.h"
#include "world/map_background.h"

void onMapEnter(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMapChangeStart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemGone(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemPickedByMe(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemPickedByOther(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemDroppedByMe(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemDroppedByOther(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPickList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSummonEvent(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

// Reads three nested levels: a byte counts the groups, in each group a byte counts the entries,
// and each entry is an int, a byte count and that many tile ids of one byte. The table on the map
// is assigned last, so an exception during reading leaves the old one in place.
void onTileTypes(ClientInstance& client, ByteReader& in) {
    using Entry = MapBackground::TileTypeEntry;
    // The least an entry can take: four bytes for its int and one for a tile count of zero.
    constexpr int leastEntryBytes = 5;
    const auto readEntry = [&](int) {
        // The int must be taken before the ids, as it comes first in the message; the list starts
        // empty and is filled by the next statement.
        Entry entry{in.readInt(), {}};
        entry.tileIds = readList(in, in.readByte(), 1, [&](int) { return in.readByte(); });
        return entry;
    };
    // The least size of a group is 1, its own count byte. For example, the counts 1 and 1, the int
    // 2, the count 3 and the ids 7, 8, 9 take 10 bytes and give one group with one entry of three
    // tiles.
    client.map->tileTypes = readList(
        in, in.readByte(), 1, [&](int) { return readList(in, in.readByte(), leastEntryBytes, readEntry); });
}

void onSummonStart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSummonEnd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

// Takes a short id, an int length and that many picture bytes. They are saved as a record first
// and decoded afterwards, so the record is written even when the picture cannot be decoded.
void onBgItemImage(ClientInstance& client, ByteReader& in) {
    const int pictureId = in.readShort();
    Bytes bytes = in.readBytes(in.readInt());
    // Saves the bytes as they arrived, before imageByteFlip; whoever loads this record has to
    // apply the same flip before decoding.
    client.guard("ERR background picture: ",
                 [&] { client.records->saveRecord(client.bgImages->recordName(pictureId), bytes); });
    const ImagePtr picture =
        Image::decodeImage(client, TextScrambler::imageByteFlip(bytes, client.app.modConfig->imageFlip));
    // Without a decoded picture, neither the cache nor the blender is touched, and an earlier
    // picture under this id stays.
    if (!picture) return;
    // The cache is keyed by the id as decimal text, such as "12" for 12, while the blender takes
    // the number itself.
    client.bgImages->pictureCache[std::to_string(pictureId)] = picture;
    client.bgImages->blender.storeBlendedPicture(pictureId, picture);
}

// Replaces all layer templates of the map. The message starts with a short count; a negative one
// is raised to 0 and so gives an empty list.
void onBgItemTemplates(ClientInstance& client, ByteReader& in) {
    // The fixed part of a template: three shorts and two bytes, 3 * 2 + 2 = 8, with no places
    // following.
    constexpr int leastBytes = 8;
    client.map->bgLayerTemplates = readList(in, std::max(0, in.readShort()), leastBytes, [&](int place) {
        auto layer = std::make_shared<BgImageLayer>(client);
        // The id is not in the message: it is the template's place in the list, so the order of
        // the entries must be kept.
        layer->templateId = place;
        layer->pictureId = in.readShort();
        layer->layer = in.readByte();
        layer->offsetX = in.readShort();
        layer->offsetY = in.readShort();
        // These bytes still have to be consumed, or the next template would start in the middle of
        // them. A count of 3 skips 6 bytes, which makes that template 14 bytes long.
        in.readBytes(2 * in.readByte());  // places on the map, which nothing uses
        return layer;
    });
}
