/*
 * Runs the resource download inside the start menu: a single centre button starts or cancels it,
 * with a prompt painted before it begins and a progress bar afterwards. The button's action comes
 * back through StartMenuScreen::perform(), which calls startDownload() or cancelDownload(). The
 * stage kept in client.download decides whether the menu or the download is shown, so these
 * methods work on that object and hold no flag of their own.
 */
#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "host/client_instance.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/resource_download.h"
#include "session/server_link.h"
#include "ui/command.h"
#include "world/scene.h"

void StartMenuScreen::enterStartMenuState() {
    client.scene->camera.x = client.scene->camera.y = 0;
    buildMenuItems();
    client.download->offer();
    // Must follow offer(): the button is made only if the stage is then something other than none.
    showDownloadOffer();
    // The base method, not this class's own: that one runs enter(), which sets the stage back to
    // none and would take the offer away.
    Screen::switchToMe();
}

void StartMenuScreen::showDownloadOffer() {
    if (!menuMode()) showDownloadButton("Tải dữ liệu", startMenuAction::startDownload, 45);
}

void StartMenuScreen::showDownloadButton(const char* caption, int actionId, int dy) {
    centre = std::make_shared<Command>(client, caption, this, actionId);
    centre->width = Command::normalWidth;
    centre->x = (client.display->screenWidth - centre->width) / 2;
    // The second limit keeps the button on low screens. With a height of 160, a button 24 high and
    // dy 65, the sum gives 145, but the button goes to 136.
    centre->y =
        std::min(client.display->screenHeight / 2 + dy, client.display->screenHeight - centre->height);
}

void StartMenuScreen::startDownload() {
    right = nullptr;
    showDownloadButton("Hủy", startMenuAction::cancelDownload, 65);
    client.download->start();
}

void StartMenuScreen::cancelDownload() {
    // Closed before switchToMe(), because enter() offers the download again if pictures are
    // missing while the link is still connected.
    client.serverLink->closeConnections();
    client.serverLink->idleCount = 0;
    client.serverLink->autoConnect = false;
    client.download->cancel();
    switchToMe();
}

void StartMenuScreen::paintDownload(DrawSurface& g) {
    constexpr int barWidth = 100;
    const GameFont& font = client.fonts->font(28);
    const int middle = client.display->screenWidth / 2;
    const int textY = client.display->screenHeight / 2 + 24;
    static const std::string offer = "Vui lòng tải dữ liệu để chơi";
    if (!client.download->downloadStarted()) return font.drawString(g, offer, middle, textY, alignCentre);
    const int percent = client.download->downloadPercent();
    font.drawString(g, "Đang tải... " + std::to_string(percent) + "%", middle, textY, alignCentre);

    const auto barX = static_cast<float>(middle - barWidth / 2);
    const auto barY = static_cast<float>(client.display->screenHeight / 2 + 45);
    const HudImages& images = *client.hudImages;
    client.world->paintProgressBar(g, images.imgBarBack, barX, barY, barWidth, barWidth);
    // The bar is 100 wide, so the percentage is also the filled width: 37 percent fills 37.
    // Another barWidth would need scaling here.
    client.world->paintProgressBar(g, images.imgBarFill, barX, barY, barWidth, static_cast<float>(percent));
}
