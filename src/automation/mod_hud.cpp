/*
 * Draws the automation's overlay over the game and takes the taps on it: main button, running
 * text, feature states, disciple, boss notices, players of the zone and lines to bosses. The right
 * side is one column, notices first and players below. takeTap walks the same rows with the same
 * geometry as the painting, using playersShown and the painted widths from the last paint, so a
 * change of layout has to be made in both. The running text is a queue, moved by scrollTicker and
 * drawn by paintTicker.
 */
#include "automation/mod_hud.h"

#include <algorithm>
#include <array>

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/bag_item_helper.h"
#include "automation/boss_notice.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_button.h"
#include "automation/mod_helper.h"
#include "automation/travel_controller.h"
#include "base/mod_config.h"
#include "base/server_limits.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/mod_images.h"
#include "gfx/world_names.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/mod_actions.h"
#include "world/data/item.h"
#include "world/map/backdrop.h"
#include "world/map/map_popup.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int hudRowHeight = 10;
constexpr int playerRowWidth = 130;
constexpr int rowMargin = 5;
// The parts fit together: four state rows of 10 from 72 end at 112, where the money begins, and
// its two rows end before 137.
constexpr int stateTop = 72, moneyTop = 112, moneyEnd = 137;  ///< in the middle

}  // namespace

void ModHud::paintHud(DrawSurface& g) {
    paintMainButton(g);
    paintTicker(g);
    const AutoFeatures& features = *client.autoFeatures;
    const int higher = aboveCompanion();
    if (features.autoCrystallise) paintCrystallise(g, stateTop - higher);
    if (features.autoCrystallise || features.autoLuckyWheel) paintCurrencies(g, moneyTop - higher);
    if (showDiscipleInfo) paintDisciple(g);
    // paintBossNotices returns the y below its last row, which is where the players begin; without
    // notices they start at the top.
    const int top = rightRowsTop(), playersTop = showBossNotices ? paintBossNotices(g, top) : top;
    if (showPlayersInZone) paintPlayers(g, playersTop);
    if (showBossLines) paintBossLines(g);
}

void ModHud::paintMainButton(DrawSurface& g) {
    if (!client.addOnButtons->isMainButtonShown()) return;
    // A reference to the owner's pointer, so the button is made on the first paint and kept there
    // for later ones.
    AddOnButtons::ButtonPtr& button = client.addOnButtons->mainButton;
    if (!button) {
        const ImagePtr& statusPanel = client.hudImages->imgPanel;
        // Taken once, when the button is made. Without the panel picture the button stands at 20.
        const int x = (statusPanel ? statusPanel->getWidth() : 0) + 20;
        button = std::make_shared<ModButton>(client, client.modImages->modFunction, "",
                                             client.modActions.get(), modAction::modMenu, x, 15);
    }
    button->paint(g);
}

/// How much higher the lines in the middle stand while the companion speaks there.
int ModHud::aboveCompanion() const {
    // With the bubble's top at 100 the lines move up by 37; at 137 or lower down the screen they
    // stay.
    return std::max(0, moneyEnd - client.noticeMain->bubbleTop());
}

void ModHud::paintCrystallise(DrawSurface& g, int y) {
    const AutoFeatures& features = *client.autoFeatures;
    const ItemPtr& item = features.crystalliseItem;
    // Indexed by crystalliseState, so the order has to follow the values of that enum, and a new
    // state needs a text here.
    const std::array<std::string, 4> states = {std::string("Chỉ pha lê hóa được ở ") + worldNames::maps[5],
                                               "Đang pha lê hóa", "Sẵn sàng pha lê hóa", "Đang bán vàng"};
    for (const std::string& line :
         {"Trạng thái: " + states[static_cast<std::size_t>(features.crystalliseState)],
          item && item->itemTemplate ? item->itemTemplate->name : "Chưa có",
          "Số sao: " + std::to_string(item ? features.crystalliseStars : -1),
          "Số sao cần đập: " + std::to_string(features.crystalliseTargetStars) + " sao"}) {
        client.fonts->font(1).drawStringEdged(g, line, client.display->halfWidth, y, alignCentre);
        y += hudRowHeight;
    }
}

