/*
 * Turns the body of a map message into the scene: player position, exits, monsters, NPCs, ground
 * items, background layers and effects. readMapInfo drives the helpers, which share one
 * ByteReader, so their calls must keep the order of the message. For the same reason a helper that
 * drops an entry has read its fields first. Monsters and NPCs take their index in the message as
 * id. On low graphics hasPlainBackground can turn layers and effects off, but their bytes are
 * still consumed.
 */
#include "messages/map_content.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "automation/mod_settings.h"
#include "base/byte_reader.h"
#include "base/server_limits.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/item_records.h"
#include "requests/request_sender.h"
#include "session/map_change.h"
#include "world/data/task_record.h"
#include "world/effects/effect_animation.h"
#include "world/effects/effect_template_cache.h"
#include "world/map/bg_image_layer.h"
#include "world/map/item_map.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/monsters/big_monster.h"
#include "world/monsters/effect_mob.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/sprite_boss.h"
#include "world/people/bean_tree.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// The position and the last sent position become equal. Within mapBottomEdge of the left side dir
// becomes 1, within the same distance of the right side -1. Between them, or beyond the map's
// width, dir keeps its former value.
void placePlayer(ClientInstance& client, int x, int y) {
    Character& player = *client.players->getMyCharacter();
    player.x = player.lastSentX = x;
    player.y = player.lastSentY = y;
    const int mapWidth = client.map->mapWidthPx;
    if (x <= mapBottomEdge)
        player.dir = 1;
    else if (x >= mapWidth - mapBottomEdge && x <= mapWidth)
        player.dir = -1;
}

void readExit(ClientInstance& client, ByteReader& in) {
    // One statement for each number, because C++ does not fix the order in which call arguments
    // are evaluated. The name can stay inside the call, being the one read left.
    const int x1 = in.readShort();
    const int y1 = in.readShort();
    const int x2 = in.readShort();
    const int y2 = in.readShort();
    const bool enterable = in.readBoolean();
    const bool altKind = in.readBoolean();
    MapWaypoint::add(client, x1, y1, x2, y2, enterable, altKind, in.readUTF());
}

MonsterSetup readMonsterSetup(ByteReader& in, int monsterId) {
    MonsterSetup setup;
    setup.monsterId = monsterId;
    setup.serverFlagA = in.readBoolean();
    setup.rooted = in.readBoolean();
    setup.serverFlagC = in.readBoolean();
    setup.frozen = in.readBoolean();
    setup.halted = in.readBoolean();
    setup.templateId = in.readUnsignedByte();
    setup.kindByte = in.readByte();
    setup.hp = readShortAmount(in);
    // Not used, but it must be consumed or hpMax would start a byte early.
    in.readByte();
    setup.hpMax = readShortAmount(in);
    setup.x = in.readShort();
    setup.y = in.readShort();
    setup.state = in.readByte();
    setup.level = in.readByte();
    return setup;
}

MonsterPtr makeMonster(ClientInstance& client, const MonsterSetup& m, bool isBig) {
    constexpr int effectMob = 70, spriteBossA = 71, spriteBossB = 72;
    const MonsterTemplate* kind = client.monsterTemplates->find(m.templateId);
    const bool moves = kind && kind->moveKind != 0;
    // Ids 0, 10 and 19 are shifted by +10, 0 and -9, and id 20 starts over at +10. An unknown
    // template counts as one that does not move, so its monster keeps the server's x.
    const int x = m.x + (moves ? 10 - m.monsterId % 20 : 0);  // a pack spreads
    // The big flag goes before the template number: a big monster with template 70 becomes a
    // BigMonster, not an EffectMob.
    if (isBig) return std::make_shared<BigMonster>(client, m.monsterId, x, m.y, m.templateId, m.hp, m.hpMax);
    if (m.templateId == effectMob)
        return std::make_shared<EffectMob>(client, m.monsterId, x, m.y, m.templateId, m.hp, m.hpMax,
                                           m.kindByte);
    if (m.templateId == spriteBossA)
        return std::make_shared<SpriteBossA>(client, m.monsterId, x, m.y, m.templateId, m.hp, m.hpMax);
    if (m.templateId == spriteBossB)
        return std::make_shared<SpriteBossB>(client, m.monsterId, x, m.y, m.templateId, m.hp, m.hpMax);
    const auto monster = std::make_shared<Monster>(client, m);
    monster->x = x;
    if (moves) monster->dir = m.monsterId % 3 != 0 ? 1 : -1;
    return monster;
}

