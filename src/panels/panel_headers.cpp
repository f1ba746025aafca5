#include <array>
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

constexpr int headerTextX = 60;
constexpr int besideCrossX = 25;  // on the right the cross stands first and the head last

/// "name: value", the name from the table of texts.
std::string named(const ClientInstance& client, int key, const std::string& value) {
    return client.texts->text(key) + ": " + value;
}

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
    return step % 20 < 11 ? 0 : step % 4 / 2;
}

/// Where a row of the header has to end: before the head on the right, the cross or the panel's edge.
int headerEnd(const GamePanel& panel, int y) {
    constexpr int crossBottom = 21;  // of its picture
    if (panel.placement == PanelPlacement::right) return panel.panelX + panel.panelW - 47;
    return y < crossBottom ? panel.closeButton->x : panel.panelX + panel.panelW - 4;
}

/// With a rounded number where the exact one has no room.
std::string powerRow(const GamePanel& panel, const Character& character, int x, int y) {
    const ClientInstance& client = panel.client;
    return panelBodyText(*client.fonts)
        .font.fitting({named(client, textKey::power, formatThousands(character.power)),
                       named(client, textKey::power, client.texts->formatMoneyShort(character.power))},
                      headerEnd(panel, y) - x);
}

/// What the player can do, in four rows; `format` writes the numbers.
template <class Format>
std::array<std::string, 4> statRows(const GamePanel& panel, const Format& format) {
    const ClientInstance& client = panel.client;
    const Character& player = *client.players->getMyCharacter();
    const GamePanel::BonusPercents bonus = panel.bonusPercents();
    const auto percent = [](int value) { return std::to_string(value) + "%"; };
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
    return row.substr(0, row.find_last_of("(,"));
}

std::string consignPageText(const GamePanel& panel) {
    const auto tab = static_cast<std::size_t>(panel.tab);
    if (tab >= panel.consignPage.size() || tab >= panel.consignPageCount.size()) return "";
    return panel.client.texts->text(textKey::page) + " " + std::to_string(panel.consignPage[tab] + 1) + "/" +
           std::to_string(panel.consignPageCount[tab]);
}

}  // namespace

void GamePanel::paintCharacterHeader(DrawSurface& g, const CharacterPtr& character) {
    const int x = panelX + (placement == PanelPlacement::right ? besideCrossX : headerTextX);
    const ShadowedText title = panelTitleText(*client.fonts), body = panelBodyText(*client.fonts);
    title.draw(g, title.font.shortened(character->name, headerEnd(*this, 4) - x), x, 4);
    if (character->staminaMax > 0) {
        body.draw(g, client.texts->text(textKey::stamina), x, 16);
        paintStaminaBar(client, g, *character, x + 35, 19);
    }
    clipToScreen(client, g);
    if (character->power > 0)
        body.draw(g, character->isLocalPlayer ? character->levelText() : character->levelTextFromServer, x,
                  27);
    body.draw(g, powerRow(*this, *character, x, 38), x, 38);
}

void GamePanel::paintOwnHeader(DrawSurface& g) {
    paintCharacterHeader(g, client.players->getMyCharacter());
}

void GamePanel::paintStatsBlock(DrawSurface& g, int left, int top) {
    const auto rounded = [this](std::int64_t value) { return client.texts->formatMoneyShort(value); };
    const ShadowedText text = panelBodyText(*client.fonts);
    const std::array<std::string, 4> rows = statRows(*this, formatThousands);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const int y = top + 2 + 12 * static_cast<int>(i);
        const std::string tight = replace(statRows(*this, rounded)[i], " ", "");
        text.draw(g,
                  text.font.fitting({rows[i], replace(rows[i], " ", ""), tight, withoutLast(tight)},
                                    headerEnd(*this, y) - left),
                  left, y);
    }
}

void GamePanel::paintBagStatsHeader(DrawSurface& g) {
    paintStatsBlock(g, panelX + headerTextX, 0);
}

