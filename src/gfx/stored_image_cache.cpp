#include "gfx/stored_image_cache.h"

#include "base/not_built.h"

StoredImageCache::Entry StoredImageCache::getStoredImage(const std::string&, Table&) {
    NOT_BUILT();
}

StoredImageCache::Entry StoredImageCache::loadStoredImage(const std::string&) {
    NOT_BUILT();
}

void StoredImageCache::putStoredImage(const std::string&, const ImagePtr&, int) {
    NOT_BUILT();
}

void StoredImageCache::saveStoredImage(const std::string&, int, const Bytes&) {
    NOT_BUILT();
}

void StoredImageCache::dropUnused(Table&, int) {
    NOT_BUILT();
}
