/*
 * Works out what the row of an item says and paints it, mostly from the options the item carries.
 * Small readers scan those options for upgrade level, quality and star counts, and the text, font
 * and colour helpers turn the results into what paintItemRow draws: boxes first, then texts and
 * icon, with star frames, glow and quantity on top. showItemMenu acts on a chosen item, and
 * paintGlowRing places its squares through the two offset functions. No state is kept here; panel
 * and surface come in as arguments.
 */
#include "panels/item_row.h"

#include <algorithm>

#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

void fillBox(DrawSurface& g, int colour, int x, int y, int width) {
    g.setColor(colour);
    g.fillRect(x, y, width, listRowHeight - 1);
}

}  // namespace

int optionId(const ItemOption& option) {
    return option.optionTemplate ? option.optionTemplate->id : -1;
}

bool isStarCount(const ItemOption& option) {
    return optionId(option) == itemOption::filledStars || optionId(option) == itemOption::starSlots;
}

int itemUpgradeLevel(const Item& item) {
    int level = 0;
    for (const ItemOption& option : item.options)
        if (optionId(option) == itemOption::upgradeLevel) level = option.value;
    return level;
}

// Values outside 1 to 4 are ignored, which keeps the table index in range. Value 3, for example,
// reads entry 2 and gives colour 8. Since value 1 gives colour 0, none has to be -1.
int qualityColour(const Item& item) {
    constexpr int colours[] = {0, 2, 8, 7};
    int colour = -1;
    for (const ItemOption& option : item.options)
        if (optionId(option) == itemOption::quality && option.value >= 1 && option.value <= 4)
            colour = colours[option.value - 1];
    return colour;
}

int itemNameFont(const Item& item, int plainFont) {
    const int colour = qualityColour(item);
    return colour == -1 ? plainFont : fontForColour(colour);
}

std::string itemNameText(const Item& item) {
    std::string name = item.itemTemplate ? item.itemTemplate->name : "";
    if (item.hasOption(itemOption::upgradeLevel))
        name += " [+" + std::to_string(itemUpgradeLevel(item)) + "]";
    return name;
}

std::string itemOptionText(const Item& item, OptionLine which) {
    const std::size_t most = which == OptionLine::first      ? 1
                             : which == OptionLine::firstTwo ? 2
                                                             : item.options.size();
    std::string line;
    for (std::size_t i = 0; i < std::min(most, item.options.size()); ++i) {
        const ItemOption& option = item.options[i];
        // A star count skipped here has still used up its place: with a star count first and two
        // other options behind it, firstTwo yields just the second option's text.
        if (isStarCount(option) && !(i == 0 && which == OptionLine::allWithFirst)) continue;
        const std::string text = replace(option.getOptionText(), "$", "");  // marks what is on or off
        if (!line.empty() && !text.empty()) line += ",";
        line += text;
    }
    return line;
}

int itemOptionFont(const GamePanel& panel, const Item& item) {
    const bool isComparable = item.itemTemplate && item.itemTemplate->type != itemType::cape;
    return isComparable && panel.itemPowerDelta(&item) < 0 ? 15 : 16;
}

// The larger of the two kinds of count: 3 filled stars and 5 slots give 5.
int itemStarCount(const Item& item) {
    int stars = 0;
    for (const ItemOption& option : item.options)
        if (isStarCount(option)) stars = std::max(stars, option.value);
    return stars;
}

int starBadgeWidth(const GamePanel& panel, const Item& item) {
    constexpr int starWidth = 13;
    const int stars = itemStarCount(item);
    return stars > 0 ? starWidth + panel.client.fonts->font(4).measureWidth(std::to_string(stars)) : 0;
}

// Levels below 9 have index 0, which has no box colour, so plainColour stays. Level 10 has index 1
// and gets 0x2A8600, and levels from 14 up share 0xB10000.
int itemIconBoxColour(const Item& item, int plainColour) {
    const int colour = rowColourForIndex(itemColourIndex(itemUpgradeLevel(item)));
    return colour == -1 ? plainColour : colour;
}

void paintOptionLine(const GamePanel& panel, DrawSurface& g, const Item& item, OptionLine which, int x, int y,
                     int room) {
    FontSet& fonts = *panel.client.fonts;
    const int font = itemOptionFont(panel, item);
    std::string text = itemOptionText(item, which), more;
    // Options are dropped from the end until the line fits: "A,B,C" becomes "A,B,..." and then
    // "A,...". The ending is kept out of text, or the next search would find its comma instead of
    // the one before an option. Without a comma the loop stops, and drawLineWithin gets the rest.
    while (fonts.font(font).measureWidth(text + more) > room && text.find(',') != std::string::npos) {
        text.resize(text.rfind(','));
        more = ",...";
    }
    fonts.drawLineWithin(g, {font, text + more}, x, y, alignLeft, room);
}

