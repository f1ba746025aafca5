/*
 * Paints the character creation screen: the backdrop of the chosen race, the box with the name
 * field and figure, and the server's name beside it. Everything is read from the state that the
 * screen's key and tap handling keeps, above all race, hairStyle and focus. The box gives way to
 * an open dialog, and nothing is painted while a map loads.
 */
#include "base/mod_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "screens/front/create_char_screen.h"
#include "session/login.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/popup_box.h"
#include "world/map/backdrop.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_tiles.h"
#include "world/people/players.h"
#include "world/people/posed_figure.h"

void CreateCharScreen::paint(DrawSurface& g) {
    if (client.players->mapLoading) return;
    client.backdrop->paintMapBackdrop(g);
    g.resetOrigin();
    if (!client.dialogs->currentDialog) paintBox(g);
    const std::string server = client.texts->text(textKey::server) + " " + client.login->serverName;
    // The text starts at 5 and the frame at boxX - 20. With boxX 240 the room is 210, so the text
    // ends at 215, five pixels before the frame at 220.
    const int room = boxX - 30;                                                // beside the box
    client.fonts->font(5).drawStringWithin(g, server, 5, 6, alignLeft, room);  // the shadow
    client.fonts->font(3).drawStringWithin(g, server, 5, 5, alignLeft, room);
    if (client.controls->keyboardSteps == 0) Screen::paint(g);
}

void CreateCharScreen::paintBox(DrawSurface& g) {
    const auto chosen = static_cast<std::size_t>(race);
    paintPopupBox(client, g, boxX - 20, boxY - 60, 200, 220, -1, BoxStyle::framed);
    // The race name changes its font while its row has the focus.
    client.fonts->font(focus == focusRace ? 2 : 5)
        .drawString(g, client.texts->list(textKey::raceNames).at(chosen), client.display->screenWidth / 2,
                    boxY + 30, alignCentre);
    paintArrows(g, boxY + 35);
    g.drawImage(client.map->shadowImage, centreX, figureY + figureDy, DrawAnchors::CENTER);
    paintFigure(g);
    paintArrows(g, figureY + 30);
    // Painted after the figure, so these objects stand in front of it. Only layer 3 is shown, and
    // objects without a picture are passed over.
    if (!client.display->lowGraphics)
        for (const auto& object : previewMaps[chosen].objectLayers)
            if (object->pictureId != -1 && object->layer == 3) object->paintBgLayer(g);
    nameField.y = fieldY;
    nameField.paintField(g);
    g.resetOrigin();
}

// One picture serves both sides, turned around for the left. The centres lie 60 pixels either side
// of the box's middle; handleTap has its own rectangles around them, so both must move together.
void CreateCharScreen::paintArrows(DrawSurface& g, int y) {
    constexpr int width = 13, height = 16;
    const ImagePtr& arrow = client.hudImages->taskArrowImage;
    g.drawRegion(arrow, 0, 0, width, height, RegionTransform::rot180, boxX + 20, y, DrawAnchors::CENTER);
    g.drawRegion(arrow, 0, 0, width, height, RegionTransform::none, boxX + 140, y, DrawAnchors::CENTER);
}

void CreateCharScreen::paintFigure(DrawSurface& g) {
    constexpr int facesRight = 1;
    const auto chosen = static_cast<std::size_t>(race);
    try {
        // The head depends on race and hair style, body and legs on the race alone.
        PosedFigure(client, centreX, figureY + figureDy, facesRight, pose)
            .paint(g, headIds[race][hairStyle], bodyIds[chosen], legIds[chosen]);
    } catch (const std::exception& failure) {
        // A figure that fails is logged and left out, and the rest of the box is still painted.
        ModUtil::writeLog(client, std::string("Error at paint CreateChar: ") + failure.what());
    }
}
