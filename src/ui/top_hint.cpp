#include "ui/top_hint.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/paint_helper.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "screens/world_screen.h"

void TopHint::show(const std::string& line, const std::string& secondLine, int steps) {
    active = true;
    text = line;
    subText = secondLine;
    framesLeft = steps;
}

void TopHint::showDefaultTopHint() {
    show(client.texts->text(textKey::pleaseWait), "", client.isPrimary() ? 100 : 1000);
    sticky = true;
}

void TopHint::showStickyHint(const std::string& line) {
    show(line, "", 700);
    sticky = true;
}

void TopHint::clearTopHint() {
    active = false;
    text.clear();
    subText.clear();
    framesLeft = 0;
    sticky = false;
}

void TopHint::tick() {
    if (framesLeft > 0 && --framesLeft == 0) clearTopHint();
}

void TopHint::paint(DrawSurface& g) {
    constexpr int delayedStart = 4990;  // a hint that is set to 5000 steps shows only when the wait drags on
    if (!active || (sticky && framesLeft > delayedStart) || client.world->infoPanel) return;
    CanvasController& canvas = *client.canvas;
    GameFont& font = client.fonts->font(19);
    const int middle = canvas.screenWidth / 2;
    const int width = std::max(150, font.measureWidth(text) + (sticky ? 60 : 30));
    client.paintHelper->paintTabFrame(middle - width / 2, 10, width, 55, g);
    if (sticky) {
        canvas.paintLoadingIcon(middle - font.measureWidth(text) / 2 - 10, 38, g);
        font.drawString(g, text, middle + 5, 31, alignCentre);
    } else if (subText.empty()) {
        font.drawString(g, text, middle, 31, alignCentre);
    } else {
        font.drawString(g, text, middle, 23, alignCentre);
        client.fonts->font(12).drawString(g, subText, middle, 40, alignCentre);
    }
}
