/*
 * Paints the command bar and several kinds of box from plain rectangles and a few pictures. The
 * boxes are built up in layers, outline first, then filling, then the pictures over the corners,
 * so the order of the calls decides what stays visible. Frame pictures have to be loaded by
 * loadFrameImages() before paintTabFrame() can show them.
 */
#include "ui/paint_helper.h"

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/picture_files.h"
#include "gfx/picture_unpacker.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/screen.h"

void PaintHelper::loadFrameImages() {
    // The files count from 1 in the order of the array, which paintTabFrame() unpacks by position;
    // a change of order here has to be made there, too.
    int number = 1;
    for (ImagePtr& picture : framePictures)
        client.unpacker->loadScaled("/mainImage/myTexture2dgoc" + std::to_string(number++) + ".png", picture);
}

void PaintHelper::paintCommandBar(DrawSurface& g, const CommandPtr& left, const CommandPtr& centre,
                                  const CommandPtr& right) {
    const int width = client.display->screenWidth, height = client.display->screenHeight;
    // The entries refer to the caller's pointers and are used only within this call.
    const struct {
        const CommandPtr& command;
        int leastX;  ///< of a command that stands at a place of its own
        // The caption is centred about the middle of its picture: at a width of 320 the right
        // picture starts at 249 and its caption is centred on 285.
        int pictureX, captionX;
        int key;
    } places[] = {
        {left, 0, 1, 35, pressedKey::left},
        {centre, 1, width / 2 - 35, width / 2, pressedKey::centre},
        {right, 1, width - 71, width - 35, pressedKey::right},
    };
    const GameFont& font = client.fonts->font(5);
    const int keyHeight = client.screenShared->softKeyHeight;
    for (const auto& place : places) {
        if (!place.command || font.measureWidth(place.command->caption) == 0) continue;
        // A command with a position of its own paints itself. The left one may stand at x = 0, the
        // others need at least 1, and all need y of at least 1; otherwise the place in the bar is
        // used.
        if (place.command->x >= place.leastX && place.command->y >= 1) {
            place.command->paint(g);
            continue;
        }
        const bool isPressed = client.screenShared->pressedControl == place.key;
        const HudImages& images = *client.hudImages;
        g.drawImage(isPressed ? images.imgBtnlf : images.imgBtnl, place.pictureX, height - keyHeight - 1,
                    DrawAnchors::TOP_LEFT);
        font.drawString(g, place.command->caption, place.captionX, height - keyHeight + 6, alignCentre);
    }
}

void PaintHelper::paintTabFrame(int x, int y, int w, int h, DrawSurface& g) {
    // For w = 200 this is 82, so the left outline starts at 18 and is 50 wide, and the right one
    // starts at 132 and is 60 wide. The left band has a width only from w = 102 on.
    const int band = (w - 36) / 2;  // a raised band on each side, top and bottom
    g.setColor(0x8E855B);
    g.drawRect(x + 18, y, band - 32, h);
    g.drawRect(x + band + 50, y, band - 22, h);
    g.drawRect(x, y + 8, w, h - 17);

    // The filling comes after the outlines and covers the stretches of them that cross the body.
    g.setColor(frameFill);
    g.fillRect(x + 18, y + 3, band - 32, h - 4);
    g.fillRect(x + band + 49, y + 3, (w - 38) / 2 - 22, h - 4);
    g.fillRect(x + 1, y + 6, w - 1, h - 11);

    // Light strips, 2 thick, run along the inside of the edges and go over the filling.
    g.setColor(0xDFD08F);
    g.fillRect(x + 18, y + 1, band - 32, 2);
    g.fillRect(x + band + 50, y + 1, band - 12, 2);
    g.fillRect(x + 18, y + h - 2, band - 31, 2);
    g.fillRect(x + band + 50, y + h - 2, band - 31, 2);
    g.fillRect(x + 1, y + 11, 2, h - 18);
    g.fillRect(x + w - 2, y + 11, 2, h - 18);

    // The pictures come last to cover the joints of the lines; those at the corners reach 2 to 4
    // units past the box.
    const auto& [topLeft, bottomLeft, topRight, bottomRight, top, bottom] = framePictures;
    g.drawImage(topLeft, x - 3, y - 2, DrawAnchors::TOP_LEFT);
    g.drawImage(topRight, x + w + 3, y - 2, DrawAnchors::TOP_RIGHT);
    g.drawImage(bottomLeft, x - 3, y + h + 3, DrawAnchors::BOTTOM_LEFT);
    g.drawImage(bottomRight, x + w + 4, y + h + 2, DrawAnchors::BOTTOM_RIGHT);
    g.drawImage(top, x + w / 2, y, DrawAnchors::TOP_HCENTER);
    g.drawImage(bottom, x + w / 2, y + h + 1, DrawAnchors::BOTTOM_HCENTER);
}

void PaintHelper::paintBorderBox(int x, int y, int w, int h, DrawSurface& g) {
    g.setColor(0x664400);
    // The whole box is filled dark and then all but a rim of 1 is painted over, which leaves the
    // border.
    g.fillRect(x, y, w, h);
    g.setColor(0xDAC9B4);
    g.fillRect(x + 1, y + 1, w - 2, h - 2);
}

void PaintHelper::paintBoxFrame(int x, int y, int w, int h, DrawSurface& g) {
    g.setColor(0xCE5E0C);
    // A tall and a wide rectangle cross, each drawn twice for a double line. They leave a notch of
    // 6 by 6 at each corner, where the corner picture goes.
    g.drawRect(x + 6, y, w - 12, h);
    g.drawRect(x, y + 6, w, h - 12);
    g.drawRect(x + 7, y + 1, w - 14, h - 2);
    g.drawRect(x + 1, y + 7, w - 2, h - 14);
    g.setColor(0xDAC9B4);
    g.fillRect(x + 8, y + 2, w - 16, h - 3);
    g.fillRect(x + 2, y + 8, w - 3, h - 14);

    const ImagePtr& corner = client.pictures->borderImages[2];
    constexpr int size = 16;
    using namespace RegionTransform;
    // One picture serves all four corners, mirrored or turned for the other three.
    g.drawImage(corner, x, y, DrawAnchors::TOP_LEFT);
    g.drawRegion(corner, 0, 0, size, size, mirrored, x + w + 1, y, DrawAnchors::TOP_RIGHT);
    g.drawRegion(corner, 0, 0, size, size, flipped, x, y + h + 1, DrawAnchors::BOTTOM_LEFT);
    g.drawRegion(corner, 0, 0, size, size, rot180, x + w + 1, y + h + 1, DrawAnchors::BOTTOM_RIGHT);
}

void PaintHelper::paintTextBox(DrawSurface& g, int x, int y, int w, int h,
                               const std::vector<std::string>& lines) {
    paintBoxFrame(x, y, w, h, g);
    const GameFont& font = client.fonts->font(19);
    // The first line ends at y + 20 whatever the font: a height of 16 starts it at y + 4. The box
    // doesn't grow with the text, so three such lines, ending at y + 52, need h to be at least 52.
    int top = y - font.getHeight() + 20;
    for (const std::string& line : lines) {
        font.drawString(g, line, x + w / 2, top, alignCentre);
        top += font.getHeight();
    }
}
