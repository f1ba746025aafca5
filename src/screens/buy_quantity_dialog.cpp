/*
 * Asks for one or more typed values over the running world and sends them to the server together.
 * Opening the dialog clears any old limit and builds new fields, so a limit has to be set after
 * it. OK checks the fields from top to bottom; the first bad one gets the focus and a message, and
 * nothing is sent. Once all pass, the texts go out and the world screen returns.
 */
#include "screens/buy_quantity_dialog.h"

#include <algorithm>
#include <charconv>
#include <cstdint>

#include "base/text.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/panel_base.h"
#include "ui/text_field.h"

namespace {

constexpr int leaveAction = 1;
constexpr int confirmAction = 2;
constexpr int longestQuantity = 4;

}  // namespace

void BuyQuantityDialog::showBuyQuantity(int count, const std::string& title) {
    limitSet = false;
    minQuantity = maxQuantity = 0;
    limitMessage.clear();
    fieldCount = count;
    layOut(title);
    // A shop would cover the question and take its keys.
    if (client.dialogs->panel->isShown) client.dialogs->panel->closeNow();
    switchToMe();
}

// Bounds only the first field. With max below 1 submitFields refuses at once, so the field gets a
// maxLength of 0.
void BuyQuantityDialog::setBuyLimit(int min, int max, const std::string& message) {
    limitSet = true;
    minQuantity = min;
    maxQuantity = max;
    limitMessage = message;
    if (!fields.empty()) fields.front()->maxLength = max < 1 ? 0 : longestQuantity;
}

// The order matters: layTitle sets the box's x and width for the fields, and layButtons needs boxY
// and boxHeight. Two fields under a title 24 high give a box of 2 * 35 + 24 + 20 = 114; on a
// screen 240 high it starts at 240 - 114 - 24 - 20 = 82.
void BuyQuantityDialog::layOut(const std::string& title) {
    const int titleHeight = layTitle(title, 5);
    boxHeight = fieldCount * fieldPitch + titleHeight + 20;
    boxY = std::max(15, client.display->screenHeight - boxHeight - titleHeight - 20);
    layFields(fieldCount, boxY + 15 + titleHeight);
    layButtons(client.texts->text(textKey::close), leaveAction, client.texts->text(textKey::ok),
               confirmAction);
}

void BuyQuantityDialog::keyPress(int key) {
    FormDialog::keyPress(key);
    Screen::keyPress(key);
}

void BuyQuantityDialog::updateKey() {
    const auto& pressed = client.controls->keysPressed;
    // Copied, because pressed refers to the live keys, which are cleared before up is used again
    // below.
    const bool up = pressed[keyState::up];
    const int count = static_cast<int>(fields.size());
    if (count > 0 && (up || pressed[keyState::down] || pressed[keyState::tab])) {
        client.controls->clearKeyPressed();
        // Adding count - 1 steps back without going negative: with three fields, up from 0 gives
        // 2, and down from 2 gives 0.
        focusOnly((focusIndex + (up ? count - 1 : 1)) % count);
    }
    Screen::updateKey();
    client.controls->clearKeyPressed();
}

void BuyQuantityDialog::perform(int actionId, const CommandParam&) {
    if (actionId == confirmAction) submitFields();
    if (actionId == leaveAction) client.world->switchToMe();
}

void BuyQuantityDialog::submitFields() {
    if (limitSet && maxQuantity < 1)
        return client.dialogs->showOkDialog(
            limitMessage.empty() ? "Tài khoản hiện không đủ điều kiện mua (Có thể mua tối đa: 0 món)!"
                                 : limitMessage);
    // Collected first and sent after the loop, so a bad later field keeps the earlier ones from
    // going out.
    std::vector<std::string> texts;
    for (int i = 0; i < std::ssize(fields); ++i) {
        if (!isFieldValid(i)) return;
        texts.push_back(fields[static_cast<std::size_t>(i)]->text);
    }
    client.requests->sendClientInput(texts);
    client.world->switchToMe();
}

bool BuyQuantityDialog::isFieldValid(int index) {
    TextField& field = *fields[static_cast<std::size_t>(index)];
    const auto refuse = [&](const std::string& reason) {
        focusOnly(index);
        client.dialogs->showOkDialog(reason);
        return false;
    };
    if (field.text.empty()) return refuse(client.texts->text(textKey::fillInAll));
    if (field.mode != InputMode::number) return true;

    const std::string digits = trimmed(field.text);
    if (digits.empty() || digits.find_first_of("+-") != std::string::npos)
        return refuse("Số lượng không hợp lệ! Không được nhập dấu '-' hoặc ký tự lạ.");
    if (digits.find_first_not_of("0123456789") != std::string::npos)
        return refuse("Số lượng không hợp lệ! Chỉ được nhập chữ số 0-9.");
    // The limit concerns the quantity in the first field; further number fields need only be
    // digits.
    if (index != 0 || !limitSet) return true;

    std::int64_t quantity = 0;
    const auto read = std::from_chars(digits.data(), digits.data() + digits.size(), quantity);
    const std::string most = std::to_string(maxQuantity);
    // Digits too long for 64 bits leave an error in read.ec and are refused like a quantity that
    // is too small.
    if (read.ec != std::errc() || quantity < minQuantity)
        return refuse("Số lượng mua phải từ " + std::to_string(minQuantity) + " đến " + most + "!");
    if (quantity <= maxQuantity) return true;
    // With a maximum of 20, typing 50 puts 20 into the field but still refuses, so the player has
    // to press OK again to agree to the lower number.
    field.setText(most);
    return refuse("Bạn hiện chỉ mua được tối đa " + most + " món! Đã điền sẵn " + most +
                  ", bấm OK nếu muốn mua.");
}
