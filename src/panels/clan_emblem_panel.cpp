/*
 * Runs the emblem chooser from opening to closing. Opening lays out the box and a new scroller and
 * starts the slide, emblemPanelUpdate moves it on, and the key handling turns touches and arrow
 * keys into selectedIndex. The wearer, the highlighted row and the request that is sent all follow
 * from selectedIndex, looked up in the freshly filtered list. Choosing or closing only sets a new
 * slide target; isOpen falls once the box has left the screen.
 */
#include "panels/clan_emblem_panel.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/moved_origin.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/list_rows.h"
#include "requests/request_sender.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/drag_scroller.h"
#include "ui/key_map.h"
#include "ui/paint_helper.h"
#include "ui/popup_box.h"
#include "ui/screen.h"
#include "world/data/icon_records.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int emblemChosen = 1, emblemClosed = 2;
constexpr const char* emblemBonusTitle = "Chỉ số tăng thêm";
constexpr int emblemTitleFont = 5, emblemFont = 10, chosenEmblemFont = 12;

}  // namespace

// Both commands name this object as their listener, with the ids that perform tells apart.
ClanEmblemPanel::ClanEmblemPanel(ClientInstance& instance)
    : client(instance),
      chooseCommand(std::make_shared<Command>(instance, instance.texts->text(textKey::chooseEmblem), this,
                                              emblemChosen)),
      closeCommand(
          std::make_shared<Command>(instance, instance.texts->text(textKey::close), this, emblemClosed)),
      scroller(std::make_shared<DragScroller>(instance)) {}

void ClanEmblemPanel::openEmblemPanel(bool compact) {
    isOpen = true;
    compactMode = compact;
    layout();
}

void ClanEmblemPanel::layout() {
    boxWidth = 170;
    constexpr int gap = 4;
    // Centred on the screen unless that would cover the game panel: on a screen 400 wide with a
    // panel of 176, the centre would give 115, so the box goes to 180.
    boxX = std::max(client.display->screenWidth / 2 - boxWidth / 2, client.display->panelWidth + gap);
    boxHeight = compactMode ? 118 : 170;
    // On a low screen the full box sits 10 pixels higher than centred (95 in place of 85), which
    // leaves more space for the commands below it.
    const bool isLowScreen = !compactMode && client.display->screenHeight <= 239;
    boxY = client.display->screenHeight / 2 - (isLowScreen ? 95 : boxHeight / 2);
    // slideX is how far the box is shifted to the left when painted, and 0 is its resting place.
    // It starts at boxX, so the box comes in from the left. A target other than 0 means that the
    // panel is closing.
    slideTargetX = 0;
    slideX = boxX;
    // Counted once for the scroller and the keys; painting and choosing filter the list again.
    itemCount = static_cast<int>(emblemsOnOffer().size());
    chooseCommand->x = boxX;
    closeCommand->x = boxX + boxWidth - 68;
    chooseCommand->y = closeCommand->y = boxY + boxHeight + 5;
    // A new scroller drops the position and momentum of the last opening. selectedIndex is not
    // reset here.
    scroller = std::make_shared<DragScroller>(client);
    scroller->setup(itemCount, rowHeight, boxX, boxY + headerHeight, boxWidth, boxHeight - headerHeight, true,
                    1);
}

void ClanEmblemPanel::slideOut() {
    slideTargetX = boxX + boxWidth;
}

// Moves about half of the remaining way with each call and jumps to the target once less than 10
// pixels remain. From 100 to 0 the offsets are 50, 25, 13 and then 0. Without the jump the last
// few pixels would drag on.
void ClanEmblemPanel::emblemPanelUpdate() {
    scroller->applyMomentum();
    if (slideTargetX != slideX) {
        const int eighths = slideRemainder + 4 * (slideTargetX - slideX);
        slideX += eighths >> 3;
        slideRemainder = eighths & 15;
    }
    if (std::abs(slideTargetX - slideX) < 10) slideX = slideTargetX;
    // Taking the smaller of position and target means that the panel ends only when it is both
    // headed out and nearly there; while it slides in, the target 0 keeps it open.
    if (std::min(slideX, slideTargetX) >= boxX + boxWidth - 10) isOpen = false;
}

// In compact mode only the two soft keys work, as there is no choosing from the list. All keys are
// cleared at the end, so that whatever reads them later does not act on the same press.
void ClanEmblemPanel::emblemPanelUpdateKeys() {
    client.screenShared->runSoftKey(keyState::leftSoft, chooseCommand);
    client.screenShared->runSoftKey(keyState::rightSoft, closeCommand);
    if (!compactMode) {
        const ScrollResult touch = scroller->updatePointer();
        const bool isRowTouched =
            (touch.dragging || touch.clicked) && touch.selected >= 0 && touch.selected < itemCount;
        // The focus lasts for one update only. Without a touch on a row or an arrow key it is -1,
        // and selectedIndex keeps its value.
        focusIndex = isRowTouched ? touch.selected : -1;
        const auto moveFocus = [&](int key, int by) {
            // The test for an empty list also protects the remainder below from dividing by zero.
            if (!client.controls->keysPressed[static_cast<std::size_t>(key)] || itemCount == 0) return;
            // Adding itemCount before taking the remainder makes the focus wrap at both ends: up
            // from row 0 of 7 gives (0 - 1 + 7) % 7 = 6.
            focusIndex = (selectedIndex + by + itemCount) % itemCount;
            scroller->scrollToItem(focusIndex * scroller->itemSize);
        };
        moveFocus(keyState::up, -1);
        moveFocus(keyState::down, 1);
        if (focusIndex != -1) selectedIndex = focusIndex;
    }
    client.controls->clearKeyHeld();
    client.controls->clearKeyPressed();
}