void paintQuantity(const GamePanel& panel, DrawSurface& g, const Item& item, const GameFont& font, int right,
                   int bottom, int room) {
    if (item.quantity < 2) return;
    const std::string exact = std::to_string(item.quantity);
    font.drawStringEdged(g, panel.client.texts->numberWithin(font, item.quantity, exact, room), right,
                         bottom - font.getHeight(), alignRight);
}

void paintItemRow(GamePanel& panel, DrawSurface& g, const ItemPtr& item, int y, RowState state,
                  OptionLine which) {
    constexpr int iconBoxWidth = 34, textLeft = 41, rowHeight = listRowHeight - 1;
    const int x = panel.listX;
    const bool isLocked = state == RowState::locked;
    const bool isSelected = state == RowState::selected;
    const int boxColour = isLocked ? lockedRowColour : isSelected ? iconBoxSelectedColour : iconBoxColour;
    fillBox(g,
            isLocked     ? lockedRowColour
            : isSelected ? rowSelectedColour
                         : rowColour,
            x + iconBoxWidth + 2, y, panel.listW - iconBoxWidth - 2);
    // An upgrade colour goes before the selection colour here, so a selected row may show its
    // selection just in the right part. A locked row ignores the upgrade.
    fillBox(g, item && !isLocked ? itemIconBoxColour(*item, boxColour) : boxColour, x, y, iconBoxWidth);
    if (!item || !item->itemTemplate) return;

    FontSet& fonts = *panel.client.fonts;
    const int room = panel.listW - textLeft - 3;
    fonts.drawLineWithin(g, {itemNameFont(*item, 12), itemNameText(*item)}, x + textLeft, y + 1, alignLeft,
                         room);
    paintOptionLine(panel, g, *item, which, x + textLeft, y + 11, room);
    panel.client.smallImages->drawSmallImage(g, item->itemTemplate->iconId, x + iconBoxWidth / 2, y + 11,
                                             RegionTransform::none, DrawAnchors::CENTER);
    for (const ItemOption& option : item->options)
        panel.paintItemStarsFrame(g, optionId(option), x, y, rowHeight);
    for (const ItemOption& option : item->options)
        panel.paintItemGlow(g, optionId(option), option.value, x, y, iconBoxWidth, rowHeight);
    paintQuantity(panel, g, *item, fonts.font(32), x + iconBoxWidth, y + rowHeight, iconBoxWidth);
}

void showItemMenu(GamePanel& panel, const ItemPtr& item, const std::vector<CommandPtr>& commands) {
    // Set before the check, so that a null item also clears the former selection.
    panel.selectedItem = item;
    if (!item) {
        panel.itemPopup = nullptr;
        return;
    }
    panel.showRowMenu(commands, panel.bagRowOf(panel.selectedRow));
    panel.buildItemPopup(item);
    panel.client.players->getMyCharacter()->setParts(item->previewPartA, item->previewPartB,
                                                     item->previewPartC, item->previewPartD);
}

// A box of 34 by 23 has a perimeter of 114, so two comets start 57 apart. At step 0 the first head
// is at position 0 and the square behind it at -4, which wraps to 110, on the left side 3 pixels
// below the corner.
void paintGlowRing(int x, int y, int width, int height, int count, int colourIndex, int step,
                   DrawSurface& g) {
    constexpr int trailLag = 4;
    const int perimeter = 2 * (width + height);
    // With no more comets than pixels around the box, spacing is at least 1. A perimeter of zero
    // ends at the next check, before anything is divided by it.
    count = std::min(count, perimeter);
    if (count <= 0) return;
    const auto& shades = glowPalettes.at(static_cast<std::size_t>(colourIndex));
    const int trailLength = count > 4 ? 2 : 3;
    const int spacing = perimeter / count;
    for (int i = 0; i < count; ++i) {
        for (int k = 0; k < trailLength; ++k) {
            const auto square = static_cast<std::size_t>(k);
            const int size = glowSquareSizes[square];
            const int half = size > 1 ? size / 2 + 1 : 1;
            // The trail of a comet that has just started is still on the last side.
            const int place = (i * spacing + step - trailLag * k + perimeter) % perimeter;
            g.setColor(shades[square]);
            g.fillRect(x + glowOffsetX(place, half, width, height),
                       y + glowOffsetY(place, half, width, height), size, size);
        }
    }
}

// Positions count pixels clockwise from the upper left corner: top, right, bottom, left. On the
// right and bottom sides squareHalf is taken off so that the square stays within that edge. In a
// box of 34 by 23, position 57 begins the bottom side: with squareHalf 2, x is 32 and y is 21.
int glowOffsetX(int position, int squareHalf, int width, int height) {
    if (position < width) return position;
    if (position < width + height) return width - squareHalf;
    if (position < 2 * width + height) return width - squareHalf - (position - width - height);
    return 0;
}

// Splits the sides at the same limits as glowOffsetX; the two must change together, or squares
// leave the outline.
int glowOffsetY(int position, int squareHalf, int width, int height) {
    if (position < width) return 0;
    if (position < width + height) return position - width;
    if (position < 2 * width + height) return height - squareHalf;
    return height - squareHalf - (position - 2 * width - height);
}
