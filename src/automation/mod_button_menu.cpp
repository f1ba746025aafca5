/*
 * Builds the two menus with which the player manages the add-on buttons. The first lists the
 * filled slots and leads to the second, which offers either the kinds of a new button or the
 * changes to an existing one. The entries carry the slot, or slot and kind, as the parameter for
 * the action that runs when they are chosen.
 */
#include <algorithm>

#include "automation/add_on_buttons.h"
#include "automation/mod_button.h"
#include "automation/mod_hud.h"
#include "automation/mod_menu.h"
#include "automation/mod_menu_entries.h"
#include "ui/mod_actions.h"
#include "world/people/notice_controller.h"

namespace {

// Both continue the numbering of promptsByKind in the button actions: 5 is its last entry, 6 its
// size.
constexpr int chatKind = 5, removeKind = 6;

std::string hideOrShow(bool isShown) {
    return isShown ? "Ẩn" : "Hiện";
}

}  // namespace

void ModMenu::showButtonsMenu() {
    ModMenuEntries menu{client};
    menu.add(hideOrShow(client.modHud->showTravelButtons) + " nút XMAP", modAction::switchTravelButtons);
    menu.add(hideOrShow(client.modHud->showAssistButtons) + " nút Trợ năng", modAction::switchAssistButtons);
    const auto& slots = client.addOnButtons->addOnSlots;
    for (int slot = 0; slot < AddOnButtons::slotCount; ++slot) {
        const ModButtonPtr& button = slots[static_cast<std::size_t>(slot)];
        if (!button) continue;
        // A button with item 457 is listed as "Phím 457"; one without an item shows its caption.
        const std::string label = button->itemId > 0 ? std::to_string(button->itemId) : button->caption;
        menu.add("Phím " + label, modAction::buttonMenu, slot);
    }
    const auto used =
        std::ranges::count_if(slots, [](const ModButtonPtr& button) { return button != nullptr; });
    // The number just past the last slot stands for "a new button", which showButtonMenu tests for
    // first.
    if (used < AddOnButtons::slotCount)
        menu.add("Thêm phím tắt", modAction::buttonMenu, AddOnButtons::slotCount);
    if (used > 0) menu.add("Xoá tất cả", modAction::removeButtons);
    menu.show();
}

void ModMenu::showButtonMenu(int slot) {
    // Slot 2 and kind 6 give "2-6", which changeButton splits again.
    const auto choice = [slot](int kind) { return std::to_string(slot) + "-" + std::to_string(kind); };
    ModMenuEntries menu{client};
    if (slot == AddOnButtons::slotCount) {
        // Kinds are counted along the captions, so their order must stay that of promptsByKind:
        // "Giao dịch" is third and gets kind 2.
        int kind = 0;
        for (const char* caption :
             {"Dùng item nhanh", "Focus BOSS", "Giao dịch", "Thông tin đệ", "Bật/Tắt\nTàn sát"})
            menu.add(caption, modAction::changeButton, choice(kind++));
        // There is one chat text for all buttons, so the entry is left out once it is set.
        if (client.addOnButtons->chatButtonText.empty())
            menu.add("Chat nội dung", modAction::changeButton, choice(chatKind));
    } else if (slot >= 0 && slot < AddOnButtons::slotCount &&
               client.addOnButtons->addOnSlots[static_cast<std::size_t>(slot)]) {
        menu.add("Chỉnh vị trí", modAction::placeButton, slot);
        menu.add("Xoá chức năng", modAction::changeButton, choice(removeKind));
    } else {
        return client.noticeMain->answer("Phím tắt không hợp lệ");
    }
    menu.show();
}
