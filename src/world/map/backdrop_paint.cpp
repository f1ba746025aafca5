/*
 * Paints what lies behind the world from the farthest layer to the nearest, later steps covering
 * earlier ones. paintMapBackdrop chooses between the full layers and the low graphics strip, and
 * stretches a single picture over the screen if neither painter returns true. paintLayers finds
 * the row of steps for backdropKind and carries it out; a layer step gets its colours from
 * bandColour, then paintBackdropLayer adds bands, map extras and effects. Steps share the
 * surface's origin, so a move or a sky also shifts the steps after it. The greater a step's shift,
 * the less its layer rises with the camera.
 */
#include <algorithm>
#include <initializer_list>

#include "base/among.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "ui/dialogs.h"
#include "world/effects/effect_animation.h"
#include "world/effects/particle_screen.h"
#include "world/map/backdrop.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// Colours of the bands above and below a layer, beside plain 0xRRGGBB.
enum BandColour : int {
    // The markers are negative so that they can't clash with a colour, which is 0 or more.
    noBand = -1,
    own = -2,          ///< the edge of the layer's own picture
    nearerTop = -3,    ///< the top edge of the next nearer layer
    ownIfZoomed = -4,  ///< else as nearerTop
};

enum class Act {
    layer,      ///< number, shift, colours above and below
    fill,       ///< colour
    move,       ///< by x, y
    sky,        ///< of a map with a fixed horizon: layer below it, shift, height of the horizon
    upperBand,  ///< between the two farthest layers
    bandsOfKind1,
    sun,
    secondSun,
    smallPictures,
    ambience,
};

// The act decides what a to d mean: c is a colour for a layer but a height for a sky. Values that
// an act doesn't use are ignored.
struct Step {
    Act act;
    int a = 0;
    int b = 0;
    int c = noBand;
    int d = noBand;
};

constexpr Step layer(int number, int shift, int above = noBand, int below = noBand) {
    return {Act::layer, number, shift, above, below};
}
constexpr Step move(int x, int y) {
    return {Act::move, x, y};
}

// The list only refers to its steps. They last as long as the program because the tables are
// constants at namespace scope.
struct Sequence {
    int kind;
    std::initializer_list<Step> steps;  ///< the farthest first
};

// clang-format off
constexpr Sequence layerSequences[] = {
    {0, {layer(4, 6, own, own), layer(3, 4, noBand, own), layer(2, 3, noBand, own), layer(1, 2, noBand, own)}},
    {1, {layer(4, 6), layer(3, 3), {Act::bandsOfKind1}, layer(2, 2), layer(1, 1, noBand, own)}},
    {2, {layer(5, 10, own, own), layer(4, 8, noBand, nearerTop), layer(3, 5, noBand, own),
         layer(2, 2, noBand, own), layer(1, 1, noBand, own)}},
    {3, {{Act::sky, 3, 3, 325}, layer(3, 2, noBand, own), layer(2, 0), layer(1, 0, noBand, own)}},
    {4, {layer(4, 7, own), layer(3, 3, noBand, ownIfZoomed), layer(2, 2, own, own), layer(1, 1, noBand, own)}},
    {5, {layer(4, 15, own), {Act::sun}, move(100, 10), {Act::sun}, move(-100, -10), {Act::secondSun},
         layer(3, 10), layer(2, 6), layer(1, 4), move(0, 27), layer(1, 2), move(0, 20),
         layer(1, 2, noBand, own)}},
    {6, {layer(5, 10, own, own), {Act::sun}, {Act::secondSun}, move(60, 40), {Act::secondSun}, move(-60, -40),
         layer(4, 7, noBand, own), {Act::ambience}, layer(3, 4), layer(2, 3, noBand, own),
         layer(1, 2, noBand, own)}},
    {7, {layer(4, 6, own, own), layer(3, 5), layer(2, 4), layer(1, 3, noBand, own)}},
    {8, {layer(4, 8, own, own), {Act::sun}, {Act::secondSun}, layer(3, 4, noBand, own),
         layer(2, 2, noBand, own), layer(1, 1, noBand, own)}},
    {9, {layer(4, 8, own, own), {Act::sun}, {Act::secondSun}, move(-80, 20), {Act::secondSun}, move(80, -20),
         {Act::ambience}, layer(3, 5), layer(2, 3), layer(1, 2, noBand, own)}},
    {10, {{Act::sky, 2, 2, 380}, layer(2, 2, noBand, own), {Act::sun}, {Act::secondSun}, layer(1, 0)}},
    {11, {layer(3, 6, own, own), {Act::sun}, layer(2, 3, noBand, own), layer(1, 2, noBand, own)}},
    {12, {{Act::fill, 0x8BCAFF}, layer(3, 4, noBand, 0xDBFFFF), layer(2, 3, noBand, 0xDBFFFF),
          layer(1, 2, noBand, 0xDBFFFF)}},
    {13, {{Act::fill, 0xE8F8F8}, layer(1, 5, noBand, 0xE8F8F8)}},
    {15, {{Act::fill, 0x282848}, layer(2, 3, noBand, own), layer(1, 2, noBand, own)}},
    {16, {layer(4, 6, own, own), {Act::smallPictures}, layer(3, 4, noBand, own), layer(2, 3, noBand, own),
          layer(1, 2, noBand, own)}},
};
// For a kind without a row, such as 14 or the initial -1. The upper band comes first, so layer 4
// and the nearer ones cover what they share with it.
constexpr Sequence anyOtherSequence =
    {-1, {{Act::upperBand}, layer(4, 6, own, own), {Act::sun}, layer(3, 4, noBand, own), layer(2, 3, noBand, own),
          layer(1, 2, noBand, own)}};
