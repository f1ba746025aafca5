/*
 * Carries out what the server says about the map: entering and leaving it, things on its ground,
 * its tiles and background pictures, and a summoning on it. Entering clears the old map first and
 * then finishes from a stored map file, or keeps the rest of the message and asks for the file.
 * Items on the ground are shared through the scene's list, where the handlers find them by id.
 * What the player picks up or drops also changes his counters or his bag.
 */
#include "messages/handlers_map.h"

#include <algorithm>
#include <memory>
#include <string>

#include "automation/auto_kill_pick.h"
#include "automation/xmap_hooks.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/dispatch_map.h"
#include "messages/handler_tools.h"
#include "messages/item_records.h"
#include "messages/message_table.h"
#include "panels/game_panel.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "session/map_change.h"
#include "session/waiting.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/notice_controller.h"
#include "world/map/bg_image_layer.h"
#include "world/map/item_map.h"
#include "world/map/map_background.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// What every description of a map begins with.
struct MapHead {
    int mapId, regionId, tileSetId, bgKind, mapKind;
    std::string name;
    int zoneId;
};

// Values in braces are evaluated from left to right, so the order of the fields is the order of
// the message and may not be changed. The map id is the one unsigned byte and reaches 255.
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
    // This comes after startWatchdog(), so that the shorter patience replaces the time set there.
    // With the world on screen it ends 3000 ms from now.
    if (client.dialogs->isWorldShown()) client.waiting->watchdogTime = client.now() + patienceInWorldMs;
    client.players->mapLoading = true;
    // Loading and the hold on the screen are set before the old map is taken down, so both already
    // apply while that happens.
    client.mapChange->holdScreenUpdate = true;
    client.world->endMap();
    client.dialogs->closeDialog();
}

/// Money on the ground: the counter that it goes to.
struct MoneyKind {
    int itemType;
    // A pointer to a member of Character, so one line of code can raise whichever counter the row
    // names.
    std::int64_t Character::*counter;
    int colour;
};
constexpr MoneyKind moneyKinds[] = {
    {9, &Character::gold, 1}, {10, &Character::gems, 2}, {34, &Character::bonusGems, 0}};

// An item without a template counts as type -1, which no row has. Null means that it isn't money.
const MoneyKind* moneyKindOf(const ItemMap& item) {
    const int type = item.itemTemplate ? item.itemTemplate->type : -1;
    const auto* const kind = std::ranges::find(moneyKinds, type, &MoneyKind::itemType);
    return kind == std::end(moneyKinds) ? nullptr : kind;
}

// Ids are compared on the entries directly, so the scene's list may hold no null. An unknown id
// gives null, which callers have to check.
ItemMapPtr findGroundItem(ClientInstance& client, int itemId) {
    const auto& items = client.scene->mapItems;
    const auto item = std::ranges::find(items, itemId, [](const ItemMapPtr& one) { return one->itemId; });
    return item == items.end() ? nullptr : *item;
}

void tellFoundItem(ClientInstance& client, const ItemMap& item, int count) {
    constexpr int receivedText = 168;
    if (!item.itemTemplate) return;
    // The number is left out below 1: with 5 the name follows "5 ", with 0 it follows the text
    // directly.
    client.noticeMain->addChatHint(client.texts->text(receivedText) + " " +
                                   (count >= 1 ? std::to_string(count) + " " : "") + item.itemTemplate->name);
}

// The item starts at the character and is sent to the point read here. It becomes the last one in
// the scene's list, which onGroundItemDroppedByMe relies on.
void dropOnGround(ClientInstance& client, ByteReader& in, const Character& from, int itemId, int templateId) {
    const int toX = in.readShort();
    const int toY = in.readShort();
    client.scene->mapItems.push_back(ItemMap::dropped(client, itemId, templateId, from.x, from.y, toX, toY));
}

struct PickListRow {
    std::string line, detail;
};

}  // namespace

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
    // A message kept for an earlier map must not be finished with this one.
    client.mapChange->pendingMapMessage = nullptr;
    if (map.readMapFile(head.mapId)) return finishMapEntry(client, in);
    // The reader belongs to the caller, so a copy is kept. It stands behind the head, where
    // finishMapEntry() would have read on.
    client.mapChange->pendingMapMessage = std::make_shared<ByteReader>(in);
    ++client.mapChange->tileRequests;
    client.requests->requestMapTemplate(head.mapId);
}

