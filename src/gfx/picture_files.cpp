/*
 * Finds the game's picture files by path and turns them into pictures, regions or unpacking
 * functions. Shared pictures are handed to the unpacker, which fills the members. The loaders
 * differ in folder and time: loadScaledImage fits files from x4 and returns before they are
 * unpacked, loadZoomImage unpacks at once from the folder of the zoom in force or a record, and
 * loadResImage takes a file unchanged. These three turn exceptions into null.
 */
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
#include "gfx/picture_unpacker.h"
#include "gfx/region_transform.h"
#include "gfx/stored_image_cache.h"
#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/pixels.h"
#include "platform/platform.h"

void PictureFiles::loadSharedImages() {
    const auto load = [this](ImagePtr& picture, const std::string& name) {
        client.unpacker->loadScaled("/mainImage/" + name + ".png", picture);
    };
    load(loadingIconImage, "myTexture2df");
    load(buttonPictures.leftCap, "btn0left");
    load(buttonPictures.middle, "btn0mid");
    load(buttonPictures.rightCap, "btn0right");
    load(pressedButtonPictures.leftCap, "btn1left");
    load(pressedButtonPictures.middle, "btn1mid");
    load(pressedButtonPictures.rightCap, "btn1right");
    load(keyboardImage, "myTexture2der");
    for (std::size_t i = 0; i < borderImages.size(); ++i)
        load(borderImages[i], "myTexture2dbd" + std::to_string(i));
    load(flare, "myTexture2dflare");
    // Carries on the numbering of the border pictures, which end at 2.
    load(cornerPicture, "myTexture2dbd3");
    load(plainStripPicture, "myTexture2dimgPopup");
    load(selectedStripPicture, "myTexture2dimgPopup2");
    load(bubbleTailPicture, "myTexture2dgocnhon");
}

void PictureFiles::paintLoadingIcon(int x, int y, DrawSurface& g) {
    constexpr int side = 16;
    // Frames stand below each other, so loadingFrame 2 starts at y = 32.
    g.drawRegion(loadingIconImage, 0, client.stepClock->loadingFrame * side, side, side,
                 RegionTransform::none, x, y, DrawAnchors::CENTER);
}

ImagePtr PictureFiles::loadScaledImage(const std::string& path) {
    try {
        // Null means that the file is missing or its size unreadable. Pixels that fail to unpack
        // later leave a picture marked as damaged instead.
        return Image::createScaledImage(client, stripPng("res/x4" + path));
    } catch (const std::exception&) {
        return nullptr;
    }
}

ImagePtr PictureFiles::loadZoomImage(const std::string& path) {
    try {
        // The second pair of parentheses runs the unpacking right here, in the calling thread.
        const std::optional<platform::Pixels> pixels = zoomPicture(path)();
        return pixels ? Image::fromPixels(client, *pixels, roomForSent) : nullptr;
    } catch (const std::exception& refused) {
        client.logger->logError("Loi ham khong tim thay a: " + std::string(refused.what()));
        return nullptr;
    }
}

std::function<std::optional<platform::Pixels>()> PictureFiles::zoomPicture(const std::string& path) {
    const std::string zoomFolder = "x" + std::to_string(client.surface->zoom);
    // At zoom 2, "/a/b.png" gives the file "res/x2/a/b.png" and the record "x2b". The record name
    // leaves out the folder, so equal file names in two folders share one record.
    const std::string file = "res/" + zoomFolder + path, name = stripPng(file.substr(file.rfind('/') + 1));
    const platform::Folder& resources = *client.platform().resources;
    // A resource file wins over a record. The lookup and the record's loading happen now, so the
    // returned function needs no client, but the resource folder must outlive it.
    if (resources.exists(stripPng(file) + ".png"))
        return [&resources, file = stripPng(file) + ".png"] {
            return platform::decodePng(resources.read(file).value_or(Bytes()));
        };
    // Mutable because unpackServerImage takes its bytes by non-const reference. Without a record
    // they are empty and the result is none.
    return [bytes = client.records->loadRecord(zoomFolder + name).value_or(Bytes())]() mutable {
        return Image::unpackServerImage(bytes);
    };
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
    // A frame count below 1 would break the division that follows.
    if (!image || entry->frameCount < 1) return nullptr;
    // A picture 96 high with 4 frames gets frames of 24. The lower limit of 1 keeps the frame
    // height from becoming 0 when there are more frames than rows.
    return std::make_shared<ImageRegion>(image, image->getWidth(),
                                         std::max(1, image->getHeight() / entry->frameCount));
}

// Lets callers give paths with or without the ending, as the image loaders add it themselves.
std::string PictureFiles::stripPng(const std::string& path) {
    return replace(path, ".png", "");
}