/// The player's companion comes along.
void bringCompanion(ClientInstance& client) {
    const Character& player = *client.players->getMyCharacter();
    const MonsterPtr companion = player.attackMonster;
    if (!companion) return;
    companion->loadTemplateImage();
    placeCompanion(player);
    auto& monsters = client.scene->monsters;
    // The companion may be among those readMapInfo has just put back, so it is looked up by
    // pointer first. Appended at the end, it shifts no other monster's place.
    if (!std::ranges::count(monsters, companion)) monsters.push_back(companion);
}

/// Some NPCs appear only when the player's task has come to them.
bool awaitsTask(const Character& player, int npcTemplate) {
    constexpr int neverShown = 6;
    struct Appearance {
        int npcTemplate, task, step;
    };
    constexpr Appearance appearances[] = {{7, 7, 2}, {8, 7, 2}, {9, 7, 2}, {16, 6, 0}};
    if (npcTemplate == neverShown) return true;
    const auto* const appearance = std::ranges::find(appearances, npcTemplate, &Appearance::npcTemplate);
    if (appearance == std::end(appearances) || !player.task) return false;
    // Pairs compare by task first and by step second. NPC 7 has {7, 2}: at task 7 step 1 it still
    // waits, at task 7 step 2 or task 8 step 0 it is shown.
    return std::pair(player.task->taskId, player.task->stepIndex) <
           std::pair(appearance->task, appearance->step);
}

void placeNpc(ClientInstance& client, ByteReader& in, int npcId) {
    constexpr int footroom = 3, askForTree = 2;
    const int status = in.readByte();
    const int x = in.readShort();
    const int y = in.readShort();
    const int templateId = in.readUnsignedByte();
    const int portrait = in.readShort();
    // Comes after the five reads, since the next NPC's fields begin right behind them. A skipped
    // NPC still uses up its id, so the ids in the list can have gaps.
    if (awaitsTask(*client.players->getMyCharacter(), templateId)) return;
    if (templateId != npcNumber::beanTree) {
        client.scene->npcs.push_back(
            std::make_shared<NpcCharacter>(client, npcId, status, x, y + footroom, templateId, portrait));
        return;
    }
    client.scene->beanTree =
        std::make_shared<NpcWithButton>(client, npcId, status, x, y, templateId, portrait);
    client.scene->npcs.push_back(client.scene->beanTree);
    client.requests->npcButtonAction(askForTree);
}

void readItemOfMap(ClientInstance& client, ByteReader& in) {
    const ItemMapPtr item = readGroundItem(client, in);
    auto& items = client.scene->mapItems;
    // An item whose id is already listed is dropped; the earlier object stays.
    if (std::ranges::none_of(items, [&](const ItemMapPtr& other) { return other->itemId == item->itemId; }))
        items.push_back(item);
}

bool hasPlainBackground(const ClientInstance& client) {
    const MapBackground& map = *client.map;
    // Low graphics alone is not enough: a map of kind A and the maps 45 to 48 keep their
    // background.
    return client.display->lowGraphics && !map.isMapKindA() && (map.mapId < 45 || map.mapId > 48);
}

void placeLayer(ClientInstance& client, int place, int templateId, int col, int row) {
    constexpr int neverTurnedMap = 45, mirrored = 2;
    MapBackground& map = *client.map;
    const BgImageLayer* kind = map.findBgLayerById(templateId);
    if (!kind) return;
    const auto layer = std::make_shared<BgImageLayer>(*kind);
    layer->x = col * MapBackground::tileSize;
    layer->y = row * MapBackground::tileSize;
    layer->tileSetId = map.tileSetId;
    // For a repeated layer the places 0, 1, 2 give the transforms 0, 2, 0; on map 45 it stays 0.
    // The place counts entries of the message, including those whose template was not found.
    if (map.isBgLayerRepeated(templateId))
        layer->transform = place % 2 == 0 || map.mapId == neverTurnedMap ? 0 : mirrored;
    client.bgImages->providePicture(layer);
    map.bgLayers.push_back(layer);
}

void readLayers(ClientInstance& client, ByteReader& in) {
    constexpr int layerBytes = 6;
    const bool isPlain = hasPlainBackground(client);
    const int count = in.checkedCount(std::max(0, in.readShort()), layerBytes);
    for (int i = 0; i < count; ++i) {
        const int templateId = in.readShort();
        const int col = in.readShort();
        const int row = in.readShort();
        if (!isPlain) placeLayer(client, i, templateId, col, row);
    }
    client.bgImages->dropUnused();
}