// clang-format on

constexpr int blackMaps[] = {115, 117, 118, 120, 137};
constexpr int greyMap = 138;
constexpr int mapsWithoutForeground[] = {51, 52, 92, 93, 94, 95, 96};  ///< of kind 8

// Kind 19 borrows only the row of kind 2. Tests on backdropKind elsewhere still see 19.
const Sequence& sequenceOf(int kind) {
    const int paintedAs = kind == 19 ? 2 : kind;
    const auto* row = std::ranges::find(layerSequences, paintedAs, &Sequence::kind);
    return row == std::end(layerSequences) ? anyOtherSequence : *row;
}

/// Where the first of the pictures side by side starts: at the screen's left edge or before it. The camera
/// stands left of a map that is narrower than the screen.
int firstTileX(int shifted, int width) {
    // The second modulo keeps the result in range for a negative shift: with width 100, 250 gives
    // -50 and -30 gives -70. The width must not be 0.
    return -((shifted % width + width) % width);
}

}  // namespace

void Backdrop::fillScreen(DrawSurface& g, int colour) {
    g.setColor(colour);
    g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
}

bool Backdrop::isWorldShown() const {
    return client.dialogs->isWorldShown();
}

bool Backdrop::isSkyDark() const {
    return client.sky->darkSky || client.sky->tickerDark;
}

/// The layers rise with the camera up to one screen's height. It stands above a map that is lower than the
/// screen; they don't sink with it.
int Backdrop::lift(int shift) const {
    // A camera at 240 lifts a layer by 30 with shift 3, and by 60 with shift 2.
    return std::clamp(client.scene->camera.y, 0, client.display->screenHeight) >> shift;
}

void Backdrop::paintMapBackdrop(DrawSurface& g) {
    if (!backdropReady) fillScreen(g, 0);
    if (client.players->mapLoading) return;
    g.moveToCorner();
    // Stays false unless a painter runs to its end and returns true, so an exception on the way
    // also leads to the single picture below.
    bool painted = false;
    client.guard("ERR paint backdrop: ", [&] { painted = fullBackdrop ? paintLayers(g) : paintStrip(g); });
    if (painted) return;
    // The painter may have stopped after moving the origin, and the picture has to start at the
    // corner.
    g.moveToCorner();
    fillScreen(g, 0);
    g.drawImageScaled(client.pictures->background, 0, 0, client.display->screenWidth,
                      client.display->screenHeight);
}

