/*
 * Fills the client's tables of maps, NPCs, monsters, skills and items from a byte stream. Small
 * readers build one entry each, and readList repeats them for a count from the stream. The public
 * readers first gather the entries in local lists or on the right side of an assignment and then
 * replace or extend the tables, so a read that throws leaves the old data in place. Most ids
 * aren't in the stream: they follow from the place of an entry in its list.
 */
#include "messages/template_readers.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "base/read_list.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "world/data/game_data.h"
#include "world/data/item_templates.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_template.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/skills/skill_registry.h"

namespace {

// The fewest bytes of an entry: numbers, and the lengths of texts.
constexpr int textBytes = 2;
// Name length 2, three parts 6, count of menu rows 1.
constexpr int npcBytes = 9;
// Two bytes for the name length, four for hp and one for each of the other four fields.
constexpr int monsterBytes = 10;
// Name length 2 and the count of skill templates 1.
constexpr int classBytes = 3;
// Five single bytes, counting the one for the number of levels, plus the icon and three text
// lengths at 2 each, less nothing else: 5 + 2 + 6 = 13.
constexpr int skillTemplateBytes = 13;
// One long 8, one int 4, six shorts 12, two bytes 2 and the text length 2 make 28. A field added
// to readSkill has to be added here too.
constexpr int skillBytes = 28;
constexpr int optionBytes = 3;
// Four single bytes, an int, two shorts and two text lengths: 4 + 4 + 4 + 4.
constexpr int itemBytes = 16;

std::vector<std::string> readTexts(ByteReader& in, int count) {
    return readList(in, count, textBytes, [&](int) { return in.readUTF(); });
}

std::shared_ptr<NpcTemplate> readNpc(ByteReader& in, int id) {
    const auto npc = std::make_shared<NpcTemplate>();
    npc->id = id;
    npc->name = in.readUTF();
    npc->headPart = in.readShort();
    npc->bodyPart = in.readShort();
    npc->legPart = in.readShort();
    // A list of lists: each row has its own count, so an empty row still takes one byte.
    // onOpenUiMenu uses the first text of a row as its caption.
    npc->menuTexts = readList(in, in.readCount(), 1, [&](int) { return readTexts(in, in.readCount()); });
    return npc;
}

// Leaves the frames alone, as the stream has none; readMapTemplates brings them over from the
// former template.
MonsterTemplate readMonster(ByteReader& in, int id) {
    MonsterTemplate monster;
    monster.id = id;
    monster.moveKind = in.readByte();
    monster.name = in.readUTF();
    monster.hp = in.readInt();
    monster.range = in.readByte();
    monster.speed = in.readByte();
    monster.arrowKind = in.readByte();
    return monster;
}

// The skill has no template yet; readSkillTemplate links the two.
SkillPtr readSkill(ByteReader& in) {
    const auto skill = std::make_shared<Skill>();
    skill->skillId = in.readShort();
    skill->level = in.readByte();
    skill->potentialCost = in.readLong();
    skill->kiCost = in.readShort();
    skill->cooldownMs = in.readInt();
    skill->rangeX = in.readShort();
    skill->rangeY = in.readShort();
    skill->spareByte = in.readByte();
    skill->effectValue = in.readShort();
    skill->spareShort = in.readShort();
    skill->infoText = in.readUTF();
    return skill;
}

/// The levels are put to `skills`, too: the template does not keep them alive.
std::shared_ptr<SkillTemplate> readSkillTemplate(ClientInstance& client, ByteReader& in,
                                                 std::vector<SkillPtr>& skills) {
    constexpr int panelFont = 15;
    // A screen 128 wide is small at any height, and so is one lower than 209: 240 by 208 is small,
    // 240 by 209 isn't.
    const bool isSmall = client.display->screenWidth == 128 || client.display->screenHeight < 209;
    const auto made = std::make_shared<SkillTemplate>();
    made->templateId = in.readByte();
    made->name = in.readUTF();
    made->maxLevel = in.readByte();
    made->kiCostType = in.readByte();
    made->kind = in.readByte();
    made->iconId = in.readShort();
    made->effectText = in.readUTF();
    // The text is split while it is read and just the lines are kept, so a later change of the
    // screen size doesn't wrap it anew.
    made->descriptionLines = client.fonts->font(panelFont).splitToLines(in.readUTF(), isSmall ? 100 : 130);
    for (const SkillPtr& skill :
         readList(in, in.readCount(), skillBytes, [&](int) { return readSkill(in); })) {
        // Each level points to its template and the template lists its levels, in the order of the
        // stream.
        skill->skillTemplate = made;
        made->skillsByLevel.push_back(skill);
        skills.push_back(skill);
    }
    return made;
}

ItemTemplate readItem(ByteReader& in, int id) {
    ItemTemplate item;
    item.id = id;
    item.type = in.readByte();
    item.gender = in.readByte();
    item.name = in.readUTF();
    item.description = in.readUTF();
    item.level = in.readByte();
    item.powerRequired = in.readInt();
    item.iconId = in.readShort();
    item.partId = in.readShort();
    item.stackable = in.readBoolean();
    return item;
}

// The ids run on from firstId: with 500, the third item gets 502.
std::vector<ItemTemplate> readItems(ByteReader& in, int firstId, int count) {
    return readList(in, count, itemBytes, [&](int place) { return readItem(in, firstId + place); });
}

}  // namespace

