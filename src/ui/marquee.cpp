#include "ui/marquee.h"

#include "base/not_built.h"

void Marquee::drawMarquee(DrawSurface&, const std::string&, int, int, int, int, GameFont&) {
    NOT_BUILT();
}
