/*
 * Fills the header strip above the tabs with what suits the open view: a character, the account, a
 * clan, a map, a shop, a pet or combine instructions. The paint methods place short rows at fixed
 * heights, mostly 4, 16, 27 and 38, and share the helpers at the top, which work out how much room
 * a row has beside the head and the close button and choose a writing that fits. Most read the
 * current state afresh on each call; the combine header instead paints lines that
 * setCombineInstruction has measured and stored beforehand.
 */
#include <algorithm>
#include <array>
#include <initializer_list>
#include <utility>

#include "base/mod_config.h"
#include "base/step_clock.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/region_transform.h"
#include "gfx/shadowed_text.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"
#include "panels/panel_shared.h"
#include "panels/shop_goods.h"
#include "screens/front/login_form_screen.h"
#include "session/server_list.h"
#include "ui/command.h"
#include "ui/marquee.h"
#include "world/data/clan.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// Leaves the left of the header to the head picture, which is centred on 25.
constexpr int headerTextX = 60;
constexpr int besideCrossX = 25;  // on the right the cross stands first and the head last

/// "name: value", the name from the table of texts.
std::string named(const ClientInstance& client, int key, const std::string& value) {
    return client.texts->text(key) + ": " + value;
}

// Draws the empty bar, then the full one clipped to the share that is left: with an image 50 wide,
// 30 of 120 stamina shows 12 pixels. The division needs a staminaMax above zero, which both
// callers check first. The clip stays on the filled part, so callers follow up with clipToScreen.
void paintStaminaBar(ClientInstance& client, DrawSurface& g, const Character& character, int x, int y) {
    constexpr int barHeight = 20;
    const HudImages& images = *client.hudImages;
    g.drawImage(images.imgMpLost, x, y, 0);
    if (!images.imgMpBar) return;
    const int filled = character.stamina * images.imgMpBar->getWidth() / character.staminaMax;
    g.setClip(x, y, filled, barHeight);
    g.drawImage(images.imgMpBar, x, y, 0);
}

void clipToScreen(ClientInstance& client, DrawSurface& g) {
    g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
}

/// Numbers that are on the move shake by a pixel now and then.
int shakeOf(const ClientInstance& client) {
    const int step = client.stepClock->stepCounter;
    // Of each 20 steps the first 11 are still; after that the offset is 1 on steps 11, 14, 15, 18
    // and 19 and 0 on the others.
    return step % 20 < 11 ? 0 : step % 4 / 2;
}

/// Where a row of the header has to end: before the head on the right, the cross or the panel's edge.
int headerEnd(const GamePanel& panel, int y) {
    constexpr int crossBottom = 21;  // of its picture
    if (panel.placement == PanelPlacement::right) return panel.panelX + panel.panelW - 50;
    // The y is the row's top: rows at 4 and 16 stand beside the cross and stop at it, while those
    // at 27 and 38 pass below and run almost to the edge.
    return y < crossBottom ? panel.closeButton->x : panel.panelX + panel.panelW - 4;
}

/// A row of the header, in the first of these writings that has room, else the last one in small letters.
void paintHeaderRow(const GamePanel& panel, DrawSurface& g, const ShadowedText& letters, int x, int y,
                    std::initializer_list<std::string> writings) {
    const FontSet& fonts = *panel.client.fonts;
    const int room = headerEnd(panel, y) - x;
    // Callers list the writings from the fullest to the shortest, since the first that fits is
    // taken.
    const std::string text = letters.font.fitting(writings, room);
    // The shadow goes first and one pixel lower, so the letters lie on top of it. Both passes get
    // the same text and room, to be fitted alike.
    fonts.drawLineWithin(g, {letters.font.id, text, letters.shadow.id}, x, y + 1, alignLeft, room);
    fonts.drawLineWithin(g, {letters.font.id, text}, x, y, alignLeft, room);
}

// For rows with a single writing and no shadow; they end where the shadowed rows do.
void paintPlainRow(const GamePanel& panel, DrawSurface& g, const LineText& text, int x, int y) {
    panel.client.fonts->drawLineWithin(g, text, x, y, alignLeft, headerEnd(panel, y) - x);
}

