/*
 * Runs the template readers on records made by the practice server and compares the client's
 * tables with the data those records were made from. The fixture's `read` passes one record to one
 * reader and demands that it is used up to the last byte. The tests cover full records, negative
 * counts, repeated reading and records cut at many lengths. A cut record must throw and leave the
 * tables as they were.
 */
#include "messages/template_readers.h"

#include <gtest/gtest.h>

#include "base/byte_reader.h"
#include "gfx/game_font.h"
#include "practice/server/world_data.h"
#include "practice/world/tables.h"
#include "tests/support/headless_client.h"
#include "world/data/game_data.h"
#include "world/data/item_templates.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_template.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/skills/skill_registry.h"

namespace {

class TemplateReaders : public testing::Test {
protected:
    TemplateReaders() { client.fonts->createFonts(); }

    // Calls a reader the way it expects: the version byte is already taken, so the reader starts
    // at the first field. A leftover byte means that reader and writer disagree about the layout.
    void read(void (*reader)(ClientInstance&, ByteReader&), const Bytes& record) {
        ByteReader in(record);
        in.readByte();  // the version
        reader(client, in);
        EXPECT_EQ(in.available(), 0);
    }
    // The item tables come in several records, and each part fills in what the others leave out.
    void readAllItems() {
        for (const int part : practice::itemParts) read(readItemTemplates, practice::itemTemplates(part));
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
};

}  // namespace

TEST_F(TemplateReaders, FillTheMapTables) {
    read(readMapTemplates, practice::mapTemplates());
    ASSERT_EQ(client.map->mapNames.size(), std::size_t{practice::mapNameCount})
        << "more than a signed byte holds";
    EXPECT_EQ(client.map->mapNames[21], practice::mapName(21));

    const auto people = practice::npcs();
    ASSERT_EQ(client.gameData->npcTemplates.size(), std::ssize(people));
    // The id of an NPC is not sent as a field to compare with but is its place in the table, so
    // both have to agree.
    for (int id = 0; id < std::ssize(people); ++id) {
        const NpcTemplate& npc = *client.gameData->npcTemplates.find(id);
        EXPECT_EQ(npc.id, id);
        EXPECT_EQ(npc.name, people[id].name);
        EXPECT_EQ((std::vector{npc.headPart, npc.bodyPart, npc.legPart}),
                  (std::vector{people[id].head, people[id].body, people[id].leg}));
        EXPECT_EQ(npc.menuTexts, people[id].menu);
    }
    const auto kinds = practice::monsters();
    ASSERT_EQ(client.monsterTemplates->templates.size(), kinds.size());
    // The last monster is the telling one: a field read with the wrong width would shift all that
    // follows it.
    const MonsterTemplate& monster = client.monsterTemplates->templates.back();
    EXPECT_EQ(monster.name, kinds.back().name);
    EXPECT_EQ(
        (std::vector{int(monster.hp), monster.range, monster.speed, monster.arrowKind, monster.moveKind}),
        (std::vector{kinds.back().hp, kinds.back().range, kinds.back().speed, kinds.back().dart,
                     kinds.back().moveKind}));
}

TEST_F(TemplateReaders, TakeANegativeCountForNone) {
    constexpr std::uint8_t version = 1, noMaps = 0, negative = 0xFF;
    // The tables are filled first, so that finding them empty afterwards proves that the second
    // record has cleared them.
    read(readMapTemplates, practice::mapTemplates());
    // 0xFF is -1 as a signed byte. Both counts, for NPCs and for monsters, are then taken as zero.
    read(readMapTemplates, {version, noMaps, negative, negative});
    EXPECT_EQ(client.gameData->npcTemplates.size(), 0);
    EXPECT_TRUE(client.monsterTemplates->templates.empty());
}

TEST_F(TemplateReaders, RegisterEverySkillLevel) {
    read(readSkillTemplates, practice::skillTemplates());
    ASSERT_EQ(client.gameData->classTemplates.size(), practice::raceCount);
    ASSERT_EQ(client.skillRegistry->count(), practice::skillCount());
    for (const practice::SkillKind& kind : practice::skillKinds())
        for (const practice::SkillLevel& level : kind.levels) {
            const SkillPtr skill = client.skillRegistry->getSkill(level.id);
            ASSERT_TRUE(skill) << level.id;
            const SkillTemplate& skillTemplate = *skill->skillTemplate;
            // Levels count from 1 and places from 0, so level 1 is found at place 0. It must be
            // the same object that the registry hands out, not an equal one.
            EXPECT_EQ(skillTemplate.skillAt(level.level - 1), skill);
            EXPECT_EQ((std::vector{skill->level, skill->kiCost, skill->cooldownMs, skill->rangeX,
                                   skill->rangeY, skill->effectValue, int(skill->potentialCost)}),
                      (std::vector{level.level, level.manaCost, level.cooldown, level.rangeX, level.rangeY,
                                   level.damagePercent, int(level.powerRequired)}));
            EXPECT_EQ(skill->infoText, level.info);
            EXPECT_EQ((std::vector{skillTemplate.templateId, skillTemplate.maxLevel, skillTemplate.kiCostType,
                                   skillTemplate.kind, skillTemplate.iconId}),
                      (std::vector{kind.id, kind.maxLevel, kind.manaKind, kind.kind, kind.icon}));
            EXPECT_EQ(skillTemplate.effectText, kind.effectText);
            EXPECT_FALSE(skillTemplate.descriptionLines.empty());
        }
}

TEST_F(TemplateReaders, AClassKeepsItsLevelsWhenOthersTakeTheirNumbers) {
    read(readSkillTemplates, practice::skillTemplates());
    // Holds on to the class from the first reading, as a player would. The second reading
    // registers new skills under the same ids, and the old class must still reach its own levels.
    const auto ofPlayer = client.gameData->classTemplates.get(0);
    read(readSkillTemplates, practice::skillTemplates());
    EXPECT_TRUE(ofPlayer->skillTemplates.front()->skillAt(0));
}

TEST_F(TemplateReaders, FillTheItemTablesPartByPart) {
    readAllItems();
    int count = 0;
    for (const practice::ItemRange& range : practice::items())
        for (int place = 0; place < std::ssize(range.items); ++place, ++count) {
            const practice::Item& expected = range.items[place];
            // The ids within a range are consecutive, so an item's id is the first id of the range
            // plus its place.
            const ItemTemplatePtr item = client.itemTemplates->get(range.firstId + place);
            ASSERT_TRUE(item) << range.firstId + place;
            EXPECT_EQ(item->name, expected.name);
            EXPECT_EQ(item->description, expected.description);
            EXPECT_EQ((std::vector{item->type, item->gender, item->level, item->powerRequired, item->iconId,
                                   item->partId, int(item->stackable)}),
                      (std::vector{int(expected.type), expected.race, expected.level, expected.powerRequired,
                                   expected.icon, expected.part, int(expected.stackable)}));
        }
    // `count` has run over all ranges, so equal sizes mean that no item is missing and none was
    // added.
    EXPECT_EQ(client.itemTemplates->templates.size(), std::size_t(count));
    EXPECT_EQ(client.gameData->itemOptionTemplates.size(), std::ssize(practice::itemOptions()));
    EXPECT_GT(client.players->animatedHeads.front().size(), 1u);

    ItemOption large(client, 253, 5), thousands(client, 23, 5), unsignedValue(client, 7, -1),
        plain(client, 8, -1);
    // Option 253 adds 20000 to its value (5 becomes 20005) and option 23 multiplies it by 1000 (5
    // becomes 5000). Option 7 reads -1 as unsigned 16-bit, which is 65535, while option 8 keeps
    // -1.
    EXPECT_EQ((std::vector{large.value, thousands.value, unsignedValue.value, plain.value}),
              (std::vector{20005, 5000, 65535, -1}));
    // The two large forms also point to another option's template: 253 uses that of 6, and 23 that
    // of 7.
    EXPECT_EQ(large.optionTemplate->id, 6);
    EXPECT_EQ(thousands.optionTemplate->id, 7);
    // The id equals the table size, so it is the first one past the end. Such an option has no
    // template, and creating it must not fail.
    EXPECT_FALSE(ItemOption(client, client.gameData->itemOptionTemplates.size(), 1).optionTemplate);
}

TEST_F(TemplateReaders, ChangeNothingWhenARecordIsCut) {
    struct Case {
        void (*reader)(ClientInstance&, ByteReader&);
        Bytes record;
    };
    // Full tables come first, so that a reader that clears or replaces one before it fails would
    // be noticed below.
    read(readMapTemplates, practice::mapTemplates());
    read(readSkillTemplates, practice::skillTemplates());
    readAllItems();
    const auto sizes = [&] {
        return std::vector{std::ssize(client.map->mapNames), std::ssize(client.monsterTemplates->templates),
                           std::ssize(client.itemTemplates->templates),
                           std::ssize(client.skillRegistry->skills)};
    };
    const auto before = sizes();
    // The sizes alone would not reveal a table swapped for an equal one, so the address of the
    // first class is compared too.
    const ClassTemplate* const firstClass = client.gameData->classTemplates.find(0);
    for (const Case& one : {Case{readMapTemplates, practice::mapTemplates()},
                            {readSkillTemplates, practice::skillTemplates()},
                            {readItemTemplates, practice::itemTemplates(0)},
                            {readItemTemplates, practice::itemTemplates(1)},
                            {readItemTemplates, practice::itemTemplates(2)}})
        for (std::size_t length = 3; length < one.record.size(); length += 1 + length / 7) {
            // The copy starts at 1 to leave out the version byte, as `read` does. The lengths go
            // 3, 4, 5, 6, 7, 9, 11, 13, 15, 18 and so on: close together in the header, wider
            // apart later, and always short of the whole record.
            ByteReader in({one.record.begin() + 1, one.record.begin() + static_cast<std::ptrdiff_t>(length)});
            EXPECT_THROW(one.reader(client, in), MalformedMessage) << length;
        }
    EXPECT_EQ(sizes(), before);
    EXPECT_EQ(client.gameData->classTemplates.find(0), firstClass);
}
