/*
 * Paints the panel's frame around whatever view is open. GamePanel::paint moves the origin by the
 * slide, then draws the border box, header, money bar and title or tabs, hands over to the painter
 * that panelView names, and finishes with popup, close button and emblem chooser. The steps share
 * one drawing surface, so the clip or origin one step leaves behind is what the next begins with.
 * Content painters call startList to scroll their rows and paintScrollBar to put the arrows over
 * them.
 */
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/moved_origin.h"
#include "gfx/painted_on.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/shadowed_text.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "panels/clan_emblem_panel.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_views.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/menu.h"
#include "ui/paint_helper.h"
#include "ui/popup_box.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int headerColour = 0x987B55;
constexpr int footerColour = 0xB49F84;
constexpr int frameLineColour = 0xCE5E0C;
// A head picture stands with its feet on this height, and the frame fills the header colour down
// to it.
constexpr int headerHeight = 50;
// The boxes are 25 high and so end at 77, just above the line that paintTitle draws at 78.
constexpr int tabBoxTop = 52;

// Used by paintTitle when the view has no title of its own. Boxes are one pixel narrower than
// tabW, which leaves a gap between neighbours.
void paintTabBoxes(GamePanel& panel, DrawSurface& g) {
    ClientInstance& client = panel.client;
    const ImagePtr& flare = client.pictures->flare;
    if (panel.tab == 3 && panel.mainTabTitles().size() == 5) g.translate(-panel.slideX, 0);
    g.setClip(panel.listX, 0, panel.listW, panel.panelH);
    for (int i = 0; i < static_cast<int>(panel.tabTitles.size()); ++i) {
        const bool isOpen = i == panel.tab;
        const int left = panel.tabsX() + i * panel.tabW;
        const int middle = left + (panel.tabW - 1) / 2;
        paintPopupBox(client, g, left, tabBoxTop, panel.tabW - 1, 25, isOpen ? 1 : 0, BoxStyle::framed);
        if (i == panel.hoverTab) g.drawImage(flare, middle, 62, DrawAnchors::CENTER);
        const auto& [line, secondLine] = panel.tabTitles[static_cast<std::size_t>(i)];
        const auto write = [&](const std::string& text, int y) {
            client.fonts->drawLineWithin(g, {isOpen ? 12 : 14, text}, middle, y, alignCentre, panel.tabW - 1);
        };
        // A single line stands at 60; with a second one the pair moves apart to 55 and 66.
        write(line, secondLine.empty() ? 60 : 55);
        write(secondLine, 66);
    }
    // The clip covered only the list's width, while paintTitle's line runs from panelX + 1 across
    // almost the whole panel.
    g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
    constexpr int clanTab = 3;
    const bool hasClanTab = panel.kind == PanelKind::main && panel.tabTitles.size() == 5;
    // A clan notice makes the flare blink: it shows on one step out of four.
    if (hasClanTab && client.world->clanNotice && client.stepClock->stepCounter % 4 == 0)
        g.drawImage(flare, panel.tabsX() + clanTab * panel.tabW + panel.tabW / 2, 77,
                    DrawAnchors::BOTTOM_HCENTER);
}

}  // namespace

void GamePanel::paint(DrawSurface& g) {
    g.resetOrigin();
    g.translate(panelX - slideX, panelY);
    // While a combine effect has a state, it replaces the whole panel, close button included, and
    // only the main panel paints it.
    if (client.panel->combineEffect.state != CombineResult::none) {
        if (isMain()) paintCombineEffect(g);
        return;
    }
    client.paintHelper->paintBorderBox(panelX, panelY, panelW, panelH, g);
    // What fails leaves its place empty, and the way out stays.
    client.guard("ERR paint panel header: ", [&] { paintHeaderFrame(g); });
    paintMoneyBar(g);
    paintTitle(g);
    if (const PanelView::Painter content = panelView(*this).paint)
        client.guard("ERR paint panel: ", [&] {
            // Lives only as long as the content painter runs, so the popup and the button are
            // painted without it.
            const PaintedOn beige(g, Ground::light);
            content(*this, g);
        });
    // Content may leave the clip on the list and the origin scrolled, as startList does. Without
    // this the popup and the button would be shifted or cut.
    client.world->resetToScreen(g);
    client.guard("ERR paint panel popup: ", [&] { paintPanelPopup(g); });
    // The button is left out while the panel still slides and while a menu is showing.
    if (slideX == slideTargetX && !client.menu->showing) closeButton->paint(g);
    if (clanIconChooser && clanIconChooser->isOpen) clanIconChooser->emblemPanelPaint(g);
}

