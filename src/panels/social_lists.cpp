#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openPlayerCommands(const CharacterPtr&) {
    NOT_BUILT();
}

void GamePanel::openFriends() {
    NOT_BUILT();
}

void GamePanel::openEnemies() {
    NOT_BUILT();
}

void GamePanel::layoutPlayerCommands() {
    NOT_BUILT();
}

void GamePanel::layoutFriends() {
    NOT_BUILT();
}

void GamePanel::layoutEnemies() {
    NOT_BUILT();
}

void GamePanel::selectFriend() {
    NOT_BUILT();
}

void GamePanel::selectEnemy() {
    NOT_BUILT();
}

void GamePanel::showPlayerPopup(const ChatEntry&) {
    NOT_BUILT();
}

void GamePanel::paintPlayerCommands(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintFriends(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintEnemies(DrawSurface&) {
    NOT_BUILT();
}