void ModHud::paintCurrencies(DrawSurface& g, int y) {
    const Character& player = *client.players->getMyCharacter();
    const ItemPtr bars = client.bagItems->bagItemAt(client.bagItems->bagIndexOfItem(itemNumber::goldBar));
    const GameFont& font = client.fonts->font(1);
    const int x = client.display->halfWidth;
    font.drawStringEdged(
        g,
        "Ngọc xanh: " + formatThousands(player.gems) + " - Hồng ngọc: " + formatThousands(player.bonusGems),
        x, y, alignCentre);
    font.drawStringEdged(g,
                         "Vàng: " + formatThousands(player.gold) +
                             " - Thỏi vàng : " + formatThousands(bars ? bars->quantity : 0),
                         x, y + hudRowHeight, alignCentre);
}

void ModHud::paintDisciple(DrawSurface& g) {
    constexpr int x = 10;
    constexpr std::int64_t askAgainMs = 2000;
    const CommandPtr& menu = client.world->menuCommand;
    // The block hangs below the menu button; before that exists it starts from the top of the
    // screen.
    int y = (menu ? menu->y : 0) + 40;
    client.fonts->font(4).drawStringEdged(g, "Đệ tử:", x, y - 3, alignLeft);
    const Character& disciple = *client.players->getSecondCharacter();
    const std::pair<const char*, std::int64_t> rows[] = {
        {"SM: ", disciple.power}, {"TN: ", disciple.potential}, {"SĐ: ", disciple.damage},
        {"HP : ", disciple.hp},   {"MP : ", disciple.mp},       {"Giáp: ", disciple.armor}};
    // The step to the next row happens inside the call, so the first value already stands one row
    // below the heading.
    for (const auto& [caption, value] : rows)
        client.fonts->font(18).drawStringEdged(g, caption + formatThousands(value), x, y += hudRowHeight,
                                               alignLeft);
    // The primary instance asks in its automation loop.
    if (client.isPrimary() || client.now() - lastPetInfoRequest <= askAgainMs) return;
    // Noted before the request is sent, so that frames within the next two seconds don't ask
    // again. The values appear when they have arrived; until then the old ones are drawn.
    lastPetInfoRequest = client.now();
    client.requests->requestPetInfo();
}

// Counts what is shown: 3 notices and 4 players make 70. The players are those of the last paint,
// and the closing "..." is not among them.
int ModHud::rightRowsHeight() const {
    const std::size_t rows =
        (showBossNotices ? bossNotices.size() : 0) + (showPlayersInZone ? playersShown.size() : 0);
    return static_cast<int>(rows) * hudRowHeight;
}

int ModHud::rightRowsEnd() const {
    return rightRowsTop() + rightRowsHeight();
}

int ModHud::rightRowsTop() const {
    constexpr int usualTop = 42;
    // The column gives way downwards when the speech of the second notice ends below 42.
    return std::max(usualTop, client.noticeSecond->speechEnd());
}

/// Beside the signs of exits that stand in the row's way, so that all can be read and tapped. Below them the
/// rows would lie on those who have just come through the exit.
int ModHud::endOfRightRow(int y) const {
    const Camera& camera = client.scene->camera;
    const auto& signs = client.mapPopups->popups;
    int end = client.display->screenWidth;
    // Signs are kept in map coordinates and are turned into screen ones here. One is in the way
    // when its box overlaps the row both across and in height.
    const auto isInTheWay = [&](const MapPopupPtr& sign) {
        const int left = sign->x - camera.x, top = sign->y - client.backdrop->groundOffset - camera.y;
        return sign->visible && !sign->outOfView && left < end &&
               left + sign->boxWidth > end - playerRowWidth && top < y + hudRowHeight &&
               top + sign->boxHeight > y;
    };
    // Moving left of one sign may bring the row before another, so the search starts over. It ends
    // because a sign must begin left of the current end, and the end then becomes that beginning.
    // On a screen 400 wide, a sign at 300 that is 60 wide covers part of 270 to 400, so the end
    // becomes 300; the next search looks at 170 to 300.
    while (true) {
        const auto sign = std::ranges::find_if(signs, isInTheWay);
        if (sign == signs.end()) return end;
        end = (*sign)->x - camera.x;
    }
}

