/*
 * Reads the description of an animated picture and paints its frames out of one sheet. The data
 * gives rectangles of the sheet, then frames that place such rectangles around an anchor point,
 * then the order of frames. The formats differ in how wide the rectangle corners are stored and in
 * whether the order is split by character status. Reading replaces the lists one after another, so
 * damaged data can leave the template partly filled. The sheet image is set from outside, and
 * without it nothing is painted.
 */
#include "world/effects/frame_image.h"

#include <algorithm>
#include <cstdlib>

#include "base/logger.h"
#include "base/read_list.h"
#include "base/resource_opener.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "world/map/backdrop.h"

namespace {

constexpr int firstIdWithStatuses = 201;
constexpr int standingStatus = 2;

/// How a frame is turned about its anchor point.
struct Flip {
    int flip;
    int transform;
    int side;  ///< -1: the offsets count to the left
    int anchor;
};
// Mirroring negates dx and anchors the piece by its right edge. With the anchor at x 100, a piece
// 20 wide at dx 10 covers 110 to 130 as drawn and 70 to 90 mirrored.
constexpr Flip flips[] = {{0, RegionTransform::none, 1, DrawAnchors::TOP_LEFT},
                          {1, RegionTransform::mirrored, -1, DrawAnchors::TOP_RIGHT},
                          {2, RegionTransform::mirroredRot90, -1, DrawAnchors::CENTER},
                          {-1, RegionTransform::none, 1, DrawAnchors::TOP_LEFT}};

}  // namespace

bool FrameImage::loadFramesA(const std::string& path) {
    auto in = client.resources->openResourceStream(path);
    if (in) readFormatA(*in);
    // Tells that the file was opened, not that its content was sound; the result of reading is not
    // passed on.
    return in.has_value();
}

bool FrameImage::loadFramesB(const std::string& path) {
    auto in = client.resources->openResourceStream(path);
    if (in) readFormatB(*in);
    return in.has_value();
}

void FrameImage::loadFramesBFromBytes(const Bytes& bytes) {
    ByteReader in(bytes);
    readFormatB(in);
}

void FrameImage::loadFramesCFromBytes(const Bytes& bytes, int flag) {
    ByteReader in(bytes);
    readFormatC(in, flag);
}

void FrameImage::readFormatA(ByteReader& in) {
    readSheet(in, PieceCorner::bytes);
    client.logger->debugLog("size IMG==========" + std::to_string(pieces.size()));
}

void FrameImage::readFormatB(ByteReader& in) {
    // The id must be set before this call. Damaged data is not split, so statusSequences stays as
    // it was.
    if (readSheet(in, PieceCorner::bytes) && id >= firstIdWithStatuses) splitByStatus();
}

void FrameImage::readFormatC(ByteReader& in, int flag) {
    readSheet(in, flag == 1 ? PieceCorner::bytes : PieceCorner::shorts);
}

bool FrameImage::readSheet(ByteReader& in, PieceCorner corner) {
    const auto readCorner = [&] {
        // A byte reaches corners up to 255; a piece that starts further into the sheet needs the
        // short form.
        return corner == PieceCorner::bytes ? in.readUnsignedByte() : in.readShort();
    };
    // Braces evaluate their values from left to right, so the fields come off the stream in the
    // declared order. Function arguments in parentheses would not promise that.
    const auto readPiece = [&](int) {
        return SheetPiece{in.readByte(), readCorner(), readCorner(), in.readUnsignedByte(),
                          in.readUnsignedByte()};
    };
    const auto readPlaced = [&](int) { return PlacedPiece{in.readShort(), in.readShort(), in.readByte()}; };
    return client.guard("an animated picture is damaged: ", [&] {
        // The pieces must come first, since measure looks up their sizes. It runs before the
        // sequence is read, so damage further on still leaves the size set.
        pieces = readList(in, in.readCount(), 5, readPiece);
        frames = readList(in, in.readShort(), 1,
                          [&](int) { return PieceFrame{readList(in, in.readCount(), 5, readPlaced)}; });
        if (!frames.empty()) measure(frames.front());
        defaultSequence = readList(in, in.readShort(), 2, [&](int) { return in.readShort(); });
    });
}

