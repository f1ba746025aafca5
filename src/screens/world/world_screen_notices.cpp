/*
 * Places the info box and prepares the ticker, the number spin, the notice popup and the life
 * icons of the world screen. addTickerText, startNumberSpin and setSpinText leave their results in
 * ticker and spin, which the frame painters read later. paintLifeRows draws at once, as the last
 * step of paintBattleBar.
 */
#include "screens/world/world_screen.h"

#include <algorithm>
#include <cstdlib>

#include "base/math_util.h"
#include "base/server_limits.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/people/npc_character.h"
#include "world/scene.h"

void WorldScreen::setInfoBoxSize(int width, int height) {
    constexpr int lowHeight = 208;
    // A small screen overrides the requested size before the box is centred, so a caller may not
    // get the size it asked for.
    if (client.display->screenWidth == 128 || client.display->screenHeight <= lowHeight)
        width = 126, height = 160;
    infoBox.width = width;
    infoBox.height = height;
    infoBox.x = client.scene->view.halfWidth - width / 2;
    infoBox.y = client.scene->view.halfHeight - height / 2;
    if (client.display->isTouch && client.display->screenHeight <= 240) infoBox.y -= 10;
    if (client.display->isTouch && !client.display->narrowScreen && client.dialogs->currentScreen == this) {
        infoBox.width = 310;
        infoBox.x = client.scene->view.width / 2 - 155;
    }
    // With halfHeight 120 and a box 260 high, y comes out as -10 and is raised to 0 on a screen
    // taller than 208.
    infoBox.y = std::max(infoBox.y, client.display->screenHeight > lowHeight ? 0 : -10);
    if (client.display->screenHeight == lowHeight) infoBox.y = std::max(infoBox.y, 10);
}

void WorldScreen::refreshWaterImages() {
    client.map->loadWaterImages();
}

/// An alarm begins with "!".
void WorldScreen::addTickerText(const std::string& source) {
    // Line breaks are replaced first, so a text that starts with a break and then "!" begins with
    // a space and is no alarm.
    const std::string text = replace(source, "\n", " ");
    // Width and start position are set only when the ticker starts, so a text added while it runs
    // doesn't move the one in motion.
    if (!ticker.on) {
        ticker.on = true;
        ticker.width = client.fonts->font(4).measureWidth(text);
        ticker.x = client.display->screenWidth;
    }
    const bool isAlarm = text.starts_with("!");
    // A later plain text doesn't clear the darkness of an earlier alarm; paintBehindCharacters
    // reads this flag to dim the sky.
    client.sky->tickerDark = client.sky->tickerDark || isAlarm;
    const std::string shown = text.substr(isAlarm ? 1 : 0);
    serverLimits::add(ticker.texts, shown, serverLimits::runningTexts);
    client.automation->onTickerText(shown);
}

void WorldScreen::startNumberSpin(const std::string& number, const std::string& result) {
    constexpr int life = 100;
    // Slots are counted in characters, the loop in bytes. It stops at the first non-digit, so both
    // indexes agree: "12a" gets three slots and fills two.
    spin.digits.assign(charactersOf(number).size(), {});
    for (std::size_t i = 0; i < number.size() && number[i] >= '0' && number[i] <= '9'; ++i)
        spin.digits[i] = {.target = number[i] - '0', .shown = client.math->randomRange(0, 10), .delay = 1};
    spin.index = 0;
    // paintNumberSpin shows its box as long as life is not 0.
    spin.life = life;
    spin.result = result;
    spin.secondStart = client.now();
    spin.seconds = 0;
}

void WorldScreen::setSpinText(const std::string& text) {
    constexpr int width = 500;
    spin.text = text;
    // Wrapped once here; paintTexts draws these lines but tests spin.text, so both must change
    // together.
    spin.textLines = client.fonts->font(10).splitToLines(text, width);
}

void WorldScreen::showNoticePopup(const std::string& text) {
    constexpr int guidePortrait = 1139, untilClosed = 100000;
    client.dialogs->closeDialog();
    client.infoPopups->showNpcText(text, untilClosed,
                                   std::make_shared<NpcCharacter>(client, -1, 0, 0, 0, 0, guidePortrait));
    // The command is hung on npcTextPopup, so showNpcText has to run first.
    client.infoPopups->npcTextPopup->leftCommand = std::make_shared<Command>(
        client, client.texts->text(textKey::close), client.infoPopups.get(), InfoPopups::closeTextAction,
        CommandParam{}, client.display->screenWidth / 2 - 35, client.display->screenHeight - 35);
}

/// Both rows begin at the middle of the battle bar; the marked ones come first.
void WorldScreen::paintLifeRows(DrawSurface& g, int count, int leftMarks, int leftX, int rightMarks,
                                int rightX, int y) {
    const ImagePtr& icons = client.hudImages->lifeImage;
    if (!icons) return;
    // The upper half of the image is the plain icon, the lower half the marked one. With side 10,
    // leftX 100, count 3 and leftMarks 1, the marked icon sits at 100 and plain ones at 89 and 78.
    const int side = icons->getHeight() / 2;
    const auto paintIcon = [&](bool isMarked, int x) {
        g.drawRegion(icons, 0, isMarked ? side : 0, icons->getWidth(), side, RegionTransform::none, x, y,
                     DrawAnchors::CENTER);
    };
    for (int i = 0; i < count; ++i) {
        paintIcon(i < leftMarks, leftX - i * (side + 1));
        paintIcon(i < rightMarks, rightX + i * (side + 1));
    }
}
