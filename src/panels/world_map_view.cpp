#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openWorldMap() {
    NOT_BUILT();
}

void GamePanel::prepareWorldMap() {
    NOT_BUILT();
}

void GamePanel::updateWorldMap() {
    NOT_BUILT();
}

void GamePanel::paintWorldMap(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectWorldMap() {
    NOT_BUILT();
}

const WorldMapMarker* GamePanel::currentMapMarker() const {
    NOT_BUILT();
}
