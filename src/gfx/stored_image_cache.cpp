/*
 * Keeps named pictures in a table, backed by records. getStoredImage looks in the table, then in
 * the record, and otherwise enters an empty entry and asks the server from time to time.
 * putStoredImage and saveStoredImage are independent: one changes only the memory, the other only
 * the record.
 */
#include "gfx/stored_image_cache.h"

#include "base/data_stream.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"

namespace {

std::string storedImageRecord(ClientInstance& client, const std::string& name) {
    return std::to_string(client.surface->zoom) + "ImgByName_" + name;
}

}  // namespace

StoredImageCache::Entry StoredImageCache::getStoredImage(const std::string& name, Table& table) {
    constexpr int lookUpsBetweenRequests = 200;
    Entry entry = table.get(name);
    if (!entry) {
        entry = loadStoredImage(name);
        // The empty entry is kept in the table, so that the record is not read again at each
        // look-up.
        if (!entry) entry = std::make_shared<CachedImage>();
        table.put(name, entry);
    }
    entry->lastUse = client.stepClock->frameTime / 1000;
    // Counts look-ups, not time: after a request the 200th further look-up without a picture sends
    // the next.
    if (!entry->cachedImage && --entry->retryCountdown <= 0) {
        client.requests->requestImageByName(name);
        entry->retryCountdown = lookUpsBetweenRequests;
    }
    return entry;
}

StoredImageCache::Entry StoredImageCache::loadStoredImage(const std::string& name) {
    const std::optional<Bytes> record = client.records->loadRecord(storedImageRecord(client, name));
    if (!record || record->empty()) return nullptr;
    // The first byte is the frame count and the picture follows. It is read as signed, so a saved
    // 128 comes back as -128 and the record is refused.
    const int frameCount = toSignedByte(record->front());
    const ImagePtr image =
        Image::createImageFromBytes(client, *record, 1, static_cast<int>(record->size()) - 1);
    constexpr int narrowestAura = 5;
    const bool isUsable =
        image && frameCount > 0 && (!name.starts_with("card_aura_") || image->getWidth() >= narrowestAura);
    if (!isUsable) return nullptr;
    return std::make_shared<CachedImage>(CachedImage{.cachedImage = image, .frameCount = frameCount});
}

void StoredImageCache::putStoredImage(const std::string& name, const ImagePtr& image, int frameCount) {
    // Makes a new entry, so whoever holds the old one must look the name up again.
    storedImages.put(name, std::make_shared<CachedImage>(
                               CachedImage{.cachedImage = image, .lastUse = 0, .frameCount = frameCount}));
}

void StoredImageCache::saveStoredImage(const std::string& name, int frameCount, const Bytes& bytes) {
    const std::string record = storedImageRecord(client, name);
    DataWriter out(static_cast<int>(bytes.size()) + 1);
    out.writeByte(frameCount);
    out.writeBytes(bytes);
    const std::string tag = ">>Errr save rms: " + record + "  ";
    client.guard(tag.c_str(), [&] { client.records->saveRecord(record, out.toByteArray()); });
}

void StoredImageCache::dropUnused(Table& table, int minutes) {
    // In seconds: at 1000 with 5 minutes the limit is 700, so 699 goes and 700 stays.
    const std::int64_t oldest = client.stepClock->frameTime / 1000 - minutes * 60;
    std::erase_if(table.entries, [&](const auto& named) { return named.second->lastUse < oldest; });
}
