/*
 * Builds the markup text and picture of the popup that describes an item, paints that popup, and
 * draws the frame marks and glow of item rows. Building collects the text first, then wraps it and
 * fits the popup between the top of the screen and the menu. Painting reads what building left in
 * the popup and picture state, adds the power comparison for the selected item, and draws nothing
 * while the popup has no lines.
 */
#include <algorithm>
#include <cstdlib>

#include "base/logger.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/painted_on.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"
#include "panels/panel_shared.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "world/data/item.h"
#include "world/data/item_auto.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/people/posed_figure.h"

namespace {

// Indexed by race, 0 to 2.
constexpr std::array raceOnlyTexts = {textKey::forFirstRace, textKey::forSecondRace, textKey::forThirdRace};

/// What an option adds to the popup's text.
std::string popupOptionLine(const ItemOption& option) {
    // Star counts are left out here because buildItemPopup puts them into the popup's star fields
    // instead.
    if (!option.optionTemplate || optionId(option) == itemOption::upgradeLevel || isStarCount(option))
        return "";
    // A text that starts with "$" works as a switch: value 1 and value 0 get different line marks,
    // and with another value the option adds no line.
    if (option.optionTemplate->text.starts_with("$")) {
        const std::string text = option.getOptionBaseText();
        if (option.value != 0 && option.value != 1) return "";
        return (option.value == 1 ? "\n|1|1|" : "\n|0|1|") + text;
    }
    const std::string text = option.getOptionText();
    return text.empty() ? "" : "\n|1|1|" + text;
}

std::string popupPowerLines(ClientInstance& client, int required) {
    const std::int64_t own = client.players->getMyCharacter()->power;
    const std::string text = client.texts->text(textKey::requiredPower) + ": " + std::to_string(required);
    // A requirement of 1 or less leaves just the line's mark, without text. Power equal to the
    // requirement is enough; below it, the player's own power follows on a second line.
    if (required <= 1) return "\n|6|1|";
    if (own >= required) return "\n|6|1|" + text;
    return "\n|3|1|" + text + "\n|3|1|" + client.texts->text(textKey::ownPower) + ": " + std::to_string(own);
}

std::string itemPopupText(ClientInstance& client, const Item& item) {
    const ItemTemplate& kind = *item.itemTemplate;
    std::string text;
    const int race = kind.gender;
    // The range check also protects the index into raceOnlyTexts; an item with a race outside 0 to
    // 2 gets no note.
    if (race >= 0 && race <= 2 && race != client.players->getMyCharacter()->race)
        text = "\n|7|1|" + client.texts->text(raceOnlyTexts[static_cast<std::size_t>(race)]);
    text += "|" + std::to_string(std::max(0, qualityColour(item))) + "|1|[" + std::to_string(kind.id) + "] " +
            itemNameText(item);
    for (const ItemOption& option : item.options) text += popupOptionLine(option);
    text += popupPowerLines(client, kind.powerRequired) + "\n--\n|6|" + kind.description;
    // Another player's item names its seller in place of the extra info.
    const bool isOthers = !item.ownerName.empty() && item.ownerName != client.players->getMyCharacter()->name;
    const std::string more = isOthers ? "Người bán: " + item.ownerName : item.extraInfo;
    // The separator is left out when the description is empty, as the one before the description
    // already stands there.
    if (!more.empty()) text += (kind.description.empty() ? "\n|2|" : "\n--\n|2|") + more;
    return text;
}

/// Frame marks of the option that gives them: a base and what lies over it.
int frameMarkOf(int option) {
    // 34 gives mark 1, 35 gives 2 and 36 gives 3; 0 means no frame.
    return option >= 34 && option <= 36 ? option - 33 : 0;
}

}  // namespace

void GamePanel::buildItemPopup(const ItemPtr& item) {
    itemPopup = std::make_shared<InfoPopup>(client);
    // Cleared before the early return, so that the picture of the previous popup can't remain for
    // a missing item.
    popupPicture = {};
    if (!item || !item->itemTemplate) return;
    popupPicture.popupIconId = item->itemTemplate->iconId;
    for (const ItemOption& option : item->options) {
        if (!isStarCount(option)) continue;
        (optionId(option) == itemOption::filledStars ? itemPopup->starsFilled : itemPopup->starsTotal) =
            option.value;
        client.logger->debugLog("STAR SLOT= " + std::to_string(option.value));
    }
    std::string text = itemPopupText(client, *item);
    // Must come before popupAddWrapped, which takes the height from the wrapped lines.
    if (itemPopup->starsTotal > 0) text += "\n\n";  // room for the star rows
    popupAddWrapped(*itemPopup, text);
}

// Without an item the result is -1, for which paintPanelPopup draws no comparison.
int GamePanel::itemPowerDelta(const Item* item) const {
    return item ? item->powerDeltaTo(client.players->getMyCharacter()->equipment) : -1;
}

