#include "world/frame_image.h"

#include <gtest/gtest.h>

#include "base/byte_writer.h"
#include "host/backdrop.h"
#include "tests/support/headless_client.h"
#include "world/effect_template_cache.h"
#include "world/map_background.h"

namespace {

/// Two pieces of 20 x 10, put right of the anchor and below it.
Bytes sheet(const std::vector<int>& sequence) {
    ByteWriter out;
    for (const int value : {2, 0, 0, 0, 20, 10, 1, 200, 0, 20, 10}) out.writeByte(value);
    out.writeShort(1);
    out.writeByte(2);
    for (const int piece : {0, 1}) {
        out.writeShort(10 + piece * 20);
        out.writeShort(5);
        out.writeByte(piece);
    }
    out.writeShort(static_cast<int>(sequence.size()));
    for (const int value : sequence) out.writeShort(value);
    return out.toByteArray();
}

}  // namespace

TEST(FrameImage, CutsItsSequenceByStatus) {
    HeadlessApp host;
    FrameImage image(host.client());
    image.id = 300;
    image.loadFramesBFromBytes(sheet({3, 4, -500, 7, -498, 9}));
    EXPECT_EQ(image.width, 50) << "measured from the anchor";
    EXPECT_EQ(image.height, 15);
    EXPECT_EQ(image.pieces.at(1).x, 200);
    EXPECT_EQ(image.getDefaultSequence(), (std::vector{3, 4, -500, 7, -498, 9}));
    EXPECT_EQ(image.statusSequence(0), (std::vector{3, 4}));
    for (const int status : {2, 5, 15}) EXPECT_EQ(image.statusSequence(status), std::vector{7}) << status;
    EXPECT_EQ(image.statusSequence(20), (std::vector{3, 4}));

    FrameImage plain(host.client());
    plain.id = 200;
    plain.loadFramesBFromBytes(sheet({1, 0}));
    EXPECT_EQ(plain.statusSequence(2), std::vector{0}) << "has no statuses";
}

TEST(FrameImage, StandsAnyDamage) {
    HeadlessApp host;
    const Bytes whole = sheet({1, -600, 2});
    for (std::size_t length = 0; length < whole.size(); ++length) {
        FrameImage image(host.client());
        image.id = 300;
        image.loadFramesBFromBytes({whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)});
        image.loadFramesCFromBytes({whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)}, 2);
        image.paintFrameImage(*host.client().surface, 0, 0, 0, 0, 1);
    }
}

TEST(EffectTemplateCache, DropsTheOldestFive) {
    HeadlessApp host;
    EffectTemplateCache& cache = *host.client().effectTemplates;
    const auto fill = [&](int map) {
        host.client().map->mapId = map;
        cache.templateCache.clear();
        for (int id = 1; id <= 11; ++id) {
            const auto made = std::make_shared<FrameImage>(host.client());
            made->id = id;
            cache.cacheTemplate(made);
        }
        return cache.templateCache.size();
    };
    EXPECT_EQ(fill(130), 11u);
    EXPECT_EQ(fill(1), 6u);
    EXPECT_FALSE(cache.findTemplate(5));
    EXPECT_TRUE(cache.findTemplate(6));
}