GamePanel::BonusPercents GamePanel::bonusPercents() const {
    const Character& player = *client.players->getMyCharacter();
    if (player.extraStatsKnown) return {player.critDamage, player.damageReduction, player.finalDamage};
    constexpr int critDamageOption = 5, damageReductionOption = 94, finalDamageOption = 251;
    BonusPercents sum;
    for (const ItemPtr& item : player.equipment) {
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
    body.draw(g, client.players->getMyCharacter()->name, headerTextX, 16);
    const std::string server =
        client.texts->text(textKey::server) + " " + client.serverList->selectedName() + ":";
    const std::string& shown = account.empty() ? client.texts->text(textKey::notRegistered) : account;
    const int room = panelW - headerTextX - 4;
    if (body.font.measureWidth(server + " " + shown) <= room)
        return body.draw(g, server + " " + shown, headerTextX, 27);
    body.draw(g, body.font.shortened(server, room), headerTextX, 27);
    body.draw(g, body.font.shortened(shown, room), headerTextX, 38);
}

void GamePanel::paintClanHeader(DrawSurface& g) {
    const ClanPtr& own = client.players->getMyCharacter()->clan;
    const ClanPtr& clan = membersView() && viewedMembers && viewedClan ? viewedClan : own;
    client.smallImages->drawSmallImage(g, client.players->getMyCharacter()->getHeadAvatarId(), 25, 50,
                                       RegionTransform::none, DrawAnchors::BOTTOM_HCENTER);
    if (!clan) {
        client.fonts->font(3).drawString(g, client.texts->text(textKey::noClan), (listW - 50) / 2 + 50, 20,
                                         alignCentre);
        return;
    }
    const ShadowedText body = panelBodyText(*client.fonts);
    panelTitleText(*client.fonts).draw(g, clan->clanName, headerTextX, 4);
    if (membersView()) {
        body.draw(g,
                  named(client, textKey::members,
                        std::to_string(clan->memberCount) + "/" + std::to_string(clan->memberMax)),
                  headerTextX, 16);
        body.draw(g, named(client, textKey::clanLeader, clan->clanLeader), headerTextX, 27);
    } else {
        // The level shares a row with the capsules, so that the slogan has one of its own.
        body.draw(g, named(client, textKey::clanPoints, clan->clanPoints), headerTextX, 16);
        body.draw(g,
                  named(client, textKey::clanCapsules, std::to_string(clan->clanCapsule)) + "  " +
                      named(client, textKey::level, std::to_string(clan->clanLevel)),
                  headerTextX, 27);
    }
    GameFont& font = client.fonts->font(13);
    client.marquee->drawMarquee(g, clan->clanSlogan, headerTextX, 38, listW - 70, font.getHeight(), font);
}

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
    panelBodyText(*client.fonts).draw(g, client.map->mapName, headerTextX, 16);
    client.fonts->font(3).drawString(g, zone, 25, 27, alignCentre);
}

void GamePanel::paintMapHeader(DrawSurface& g) {
    constexpr int firstTowerMap = 135, lastTowerMap = 138;
    const MapBackground& map = *client.map;
    const TextTable::Texts& planets = client.texts->list(textKey::raceNames);
    const auto planet = static_cast<std::size_t>(map.regionId);
    GameFont& caption = client.fonts->font(3);
    GameFont& value = client.fonts->font(13);
    if (planet < planets.size()) caption.drawString(g, planets[planet], headerTextX, 4, alignLeft);
    std::string name = map.mapName;
    if (map.mapId >= firstTowerMap && map.mapId <= lastTowerMap)
        name += " " + client.texts->text(textKey::floor) + std::to_string(map.zoneId);
    value.drawString(g, name, headerTextX, 16, alignLeft);
    caption.drawString(g, named(client, textKey::taskPlace, ""), headerTextX, 27, alignLeft);
    const auto taskMap = static_cast<std::size_t>(client.scene->getTaskMapId());
    value.drawString(
        g, taskMap < map.mapNames.size() ? map.mapNames[taskMap] : client.texts->text(textKey::anywhere),
        headerTextX, 38, alignLeft);
}

void GamePanel::paintChestHeader(DrawSurface& g) {
    const std::size_t size = client.players->getMyCharacter()->box.size();
    client.fonts->font(3).drawString(g, client.texts->text(textKey::chest), headerTextX, 4, alignLeft);
    client.fonts->font(13).drawString(
        g,
        named(client, textKey::usedSlots, std::to_string(chestItemCount) + "/" + std::to_string(size)) + " " +
            client.texts->text(textKey::slots),
        headerTextX, 16, alignLeft);
}

