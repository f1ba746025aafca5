#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::paint(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintHeaderFrame(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintMoneyBar(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintTitle(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintScrollBar(DrawSurface&) {
    NOT_BUILT();
}
