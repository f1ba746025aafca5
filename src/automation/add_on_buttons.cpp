/*
 * Makes, paints and stores the touch buttons and passes a tap on to the one it hits. Fixed
 * shortcuts come from two tables and are made while painting, and the user's own live in slots
 * that are kept in one text record. Reading that record goes through the same creation method as a
 * new button, with saving turned off. Painting and tapping go by the same switches for the assist
 * and travel rows, so a row that is switched off does neither.
 */
#include "automation/add_on_buttons.h"

#include <algorithm>
#include <optional>

#include "automation/bag_item_helper.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_button.h"
#include "automation/mod_hud.h"
#include "automation/mod_menu.h"
#include "base/game_sound.h"
#include "base/mod_config.h"
#include "base/record_store.h"
#include "base/sound_func.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "gfx/mod_images.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/mod_actions.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

constexpr const char* slotsRecord = "ModAddOnButtons";
constexpr const char* chatTextRecord = "ButtonChat";
constexpr const char* twoNumbersWanted = "Chỉ nhập 2 số x y cách nhau bởi dấu phẩy";

/// The first of the buttons that was tapped does its work.
template <class Buttons>
void activateTapped(const Buttons& buttons) {
    // Empty slots and shortcuts that haven't been painted yet are null, so the pointer is tested
    // before the hit.
    const auto tapped = std::ranges::find_if(
        buttons, [](const AddOnButtons::ButtonPtr& button) { return button && button->hitTest(); });
    // The copied pointer keeps the button alive until its action has returned, even if that action
    // empties the slot it came from.
    if (tapped != std::end(buttons)) AddOnButtons::ButtonPtr(*tapped)->activate();
}

}  // namespace

/// A fixed button and its place from the anchor.
struct AddOnButtons::Shortcut {
    // Pointers to members let one static table serve every instance: the row names the field to
    // fill and the picture to take, and paintShortcuts applies both to its own object.
    ButtonPtr AddOnButtons::*button;
    ButtonImages ModImages::*images;
    int action;
    int x;
    int y;
};

// With the anchor at 300, 100 the capsule button is placed at 254, 138.
const std::array<AddOnButtons::Shortcut, 3> AddOnButtons::assistShortcuts = {{
    {&AddOnButtons::capsuleButton, &ModImages::capsule, modAction::useCapsule, -46, 38},
    {&AddOnButtons::earringButton, &ModImages::earring, modAction::useEarrings, -21, 20},
    {&AddOnButtons::zoneButton, &ModImages::zone, modAction::openZoneList, -64, 64},
}};
// paintShortcutButtons moves the anchor of this row left and up by one button size. With size 30
// and the anchor at 300, 100 the first button is placed at 251, 92.
const std::array<AddOnButtons::Shortcut, 3> AddOnButtons::travelShortcuts = {{
    {&AddOnButtons::nextMapButton, &ModImages::nextMap, modAction::shiftRight, -19, 22},
    {&AddOnButtons::midMapButton, &ModImages::middleMap, modAction::shiftMiddle, -44, 40},
    {&AddOnButtons::preMapButton, &ModImages::previousMap, modAction::shiftLeft, -62, 66},
}};

// With anySlot the lowest empty slot is taken. With a number only that slot will do: 3 gives 3
// while it is empty and -1 once it is filled. Other numbers outside 0 to 4 give -1, too.
int AddOnButtons::freeSlot(int slot) const {
    for (int i = 0; i < slotCount; ++i)
        if (!addOnSlots[static_cast<std::size_t>(i)] && (slot == anySlot || slot == i)) return i;
    return -1;
}

void AddOnButtons::createAddOnButton(const std::string& text, int actionId, bool isText, int slot,
                                     bool save) {
    if (text.find_first_of("-;") != std::string::npos) {  // they part the record's fields
        client.noticeMain->answer("Ký tự không hợp lệ");
        return;
    }
    if (const int free = freeSlot(slot); free != -1) {
        // Without isText the text is an item id, and the button shows the item's icon and no
        // caption. If it can't be read as a number, it becomes a caption after all and the item id
        // stays 0.
        const std::optional<int> itemId = isText ? std::nullopt : parseInteger(text);
        // The slots stand side by side: with button size 30, slot 2 starts at 2 * 36 + 20 = 92.
        const int x = free * (client.modImages->buttonSize() + 6) + 20,
                  y = client.display->screenHeight - 110;
        addOnSlots[static_cast<std::size_t>(free)] = std::make_shared<ModButton>(
            client, client.modImages->addOn, itemId ? "" : upperCase(text), client.modActions.get(), actionId,
            x, y, itemId ? client.bagItems->bagIconOfItem(*itemId) : 0);
        addOnSlots[static_cast<std::size_t>(free)]->itemId = itemId.value_or(0);
    }
    if (save) saveAddOnButtons();
}

