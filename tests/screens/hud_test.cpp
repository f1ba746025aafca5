/*
 * Checks what the world screen lays over the map, and the input and texts that belong to it: bars,
 * the power number, the stick, flying texts, sparks, the ticker and the skill slots. The fixture
 * starts a client for each test and lays the screen out. A test then sets fields of the player or
 * of the client's parts directly, calls a paint or update method and looks at the result. Painting
 * is judged by the boxes that paintedBoxes records, so sizes and places count here and colours
 * don't. Requests to the server are counted in sent.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "automation/boss_notice.h"
#include "automation/mod_hud.h"
#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "requests/command_codes.h"
#include "screens/world/analog_pad.h"
#include "tests/support/painted_boxes.h"
#include "tests/support/started_client.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "world/effects/flying_texts.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

using Numbers = std::vector<int>;

class HudTest : public StartedClient {
protected:
    HudTest() { world.initLayout(-1, -1); }

    /// Lengths of the bars in the order in which they are painted: HP lost, HP, KI lost, KI.
    template <class Paint>
    Numbers barLengths(Paint paint) {
        Numbers lengths;
        for (const PaintedBox& box : paintedBoxes(*client.surface, [&](DrawSurface& g) {
                 world.resetToScreen(g);
                 paint(g);
             })) {
            const float height = box.bottom - box.top;
            // Bars are told from everything else by their height alone. If the painting changes
            // these heights, the list comes out empty rather than with wrong lengths. Lengths are
            // cut to whole pixels, so 49.5 counts as 49.
            if (height == 10 || height == 6) lengths.push_back(static_cast<int>(box.right - box.left));
        }
        return lengths;
    }
    // Skills get nothing but a template id and go, in the order given, into hotkeySkills alone;
    // player.skills stays as it was.
    void learn(const Numbers& templateIds) {
        for (const int id : templateIds) {
            const auto skill = std::make_shared<Skill>();
            skill->skillTemplate = std::make_shared<SkillTemplate>();
            skill->skillTemplate->templateId = id;
            player.hotkeySkills.push_back(skill);
        }
    }
};

TEST_F(HudTest, BarsShowWhatIsLeftOfWhomeverTheyBelongTo) {
    const auto lengthsOf = [&](const Character& who) {
        return barLengths([&](DrawSurface& g) { world.paintInfoBox(g, who); });
    };
    client.stepClock->stepCounter = 0;
    player.charId = 1;
    player.hpMax = player.mpMax = 200;
    player.hp = player.mp = 100;
    client.players->bars.shownHp = client.players->bars.shownMp = 150;
    // A full HP bar is 66 long: the shown 150 of 200 gives 49.5, the real 100 gives 33. For KI it
    // is 59, which gives 44.25 and 29.5. The longer bar is painted first, so the part that sticks
    // out is the loss.
    EXPECT_EQ(lengthsOf(player), (Numbers{49, 33, 44, 29}));

    Character other(client);
    other.charId = 2;
    // The maximum fits into 64 bits, but half of it times 66 pixels doesn't. The length has to
    // come out as 33 all the same.
    other.hpMax = std::int64_t{1} << 62;
    other.hp = other.hpMax / 2;
    other.hpShown = other.hpMax;
    other.sizePercent = 50;
    EXPECT_EQ(lengthsOf(other), (Numbers{66, 33, 29, 29}));
    EXPECT_EQ(barLengths([&](DrawSurface& g) { world.paintMirroredBars(g, other); }),
              (Numbers{66, 33, 29, 29}));
    // Without a maximum there is nothing to divide by: both HP bars are left out and the KI bars
    // stay.
    other.hpMax = 0;
    EXPECT_EQ(lengthsOf(other), (Numbers{29, 29}));
}

TEST_F(HudTest, ALongNumberStaysOnItsPlate) {
    constexpr float barsBottom = 26, plateRight = 80;
    player.power = 999'999'999'999'999;
    const auto boxes = paintedBoxes(*client.surface, [&](DrawSurface& g) { world.paintTopInfo(g); });
    int digits = 0;
    for (const PaintedBox& box : boxes) {
        // What begins above 20 or doesn't reach below the bars is no digit. The count keeps the
        // test from passing when nothing gets through this filter.
        if (box.top < 20 || box.bottom <= barsBottom) continue;
        EXPECT_LE(box.right, plateRight);
        ++digits;
    }
    EXPECT_GT(digits, 0);
}

TEST_F(HudTest, TheStickHoldsTheKeysOfItsDirection) {
    struct Pull {
        int dx, dy;
        Numbers keys;
    };
    // Offsets from the point of the press. The pull 3, 4 is only 5 long and holds nothing. Keys
    // stand in ascending order of their index, because held is collected that way.
    const Pull pulls[] = {{3, 4, {}},
                          {30, 0, {keyState::right}},
                          {40, 20, {}},
                          {20, 30, {keyState::right}},
                          {0, 30, {keyState::down}},
                          {-30, 0, {keyState::left}},
                          {-30, -30, {keyState::up, keyState::left}},
                          {0, -30, {keyState::up}},
                          {10, -10, {keyState::up, keyState::right}}};
    AnalogPad& pad = *client.analogPad;
    world.analogMode = true;
    for (const Pull& pull : pulls) {
        SCOPED_TRACE(std::to_string(pull.dx) + ", " + std::to_string(pull.dy));
        client.controls->clearPointerState();
        client.controls->onPointerPressed(80, 200);
        pad.updatePad();
        client.controls->pointerX += pull.dx;
        client.controls->pointerY += pull.dy;
        pad.updatePad();
        Numbers held;
        for (int key = 0; key < keyState::count; ++key)
            if (client.controls->keysHeld[static_cast<std::size_t>(key)]) held.push_back(key);
        EXPECT_EQ(held, pull.keys);
        EXPECT_LE(std::hypot(pad.knobX - pad.baseX, pad.knobY - pad.baseY), pad.radius * 1.5);
        client.controls->onPointerReleased(client.controls->pointerX, client.controls->pointerY);
        pad.updatePad();
        EXPECT_FALSE(pad.padActive);
        EXPECT_EQ(std::ranges::count(client.controls->keysHeld, true), 0);
    }
    client.controls->onPointerPressed(300, 200);
    client.controls->pointerX = 80;
    pad.updatePad();
    EXPECT_FALSE(pad.padActive) << "the press began elsewhere";
}

TEST_F(HudTest, RisingTextsStopOneAboveTheOther) {
    // The texts at 100, 110 and 105 are in each other's way and get the limits 10, 20 and 30. The
    // one at 125 is 15 from its nearest neighbour and begins at 10 again, as does the one that
    // doesn't rise. The sixth isn't kept, hence five limits.
    for (const int x : {100, 110, 105, 125}) client.flyingTexts->addFlyingText("1", x, 50, 0, -1, 0);
    client.flyingTexts->addFlyingText("sinks", 100, 50, 0, 0, 0);
    client.flyingTexts->addFlyingText("no place left", 100, 50, 0, -1, 0);
    Numbers limits;
    for (const FlyingText& text : client.flyingTexts->flyingTexts) limits.push_back(text.limit);
    EXPECT_EQ(limits, (Numbers{10, 20, 30, 10, 10}));
}

TEST_F(HudTest, SparksAreSeenUntilTheyGoOut) {
    FlyingTexts& texts = *client.flyingTexts;
    texts.resetSparks();
    host.step();
    texts.addHitSpark(100, 50, 1);
    const auto seen = [&] {
        return paintedBoxes(*client.surface, [&](DrawSurface& g) { texts.paintSparks(g); }).size();
    };
    // The spark is painted at ages 0 to 5, and the sixth update takes it away.
    for (int age = 0; age < 6; ++age) {
        EXPECT_EQ(seen(), 1U) << age;
        texts.updateHitSparks();
    }
    EXPECT_EQ(seen(), 0U);
}

TEST_F(HudTest, AnnouncementsDarkenTheSkyAndTellOfBosses) {
    world.addTickerText("Chợ đã mở cửa");
    EXPECT_FALSE(client.sky->tickerDark);
    world.addTickerText("!BOSS Rồng Đất vừa xuất hiện tại Vườn Trên Mây khu vực 3");
    EXPECT_TRUE(client.sky->tickerDark);
    // The exclamation mark is a sign for the sky and is cut off before the text is kept.
    EXPECT_TRUE(world.ticker.texts.back().starts_with("BOSS"));
    ASSERT_EQ(client.modHud->bossNotices.size(), 1U);
    EXPECT_EQ(client.modHud->bossNotices[0]->bossName, "Rồng Đất");

    world.startNumberSpin("70é1", "");
    Numbers targets;
    for (const SpinDigit& digit : world.spin.digits) targets.push_back(digit.target);
    EXPECT_EQ(targets, (Numbers{7, 0, 0, 0}));
}

TEST_F(HudTest, SlotsTakeWhatTheServerKept) {
    const auto ids = [](const WorldScreen::SkillSlots& slots) {
        Numbers result;
        for (const SkillPtr& skill : slots) result.push_back(skill ? skill->skillTemplate->templateId : -1);
        return result;
    };
    learn({7, 3, 5});
    world.sortSkillsById();
    // 255 is an empty slot and 9 a skill he hasn't learnt; both give -1, while 5 may stand twice.
    // Taking over the server's list sends nothing back.
    world.loadKeySkills({5, 255, 5, 9});
    EXPECT_EQ(ids(world.skills.keySkills), (Numbers{5, -1, 5, -1, -1, -1, -1, -1, -1, -1}));
    EXPECT_EQ(sent.count(Cmd::skillBar), 0);
    // With nothing kept, the slots are filled from the sorted skills, and that choice is sent
    // once.
    world.loadKeySkills({});
    EXPECT_EQ(ids(world.skills.keySkills), (Numbers{3, 5, 7, -1, -1, -1, -1, -1, -1, -1}));
    EXPECT_EQ(sent.count(Cmd::skillBar), 1);
    world.skillBar.x = -200;
    world.update();
    EXPECT_GE(world.skillBar.x, 0) << "a bar with a choice is shown";

    client.map->mapId = 113;
    world.chooseSkill(player.hotkeySkills[1]);
    EXPECT_FALSE(player.selectedSkill) << "who only watches keeps his skill";
    // Neither an empty answer nor the unknown id 99 leaves him without a skill: both end at the
    // first one, even on the map where chooseSkill has just refused.
    world.loadCurrentSkill({});
    world.loadCurrentSkill({99});
    EXPECT_EQ(player.selectedSkill, player.hotkeySkills[0]);
    EXPECT_EQ(sent.count(Cmd::selectSkill), 2);
}

}  // namespace
