/*
 * Draws the separate overlays of a world frame: effects, sky dimming, client background, task
 * arrow, experience bar, chat button, ticker, number spin and battle bar. WorldScreen::paint and
 * its WorldPainter choose the order, while most of the methods here first check whether they have
 * anything to show. paintEdgeArrow and paintChatButton switch to screen coordinates themselves;
 * the others draw with the origin their caller has set. The battle bar is built from frames of one
 * image strip, painted once empty and once more, clipped, for each side's score.
 */
#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <string>

#include "base/step_clock.h"
#include "base/system_util.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/panel_base.h"
#include "ui/popup_box.h"
#include "ui/screen.h"
#include "world/effects/drawable_effect.h"
#include "world/map/battle_zone_info.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// The score bar of one side: a cap at its outer end, then equal pieces; the last one is moved to end flush.
struct BattleSide {
    // Left edge of the cap. The cap is one frame wide, like a piece, and is painted after the
    // pieces.
    int capX;
    int capTransform;
    int firstPieceX;
    // Left edge of the last piece. It may overlap the piece before it, which lets the bar have a
    // length that is no multiple of the piece width.
    int lastPieceX;
    int pieces;
};

// Frame numbers within the battle strip for one look of the bar.
struct BattlePictures {
    int cap;
    int piece;
};
constexpr BattlePictures emptyBar = {0, 1};
constexpr int blueSide = 4;

// Colour 4 takes frames 4 and 5; every other colour value takes frames 2 and 3.
constexpr BattlePictures filledBar(int colour) {
    return colour == blueSide ? BattlePictures{4, 5} : BattlePictures{2, 3};
}

// Paints the whole side whatever the score is. The caller sets a clip beforehand when only the
// filled part may show.
void paintBattleSide(DrawSurface& g, ImageRegion& strip, const BattleSide& side, BattlePictures pictures,
                     int y) {
    for (int i = 0; i < side.pieces; ++i) {
        const int x = i == side.pieces - 1 ? side.lastPieceX : side.firstPieceX + i * strip.frameWidth;
        strip.paintFrame(pictures.piece, x, y, RegionTransform::none, 0, g);
    }
    strip.paintFrame(pictures.cap, side.capX, y, side.capTransform, 0, g);
}

}  // namespace

void WorldScreen::paintDrawableEffects(DrawSurface& g) {
    // Each effect has its own guard, so one that fails doesn't keep the later ones from being
    // painted.
    for (const DrawableEffectPtr& effect : client.drawableEffects->mainEffectList)
        client.guard("ERR paint effect: ", [&] { effect->paint(g); });
}

// Covers the whole screen, so it must run after the backdrop and before the tiles if only the sky
// is to darken.
void WorldScreen::paintDarkSky(DrawSurface& g) {
    if (!client.display->lowGraphics)
        g.dimRect(0, 0, client.display->screenWidth, client.display->screenHeight);
}

void WorldScreen::paintClientBackground(DrawSurface& g) {
    constexpr int clientWithBackground = 5;
    if (client.system->clientType != clientWithBackground) return;
    // The frame that loads the picture paints nothing; painting starts with the next one. mapKind
    // is read only at loading, so the choice holds until clientBackground is emptied. An odd kind
    // such as 3 takes picture 1, an even one picture 2.
    if (!client.hudImages->clientBackground) {
        const char* number = client.map->mapKind % 2 != 0 ? "1" : "2";
        client.hudImages->clientBackground =
            client.pictures->loadScaledImage(std::string("/bg/bg_ios_") + number + ".png");
        return;
    }
    g.setColor(0xFFFFFF);
    g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
    g.drawImage(client.hudImages->clientBackground, client.display->screenWidth / 2,
                client.display->screenHeight / 2, DrawAnchors::CENTER);
}

// Points to the NPC the current task asks for while it is out of view. The arrow blinks: it is
// hidden while the last digit of the step counter is 0 to 4 and may show from 5 to 9.
void WorldScreen::paintTaskArrow(DrawSurface& g) {
    const Camera& camera = client.scene->camera;
    if (client.infoPopups->currentPopup || client.stepClock->stepCounter % 10 < 5) return;
    const int wanted = client.scene->getTaskNpcTemplateId();
    if (wanted == -1) return;
    const Character& player = *client.players->getMyCharacter();
    const NpcCharacter* nearest = nullptr;
    for (const NpcPtr& npc : client.scene->npcs) {
        if (!npc->npcTemplate || npc->npcTemplate->id != wanted) continue;
        // Nearness counts along x alone, and on a tie the earlier NPC in the list stays.
        if (!nearest || std::abs(npc->x - player.x) < std::abs(nearest->x - player.x)) nearest = npc.get();
    }
    // Tested after the search, so an invisible nearest NPC means no arrow, even if another one
    // with the same template stands farther off.
    if (!nearest || nearest->status == CharStatus::Invisible) return;
    const bool inView = camera.x < nearest->x && nearest->x < camera.x + client.scene->view.width &&
                        camera.y < nearest->y && nearest->y < camera.y + client.scene->view.height;
    if (!inView) paintEdgeArrow(g, nearest->x - player.x, nearest->y - player.y);
}

