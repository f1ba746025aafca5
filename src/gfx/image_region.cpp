/*
 * Treats a picture as a column of equal frames and draws one of them by its offset from the top.
 */
#include "gfx/image_region.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/image.h"

ImageRegion::ImageRegion(const ImagePtr& image, int width, int height) : regionImage(image) {
    if (!regionImage) return;
    frameWidth = width;
    frameHeight = height;
    // A height of 50 with frames of 16 gives 3. A frame height of 0 skips the division.
    frameCount = std::max(1, height == 0 ? 0 : regionImage->getHeight() / height);
}

void ImageRegion::paintFrame(int frame, int x, int y, int transform, int anchor, DrawSurface& g) {
    const int shown = frame >= 0 && frame < frameCount ? frame : frameCount - 1;
    g.drawRegion(regionImage, 0, shown * frameHeight, frameWidth, frameHeight, transform, x, y, anchor);
}
