/*
 * Lists the account's characters in a panel and enters the game with the chosen one. buildRows
 * turns characterList into three parallel vectors (left edges, heights, enter buttons), so the
 * list must be filled and the panel placed before it runs. At each update, pointer presses are
 * handled first, then scrolling, and placeRows derives the heights anew from the scroller's
 * shownY. Touch, keys and scrolling all change the selection through selectRow, which keeps centre
 * and the backdrop in step with it.
 */
#include "screens/front/select_char_screen.h"

#include <algorithm>
#include <string>
#include <utility>

#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/picture_unpacker.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/front/front_view.h"
#include "screens/front/start_menu_screen.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/server_link.h"
#include "session/waiting.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "ui/popup_box.h"
#include "ui/top_hint.h"
#include "world/data/game_data.h"
#include "world/map/backdrop.h"
#include "world/people/posed_figure.h"

namespace {

// A row takes 70 pixels and its box 60, so 10 stay free between two boxes. Three rows make a view
// 210 high.
constexpr int rowPitch = 70;
constexpr int rowBoxHeight = 60;
constexpr int shownRows = 3;
constexpr int textWidth = 190;  // beside the figure

}  // namespace

void SelectCharScreen::setUp() {
    panel.x = client.display->screenWidth / 2 - panel.width / 2;
    panel.y = client.display->screenHeight / 2 - panel.height / 2;
    loadRaceImages();
}

void SelectCharScreen::loadRaceImages() {
    // The race number is both the file name and the slot, so a character's race can index
    // raceImages directly.
    for (std::size_t race = 0; race < raceImages.size(); ++race)
        client.unpacker->loadScaled("/bg/" + std::to_string(race) + ".png", raceImages[race]);
}

// The count must not exceed the size of characterList, or at() throws. Zero is allowed and leaves
// only the way back.
void SelectCharScreen::buildRows(int count) {
    const auto rows = static_cast<std::size_t>(count);
    const int x = panel.x + 20;
    rowX.assign(rows, x);
    rowY.assign(rows, 0);
    rowCommands.clear();
    for (std::size_t i = 0; i < rows; ++i)
        rowCommands.push_back(
            std::make_shared<Command>(client, "Vào game", this, enterAction, characterList.at(i).id,
                                      panel.width + x - client.screenShared->softKeyWidth - 34, 0));
    left = std::make_shared<Command>(client, "Trở ra", this, backAction, CommandParam{}, panel.x,
                                     panel.y + panel.height + rowYOffset);
    scroller.reset();
    scroller.setup(count, rowPitch, panel.x, panel.y + 50 + rowYOffset, panel.width, shownRows * rowPitch,
                   true, 1);
    // The old button belongs to the former list. selectRow sets a new one, but not when the list
    // is empty, so it has to be cleared here.
    centre = nullptr;
    // This reads shownY, so the scroller must have been reset and set up before.
    placeRows();
    // The selection outlives a new list if it still fits: row 4 becomes row 1 when only two
    // characters are left. The inner max keeps the upper bound at 0 for an empty list, since clamp
    // needs ordered bounds.
    selectRow(std::clamp(selectedRow, 0, std::max(0, count - 1)));
}

// With panel.y at 0 and nothing scrolled, row 2 gets 2 * 70 + 50 = 190 and its button 184. The box
// is painted at rowY + rowYOffset, here 155, so the button begins 29 below its top.
void SelectCharScreen::placeRows() {
    for (std::size_t i = 0; i < rowY.size(); ++i) {
        rowY[i] = rowPitch * static_cast<int>(i) + panel.y + 50 - scroller.shownY;
        rowCommands[i]->y = rowY[i] - 6;
    }
}