// dx and dy lead from the player to the target, and the longer of the two picks the edge. With dx
// = -300 and dy = 40 the arrow sits at x = 10 and is turned by 180 degrees to point left. Equal
// distances count as horizontal.
void WorldScreen::paintEdgeArrow(DrawSurface& g, int dx, int dy) {
    const ViewMetrics& view = client.scene->view;
    constexpr int margin = 10;
    int x = view.width / 2;
    int y = view.height / 2 + (client.display->isTouch ? 10 : 30);
    int transform = RegionTransform::none;
    if (std::abs(dx) < std::abs(dy)) {
        y = dy > 0 ? view.height - margin : margin;
        transform = dy > 0 ? RegionTransform::rot90 : RegionTransform::rot270;
    } else {
        x = dx >= 0 ? view.width - margin : margin;
        transform = dx >= 0 ? RegionTransform::none : RegionTransform::rot180;
    }
    // The caller is still in map coordinates, while x and y here are measured on the screen.
    resetToScreen(g);
    g.drawRegion(client.hudImages->taskArrowImage, 0, 0, 13, 16, transform, x, y, DrawAnchors::CENTER);
}

void WorldScreen::paintExpBar(DrawSurface& g) {
    constexpr int height = 2;
    constexpr int parts = 10;
    constexpr std::int64_t wholeLevel = 10000;
    const int width = client.display->screenWidth;
    const int top = client.display->screenHeight - height;
    // levelPercent counts hundredths of a percent, so 10000 is a full level. At 2500 on a screen
    // 320 wide, 80 pixels are filled. The 64-bit type keeps the product from overflowing.
    const std::int64_t progress = client.players->getMyCharacter()->levelPercent;
    g.setColor(0x808080);
    g.fillRect(0, top, width, height);
    g.setColor(0xFFFFFF);
    g.fillRect(0, top, static_cast<int>(progress * width / wholeLevel), height);
    g.setColor(0);
    // Starts at 1 and ends before parts, which gives nine dividers for ten sections.
    for (int i = 1; i < parts; ++i) g.fillRect(i * (width / parts), top, 1, height);
}

void WorldScreen::paintChatButton(DrawSurface& g) {
    const HudImages& images = *client.hudImages;
    if (isTouchBlocked()) return;
    resetToScreen(g);
    if (client.map->isCurrentMapListed() || client.scene->isFightingMap()) return;
    const ScreenShared& shared = *client.screenShared;
    // Either of the two pressed-control fields may hold the button, so both are checked.
    const bool isLit = shared.pressedControl == hudButton::chat || shared.pressedControl2 == hudButton::chat;
    g.drawImage(isLit ? images.chatButtonDownImage : images.chatButtonImage, chatButton.x + 17,
                chatButton.y + 17 + g.yOffset, DrawAnchors::CENTER);
}

void WorldScreen::paintTickerLine(DrawSurface& g) {
    if (ticker.texts.empty() || !ticker.shown) return;
    const int width = client.display->screenWidth;
    const int top = client.display->screenHeight - 13;
    // Keeps the moving text inside its band. Only the front text is drawn; the others wait in the
    // queue.
    g.setClip(0, top, width, 15);
    g.fillRectHalfAlpha(0, top, width, 15, 0);
    client.fonts->font(4).drawString(g, ticker.texts.front(), ticker.x, top, alignLeft);
}

void WorldScreen::paintNumberSpin(DrawSurface& g) {
    if (spin.life == 0) return;
    std::string digits;
    // The digits currently shown are joined with spaces, so 3 and 7 become "3 7 ".
    for (const SpinDigit& digit : spin.digits) digits += std::to_string(digit.shown) + " ";
    paintPopupBox(client, g, 20, 45, 95, 35, 0xFFFFFF, BoxStyle::flat);
    GameFont& font = client.fonts->font(5);
    font.drawString(g, client.texts->text(textKey::luckyNumberTitle), 68, 50, alignCentre);
    font.drawString(g, digits, 68, 65, alignCentre);
}