// Leaves its clip set for the view's header painter, so text that runs too far down is cut before
// it reaches the list.
void GamePanel::paintHeaderFrame(DrawSurface& g) {
    const bool isRight = placement == PanelPlacement::right;
    const int width = panelW - (isRight ? 4 : 2);
    g.setClip(panelX + 1, panelY, width, listY - 2);
    g.setColor(headerColour);
    g.fillRect(panelX + 1, panelY, width, headerHeight);

    const PanelView& view = panelView(*this);
    // A view without a picture function, or one that answers with a negative number, gets no head.
    // On the right the head is mirrored and stands 28 from the far edge.
    if (const int picture = view.picture ? view.picture(*this) : -1; picture >= 0)  // off the cross
        client.smallImages->drawSmallImage(g, picture, panelX + (isRight ? panelW - 28 : 25), headerHeight,
                                           isRight ? RegionTransform::mirrored : RegionTransform::none,
                                           DrawAnchors::BOTTOM_HCENTER);
    if (view.header) view.header(*this, g);
}

// The clip is set before the early return because paintTitle comes next and may draw without
// setting one; it would otherwise inherit the header's narrow clip.
void GamePanel::paintMoneyBar(DrawSurface& g) {
    const bool isRight = placement == PanelPlacement::right;
    g.setClip(0, 0, client.display->screenWidth - (isRight ? 3 : 0), client.display->screenHeight);
    if (kind == PanelKind::trade && (tab == 2 || !isMain())) return;
    const int top = panelH - 15;
    g.setColor(footerColour);
    g.fillRect(panelX + 1, top, panelW - 2, 14);
    g.setColor(frameLineColour);
    g.fillRect(panelX + 1, top, panelW - 2, 1);

    const Character& player = *client.players->getMyCharacter();
    const HudImages& shared = *client.hudImages;
    const ShadowedText text = panelBodyText(*client.fonts);
    // Here y counts up from the panel's bottom, so an image at 8 stands one pixel higher than one
    // at 7. The amounts share one line.
    const auto paintMoney = [&](const ImagePtr& image, int x, int y, const std::string& amount, int textX) {
        g.drawImage(image, panelX + x, panelH - y, DrawAnchors::CENTER);
        text.draw(g, amount, panelX + textX, panelH - 13);
    };
    paintMoney(shared.goldImage, 11, 7, player.goldText, 24);
    paintMoney(shared.gemImage, 75, 8, player.gemsText, 85);
    paintMoney(shared.lockedGemImage, 130, 8, player.bonusGemsText, 140);
}

void GamePanel::paintTitle(DrawSurface& g) {
    if (const auto title = panelTitle(*this))
        client.fonts->drawLineWithin(g, {5, *title}, listX + listW / 2, 59, alignCentre, listW - 6);
    else
        paintTabBoxes(*this, g);
    // These panels get a shorter line: with a panelW of 176 it is 171 long instead of 174.
    const bool isBeside = kind == PanelKind::bag || kind == PanelKind::ownConsignment ||
                          (kind == PanelKind::trade && !isMain());
    g.setColor(frameLineColour);
    g.fillRect(panelX + 1, 78, panelW - (isBeside ? 5 : 2), 1);
}

// The clip is set before the origin moves, so the window stays in place while the rows shift under
// it. Callers then paint rows at their unscrolled positions, and the origin stays moved
// afterwards.
void GamePanel::startList(DrawSurface& g) {
    const int frame = placement == PanelPlacement::right ? 3 : 0;  // its list reaches the screen's edge
    g.setClip(listX, listY, listW - frame, listH);
    g.translate(0, -scrollY);
}

void GamePanel::paintScrollBar(DrawSurface& g) {
    g.resetOrigin();
    if (rowCount < 1) return;
    // The reset above also undid the panel's slide, so it is added again here. On a screen 320
    // wide, a right panel of 176 rests at 144, and a slideX of 10 puts it at 134.
    const int atRest = placement == PanelPlacement::right ? client.display->screenWidth - panelW : 0;
    const MovedOrigin slid(g, atRest - slideX, 0);
    const int x = listX + listW - 12;
    const bool hasPages = hasConsignPages();
    // Consignment pages show both arrows wherever the list stands. Otherwise the upper one appears
    // after more than 24 pixels of scrolling, and the lower one goes at the end of the list.
    if (hasPages || scrollY > 24) paintArrow(*this, g, RegionTransform::flipped, x, listY + 3);
    if (hasPages || scrollY < scrollMaxY) paintArrow(*this, g, RegionTransform::none, x, listY + listH - 8);
}