void SelectCharScreen::selectRow(int index) {
    if (rowCommands.empty()) return;  // nobody to choose from: only the way back
    // Steps past either end wrap round: with three rows, -1 selects row 2 and 3 selects row 0.
    selectedRow = index < 0 ? rowCount() - 1 : index >= rowCount() ? 0 : index;
    const auto row = static_cast<std::size_t>(selectedRow);
    centre = rowCommands[row];
    const auto race = static_cast<std::size_t>(characterList.at(row).race);
    client.backdrop->loadBackground(raceBackgrounds.at(race));
}

void SelectCharScreen::switchToMe() {
    client.serverLink->switchFrames.reset();
    client.topHint->clearTopHint();  // of who has just made a character
    client.gameData->reloadPartData();
    Screen::switchToMe();
    // The list is empty until the server has sent one, and front() must not be called then.
    if (!characterList.empty()) {
        const auto race = static_cast<std::size_t>(characterList.front().race);
        client.backdrop->loadBackground(raceBackgrounds.at(race));
    }
    client.login->restartAutoLogin();
}

void SelectCharScreen::update() {
    autoLoginStep(client);
    // Of ten steps, the counter's 0 to 2 give frame 0 and 3 to 9 give frame 1.
    poseFrame = client.stepClock->stepCounter % 10 > 2 ? 1 : 0;
    const bool isStopped =
        scroller.drag.flingSpeed != 0 || scroller.drag.stoppedFling;  // by a tap that is for no row
    for (int row = 0; row < rowCount() && !isStopped; ++row) {
        // A copy of the pointer keeps the command alive through its own perform, even if that
        // empties rowCommands.
        const CommandPtr command = rowCommands[static_cast<std::size_t>(row)];
        if (isRowInView(row) && command->isPointerIn()) command->perform();
    }
    selectTouchedRow();
    if (isScrolling()) scrollRows();
    Screen::update();
}

// A row counts as shown while its middle, 35 below its top, lies in the view. A row pushed 35
// pixels over the upper edge still takes presses, at 36 it no longer does.
bool SelectCharScreen::isRowInView(int row) const {
    const int top = rowY.at(static_cast<std::size_t>(row)) + rowYOffset;
    return top + rowPitch / 2 >= scroller.viewTop &&
           top + rowPitch / 2 < scroller.viewTop + scroller.viewHeight;
}

void SelectCharScreen::selectTouchedRow() {
    // On a list that scrolls, a drag moves the rows and must not select one. A short list has
    // nothing to move, so a drag selects there too.
    if (!client.controls->pointerDown() || (isScrolling() && client.controls->pointerDragged())) return;
    for (int i = 0; i < rowCount(); ++i) {
        const auto row = static_cast<std::size_t>(i);
        // Rows outside the view keep their rectangles, so without the first test a touch above or
        // below the list could select a hidden one.
        if (!isRowInView(i) ||
            !client.controls->isPointerInRect(rowX[row] + rowHitXOffset, rowY[row] + rowYOffset, panel.width,
                                              rowBoxHeight))
            continue;
        return selectRow(i);
    }
}

/// The list comes to rest with whole rows, and the selected one among them.
void SelectCharScreen::scrollRows() {
    scroller.targetY -= client.controls->wheelDelta * rowPitch;
    scroller.updatePointer();
    // Snapping waits until the finger is off and the fling is over, or it would fight both. The
    // target is clamped, then rounded to the nearest row: 100 gives 135 / 70 = 1 and so 70, while
    // 110 gives 145 / 70 = 2 and so 140.
    if (!scroller.drag.dragging && scroller.drag.flingSpeed == 0)
        scroller.targetY =
            (std::clamp(scroller.targetY, 0, scroller.maxY) + rowPitch / 2) / rowPitch * rowPitch;
    scroller.applyMomentum();
    placeRows();
    const int first = (scroller.targetY + rowPitch / 2) / rowPitch;
    // With row 2 on top, rows 2 to 4 are in view, so a selected row 0 moves to 2 and a selected
    // row 6 to 4.
    const int nearest = std::clamp(selectedRow, first, first + shownRows - 1);
    // Selecting loads a background, so it is done only on a change and not at each step.
    if (nearest != selectedRow) selectRow(nearest);
}

