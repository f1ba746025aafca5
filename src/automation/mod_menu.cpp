#include "automation/mod_menu.h"

#include "base/not_built.h"

void ModMenu::showModMenu() {
    NOT_BUILT();
}

void ModMenu::showGraphicsMenu() {
    NOT_BUILT();
}
