/*
 * Opening a list of commands, handling keys and pointer, scrolling, painting and firing the
 * selection all have NOT_BUILT() as their whole body here, so these functions neither keep the
 * commands they are given nor draw on the surface.
 */
#include "host/menu.h"

#include "base/not_built.h"

void Menu::showMenu(const std::vector<CommandPtr>&) {
    NOT_BUILT();
}

void Menu::showMenuAt(const std::vector<CommandPtr>&, int, int) {
    NOT_BUILT();
}

void Menu::showMenuNoCancel(const std::vector<CommandPtr>&) {
    NOT_BUILT();
}

void Menu::updateMenu() {
    NOT_BUILT();
}

void Menu::updateMenuKey() {
    NOT_BUILT();
}

void Menu::paintMenu(DrawSurface&) {
    NOT_BUILT();
}

bool Menu::isMenuAnimating() const {
    NOT_BUILT();
}

void Menu::menuPerformSelected() {
    NOT_BUILT();
}

void Menu::menuFire() {
    NOT_BUILT();
}

void Menu::loadMenuImages() {
    NOT_BUILT();
}

void Menu::updateMenuScroll() {
    NOT_BUILT();
}

void Menu::scrollToSelection() {
    NOT_BUILT();
}

void Menu::updatePointer() {
    NOT_BUILT();
}
