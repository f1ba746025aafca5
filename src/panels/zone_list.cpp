#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openZoneList() {
    NOT_BUILT();
}

void GamePanel::layoutZoneList() {
    NOT_BUILT();
}

void GamePanel::paintZoneList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectZone() {
    NOT_BUILT();
}