/// The emblems of clans that are only looked at stand among the others, without a name.
std::vector<IdRecordPtr> ClanEmblemPanel::emblemsOnOffer() const {
    std::vector<IdRecordPtr> emblems;
    std::ranges::copy_if(client.idRecords->clanIcons, std::back_inserter(emblems),
                         [](const IdRecordPtr& emblem) { return !emblem->recordName.empty(); });
    return emblems;
}

// Checks the index against the list as it is now and not against itemCount, which dates from the
// last layout.
IdRecordPtr ClanEmblemPanel::selectedEmblem() const {
    const std::vector<IdRecordPtr> emblems = emblemsOnOffer();
    const bool isRow = selectedIndex >= 0 && selectedIndex < std::ssize(emblems);
    return isRow ? emblems[static_cast<std::size_t>(selectedIndex)] : nullptr;
}

void ClanEmblemPanel::perform(int actionId, const CommandParam&) {
    constexpr int createClan = 2, changeEmblem = 4;
    if (actionId == emblemClosed) return slideOut();
    const IdRecordPtr emblem = selectedEmblem();
    // slideOut sets a target other than 0, so a second press during the slide does not send the
    // request again.
    const bool isClosing = slideTargetX != 0;
    if (actionId != emblemChosen || compactMode || !emblem || isClosing) return;
    slideOut();
    // A player who has a clan changes its emblem and sends no name; one without a clan creates it
    // under clanName.
    if (client.players->getMyCharacter()->clan)
        client.requests->clanCreateOrEdit(changeEmblem, emblem->recordId, "");
    else
        client.requests->clanCreateOrEdit(createClan, emblem->recordId, clanName);
}

void ClanEmblemPanel::emblemPanelPaint(DrawSurface& g) {
    const GameFont& titles = client.fonts->font(emblemTitleFont);
    const MovedOrigin slid(g, -slideX, 0);
    paintPopupBox(client, g, boxX, boxY - 17, boxWidth, boxHeight + 17, 0, BoxStyle::framed);
    titles.drawString(g, client.texts->text(textKey::chooseClanEmblem), boxX + boxWidth / 2, boxY - 7,
                      alignCentre);
    if (client.isPrimary()) {
        const int left = boxX + boxWidth + 10, width = boxWidth - 20;
        paintPopupBox(client, g, left, boxY, width, boxHeight, 0, BoxStyle::framed);
        titles.drawString(g, emblemBonusTitle, left + width / 2, boxY + 10, alignCentre);
    }
    client.guard("ERR emblem: ", [&] { paintWearer(g, boxX + boxWidth / 2, boxY + 45); });
    paintRows(g);
    // paintRows leaves its narrow clip behind, which would cut off the commands. Starting at minus
    // the translation makes the new clip begin at the screen's left edge even while the box is
    // shifted.
    g.setClip(-g.getTranslateX(), 0, client.display->screenWidth, client.display->screenHeight);
    client.paintHelper->paintCommandBar(g, chooseCommand, nullptr, closeCommand);
}

// Previews the selected emblem on the player. The emblem is painted before the body parts, so that
// the body covers it where they overlap.
void ClanEmblemPanel::paintWearer(DrawSurface& g, int x, int y) {
    constexpr int looksRight = 1;
    Character& player = *client.players->getMyCharacter();
    const IdRecordPtr emblem = selectedEmblem();
    if (emblem && !emblem->recordIcon.empty()) player.paintBag(g, emblem->recordIcon, x, y, looksRight, true);
    player.paintParts(g, x, y, looksRight, player.frame, false);
}

void ClanEmblemPanel::paintRows(DrawSurface& g) {
    const int top = boxY + headerHeight;
    // The clip is set before the origin is moved by the scroll offset, so the window stays in
    // place while the rows move through it.
    g.setClip(boxX, top, boxWidth, boxHeight - headerHeight - 10);
    const MovedOrigin scrolled(g, 0, -scroller->shownY);
    int y = top;
    int row = 0;
    for (const IdRecordPtr& emblem : emblemsOnOffer()) {
        // y runs through the whole list and shownY is where the row appears. With top 100 and a
        // scroll of 60, row 1 appears at 64, ends at 88 and is skipped; row 2 ends at 112 and is
        // painted, its upper part clipped.
        const int shownY = y - scroller->shownY;
        if (shownY + rowHeight >= top && shownY <= top + boxHeight) {
            const int font = row == selectedIndex ? chosenEmblemFont : emblemFont;
            // A price in gold goes before one in gems, and an emblem with neither shows no price.
            const std::string price =
                emblem->recordGoldPrice > 0
                    ? std::to_string(emblem->recordGoldPrice) + " " + client.texts->text(textKey::gold)
                : emblem->recordGemPrice > 0
                    ? std::to_string(emblem->recordGemPrice) + " " + client.texts->text(textKey::gems)
                    : "";
            paintLine(*client.panel, g, boxX + 30, boxX + boxWidth - 10, y, {font, emblem->recordName},
                      {font, price});
            if (!emblem->recordIcon.empty())
                client.smallImages->drawSmallImage(g, emblem->recordIcon.front(), boxX + 10, y,
                                                   RegionTransform::none, DrawAnchors::TOP_LEFT);
        }
        // Advances for skipped rows too, otherwise the later ones would lose their place and the
        // highlight.
        y += rowHeight;
        ++row;
    }
}
