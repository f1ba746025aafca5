#include "ui/info_popup.h"

#include "base/not_built.h"

void InfoPopup::paint(DrawSurface&) {
    NOT_BUILT();
}

void InfoPopup::paintInPanel(DrawSurface&, int) {
    NOT_BUILT();
}

void InfoPopup::paintCommands(DrawSurface&) {
    NOT_BUILT();
}
