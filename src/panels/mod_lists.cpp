#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openPickList() {
    NOT_BUILT();
}

void GamePanel::layoutPickList() {
    NOT_BUILT();
}

void GamePanel::paintPickList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::openFlagList() {
    NOT_BUILT();
}

void GamePanel::layoutFlagList() {
    NOT_BUILT();
}

void GamePanel::paintFlagList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectFlag() {
    NOT_BUILT();
}

void GamePanel::paintSettings(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectSetting() {
    NOT_BUILT();
}

void GamePanel::layoutAccountList() {
    NOT_BUILT();
}

void GamePanel::paintAccountList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectAccountEntry() {
    NOT_BUILT();
}

void GamePanel::layoutSingleList() {
    NOT_BUILT();
}

void GamePanel::paintSingleList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectSingleList() {
    NOT_BUILT();
}

void GamePanel::paintTextLines(DrawSurface&) {
    NOT_BUILT();
}
