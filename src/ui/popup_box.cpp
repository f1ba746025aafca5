#include "ui/popup_box.h"

#include "base/not_built.h"

void paintPopupBox(ClientInstance&, DrawSurface&, int, int, int, int, int, BoxStyle) {
    NOT_BUILT();
}

void paintRoundBox(DrawSurface&, int, int, int, int, bool) {
    NOT_BUILT();
}
