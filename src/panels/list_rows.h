#pragma once

#include <memory>
#include <string>
#include <vector>

#include "gfx/game_font.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"

struct PartFrame;

/// A row of a panel's list, as its painter sees it. The height leaves out the gap to the next row.
struct ListRow {
    int index = 0;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    bool selected = false;

    int middle() const { return x + width / 2; }
    int right() const { return x + width; }
};
ListRow listRow(const GamePanel& panel, int index);

enum class Selection { keep, reset };
/// A list of so many rows, scrolled as its tab was left.
void layoutRows(GamePanel& panel, std::size_t count, Selection selection = Selection::reset,
                int rowHeight = listRowHeight);

/// Paints the rows that can be seen, then the scroll arrows.
template <class PaintRow>
void paintRows(GamePanel& panel, DrawSurface& g, PaintRow paintRow) {
    panel.startList(g);
    for (int i = 0; i < panel.rowCount; ++i) {
        const ListRow row = listRow(panel, i);
        if (panel.isRowVisible(row.y, panel.rowH)) paintRow(row);
    }
    panel.paintScrollBar(g);
}

template <class Entry>
std::shared_ptr<Entry> entryAt(const std::vector<std::shared_ptr<Entry>>& entries, int index) {
    return index >= 0 && index < std::ssize(entries) ? entries[static_cast<std::size_t>(index)] : nullptr;
}

inline const std::string& textAt(const std::vector<std::string>& texts, int index) {
    static const std::string none;
    return index >= 0 && index < std::ssize(texts) ? texts[static_cast<std::size_t>(index)] : none;
}

TabTitle tabTitleOf(const std::vector<std::string>& lines);
TabTitles tabTitlesOf(const std::vector<std::vector<std::string>>& tabs);

/// Two texts on one line of a row. One stands whole, the other has the room that is left.
enum class GivesWay { left, right };
void paintLine(const GamePanel& panel, DrawSurface& g, int left, int right, int y, const LineText& atLeft,
               const LineText& atRight, GivesWay which = GivesWay::left);

/// A text in the two lines that a row has room for.
void paintTwoLines(const GamePanel& panel, DrawSurface& g, const LineText& text, int x, int y, int width,
                   int linePitch = 12);

// Pieces of rows
void fillCell(DrawSurface& g, int x, int y, int width, int height, int colour);
void fillRow(DrawSurface& g, const ListRow& row, int left = 0, int right = 0);  ///< leaves that much free
void fillIconCell(DrawSurface& g, const ListRow& row, int width);
void fillPersonRow(DrawSurface& g, const ListRow& row);  ///< a cell for the head, then the text's
inline constexpr int personTextX = 29;                   ///< behind the head
/// A person's name and what is said of him, each on a line of its own behind the head.
void paintPersonTexts(const GamePanel& panel, DrawSurface& g, const ListRow& row, const LineText& name,
                      const LineText& below);
inline constexpr int petSkillHeight = 31;  ///< below the items, which are lower
inline constexpr int bagColumnCount = 5, bagCellPitch = 34;
const PartFrame* standingHead(const ClientInstance& client, int headId);  ///< its picture; may be none
/// A head as standing people carry it, its picture `drop` lower than its part says. An avatar stands for it.
void paintHead(GamePanel& panel, DrawSurface& g, const ListRow& row, int headId, int avatarId, int drop);
void paintTextRow(GamePanel& panel, DrawSurface& g, const ListRow& row, const std::string& text,
                  TextAlign align);
void paintTextRows(GamePanel& panel, DrawSurface& g, const std::vector<std::string>& texts, TextAlign align);
void paintEmptyList(GamePanel& panel, DrawSurface& g, const std::string& text, int below = 0);
void paintNewMark(GamePanel& panel, DrawSurface& g, const ListRow& row);  ///< blinks
/// The small arrow that says where a list goes on.
void paintArrow(const GamePanel& panel, DrawSurface& g, int transform, int x, int y, int anchor = 0);
/// The small button at the right end of a row, with its caption.
void paintRowButton(GamePanel& panel, DrawSurface& g, int centreX, int y, const std::string& caption,
                    bool selected, int selectedFont = 6);

/// A popup with this text, without a picture, in place of the panel's last one.
void showTextPopup(GamePanel& panel, const std::string& text);
/// The text broken into lines, shown as a kind of its own from its start on.
void openTextLines(GamePanel& panel, PanelKind kind, const std::string& text);
