/*
 * Lays out a panel's list and paints the pieces its rows are made of. layoutRows stores row
 * height, count and selection in the panel; paintRows later has listRow turn these into rectangles
 * for the row painters, so a list has to be laid out before it is painted. Longer texts go another
 * way: openTextLines breaks them into the line buffer of panelShared, and
 * GamePanel::paintTextLines reads that buffer back with the same pitch and top margin.
 */
#include "panels/list_rows.h"

#include <algorithm>
#include <string>
#include <vector>

#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"
#include "panels/panel_shared.h"
#include "ui/info_popup.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"

// Lines beyond the title's size are dropped, and places without a line keep their initial value.
TabTitle tabTitleOf(const std::vector<std::string>& lines) {
    TabTitle title;
    std::copy_n(lines.begin(), std::min(lines.size(), title.size()), title.begin());
    return title;
}

TabTitles tabTitlesOf(const std::vector<std::vector<std::string>>& tabs) {
    TabTitles titles;
    for (const std::vector<std::string>& lines : tabs) titles.push_back(tabTitleOf(lines));
    return titles;
}

// Takes rowH from the panel as it is now: at 24, row 2 begins 48 pixels below listY and is 23
// high, which leaves one pixel free.
ListRow listRow(const GamePanel& panel, int index) {
    return {.index = index,
            .x = panel.listX,
            .y = panel.listY + index * panel.rowH,
            .width = panel.listW,
            .height = panel.rowH - 1,
            .selected = index == panel.selectedRow};
}

void layoutRows(GamePanel& panel, std::size_t count, Selection selection, int rowHeight) {
    panel.rowH = rowHeight;
    panel.rowCount = static_cast<int>(count);
    if (selection == Selection::reset) panel.resetSelection();
    // Clamped after a possible reset, since a kept selection may point past the end of a list that
    // has shrunk. An empty list gives -1, which matches no row.
    panel.selectedRow = std::min(panel.selectedRow, panel.rowCount - 1);
    panel.restoreScroll(panel.rowCount * rowHeight);
}

void paintLine(const GamePanel& panel, DrawSurface& g, int left, int right, int y, const LineText& atLeft,
               const LineText& atRight, GivesWay which) {
    constexpr int gap = 4;
    FontSet& fonts = *panel.client.fonts;
    const LineText& whole = which == GivesWay::left ? atRight : atLeft;
    const int room = right - left;
    // The whole text is measured first, and the other gets what is left less the gap: of 150
    // pixels, a whole text of 60 leaves 86. An empty one takes neither width nor gap.
    const int rest = whole.text.empty() ? room : room - gap - fonts.font(whole.font).measureWidth(whole.text);
    fonts.drawLineWithin(g, atLeft, left, y, alignLeft, &whole == &atLeft ? room : rest);
    fonts.drawLineWithin(g, atRight, right, y, alignRight, &whole == &atRight ? room : rest);
}

void paintTwoLines(const GamePanel& panel, DrawSurface& g, const LineText& text, int x, int y, int width,
                   int linePitch) {
    const BoxedText boxed = panel.client.fonts->textInBox(text.font, text.text, width, 2);
    for (const std::string& line : boxed.lines) {
        // The lines use the font that textInBox hands back, while the colour goes by the font id
        // the caller asked for.
        boxed.font->drawStringColored(g, line, x, y, alignLeft, text.font);
        y += linePitch;
    }
}

void fillCell(DrawSurface& g, int x, int y, int width, int height, int colour) {
    g.setColor(colour);
    g.fillRect(x, y, width, height);
}

void fillRow(DrawSurface& g, const ListRow& row, int left, int right) {
    fillCell(g, row.x + left, row.y, row.width - left - right, row.height,
             row.selected ? rowSelectedColour : rowColour);
}

void fillIconCell(DrawSurface& g, const ListRow& row, int width) {
    fillCell(g, row.x, row.y, width, row.height, row.selected ? iconBoxSelectedColour : iconBoxColour);
}

void fillPersonRow(DrawSurface& g, const ListRow& row) {
    constexpr int headWidth = 24;
    fillRow(g, row, headWidth);
    fillIconCell(g, row, headWidth);
}

void paintPersonTexts(const GamePanel& panel, DrawSurface& g, const ListRow& row, const LineText& name,
                      const LineText& below) {
    const int x = row.x + personTextX, room = row.width - personTextX - 3;
    panel.client.fonts->drawLineWithin(g, name, x, row.y, alignLeft, room);
    panel.client.fonts->drawLineWithin(g, below, x, row.y + 11, alignLeft, room);
}

// Null when the id has no part or the part has too few frames; a negative frame becomes a huge
// number in the cast and fails the same check. The pointer goes into the part's own frames, so it
// is good for no longer than they are.
const PartFrame* standingHead(const ClientInstance& client, int headId) {
    const PartTemplate* head = client.gameData->partTemplates.find(headId);
    const auto frame = static_cast<std::size_t>(Character::partFrames[0][Character::slotHead].frame);
    return head && frame < head->frames.size() ? &head->frames[frame] : nullptr;
}

