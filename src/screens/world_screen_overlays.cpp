#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::paintDrawableEffects(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintBgLayers(DrawSurface&, int) {
    NOT_BUILT();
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
