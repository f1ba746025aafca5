/*
 * Paints the boxes behind popups and dialogs straight onto the surface and keeps no state of its
 * own. paintPopupBox picks between a flat build, filled rectangles with one corner picture turned
 * four ways, and a framed build put together from the pieces of a strip picture. paintLinedBox
 * lays centred text over the framed one; paintRoundBox stands apart and needs no pictures.
 */
#include "ui/popup_box.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"

namespace {

constexpr int cornerWidth = 7;
constexpr int cornerHeight = 6;
constexpr int boxPiece = 10;  // side of a strip's pieces

void paintFlatBox(DrawSurface& g, const ImagePtr& corner, int x, int y, int w, int h, int colour) {
    // Black goes down first and the colour over it leaves a rim of one pixel: with w = 40 the
    // middle rows are black from x to x + 39 and coloured from x + 1 to x + 38.
    g.setColor(0);
    g.fillRect(x + 6, y, w - 13, h);
    g.fillRect(x, y + 6, w, h - 11);
    g.setColor(colour);
    g.fillRect(x + 6, y + 1, w - 12, h - 2);
    g.fillRect(x + 1, y + 6, w - 2, h - 12);
    const auto paintCorner = [&](int transform, int left, int top) {
        g.drawRegion(corner, 0, 0, cornerWidth, cornerHeight, transform, left, top, 0);
    };
    paintCorner(RegionTransform::none, x, y);
    paintCorner(RegionTransform::mirrored, x + w - cornerWidth, y);
    paintCorner(RegionTransform::flipped, x, y + h - cornerHeight);
    paintCorner(RegionTransform::rot180, x + w - cornerWidth, y + h - cornerHeight);
}

void paintFramedBox(DrawSurface& g, const ImagePtr& strip, int x, int y, int w, int h, int fill) {
    // The enumerators follow the pieces down the strip, so reordering them cuts the wrong ones:
    // right is 4 and starts at row 40.
    enum Piece { topLeft, top, topRight, left, right, bottomLeft, bottom, bottomRight };
    const auto paintPiece = [&](Piece which, int atX, int atY, int width = boxPiece, int height = boxPiece) {
        g.drawRegion(strip, 0, which * boxPiece, width, height, RegionTransform::none, atX, atY, 0);
    };
    const int farX = x + w - boxPiece;
    const int farY = y + h - boxPiece;
    // Below 20 in width or height the corners overlap, the matching inner size is negative and its
    // loop paints nothing.
    const int innerWidth = w - 2 * boxPiece;
    const int innerHeight = h - 2 * boxPiece;
    paintPiece(topLeft, x, y);
    paintPiece(topRight, farX, y);
    paintPiece(bottomLeft, x, farY);
    paintPiece(bottomRight, farX, farY);
    for (int offset = 0; offset < innerWidth; offset += boxPiece) {
        // The last piece is cut to what is left, else it would paint over the corner: an inner
        // width of 45 takes four pieces of 10 and one of 5.
        const int width = std::min(boxPiece, innerWidth - offset);
        paintPiece(top, x + boxPiece + offset, y, width);
        paintPiece(bottom, x + boxPiece + offset, farY, width);
    }
    for (int offset = 0; offset < innerHeight; offset += boxPiece) {
        const int height = std::min(boxPiece, innerHeight - offset);
        paintPiece(left, x, y + boxPiece + offset, boxPiece, height);
        paintPiece(right, farX, y + boxPiece + offset, boxPiece, height);
    }
    g.setColor(fill);
    g.fillRect(x + boxPiece, y + boxPiece, innerWidth, innerHeight);
}

}  // namespace

void paintPopupBox(ClientInstance& client, DrawSurface& g, int x, int y, int w, int h, int colour,
                   BoxStyle style) {
    const PictureFiles& pictures = *client.pictures;
    switch (style) {
        case BoxStyle::flat: paintFlatBox(g, pictures.cornerPicture, x, y, w, h, colour); break;
        case BoxStyle::framed:
            if (colour == 1) {
                paintFramedBox(g, pictures.selectedStripPicture, x, y, w, h, 0xB7E8B0);
            } else {
                paintFramedBox(g, pictures.plainStripPicture, x, y, w, h, 0xFFE5C7);
            }
            break;
    }
}

void paintLinedBox(ClientInstance& client, DrawSurface& g, int x, int y, int w, int h,
                   const std::vector<std::string>& lines) {
    paintPopupBox(client, g, x, y, w, h, -1, BoxStyle::framed);
    // Nothing is wrapped or clipped here, so the caller must size the box: the third line is drawn
    // at y + 55.
    int lineY = y + 15;
    for (const std::string& line : lines) {
        client.fonts->font(6).drawString(g, line, x + w / 2, lineY, alignCentre);
        lineY += boxLineHeight;
    }
}

void paintRoundBox(DrawSurface& g, int x, int y, int w, int h, bool pressed) {
    g.setColorAlpha(pressed ? 0xFFFFFF : 0, 0.5F);
    g.fillRoundedBox(x, y, w, h, 0, 10);
}