/// The box reaches at least to the anchor point.
void FrameImage::measure(const PieceFrame& frame) {
    // Starting from 0 keeps the anchor in the box: a single piece at dx 5 with width 10 gives left
    // 0, right 15 and so width 15.
    int left = 0, top = 0, right = 0, bottom = 0;
    for (const PlacedPiece& placed : frame.placed) {
        // at() throws for a number outside the list, a negative one included, which ends the
        // reading inside the guard of readSheet.
        const SheetPiece& piece = pieces.at(static_cast<std::size_t>(placed.pieceId));
        left = std::min(left, placed.dx);
        top = std::min(top, placed.dy);
        right = std::max(right, placed.dx + piece.width);
        bottom = std::max(bottom, placed.dy + piece.height);
    }
    width = right - left;
    height = bottom - top;
}

/// Runs of frames, each closed by the mark of the status that it belongs to.
void FrameImage::splitByStatus() {
    constexpr int firstMark = -500;
    std::vector<int> run;
    for (const int value : defaultSequence) {
        if (value >= 0) {
            run.push_back(value);
            continue;
        }
        // The mark -500 closes status 0 and -502 status 2. So 3, 4, -500, 5, -502 gives status 0
        // the frames 3, 4 and status 2 the frame 5.
        const auto status = static_cast<std::size_t>(std::abs(value - firstMark));
        // An unknown mark ends the split at once: earlier runs stay, and empty statuses are not
        // filled in.
        if (status >= statusSequences.size()) return;
        statusSequences[status] = run;
        run.clear();
    }
    // Statuses without a run borrow the standing one. If that is empty too they stay empty, and
    // statusSequence falls back to frame 0. Frames after the last mark are dropped.
    for (std::vector<int>& sequence : statusSequences)
        if (sequence.empty()) sequence = statusSequences[standingStatus];
}

const SheetPiece* FrameImage::findPiece(int pieceId) const {
    // Piece ids are read as signed bytes, so the number sought is brought to the same form: 200
    // becomes -56.
    const auto found = std::ranges::find(pieces, toSignedByte(pieceId), &SheetPiece::id);
    return found == pieces.end() ? nullptr : &*found;
}

std::span<const int> FrameImage::statusSequence(int status) const {
    // Static, because the returned span must outlive the call. Other results look into this
    // template and last until its sequences change.
    static constexpr int firstFrame[] = {0};
    const bool isKnown = status >= 0 && status < static_cast<int>(statusSequences.size());
    const std::vector<int>& sequence = statusSequences[isKnown ? static_cast<std::size_t>(status) : 0];
    return sequence.empty() ? std::span<const int>(firstFrame) : sequence;
}

void FrameImage::paintFrameImage(DrawSurface& g, int frameIndex, int x, int y, int flip, int layer) const {
    // A flip value outside the table paints nothing, and neither does a frame number out of range,
    // such as a negative status mark left in the default sequence.
    const auto turn = std::ranges::find(flips, flip, &Flip::flip);
    if (!image || turn == std::end(flips) || frameIndex < 0 || frameIndex >= static_cast<int>(frames.size()))
        return;
    const bool standsOnGround = layer >= 1 && layer <= 3 && flip != -1;
    const int top = y - (standsOnGround ? client.backdrop->groundOffset : 0);
    // Pieces are drawn in stored order, so later ones cover earlier ones. A piece number that the
    // sheet lacks is skipped.
    for (const PlacedPiece& placed : frames[static_cast<std::size_t>(frameIndex)].placed) {
        if (const SheetPiece* piece = findPiece(placed.pieceId))
            g.drawRegion(image, piece->x, piece->y, piece->width, piece->height, turn->transform,
                         x + turn->side * placed.dx, top + placed.dy, turn->anchor);
    }
}
