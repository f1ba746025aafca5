/*
 * Lets other headers hold shared pictures and regions without including their full classes.
 */
#pragma once

#include <memory>

class Image;
class ImageRegion;

using ImagePtr = std::shared_ptr<Image>;
using ImageRegionPtr = std::shared_ptr<ImageRegion>;
