/*
 * Finds pictures by number and draws them. An id with a usable atlas entry is normally cut from
 * that atlas; for others requestSmallImage fills a cache slot from the packaged file, else from
 * the stored record, else with the placeholder, and then asks the server. The answer arrives in
 * onSmallImage, which fills the slot and saves the record. setCheckBytes has to come before that,
 * as it sizes the cache and ids without a slot are ignored; createPlaceholder has to come before
 * the first look-up, as that picture marks a slot as missing.
 */
#include "gfx/small_image_source.h"

#include <algorithm>

#include "base/data_stream.h"
#include "base/logger.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/picture_unpacker.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"

namespace {

// The zoom is part of the key, so that a picture saved at one zoom is not found at another: zoom 2
// and id 57 give "2Small57".
std::string smallImageRecord(ClientInstance& client, int id) {
    return std::to_string(client.surface->zoom) + "Small" + std::to_string(id);
}

}  // namespace

void SmallImageSource::drawSmallImage(DrawSurface& g, int id, int x, int y, int transform, int anchor) {
    if (const AtlasEntry* entry = atlasEntry(id)) {
        g.drawRegion(atlasImages[static_cast<std::size_t>(entry->atlas)], entry->x, entry->y, entry->width,
                     entry->height, transform, x, y, anchor);
    } else if (const ImagePtr image = getSmallImage(id)) {
        g.drawRegion(image, 0, 0, image->getWidth(), image->getHeight(), transform, x, y, anchor);
    }
}

void SmallImageSource::drawSmallImageFrame(DrawSurface& g, int id, int frame, int x, int y, int w, int h,
                                           int transform, int anchor) {
    constexpr int atlasWithoutStrips = 4;
    const int top = frame * w;  // frames are square, whatever part of them is shown
    const AtlasEntry* entry = atlasEntry(id);
    // For this one atlas a usable entry is passed over, and the strip comes from the picture's own
    // file, where it begins at 0.
    if (entry && entry->atlas != atlasWithoutStrips) {
        g.drawRegion(atlasImages[static_cast<std::size_t>(entry->atlas)], entry->x, entry->y + top, w, h,
                     transform, x, y, anchor);
    } else {
        g.drawRegion(getSmallImage(id), 0, top, w, h, transform, x, y, anchor);
    }
}

ImagePtr SmallImageSource::getSmallImage(int id) {
    requestSmallImage(id);
    const Small* small = slot(id) ? slot(id)->get() : nullptr;
    // The placeholder is known by identity and stays inside the cache; callers get null instead.
    return small && small->image != placeholderImage ? small->image : nullptr;
}

bool SmallImageSource::isUnpacked(int id) {
    // Looking also requests, so polling this is enough to get the picture loaded. An atlas entry
    // needs no wait, since it is usable only once its atlas is there.
    const ImagePtr image = atlasEntry(id) ? nullptr : getSmallImage(id);
    return !image || image->place || image->isDamaged;
}

SmallImageSource::Size SmallImageSource::sizeOf(int id) {
    if (const AtlasEntry* entry = atlasEntry(id)) return {entry->width, entry->height};
    const ImagePtr image = getSmallImage(id);
    return image ? Size{image->getWidth(), image->getHeight()} : Size{};
}

void SmallImageSource::requestSmallImage(int id) {
    if (!slot(id)) return;
    std::unique_ptr<Small>& small = *slot(id);
    const std::int64_t now = client.now();
    if (!small) {
        ImagePtr image = client.pictures->loadScaledImage("/SmallImage/Small" + std::to_string(id) + ".png");
        if (!image) image = loadStored(id);
        // With the next request due now, the check below asks the server in this same call if
        // neither source had the picture.
        small = std::make_unique<Small>(Small{image ? image : placeholderImage, id, now, now});
    }
    small->lastUsed = now;
    if (small->image == placeholderImage && now >= small->nextRequest) {
        small->nextRequest = now + retryMs;
        client.requests->requestIcon(id);
    }
}

ImagePtr SmallImageSource::loadStored(int id) {
    const std::optional<Bytes> record = client.records->loadRecord(smallImageRecord(client, id));
    if (!record) return nullptr;
    const auto index = static_cast<std::size_t>(id);
    // -1 accepts the record unchecked, as for an id beyond the list or when there are no check
    // bytes. Otherwise a record of 1000 bytes needs the check byte 111, as 1000 is 7 * 127 + 111.
    const int checkByte = index < checkBytes.size() ? checkBytes[index] : -1;
    const bool isCurrent = checkByte < 0 || static_cast<int>(record->size() % 127) == checkByte;
    return isCurrent ? decodeSmallImage(*record) : nullptr;
}

