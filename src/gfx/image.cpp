#include "gfx/image.h"

#include "base/not_built.h"

ImagePtr Image::createScaledImage(ClientInstance&, const std::string&) {
    NOT_BUILT();
}

ImagePtr Image::loadResourceImage(ClientInstance&, const std::string&) {
    NOT_BUILT();
}

Bytes Image::loadResourceBytes(ClientInstance&, const std::string&) {
    NOT_BUILT();
}

ImagePtr Image::decodeImage(ClientInstance&, const Bytes&) {
    NOT_BUILT();
}

ImagePtr Image::createImageFromBytes(ClientInstance&, const Bytes&, int, int) {
    NOT_BUILT();
}

ImagePtr Image::createBlankImage(ClientInstance&, int, int) {
    NOT_BUILT();
}

ImagePtr Image::createRGBImage(ClientInstance&, const std::vector<int>&, int, int) {
    NOT_BUILT();
}

ImagePtr Image::createSubImage(ClientInstance&, const ImagePtr&, int, int, int, int, int) {
    NOT_BUILT();
}

std::vector<Color> Image::getPixels() const {
    NOT_BUILT();
}

std::vector<int> Image::getRGB(int, int, int, int) const {
    NOT_BUILT();
}