void AddOnButtons::moveAddOnButton(const std::string& text, int slot) {
    NoticeController& notices = *client.noticeMain;
    const std::vector<std::string> parts = splitAll(text, ",");
    if (parts.size() != 2) return notices.answer(twoNumbersWanted);
    const std::optional<int> x = parseInteger(parts[0]), y = parseInteger(parts[1]);
    // A missing number counts as 0 and passes here, since it has a message of its own further
    // down.
    const auto isOutside = [](std::optional<int> place, int size) {
        return place.value_or(0) < 0 || place.value_or(0) > size;
    };
    // The lower limit also keeps minus signs out of the saved record, where they would be read as
    // separators.
    if (isOutside(x, client.display->screenWidth) || isOutside(y, client.display->screenHeight))
        return notices.answer("Chỉ số không hợp lệ hoặc lớn hơn màn hình (" +
                              std::to_string(client.display->screenWidth) + "x" +
                              std::to_string(client.display->screenHeight) + ")");
    // On a screen 400 wide, "900,abc" has already been answered with the limits, while "abc,5"
    // gets as far as this.
    if (!x || !y) return notices.answer(twoNumbersWanted);
    const ButtonPtr button =
        slot >= 0 && slot < slotCount ? addOnSlots[static_cast<std::size_t>(slot)] : nullptr;
    if (!button) return notices.answer("Nút không tồn tại");
    button->x = *x;
    button->y = *y;
    saveAddOnButtons();
    // Slots count from 0 in the code and from 1 for the user.
    notices.answer("Đã cập nhật vị trí nút " + std::to_string(slot + 1));
}

void AddOnButtons::removeAddOnButton(int slot) {
    if (slot < 0 || slot >= slotCount) return;
    ButtonPtr& button = addOnSlots[static_cast<std::size_t>(slot)];
    // Looked up before the button is dropped, as the chat text goes together with the button that
    // says it.
    if (button && button->actionId == modAction::sayChatText) chatButtonText.clear();
    button = nullptr;
    saveAddOnButtons();
    client.noticeMain->answer("Đã xoá chức năng");
}

void AddOnButtons::clearAddOnButtons() {
    emptyAddOnSlots();
    chatButtonText.clear();
    saveAddOnButtons();
}

// Clears the memory alone and leaves the stored record. loadAddOnButtons uses it to discard slots
// that were read halfway.
void AddOnButtons::emptyAddOnSlots() {
    addOnSlots.fill(nullptr);
}

void AddOnButtons::saveAddOnButtons() {
    std::string record;
    // An empty slot leaves its semicolon as well, so the position in the record is the slot
    // number. A text button HI with action 7 at 20, 300 in slot 0 and nothing else gives
    // HI-0-7-20-300;;;;; as the whole record.
    for (const ButtonPtr& button : addOnSlots) {
        if (button) {
            record += button->caption;
            for (const int field : {button->itemId, button->actionId, button->x, button->y})
                record += "-" + std::to_string(field);
        }
        record += ";";
    }
    client.records->saveString(slotsRecord, record);
    client.records->saveString(chatTextRecord, chatButtonText);
}

void AddOnButtons::loadAddOnButtons() {
    const std::vector<std::string> entries =
        splitAll(client.records->loadString(slotsRecord).value_or(""), ";");
    // Five closing semicolons split into six parts, the last one empty, hence the added 1. A
    // record of another length is passed over without touching the slots. A damaged entry empties
    // them all and leaves before the chat text is read and addOnsLoaded is set.
    if (entries.size() == slotCount + 1 && !readSlots(entries)) return emptyAddOnSlots();
    chatButtonText = client.records->loadString(chatTextRecord).value_or("");
    addOnsLoaded = true;
}

// On false the slots before the damaged entry are already filled, so the caller has to empty them.
bool AddOnButtons::readSlots(const std::vector<std::string>& entries) {
    constexpr std::size_t fieldCount = 5;
    for (int slot = 0; slot < slotCount; ++slot) {
        ButtonPtr& button = addOnSlots[static_cast<std::size_t>(slot)];
        button = nullptr;
        const std::string& entry = entries[static_cast<std::size_t>(slot)];
        if (entry.empty()) continue;
        const std::vector<std::string> fields = splitAll(entry, "-");
        if (fields.size() < fieldCount) return false;
        const std::optional<int> action = parseInteger(fields[2]), x = parseInteger(fields[3]),
                                 y = parseInteger(fields[4]);
        if (!action || !x || !y) return false;
        // The entry of an item button starts with a dash: -194-7-20-300 has an empty field 0, and
        // field 1 gives the item 194.
        const bool isText = !fields[0].empty();
        // The slot was emptied above and the split fields hold neither separator, so creation
        // can't be refused and the button exists for the two lines below. Saving must stay off, or
        // a half-read set would replace the record.
        createAddOnButton(fields[isText ? 0 : 1], *action, isText, slot, false);
        button->x = *x;
        button->y = *y;
    }
    return true;
}

