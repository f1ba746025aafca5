/*
 * The per-frame steps and the panel methods each hold one NOT_BUILT() call. update() does not call
 * the other steps from its own body, so ageing texts, sparks or the ticker is not driven from
 * here.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::update() {
    NOT_BUILT();
}

void WorldScreen::autoFightStep() {
    NOT_BUILT();
}

void WorldScreen::updateNumberSpin() {
    NOT_BUILT();
}

void WorldScreen::updateFlyingTexts() {
    NOT_BUILT();
}

void WorldScreen::updateHitSparks() {
    NOT_BUILT();
}

void WorldScreen::updateTapMarker() {
    NOT_BUILT();
}

void WorldScreen::updateTicker() {
    NOT_BUILT();
}

void WorldScreen::purgeImageCache() {
    NOT_BUILT();
}

void WorldScreen::showYesNoPanel(const std::string&, int, int) {
    NOT_BUILT();
}

void WorldScreen::showInfoPanel(const std::string&, const CommandPtr&, const CommandPtr&) {
    NOT_BUILT();
}