// The end is worked out for each row, since a sign may stand beside some rows and not others. The
// result is the y for the next block.
int ModHud::paintBossNotices(DrawSurface& g, int y) {
    for (const BossNoticePtr& notice : bossNotices) {
        // As high as the players' lines.
        notice->paintBossNotice(client, g, endOfRightRow(y) - rowMargin, y - 2);
        y += hudRowHeight;
    }
    return y;
}

void ModHud::paintPlayers(DrawSurface& g, int y) {
    // Keeps the list clear of the bean button; what doesn't fit is shown as "...".
    const int lowest = client.world->beanButton.y - 40;
    const GameFont& font = client.fonts->font(18);
    const CharacterPtr player = client.players->getMyCharacter();
    // Refilled on each paint in the order of the rows, because takeTap finds the player by
    // counting rows.
    playersShown.clear();
    for (const CharacterPtr& other : client.scene->characters) {
        if (other == player) continue;
        if (y > lowest) {
            font.drawStringEdged(g, "...", endOfRightRow(y) - rowMargin, y, alignRight);
            return;
        }
        if (other->name.empty() || other->nameColourCyan || other->nameColourOrange ||
            lowerCase(other->name) == "trọng tài")
            continue;
        font.drawStringEdged(g,
                             other->name + " [" + formatScaledAmount(other->hp) + "/" +
                                 formatScaledAmount(other->hpMax) + "] - " +
                                 client.modHelper->raceLabel(*other),
                             endOfRightRow(y) - rowMargin, y, alignRight);
        // Added together with its row, after the filters: a skipped player must take neither an
        // entry nor a row, or taps would hit the wrong one.
        playersShown.push_back(other);
        y += hudRowHeight;
    }
}

// True means that the tap was used up. Otherwise the pointer is left as it is, so that others can
// still react to it.
bool ModHud::takeTap() {
    const Controls& controls = *client.controls;
    if (!controls.isTapped()) return false;
    int y = rightRowsTop();
    if (showBossNotices) {
        for (const BossNoticePtr& notice : bossNotices) {
            const int width = notice->paintedWidth;
            // As wide as the notice was last painted, while a player's row has a fixed width.
            if (controls.isPointerInRect(endOfRightRow(y) - rowMargin - width, y + 1, width, hudRowHeight)) {
                client.controls->clearPointerState();
                // Passes a copy of the pointer: the loop variable refers into the list, and the
                // notice must outlive a change to it.
                client.modHelper->showBossNoticeMenu(BossNoticePtr(notice));
                return true;
            }
            y += hudRowHeight;
        }
    }
    if (!showPlayersInZone) return false;
    for (const CharacterPtr& listed : playersShown) {
        if (controls.isPointerInRect(endOfRightRow(y) - playerRowWidth, y, playerRowWidth, hudRowHeight)) {
            choosePlayer(CharacterPtr(listed));
            return true;
        }
        y += hudRowHeight;
    }
    return false;
}

// The first tap on a player focuses him, a second one, while he is still the focus, moves to where
// he stands.
void ModHud::choosePlayer(const CharacterPtr& chosen) {
    const CharacterPtr player = client.players->getMyCharacter();
    // The tap is used up here, so nothing beneath the list gets it as well.
    client.controls->clearPointerState();
    // A walk still under way would carry the player off from what he has just chosen.
    player->walk = {};
    if (chosen == player->focusChar) {
        client.modHelper->moveSelfTo(chosen->x, chosen->y);
    } else {
        player->setFocus(chosen);
        client.players->keepFocus = true;
    }
}

void ModHud::paintBossLines(DrawSurface& g) {
    const Camera& camera = client.scene->camera;
    const Character& player = *client.players->getMyCharacter();
    for (const CharacterPtr& boss : client.scene->characters) {
        if (!ModHelper::isBossLike(*boss)) continue;
        g.setColor(0xFF0000);
        // Both ends are map positions less the camera, so the line also points to a boss beyond
        // the edge of the screen.
        g.drawThickLine(player.x - camera.x, player.y - camera.y, boss->x - camera.x, boss->y - camera.y, 2);
    }
}

