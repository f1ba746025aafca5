#pragma once

#include <functional>
#include <vector>

#include "platform/bytes.h"
#include "practice/art/painter.h"

namespace practice {

/// Frames of one size side by side on a sheet.
struct SheetLayout {
    int cellWidth = 0, cellHeight = 0;  ///< units, at most 255 with the place on the sheet
    int columns = 1, frames = 1;
    Point corner;  ///< of a frame, seen from the point where it is drawn
    /// Of what the first frame shows, if less: the client takes it for the whole creature's.
    int restHeight = 0;

    int rows() const { return (frames + columns - 1) / columns; }
    int width() const { return columns * cellWidth; }
    int height() const { return rows() * cellHeight; }
};

/// The file that tells the client how to cut the sheet and in which order the frames play. Without `cells`
/// each frame shows the cell of its own number; without an order they play one after the other.
platform::Bytes frameFile(const SheetLayout& sheet, std::vector<int> order = {}, std::vector<int> cells = {});

/// Draws each frame with its point of reference as origin.
void drawCells(Painter& sheetPicture, const SheetLayout& sheet,
               const std::function<void(Painter&, int frame)>& draw);

class ResourceMaker;
/// Sheet and file of an effect that the client has by itself.
void addEffectFile(ResourceMaker& maker, int effect, const SheetLayout& sheet, const std::vector<int>& order,
                   const std::vector<int>& cells, const std::function<void(Painter&, int frame)>& draw);

}  // namespace practice
