/*
 * Shows one framed hint at the top centre until its time is up or the awaited echo has come. The
 * sticky variants build on show, which resets every field, and then overwrite what differs, so a
 * new hint wholly replaces the old one and the order of those steps matters.
 */
#include "ui/top_hint.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/picture_files.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/awaited.h"
#include "ui/dialogs.h"
#include "ui/paint_helper.h"
#include "ui/reading_time.h"

void TopHint::show(const std::string& line, const std::string& secondLine) {
    active = true;
    sticky = false;
    echo = noEcho;
    text = line;
    subText = secondLine;
    endsAt = client.awakeMs() + readingMs(line + secondLine);
}

void TopHint::showDefaultTopHint() {
    keepWaiting();
    // Set last, because show, reached through keepWaiting, puts echo back to noEcho.
    echo = client.awaited->echo.call();
}

void TopHint::keepWaiting() {
    constexpr int patienceMs = 2500;  // nothing can be pressed meanwhile
    showStickyHint(client.texts->text(textKey::pleaseWait));
    // Replaces the 14 seconds just set by showStickyHint: at 10000 ms the hint ends at 12500, not
    // at 24000.
    endsAt = client.awakeMs() + patienceMs;
}

void TopHint::showStickyHint(const std::string& line) {
    constexpr int patienceMs = 14000;
    show(line, "");
    sticky = true;
    endsAt = client.awakeMs() + patienceMs;
}

void TopHint::clearTopHint() {
    if (sticky) forget();
}

void TopHint::forget() {
    active = sticky = false;
    text.clear();
    subText.clear();
}

void TopHint::tick() {
    if (active && (client.awakeMs() >= endsAt || client.awaited->echo.hasCome(echo))) forget();
}

void TopHint::paint(DrawSurface& g) {
    // An info panel only hides the hint; its time runs on in tick.
    if (!active || client.dialogs->infoPanel) return;
    GameFont& font = client.fonts->font(19);
    const int middle = client.display->screenWidth / 2;
    // A text 100 wide gives 160 when sticky, with room for the icon, but otherwise the minimum of
    // 150, since 130 is less. The second line has no part in it.
    const int width = std::max(150, font.measureWidth(text) + (sticky ? 60 : 30));
    client.paintHelper->paintTabFrame(middle - width / 2, 10, width, 55, g);
    if (sticky) {
        client.pictures->paintLoadingIcon(middle - font.measureWidth(text) / 2 - 10, 38, g);
        font.drawString(g, text, middle + 5, 31, alignCentre);
    } else if (subText.empty()) {
        font.drawString(g, text, middle, 31, alignCentre);
    } else {
        font.drawString(g, text, middle, 23, alignCentre);
        client.fonts->font(12).drawString(g, subText, middle, 40, alignCentre);
    }
}