// A little left of the exact centre beside the head: with panelX 0 and panelW 176 this is 63 + 45
// = 108, where the exact centre would be 113.
int middleOfRows(const GamePanel& panel) {
    return panel.panelX + (panel.panelW - 50) / 2 + 45;
}

/// Between the head and where the row has to end.
int centredRoom(const GamePanel& panel, int y) {
    constexpr int headWidth = 50;
    const int middle = middleOfRows(panel);
    // Centred text grows to both sides equally, so the shorter side counts twice. With panelX 0,
    // panelW 176 and a row below the cross, the sides are 64 and 58, which gives 116.
    return 2 * std::min(headerEnd(panel, y) - middle, middle - panel.panelX - headWidth);
}

// The shake moves the text but not its room, so the fitting stays the same from step to step.
void paintCentredRow(const GamePanel& panel, DrawSurface& g, const LineText& text, int y, int shake = 0) {
    panel.client.fonts->drawLineWithin(g, text, middleOfRows(panel) + shake, y, alignCentre,
                                       centredRoom(panel, y));
}

// Rows move closer as their number grows, to stay inside the header's height of 50. Four rows
// start at 5, 16, 27 and 38; six start at 2 and end with one at 42.
int combineRowY(std::size_t row, std::size_t rows) {
    const int pitch = rows > 5 ? 8 : rows > 4 ? 9 : rows > 3 ? 11 : 14;
    return (rows > 5 ? 2 : 5) + pitch * static_cast<int>(row);
}

// Tries the power in full first and falls back to the short form where the row is too narrow.
void paintPowerRow(const GamePanel& panel, DrawSurface& g, const Character& character, int x, int y) {
    const ClientInstance& client = panel.client;
    paintHeaderRow(panel, g, panelBodyText(*client.fonts), x, y,
                   {named(client, textKey::power, formatThousands(character.power)),
                    named(client, textKey::power, client.texts->formatMoneyShort(character.power))});
}

/// What the player can do, in four rows; `format` writes the numbers.
template <class Format>
std::array<std::string, 4> statRows(const GamePanel& panel, const Format& format) {
    const ClientInstance& client = panel.client;
    const Character& player = *client.players->getMyCharacter();
    const GamePanel::BonusPercents bonus = panel.bonusPercents();
    // Percentages skip the caller's format, so they read the same in the full and the rounded
    // rows.
    const auto percent = [](int value) { return std::to_string(value) + "%"; };
    // In the last two rows the final percentage follows the last bracket or comma. withoutLast
    // cuts there, so a new value at the end of a row changes what gets dropped.
    return {
        named(client, textKey::hp, format(player.hp) + " / " + format(player.hpMax)),
        named(client, textKey::ki, format(player.mp) + " / " + format(player.mpMax)),
        "SĐ: " + format(player.damage) + ", CM: " + percent(player.critPercent) + " (STCM " +
            percent(bonus.critDamage) + ")",
        named(client, textKey::armour,
              format(player.armor) + ", GST: " + percent(bonus.damageReduction) +
                  ", STC: " + percent(bonus.finalDamage)),
    };
}

/// The last percentage goes as a whole: all of them stand on the page about the player.
std::string withoutLast(const std::string& row) {
    // "CM:5%(STCM10%)" becomes "CM:5%". In a row with neither sign the search returns npos, and
    // substr then gives the row back whole.
    return row.substr(0, row.find_last_of("(,"));
}

std::string consignPageText(const GamePanel& panel) {
    // The cast turns a negative tab into a huge number, so the one comparison below catches it
    // too. A tab missing from either list gives an empty text.
    const auto tab = static_cast<std::size_t>(panel.tab);
    if (tab >= panel.shop.consignPage.size() || tab >= panel.shop.consignPageCount.size()) return "";
    // Pages are stored from zero and shown from one: page 0 of 3 reads "1/3".
    return panel.client.texts->text(textKey::page) + " " + std::to_string(panel.shop.consignPage[tab] + 1) +
           "/" + std::to_string(panel.shop.consignPageCount[tab]);
}

}  // namespace

