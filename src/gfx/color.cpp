#include "gfx/color.h"

#include "base/not_built.h"

int colorToRgb(const Color&) {
    NOT_BUILT();
}

bool isVisibleColor(const Color&) {
    NOT_BUILT();
}

int blendChannel(float, int, int) {
    NOT_BUILT();
}