/// Effect id, layer, x and y; then perhaps loops and plays a loop, the mode, and the mode's window.
void addPointEffect(ClientInstance& client, const std::string& value) {
    std::vector<int> numbers;
    for (const std::string& part : splitAll(value, ".")) {
        const std::optional<int> number = parseInteger(part);
        if (!number) return;
        numbers.push_back(*number);
    }
    if (numbers.size() < 4) return;
    const auto numberOr = [&](std::size_t place, int absent) {
        return place < numbers.size() ? numbers[place] : absent;
    };
    const auto effect = std::make_shared<EffectAnimation>(client, numbers[0], numbers[2], numbers[3],
                                                          numbers[1], numberOr(4, -1), numberOr(5, 1));
    effect->mode = numberOr(6, effect->mode);
    effect->rangeFrom = numberOr(7, effect->rangeFrom);
    effect->rangeTo = numberOr(8, effect->rangeTo);
    client.effectAnimations->addEffect(effect);
}

void applyMapEffect(ClientInstance& client, const std::string& key, const std::string& value) {
    // Low graphics drops point effects here, while ambient ones still get through on a map whose
    // background is not plain.
    if (key == "eff" && !client.display->lowGraphics) addPointEffect(client, value);
    if (key != "beff") return;
    if (const std::optional<int> type = parseInteger(value)) client.ambience->addAmbient(*type);
}

void readMapEffects(ClientInstance& client, ByteReader& in) {
    constexpr int leastEffectBytes = 4;
    const bool isPlain = hasPlainBackground(client);
    client.effectTemplates->pointTemplateIds.clear();
    const int count = in.checkedCount(std::max(0, in.readShort()), leastEffectBytes);
    for (int i = 0; i < count; ++i) {
        const std::string key = in.readUTF();
        const std::string value = in.readUTF();
        // Entries beyond the limit are read and ignored, because two more bytes of the map body
        // follow the list.
        if (!isPlain && i < serverLimits::mapEffects) applyMapEffect(client, key, value);
    }
}

// Reads a count, then calls readOne with 0, 1, 2 and so on; the monster and NPC readers use that
// index as the id. leastBytes is the smallest size of one entry.
template <class ReadOne>
void readEach(ByteReader& in, int leastBytes, ReadOne readOne) {
    const int count = in.checkedCount(in.readCount(), leastBytes);
    for (int i = 0; i < count; ++i) readOne(i);
}

}  // namespace

void readMapInfo(ClientInstance& client, ByteReader& in) {
    // An exit is four shorts, two booleans and the two length bytes of its name: 8 + 2 + 2 = 12.
    // An NPC is two bytes and three shorts: 2 + 6 = 8.
    constexpr int exitBytes = 12, monsterBytes = 23, npcBytes = 8, itemBytes = 12;
    const int playerX = in.readShort();
    placePlayer(client, playerX, in.readShort());
    readEach(in, exitBytes, [&](int) { readExit(client, in); });

    client.monsterTemplates->mapTemplateIds.clear();
    // The server names a monster by its place. Companions that came out while the tiles were awaited stand
    // behind.
    auto& monsters = client.scene->monsters;
    const std::vector<MonsterPtr> companions = std::exchange(monsters, {});
    readEach(in, monsterBytes, [&](int monsterId) {
        const MonsterSetup setup = readMonsterSetup(in, monsterId);
        monsters.push_back(makeMonster(client, setup, in.readBoolean()));
    });
    // With three monsters from the server, places 0 to 2 stay theirs and the first companion gets
    // place 3.
    monsters.insert(monsters.end(), companions.begin(), companions.end());
    bringCompanion(client);
    in.readByte();
    readEach(in, npcBytes, [&](int npcId) { placeNpc(client, in, npcId); });
    readEach(in, itemBytes, [&](int) { readItemOfMap(client, in); });

    client.map->bgLayers.clear();
    client.bgImages->picturesInUse.clear();
    readLayers(client, in);
    readMapEffects(client, in);
    client.map->bgVariant = in.readByte();
    // Reached only when the reads above went through. If one of them throws, neither this reset
    // nor the enabling of the add-on buttons takes place.
    client.mapChange->resetWorldForNewMap(in.readByte());
    client.modSettings->setAddOnButtonsEnabled(true);
}
