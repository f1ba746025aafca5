/*
 * Turns the window's pixels into a zoom and a screen size in game units. initGuiScale measures
 * first, then chooseZoom writes the zoom to the shared surface; the unit sizes divide by that
 * zoom, so they hold only after both. The low graphics choice lives in a stored record that is
 * copied into a field.
 */
#include "gfx/game_display.h"

#include "base/logger.h"
#include "base/mod_config.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/platform.h"
#include "platform/window.h"

namespace {

/// The smallest number of pixels that is shown at a zoom.
struct ZoomStep {
    int pixels;
    int zoom;
};
// Rows run from the largest screen down, because zoomFor takes the first that matches. 1280 x 720
// is 921600 pixels: zoom 2 here, 3 on a phone.
constexpr ZoomStep desktopZooms[] = {{480000, 2}, {0, 1}};
constexpr ZoomStep phoneZooms[] = {{2073600, 4}, {691200, 3}, {153601, 2}, {0, 1}};

template <std::size_t Count>
int zoomFor(const ZoomStep (&steps)[Count], int pixels) {
    for (const ZoomStep& step : steps)
        if (pixels >= step.pixels) return step.zoom;
    return 1;
}

}  // namespace

void GuiScale::initGuiScale() {
    const platform::Window& window = *client.platform().window;
    client.logger->logInfo("Init Scale GUI: Screen.w=" + std::to_string(window.width()) +
                           " Screen.h=" + std::to_string(window.height()));
    const int notch = client.app.modConfig->hideNotch ? window.safeArea().left : 0;
    guiWidth = static_cast<float>(window.width() - notch);
    guiHeight = static_cast<float>(window.height());
}

void GameDisplay::chooseZoom(int widthPixels, int heightPixels) {
    const int pixels = widthPixels * heightPixels;
    client.surface->zoom =
        client.display->isIPhone ? zoomFor(phoneZooms, pixels) : zoomFor(desktopZooms, pixels);
}

int GameDisplay::guiWidthInt() const {
    return static_cast<int>(client.guiScale->guiWidth);
}

int GameDisplay::guiHeightInt() const {
    return static_cast<int>(client.guiScale->guiHeight);
}

int GameDisplay::inGameUnits(int pixels) const {
    const int zoom = client.surface->zoom;
    // At zoom 3, 1001 pixels give 333 + 2 = 335 units.
    return pixels / zoom + pixels % zoom;
}

void GameDisplay::readLowGraphics() {
    lowGraphics = !client.isPrimary() || isLowGraphicsChosen();
}

bool GameDisplay::isLowGraphicsChosen() const {
    return client.records->loadInt(recordName::lowGraphics) == 1;
}

void GameDisplay::chooseLowGraphics(bool on) {
    // Writes the record alone; the field lowGraphics keeps its value until readLowGraphics runs
    // again.
    client.records->saveInt(recordName::lowGraphics, on ? 1 : 0);
}
