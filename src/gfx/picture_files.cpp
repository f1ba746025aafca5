#include "gfx/picture_files.h"

#include <algorithm>
#include <exception>
#include <optional>

#include "base/logger.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/image_region.h"
#include "gfx/region_transform.h"
#include "gfx/stored_image_cache.h"
#include "host/client_instance.h"

void PictureFiles::loadSharedImages() {
    const auto load = [this](const std::string& name) {
        return loadScaledImage("/mainImage/" + name + ".png");
    };
    loadingIconImage = load("myTexture2df");
    keyboardImage = load("myTexture2der");
    for (std::size_t i = 0; i < borderImages.size(); ++i)
        borderImages[i] = load("myTexture2dbd" + std::to_string(i));
    flare = load("myTexture2dflare");
    buttonPictures = {load("btn0left"), load("btn0mid"), load("btn0right")};
    pressedButtonPictures = {load("btn1left"), load("btn1mid"), load("btn1right")};
}

void PictureFiles::loadImages() {
    const auto load = [this](ImagePtr& picture, const char* name) {
        if (!picture) picture = loadScaledImage(std::string("/mainImage/myTexture2d") + name + ".png");
    };
    load(cornerPicture, "bd3");
    load(plainStripPicture, "imgPopup");
    load(selectedStripPicture, "imgPopup2");
    load(bubbleTailPicture, "gocnhon");
}

void PictureFiles::paintLoadingIcon(int x, int y, DrawSurface& g) {
    constexpr int side = 16;
    g.drawRegion(loadingIconImage, 0, client.stepClock->loadingFrame * side, side, side,
                 RegionTransform::none, x, y, DrawAnchors::CENTER);
}

ImagePtr PictureFiles::loadScaledImage(const std::string& path) {
    try {
        return Image::createScaledImage(client, stripPng("res/x4" + path));
    } catch (const std::exception&) {
        return nullptr;
    }
}

ImagePtr PictureFiles::loadZoomImage(const std::string& path) {
    const std::string zoomFolder = "x" + std::to_string(client.surface->zoom);
    const std::string resource = stripPng("res/" + zoomFolder + path);
    try {
        return Image::createImage(client, resource);
    } catch (const std::exception& missing) {
        try {
            std::optional<Bytes> stored =
                client.records->loadRecord(zoomFolder + resource.substr(resource.rfind('/') + 1));
            return stored ? Image::decodeServerImage(client, *stored) : nullptr;
        } catch (const std::exception&) {
            client.logger->logError("Loi ham khong tim thay a: " + std::string(missing.what()));
            return nullptr;
        }
    }
}

ImagePtr PictureFiles::loadResImage(const std::string& path) {
    try {
        return Image::createImage(client, stripPng("res" + path));
    } catch (const std::exception&) {
        return nullptr;
    }
}

ImageRegionPtr PictureFiles::loadTiledImage(const std::string& name) {
    const StoredImageCache::Entry entry = client.storedImages->getStoredImage(name);
    const ImagePtr& image = entry->cachedImage;
    if (!image || entry->frameCount < 1) return nullptr;
    return std::make_shared<ImageRegion>(image, image->getWidth(),
                                         std::max(1, image->getHeight() / entry->frameCount));
}

std::string PictureFiles::stripPng(const std::string& path) {
    return replace(path, ".png", "");
}
