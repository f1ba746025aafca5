/*
 * Shows the options sent for the open tab, with an icon beside each where there is one. Texts and
 * icons are kept per tab in panelShared and reached through ofTab, so tab must be set before rows
 * are laid out. A pick passes the option on and offers a command that asks for its value.
 */
#include "base/mod_texts.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "world/people/notice_controller.h"

namespace {

/// What the server sent for the open tab; empty where it sent nothing.
template <class T>
const T& ofTab(const GamePanel& panel, const std::vector<T>& tabs) {
    // Static, because a reference to it is returned and must outlive the call.
    static const T none;
    const auto tab = static_cast<std::size_t>(panel.tab);
    return tab < tabs.size() ? tabs[tab] : none;
}
const std::vector<std::string>& optionTexts(const GamePanel& panel) {
    return ofTab(panel, panel.client.panelShared->shopTabNames);
}

}  // namespace

void GamePanel::openOptionList() {
    setType(PanelKind::optionList, PanelPlacement::left);
    // Set before the layout, which counts the texts of the current tab.
    tab = 0;
    layoutOptionList();
}

void GamePanel::layoutOptionList() {
    layoutRows(*this, optionTexts(*this).size());
}

void GamePanel::paintOptionList(DrawSurface& g) {
    constexpr int iconWidth = 24, linePitch = 11;
    const std::vector<int>& icons = ofTab(*this, client.panelShared->shopTabIcons);
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row, iconWidth);
        fillIconCell(g, row, iconWidth);
        // There may be fewer icons than texts; the later rows then keep an empty icon cell.
        if (row.index < std::ssize(icons))
            client.smallImages->drawSmallImage(g, icons[static_cast<std::size_t>(row.index)],
                                               row.x + iconWidth / 2, row.y + 11, RegionTransform::none,
                                               DrawAnchors::CENTER);
        paintTwoLines(*this, g, {14, textAt(optionTexts(*this), row.index)}, row.x + iconWidth + 5, row.y + 1,
                      row.width - iconWidth - 8, linePitch);
    });
}

void GamePanel::selectOption() {
    const std::vector<std::string>& texts = optionTexts(*this);
    const auto row = static_cast<std::size_t>(selectedRow);
    if (selectedRow < 0 || row >= texts.size()) return;
    // The text itself is the answer, not the row. The menu carries the same text on to
    // askOptionValue.
    client.noticeMain->answer(texts[row]);
    showRowMenu({makeCommand(client.app.modTexts->chooseOption, panelAction::askOptionValue, texts[row])},
                selectedRow);
}
