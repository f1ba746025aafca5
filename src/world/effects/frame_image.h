#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "base/byte_conv.h"
#include "gfx/image_ptr.h"

class ByteReader;
class ClientInstance;
class DrawSurface;

/// A rectangle of the sheet.
struct SheetPiece {
    int id = 0;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

/// A piece put at an offset from the anchor point.
struct PlacedPiece {
    int dx = 0;
    int dy = 0;
    int pieceId = 0;
};

struct PieceFrame {
    std::vector<PlacedPiece> placed;
};

/// The template of an animated picture that is cut out of one sheet; any number of animations share it.
class FrameImage {
public:
    explicit FrameImage(ClientInstance& instance) : client(instance) {}

    /// False when the packaged file cannot be opened; the template is unchanged then.
    bool loadFramesA(const std::string& path);
    bool loadFramesB(const std::string& path);
    void loadFramesBFromBytes(const Bytes& bytes);
    void loadFramesCFromBytes(const Bytes& bytes, int flag);
    // What was read before a fault stays.
    void readFormatA(ByteReader& in);
    void readFormatB(ByteReader& in);
    void readFormatC(ByteReader& in, int flag);

    const SheetPiece* findPiece(int pieceId) const;
    const std::vector<int>& getDefaultSequence() const { return defaultSequence; }
    std::span<const int> statusSequence(int status) const;  ///< never empty
    /// flip: 0 as drawn, 1 mirrored, 2 turned, -1 as drawn and not lifted by the ground offset.
    void paintFrameImage(DrawSurface& g, int frameIndex, int x, int y, int flip, int layer) const;

    ClientInstance& client;
    ImagePtr image;
    std::vector<SheetPiece> pieces;
    std::vector<PieceFrame> frames;
    std::vector<int> defaultSequence;
    std::array<std::vector<int>, 16> statusSequences;
    int id = 0;     ///< the effect id in the template cache, 0 for other templates
    int kind = 0;   ///< set by the owner of a monster template; 2 marks a boss sheet
    int width = 0;  ///< of the first frame
    int height = 0;

private:
    enum class PieceCorner { bytes, shorts };

    bool readSheet(ByteReader& in, PieceCorner corner);  ///< false when the bytes are damaged
    void measure(const PieceFrame& frame);
    void splitByStatus();
};
