/*
 * Paints the lucky wheel on top of the world. paint() draws the world first, shifts to world
 * coordinates for the capsules and the glow, then goes back to screen coordinates for the money,
 * the cost or the prizes, and the buttons. The call order is also the stacking order, later parts
 * covering earlier ones. These methods read the wheel's state, slots and flags but do not change
 * them.
 */
#include <string>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image_region.h"
#include "gfx/region_transform.h"
#include "gfx/shadowed_text.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/mod_actions.h"
#include "ui/paint_helper.h"
#include "world/map/backdrop.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

void LuckyWheelScreen::paint(DrawSurface& g) {
    WorldScreen& world = *client.world;
    world.paint(g);
    // Capsules and glow are placed in the world, so the camera is subtracted: an x of 500 with the
    // camera at 400 is painted at 100.
    g.translate(-client.scene->camera.x, client.backdrop->groundOffset - client.scene->camera.y);
    paintCapsules(g);
    if (glowOn) paintGlow(g);
    // Must come before the bars and buttons, whose positions are counted from the screen and would
    // otherwise move with the camera.
    world.resetToScreen(g);
    paintMoney(g);
    // Relies on the order of the WheelState values: up to and including prizesArriving the cost is
    // shown, after that the prizes.
    if (state <= WheelState::prizesArriving)
        paintCost(g);
    else
        paintPrizes(g);
    paintButtons(g);
}

void LuckyWheelScreen::paintCapsules(DrawSurface& g) {
    constexpr int nearGround = 20;
    // Shadows have a loop of their own before the capsules, so that no shadow covers a
    // neighbouring capsule. Only a picked capsule close to its target has one: with targetY 200,
    // from y 181 on.
    for (const WheelSlot& slot : slots)
        if (slot.visible && slot.isPicked() && slot.y > slot.targetY - nearGround)
            g.drawImage(client.map->shadowImage, slot.x, slot.targetY + 7, DrawAnchors::CENTER);
    for (const WheelSlot& slot : slots)
        if (slot.visible)
            client.smallImages->drawSmallImage(g, slot.icon, slot.x, slot.y, RegionTransform::none,
                                               DrawAnchors::CENTER);
}

void LuckyWheelScreen::paintGlow(DrawSurface& g) {
    constexpr int pieceWidth = 30, overlap = 1;
    const Character& player = *client.players->getMyCharacter();
    // glowIndex must lie within glowFrames, as at() throws otherwise. Beam and burst share the
    // frame and so stay in step.
    const int frame = glowFrames.at(static_cast<std::size_t>(glowIndex));
    // Lays the beam leftwards from the player in steps of 29, so that pieces 30 wide overlap by
    // one and leave no gap. A screen 320 wide gets 320 / 30 + 1 = 11 pieces, which together span
    // 30 + 10 * 29 = 320.
    for (int i = 0; i <= client.display->screenWidth / pieceWidth; ++i)
        pictures.beam->paintFrame(frame, player.x - 58 - (pieceWidth - overlap) * i, player.y - 25,
                                  RegionTransform::none, 0, g);
    pictures.burst->paintFrame(frame, player.x - 83, player.y - 44, RegionTransform::none, 0, g);
}

void LuckyWheelScreen::paintMoney(DrawSurface& g) {
    constexpr int barColour = 0xCE5E0C, barWidth = 240, barHeight = 15;
    const int edge = client.display->screenWidth;
    g.setColor(barColour);
    g.fillRect(edge - barWidth, 0, barWidth, barHeight);
    const Character& player = *client.players->getMyCharacter();
    // Offsets are counted back from the right edge, so a larger one lies further left. On a screen
    // 320 wide the gold icon is centred at 91 and its amount is drawn at 104.
    const auto paintAmount = [&](const ImagePtr& icon, int iconX, int iconY, const std::string& amount,
                                 int textX) {
        g.drawImage(icon, edge - iconX, iconY, DrawAnchors::CENTER);
        panelBodyText(*client.fonts).draw(g, amount, edge - textX, 2);
    };
    paintAmount(client.hudImages->goldImage, 229, 8, player.goldText, 216);
    paintAmount(client.hudImages->gemImage, 150, 7, player.gemsText, 140);
    paintAmount(client.hudImages->lockedGemImage, 90, 8, player.bonusGemsText, 80);
    paintAmount(client.hudImages->ticketImage, 40, 8, std::to_string(tickets), 30);
}

