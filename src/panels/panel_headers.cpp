#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::paintCharacterHeader(DrawSurface&, const CharacterPtr&) {
    NOT_BUILT();
}

void GamePanel::paintOwnHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintStatsBlock(DrawSurface&, int, int) {
    NOT_BUILT();
}

void GamePanel::paintBagStatsHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintAccountHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintClanHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintTradeStepsHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintZoneHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintMapHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintChestHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintShopHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintPotentialHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintCombineHeader(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintPetHeader(DrawSurface&, WhichPet) {
    NOT_BUILT();
}

void GamePanel::paintPetStatusHeader(DrawSurface&, WhichPet) {
    NOT_BUILT();
}

GamePanel::BonusPercents GamePanel::bonusPercents() const {
    NOT_BUILT();
}