void GamePanel::popupAddWrapped(InfoPopup& popup, const std::string& text) {
    constexpr int width = 180, textWidth = 170, firstY = 10, border = 18;
    popup.width = width;
    // Beside a panel 200 wide at x 300, this gives 300 - 20 - 5 = 275.
    popup.x = panelX == 0 ? 3 : panelX - std::abs(width - panelW) - 5;
    popup.lines = wrapMarkup(*client.fonts, text, textWidth);
    const int textHeight = InfoPopup::lineHeight * static_cast<int>(popup.lines.size());
    // On a screen 320 high the popup gets at most 240. A text of 300 needs 318, so it scrolls,
    // with a limit of 300 - 240 + 25 = 85.
    const int mostHeight = client.display->screenHeight - 80;
    popup.height = std::min(textHeight + border, mostHeight);
    popup.scrollable = textHeight + border > mostHeight;
    popup.scrollLimit = popup.scrollable ? std::max(0, textHeight - mostHeight + 25) : 0;

    // It stands on the menu, which makes room where there is none above it.
    int& menuTop = client.menu->rowY;
    popup.y = menuTop - popup.height;
    // With the menu at 100 and a height of 240, y would be -140: the menu moves down by 150 to
    // 250, and the popup fills 10 to 250.
    if (popup.y < firstY) {
        menuTop += firstY - popup.y;
        popup.y = firstY;
    }
    popup.lifetime = 10'000'000;
    popup.textTopInset = 7;
    popup.bottomInset = 10;
    popup.npc = nullptr;
}

void GamePanel::paintPanelPopup(DrawSurface& g) {
    if (!itemPopup || itemPopup->lines.empty()) return;
    itemPopup->paint(g);
    g.resetOrigin();

    int x = itemPopup->x + 13, y = itemPopup->y + 11;
    if (kind == PanelKind::ranking) {
        x = itemPopup->x + 18;
        y = itemPopup->y + 37;
    } else if (kind == PanelKind::main && tab == 3) {
        if (clanListView()) {
            x = itemPopup->x + 8;
        } else if (popupPicture.popupPartIds || popupPicture.popupCharacter) {
            x = itemPopup->x + 21;
            y = itemPopup->y + 40;
        }
    }
    // Body parts go before a character, and a character before an icon; one picture at most is
    // drawn.
    if (popupPicture.popupPartIds) {
        const auto& [head, body, leg] = *popupPicture.popupPartIds;
        PosedFigure(client, x, y, 1, 0).paint(g, head, body, leg);
    } else if (popupPicture.popupCharacter) {
        popupPicture.popupCharacter->paintParts(g, x + 5, y + 25, 1, 0, true);
    } else if (popupPicture.popupIconId != -1) {
        client.smallImages->drawSmallImage(g, popupPicture.popupIconId, x, y, RegionTransform::none,
                                           DrawAnchors::CENTER);
    }

    if (!selectedItem || !selectedItem->itemTemplate || selectedItem->itemTemplate->type == itemType::cape)
        return;
    const int delta = itemPowerDelta(selectedItem.get());
    // The sign of the delta chooses the image and the font, while the number is drawn without it.
    if (delta == 0 || delta == -1) return;
    const PanelShared& pictures = *client.panelShared;
    g.drawImage(delta > 0 ? pictures.powerGainImage : pictures.powerLossImage, x - 7, y + 13,
                DrawAnchors::CENTER);
    constexpr int room = 20;
    const PaintedOn white(g, Ground::light);
    const GameFont& font = client.fonts->font(delta > 0 ? 7 : 1);
    // Widened before taking the absolute value, because the lowest int has no positive counterpart
    // in int.
    const std::int64_t size = std::abs(std::int64_t{delta});
    font.drawString(g, client.texts->numberWithin(font, size, std::to_string(size), room), x + 1, y + 8,
                    alignLeft);
}

void GamePanel::paintItemStarsFrame(DrawSurface& g, int option, int x, int y, int height) {
    const int mark = frameMarkOf(option);
    if (mark == 0) return;
    // The base, part 0, is drawn first and the mark over it, both aligned to the bottom of the
    // row.
    for (const int part : {0, mark}) {
        ImagePtr& image = client.panelShared->frameMarkImages[static_cast<std::size_t>(part)];
        // Loaded at first use and kept in the shared pictures; an image that failed to load is
        // skipped and tried again at the next paint.
        if (!image) image = client.pictures->loadScaledImage("/mainImage/o_" + std::to_string(part) + ".png");
        if (image) g.drawImage(image, x, y + height - image->getHeight(), 0);
    }
}

void GamePanel::paintItemGlow(DrawSurface& g, int option, int optionValue, int x, int y, int width,
                              int height) {
    constexpr int starsWithoutGlow = 7;
    // Seven filled stars give no glow; eight pass 1 to paintGlowRing, nine pass 2.
    if (option != itemOption::filledStars || optionValue <= starsWithoutGlow) return;
    paintGlowRing(x, y, width, height, optionValue - starsWithoutGlow, itemColourIndex(optionValue),
                  client.stepClock->stepCounter, g);
}

// Matches by template id, so another item of the same template counts as selected too; with
// nothing selected the answer is false.
bool GamePanel::isSelectedItemAuto(const ItemAuto& entry) const {
    return selectedItem && selectedItem->itemTemplate && entry.id == selectedItem->itemTemplate->id;
}
