#pragma once

#include "gfx/image_ptr.h"

class DrawSurface;

/// Frames of one size that stand below each other in a picture.
class ImageRegion {
public:
    ImageRegion(const ImagePtr& image, int width, int height);

    /// A frame that does not exist paints the last one.
    void paintFrame(int frame, int x, int y, int transform, int anchor, DrawSurface& g);

    int frameWidth = 0;
    int frameHeight = 0;
    int frameCount = 0;
    ImagePtr regionImage;
    int effectId = -1;  ///< of a skill effect's picture
};
