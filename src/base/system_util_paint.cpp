#include <algorithm>
#include <array>

#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/stored_image_cache.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "world/scene.h"

namespace {

constexpr std::array flyingTextFonts = {25, 26, 27, 26, 28, 30, 26, 28, 27, 25, 29};  // by colour code

}  // namespace

ImagePtr SystemUtil::loadImage(const std::string& path) {
    return client.pictures->loadScaledImage(path);
}

ImageRegionPtr SystemUtil::loadTiledImage(const std::string& name) {
    const StoredImageCache::Entry entry = client.storedImages->getStoredImage(name);
    const ImagePtr& image = entry->cachedImage;
    if (!image || entry->frameCount < 1) return nullptr;
    return std::make_shared<ImageRegion>(image, image->getWidth(),
                                         std::max(1, image->getHeight() / entry->frameCount));
}

void SystemUtil::fillDimBox(DrawSurface& g, int x, int y, int w, int h) {
    g.fillRectHalfAlpha(x, y, w + 10, h, 0);
}

void SystemUtil::paintFlyingTexts(DrawSurface& g) {
    for (const FlyingText& slot : client.world->flyingTexts) {
        const auto colour = static_cast<std::size_t>(slot.colour);
        if (slot.travelled == -1 || colour >= flyingTextFonts.size() ||
            !client.scene->isPointInView(slot.x, slot.y))
            continue;
        client.fonts->font(flyingTextFonts[colour]).drawString(g, slot.text, slot.x, slot.y, alignCentre);
    }
}
