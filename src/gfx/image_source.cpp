#include "gfx/image_source.h"

#include "base/not_built.h"

void ImageSourceLists::loadImageSourceList() {
    NOT_BUILT();
}

void ImageSourceLists::saveImageSourceList() {
    NOT_BUILT();
}
