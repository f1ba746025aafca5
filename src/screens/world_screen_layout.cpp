/*
 * The layout methods call NOT_BUILT() and assign no button position or size themselves.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::initLayout(int, int) {
    NOT_BUILT();
}

void WorldScreen::layoutSkillButtons() {
    NOT_BUILT();
}

void WorldScreen::layoutAnalogButtons() {
    NOT_BUILT();
}
