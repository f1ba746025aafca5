/*
 * The paint entry point passes straight to NOT_BUILT() and leaves the surface it is given unused.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::paint(DrawSurface&) {
    NOT_BUILT();
}