// Also serves paintOwnHeader. The stamina row is left out without a maximum and the level row
// without power, but the other rows keep their heights.
void GamePanel::paintCharacterHeader(DrawSurface& g, const CharacterPtr& character) {
    const int x = panelX + (placement == PanelPlacement::right ? besideCrossX : headerTextX);
    const ShadowedText body = panelBodyText(*client.fonts);
    paintHeaderRow(*this, g, panelTitleText(*client.fonts), x, 4, {character->name});
    if (character->staminaMax > 0) {
        body.draw(g, client.texts->text(textKey::stamina), x, 16);
        paintStaminaBar(client, g, *character, x + 35, 19);
    }
    // The stamina bar leaves the clip on its filled part, which would cut off the two rows below.
    clipToScreen(client, g);
    // The local player's level text is worked out here, while for others the text that came from
    // the server is shown.
    if (character->power > 0)
        paintHeaderRow(*this, g, body, x, 27,
                       {character->isLocalPlayer ? character->levelText() : character->levelTextFromServer});
    paintPowerRow(*this, g, *character, x, 38);
}

void GamePanel::paintOwnHeader(DrawSurface& g) {
    paintCharacterHeader(g, client.players->getMyCharacter());
}

// Rows start at 2, 14, 26 and 38 below top. Each one chooses its own writing, so a long damage row
// may be rounded while the others stay exact.
void GamePanel::paintStatsBlock(DrawSurface& g, int left, int top) {
    const auto rounded = [this](std::int64_t value) { return client.texts->formatMoneyShort(value); };
    const ShadowedText text = panelBodyText(*client.fonts);
    const std::array<std::string, 4> rows = statRows(*this, formatThousands);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const int y = top + 2 + 12 * static_cast<int>(i);
        // The writings give up one thing at a time: first the spaces, then the exact numbers, and
        // last the final percentage.
        const std::string tight = replace(statRows(*this, rounded)[i], " ", "");
        paintHeaderRow(*this, g, text, left, y,
                       {rows[i], replace(rows[i], " ", ""), tight, withoutLast(tight)});
    }
}

void GamePanel::paintBagStatsHeader(DrawSurface& g) {
    paintStatsBlock(g, panelX + headerTextX, 0);
}

// Prefers the character's own figures once extraStatsKnown is set. Until then it adds up the
// options on the worn items, so two items with 10 and 5 of the same option count as 15.
GamePanel::BonusPercents GamePanel::bonusPercents() const {
    const Character& player = *client.players->getMyCharacter();
    if (player.extraStatsKnown) return {player.critDamage, player.damageReduction, player.finalDamage};
    constexpr int critDamageOption = 5, damageReductionOption = 94, finalDamageOption = 251;
    BonusPercents sum;
    for (const ItemPtr& item : player.equipment) {
        // Slots with nothing worn hold null.
        if (!item) continue;
        for (const ItemOption& option : item->options) {
            const int id = optionId(option);
            if (id == critDamageOption) sum.critDamage += option.value;
            if (id == damageReductionOption) sum.damageReduction += option.value;
            if (id == finalDamageOption) sum.finalDamage += option.value;
        }
    }
    return sum;
}

void GamePanel::paintAccountHeader(DrawSurface& g) {
    const ShadowedText body = panelBodyText(*client.fonts);
    const std::string& account = client.loginScreen->accountField.getText();
    panelTitleText(*client.fonts)
        .draw(g, client.texts->text(textKey::product) + " " + client.app.modConfig->version, headerTextX, 4);
    paintHeaderRow(*this, g, body, headerTextX, 16, {client.players->getMyCharacter()->name});
    const std::string server =
        client.texts->text(textKey::server) + " " + client.serverList->selectedName() + ":";
    const std::string& shown = account.empty() ? client.texts->text(textKey::notRegistered) : account;
    const int room = panelW - headerTextX - 4;
    // Server and account share the row at 27 if they fit together. Otherwise each gets a row of
    // its own, shortened to the panel's width.
    if (body.font.measureWidth(server + " " + shown) <= room)
        return body.draw(g, server + " " + shown, headerTextX, 27);
    body.draw(g, body.font.shortened(server, room), headerTextX, 27);
    body.draw(g, body.font.shortened(shown, room), headerTextX, 38);
}

