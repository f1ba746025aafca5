/*
 * Drives a DragScroller with pointer events and checks taps, flings, stretched ends and picking by
 * holding still. The helpers put an event into client.controls and then run one step, in which the
 * list reads the pointer and moves on by its momentum. The list sees nothing between steps, so the
 * number of steps counts as much as the positions.
 */
#include "ui/drag_scroller.h"

#include "tests/ui/widget_fixture.h"
#include "ui/controls.h"

/// Twenty rows of 20 in a view of 100: it scrolls by at most 300.
class Scroller : public WidgetTest {
protected:
    Scroller() : list(client) { list.setup(20, 20, 100, 50, 100, 100, true, 1); }

    ScrollResult step() {
        // The result is taken before momentum moves the list, so it tells what the pointer did in
        // this step.
        const ScrollResult result = list.updatePointer();
        list.applyMomentum();
        return result;
    }
    ScrollResult press(int y) {
        client.controls->onPointerPressed(150, y);
        return step();
    }
    ScrollResult drag(int y) {
        client.controls->onPointerDragged(150, y);
        return step();
    }
    ScrollResult release(int y) {
        client.controls->onPointerReleased(150, y);
        return step();
    }
    void rest() {
        for (int i = 0; i < 100; ++i) step();
    }

    DragScroller list;
};

TEST_F(Scroller, ATapChoosesTheRowUnderTheFingerOnce) {
    list.targetY = list.shownY = 40;
    press(75);
    // The view begins at 50 and is scrolled by 40: (75 - 50 + 40) / 20 = 3.
    const ScrollResult result = release(75);
    EXPECT_TRUE(result.clicked);
    EXPECT_EQ(result.selected, 3);
    // The list uses up the release when it reports the tap, so the next step cannot report it
    // again.
    EXPECT_FALSE(client.controls->pointerReleased());
    EXPECT_FALSE(step().clicked);
    press(20);
    EXPECT_FALSE(release(20).clicked) << "outside the view";
}

TEST_F(Scroller, AFlingRunsOnAndATapOnlyStopsIt) {
    press(140);
    drag(120);
    drag(100);
    EXPECT_EQ(list.shownY, 40);
    EXPECT_FALSE(release(80).clicked);
    step();
    EXPECT_GT(list.drag.flingSpeed, 0);
    // Touching a running list only halts it, so the release that follows chooses no row.
    press(100);
    const int stoppedAt = list.shownY;
    EXPECT_FALSE(release(100).clicked);
    rest();
    EXPECT_NEAR(list.shownY, stoppedAt, 20);

    press(140);
    drag(120);
    drag(100);
    // Taken before the release, so the 81 below covers everything that happens from the release
    // on.
    const int start = list.shownY;
    release(80);
    rest();
    EXPECT_EQ(list.shownY, start + 81);
}

TEST_F(Scroller, TheEndsStretchAndEaseBack) {
    press(60);
    drag(80);
    drag(100);
    // The finger has gone down by 40, but past its start the list follows by only 30.
    EXPECT_EQ(list.shownY, -30);
    release(130);
    rest();
    EXPECT_EQ(list.shownY, 0);

    press(60);
    drag(75);
    EXPECT_TRUE(release(75).clicked) << "a tap with an unsteady finger";
    rest();
    EXPECT_EQ(list.shownY, 0);
}

TEST_F(Scroller, ADragEndsAlsoWhereSomebodyElseTookItsRelease) {
    press(60);
    // The release never reaches the list; it has to notice by itself that no pointer is down.
    client.controls->clearPointerState();
    EXPECT_FALSE(step().dragging);
}

TEST_F(Scroller, HoldingStillPicksARowUntilTheFingerMoves) {
    press(95);
    // Repeating the same position lets six steps pass without movement. The row is (95 - 50) / 20
    // = 2, and a move of two units gives it up again.
    for (int i = 0; i < 6; ++i) drag(95);
    EXPECT_EQ(list.selected, 2);
    drag(93);
    EXPECT_EQ(list.selected, -1);
    release(93);

    list.setup(30, 40, 100, 50, 120, 100, true, 3);
    press(95);
    for (int i = 0; i < 6; ++i) drag(95);
    const ScrollResult result = release(95);
    EXPECT_TRUE(result.clicked);
    // Column (150 - 100) / 40 = 1 and row (95 - 50) / 40 = 1, with three entries to a row.
    EXPECT_EQ(result.selected, 1 + 3 * 1);
}
