/*
 * The five painting methods consist of NOT_BUILT alone; their parameters have no names, and none
 * of them draws on the surface itself.
 */
#include "host/backdrop.h"

#include "base/not_built.h"

void Backdrop::paintMapBackdrop(DrawSurface&) {
    NOT_BUILT();
}

void Backdrop::paintBackdropLayer(DrawSurface&, int, int, int, int) {
    NOT_BUILT();
}

void Backdrop::fillBackdropBand(DrawSurface&, int, int, int, int, int, int) {
    NOT_BUILT();
}

void Backdrop::paintSun(DrawSurface&) {
    NOT_BUILT();
}

void Backdrop::paintSecondSun(DrawSurface&) {
    NOT_BUILT();
}