void GamePanel::paintShopHeader(DrawSurface& g) {
    constexpr int lastMarketTab = 3;
    if (isOwnGoodsTab()) {
        paintOwnHeader(g);
        return;
    }
    const int x = panelX + headerTextX;
    const bool isMarket = shopMode == shopKind::market;
    if (selectedRow < 0) {
        GameFont& font = client.fonts->font(18);
        const int y = isMarket ? 5 : 14;
        font.drawString(g, client.texts->text(textKey::hello), x, y, alignLeft);
        font.drawString(g, client.panelShared->shopGreeting, x, y + 12, alignLeft);
        if (isMarket) font.drawString(g, consignPageText(*this), x, 29, alignLeft);
        return;
    }
    const ItemPtr item = shopItemAt(*this, selectedRow);
    if (!item || !item->itemTemplate) return;
    GameFont& caption = client.fonts->font(3);
    if (isMain() && isMarket && tab <= lastMarketTab)
        caption.drawString(g, consignPageText(*this), x - 5, 4, alignLeft);
    caption.drawString(g, item->itemTemplate->name, x - 5, 24, alignLeft);
    const int required = item->itemTemplate->powerRequired;
    const bool isStrongEnough = client.players->getMyCharacter()->power >= required;
    client.fonts->font(isStrongEnough ? 17 : 13)
        .drawString(
            g, client.texts->text(textKey::requiredPower) + " " + client.texts->formatMoneyShort(required),
            x - 5, 35, alignLeft);
}

void GamePanel::paintPotentialHeader(DrawSurface& g) {
    const Character& player = *client.players->getMyCharacter();
    const int middle = panelX + (panelW - 50) / 2 + 45;
    const int shaken = middle + shakeOf(client);
    GameFont& value = client.fonts->font(18);
    value.drawString(g, "Top " + std::to_string(player.topRank), middle, 2, alignCentre);
    client.fonts->font(13).drawString(g, client.texts->text(textKey::potentialPoints), middle, 14,
                                      alignCentre);
    value.drawString(g, formatThousands(player.potential), shaken, 26, alignCentre);
    client.fonts->font(13).drawString(g, named(client, textKey::activity, formatThousands(player.activity)),
                                      shaken, 38, alignCentre);
}

void GamePanel::paintCombineHeader(DrawSurface& g) {
    int y = 5;
    for (const std::string& line : combineInstructionLines) {
        client.fonts->font(18).drawString(g, line, panelX + (panelW - 50) / 2 + 45, y, alignCentre);
        y += 14;
    }
}

void GamePanel::paintPetHeader(DrawSurface& g, WhichPet which) {
    const Character& pet = petOf(client, which);
    const int x = panelX + headerTextX;
    const ShadowedText body = panelBodyText(*client.fonts);
    body.draw(g, powerRow(*this, pet, x, 4), x, 4);
    if (pet.power > 0) body.draw(g, pet.levelTextFromServer, x, 16);
    if (pet.damage > 0) body.draw(g, named(client, textKey::damage, formatThousands(pet.damage)), x, 27);
    if (pet.staminaMax > 0) {
        body.draw(g, client.texts->text(textKey::stamina), x, 38);
        paintStaminaBar(client, g, pet, panelX + 100, 41);
    }
    clipToScreen(client, g);
}

void GamePanel::paintPetStatusHeader(DrawSurface& g, WhichPet which) {
    const Character& pet = petOf(client, which);
    const int x = panelX + headerTextX;
    const ShadowedText title = panelTitleText(*client.fonts);
    const ShadowedText body = panelBodyText(*client.fonts);
    const auto ofMost = [](std::int64_t value, std::int64_t most) {
        return std::to_string(value) + "/" + std::to_string(most);
    };
    title.draw(g, "HP: " + ofMost(pet.hp, pet.hpMax), x, 4);
    title.draw(g, "MP: " + ofMost(pet.mp, pet.mpMax), x, 16);
    body.draw(g,
              named(client, textKey::critical, std::to_string(pet.critPercent)) + "   " +
                  named(client, textKey::armour, std::to_string(pet.armor)),
              x, 27);
    const auto command = static_cast<std::size_t>(pet.petStatus);
    body.draw(
        g,
        named(client, textKey::petStatus, command < petCommandNames.size() ? petCommandNames[command] : ""),
        x, 38);
}
