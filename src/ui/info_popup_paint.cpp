
/*
 * Draws a popup from the state that its update and input code has set. paint() puts down box,
 * portrait and icon, then the scrolled lines, and last the marks, stars and commands, which stay
 * fixed. paintInPanel() draws just the lines, because there the panel supplies the surroundings
 * and the scroll offset. Both share paintLines(), which reads the markup line by line at paint
 * time. The countdown is the one piece of state that painting changes.
 */
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/moved_origin.h"
#include "gfx/painted_on.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/paint_helper.h"
#include "ui/panel_base.h"
#include "ui/popup_box.h"
#include "ui/world_base.h"
#include "world/people/npc_character.h"

void InfoPopup::paint(DrawSurface& g) {
    const int freeBand = 14 + bottomInset - textTopInset;  // below the lines
    // While a scene starts, the popup is left out unless a talk is open.
    const bool flashes = client.dialogs->world->isSceneStarting() && !client.infoPopups->currentPopup;
    const bool placed = x > 0 && y > 0;
    if (flashes || (!placed && !client.dialogs->panel->isShown)) return;

    g.resetOrigin();
    paintPopupBox(client, g, x, y, width + 2, height, 0xFFFFFF, BoxStyle::flat);
    // Portrait and icon sit one pixel lower for 3 of every 10 steps, which makes them bob.
    const int bob = client.stepClock->stepCounter % 10 < 3 ? 1 : 0;
    if (npc)
        client.smallImages->drawSmallImage(g, npc->portraitId, x + 14, y + bob, RegionTransform::none,
                                           DrawAnchors::BOTTOM_LEFT);
    if (icon != 0)
        client.smallImages->drawSmallImage(g, icon, x + (width + 2) / 2, y + bob + height - 15,
                                           RegionTransform::none, DrawAnchors::CENTER);
    {
        const PaintedOn white(g, Ground::light);
        const MovedOrigin scrolled(g, 0, scrollable ? -scroller.shownY : 0);
        // The clip is given in the moved origin, so shownY is added back to hold it still on
        // screen: scrolled by 24, a clip at y + 25 lands at y + 1.
        if (scrollable) g.setClip(x, y + 1 + scroller.shownY, width + 2, height - freeBand);
        paintLines(g, popupFonts, 0, width - 18);
    }
    g.resetOrigin();
    scroller.paintMarks(g);
    paintStars(g);
    paintCommands(g);
}

void InfoPopup::paintInPanel(DrawSurface& g, int scroll) {
    if ((x <= 0 || y <= 0) && !client.dialogs->panel->isShown) return;
    const MovedOrigin scrolled(g, 0, -scroll);
    paintLines(g, panelPopupFonts, 0xFFFFFF, width - 20);
}

void InfoPopup::paintLines(DrawSurface& g, const MarkupFonts& fonts, int separatorColour,
                           int separatorWidth) {
    int colour = -1;
    int lineY = y + textTopInset;
    for (const std::string& source : lines) {
        lineY += lineHeight;
        const MarkupLine line = parseMarkupLine(source, colour);
        GameFont& font = client.fonts->font(fonts.of(line.colour));
        // The inset lifts the text clear of the soft keys; separators stay on the unlifted line.
        const int textY = lineY - bottomInset;
        switch (line.kind) {
            case MarkupLine::Kind::separator:
                g.setColor(separatorColour);
                g.fillRect(x + 10, lineY - 6, separatorWidth, 1);
                break;
            case MarkupLine::Kind::countdown:
                font.drawString(g, std::to_string(countdown(line.seconds)) + " " + line.text, x + width / 2,
                                textY, alignCentre);
                break;
            case MarkupLine::Kind::text:
                if (line.alignment == 1) font.drawString(g, line.text, x + width - 5, textY, alignRight);
                if (line.alignment == 2) font.drawString(g, line.text, x + width / 2, textY, alignCentre);
                break;
        }
    }
}

int InfoPopup::countdown(int seconds) {
    const std::int64_t now = client.now();
    // Zero stands for "not started", so the first paint takes the number from the text. After that
    // a call lowers it by at most one, once a full second has passed. The value belongs to the
    // popup, so several countdown lines would share it.
    if (countdownValue == 0) {
        countdownValue = seconds;
        countdownTime = now;
    } else if (now - countdownTime > 999) {
        countdownTime = now;
        --countdownValue;
    }
    return countdownValue;
}

void InfoPopup::paintStars(DrawSurface& g) {
    const int bottom = y + height;
    if (starsTotal <= 4) return paintStarRow(g, 0, starsTotal, bottom - 13);
    // The upper row gets the odd star: 5 are split into 3 and 2, 7 into 4 and 3.
    const int topCount = (starsTotal + 1) / 2;
    paintStarRow(g, 0, topCount, bottom - 17);
    paintStarRow(g, topCount, starsTotal - topCount, bottom - 8);
}

void InfoPopup::paintStarRow(DrawSurface& g, int first, int count, int rowY) {
    constexpr int pitch = 20;
    constexpr int firstHighStar = 7;
    const HudImages& pictures = *client.hudImages;
    for (int k = 0; k < count; ++k) {
        // The index runs on across both rows, and the other picture begins with the eighth star,
        // in the lower row. Of 8 stars split 4 and 4, just the last one uses it, if it is filled.
        const bool high = first > 0 && first + k >= firstHighStar;
        const ImagePtr& star = first + k >= starsFilled ? pictures.emptyStarImage
                               : high                   ? pictures.star8Image
                                                        : pictures.starImage;
        if (!star) continue;
        // Centres the row: for 3 stars that are 10 wide, the offsets from the middle are 10 - 30 =
        // -20, then 0 and 20.
        const int starX = x + (width + 2) / 2 + pitch * k + star->getWidth() - pitch / 2 * count;
        g.drawImage(star, starX, rowY, DrawAnchors::CENTER);
    }
}

void InfoPopup::paintCommands(DrawSurface& g) {
    // The bar is drawn in screen coordinates, so an origin moved by earlier painting must not
    // shift it.
    g.resetOrigin();
    client.paintHelper->paintCommandBar(g, leftCommand, nextCommand, rightCommand);
}
