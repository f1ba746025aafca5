/*
 * The methods of BgImageLayer and BgImageCache here consist of NOT_BUILT() alone; those with a
 * result rely on the macro not to fall through.
 */
#include "world/bg_image_layer.h"

#include "base/not_built.h"

bool BgImageLayer::skipsBlend() const {
    NOT_BUILT();
}

bool BgImageLayer::hasSlowParallax() const {
    NOT_BUILT();
}

void BgImageLayer::loadBlendedPicture() {
    NOT_BUILT();
}

void BgImageLayer::paintBgLayer(DrawSurface&) {
    NOT_BUILT();
}

bool BgImageCache::isPictureInUse(const std::string&) const {
    NOT_BUILT();
}

ImagePtr BgImageCache::find(const std::string&) const {
    NOT_BUILT();
}
