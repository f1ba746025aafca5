#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::addFlyingText(const std::string&, int, int, int, int, int) {
    NOT_BUILT();
}

bool WorldScreen::addHitSpark(int, int, int) {
    NOT_BUILT();
}

void WorldScreen::setInfoBoxSize(int, int) {
    NOT_BUILT();
}

void WorldScreen::refreshWaterImages() {
    NOT_BUILT();
}

int WorldScreen::getTaskMapId() const {
    NOT_BUILT();
}

void WorldScreen::addTickerText(const std::string&) {
    NOT_BUILT();
}

void WorldScreen::startNumberSpin(const std::string&, const std::string&) {
    NOT_BUILT();
}

void WorldScreen::setSpinText(const std::string&) {
    NOT_BUILT();
}

void WorldScreen::showNoticePopup(const std::string&) {
    NOT_BUILT();
}

void WorldScreen::paintLifeRows(DrawSurface&, int, int, int, int, int, int) {
    NOT_BUILT();
}

void WorldScreen::addServerEffect(int, int, int, int, int, int, int, int, const SkillTargets&) {
    NOT_BUILT();
}

void WorldScreen::addServerEffectWithKind(int, int, int, int, int, int, int, int, const SkillTargets&, int) {
    NOT_BUILT();
}

void WorldScreen::addCasterEffect(int, int, int, const Character&, const std::shared_ptr<SkillObject>&, int,
                                  int, int, int) {
    NOT_BUILT();
}
