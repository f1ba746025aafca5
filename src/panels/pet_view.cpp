/*
 * Each panel method here has the NOT_BUILT() macro as its whole body: parameters stay unnamed
 * because nothing reads them, and no method touches panel state directly or calls another.
 */
#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openPetPanel() {
    NOT_BUILT();
}

void GamePanel::openPet2Panel() {
    NOT_BUILT();
}

void GamePanel::layoutPetEquipment(WhichPet) {
    NOT_BUILT();
}

void GamePanel::layoutPetCommands() {
    NOT_BUILT();
}

void GamePanel::layoutAutoReviveList() {
    NOT_BUILT();
}

void GamePanel::paintPetEquipment(DrawSurface&, WhichPet) {
    NOT_BUILT();
}

void GamePanel::paintPetCommands(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectPetEquipment() {
    NOT_BUILT();
}

void GamePanel::selectPet2Equipment() {
    NOT_BUILT();
}

void GamePanel::selectPetCommand() {
    NOT_BUILT();
}
