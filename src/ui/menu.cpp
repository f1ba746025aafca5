/*
 * Opens a row of commands, moves it and carries out the choice. showMenu() lays the row out below
 * the screen, and updateMenu() then scrolls and slides it once a step. A choice only sets
 * fireCountdown; when that runs out the row slides down, and menuFire() performs the command at
 * the end of the slide. The flags closing, fireOnClose and cancelled carry the decision from one
 * step to the next.
 */
#include "ui/menu.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/picture_unpacker.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/layers.h"
#include "ui/paint_helper.h"
#include "ui/panel_base.h"
#include "ui/top_hint.h"
#include "ui/world_base.h"

void Menu::loadMenuImages() {
    client.unpacker->loadScaled("/mainImage/myTexture2dbtMenu1.png", itemImage);
    client.unpacker->loadScaled("/mainImage/myTexture2dbtMenu2.png", selectedItemImage);
}

void Menu::showMenu(const std::vector<CommandPtr>& entries) {
    if (showing) return;
    isServers = false;
    npc = client.dialogs->world->npcInFocus();
    closing = fireOnClose = cancelled = false;
    animFrames = 0;
    // A lone entry with the talk caption is performed at once, and no row opens.
    if (entries.size() == 1) {
        selected = 0;
        if (entries[0]->caption == client.texts->text(textKey::talk)) {
            const CommandPtr talk = entries[0];
            talk->perform();
            client.topHint->showDefaultTopHint();
            return;
        }
    }
    client.sound->playSound7();
    noCancel = false;
    showing = !entries.empty();  // before the talk ends: the next one waits for the menu
    client.infoPopups->question = nullptr;
    if (const InfoPopupPtr talk = client.infoPopups->currentPopup) client.infoPopups->end(*talk);
    client.dialogs->world->endEffects();
    client.topHint->clearTopHint();
    // Without entries the talk and the hint are still ended, but the row keeps its former commands
    // and stays hidden.
    if (!showing) return;

    commands = entries;
    for (const CommandPtr& command : commands) {
        command->clickSound = false;
        constexpr int mostLines = 5;
        const BoxedText text = client.fonts->textInBox(5, command->caption, itemWidth - 10, mostLines);
        command->captionFont = text.font;
        command->captionLines = text.lines;
    }
    const int length = itemWidth * static_cast<int>(commands.size());
    itemY.assign(commands.size(), client.display->screenHeight);
    // On a screen 320 wide, 3 entries are 180 long and start at 70. Seven are 420 long: they start
    // at 1, fill a row of 318 and can scroll by 100.
    left = std::max(1, (client.display->screenWidth - length) / 2);
    rowY = client.display->screenHeight - itemHeight - client.paintHelper->barHeight +
           (client.display->isTouch ? 22 : 25);
    rowWidth = std::min(length - 1, client.display->screenWidth - 2);
    maxScroll = std::max(0, length - client.display->screenWidth);
    scroll = shownScroll = scrollCarry = 0;
    drag = {};  // the last menu may have been closed while the pointer was still pressed
    // On a touch screen that is no PC nothing is marked until a finger picks it.
    selected = client.display->isTouch && !client.display->isPC ? -1 : 0;
    client.layers->opened();
}

bool Menu::showServerMenu(const std::vector<CommandPtr>& entries, const NpcPtr& speaker) {
    // A former menu of the server counts as closed here, or showMenu() would return at its first
    // line.
    if (isServers) showing = false;
    if (showing) return false;
    showMenu(entries);
    // Both are set after showMenu(), which resets isServers and takes the npc in focus.
    isServers = true;
    if (speaker) npc = speaker;
    return true;
}

void Menu::showMenuAt(const std::vector<CommandPtr>& entries, int x, int y) {
    showMenu(entries);
    const int length = itemWidth * static_cast<int>(entries.size());
    left = std::clamp(x, 0, std::max(0, client.display->screenWidth - length));
    // The row goes up in steps of 2 until it fits: with a screen height of 240, y = 201 ends at
    // 179.
    rowY = y;
    while (rowY + itemHeight > client.display->screenHeight) rowY -= 2;
}

void Menu::showMenuNoCancel(const std::vector<CommandPtr>& entries) {
    // Without this check a menu that is already open would lose its cancel, since showMenu()
    // leaves it as it is. The flag comes last because showMenu() clears it.
    if (showing) return;
    showMenu(entries);
    noCancel = true;
}