// In the members view this can show a clan other than the player's own, but only once both its
// members and the clan itself are there. The head is the player's either way.
void GamePanel::paintClanHeader(DrawSurface& g) {
    const ClanPtr& own = client.players->getMyCharacter()->clan;
    const ClanPtr& clan =
        membersView() && clanTab.viewedMembers && clanTab.viewedClan ? clanTab.viewedClan : own;
    client.smallImages->drawSmallImage(g, client.players->getMyCharacter()->getHeadAvatarId(), 25, 50,
                                       RegionTransform::none, DrawAnchors::BOTTOM_HCENTER);
    // Reached when the clan chosen above is null; the rows below read from it without checking
    // again.
    if (!clan) {
        client.fonts->font(3).drawString(g, client.texts->text(textKey::noClan), (listW - 50) / 2 + 50, 20,
                                         alignCentre);
        return;
    }
    const auto paintRow = [&](int y, std::initializer_list<std::string> writings) {
        paintHeaderRow(*this, g, panelBodyText(*client.fonts), headerTextX, y, writings);
    };
    paintHeaderRow(*this, g, panelTitleText(*client.fonts), headerTextX, 4, {clan->clanName});
    if (membersView()) {
        const std::string members = std::to_string(clan->memberCount) + "/" + std::to_string(clan->memberMax);
        paintRow(16, {named(client, textKey::members, members)});
        paintRow(27, {named(client, textKey::clanLeader, clan->clanLeader)});
    } else {
        paintRow(16, {named(client, textKey::clanPoints, clan->clanPoints)});
        // The level shares a row with the capsules, so that the slogan has one of its own.
        const std::string level = "  " + named(client, textKey::level, std::to_string(clan->clanLevel));
        // The level is added to both writings, so only the capsule amount is shortened when room
        // is scarce.
        const auto capsules = [&](const std::string& amount) {
            return named(client, textKey::clanCapsules, amount) + level;
        };
        const std::string rounded = client.texts->formatShortNumber(clan->clanCapsule);
        paintRow(27, {capsules(std::to_string(clan->clanCapsule)), capsules(rounded)});
    }
    GameFont& font = client.fonts->font(13);
    // A slogan can be longer than the row, so it is handed to the marquee with a width of listW -
    // 70 instead of being fitted like the other rows.
    client.marquee->drawMarquee(g, clan->clanSlogan, headerTextX, 38, listW - 70, font.getHeight(), font);
}

// The steps of a trade in the order they are taken, one to each of the usual row heights.
void GamePanel::paintTradeStepsHeader(DrawSurface& g) {
    constexpr std::pair<int, int> steps[] = {{textKey::chooseItems, 4},
                                             {textKey::lockTrade, 16},
                                             {textKey::waitForPartner, 27},
                                             {textKey::pressDone, 38}};
    for (const auto& [text, y] : steps)
        panelBodyText(*client.fonts).draw(g, client.texts->text(text), headerTextX, y);
}

void GamePanel::paintZoneHeader(DrawSurface& g) {
    const std::string zone = std::to_string(client.map->zoneId);
    panelTitleText(*client.fonts).draw(g, client.texts->text(textKey::zone) + " " + zone, headerTextX, 4);
    paintHeaderRow(*this, g, panelBodyText(*client.fonts), headerTextX, 16, {client.map->mapName});
    // The number is repeated at 25, where paintHeaderFrame centres the head of a left panel.
    client.fonts->font(3).drawString(g, zone, 25, 27, alignCentre);
}

void GamePanel::paintMapHeader(DrawSurface& g) {
    constexpr int firstTowerMap = 135, lastTowerMap = 138;
    const MapBackground& map = *client.map;
    const TextTable::Texts& planets = client.texts->list(textKey::raceNames);
    // A negative region becomes a huge index through the cast, fails the check below and leaves
    // the planet's row empty.
    const auto planet = static_cast<std::size_t>(map.regionId);
    constexpr int caption = 3, value = 13;
    if (planet < planets.size()) paintPlainRow(*this, g, {caption, planets[planet]}, headerTextX, 4);
    std::string name = map.mapName;
    // On maps 135 to 138 the zone number is shown as the floor, after the map's name.
    if (map.mapId >= firstTowerMap && map.mapId <= lastTowerMap)
        name += " " + client.texts->text(textKey::floor) + std::to_string(map.zoneId);
    paintPlainRow(*this, g, {value, name}, headerTextX, 16);
    paintPlainRow(*this, g, {caption, named(client, textKey::taskPlace, "")}, headerTextX, 27);
    // A task map outside the list of names, negative ones included, is shown as "anywhere".
    const auto taskMap = static_cast<std::size_t>(client.scene->getTaskMapId());
    const bool isKnown = taskMap < map.mapNames.size();
    paintPlainRow(*this, g, {value, isKnown ? map.mapNames[taskMap] : client.texts->text(textKey::anywhere)},
                  headerTextX, 38);
}

