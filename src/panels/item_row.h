#pragma once

#include <array>
#include <string>
#include <vector>

#include "ui/command_ptr.h"

class DrawSurface;
class GameFont;
class GamePanel;
class Item;
struct ItemOption;

// Colours and texts that the rows of all item lists share. A font is given by its id.

inline constexpr int listRowHeight = 24;  ///< the last pixel parts it from the next one
inline constexpr int rowSelectedColour = 0xF9FF4A;
inline constexpr int rowColour = 0xE7DFD2;
inline constexpr int iconBoxSelectedColour = 0x919600;
inline constexpr int iconBoxColour = 0x987B55;
inline constexpr int lockedRowColour = 0xD1C9BB;

/// Colour index, 0 to 6, of an upgrade level or a star count.
constexpr int itemColourIndex(int level) {
    constexpr int indexes[] = {4, 1, 5, 3, 2};
    return level < 9 ? 0 : level > 13 ? 6 : indexes[level - 9];
}

/// Icon box colour of a colour index, -1 for none.
constexpr int rowColourForIndex(int index) {
    constexpr int colours[] = {0x2A8600, 0x6C0099, 0xBF4E02, 0x135D9A, 0xCAA200, 0xB10000};
    return index >= 1 && index <= 6 ? colours[index - 1] : -1;
}

/// Shades of the glow by colour index: the head of a comet, then its trail.
inline constexpr std::array<std::array<int, 3>, 7> glowPalettes = {{
    {0xFFFFFF, 0xE4E4E5, 0xCDCECF},
    {0x00F200, 0x00E500, 0x00CC00},
    {0xCE00FF, 0xB800E5, 0xA300CC},
    {0xFF7F00, 0xE57300, 0xCC6600},
    {0x0090FF, 0x0082E5, 0x006DCC},
    {0xFFFC00, 0xE5D800, 0xC0CC00},
    {0xFF0000, 0xE50000, 0xCC0000},
}};
inline constexpr std::array<int, 3> glowSquareSizes = {2, 1, 1};

/// Which options stand in an item's second line. Star counts are left out, but for a first option where it
/// says so.
enum class OptionLine { first, firstTwo, all, allWithFirst };

int optionId(const ItemOption& option);      ///< -1 when its template is not known
bool isStarCount(const ItemOption& option);  ///< filled or not
int itemUpgradeLevel(const Item& item);
int qualityColour(const Item& item);  ///< colour code, -1 without a quality
int itemNameFont(const Item& item, int plainFont);
std::string itemNameText(const Item& item);  ///< with " [+level]"
std::string itemOptionText(const Item& item, OptionLine which);
int itemOptionFont(const GamePanel& panel, const Item& item);  ///< red where the worn item is stronger
int itemStarCount(const Item& item);
int starBadgeWidth(const GamePanel& panel, const Item& item);  ///< at the end of its name's line
int itemIconBoxColour(const Item& item, int plainColour);      ///< by upgrade level

/// What the item gives, on one line; of more than it holds the first ones.
void paintOptionLine(const GamePanel& panel, DrawSurface& g, const Item& item, OptionLine which, int x, int y,
                     int room);
/// How many there are, at the icon box's lower right corner; one alone isn't counted.
void paintQuantity(const GamePanel& panel, DrawSurface& g, const Item& item, const GameFont& font, int right,
                   int bottom, int room);

enum class RowState { plain, selected, locked };
/// A row of 23 pixels at `y`: icon box with stars and quantity, name and options. Boxes only without an item.
void paintItemRow(GamePanel& panel, DrawSurface& g, const ItemPtr& item, int y, RowState state,
                  OptionLine which);

/// Tries the item on, and opens its commands below the selected row with its description above them. Without
/// an item the description that is open goes.
void showItemMenu(GamePanel& panel, const ItemPtr& item, const std::vector<CommandPtr>& commands);

/// Squares that run clockwise around a rectangle, `count` comets at the canvas step `step`.
void paintGlowRing(int x, int y, int width, int height, int count, int colourIndex, int step, DrawSurface& g);
int glowOffsetX(int position, int squareHalf, int width, int height);
int glowOffsetY(int position, int squareHalf, int width, int height);
