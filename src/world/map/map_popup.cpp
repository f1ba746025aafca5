/*
 * Lays out, times and paints the labels that stand at places in the world. Text is split or
 * measured into lines and a text width, from which place() derives the box and its position. Each
 * update refreshes whether the label is out of view, counts down a tap and settles visibility;
 * paint() only reads these results. A label's command runs inside its update, so the loop over the
 * labels has to cope with a list that changes meanwhile.
 */
#include "world/map/map_popup.h"

#include <algorithm>
#include <cstdlib>

#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/info_popup.h"
#include "ui/popup_box.h"
#include "world/data/task_record.h"
#include "world/map/backdrop.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int popupLineHeight = 12;
constexpr int revealUpdates = 50;

// Rounds up to a multiple of ten: 61 becomes 70, 60 stays.
int raisedToTen(int size) {
    return (size + 9) / 10 * 10;
}

/// Labels of the first task's steps: shown only where the player may leave the map.
void followFirstTask(int step, bool& visible) {
    // Steps outside 0 to 5 leave the visibility as it was.
    if (step >= 0 && step <= 5) visible = step == 1;
}

}  // namespace

MapPopup::MapPopup(ClientInstance& instance, const std::string& text, int anchorX, int anchorY)
    : client(instance) {
    const int screenWidth = client.display->screenWidth;
    // A screen 128 px wide gives the whole width to the text; on others up to 9 characters get 60
    // px and longer texts 100.
    textWidth = screenWidth == 128 ? screenWidth : textLength(text) <= 9 ? 60 : 100;
    lines = client.fonts->font(5).splitToLines(text, textWidth - 10);
    place(anchorX, anchorY);
}

void MapPopup::setLines(const std::vector<std::string>& newLines, int anchorX, int anchorY) {
    lines = newLines;
    // Cleared first, or a wider earlier text would keep the box too wide.
    textWidth = 0;
    for (const std::string& line : lines)
        textWidth = std::max(textWidth, client.fonts->font(5).measureWidth(line));
    textWidth += 20;
    place(anchorX, anchorY);
}

// Centres the box over the anchor, then nudges it off the map's sides. The right margin is
// enforced last, so it wins on a map too narrow for both.
void MapPopup::place(int anchorX, int anchorY) {
    const int lineCount = static_cast<int>(lines.size());
    const int mapWidth = client.map->mapWidth * MapBackground::tileSize;
    boxWidth = raisedToTen(textWidth + 2);
    // Two lines need 37 px and get 40.
    boxHeight = raisedToTen(popupLineHeight * lineCount + 13);
    x = anchorX - textWidth / 2 - 1;
    y = anchorY - popupLineHeight * lineCount - 18;
    // Beside the left edge the box goes to the right of the anchor: anchor 12, text 60 and box 70
    // give x 46.
    if (anchorX >= 0 && anchorX <= MapBackground::tileSize) x = anchorX - textWidth / 2 + boxWidth / 2 + 29;
    if (anchorX >= mapWidth - MapBackground::tileSize && anchorX <= mapWidth) x -= boxWidth / 2 + 6;
    while (x <= 30) x += 2;
    while (x + boxWidth >= mapWidth - 30) x -= 2;
}

bool MapPopup::isOutOfView(const TaskRecord* task) const {
    const Camera& camera = client.scene->camera;
    if (y + boxHeight < camera.y || y > camera.y + client.display->screenHeight) return true;
    // During task 0 the view's edges decide; otherwise the box's middle must be within 100 px of
    // the player's x.
    if (task && task->taskId == 0)
        return x + boxWidth < camera.x || x > camera.x + client.display->screenWidth;
    return std::abs(x + boxWidth / 2 - client.players->getMyCharacter()->x) > 100;
}

void MapPopup::update() {
    // Holding a share keeps the task alive while the command below runs, as it is read again
    // afterwards.
    const std::shared_ptr<TaskRecord> task = client.players->getMyCharacter()->task;
    outOfView = isOutOfView(task.get());
    // Performs the command once, on the update that brings the countdown to 0; a countdown already
    // at 0 stays idle.
    if (pressCountdown > 0 && --pressCountdown == 0 && command) command->perform();
    if (!autoReveal) return;
    // Task 0 decides the visibility by its step, and the reveal counter stands still meanwhile.
    if (task && task->taskId == 0) {
        followFirstTask(task->stepIndex, visible);
    } else if (!visible && ++revealCounter >= revealUpdates) {
        visible = true;
    }
}

void MapPopup::paint(DrawSurface& g) {
    if (!visible || outOfView || client.infoPopups->currentPopup) return;
    const bool pressed = pressCountdown > 0;
    const int top = y - client.backdrop->groundOffset;
    paintRoundBox(g, x, top, boxWidth, boxHeight, pressed);
    // Centres the block of lines: in a box 40 px high, two lines start 8 px below its top.
    int lineY = top + boxHeight / 2 - popupLineHeight * static_cast<int>(lines.size()) / 2;
    for (const std::string& line : lines) {
        client.fonts->font(pressed ? 6 : 3).drawString(g, line, x + boxWidth / 2, lineY, alignCentre);
        lineY += popupLineHeight;
    }
}

void MapPopups::addText(int anchorX, int anchorY, const std::string& text) {
    add(std::make_shared<MapPopup>(client, text, anchorX, anchorY));
}

void MapPopups::updateAll() {
    // Goes by index and reads the size anew each round, so a command that clears the list ends the
    // loop cleanly.
    for (std::size_t i = 0; i < popups.size(); ++i) {
        const MapPopupPtr popup = popups[i];  // its command may change the map
        popup->update();
    }
}

void MapPopups::paintAll(DrawSurface& g) {
    for (const MapPopupPtr& popup : popups) popup->paint(g);
}
