#pragma once

#include <memory>
#include <string>

#include "base/byte_conv.h"
#include "base/hashtable.h"
#include "gfx/image_ptr.h"

class ClientInstance;
struct CachedImage;

/// Pictures by name, in memory and as records. The server is asked for a missing one now and then.
class StoredImageCache {
public:
    using Entry = std::shared_ptr<CachedImage>;
    using Table = Hashtable<std::string, Entry>;

    explicit StoredImageCache(ClientInstance& instance) : client(instance) {}

    Entry getStoredImage(const std::string& name) { return getStoredImage(name, storedImages); }
    /// Never none, but perhaps without a picture.
    Entry getStoredImage(const std::string& name, Table& table);
    Entry loadStoredImage(const std::string& name);  ///< from its record; may be none
    void putStoredImage(const std::string& name, const ImagePtr& image, int frameCount);
    void saveStoredImage(const std::string& name, int frameCount, const Bytes& bytes);
    void clear(Table& table) { table.clearAll(); }
    void dropUnused(Table& table, int minutes);

    ClientInstance& client;
    Table storedImages;
};