void paintHead(GamePanel& panel, DrawSurface& g, const ListRow& row, int headId, int avatarId, int drop) {
    SmallImageSource& pictures = *panel.client.smallImages;
    // An avatar replaces the head entirely and sits at the row's corner, without the part's
    // offsets or drop.
    if (avatarId != -1) {
        pictures.drawSmallImage(g, avatarId, row.x, row.y, 0, DrawAnchors::TOP_LEFT);
        return;
    }
    if (const PartFrame* head = standingHead(panel.client, headId))
        pictures.drawSmallImage(g, head->imageId, row.x + head->dx, row.y + head->dy + drop, 0,
                                DrawAnchors::TOP_LEFT);
}

void paintTextRow(GamePanel& panel, DrawSurface& g, const ListRow& row, const std::string& text,
                  TextAlign align) {
    // Centred text gives up 24 pixels on both sides, which keeps it off the mark that paintNewMark
    // centres at x + 10. Other text starts at 10 and has room up to 4 pixels before the right
    // edge.
    constexpr int besideNewMark = 48;
    fillRow(g, row, 0, 1);
    const bool isCentred = align == alignCentre;
    panel.client.fonts->drawLineWithin(g, {5, text}, isCentred ? row.middle() : row.x + 10, row.y + 6, align,
                                       row.width - (isCentred ? besideNewMark : 14));
}

// Goes by the panel's rowCount and not by the number of texts; a row past the last text is painted
// without one.
void paintTextRows(GamePanel& panel, DrawSurface& g, const std::vector<std::string>& texts, TextAlign align) {
    paintRows(panel, g,
              [&](const ListRow& row) { paintTextRow(panel, g, row, textAt(texts, row.index), align); });
}

void paintEmptyList(GamePanel& panel, DrawSurface& g, const std::string& text, int below) {
    FontSet& fonts = *panel.client.fonts;
    fonts.font(12).drawString(g, text, panel.listX + panel.listW / 2,
                              panel.listY + panel.listH / 2 - fonts.font(10).getHeight() / 2 + below,
                              alignCentre);
}

void paintNewMark(GamePanel& panel, DrawSurface& g, const ListRow& row) {
    // True for remainders 11 to 19, so the mark shows for 9 steps of every 20.
    if (panel.client.stepClock->stepCounter % 20 > 10)
        g.drawImage(panel.client.panelShared->newMarkImage, row.x + 10, row.y + 10, DrawAnchors::CENTER);
}

void paintArrow(const GamePanel& panel, DrawSurface& g, int transform, int x, int y, int anchor) {
    g.drawRegion(panel.client.monsterTemplates->monsterHpImage, 0, 0, 9, 6, transform, x, y, anchor);
}

void paintRowButton(GamePanel& panel, DrawSurface& g, int centreX, int y, const std::string& caption,
                    bool selected, int selectedFont) {
    const HudImages& images = *panel.client.hudImages;
    g.drawImage(selected ? images.imgBtnlf2 : images.imgBtnl2, centreX, y + 11, DrawAnchors::CENTER);
    constexpr int room = 36;
    panel.client.fonts->drawLineWithin(g, {selected ? selectedFont : 5, caption}, centreX, y + 6, alignCentre,
                                       room);
}

void showTextPopup(GamePanel& panel, const std::string& text) {
    panel.selectedItem = nullptr;
    panel.popupPicture = {};
    panel.itemPopup = std::make_shared<InfoPopup>(panel.client);
    panel.popupAddWrapped(*panel.itemPopup, text);
}

constexpr int textLinePitch = 15, textTop = 6;

// The panel's kind and placement are set before listW is read for the wrapping. Ten lines ask for
// a scroll height of 6 + 10 * 15 = 156 pixels, which is the extent that paintTextLines fills.
void openTextLines(GamePanel& panel, PanelKind kind, const std::string& text) {
    panel.setType(kind, PanelPlacement::left);
    std::vector<std::string>& lines = panel.client.panelShared->wrappedTextLines;
    lines = panel.client.fonts->font(14).splitToLines(text, panel.listW - 40);
    panel.rowCount = static_cast<int>(lines.size());
    panel.resetSelection();
    panel.restoreScroll(textTop + panel.rowCount * textLinePitch);
}

void GamePanel::paintTextLines(DrawSurface& g) {
    const GameFont& font = client.fonts->font(5);
    startList(g);
    int y = listY;
    for (const std::string& line : client.panelShared->wrappedTextLines) {
        if (isRowVisible(y, rowH)) font.drawString(g, line, listX + 5, y + textTop, alignLeft);
        // Moves on for hidden lines too, so that the visible ones keep their places.
        y += textLinePitch;
    }
    paintScrollBar(g);
}
