#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "base/byte_conv.h"
#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;

/// Pictures by number: cut from an atlas, or small files of their own that the server sends when they are
/// missing.
class SmallImageSource {
public:
    struct AtlasEntry {
        int atlas = 0;
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };
    struct Small {
        ImagePtr image;
        int id = 0;
        std::int64_t lastUsed = 0;     ///< ms
        std::int64_t nextRequest = 0;  ///< the server is not asked before
    };
    struct Size {
        int width = 0;
        int height = 0;
    };
    static constexpr int atlasCount = 5;
    static constexpr int retryMs = 5000;
    static constexpr int retryAfterEmptyMs = 30000;
    static constexpr int unusedMs = 119999;

    explicit SmallImageSource(ClientInstance& instance) : client(instance) {}

    void drawSmallImage(DrawSurface& g, int id, int x, int y, int transform, int anchor);
    void drawSmallImageFrame(DrawSurface& g, int id, int frame, int x, int y, int w, int h, int transform,
                             int anchor);
    ImagePtr getSmallImage(int id);  ///< none while it is missing
    bool isUnpacked(int id);         ///< or missing or damaged, so that there is nothing to wait for
    Size sizeOf(int id);             ///< 0 while it is missing
    void requestSmallImage(int id);
    const AtlasEntry* atlasEntry(int id) const;  ///< none when unusable

    void onSmallImage(int id, const Bytes& bytes);
    void setCheckBytes(const Bytes& bytes);
    void loadAtlases();
    void createPlaceholder();
    void resetInstance() { readAtlasIndex(); }
    void clearCache();  ///< an empty slot for every known id
    void evictSmallImages();

    ClientInstance& client;
    std::vector<AtlasEntry> atlasIndex;
    std::array<ImagePtr, atlasCount> atlasImages;
    bool atlasesLoaded = false;
    std::vector<std::unique_ptr<Small>> smallCache;  ///< by id; no slots until the check bytes arrive
    ImagePtr placeholderImage;
    std::vector<std::int8_t> checkBytes;  ///< length of the stored record modulo 127; empty: unchecked
    int checkCount = 0;

private:
    std::unique_ptr<Small>* slot(int id);  ///< none for an id that the server has not announced
    ImagePtr loadStored(int id);
    void readAtlasIndex();
    ImagePtr decodeSmallImage(const Bytes& bytes);
};