void LuckyWheelScreen::paintCost(DrawSurface& g) {
    constexpr int barColour = 0xB49F84, barWidth = 140, barTop = 15, barHeight = 15;
    const int edge = client.display->screenWidth;
    g.setColor(barColour);
    g.fillRect(edge - barWidth, barTop, barWidth, barHeight);
    // Kind 0 is paid in gold. Any other kind shows both gem icons, 3 apart, with the unlocked one
    // painted over the locked one.
    if (currencyKind == 0) {
        g.drawImage(client.hudImages->goldImage, edge - 119, 23, DrawAnchors::CENTER);
    } else {
        g.drawImage(client.hudImages->lockedGemImage, edge - 119, 22, DrawAnchors::CENTER);
        g.drawImage(client.hudImages->gemImage, edge - 122, 22, DrawAnchors::CENTER);
    }
    g.drawImage(client.hudImages->ticketImage, edge - 60, 22, DrawAnchors::CENTER);
    const auto paintLoss = [&](std::int64_t amount, int x) {
        // The minus sign is added only for a real loss: 5 becomes " -5", while 0 stays " 0".
        client.fonts->font(15).drawStringEdged(g, (amount > 0 ? " -" : " ") + std::to_string(amount),
                                               edge - x, 17, alignLeft);
    };
    paintLoss(cost, 110);
    paintLoss(ticketsUsed(), 50);
}

void LuckyWheelScreen::paintPrizes(DrawSurface& g) {
    constexpr int width = 230, height = 40, prizeWidth = 30;
    const int middle = client.display->screenWidth / 2;
    client.paintHelper->paintBorderBox(middle - width / 2, panelY, width, height, g);
    // Centres the row of icons: with 4 prizes on a screen 320 wide the first x is 160 + 5 - 60 =
    // 105, followed by 135, 165 and 195. The cast keeps the sum signed. Without prizes only the
    // box is seen.
    int x = middle + 5 - static_cast<int>(prizeIcons.size()) * prizeWidth / 2;
    for (const int icon : prizeIcons) {
        client.smallImages->drawSmallImage(g, icon, x, panelY + 10, RegionTransform::none, 0);
        x += prizeWidth;
    }
}

void LuckyWheelScreen::paintButtons(DrawSurface& g) {
    constexpr int spinPicture = 540, autoPicture = 4387;
    const HudImages& images = *client.hudImages;
    // The order in buttonX is fixed as spin, close, auto, and the binding needs exactly these
    // three entries.
    const auto [spinX, closeX, autoX] = buttonX;
    const auto paintSlot = [&](int x, bool isLit) {
        g.drawImage(isLit ? images.imgSkillSlotActive : images.imgSkillSlot, x, buttonY, 0);
    };
    const auto paintSign = [&](int picture, int x) {
        client.smallImages->drawSmallImage(g, picture, x + 14, buttonY + 14, RegionTransform::none,
                                           DrawAnchors::CENTER);
    };
    paintSlot(spinX, highlightedButton == WheelButton::spin);
    // The test is stricter than the one in paint(): at prizesArriving the again icon is already
    // shown while the cost is still painted.
    if (state < WheelState::prizesArriving)
        paintSign(spinPicture, spinX);
    else
        g.drawImage(pictures.againIcon, spinX + 4, buttonY + 4, 0);
    paintSlot(closeX, highlightedButton == WheelButton::close);
    g.drawImage(pictures.closeIcon, closeX + 4, buttonY + 4, 0);
    // While this automation is on, the auto button is left out. It has to stay last, since
    // anything painted below this return would vanish with it.
    if (client.automation->isOn(modAction::autoLuckyWheel)) return;
    paintSlot(autoX, autoSpin.on);
    paintSign(autoPicture, autoX);
}