void readMapTemplates(ClientInstance& client, ByteReader& in) {
    std::vector<std::string> mapNames = readTexts(in, in.readCount());
    // A negative count means none: whoever was refused here could never log in.
    auto npcs = readList(in, in.readCountOrNone(), npcBytes, [&](int id) { return readNpc(in, id); });
    auto monsters =
        readList(in, in.readCountOrNone(), monsterBytes, [&](int id) { return readMonster(in, id); });
    // From here on nothing more is read, so the tables change together.
    client.map->mapNames = std::move(mapNames);
    client.gameData->npcTemplates.entries = std::move(npcs);
    for (MonsterTemplate& monster : monsters)  // a map that is shown goes on with its pictures
        if (const MonsterTemplate* former = client.monsterTemplates->find(monster.id))
            monster.frames = former->frames;
    // Has to follow the loop, which looks up the former templates in the table that is replaced
    // here.
    client.monsterTemplates->templates = std::move(monsters);
}

void readSkillTemplates(ClientInstance& client, ByteReader& in) {
    auto options = readList(in, in.readCount(), textBytes, [&](int id) {
        return std::make_shared<const SkillOptionTemplate>(SkillOptionTemplate{id, in.readUTF()});
    });
    auto classes = readList(in, in.readCount(), classBytes, [&](int id) {
        const auto made = std::make_shared<ClassTemplate>();
        made->id = id;
        made->name = in.readUTF();
        // All skill templates of a class add their levels to the same list, made->skills.
        made->skillTemplates = readList(in, in.readCount(), skillTemplateBytes,
                                        [&](int) { return readSkillTemplate(client, in, made->skills); });
        return made;
    });
    client.gameData->skillOptionTemplates.entries = std::move(options);
    // Registers the levels before the classes are moved away, since the loop still needs them.
    // Nothing is removed from the registry here.
    for (const auto& one : classes)
        for (const SkillPtr& skill : one->skills) client.skillRegistry->putSkill(skill);
    client.gameData->classTemplates.entries = std::move(classes);
}

void readItemTemplates(ClientInstance& client, ByteReader& in) {
    const auto putItems = [&](std::vector<ItemTemplate> items) {
        for (ItemTemplate& item : items) client.itemTemplates->put(std::move(item));
    };
    // The first byte tells which part follows. Items come in several parts: one that starts the
    // table anew and others that add to it.
    switch (in.readByte()) {
        case itemPart::options:
            client.gameData->itemOptionTemplates.entries =
                readList(in, in.readCount(), optionBytes, [&](int id) {
                    return std::make_shared<const ItemOptionTemplate>(
                        ItemOptionTemplate{id, in.readUTF(), in.readByte()});
                });
            break;
        case itemPart::firstItems: {
            std::vector<ItemTemplate> items = readItems(in, 0, in.readShort());
            // The table is emptied after the new items were read; the other way round, a broken
            // message would leave it empty.
            client.itemTemplates->templates.clear();
            putItems(std::move(items));
            break;
        }
        case itemPart::moreItems: {
            const int firstId = in.readShort();
            // The second short is the id behind the last item, not a count: 500 and 650 bring 150
            // items, 500 to 649. An end below the start gives none.
            putItems(readItems(in, firstId, std::max(0, in.readShort() - firstId)));
            break;
        }
        case itemPart::animatedHeads: client.players->animatedHeads = readShortTable(in); break;
        default: break;
    }
}

IntTable readShortTable(ByteReader& in) {
    // The default row stands for a table that is absent. One that is present with a count of 0
    // gives an empty table instead.
    if (in.available() < 2) return {{542, 543}};
    return readList(in, in.readShort(), 1, [&](int) {
        return readList(in, in.readCount(), 2, [&](int) { return in.readShort(); });
    });
}

void readMonsterFrameTable(ClientInstance& client, ByteReader& in, int templateId) {
    // The right side of an assignment is evaluated first, so the entry of the template is touched
    // only after all rows were read.
    client.monsterTemplates->monsterFrameTables[templateId] = readList(in, in.readCount(), 1, [&](int) {
        return readList(in, in.readCount(), 1, [&](int) { return in.readByte(); });
    });
}