// Input is locked, and every focus, the duel and the camera's centre are dropped, so nothing of
// the old map remains a target while the next one is awaited.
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

void onGroundItemGone(ClientInstance& client, ByteReader& in) {
    if (const ItemMapPtr item = findGroundItem(client, in.readShort())) item->leaveMap();
}

void onGroundItemPickedByMe(ClientInstance& client, ByteReader& in) {
    constexpr int celebratingPicture = 4683, lift = 10;
    Character& player = *client.players->getMyCharacter();
    // The focus is dropped even if the item is no longer known here.
    player.focusItem = nullptr;
    const ItemMapPtr item = findGroundItem(client, in.readShort());
    if (!item) return;
    const std::string text = in.readUTF();
    const int count = in.readShort();
    const MoneyKind* money = moneyKindOf(*item);
    // Only money has one more number behind the count, and it is the amount. Other items use the
    // count itself, so the kind must be known before reading on.
    const int value = money ? in.readShort() : count;

    item->flyTo(player.x, player.y - lift);
    if (money) {
        // With type 9 and value 500, gold rises by 500 and "+500" flies up in colour 1. A negative
        // value lowers the counter and brings its own minus sign.
        player.*money->counter += value;
        refreshMoneyTexts(player);
    }
    const int textUnits = textLength(text);
    // A text from the server replaces the usual notice, the sound and the spark. The item and the
    // counter have been dealt with by then.
    if (textUnits > 1) return client.noticeMain->addChatHint(text);
    if (textUnits == 1) return client.logger->logError("strInf.Length =1:  " + text);
    if (money)
        client.world->addFlyingText((value >= 0 ? "+" : "") + std::to_string(value), player.x,
                                    player.y - player.height, 0, -2, money->colour);
    else
        tellFoundItem(client, *item, value);
    client.sound->playSound0();
    if (value >= 1) celebrateGain(client, celebratingPicture);
}

void onGroundItemPickedByOther(ClientInstance& client, ByteReader& in) {
    constexpr int lift = 10;
    const ItemMapPtr item = findGroundItem(client, in.readShort());
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    // Both ids are read before this check. If either is gone from the map, nothing moves.
    if (!item || !who) return;
    item->flyTo(who->x, who->y - lift);
    // Straight above the item he keeps the way he is facing.
    if (item->x != who->x) faceTowards(*who, item->x);
}

void onGroundItemDroppedByMe(ClientInstance& client, ByteReader& in) {
    Character& player = *client.players->getMyCharacter();
    const int slot = in.readByte();
    const int itemId = in.readShort();
    // The slot is a signed byte, so a negative one has to be ruled out before the cast.
    if (slot < 0 || slot >= std::ssize(player.bag)) return;
    ItemPtr& item = player.bag[static_cast<std::size_t>(slot)];
    if (!item || !item->itemTemplate) return;
    dropOnGround(client, in, player, itemId, item->itemTemplate->id);
    // back() is the item that dropOnGround has just added. The automation is told of it so that it
    // doesn't pick up again what the player threw away.
    client.autoKillPick->leaveLying(*client.scene->mapItems.back());
    // The variable is a reference to the slot, so this empties the bag's place. It must come after
    // the template id has been used above.
    item = nullptr;
    countBag(client);
}

void onGroundItemDroppedByOther(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who) return;
    const int itemId = in.readShort();
    // The template id is an argument, so it is read before the function starts on the two
    // coordinates. The item id has its own statement because two reads in one call would have no
    // fixed order.
    dropOnGround(client, in, *who, itemId, in.readShort());
}

void onPickList(ClientInstance& client, ByteReader& in) {
    constexpr int leastRowBytes = 4;
    const std::vector<PickListRow> rows = readList(in, in.readByte(), leastRowBytes, [&](int) {
        return PickListRow{.line = in.readUTF(), .detail = in.readUTF()};
    });
    // Lines and details are two lists with a common index, so they are cleared and filled
    // together. The hook below runs once both are complete.
    client.panel->pickListLines.clear();
    client.panel->pickListDetails.clear();
    for (const PickListRow& row : rows) {
        client.panel->pickListLines.push_back(row.line);
        client.panel->pickListDetails.push_back(row.detail);
    }
    client.xmapHooks->onCapsuleListReceived();
}

