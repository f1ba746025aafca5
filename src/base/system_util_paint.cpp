#include "base/system_util.h"

#include "base/not_built.h"

ImagePtr SystemUtil::loadImage(const std::string&) {
    NOT_BUILT();
}

ImageRegionPtr SystemUtil::loadTiledImage(const std::string&) {
    NOT_BUILT();
}

void SystemUtil::fillDimBox(DrawSurface&, int, int, int, int) {
    NOT_BUILT();
}

void SystemUtil::paintFlyingTexts(DrawSurface&) {
    NOT_BUILT();
}
