/*
 * Holds the method bodies of PaintHelper, each of which consists of the NOT_BUILT macro alone. The
 * parameters have no names because nothing here reads them, and a body needs them named once it
 * uses them.
 */
#include "gfx/paint_helper.h"

#include "base/not_built.h"

void PaintHelper::loadFrameImages() {
    NOT_BUILT();
}

void PaintHelper::paintCommandBar(DrawSurface&, const std::shared_ptr<Command>&, const std::shared_ptr<Command>&, const std::shared_ptr<Command>&) {
    NOT_BUILT();
}

void PaintHelper::paintTabFrame(int, int, int, int, DrawSurface&) {
    NOT_BUILT();
}

void PaintHelper::paintBorderBox(int, int, int, int, DrawSurface&) {
    NOT_BUILT();
}

void PaintHelper::paintBoxFrame(int, int, int, int, DrawSurface&) {
    NOT_BUILT();
}

void PaintHelper::paintTextBox(DrawSurface&, int, int, int, int, const std::vector<std::string>&) {
    NOT_BUILT();
}