void ModHud::paintTab2Button(DrawSurface& g) {
    // The primary instance shows it just when the entries for the second one are turned on; other
    // instances show it regardless.
    if (client.isPrimary() && !client.app.modConfig->secondInstanceEntries) return;
    AddOnButtons::ButtonPtr& button = client.addOnButtons->tab2Button;
    if (!button)
        button = std::make_shared<ModButton>(client, client.modImages->modFunction, "",
                                             client.modActions.get(), modAction::graphicsMenu, 20, 20);
    button->paint(g);
}

void ModHud::forgetBosses() {
    bossNotices.clear();
    // Locating goes with the notices: the flag and the name are cleared together, so no name is
    // left that could be switched on again.
    client.autoFeatures->bossLocate = false;
    client.autoFeatures->bossLocateName.clear();
}

void ModHud::addBossNotice(const std::shared_ptr<BossNotice>& notice) {
    constexpr std::size_t mostNotices = 5;
    const AutoFeatures& features = *client.autoFeatures;
    // The same boss on the same map moves to the end instead of standing there twice; on another
    // map it is a separate notice.
    std::erase_if(bossNotices, [&](const BossNoticePtr& former) {  // it has come again
        return former->bossName == notice->bossName && former->mapId == notice->mapId;
    });
    bossNotices.push_back(notice);
    // New ones are added at the back, so the front is the oldest. One is enough to erase, as a
    // call adds just one: the sixth pushes out the first.
    if (bossNotices.size() > mostNotices) bossNotices.erase(bossNotices.begin());
    // The journey starts just for the boss being located; other notices are merely listed.
    if (!features.bossLocate || notice->bossName != features.bossLocateName) return;
    client.travel->travelTo(notice->mapId);
    client.noticeMain->addChatHint("Tự động định vị " + features.bossLocateName);
}

void ModHud::queueTickerText(const std::string& text) {
    serverLimits::add(tickerQueue, replace(text, "\n", " "), serverLimits::runningTexts);
    // While a text is running the new one waits its turn, and the position must not be reset.
    if (tickerRunning) return;
    const int width = client.display->screenWidth;
    tickerRunning = true;
    // Three quarters across the screen: 300 of 400.
    tickerX = width / 4 + width / 2;
    tickerLastStep = client.now();
}

void ModHud::scrollTicker() {
    constexpr int stepMs = 10, beyond = 100;
    // Moves at most one pixel per call and per 10 ms, so rare calls slow the text down instead of
    // making it jump.
    if (!tickerRunning || client.now() - tickerLastStep < stepMs) return;
    tickerLastStep = client.now();
    --tickerX;
    const int middle = client.display->halfWidth;
    // The text stays until its right end has left the visible strip. With the middle at 200 and a
    // text 150 wide it goes on until x is -50, when its end is at 100, the strip's left edge.
    if (tickerX >= middle - client.fonts->font(13).measureWidth(tickerQueue.front()) - beyond) return;
    // The next text starts at the right edge of the strip, 300 in that example.
    tickerX = middle + beyond;
    tickerQueue.pop_front();
    // tickerRunning is true just while the queue holds something; that is why front() may be read
    // here and in paintTicker without a test.
    tickerRunning = !tickerQueue.empty();
}

/// The first text runs through the middle of the screen.
void ModHud::paintTicker(DrawSurface& g) {
    constexpr int y = 58, reach = 100;
    if (!tickerRunning) return;
    // The strip reaches 100 to either side of the middle, the same distance as "beyond" in
    // scrollTicker; they have to agree, or texts would vanish or appear in plain sight. The clip
    // must not last beyond this text, hence the reset at the end.
    g.setClip(client.display->halfWidth - reach, y, 2 * reach, hudRowHeight + 6);
    client.fonts->font(13).drawString(g, tickerQueue.front(), tickerX, y, alignLeft);
    client.world->resetToScreen(g);
}
