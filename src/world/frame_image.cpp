/*
 * Holds the loading, lookup and painting entry points of FrameImage, each with NOT_BUILT as its
 * whole body. The functions with a result have no return statement, so they rely on the macro not
 * coming back to them.
 */
#include "world/frame_image.h"

#include "base/not_built.h"

bool FrameImage::loadFramesA(const std::string&) {
    NOT_BUILT();
}

bool FrameImage::loadFramesB(const std::string&) {
    NOT_BUILT();
}

void FrameImage::loadFramesBFromBytes(const std::vector<std::uint8_t>&) {
    NOT_BUILT();
}

void FrameImage::loadFramesCFromBytes(const std::vector<std::uint8_t>&, int) {
    NOT_BUILT();
}

void FrameImage::readFormatA(ByteReader&) {
    NOT_BUILT();
}

void FrameImage::readFormatB(ByteReader&) {
    NOT_BUILT();
}

void FrameImage::readFormatC(ByteReader&, int) {
    NOT_BUILT();
}

const SheetPiece* FrameImage::findPiece(int) const {
    NOT_BUILT();
}

std::vector<int> FrameImage::statusSequence(int) const {
    NOT_BUILT();
}

void FrameImage::paintFrameImage(DrawSurface&, int, int, int, int, int) const {
    NOT_BUILT();
}
