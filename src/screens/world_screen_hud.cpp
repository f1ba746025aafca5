#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::resetToScreen(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintTopInfo(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintInfoBox(DrawSurface&, const Character&) {
    NOT_BUILT();
}

void WorldScreen::paintMirroredBars(DrawSurface&, const Character&) {
    NOT_BUILT();
}

void WorldScreen::paintCompactInfo(DrawSurface&, int, int, const Character&) {
    NOT_BUILT();
}

void WorldScreen::paintTouchControls(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintActionButtons(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintCaptchaKeys(DrawSurface&) {
    NOT_BUILT();
}

NpcPtr WorldScreen::findNpcByTemplate(int) const {
    NOT_BUILT();
}

MonsterPtr WorldScreen::getMonsterAt(int) const {
    NOT_BUILT();
}

MonsterPtr WorldScreen::findMonsterById(int) const {
    NOT_BUILT();
}

int WorldScreen::getTaskNpcTemplateId() const {
    NOT_BUILT();
}

NpcPtr WorldScreen::findTaskNpc() const {
    NOT_BUILT();
}

CharacterPtr WorldScreen::getFirstFighter() const {
    NOT_BUILT();
}

CharacterPtr WorldScreen::getSecondFighter() const {
    NOT_BUILT();
}

bool WorldScreen::isFightingMap() const {
    NOT_BUILT();
}

bool WorldScreen::isBattleZoneWaiting() const {
    NOT_BUILT();
}

bool WorldScreen::isNarrowScreen() const {
    NOT_BUILT();
}

void WorldScreen::startArenaCountdown() {
    NOT_BUILT();
}
