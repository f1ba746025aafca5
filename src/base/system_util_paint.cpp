/*
 * Draws the world's flying texts that are in use and in view, each in the font that its colour
 * code selects.
 */
#include <array>

#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "world/scene.h"

namespace {

constexpr std::array flyingTextFonts = {25, 26, 27, 26, 28, 30, 26, 28, 27, 25, 29};  // by colour code

}  // namespace

void SystemUtil::paintFlyingTexts(DrawSurface& g) {
    for (const FlyingText& slot : client.world->flyingTexts) {
        // Unsigned, so that a negative code would also fail the one bound check before the table
        // is read.
        const auto colour = static_cast<std::size_t>(slot.colour);
        if (slot.travelled == -1 || colour >= flyingTextFonts.size() ||
            !client.scene->isPointInView(slot.x, slot.y))
            continue;
        client.fonts->font(flyingTextFonts[colour]).drawString(g, slot.text, slot.x, slot.y, alignCentre);
    }
}