bool Menu::isMenuAnimating() const {
    if (itemY.empty()) return false;
    // The last entry sets off last and moves by the same rule as the others, so once it has
    // arrived they all have.
    return closing ? itemY.back() < client.display->screenHeight : rowY < itemY.back();
}

void Menu::updateMenu() {
    if (const InfoPopupPtr question = client.infoPopups->question) question->place();
    updateMenuScroll();
    slideEntries();
    // The countdown stands still during a slide. A value of 2 gets through on the second step, a
    // value of 1 on the first.
    if (isMenuAnimating() || fireCountdown < 1 || --fireCountdown > 0) return;
    if (selected < 0) {
        menuPerformSelected();
        return;
    }
    // Nothing is performed yet: slideEntries() calls menuFire() when the row is down.
    closing = fireOnClose = true;
    client.dialogs->panel->itemPopup = nullptr;
}

/// The entries set off one after the other, one more with each step.
void Menu::slideEntries() {
    const int bottom = client.display->screenHeight;
    const auto moving = std::min(itemY.size(), static_cast<std::size_t>(++animFrames));
    for (std::size_t i = 0; i < moving; ++i) {
        int& y = itemY[i];
        // The added 2 lets an entry pass the bottom edge, which is fine as it only has to be out
        // of sight.
        if (closing && y < bottom) y += (bottom - y) / 2 + 2;
        // Half the way, but at least 1, so it lands exactly on rowY: from 60 away it goes to 30,
        // 15, 8, 4, 2, 1, 0.
        if (!closing && y > rowY) y -= std::max(1, (y - rowY) / 2);
    }
    if (isMenuAnimating()) return;
    // The next slide counts from the first entry again.
    animFrames = 0;
    if (closing) menuFire();
}

void Menu::updateMenuScroll() {
    // During a drag the pointer alone places the row; easing would pull against it.
    if (drag.dragging) return;
    stepFling(drag.flingSpeed, maxScroll, scroll, shownScroll);
    easeToward(scroll, shownScroll, scrollCarry);
}

CommandPtr Menu::selectedCommand() const {
    const auto index = static_cast<std::size_t>(selected);
    // Null when nothing is selected or the index lies past the end, so callers check before they
    // perform.
    return selected >= 0 && index < commands.size() ? commands[index] : nullptr;
}

void Menu::menuPerformSelected() {
    client.topHint->clearTopHint();
    if (const CommandPtr command = selectedCommand()) command->perform();
}

void Menu::close() {
    closing = showing = false;
    for (PanelBase* panel : {client.dialogs->panel, client.dialogs->panel2})
        if (panel) panel->itemPopup = nullptr;
}

void Menu::menuFire() {
    // showing is cleared before the command runs, so that a command which opens another menu gets
    // past the check in showMenu().
    closing = showing = false;
    client.topHint->clearTopHint();
    if (!cancelled && !fireOnClose) return;
    close();
    if (cancelled) return;
    if (const CommandPtr command = selectedCommand()) command->perform();
}

void Menu::paintMenu(DrawSurface& g) {
    if (client.dialogs->world->isSceneStarting()) return;
    g.resetOrigin();
    g.translate(-shownScroll, 0);
    for (std::size_t i = 0; i < commands.size(); ++i) {
        const Command& command = *commands[i];
        const bool isSelected = static_cast<int>(i) == selected;
        const int x = left + itemWidth * static_cast<int>(i);
        g.drawImage(isSelected ? selectedItemImage : itemImage, x + 1, itemY[i], 0);

        const int colour = isSelected ? 6 : command.marked ? 1 : 5;
        const std::vector<std::string>& lines = command.captionLines;
        const int lineCount = static_cast<int>(lines.size());
        // Three lines get 14 each and start 9 below the top of the entry; five get 10 each and
        // start 5 below. The max() avoids a division by zero for a caption without lines.
        const int lineHeight = std::min(14, (itemHeight - 10) / std::max(1, lineCount));
        int y = itemY[i] + (itemHeight - lineCount * lineHeight) / 2;
        for (const std::string& line : lines) {
            command.captionFont->drawStringColored(g, line, x + itemWidth / 2, y, alignCentre, colour);
            y += lineHeight;
        }
    }
    g.resetOrigin();
}
