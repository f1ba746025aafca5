/*
 * Both key mapping functions have NOT_BUILT() as their whole body.
 */
#include "host/key_map.h"

#include "base/not_built.h"

int KeyMap::map(int) {
    NOT_BUILT();
}

void KeyMap::applyDesktopKeys() {
    NOT_BUILT();
}
