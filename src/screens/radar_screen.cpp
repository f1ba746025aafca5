/*
 * Runs the card collection: pages of cells, a selected card with its text box, a filter and the
 * gauges. openRadar takes the cards and fillPage writes the ids of the current page into pageIds;
 * update then looks up the selected card from its cell. Keys and touches change page, cell or
 * scroll, and whatever shows another card folds the text box to height 0, from which update opens
 * it again. Choosing a card just sends a request.
 */
#include "screens/radar_screen.h"
#include "gfx/picture_files.h"

#include <algorithm>
#include <string>
#include <utility>

#include "base/game_sound.h"
#include "base/percent.h"
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/image_region.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/radar_card.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/text_prompt.h"
#include "world/scene.h"

namespace {

struct RadarKey {
    int key;
    void (*act)(RadarScreen& radar);
};
// Several keys pressed in one update act in the order of these rows. The lambdas capture nothing,
// which lets them be plain function pointers.
constexpr RadarKey radarKeys[] = {
    {keyState::down, [](RadarScreen& radar) { radar.scrollText(1); }},
    {keyState::up, [](RadarScreen& radar) { radar.scrollText(-1); }},
    {keyState::left, [](RadarScreen& radar) { radar.moveSelection(true); }},
    {keyState::right, [](RadarScreen& radar) { radar.moveSelection(false); }},
    {keyState::fire, [](RadarScreen& radar) { radar.doRadarAction(RadarScreen::Button::choose); }},
    {keyState::rightSoft, [](RadarScreen& radar) { radar.doRadarAction(RadarScreen::Button::close); }},
    {keyState::leftSoft, [](RadarScreen& radar) { radar.doRadarAction(RadarScreen::Button::filter); }},
};

}  // namespace

void RadarScreen::makeScreen() {
    window = {client.display->halfWidth - 120, client.display->halfHeight - 109};
    // Cards copy this place when they build their text, so this must be set before any card is
    // filled.
    textBoxX = client.display->halfWidth - 1;
    textBoxY = client.display->halfHeight - 80;

    const auto load = [this](int number) {
        return client.pictures->loadImage("/radar/" + std::to_string(number) + ".png");
    };
    const auto loadStrip = [&](int number, int side) {
        return std::make_shared<ImageRegion>(load(number), side, side);
    };
    constexpr int firstBadge = 7;
    pictures = {.window = load(0),
                .arrows = {load(1), load(2)},
                .selectionMark = load(4),
                .cover = load(5),
                .buttons = {load(16), load(6), load(15)},
                .kindBadges = {},
                .listSign = load(14),
                .textBox = load(18),
                .gaugeFill = load(19),
                .gaugeFrame = load(22),
                .barFrame = load(20),
                .barFill = load(21),
                .emptyCells = loadStrip(3, 30),
                .cardCells = loadStrip(17, 28),
                .sparkles = loadStrip(23, 11)};
    // The first badge is picture 7, the second 8, and so on through the array.
    for (int kind = 0; ImagePtr & badge : pictures.kindBadges) badge = load(firstBadge + kind++);
}

void RadarScreen::openRadar(const Cards& cards, int collected, int total) {
    constexpr int topOfArc = 2;
    entries = cards;
    setRadarArgs(collected, total);
    page = 1;
    selectedCell = topOfArc;
    showAll = true;
    filterActiveEntries();
    fillPage();
    pageCount = countPages();
}

// A snapshot: a card put in or out of use later changes the list when this runs again.
void RadarScreen::filterActiveEntries() {
    activeEntries.clear();
    std::ranges::copy_if(entries, std::back_inserter(activeEntries), &RadarCard::inUse);
}

void RadarScreen::switchToMe() {
    Screen::switchToMe();
    client.scene->camera.frozen = true;
}

void RadarScreen::onHide() {
    client.scene->camera.frozen = false;
}

void RadarScreen::update() {
    constexpr int opening = 4;
    client.guard("-upd-radaScr-null: ", [this] {
        // Four pixels an update until the box is fully open.
        textBoxHeight = std::min(textBoxHeight + opening, textBoxFullHeight);
        // The selected card follows its cell here, so between a change of cell and the next update
        // selectedEntry is still the former card, or null if that cell was empty.
        selectedEntry = cardIn(selectedCell);
        client.world->update();
        const int tick = client.stepClock->stepCounter;
        // Starting from 0, ten ticks give -1, -1, -2, -2, -3, -3 and then four times 0.
        if (tick % 10 > 5) {
            bob = 0;
        } else if (tick % 2 == 0) {
            --bob;
        }
        // On an empty cell both gauges keep their last values.
        if (!selectedEntry) return;
        if (pictures.gaugeFill)
            gaugeFill = pictures.gaugeFill->getHeight() *
                        percentOf(selectedEntry->progress, selectedEntry->maxProgress) / 100;
        if (pictures.barFill)
            progressWidth =
                pictures.barFill->getWidth() * percentOf(collectedCount, std::ssize(entries)) / 100;
    });
}

