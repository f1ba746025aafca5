#include <algorithm>

#include "automation/mod_texts.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"
#include "panels/panel_actions.h"
#include "ui/notice_controller.h"
#include "world/character.h"
#include "world/character_shared.h"

namespace {

constexpr int optionRowHeight = 24;

/// What the server sent for the open tab; empty where it sent nothing.
template <class T>
const T& ofTab(const GamePanel& panel, const std::vector<T>& tabs) {
    static const T none;
    const auto tab = static_cast<std::size_t>(panel.tab);
    return tab < tabs.size() ? tabs[tab] : none;
}
const std::vector<std::string>& optionTexts(const GamePanel& panel) {
    return ofTab(panel, panel.client.characterShared->getMyCharacter()->shopTabNames);
}

}  // namespace

void GamePanel::openOptionList() {
    kind = PanelKind::optionList;
    setType(PanelPlacement::left);
    tab = 0;
    layoutOptionList();
}

void GamePanel::layoutOptionList() {
    rowH = optionRowHeight;
    rowCount = static_cast<int>(optionTexts(*this).size());
    restoreScroll(rowCount * rowH);
    resetSelection();
}

void GamePanel::paintOptionList(DrawSurface& g) {
    constexpr int iconWidth = 24, textWidth = 140, lineHeight = 11;
    const std::vector<std::string>& texts = optionTexts(*this);
    const std::vector<int>& icons = ofTab(*this, client.characterShared->getMyCharacter()->shopTabIcons);
    if (texts.empty()) return;
    startList(g);
    const GameFont& font = client.fonts->font(14);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const int row = static_cast<int>(i);
        const int y = listY + row * optionRowHeight;
        if (!isRowVisible(y, optionRowHeight)) continue;
        g.setColor(row == selectedRow ? rowSelectedColour : rowColour);
        g.fillRect(listX + iconWidth, y, listW - iconWidth, optionRowHeight - 1);
        g.setColor(row == selectedRow ? iconBoxSelectedColour : iconBoxColour);
        g.fillRect(listX, y, iconWidth, optionRowHeight - 1);
        if (i < icons.size())
            client.smallImages->drawSmallImage(g, icons[i], listX + iconWidth / 2, y + 11,
                                               RegionTransform::none, DrawAnchors::CENTER);
        int lineY = y + 1;
        for (const std::string& line : font.splitToLines(texts[i], textWidth)) {
            font.drawString(g, line, listX + iconWidth + 5, lineY, alignLeft);
            lineY += lineHeight;
        }
    }
    paintScrollBar(g);
}

void GamePanel::selectOption() {
    const std::vector<std::string>& texts = optionTexts(*this);
    const auto row = static_cast<std::size_t>(selectedRow);
    if (selectedRow < 0 || row >= texts.size()) return;
    client.noticeMain->addChatHint(texts[row]);
    showRowMenu({makeCommand(client.app.modTexts->chooseOption, panelAction::askOptionValue, texts[row])},
                selectedRow);
}
