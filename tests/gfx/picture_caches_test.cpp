/*
 * Checks where pictures come from and how long they are kept. Small pictures go by id and can come
 * from an atlas, a stored record or the server; named ones go by name and come from a record or
 * the server. The tests hand in server answers by calling the handlers directly, look up what was
 * asked in the recorded requests, and set the clocks by hand, so that waiting times can be checked
 * without waiting.
 */
#include <gtest/gtest.h>

#include "base/data_stream.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/image_source.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "requests/command_codes.h"
#include "tests/gfx/gfx_fixture.h"
#include "tests/support/sent_requests.h"

namespace {

// The bytes depend on the size alone, so equal sizes give equal pictures. The | 3 keeps each byte
// above zero, alpha included, so no pixel is fully transparent.
Bytes png(int w, int h) {
    platform::Pixels pixels(w, h);
    for (std::size_t i = 0; i < pixels.rgba.size(); ++i)
        pixels.rgba[i] = static_cast<std::uint8_t>(i * 91 | 3);
    return platform::encodePng(pixels);
}

class PictureCaches : public GfxTest {
protected:
    PictureCaches() { small.createPlaceholder(); }

    SentRequests& sent = SentRequests::of(client);
    SmallImageSource& small = *client.smallImages;
    StoredImageCache& named = *client.storedImages;
};

}  // namespace

