#include "automation/add_on_buttons.h"

#include "base/not_built.h"

void AddOnButtons::initButtonLists() {
    NOT_BUILT();
}

void AddOnButtons::createAddOnButton(const std::string&, int, bool, int, bool) {
    NOT_BUILT();
}

void AddOnButtons::moveAddOnButton(const std::string&, int) {
    NOT_BUILT();
}

void AddOnButtons::removeAddOnButton(int) {
    NOT_BUILT();
}

void AddOnButtons::saveAddOnButtons() {
    NOT_BUILT();
}

void AddOnButtons::loadAddOnButtons() {
    NOT_BUILT();
}

void AddOnButtons::clearAddOnButtons() {
    NOT_BUILT();
}

void AddOnButtons::emptyAddOnSlots() {
    addOnSlots.fill(nullptr);
}

void AddOnButtons::paintShortcutButtons(DrawSurface&, int, int) {
    NOT_BUILT();
}

void AddOnButtons::routeModButtonTouch() {
    NOT_BUILT();
}

bool AddOnButtons::isMainButtonShown() const {
    NOT_BUILT();
}
