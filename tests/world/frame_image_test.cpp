/*
 * Tests the path of an effect sheet from packed bytes to painted pixels, and the cache that holds
 * the sheets. sheet() packs a small valid example, which is loaded whole, cut short at every
 * length, or sent as part of a server message. Painting is checked by reading pixels back from the
 * renderer. The cache tests cover what is dropped when it fills up, and how one answer fills
 * several waiting templates.
 */
#include "world/effects/frame_image.h"

#include <gtest/gtest.h>

#include "base/byte_writer.h"
#include "gfx/image.h"
#include "platform/pixels.h"
#include "platform/renderer.h"
#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "world/effects/effect_animation.h"
#include "world/effects/effect_template_cache.h"
#include "world/map/backdrop.h"
#include "world/map/map_tiles.h"

namespace {

/// Two pieces of 20 x 10, put right of the anchor and below it.
Bytes sheet(const std::vector<int>& sequence) {
    // The layout is a count of pieces, then id, x, y, width and height in one byte each; a count
    // of frames, then the parts of the frame with dx, dy and piece id; and last the length and
    // values of the sequence. The x of 200 checks that coordinates are read as unsigned bytes.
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

std::vector<int> sequenceOf(const FrameImage& image, int status) {
    const auto frames = image.statusSequence(status);
    return {frames.begin(), frames.end()};
}

}  // namespace

TEST(FrameImage, CutsItsSequenceByStatus) {
    HeadlessApp host;
    FrameImage image(host.client());
    image.id = 300;
    // Negative values divide the sequence. What stands before the first one serves status 0, the 7
    // after -500 serves statuses 2, 5 and 15, and status 20 falls back to the opening part.
    image.loadFramesBFromBytes(sheet({3, 4, -500, 7, -498, 9}));
    // The second piece begins at 30 and is 20 wide, so 50; the height is 5 + 10 = 15.
    EXPECT_EQ(image.width, 50) << "measured from the anchor";
    EXPECT_EQ(image.height, 15);
    EXPECT_EQ(image.pieces.at(1).x, 200);
    EXPECT_EQ(image.getDefaultSequence(), (std::vector{3, 4, -500, 7, -498, 9}));
    EXPECT_EQ(sequenceOf(image, 0), (std::vector{3, 4}));
    for (const int status : {2, 5, 15}) EXPECT_EQ(sequenceOf(image, status), std::vector{7}) << status;
    EXPECT_EQ(sequenceOf(image, 20), (std::vector{3, 4}));

    FrameImage plain(host.client());
    // Whether the sequence is cut depends on the id: with 200, status 2 gives the single entry 0
    // and not the whole sequence 1, 0.
    plain.id = 200;
    plain.loadFramesBFromBytes(sheet({1, 0}));
    EXPECT_EQ(sequenceOf(plain, 2), std::vector{0}) << "has no statuses";
}

TEST(FrameImage, StandsAnyDamage) {
    HeadlessApp host;
    const Bytes whole = sheet({1, -600, 2});
    // Tries every truncated form of a valid sheet, from no bytes to one byte short, with both
    // loaders. An exception that escapes fails the test, and whatever was loaded up to the break
    // must still be paintable.
    for (std::size_t length = 0; length < whole.size(); ++length) {
        FrameImage image(host.client());
        image.id = 300;
        image.loadFramesBFromBytes({whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)});
        image.loadFramesCFromBytes({whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)}, 2);
        image.paintFrameImage(*host.client().surface, 0, 0, 0, 0, 1);
    }
}

