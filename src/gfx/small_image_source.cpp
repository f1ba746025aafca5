#include "gfx/small_image_source.h"

#include "base/not_built.h"

void SmallImageSource::drawSmallImage(DrawSurface&, int, int, int, int, int) {
    NOT_BUILT();
}

void SmallImageSource::drawSmallImageFrame(DrawSurface&, int, int, int, int, int, int, int, int) {
    NOT_BUILT();
}

ImagePtr SmallImageSource::getSmallImage(int) {
    NOT_BUILT();
}

void SmallImageSource::requestSmallImage(int) {
    NOT_BUILT();
}

const SmallImageSource::AtlasEntry* SmallImageSource::atlasEntry(int) const {
    NOT_BUILT();
}

void SmallImageSource::onSmallImage(int, const Bytes&) {
    NOT_BUILT();
}

void SmallImageSource::setCheckBytes(const Bytes&) {
    NOT_BUILT();
}

void SmallImageSource::loadAtlases() {
    NOT_BUILT();
}

void SmallImageSource::createPlaceholder() {
    NOT_BUILT();
}

void SmallImageSource::clearCache() {
    NOT_BUILT();
}

void SmallImageSource::evictSmallImages() {
    NOT_BUILT();
}

void SmallImageSource::readAtlasIndex() {
    NOT_BUILT();
}

ImagePtr SmallImageSource::decodeSmallImage(const Bytes&) {
    NOT_BUILT();
}
