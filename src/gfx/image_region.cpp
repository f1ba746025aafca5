#include "gfx/image_region.h"

#include "base/not_built.h"

ImageRegion::ImageRegion(ClientInstance&, int) {
    NOT_BUILT();
}

ImageRegion::ImageRegion(const ImagePtr&, int, int) {
    NOT_BUILT();
}

void ImageRegion::paintFrame(int, int, int, int, int, DrawSurface&) {
    NOT_BUILT();
}
