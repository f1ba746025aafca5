/*
 * Keeps the map's ambient effects and the fog band behind them. Updates and paint passes walk the
 * list in the order of adding, so an effect mustn't add or remove entries while it runs. Creating
 * an effect switches the fog on through setUpFog(); driftFog() and paintFogBand() then move and
 * draw it.
 */
#include <algorithm>

#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/picture_unpacker.h"
#include "host/client_instance.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

void MapAmbience::addAmbient(int type) {
    // Returning before the effect is constructed also keeps this call from switching on the fog or
    // the lightning flash.
    if (client.display->lowGraphics) return;
    ambientList.push_back(std::make_shared<MapAmbientEffect>(client, static_cast<AmbientType>(type)));
}

void MapAmbience::addAmbientAt(int colour, int baseY) {
    const auto shimmer = std::make_shared<MapAmbientEffect>(client, AmbientType::waterShimmer);
    shimmer->colour = colour;
    shimmer->baseY = baseY;
    ambientList.push_back(shimmer);
}

void MapAmbience::resetAmbientFlag() {
    client.map->waterSurfaceY = 0;
}

bool MapAmbience::hasRain() const {
    return holds(AmbientType::rain) || holds(AmbientType::rainNoLanding);
}

bool MapAmbience::holds(AmbientType type) const {
    return std::ranges::any_of(ambientList, [type](const auto& effect) { return effect->type == type; });
}

void MapAmbience::updateAmbient() {
    for (const auto& effect : ambientList) client.guard("ERR update ambience: ", [&] { effect->update(); });
}

void MapAmbience::paintAmbientBack(DrawSurface& g) {
    for (const auto& effect : ambientList) effect->paintBack(g);
}

void MapAmbience::paintAmbientMiddle(DrawSurface& g) {
    for (const auto& effect : ambientList) effect->paintMiddle(g);
}

void MapAmbience::paintAmbientFront(DrawSurface& g) {
    for (const auto& effect : ambientList) effect->paintFront(g);
}

void MapAmbience::paintAmbientLayerA(DrawSurface& g) {
    for (const auto& effect : ambientList) effect->paintLayerA(g);
}

void MapAmbience::paintAmbientLayerB(DrawSurface& g) {
    for (const auto& effect : ambientList) effect->paintLayerB(g);
}

bool MapAmbience::mayShowFog() const {
    constexpr int clientWithoutFog = 1;
    return client.system->clientType != clientWithoutFog && !client.display->lowGraphics;
}

void MapAmbience::setUpFog() {
    fogOn = true;
    if (!mayShowFog())
        fogPicture = nullptr;
    else if (!fogPicture)
        client.unpacker->loadScaled("/bg/fog0.png",
                                    [this](const ImagePtr& picture) { fogPicture = picture; });
}

void MapAmbience::driftFog() {
    // Runs from 0 down to -287 and back to 0. Both ends put the pictures in the same places, so
    // the jump doesn't show.
    if (fogOn && mayShowFog() && --fogOffset < -fogPeriod) fogOffset = 0;
}

void MapAmbience::paintFogBand(DrawSurface& g) {
    if (!fogOn || !fogPicture || !mayShowFog()) return;
    // With the camera at 1000 and an offset of -100, the pictures at -100, 187 and 474 are
    // skipped; 761 is the first drawn, as it may still reach into the view.
    for (int x = fogOffset; x < client.map->mapWidthPx; x += fogPeriod)
        if (x >= client.scene->camera.x - fogPeriod) g.drawImageWhole(fogPicture, x, fogY, 0);
}