void WorldScreen::paintBattleBar(DrawSurface& g, int centreX, int top, int width) {
    const HudImages& images = *client.hudImages;
    if (!client.scene->battleZone || client.scene->camera.frozen || client.players->tutorialHudState != 1 ||
        client.dialogs->panel->isShown || !isBattleZoneWaiting())
        return;
    // frameWidth is a divisor below, so a strip of zero width has to end here.
    if (!images.battleBarStrip || !images.battleCentreStrip || images.battleBarStrip->frameWidth == 0) return;
    const BattleZoneInfo& zone = *client.scene->battleZone;
    ImageRegion& strip = *images.battleBarStrip;
    ImageRegion& middle = *images.battleCentreStrip;
    const int piece = strip.frameWidth;
    const int frameWidth = images.battleFrameImage ? images.battleFrameImage->getWidth() : 0;
    // The lower limit of four pieces plus the centre leaves each side at least two pieces long:
    // one for the cap and one for the bar.
    const int half = std::max(width, middle.frameWidth + 4 * piece) / 2;
    // The left limit is applied last and wins when the screen is too narrow for both.
    centreX = std::max(std::min(centreX, client.display->screenWidth - half), half + frameWidth + 10);

    const int length = half - middle.frameWidth / 2;
    const int inner = length - piece;
    // Rounded up. With half 100, a centre 40 wide and pieces of 12, length is 80, inner 68 and
    // pieces 6. On the left they start at offsets 12, 24, 36, 48 and 60, and the last at 68, so it
    // ends exactly at 80.
    const int pieces = (inner + piece - 1) / piece;
    const int leftX = centreX - half, rightX = centreX + middle.frameWidth / 2, y = top + 3;
    const BattleSide leftSide = {leftX, RegionTransform::mirrored, leftX + piece, leftX + inner, pieces};
    const BattleSide rightSide = {rightX + inner, RegionTransform::none, rightX, rightX + inner - piece,
                                  pieces};
    paintBattleSide(g, strip, leftSide, emptyBar, y);
    paintBattleSide(g, strip, rightSide, emptyBar, y);

    // Both fill from the centre outward.
    const auto filled = [&](int score) {
        // A score beyond maxScore fills the side and a negative one leaves it empty. With length
        // 80, a score of 25 out of 100 gives 20 pixels.
        return static_cast<int>(
            std::clamp<std::int64_t>(std::int64_t{length} * score / zone.maxScore, 0, length));
    };
    if (const int fill = filled(zone.leftScore); fill > 0) {
        // The left fill is measured back from the centre: for length 80 and fill 20 the clip
        // starts 60 pixels into the side.
        g.setClip(leftX + length - fill, y, fill, strip.frameHeight);
        paintBattleSide(g, strip, leftSide, filledBar(zone.leftColour), y);
    }
    if (const int fill = filled(zone.rightScore); fill > 0) {
        g.setClip(rightX, y, fill, strip.frameHeight);
        paintBattleSide(g, strip, rightSide, filledBar(zone.rightColour), y);
    }
    g.resetOrigin();
    middle.paintFrame(0, centreX - middle.frameWidth / 2, top, RegionTransform::none, 0, g);

    const std::string seconds =
        formatTimeLeft(zone.startTime, zone.durationSeconds, TimeLeftStyle::secondsOnly, client.now());
    client.fonts->font(4).drawString(g, seconds, centreX + 1,
                                     top + middle.frameHeight / 2 - client.fonts->font(6).getHeight() / 2,
                                     alignCentre);
    // Half the image height is one icon, since the plain and the marked icon are stacked in one
    // image.
    const int lifeY = top + strip.frameHeight + (images.lifeImage ? images.lifeImage->getHeight() / 2 : 0);
    client.fonts->font(fontForQuality(zone.leftColour, true))
        .drawString(g, zone.leftName, centreX - 5, lifeY + 7, alignRight);
    client.fonts->font(fontForQuality(zone.rightColour, true))
        .drawString(g, zone.rightName, centreX + 5, lifeY + 7, alignLeft);
    g.drawImage(images.versusImage, centreX, top + middle.frameHeight + 2, DrawAnchors::CENTER);
    paintLifeRows(g, zone.lifeCount, zone.leftMarks, centreX - 13, zone.rightMarks, centreX + 13, lifeY + 2);
}