bool AddOnButtons::isPlainView() const {
    return !client.world->isCovered();
}

bool AddOnButtons::isMainButtonShown() const {
    // The menu is the way from one game to the other, also for a new character, and in the midst of a trade.
    const bool hasTwoGames = client.app.modConfig->secondInstanceEntries;
    const bool hasLogo = hasTwoGames && client.modImages->logoWidth > 0;  // it leads to the menu, too
    // With two games a plain view without the logo is enough. With one, the panel must also be
    // closed and the first task done.
    return !hasLogo && isPlainView() && (hasTwoGames || (!client.panel->isShown && !isInFirstTask()));
}

bool AddOnButtons::isInFirstTask() const {
    const auto& task = client.players->getMyCharacter()->task;
    // A character without a task doesn't count as being in the first one.
    return task && task->taskId == 0;
}

void AddOnButtons::paintShortcutButtons(DrawSurface& g, int anchorX, int anchorY) {
    if (!client.display->isIPhone || client.panel->isShown || !isPlainView() || isInFirstTask()) return;
    const int size = client.modImages->buttonSize();
    if (client.modHud->showAssistButtons) paintShortcuts(g, assistShortcuts, anchorX, anchorY);
    if (client.modHud->showTravelButtons) paintShortcuts(g, travelShortcuts, anchorX - size, anchorY - size);
    if (hasMusicButtons()) paintMusicButtons(g);
    for (const ButtonPtr& button : addOnSlots)
        if (button) button->paint(g);
}

void AddOnButtons::paintShortcuts(DrawSurface& g, const std::array<Shortcut, 3>& row, int anchorX,
                                  int anchorY) {
    for (const Shortcut& shortcut : row) {
        ButtonPtr& button = this->*shortcut.button;
        // The anchor matters only while the button is made; later paints reuse the button and its
        // place.
        if (!button)
            button = std::make_shared<ModButton>(client, (*client.modImages).*shortcut.images, "",
                                                 client.modActions.get(), shortcut.action,
                                                 anchorX + shortcut.x, anchorY + shortcut.y);
        button->paint(g);
    }
}

bool AddOnButtons::hasMusicButtons() const {
    return client.isPrimary() && client.app.soundPlayer->isUserTrackOn();
}

void AddOnButtons::paintMusicButtons(DrawSurface& g) {
    // Actions, pictures and musicButtons share one order, so i picks matching entries from all
    // three.
    constexpr int actions[] = {modAction::previousTrack, modAction::pauseMusic, modAction::nextTrack};
    const ModImages& images = *client.modImages;
    const ButtonImages* pictures[] = {&images.musicBack, &images.musicPlay, &images.musicNext};
    for (int i = 0; i < std::ssize(musicButtons); ++i) {
        ButtonPtr& button = musicButtons[static_cast<std::size_t>(i)];
        if (!button)
            button = std::make_shared<ModButton>(client, *pictures[i], "", client.modActions.get(),
                                                 actions[i], i * (images.buttonSize() + 6) + 20,
                                                 client.display->screenHeight - images.buttonSize() - 120);
        button->paint(g);
    }
}

void AddOnButtons::routeModButtonTouch() {
    // Handled ahead of the tests below, so the main button also answers where the other buttons
    // are left out.
    const ButtonPtr gear = isMainButtonShown() ? mainButton : nullptr;
    if (gear && gear->hitTest()) return gear->activate();
    // openMenuByLogo has to stay last in this condition: it may open the menu itself and must not
    // run when an earlier test has already ended the routing.
    if (!client.display->isIPhone || !isPlainView() || client.world->isTouchBlocked() || openMenuByLogo())
        return;
    if (client.modHud->showAssistButtons)
        activateTapped(std::array{capsuleButton, earringButton, zoneButton});
    if (client.modHud->showTravelButtons)
        activateTapped(std::array{nextMapButton, midMapButton, preMapButton});
    if (hasMusicButtons()) activateTapped(musicButtons);
    activateTapped(addOnSlots);
}

/// True when the pointer is on the logo, which leads to the menu where the main button is not shown.
bool AddOnButtons::openMenuByLogo() {
    const ModImages& images = *client.modImages;
    // Only a primary client without the second game's entries is turned away; another client keeps
    // the logo as its way to the menu.
    if (client.isPrimary() && !client.app.modConfig->secondInstanceEntries) return false;
    // The logo is centred: 100 wide on a screen of 400, it starts at x 150.
    if (images.logoWidth == 0 || !client.dialogs->isWorldShown() ||
        !client.controls->isPointerInRect((client.display->screenWidth - images.logoWidth) / 2, 5,
                                          images.logoWidth, images.logoHeight))
        return false;
    // A press that isn't a tap yet still returns true, which keeps the buttons beneath the logo
    // from reacting to it.
    if (client.controls->isTapped()) {
        client.modMenu->showModMenu();
        client.sound->playSound8();
        client.controls->clearPointerState();
    }
    return true;
}