void RadarScreen::updateKey() {
    if (!client.textPrompt->showing && !client.menu->showing) updateTouch();
    // Each key is cleared before its action runs, so the action does not find it still pressed.
    // Keys without a row are dropped below.
    for (const RadarKey& row : radarKeys)
        if (std::exchange(client.controls->keysPressed.at(static_cast<std::size_t>(row.key)), false))
            row.act(*this);
    client.controls->clearKeyPressed();
}

void RadarScreen::updateTouch() {
    // Cleared on each call, so an arrow or button looks pressed just while the pointer holds it;
    // the tap does the action.
    arrowPressed = {};
    buttonPressed = {};
    if (client.controls->pointerHeld()) {
        const bool isTap = client.controls->isTapped();
        const auto isOn = [&](Place place, int margin, int side) {
            return client.controls->isPointerInRect(window.x + place.x - margin, window.y + place.y - margin,
                                                    side, side);
        };
        for (int cell = 0; const Place place : radarPlace::cells) {
            // A tap on the cell already selected is ignored, otherwise its text would fold up and
            // open again.
            if (isTap && cell != selectedCell && isOn(place, 0, 30)) {
                selectedCell = cell;
                fillPage();
            }
            ++cell;
        }
        for (std::size_t i = 0; i < arrowPressed.size(); ++i) {
            if (!isOn(radarPlace::arrows[i], 5, 20)) continue;
            arrowPressed[i] = !isTap;
            if (isTap) turnPage(i == 1);
        }
        for (std::size_t i = 0; i < buttonPressed.size(); ++i) {
            if (!isOn(radarPlace::buttons[i], 5, 20)) continue;
            buttonPressed[i] = !isTap;
            // The index becomes the action, so radarPlace::buttons must keep the order of Button.
            if (isTap) doRadarAction(static_cast<Button>(i));
        }
    }
    dragText();
}

void RadarScreen::dragText() {
    if (!client.controls->isPointerInRect(textBoxX, 0, textBoxWidth, textBoxY + textBoxHeight)) return;
    if (!client.controls->pointerDragged()) {
        dragLastY = 0;
        return;
    }
    // A dragLastY of 0 means that no drag is under way. The first update of a drag just notes the
    // place and scrolls by 0; after that, moving up from 100 to 90 scrolls the text by 10.
    if (dragLastY == 0) dragLastY = client.controls->pointerY;
    scrollTextBy(dragLastY - client.controls->pointerY);
    dragLastY = client.controls->pointerY;
}

void RadarScreen::scrollTextBy(int distance) {
    // Without a card or popup the limit is 0, which puts the text back to its top.
    const int limit = selectedEntry && selectedEntry->infoPopup ? selectedEntry->infoPopup->scrollLimit : 0;
    textScroll = std::clamp(textScroll + distance, 0, limit);
}

// Null for an empty cell. The cell must lie within pageIds, or at throws.
std::shared_ptr<RadarCard> RadarScreen::cardIn(int cell) const {
    return findRadarCard(shownEntries(), pageIds.at(static_cast<std::size_t>(cell)));
}

int RadarScreen::countPages() const {
    // Rounds up: with 5 cells, 11 cards give 15 / 5 = 3 pages. An empty list gives 0 pages, so
    // callers cannot count on at least one.
    return (static_cast<int>(shownEntries().size()) + cellCount - 1) / cellCount;
}

void RadarScreen::fillPage() {
    const Cards& cards = shownEntries();
    // Pages count from 1, and a page of 0 would wrap to a huge index. Cells past the end of the
    // list get -1.
    auto card = static_cast<std::size_t>((page - 1) * cellCount);
    for (int& id : pageIds) {
        id = card < cards.size() ? cards[card]->cardId : -1;
        ++card;
    }
    textScroll = textBoxHeight = 0;
    client.sound->playSound29();
}

// Steps within the page and turns it at the edge, entering the next page at its first cell and the
// one before at its last. It relies on pageCount, which turnPage counts afresh.
void RadarScreen::moveSelection(bool toLeft) {
    const int target = selectedCell + (toLeft ? -1 : 1);
    if (target >= 0 && target < cellCount) {
        selectedCell = target;
        textScroll = textBoxHeight = 0;
        return;
    }
    if (toLeft ? page <= 1 : page >= pageCount) return;
    page += toLeft ? -1 : 1;
    selectedCell = toLeft ? cellCount - 1 : 0;
    fillPage();
}

void RadarScreen::turnPage(bool forward) {
    pageCount = countPages();
    if (forward ? page >= pageCount : page <= 1) return;
    page += forward ? 1 : -1;
    fillPage();
}

void RadarScreen::toggleActiveFilter() {
    showAll = !showAll;
    // Back to the first page, because the present page number may not exist in the other list.
    page = 1;
    selectedCell = 0;
    pageCount = countPages();
    fillPage();
}

void RadarScreen::doRadarAction(Button action) {
    constexpr int chooseCard = 1;
    switch (action) {
        case Button::filter: toggleActiveFilter(); break;
        case Button::choose:
            // On an empty cell nothing is sent, though the sound below still plays.
            if (selectedEntry) client.requests->radarAction(chooseCard, selectedEntry->cardId);
            break;
        case Button::close: client.world->switchToMe(); break;
    }
    client.sound->playSound28();
}
