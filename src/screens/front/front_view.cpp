#include "screens/front/front_view.h"

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "world/map/map_background.h"
#include "world/scene.h"

namespace {

constexpr int frontViewStartX = 100;

}  // namespace

void startFrontView(ClientInstance& client) {
    client.world->initLayout(-1, -1);
    client.scene->camera.x = frontViewStartX;
    client.scene->camera.y = 200;
}

void chooseMapBackground(ClientInstance& client) {
    const auto kind = static_cast<int>(client.now() % 9);
    client.map->bgKind = kind == 5 || kind == 6 ? 4 : kind;
}

void moveFrontView(ClientInstance& client) {
    int& x = client.scene->camera.x;
    if (++x > 3 * client.display->screenWidth + frontViewStartX) x = frontViewStartX;
}

void paintCornerTexts(ClientInstance& client, DrawSurface& g, const std::string& version) {
    const GameFont& font = client.fonts->font(28);  // the sky may be as light as its letters
    const int right = client.display->screenWidth - 2;
    font.drawString(g, client.startMenuScreen->supportLink, right, 2, alignRight);
    font.drawString(g, version, right, 17, alignRight);
}
