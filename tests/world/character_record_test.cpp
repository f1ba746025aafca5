/*
 * Exercises the record of the player's own character: level and level text, the box, parts tried
 * on, a banner effect, map exits and the effects of a task step. The tests run on the PlayerOnMap
 * fixture and share its character and client; mostly they write fields directly, call one method
 * and read the fields back. The banner test goes the long way instead, through a received message
 * and then a step of the client.
 */
#include "base/record_store.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "tests/support/receive.h"
#include "tests/world/player_on_map.h"
#include "world/data/game_data.h"
#include "world/data/item.h"
#include "world/data/task_record.h"
#include "world/effects/effect_animation.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/players.h"

namespace {

using CharacterRecordTest = PlayerOnMap;

// Every call builds its own ItemTemplate, so two items with the same templateId share the number
// but not the object. Code that merges them has to compare the id, not the template pointer.
ItemPtr itemOf(int templateId, int quantity, bool stackable = true, int type = 0) {
    const auto item = std::make_shared<Item>();
    auto kind = std::make_shared<ItemTemplate>();
    kind->id = templateId;
    kind->stackable = stackable;
    kind->type = type;
    item->itemTemplate = kind;
    item->quantity = quantity;
    return item;
}

TEST_F(CharacterRecordTest, PowerGivesTheLevelAndItsShare) {
    struct Row {
        std::int64_t power;
        int level;
        std::int64_t percent;
    };
    // The level is the index of the highest threshold that the power has reached, and the share is
    // in hundredths of a percent, rounded down. For 999 that is (999 - 200) / (1000 - 200) =
    // 99.875 %, so 9987. Below the first threshold both stay 0. Above the last one there is no
    // next level to measure against, so 1001 already counts as full, and INT64_MAX must not
    // overflow on the way.
    client.gameData->levelThresholds = {100, 200, 1000};
    for (const Row& row :
         {Row{50, 0, 0}, Row{100, 0, 0}, Row{150, 0, 5000}, Row{200, 1, 0}, Row{999, 1, 9987},
          Row{1000, 2, 0}, Row{1001, 2, 10000}, Row{INT64_MAX, 2, 10000}}) {
        me->power = row.power;
        me->updateLevelFromPower();
        EXPECT_EQ(me->levelIndex, row.level) << row.power;
        EXPECT_EQ(me->levelPercent, row.percent) << row.power;
    }

    // Without level names the text is empty, even though the index is still 2 from the last row
    // above.
    EXPECT_EQ(me->levelText(), "");
    me->levelNames = {"Tân binh", "Chiến binh dũng cảm cấp 2"};
    me->levelIndex = 0;
    me->levelPercent = 1250;
    EXPECT_EQ(me->levelText(), "Tân binh+12.50%");
    // An index past the two names is pulled back to the last one, and levelText() writes the
    // corrected value into levelIndex. The long name also shows that "cấp 2" is shortened to "c2".
    me->levelIndex = 9;
    EXPECT_EQ(me->levelText(), "Chiến binh dũng cảm c2+12.50%");
    EXPECT_EQ(me->levelIndex, 1);
}

TEST_F(CharacterRecordTest, TheBoxIsMergedAndClosedUp) {
    const ItemPtr stone = itemOf(5, 3), moreStone = itemOf(5, 4), sword = itemOf(6, 1, false);
    // Neither of these may join the stack of stones although the template id is the same: the
    // keepsake differs in isNotSellable, and adding to INT32_MAX would overflow the quantity.
    const ItemPtr keepsake = itemOf(5, 9), vast = itemOf(5, INT32_MAX);
    keepsake->isNotSellable = true;
    moreStone->index = 0;  // the server may be wrong about the slot
    me->box = {nullptr, sword, stone, keepsake, nullptr, moreStone, vast};
    me->sortBox();
    // The remaining items keep their order, the gaps move to the end and the box keeps its seven
    // slots. The first stone takes up the other stack, 3 + 4 = 7, and each item's index has to
    // follow its new slot, as the keepsake shows.
    EXPECT_EQ(me->box, (std::vector<ItemPtr>{sword, stone, keepsake, vast, nullptr, nullptr, nullptr}));
    EXPECT_EQ(stone->quantity, 7);
    EXPECT_EQ(keepsake->index, 2);
}

TEST_F(CharacterRecordTest, PartsThatWereTriedOnAreGivenBackOnce) {
    me->race = 1;
    me->setDefaultBodyLeg();
    EXPECT_EQ((std::array{me->bodyId, me->legId}), (std::array{59, 60}));
    me->race = 3;
    me->setDefaultBodyLeg();
    EXPECT_EQ((std::array{me->bodyId, me->legId}), (std::array{59, 60}));

    me->setParts(1, 2, 3, 4);
    me->saveParts();
    // A part of -1 means no change, so only head and leg are replaced here.
    me->setParts(10, -1, 30, -1);
    EXPECT_EQ((std::array{me->headId, me->bodyId, me->legId, me->bagId}), (std::array{10, 2, 30, 4}));
    me->restoreSavedParts();
    // The first restore uses up the saved set. The second must do nothing, or it would overwrite
    // the head 7 with the saved 1.
    me->headId = 7;
    me->restoreSavedParts();
    EXPECT_EQ((std::array{me->headId, me->bodyId, me->legId, me->bagId}), (std::array{7, 2, 3, 4}));
}

TEST_F(CharacterRecordTest, ANewBannerTakesThePlaceOfTheOldOne) {
    constexpr int ofPlayer = 2;
    // Sends one banner message, lets the client take a step and returns the id of the effect then
    // held, or 0 for none. The fields must be written in the order in which the handler reads
    // them.
    const auto show = [&](int banner, int seconds) {
        receive(client, Cmd::banner, [&](ByteWriter& out) {
            out.writeByte(ofPlayer);
            out.writeInt(me->charId);
            out.writeByte(seconds);
            out.writeShort(banner);
        });
        step();
        return me->holdEffectB ? me->holdEffectB->effectId : 0;
    };
    EXPECT_EQ(show(1, 100), 1);
    EXPECT_EQ(show(2, 1), 2);
    // Banner 2 came with one second of its own. If it had inherited the 100 seconds of banner 1,
    // the effect would still be held here.
    step(60);
    EXPECT_FALSE(me->holdEffectB);
}

TEST_F(CharacterRecordTest, ExitsOpenWithTheFirstTask) {
    // Both exits cover the same area, so altKind alone decides which of the two searches finds
    // which. Each waypoint is added together with a popup.
    const auto addExit = [&](bool altKind) {
        const auto exit = std::make_shared<MapWaypoint>(client);
        exit->x1 = 380, exit->x2 = 420, exit->y1 = 0, exit->y2 = 400;
        exit->enterable = true;
        exit->altKind = altKind;
        client.map->waypoints.push_back(exit);
        client.mapPopups->add(std::make_shared<MapPopup>(client));
        return exit;
    };
    const MapWaypointPtr exit = addExit(false), altExit = addExit(true);
    EXPECT_EQ(me->findMapExitHere(), exit);
    EXPECT_EQ(me->findMapExitHereAlt(), altExit);
    // With no task the exit was open. Once there is a task record, step 5 keeps it closed and step
    // 6 opens it.
    me->task = std::make_shared<TaskRecord>();
    me->task->stepIndex = 5;
    EXPECT_FALSE(me->findMapExitHere());
    me->task->stepIndex = 6;
    EXPECT_EQ(me->findMapExitHere(), exit);
    // An exit also depends on its popup: the waypoint is still enterable, but the search no longer
    // returns it.
    client.mapPopups->popups[0]->visible = false;
    EXPECT_FALSE(me->findMapExitHereAlt());
}

TEST_F(CharacterRecordTest, ATaskStepHandsOutControlsAndTabs) {
    client.texts->setLanguage(0);
    me->task = std::make_shared<TaskRecord>();
    TaskRecord& task = *me->task;
    task.stepIndex = 9;
    client.players->onTaskStep(true);  // without hints
    // Step 9 lies past the two hints, so the index is pulled back to 1, the last valid one. The
    // call before this has to cope with an empty list.
    task.stepHints = {"a", "b"};
    client.players->onTaskStep(true);
    EXPECT_EQ(task.stepIndex, 1);
    EXPECT_FALSE(me->pastIntroTasks);
    EXPECT_FALSE(client.players->beanButtonsAllowed);
    EXPECT_EQ(client.players->tutorialHudState, -1);
    EXPECT_EQ(client.panel->mainTabTitles().size(), 4u);

    // Task 12 lies past the introduction: the flag turns true, a fifth main tab appears and "aa"
    // is stored under "fake".
    task.taskId = 12;
    client.players->onTaskStep(false);
    EXPECT_TRUE(me->pastIntroTasks);
    EXPECT_EQ(client.panel->mainTabTitles().size(), 5u);
    EXPECT_EQ(client.records->loadString("fake"), "aa");

    const ItemPtr letter = itemOf(1, 1, false, 8), bean = itemOf(2, 1, true, 6);
    me->bag = {letter, bean};
    // Clearing the task removes the item of type 8 but leaves its slot empty, so the bean keeps
    // its place in the bag.
    client.players->clearTask();
    EXPECT_EQ(me->bag, (std::vector<ItemPtr>{nullptr, bean}));
    EXPECT_TRUE(me->useFirstType6Item());
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 1);
    me->bag.clear();
    EXPECT_FALSE(me->useFirstType6Item());

    client.players->resetMyCharacter();  // the next player may be past the first task
    EXPECT_TRUE(client.players->beanButtonsAllowed);
}

}  // namespace
