/*
 * Drives the hand that shows the player what to do next in a lesson, on a headless client.
 * chooseHintTarget works out from the task, the open panel and the monsters where the hand goes
 * and whether it shows, updateTaskHint moves its tapping on, and paintTaskHint draws it. The tests
 * set that state directly and read back the point, the glow and the flags. Panel and task carry
 * over from one step of a test to the next, so their order matters.
 */
#include "panels/task_hint.h"

#include <gtest/gtest.h>

#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "panels/game_panel.h"
#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/painted_boxes.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "world/data/task_record.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

class TaskHintTest : public testing::Test {
protected:
    void startTask(int id, int step) {
        player.task = std::make_shared<TaskRecord>();
        player.task->taskId = id;
        player.task->stepIndex = step;
        client.dialogs->currentScreen = client.world.get();
    }
    void update(int count) {
        for (; count > 0; --count) hint.updateTaskHint();
    }
    void expectPoint(int x, int y) {
        EXPECT_EQ(hint.hintX, x);
        EXPECT_EQ(hint.hintY, y);
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    TaskHint& hint = *client.taskHint;
    Character& player = *client.players->getMyCharacter();
};

TEST_F(TaskHintTest, TapsOnceOrTwiceAndComesBack) {
    update(51);
    EXPECT_FALSE(hint.hintGlow);
    update(1);
    EXPECT_TRUE(hint.hintGlow);
    expectPoint(4, -4);
    update(2);
    EXPECT_FALSE(hint.hintAnimating);
    expectPoint(0, 0);

    startTask(1, 0);  // a hunt, where monsters are tapped twice
    // Sixty updates are enough for the whole round, since the single tap above was over after 54.
    int glowing = 0;
    for (int i = 0; i < 60; ++i) {
        update(1);
        glowing += hint.hintGlow;
    }
    EXPECT_EQ(glowing, 4);
    EXPECT_FALSE(hint.hintAnimating);
    expectPoint(0, 0);
}

TEST_F(TaskHintTest, LeadsThroughThePanelAndHidesWithoutATask) {
    GamePanel& panel = *client.panel;
    panel.setType(PanelKind::chest, PanelPlacement::left);
    panel.tab = 0;
    panel.isShown = true;
    panel.closeButton = std::make_shared<Command>(client, "", nullptr, 0, CommandParam{}, 150, 3);
    startTask(0, 3);
    hint.chooseHintTarget();
    EXPECT_TRUE(hint.hintOn && hint.hintHandShown);
    expectPoint(164, 112);  // the first thing, below the pages
    panel.tab = 1;
    hint.chooseHintTarget();
    expectPoint(panel.tabsX() + 10, 65);
    panel.kind = PanelKind::achievements;
    hint.chooseHintTarget();
    EXPECT_FALSE(hint.hintHandShown) << "that panel has nothing to do with the lesson";
    startTask(0, 4);
    hint.chooseHintTarget();
    // The close button was put at (150, 3), and the hand goes 5 further both ways: (155, 8).
    expectPoint(155, 8);
    startTask(3, 0);
    player.mp = 1;
    panel.kind = PanelKind::main;
    // The panel is still on tab 1 here, where the hand points into the list; on tab 2 it falls
    // back to the close button.
    hint.chooseHintTarget();
    expectPoint(panel.listX + 100, 65);
    panel.tab = 2;
    hint.chooseHintTarget();
    expectPoint(155, 8);

    player.task = nullptr;
    hint.hintStyle = 1;
    hint.chooseHintTarget();
    EXPECT_FALSE(hint.hintOn || hint.hintHandShown);
    EXPECT_EQ(hint.hintStyle, 0) << "the words of a double tap would rise for ever";
}

TEST_F(TaskHintTest, ShowsNoHandWhileThePlayerIsOffTheMap) {
    client.hudImages->handCursorImage = Image::createBlankImage(client, 16, 16);
    startTask(0, 1);
    hint.hintHandShown = true;
    const auto isHandPainted = [this] {
        return !paintedBoxes(*client.surface, [this](DrawSurface& g) { hint.paintTaskHint(g); }).empty();
    };
    // Without this first look, a hand that is never painted would pass the rest.
    EXPECT_TRUE(isHandPainted());
    for (bool* const away : {&player.away.inTransport, &player.away.vanished}) {
        *away = true;
        EXPECT_FALSE(isHandPainted());
        *away = false;
    }
}

TEST_F(TaskHintTest, FollowsOneMonsterUntilItIsGone) {
    // Monsters at 100, 200 and 300, the first already gone: a hint that simply took the first in
    // the list would show 100.
    for (const int x : {100, 200, 300}) {
        auto monster = std::make_shared<Monster>(client);
        monster->x = x;
        monster->state = x == 100 ? MonsterState::Gone : MonsterState::Stand;
        client.scene->monsters.push_back(monster);
    }
    hint.pointAtMarkedMonster();
    // The second call must stay with the monster at 200 and not move on to 300.
    hint.pointAtMarkedMonster();
    expectPoint(200, 5);

    startTask(1, 0);
    client.scene->taskMapIds = {client.map->mapId + 1};
    player.taskTargetX = 90;
    hint.chooseHintTarget();
    EXPECT_FALSE(hint.hintOn) << "the server's arrow shows the way to where it lives";
    client.scene->taskMapIds = {client.map->mapId};
    hint.chooseHintTarget();
    expectPoint(200, 5);
    // This is the monster at 200. Three calls leave room to let go of it and find the next, the
    // one at 300.
    client.scene->monsters[1]->state = MonsterState::Gone;
    for (int i = 0; i < 3; ++i) hint.pointAtMarkedMonster();
    expectPoint(300, 5);
}

}  // namespace