/// All there is in low graphics. False before the first load.
bool Backdrop::paintStrip(DrawSurface& g) {
    const int stripWidth = lowGraphicsStrip ? lowGraphicsStrip->getWidth() : 0;
    // Also keeps a width of 0 away from the modulo in firstTileX and from the loop, which would
    // not advance.
    if (stripWidth < 1) return false;
    const int top = (client.scene->camera.y >> 3) + client.display->screenHeight / 2 - 50;
    fillScreen(g, 0x235653);
    for (int x = firstTileX(client.scene->camera.x >> 2, stripWidth); x < client.scene->view.width;
         x += stripWidth)
        g.drawImage(lowGraphicsStrip, x, top, 0);
    g.setColor(0x4D9677);
    // A full screen's height is more than is left below the strip, so the ground reaches the lower
    // edge wherever the strip stands.
    g.fillRect(0, top + lowGraphicsStrip->getHeight(), client.scene->view.width,
               client.display->screenHeight);
    return true;
}

bool Backdrop::paintLayers(DrawSurface& g) {
    const MapBackground& map = *client.map;
    // These maps have one plain colour and no layers. The flag goes before the map number: map 138
    // is grey without it and black with it. Returning true keeps the fallback picture away.
    if (isWorldShown() && (map.mapNoFightFlag || map.mapId == greyMap || isAmong(blackMaps, map.mapId))) {
        fillScreen(g, map.mapId == greyMap && !map.mapNoFightFlag ? 0x676767 : 0);
        return true;
    }
    const bool noForeground =
        backdropKind == 8 && isAmong(mapsWithoutForeground, map.mapId) && !client.dialogs->isLoginShown();
    const int width = client.scene->view.width;
    const int cameraY = std::max(0, client.scene->camera.y);
    for (const Step& step : sequenceOf(backdropKind).steps) {
        switch (step.act) {
            case Act::layer:
                // Leaves only the switch; the steps after this one still run.
                if (step.a == 1 && noForeground) break;
                // The colours are worked out before paintBackdropLayer enters its own guard. If a
                // colour needs a layer that isn't loaded, at() throws out of paintLayers and the
                // rest of the row is dropped.
                paintBackdropLayer(g, step.a, step.b, bandColour(step.c, step.a, layerTopColours),
                                   bandColour(step.d, step.a, layerBottomColours));
                break;
            case Act::fill: fillScreen(g, step.a); break;
            // Moves add up. Kind 5 takes back its 100, 10 with -100, -10, but its later 27 and 20
            // stay, so its last layer stands 47 lower.
            case Act::move: g.translate(step.a, step.b); break;
            case Act::sky: paintSky(g, step.a, step.b, step.c); break;
            case Act::upperBand:
                fillBackdropBand(g, layerBottomColours.at(3), 0, layerY[3] + layerHeights.at(3), width,
                                 layerY[2] + layerHeights.at(2), 6);
                break;
            case Act::bandsOfKind1:
                // The lift is taken off y here because fillBackdropBand raises only the top edge.
                // With the camera at 320 this band ends at layerY[2] - 10.
                fillBackdropBand(g, layerTopColours.at(2), 0, -(cameraY >> 5), width, layerY[2], 5);
                fillBackdropBand(g, layerBottomColours.at(2), 0,
                                 layerY[2] + layerHeights.at(2) - (cameraY >> 3), width, 70, 3);
                break;
            case Act::sun: paintSun(g); break;
            case Act::secondSun: paintSecondSun(g); break;
            case Act::smallPictures:
                for (const Sun& picture : extraImages)
                    g.drawImage(picture.image, picture.x, picture.y, DrawAnchors::BOTTOM_HCENTER);
                break;
            case Act::ambience:
                // Guarded apart from the rest, so that trouble in the ambience doesn't cost the
                // layers in front of it.
                client.guard("ERR paint ambience: ", [&] { client.ambience->paintAmbientLayerB(g); });
                break;
        }
    }
    // Takes back the moves of the row and the shift of paintSky, which would otherwise displace
    // whatever is painted next.
    g.moveToCorner();
    return true;
}