TEST_F(PictureCaches, AMissingSmallPictureIsAskedForNowAndThen) {
    EXPECT_FALSE(small.getSmallImage(3));
    EXPECT_EQ(sent.count(Cmd::smallImage), 0) << "nothing is known about ids yet";

    // Ten check bytes make the ids 0 to 9 known, so -1 and 10 lie just outside and must not cost a
    // request.
    small.setCheckBytes(Bytes(10, 0));
    for (const int id : {-1, 10}) EXPECT_FALSE(small.getSmallImage(id));
    EXPECT_EQ(sent.count(Cmd::smallImage), 0);
    // Drawing asks for a missing picture too, but a hundred draws at the same clock time may send
    // one request only. After 5000 ms the next look-up asks again.
    for (int i = 0; i < 100; ++i) small.drawSmallImage(g, 3, 0, 0, 0, 0);
    EXPECT_EQ(sent.count(Cmd::smallImage), 1);
    EXPECT_EQ(sent.lastPayload().readInt(), 3);
    host.clock->advanceMs(5000);
    small.getSmallImage(3);
    EXPECT_EQ(sent.count(Cmd::smallImage), 2);

    // An empty answer means there is no such picture, and the wait grows to 30,000 ms: at 29,999
    // nothing is sent, one millisecond later the third request goes out.
    small.onSmallImage(3, {});
    host.clock->advanceMs(29'999);
    small.getSmallImage(3);
    EXPECT_EQ(sent.count(Cmd::smallImage), 2) << "the server has none: wait longer";
    host.clock->advanceMs(1);
    small.getSmallImage(3);
    EXPECT_EQ(sent.count(Cmd::smallImage), 3);

    small.onSmallImage(3, png(12, 8));
    EXPECT_EQ(small.getSmallImage(3)->getWidth(), 12);
    EXPECT_TRUE(client.records->loadRecord("1Small3"));

    client.display->lowGraphics = true;
    client.stepClock->stepCounter = 1000;
    host.clock->advanceMs(119'999);
    small.evictSmallImages();
    // The slot is read directly, because getSmallImage could bring the picture back from its
    // record. Last used by the look-up above, it stays at 119,999 ms and goes at 120,000.
    EXPECT_TRUE(small.smallCache[3]);
    host.clock->advanceMs(1);
    small.evictSmallImages();
    EXPECT_FALSE(small.smallCache[3]);
}

TEST_F(PictureCaches, AStoredSmallPictureCountsOnlyWithItsCheckByte) {
    const Bytes bytes = png(12, 8);
    client.records->saveRecord("1Small1", bytes);
    const auto right = static_cast<std::uint8_t>(bytes.size() % 127);
    const auto isUsed = [&](std::uint8_t checkByte) {
        // The 1 for id 0 keeps the table from being all zero, which would turn checking off. Each
        // new table must also replace the verdict of the one before, since the same id is looked
        // up every time.
        small.setCheckBytes({1, checkByte});
        return small.getSmallImage(1) != nullptr;
    };
    EXPECT_TRUE(isUsed(right));
    EXPECT_FALSE(isUsed(right + 1));
    EXPECT_TRUE(isUsed(0xFF)) << "unchecked";
    small.setCheckBytes({0, 0});
    EXPECT_TRUE(small.getSmallImage(1)) << "all zero: none is checked";
}

TEST_F(PictureCaches, TheAtlasComesFirst) {
    // Row 0 is the good one; the others have no width, a height or an x of 256, or name an atlas
    // that gets no picture in this test.
    const struct {
        std::array<int, 5> row;  ///< atlas, x, y, width, height
        bool isUsable;
    } cases[] = {{{0, 10, 20, 5, 6}, true},  {{0, 10, 20, 0, 6}, false}, {{0, 10, 20, 5, 256}, false},
                 {{0, 256, 0, 5, 6}, false}, {{5, 0, 0, 5, 6}, false},   {{1, 0, 0, 5, 6}, false}};
    DataWriter out;
    out.writeShort(static_cast<int>(std::size(cases)) + 2);  // the last two rows are missing
    for (const auto& c : cases) {
        out.writeByte(c.row[0]);
        for (std::size_t i = 1; i < 5; ++i) out.writeShort(c.row[i]);
    }
    client.records->saveRecord("VT_image", out.toByteArray());
    small.resetInstance();
    EXPECT_FALSE(small.atlasEntry(0)) << "its picture is not loaded yet";

    platform::Pixels atlas(64, 64);
    // Column 10 is the x of entry 0, and its red value is the row number, so the red of a painted
    // pixel tells which atlas row it came from.
    for (int y = 0; y < 64; ++y) atlas.at(10, y)[0] = static_cast<std::uint8_t>(y), atlas.at(10, y)[3] = 255;
    small.atlasImages[0] = Image::fromPixels(client, atlas);
    for (int id = 0; id < static_cast<int>(std::size(cases)); ++id)
        EXPECT_EQ(small.atlasEntry(id) != nullptr, cases[id].isUsable) << id;
    // Ids 6 and 7 are within the written count of 8 but have no row, and 8 is past the count.
    for (const int id : {-1, 6, 7, 8}) EXPECT_FALSE(small.atlasEntry(id));

    small.drawSmallImage(g, 0, 0, 0, 0, 0);
    EXPECT_EQ(painted().at(0, 0)[0], 20);
    // Frame 2 starts at 20 + 2 * 5 = 30; stepping by the height passed, 3, would give 26, and by
    // the row's height, 6, would give 32.
    small.drawSmallImageFrame(g, 0, 2, 0, 0, 5, 3, 0, 0);
    EXPECT_EQ(painted().at(0, 0)[0], 20 + 2 * 5) << "frames are as high as they are wide";
}

TEST_F(PictureCaches, NamedPicturesComeFromTheirRecordOrTheServer) {
    // The first look-up asks the server, the next 199 stay quiet, and the 201st asks again.
    for (int lookUp = 1; lookUp <= 201; ++lookUp) {
        EXPECT_FALSE(named.getStoredImage("banner_1")->cachedImage);
        ASSERT_EQ(sent.count(Cmd::namedImage), lookUp <= 200 ? 1 : 2);
    }
    const struct {
        std::string name;
        int frames, width;
        bool isUsable;
    } cases[] = {{"Skills_1_0_3", 2, 3, true},
                 {"Skills_1_0_4", 0, 3, false},
                 {"card_aura_11_0", 1, 4, false},
                 {"card_aura_11_1", 1, 5, true},
                 {"../../outside", 1, 9, false}};
    for (const auto& c : cases) {
        named.saveStoredImage(c.name, c.frames, png(c.width, 4));
        const StoredImageCache::Entry entry = named.getStoredImage(c.name);
        EXPECT_EQ(entry->cachedImage != nullptr, c.isUsable) << c.name;
        // A refused picture still leaves an entry, with no image and a frame count of 1, whatever
        // count was saved with it.
        EXPECT_EQ(entry->frameCount, c.isUsable ? c.frames : 1);
    }

    client.stepClock->frameTime = 600'000;
    named.dropUnused(named.storedImages, 10);
    // These are banner_1 and the five cases. The 10 is in minutes: at 600,000 ms all entries stay,
    // and only past that do they go.
    EXPECT_EQ(named.storedImages.count(), 6);
    client.stepClock->frameTime = 601'000;
    named.dropUnused(named.storedImages, 10);
    EXPECT_EQ(named.storedImages.count(), 0);
}

TEST_F(PictureCaches, TheImageListIsKeptAndAnswered) {
    ImageSourceLists& lists = *client.imageSources;
    lists.serverImageList = {{"a", 1}, {"b", -2}, {"c", 3}};
    lists.loadImageSourceList();
    EXPECT_TRUE(lists.storedImageList.empty());
    lists.saveImageSourceList();
    lists.loadImageSourceList();
    ASSERT_EQ(lists.storedImageList.size(), 3u);
    EXPECT_EQ(lists.storedImageList[1].version, -2);
    EXPECT_EQ(sent.count(Cmd::imageSource), 2);
    EXPECT_EQ(sent.lastPayload().readShort(), 0);

    // Without its last byte the third entry can't be read whole, while the two before it are
    // complete.
    Bytes cut = client.records->loadRecord("ImageSource").value();
    cut.pop_back();
    client.records->saveRecord("ImageSource", cut);
    lists.loadImageSourceList();
    EXPECT_EQ(lists.storedImageList.size(), 2u) << "what was read before the end stays";
}