void GamePanel::paintChestHeader(DrawSurface& g) {
    const std::vector<ItemPtr>& chest = client.players->getMyCharacter()->box;
    // Empty slots are null entries and the vector's size is the capacity, so a chest of 20 with 5
    // nulls reads "15/20".
    const std::string used = std::to_string(std::ssize(chest) - std::ranges::count(chest, nullptr)) + "/" +
                             std::to_string(chest.size());
    paintPlainRow(*this, g, {3, client.texts->text(textKey::chest)}, headerTextX, 4);
    paintPlainRow(*this, g,
                  {13, named(client, textKey::usedSlots, used) + " " + client.texts->text(textKey::slots)},
                  headerTextX, 16);
}

// Three cases: the player's own goods show the usual character header, no selected row shows the
// greeting, and a selected item shows its name and the power it needs.
void GamePanel::paintShopHeader(DrawSurface& g) {
    constexpr int lastMarketTab = 3;
    if (isOwnGoodsTab()) {
        paintOwnHeader(g);
        return;
    }
    const int x = panelX + headerTextX;
    const bool isMarket = shop.shopMode == shopKind::market;
    if (selectedRow < 0) {
        constexpr int font = 18;
        // The market has a third row for the page, so its greeting starts higher: rows at 5, 17
        // and 29 instead of 14 and 26.
        const int y = isMarket ? 5 : 14;
        paintPlainRow(*this, g, {font, client.texts->text(textKey::hello)}, x, y);
        paintPlainRow(*this, g, {font, client.panelShared->shopGreeting}, x, y + 12);
        if (isMarket) paintPlainRow(*this, g, {font, consignPageText(*this)}, x, 29);
        return;
    }
    const ItemPtr item = shopItemAt(*this, selectedRow);
    // The selected row may have no item behind it; the header then stays without text.
    if (!item || !item->itemTemplate) return;
    constexpr int caption = 3;
    // The page is left out on tabs after the fourth and on a panel that is not the main one.
    if (isMain() && isMarket && tab <= lastMarketTab)
        paintPlainRow(*this, g, {caption, consignPageText(*this)}, x - 5, 4);
    paintPlainRow(*this, g, {caption, item->itemTemplate->name}, x - 5, 24);
    const int required = item->itemTemplate->powerRequired;
    // Having exactly the required power is enough. The result only chooses the font.
    const bool isStrongEnough = client.players->getMyCharacter()->power >= required;
    paintPlainRow(*this, g,
                  {isStrongEnough ? 18 : 13, client.texts->text(textKey::requiredPower) + " " +
                                                 client.texts->formatMoneyShort(required)},
                  x - 5, 35);
}

void GamePanel::paintPotentialHeader(DrawSurface& g) {
    const Character& player = *client.players->getMyCharacter();
    // Taken once, so that potential and activity move together while the rank and the caption
    // stand still.
    const int shake = shakeOf(client);
    paintCentredRow(*this, g, {18, "Top " + std::to_string(player.topRank)}, 2);
    paintCentredRow(*this, g, {13, client.texts->text(textKey::potentialPoints)}, 14);
    paintCentredRow(*this, g, {18, formatThousands(player.potential)}, 26, shake);
    paintCentredRow(*this, g, {13, named(client, textKey::activity, formatThousands(player.activity))}, 38,
                    shake);
}