const SmallImageSource::AtlasEntry* SmallImageSource::atlasEntry(int id) const {
    if (id < 0 || id >= static_cast<int>(atlasIndex.size())) return nullptr;
    const AtlasEntry& entry = atlasIndex[static_cast<std::size_t>(id)];
    const auto isPlace = [](int value) { return value >= 0 && value <= 255; };
    const auto isSize = [](int value) { return value >= 1 && value <= 255; };
    // While the atlas picture is still being unpacked the entry counts as unusable, so callers
    // turn to the small file. A row of zeros fails on its width.
    const bool isUsable = entry.atlas < atlasCount && atlasImages[static_cast<std::size_t>(entry.atlas)] &&
                          isPlace(entry.x) && isPlace(entry.y) && isSize(entry.width) && isSize(entry.height);
    return isUsable ? &entry : nullptr;
}

void SmallImageSource::onSmallImage(int id, const Bytes& bytes) {
    if (!slot(id)) return;
    std::unique_ptr<Small>& small = *slot(id);
    const std::int64_t now = client.now();
    if (const ImagePtr image = decodeSmallImage(bytes)) {
        // Replaces whatever the slot held. The 0 does not matter, because only a slot with the
        // placeholder is requested again.
        small = std::make_unique<Small>(Small{image, id, now, 0});
        client.guard("small image: ",
                     [&] { client.records->saveRecord(smallImageRecord(client, id), bytes); });
        return;
    }
    // A picture that is already there survives a bad answer; only an empty slot gets the
    // placeholder.
    if (!small) small = std::make_unique<Small>(Small{placeholderImage, id, now, 0});
    small->nextRequest = now + (bytes.empty() ? retryAfterEmptyMs : retryMs);
}

void SmallImageSource::setCheckBytes(const Bytes& bytes) {
    checkCount = static_cast<int>(bytes.size());
    checkBytes.clear();
    // If all bytes are zero the list stays empty, which turns the check off, but the count still
    // gives each id its slot.
    if (std::ranges::any_of(bytes, [](int byte) { return byte != 0; }))
        checkBytes.assign(bytes.begin(), bytes.end());
    clearCache();
}

void SmallImageSource::loadAtlases() {
    if (atlasesLoaded) return;
    for (std::size_t atlas = 0; atlas < atlasImages.size(); ++atlas) {
        client.unpacker->load(client.pictures->zoomPicture("/img/Big" + std::to_string(atlas) + ".png"),
                              [this, atlas](const ImagePtr& picture) { atlasImages[atlas] = picture; });
    }
    // Set when the work is posted, not when it is done, so that a second call does not load the
    // atlases twice.
    atlasesLoaded = true;
}

void SmallImageSource::createPlaceholder() {
    // Making a new one while slots still hold the old one would let those pass for loaded
    // pictures.
    placeholderImage = Image::createRGBImage(client, {0}, 1, 1);
}

void SmallImageSource::clearCache() {
    smallCache.clear();
    smallCache.resize(static_cast<std::size_t>(checkCount));
}

void SmallImageSource::evictSmallImages() {
    constexpr int stepsBetween = 1000;
    // Looks through the cache on every 1000th step, and only with low graphics.
    if (!client.display->lowGraphics || client.stepClock->stepCounter % stepsBetween != 0) return;
    const std::int64_t oldest = client.now() - unusedMs;
    for (std::unique_ptr<Small>& small : smallCache) {
        // The slot itself remains, so the next request loads the picture afresh.
        if (small && small->lastUsed < oldest) small.reset();
    }
}

void SmallImageSource::readAtlasIndex() {
    std::size_t rowsBegun = 0;
    try {
        std::optional<Bytes> record = client.records->loadRecord("VT_image");
        if (!record) throw MalformedMessage("there is no record VT_image");
        DataReader in(std::move(*record));
        const int count = in.readShort();
        atlasIndex.assign(static_cast<std::size_t>(std::max(0, count)), {});
        for (AtlasEntry& entry : atlasIndex) {
            ++rowsBegun;
            // Braces evaluate from left to right, which keeps the reads in the order of the
            // record. If one throws, this row and those after it stay zero, and atlasEntry refuses
            // them.
            entry = {in.readUnsignedByte(), in.readShort(), in.readShort(), in.readShort(), in.readShort()};
        }
    } catch (const std::exception& failure) {
        client.logger->logError("Loi readImage: " + std::string(failure.what()) +
                                "i= " + std::to_string(rowsBegun));
    }
}

ImagePtr SmallImageSource::decodeSmallImage(const Bytes& bytes) {
    // Decoding gets a copy, so that onSmallImage saves the bytes just as they came.
    Bytes sent = bytes;
    return Image::decodeServerImage(client, sent);
}

// The pointer leads into the vector and must not be kept beyond clearCache.
std::unique_ptr<SmallImageSource::Small>* SmallImageSource::slot(int id) {
    return id >= 0 && id < static_cast<int>(smallCache.size()) ? &smallCache[static_cast<std::size_t>(id)]
                                                               : nullptr;
}
