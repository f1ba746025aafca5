/*
 * Background pictures are painted one layer at a time by paintBgLayers; the remaining paint
 * methods call NOT_BUILT() and draw nothing on the surface themselves.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"
#include "host/client_instance.h"
#include "world/bg_image_layer.h"
#include "world/map_background.h"

void WorldScreen::paintDrawableEffects(DrawSurface&) {
    NOT_BUILT();
}

// Call it once for each layer wanted, in back-to-front order. Within a layer the list order
// decides, so a later picture covers an earlier one where they overlap. Entries with picture id -1
// are skipped even if their layer matches.
void WorldScreen::paintBgLayers(DrawSurface& g, int layer) {
    for (const auto& picture : client.map->bgLayers)
        if (picture->pictureId != -1 && picture->layer == layer) picture->paintBgLayer(g);
}

void WorldScreen::paintDarkSky(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintClientBackground(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintSparks(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintTaskArrow(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintExpBar(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintChatButton(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintTickerLine(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintNumberSpin(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintBattleBar(DrawSurface&, int, int, int) {
    NOT_BUILT();
}
