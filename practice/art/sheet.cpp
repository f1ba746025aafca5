/*
 * Builds a sprite sheet's picture and the binary description of its cells from one SheetLayout.
 * Both put cell n in column n % columns and row n / columns, so a change to that placement in
 * frameFile must also be made in drawCells. addEffectFile registers the two together for one
 * effect.
 */
#include "practice/art/sheet.h"

#include <numeric>
#include <string>

#include "practice/art/resource_maker.h"

namespace practice {

platform::Bytes frameFile(const SheetLayout& sheet, std::vector<int> order, std::vector<int> cells) {
    const auto countUp = [](std::vector<int>& list, std::size_t count) {
        if (!list.empty()) return;
        list.resize(count);
        std::iota(list.begin(), list.end(), 0);
    };
    countUp(cells, static_cast<std::size_t>(sheet.frames));
    // Must come after the cells, whose final count sets the default order: cells {0, 1, 0} give
    // the order 0, 1, 2.
    countUp(order, cells.size());

    platform::Bytes file;
    const auto putByte = [&file](int value) { file.push_back(static_cast<std::uint8_t>(value)); };
    // High byte first; a negative offset goes out in two's complement, so -20 becomes FF EC.
    const auto putShort = [&](int value) { putByte(value >> 8), putByte(value); };

    // With cellHeight 40 and restHeight 30, cell 0 starts 10 units lower and is 30 high; its
    // drawing offset grows by the same 10, so the picture stays in place.
    const auto emptyTop = [&](int cell) {
        return cell == 0 && sheet.restHeight ? sheet.cellHeight - sheet.restHeight : 0;
    };
    putByte(sheet.frames);
    for (int cell = 0; cell < sheet.frames; ++cell) {
        putByte(cell);
        putByte(cell % sheet.columns * sheet.cellWidth);
        putByte(cell / sheet.columns * sheet.cellHeight + emptyTop(cell));
        putByte(sheet.cellWidth);
        putByte(sheet.cellHeight - emptyTop(cell));
    }
    putShort(static_cast<int>(cells.size()));
    for (const int cell : cells) {
        putByte(1);
        putShort(static_cast<int>(sheet.corner.x));
        putShort(static_cast<int>(sheet.corner.y) + emptyTop(cell));
        putByte(cell);
    }
    putShort(static_cast<int>(order.size()));
    for (const int frame : order) putShort(frame);
    return file;
}

void drawCells(Painter& sheetPicture, const SheetLayout& sheet,
               const std::function<void(Painter&, int frame)>& draw) {
    for (int frame = 0; frame < sheet.frames; ++frame) {
        Painter cell(static_cast<float>(sheet.cellWidth), static_cast<float>(sheet.cellHeight),
                     static_cast<int>(sheetPicture.scale));
        // A corner of (-10, -20) puts the origin at (10, 20) inside the cell.
        cell.moveOrigin(-sheet.corner.x, -sheet.corner.y);
        draw(cell, frame);
        sheetPicture.paste(cell, static_cast<float>(frame % sheet.columns * sheet.cellWidth),
                           static_cast<float>(frame / sheet.columns * sheet.cellHeight));
    }
}

void addEffectFile(ResourceMaker& maker, int effect, const SheetLayout& sheet, const std::vector<int>& order,
                   const std::vector<int>& cells, const std::function<void(Painter&, int frame)>& draw) {
    const std::string folder = "/effectdata/" + std::to_string(effect);
    // The four zooms get the same bytes, because the layout is in units and not in pixels.
    for (int zoom = 1; zoom <= 4; ++zoom)
        maker.add("res/x" + std::to_string(zoom) + folder + "/data",
                  [=] { return frameFile(sheet, order, cells); });
    maker.scaledPicture(folder + "/img", sheet.width(), sheet.height(),
                        [=](Painter& p) { drawCells(p, sheet, draw); });
}

}  // namespace practice