void SelectCharScreen::updateKey() {
    const auto& keys = client.controls->keysPressed;
    const int step = keys[keyState::up] ? -1 : keys[keyState::down] ? 1 : 0;
    if (step != 0) {
        selectRow(selectedRow + step);
        // selectedRow is read again here, because selectRow may have wrapped it to the other end.
        if (isScrolling()) scroller.scrollToItem(selectedRow * rowPitch);
    }
    Screen::updateKey();
    // The keys are cleared last, since the base class still has to see them.
    client.controls->clearKeyPressed();
}

void SelectCharScreen::paint(DrawSurface& g) {
    client.backdrop->paintMapBackdrop(g);
    g.resetOrigin();
    paintPopupBox(client, g, panel.x - 10, panel.y, panel.width + 20, panel.height, 0xFFFFFF,
                  BoxStyle::framed);
    if (isScrolling()) g.setClip(panel.x - 10, scroller.viewTop, panel.width + 20, scroller.viewHeight);
    for (int row = 0; row < rowCount(); ++row)
        client.guard("ERR paint character: ", [&] { paintRow(g, row); });
    const CommandPtr enterSelected = std::exchange(centre, nullptr);  // painted with its row
    Screen::paint(g);
    // Put back at once, because centre is the selected row's button outside of painting too.
    centre = enterSelected;
}

void SelectCharScreen::paintRow(DrawSurface& g, int row) {
    const auto place = static_cast<std::size_t>(row);
    const CharacterEntry& entry = characterList.at(place);
    const int x = rowX.at(place), y = rowY.at(place), top = y + rowYOffset, textRight = x + panel.width - 25;
    paintPopupBox(client, g, x - 20, top, panel.width, rowBoxHeight, 0xFFFFFF, BoxStyle::flat);
    // The picture may not be there. Its lower edge stands one pixel above that of the box,
    // whatever its height.
    if (const ImagePtr& home = raceImages.at(static_cast<std::size_t>(entry.race)))
        g.drawImageTopLeft(home, x - 19, top + rowBoxHeight - 1 - home->getHeight());

    constexpr int chosen = 6, other = 5;
    const GameFont& font = client.fonts->font(row == selectedRow ? chosen : other);
    // The button begins 29 below the top of the box, so the pitch below is at most (29 + 3 - 3) /
    // 2 = 14, or the font's height if that is less.
    const CommandPtr& enter = rowCommands.at(place);
    // Both lines stand between the edge and the button, but for the room below the letters.
    const int textY = top + 3, pitch = std::min(font.getHeight(), (enter->y + 3 - textY) / 2);
    const std::string power =
        client.texts->text(textKey::pointsOfPower) + " " + client.texts->formatShortNumber(entry.power);
    client.fonts->drawLineWithin(g, {font.id, entry.name}, textRight, textY, alignRight, textWidth);
    font.drawString(g, power, textRight, textY + pitch, alignRight);
    enter->paint(g);

    constexpr int facesRight = 1;
    PosedFigure(client, x + 30, y + 16, facesRight, poseFrame)
        .paint(g, entry.headId, entry.bodyId, entry.legId);
}

void SelectCharScreen::perform(int actionId, const CommandParam& param) {
    if (actionId == enterAction && selectedRow != -1) {
        // The id comes with the button and not from selectedRow, so a press on a row that isn't
        // selected enters with the right character.
        if (const auto& target = client.login->autoLoginTarget)
            target->follow(client.login->storedPlayer(), std::get<int>(param));
        client.waiting->hideWorldForLoading();
        client.waiting->startWatchdog();
        client.requests->selectCharacter(std::get<int>(param));
    } else if (actionId == backAction) {
        // buildRows keeps the selection where it can, so without this the next list would open on
        // the row chosen in this one.
        selectedRow = 0;
        client.login->leaveByHand();
        client.logout->resetToLoginScreen(*client.startMenuScreen);
    }
}
