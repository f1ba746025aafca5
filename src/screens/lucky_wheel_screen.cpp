#include "screens/lucky_wheel_screen.h"

#include "base/not_built.h"

void LuckyWheelScreen::prepare() {
    NOT_BUILT();
}

void LuckyWheelScreen::startWheel(const std::vector<int>&, int, int, int) {
    NOT_BUILT();
}

void LuckyWheelScreen::setPrizes(const std::vector<int>&) {
    NOT_BUILT();
}

void LuckyWheelScreen::switchToMe() {
    NOT_BUILT();
}

void LuckyWheelScreen::update() {
    NOT_BUILT();
}

void LuckyWheelScreen::updateKey() {
    NOT_BUILT();
}

void LuckyWheelScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void LuckyWheelScreen::initWheelPath() {
    NOT_BUILT();
}

void LuckyWheelScreen::computeWheelPath() {
    NOT_BUILT();
}

void LuckyWheelScreen::handleWheelTouch() {
    NOT_BUILT();
}

bool LuckyWheelScreen::pickCapsule(int) {
    NOT_BUILT();
}

void LuckyWheelScreen::pressWheelButton(WheelButton) {
    NOT_BUILT();
}

void LuckyWheelScreen::pressSpin() {
    NOT_BUILT();
}

void LuckyWheelScreen::countTickets() {
    NOT_BUILT();
}

int LuckyWheelScreen::ticketsUsed() const {
    NOT_BUILT();
}

int LuckyWheelScreen::paidCount() const {
    NOT_BUILT();
}

void LuckyWheelScreen::startAutoSpin() {
    NOT_BUILT();
}

void LuckyWheelScreen::stepAutoSpin() {
    NOT_BUILT();
}