/// As the server has broken it where that has room, else in as many lines as it needs.
void GamePanel::setCombineInstruction(const std::string& text) {
    constexpr int font = 18;
    constexpr std::size_t mostLines = 4, mostSmallLines = 6;
    combineInstructionFont = &client.fonts->font(font);
    // Splitting at the whole panelW, more than a centred row has, keeps the server's breaks as far
    // as possible; the loop below then checks whether the lines really fit.
    combineInstructionLines = combineInstructionFont->splitToLines(text, panelW);
    const std::size_t rows = combineInstructionLines.size();
    bool hasRoom = rows <= mostLines;
    // Each line is measured at the height it will be painted at, since upper rows may have to stop
    // at the cross. The room is worked out only here, so the panel's width, placement and close
    // button must be in place before the text is set.
    for (std::size_t row = 0; row < rows; ++row)
        hasRoom = hasRoom && combineInstructionFont->measureWidth(combineInstructionLines[row]) <=
                                 centredRoom(*this, combineRowY(row, rows));
    if (hasRoom) return;
    // Wrapping starts before the number of lines and their heights are known, so all of them get
    // the room of a row at the very top, beside the cross.
    BoxedText boxed = client.fonts->textInBox(font, text, centredRoom(*this, 0), mostLines, mostSmallLines);
    // Font and lines belong together: the lines were broken to the widths of this font, so neither
    // may be replaced alone.
    combineInstructionFont = boxed.font;
    combineInstructionLines = std::move(boxed.lines);
}

// Paints what setCombineInstruction stored, with the same row heights it measured for. With no
// lines stored, the font pointer is not touched.
void GamePanel::paintCombineHeader(DrawSurface& g) {
    constexpr int colour = 18;
    const std::size_t rows = combineInstructionLines.size();
    for (std::size_t row = 0; row < rows; ++row)
        combineInstructionFont->drawStringColored(g, combineInstructionLines[row], middleOfRows(*this),
                                                  combineRowY(row, rows), alignCentre, colour);
}

// The power row is always painted; level, damage and stamina appear only when their values are
// above zero, each at its fixed height.
void GamePanel::paintPetHeader(DrawSurface& g, WhichPet which) {
    const Character& pet = petOf(client, which);
    const int x = panelX + headerTextX;
    const ShadowedText body = panelBodyText(*client.fonts);
    paintPowerRow(*this, g, pet, x, 4);
    if (pet.power > 0) paintHeaderRow(*this, g, body, x, 16, {pet.levelTextFromServer});
    if (pet.damage > 0)
        paintHeaderRow(*this, g, body, x, 27,
                       {named(client, textKey::damage, formatThousands(pet.damage)),
                        named(client, textKey::damage, client.texts->formatMoneyShort(pet.damage))});
    if (pet.staminaMax > 0) {
        body.draw(g, client.texts->text(textKey::stamina), x, 38);
        paintStaminaBar(client, g, pet, panelX + 100, 41);
    }
    // Undoes the clip of the stamina bar for whatever is painted next.
    clipToScreen(client, g);
}

void GamePanel::paintPetStatusHeader(DrawSurface& g, WhichPet which) {
    const Character& pet = petOf(client, which);
    const int x = panelX + headerTextX;
    const ShadowedText body = panelBodyText(*client.fonts);
    const auto exact = [](std::int64_t value) { return std::to_string(value); };
    const auto rounded = [this](std::int64_t value) { return client.texts->formatMoneyShort(value); };
    // Current value and maximum are rounded together, so the two never stand in different forms.
    const auto paintOfMost = [&](const std::string& name, std::int64_t value, std::int64_t most, int y) {
        paintHeaderRow(
            *this, g, panelTitleText(*client.fonts), x, y,
            {name + exact(value) + "/" + exact(most), name + rounded(value) + "/" + rounded(most)});
    };
    paintOfMost("HP: ", pet.hp, pet.hpMax, 4);
    paintOfMost("MP: ", pet.mp, pet.mpMax, 16);
    const std::string critical = named(client, textKey::critical, exact(pet.critPercent));
    paintHeaderRow(*this, g, body, x, 27,
                   {critical + "   " + named(client, textKey::armour, exact(pet.armor)),
                    critical + " " + named(client, textKey::armour, rounded(pet.armor))});
    // The cast sends a negative status past the end of the names as well, and the row then shows
    // its caption with no command.
    const auto command = static_cast<std::size_t>(pet.petStatus);
    paintHeaderRow(*this, g, body, x, 38,
                   {named(client, textKey::petStatus,
                          command < petCommandNames.size() ? petCommandNames[command] : "")});
}