void onSummonEvent(ClientInstance& client, ByteReader& in) {
    runRow(summonMessages, in.readByte(), client, in);
}

void onTileTypes(ClientInstance& client, ByteReader& in) {
    using Entry = MapBackground::TileTypeEntry;
    constexpr int leastEntryBytes = 5;
    const auto readEntry = [&](int) {
        // The tile ids are filled in afterwards because their count follows the number. An entry
        // takes at least five bytes, four for the number and one for that count.
        Entry entry{in.readInt(), {}};
        entry.tileIds = readList(in, in.readByte(), 1, [&](int) { return in.readByte(); });
        return entry;
    };
    // Three levels deep: the message holds sets, a set holds entries, and an entry holds tile ids,
    // each level led by a one-byte count.
    client.map->tileTypes = readList(
        in, in.readByte(), 1, [&](int) { return readList(in, in.readByte(), leastEntryBytes, readEntry); });
}

void onSummonStart(ClientInstance& client, ByteReader& in) {
    constexpr int alternativeKind = 1, leastZoomForDarkness = 2;
    const int mapId = in.readShort();
    // This short and the text further down aren't used, but they must be read to reach what
    // follows them.
    in.readShort();
    const int zoneId = in.readByte();
    const int playerId = in.readInt();
    in.readUTF();
    const int x = in.readShort();
    const int y = in.readShort();
    const bool isAlternative = in.readByte() == alternativeKind;

    // Filled in before the cases below, because isSummonHere() is given only the client and has to
    // find the summoning there.
    Summon& summon = client.world->summon;
    summon.altKind = isAlternative;
    summon.x = x;
    summon.y = y;
    summon.map = mapId;
    summon.zone = zoneId;
    // The player's own summoning comes first, since it closes the panel and begins with true. One
    // by somebody else here begins with false, and one elsewhere only darkens the sky, from zoom 2
    // on.
    if (isOwnCharacter(client, playerId)) {
        client.panel->closeNow();
        client.world->beginSummon(true);
    } else if (isSummonHere(client)) {
        client.world->beginSummon(false);
    } else if (client.surface->zoom >= leastZoomForDarkness) {
        client.world->startDarkSky();
    }
}

void onSummonEnd(ClientInstance& client, ByteReader&) {
    // A summoning here is ended by its own dismissal. Otherwise only the marks are taken back.
    if (isSummonHere(client)) return client.world->beginDismiss();
    WorldScreen& world = *client.world;
    world.darkSky = world.summon.altKind = false;
    world.summon.viewHeld = world.summon.pending = false;  // by one that had begun here before
}

void onBgItemImage(ClientInstance& client, ByteReader& in) {
    const int pictureId = in.readShort();
    Bytes bytes = in.readBytes(in.readInt());
    // Saving is guarded on its own, so the picture is still decoded and used from memory when it
    // can't be stored.
    client.guard("ERR background picture: ",
                 [&] { client.records->saveRecord(client.bgImages->recordName(pictureId), bytes); });
    const ImagePtr picture = Image::decodeServerImage(client, bytes);
    // Bytes that give no picture leave cache and blender as they were.
    if (!picture) return;
    client.bgImages->pictureCache[std::to_string(pictureId)] = picture;
    client.bgImages->blender.storeBlendedPicture(pictureId, picture);
}

void onBgItemTemplates(ClientInstance& client, ByteReader& in) {
    constexpr int leastBytes = 8;
    client.map->bgLayerTemplates = readList(in, std::max(0, in.readShort()), leastBytes, [&](int place) {
        auto layer = std::make_shared<BgImageLayer>(client);
        layer->templateId = place;
        // The message has no id for a template: its position in the list, from 0, is its id.
        layer->pictureId = in.readShort();
        layer->layer = in.readByte();
        layer->offsetX = in.readShort();
        layer->offsetY = in.readShort();
        // The count leads two bytes for each place, so 3 means six bytes. They have to be passed
        // over, or the next template would begin in the midst of them.
        in.readBytes(2 * in.readByte());  // places on the map, which nothing uses
        return layer;
    });
}
