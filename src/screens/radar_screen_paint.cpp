/*
 * Paints the radar window over the world in a fixed order of layers. paint() draws the world
 * first, then the window, the selected card with its description, the page arrows and the five
 * cells, so later parts lie over earlier ones. Places are counted from the window's corner, apart
 * from the text box, which has a corner of its own. Wherever a part narrows the clip it calls the
 * world's resetToScreen() afterwards, so that the next part isn't cut off. Nothing here changes
 * the screen's state; scroll, bob and fill widths are read as they stand.
 */
#include <string>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/image_region.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "screens/radar_card.h"
#include "screens/radar_screen.h"
#include "screens/world/world_screen.h"
#include "ui/info_popup.h"

void RadarScreen::paint(DrawSurface& g) {
    client.guard("-pnt-radaScr-null: ", [&] {
        client.world->paint(g);
        client.world->resetToScreen(g);
        paintWindow(g);
        if (selectedEntry) {
            paintSelectedCard(g);
            paintDescription(g);
        } else if (!showAll && activeEntries.empty()) {
            // Reached only with the filter on and no active card; an unselected card in the full
            // list gives no message.
            client.fonts->font(18).drawString(g, "Chưa dùng thẻ nào", window.x + 100, window.y + 60,
                                              alignCentre);
        }
        paintArrows(g);
        for (int cell = 0; cell < cellCount; ++cell) paintCell(g, cell);
    });
}

void RadarScreen::paintWindow(DrawSurface& g) {
    constexpr int choose = 1, signSide = 17;
    g.drawImage(pictures.window, window.x, window.y, 0);
    // The frame is tested because its size is needed to centre the bar on the window's top edge.
    // The fill is drawn whole and the clip shows its left progressWidth pixels.
    if (const ImagePtr& frame = pictures.barFrame) {
        const int x = window.x + 100 - frame->getWidth() / 2, y = window.y - frame->getHeight() / 2;
        g.drawImage(frame, x, y - 2, 0);
        g.setClip(x + 13, y + 3, progressWidth, frame->getHeight());
        g.drawImage(pictures.barFill, x + 13, y + 3, 0);
        client.world->resetToScreen(g);
    }
    for (std::size_t i = 0; i < pictures.buttons.size(); ++i) {
        const int x = window.x + radarPlace::buttons[i].x;
        // A held button adds true as 1: in a window at y 50 the first one moves from 247 to 248.
        const int y = window.y + radarPlace::buttons[i].y + buttonPressed[i];
        g.drawImage(pictures.buttons[i], x, y, 0);
        if (i == choose)
            g.drawRegion(pictures.listSign, 0, 0, signSide, signSide,
                         showAll ? RegionTransform::none : RegionTransform::flipped, x, y, 0);
    }
}

void RadarScreen::paintSelectedCard(DrawSurface& g) {
    const RadarCardPtr card = selectedEntry;
    g.setClip(window.x + 30, window.y + 13, 140, 109);
    card->paintIcon(g, window.x + 73, window.y + 114);
    client.world->resetToScreen(g);

    const std::string level = card->level > 0 ? "Lv." + std::to_string(card->level) : "";
    client.fonts->drawLineWithin(g, {4, level + " " + card->name}, window.x + 100, window.y + 15, alignCentre,
                                 140);
    client.fonts->font(18).drawString(g, "no." + std::to_string(card->number), window.x + 30, textBoxY - 2,
                                      alignLeft);

    const int gaugeX = window.x + 36, gaugeY = textBoxY + 10;
    g.drawImage(pictures.gaugeFrame, gaugeX, gaugeY, 0);
    // The clip grows upwards from a fixed bottom: a gaugeFill of 30 shows the strip from textBoxY
    // + 50 to textBoxY + 80.
    g.setClip(gaugeX, textBoxY + textBoxFullHeight - gaugeFill, 7, gaugeFill);
    g.drawImage(pictures.gaugeFill, gaugeX, gaugeY, 0);
    client.world->resetToScreen(g);
    // std::ssize is signed, so a negative frameKind is compared as such and never becomes a huge
    // index.
    if (card->frameKind >= 0 && card->frameKind < std::ssize(pictures.kindBadges))
        g.drawImage(pictures.kindBadges[static_cast<std::size_t>(card->frameKind)], window.x + 48,
                    textBoxY + 12, 0);
}

// Needs a selectedEntry, which paint() has tested. The text gets a tighter clip than its box: at
// full height the box may reach textBoxY + 88, the text only textBoxY + 86, so scrolled lines stay
// within the border.
void RadarScreen::paintDescription(DrawSurface& g) {
    g.setClip(textBoxX, textBoxY, textBoxWidth + 5, textBoxHeight + 8);
    g.drawImage(pictures.textBox, textBoxX, textBoxY, 0);
    client.world->resetToScreen(g);
    g.setClip(textBoxX, textBoxY + 1, textBoxWidth, textBoxHeight + 5);
    if (selectedEntry->infoPopup) selectedEntry->infoPopup->paintInPanel(g, textScroll);
    client.world->resetToScreen(g);
}

void RadarScreen::paintArrows(DrawSurface& g) {
    if (!showAll && activeEntries.size() <= cellCount) return;
    // Pages count from 1: on page 1 of 3 only the second arrow is drawn.
    const std::array hasPage = {page > 1, page < pageCount};
    for (std::size_t i = 0; i < hasPage.size(); ++i)
        if (hasPage[i])
            g.drawImage(pictures.arrows[i], window.x + radarPlace::arrows[i].x,
                        window.y + radarPlace::arrows[i].y + arrowPressed[i], 0);
}

void RadarScreen::paintCell(DrawSurface& g, int cell) {
    constexpr int selectionFrame = 7, activeFrame = 8, raised = 10;
    const bool isSelected = cell == selectedCell;
    const int x = window.x + radarPlace::cells.at(static_cast<std::size_t>(cell)).x;
    int y = window.y + radarPlace::cells.at(static_cast<std::size_t>(cell)).y;
    if (isSelected) {
        y += bob;
        // The mark bobs with the cell but is drawn before the cell is raised. With window.y 20 and
        // bob 1 the third cell starts at 138: the mark goes to 157, the card to 128.
        g.drawImage(pictures.selectionMark, x + 10, y + 19, 0);
        y -= raised;
    }
    const RadarCardPtr card = cardIn(cell);
    if (!card) {
        // The bool serves as the frame number, 0 for normal and 1 for selected.
        pictures.emptyCells->paintFrame(isSelected, x - 1, y - 1, RegionTransform::none, 0, g);
        return;
    }
    const auto paintFrame = [&](int frame) {
        pictures.cardCells->paintFrame(frame, x, y, RegionTransform::none, 0, g);
    };
    // The upper bound keeps a card's kind from drawing the selection or active frame, which share
    // the same strip.
    if (card->frameKind >= 0 && card->frameKind < selectionFrame) paintFrame(card->frameKind);
    client.smallImages->drawSmallImage(g, card->iconId, x + 14, y + 14, RegionTransform::none,
                                       DrawAnchors::CENTER);
    card->paintSparkles(g, x, y);
    if (card->level == 0) g.drawImage(pictures.cover, x, y, 0);
    if (isSelected) paintFrame(selectionFrame);
    if (card->inUse) paintFrame(activeFrame);
}