// Turns a marker into a colour; plain colours and noBand pass unchanged. The caller hands in the
// top or the bottom edge colours, according to the side of the band. For layer 3, ownIfZoomed
// gives edgeColours[2] when zoomed and layerTopColours[1] otherwise. A marker that looks at the
// nearer layer needs a layer number of at least 2.
int Backdrop::bandColour(int colour, int layer, const std::vector<int>& edgeColours) const {
    const auto index = static_cast<std::size_t>(layer - 1);
    const bool zoomed = client.surface->zoom > 1;
    if (colour == own || (colour == ownIfZoomed && zoomed)) return edgeColours.at(index);
    if (colour == nearerTop || colour == ownIfZoomed) return layerTopColours.at(index - 1);
    return colour;
}

/// The origin moves so that the layers stand on the ground of the map; the sky fills what they leave free.
void Backdrop::paintSky(DrawSurface& g, int layer, int shift, int horizon) {
    const auto index = static_cast<std::size_t>(layer - 1);
    const int anchor = client.scene->camera.y + client.scene->view.twoThirdsHeight;
    const int risen = client.scene->camera.y >> shift;
    // The ticker's darkness counts here for kind 3 only; darkSky counts for both kinds that have
    // this step.
    const bool dark = client.sky->darkSky || (backdropKind == 3 && client.sky->tickerDark);
    // The layers after this step rely on the shift. With the camera at 200, twoThirdsHeight 200
    // and a horizon of 325, the anchor is 400 and the origin goes up by 75.
    g.translate(0, horizon - anchor);
    // The origin's shift cancels out of the top edge, which lands at -risen on the screen before
    // fillBackdropBand raises it further. The lower edge comes 100 below the unlifted top of the
    // layer, so the layer painted next overlaps it.
    fillBackdropBand(g, dark ? client.sky->darkSkyColour : layerTopColours.at(index), 0,
                     anchor - risen - horizon, client.scene->view.width,
                     layerY[index] + risen - anchor + horizon + 100, 2);
}

// Raises the top edge and adds the same amount to the height, so the lower edge stays at y + h: y
// 100, h 50 and a lift of 10 fill 90 to 150. A shift of 0 means no lift at all, not the camera's
// full movement.
void Backdrop::fillBackdropBand(DrawSurface& g, int colour, int x, int y, int w, int h, int shift) {
    const int risen = shift == 0 ? 0 : lift(shift);
    g.setColor(colour);
    g.fillRect(x, y - risen, w, h + risen);
}

void Backdrop::paintBackdropLayer(DrawSurface& g, int layer, int shift, int colourAbove, int colourBelow) {
    client.guard("Loi ham paint bground: ", [&] {
        // A dark sky replaces the farthest layer altogether, with its bands, extras and effects.
        // The nearer layers are still painted over it.
        if (layer == layerCount && isSkyDark()) {
            paintDarkSky(g);
            return;
        }
        // Layers count from 1 and the arrays from 0. The number must not exceed 5, the size of the
        // fixed arrays, which are read without a check.
        const auto i = static_cast<std::size_t>(layer - 1);
        const ImagePtr& picture = layerImages.at(i);
        if (!picture) return;
        // 0 means that the layer stands still, so a drifting one has to start from another value.
        // The step is added once per painting.
        if (layerScroll[i] != 0) layerScroll[i] += layerScrollStep[i];

        const int screenW = client.scene->view.width;
        const int width = layerWidths[i];
        const int bottom = layerY[i] + layerHeights[i];
        const int risen = lift(shift);
        const int shiftedX = (client.scene->camera.x + layerScroll[i]) >> layerShiftX[i];
        // A width of 0 would break the modulo and never end the loop.
        if (width > 0) {
            const int top = layerY[i] - (shift == 0 ? 0 : risen);
            for (int x = layerShiftX[i] == 0 ? 0 : firstTileX(shiftedX, width); x < screenW; x += width)
                g.drawImage(picture, x, top, 0);
        }
        if (colourAbove != noBand) {
            // For the farthest layer the band ends at the lifted top of the picture: layerY 60 and
            // a lift of 10 give a lower edge at 50.
            const int from = layer == layerCount ? -risen : layerY[i - 1] + layerHeights[i - 1];
            const int height = layer == layerCount ? layerY[i] : layerY[i] - from;
            fillBackdropBand(g, colourAbove, 0, from, screenW, height, shift);
        }
        if (colourBelow != noBand) {
            // The band runs 80 past the top of the next nearer layer, which covers the surplus
            // when its turn comes. With bottom 200, a lift of 10 and that top at 180, it fills 190
            // to 260.
            const int to = layer == 1 ? client.scene->view.height : layerY[i - 1] + 80;
            fillBackdropBand(g, colourBelow, 0, bottom, screenW, to - bottom, shift);
        }
        if (isWorldShown()) paintMapExtras(g, layer);
        // The effects get the layer's own scroll and lifted lower edge, so they move along with
        // it. Coming after the bands, they aren't covered by them.
        client.effectAnimations->paintBackgroundLayerEffects(g, -shiftedX, bottom - risen, layer - 1);
    });
}

