/*
 * Defines three picture functions of LayerBlender, each with NOT_BUILT as its whole body.
 */
#include "world/layer_blender.h"

#include "base/not_built.h"

ImagePtr LayerBlender::blendLayerPicture(const ImagePtr&, int, int) {
    NOT_BUILT();
}

std::vector<std::uint8_t> LayerBlender::encodePng(const ImagePtr&) {
    NOT_BUILT();
}

void LayerBlender::storeBlendedPicture(int, const ImagePtr&) {
    NOT_BUILT();
}