TEST(FrameImage, TurnsAboutItsAnchor) {
    HeadlessApp host("", 100, 60);
    ClientInstance& client = host.client();
    client.backdrop->groundOffset = 12;
    FrameImage sprite(client);
    sprite.image = Image::createRGBImage(client, std::vector<int>(20 * 10, 0xFFFFFF), 20, 10);
    sprite.pieces = {{.id = 3, .width = 20, .height = 10}};
    // The second part names piece 4, which does not exist, so painting has to skip it.
    sprite.frames = {{{{.dx = 10, .dy = 5, .pieceId = 3}, {.dx = 0, .dy = 0, .pieceId = 4}}}};
    struct Case {
        int flip, layer;
        int x, y;  ///< of the painted box, whose anchor lies at (50, 30)
    };
    // Unflipped, the box starts at 50 + 10 and 30 + 5. Layer 2 raises it by the ground offset, 35
    // - 12 = 23. Flip 1 mirrors it about the anchor, 50 - 10 - 20 = 20. Flip -1 does not mirror,
    // and it leaves out the ground offset even on layer 2.
    for (const Case& one : {Case{0, 0, 60, 35}, {0, 2, 60, 23}, {1, 0, 20, 35}, {-1, 2, 60, 35}}) {
        host.machine.renderer->clear();
        sprite.paintFrameImage(*client.surface, 0, 50, 30, one.flip, one.layer);
        const platform::Pixels painted = host.machine.renderer->readPicture();
        const auto isLit = [&](int x, int y) { return *painted.at(x, y) > 0; };
        // Two opposite corners must be lit and the pixels just outside dark, which pins down the
        // position as well as the size.
        EXPECT_TRUE(isLit(one.x, one.y) && isLit(one.x + 19, one.y + 9)) << one.flip << one.layer;
        EXPECT_FALSE(isLit(one.x - 1, one.y) || isLit(one.x + 20, one.y + 9) || isLit(one.x, one.y - 1));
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
    // On map 130 nothing is dropped. On map 1 the eleven additions cost the five oldest, so ids 6
    // to 11 remain.
    EXPECT_EQ(fill(130), 11u);
    EXPECT_EQ(fill(1), 6u);
    EXPECT_FALSE(cache.findTemplate(5));
    EXPECT_TRUE(cache.findTemplate(6));
}

TEST(EffectTemplateCache, FillsAllEffectsOfAFileThatTheServerSends) {
    // The resource folder is empty, so no effect can be loaded from disk and each one has to be
    // requested.
    const ScratchFolder noResources;
    HeadlessApp host("", 1024, 600, noResources.path);
    ClientInstance& client = host.client();
    const SentRequests& sent = SentRequests::of(client);
    EffectAnimation early(client, 46, 0, 0, 2, -1, 1);  // ten others come with it
    // With these ten, effect 46 is pushed out of the cache while its animation still exists; the
    // assertion confirms it.
    for (int other = 500; other < 510; ++other) client.effectTemplates->obtainTemplate(other, false);
    ASSERT_FALSE(client.effectTemplates->findTemplate(46));
    for (const int effect : {44, 45, 999}) client.effectTemplates->obtainTemplate(effect, false);
    // One request for each effect: 46, the ten others, and 44, 45 and 999, so 1 + 10 + 3 = 14.
    EXPECT_EQ(sent.count(Cmd::effectData), 14);
    const Bytes png = platform::encodePng(platform::Pixels(8, 8));
    ByteWriter out;
    out.writeShort(106);
    // Each block is preceded by its length as an int. The message holds the sheet, a single byte
    // and then the picture.
    const auto writeBlock = [&](const Bytes& block) {
        out.writeInt(static_cast<int>(block.size()));
        out.writeBytes(block);
    };
    writeBlock(sheet({1, 0}));
    out.writeByte(0);
    writeBlock(png);
    receive(client, Cmd::effectData, out.toByteArray());
    for (const int effect : {44, 45}) {
        const FrameImage& filled = *client.effectTemplates->findTemplate(effect);
        EXPECT_TRUE(filled.image);
        EXPECT_EQ(filled.getDefaultSequence(), (std::vector{1, 0}));
    }
    // The answer fills only the effects that belong to it, so 999 is still waiting for its
    // picture.
    EXPECT_FALSE(client.effectTemplates->findTemplate(999)->image);
    // Effect 46 is no longer in the cache, but its animation must profit from the same answer and
    // become visible.
    early.updateEffectAnimation();
    EXPECT_TRUE(early.visible);
}