void Backdrop::paintDarkSky(DrawSurface& g) {
    fillScreen(g, client.sky->darkSkyColour);
    // The rows of these kinds have no sun steps, so the suns are painted here. Kinds such as 8
    // paint theirs in a later step, over the dark fill.
    if (backdropKind == 2 || backdropKind == 4 || backdropKind == 7) {
        paintSun(g);
        paintSecondSun(g);
    }
    if (client.sky->tickerDark && !client.display->lowGraphics) client.particles->paint(g);
}

/// What stands in front of a layer on some maps only.
void Backdrop::paintMapExtras(DrawSurface& g, int layer) {
    const int cameraX = client.scene->camera.x;
    if (layer == 3 && client.map->mapId == 1 && treeImage) {
        const int height = treeImage->getHeight();
        // Whole pieces only: a map 1000 high and a picture of 300 give 3. A height of 0 gives none
        // instead of a division by zero.
        const int pieces = height > 0 ? client.map->mapHeightPx / height : 0;
        for (int piece = 0; piece < pieces; ++piece)
            g.drawImage(treeImage, 300 - (cameraX >> layerShiftX[2]), piece * height - lift(3), 0);
    }
    // The row of kind 11 has no step for the second sun; its picture serves here as scenery. The
    // shifts are those of layer 1, so the two move together.
    if (layer == 1 && backdropKind == 11)
        g.drawImage(sun2.image, 400 - (cameraX >> layerShiftX[0]), layerY[0] - lift(2) + 30,
                    DrawAnchors::BOTTOM_HCENTER);
    if (layer == 1 && backdropKind == 13) {
        const int x = 200 - (cameraX >> layerShiftX[0]);
        const int y = layerY[0] + 30 - lift(3);
        // The second layer's picture is one half of a symmetrical whole; its mirror image joins it
        // on the right. The row of kind 13 doesn't paint that layer itself.
        const ImagePtr& half = layerImages.at(1);
        g.drawImage(half, x, y, 0);
        g.drawRegion(half, 0, 0, layerWidths[1], layerHeights[1], RegionTransform::mirrored,
                     x + layerWidths[1], y, 0);
    }
}

// Also drives the flash, which advances by calls and not by time. A flash lasts ten calls and
// whitens the second, fourth, sixth, eighth and tenth, the last because the count is back at 0 by
// then. The white covers only what was painted before the sun; nearer layers come on top.
void Backdrop::paintSun(DrawSurface& g) {
    if (sun.image) g.drawImage(sun.image, sun.x, sun.y, 0);
    if (!flashEnabled) return;
    if (client.stepClock->stepCounter % 200 == 0) flashing = true;
    if (!flashing) return;
    if (++flashCount == 10) {
        flashCount = 0;
        flashing = false;
    }
    if (flashCount % 2 == 0) fillScreen(g, 0xFFFFFF);
}

void Backdrop::paintSecondSun(DrawSurface& g) {
    if (sun2.image) g.drawImage(sun2.image, sun2.x, sun2.y, 0);
}
