/*
 * Checks how far background pictures shift with the camera and how their tinted versions are made,
 * stored and thrown away. A picture has a plain and a blended key in the memory cache and a record
 * for each form behind it. The tests fill or empty one of these stores by hand and see from the
 * result which one was used. Results are read only after the unpacker has handed over its work.
 */
#include "world/map/bg_image_layer.h"

#include <gtest/gtest.h>

#include "base/record_store.h"
#include "gfx/image.h"
#include "gfx/picture_unpacker.h"
#include "platform/pixels.h"
#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "world/scene.h"

namespace {

class BgLayerTest : public testing::Test {
protected:
    std::shared_ptr<BgImageLayer> place(int pictureId, int layer) {
        auto placed = std::make_shared<BgImageLayer>(client);
        placed->pictureId = pictureId;
        placed->layer = layer;
        placed->tileSetId = 12;  // darkens layer 1 by 0.3 and layer 3 by 0.15
        return placed;
    }
    // The fill covers all four bytes of a pixel, so the grey is half transparent too; the tests
    // read only the red byte.
    static ImagePtr grey(ClientInstance& client) {
        platform::Pixels pixels(20, 20);
        std::ranges::fill(pixels.rgba, std::uint8_t{128});
        return Image::fromPixels(client, pixels);
    }

    HeadlessApp host;
    ClientInstance& client = host.start();
    BgImageCache& cache = *client.bgImages;
};

TEST_F(BgLayerTest, FarPicturesMoveLessThanTheCamera) {
    const struct {
        int pictureId, layer, cameraX, cameraY, x, y;
    } cases[] = {
        {5, 4, 300, 0, -50, 0},    {68, 3, 300, 0, 100, 0},  {68, 2, 300, 0, 0, 0},
        {79, 2, 320, 96, 30, -12}, {79, 4, 320, 96, -60, 0}, {5, 1, 320, 96, 0, 0},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.pictureId << " on layer " << one.layer);
        const auto layer = place(one.pictureId, one.layer);
        // With a picture under both keys, painting finds one whether the layer is tinted or not.
        // For picture 5 on layer 4 the camera at 300 gives 300 / -6 = -50.
        cache.pictureCache[layer->plainKey()] = cache.pictureCache[layer->blendKey()] = grey(client);
        client.scene->camera.x = one.cameraX;
        client.scene->camera.y = one.cameraY;
        layer->paintBgLayer(*client.surface);
        EXPECT_EQ(layer->parallaxX, one.x);
        EXPECT_EQ(layer->parallaxY, one.y);
    }
}

TEST_F(BgLayerTest, APictureThatArrivesIsTintedForItsLayersAndKept) {
    SentRequests& sent = SentRequests::of(client);
    const auto near = place(950, 1), far = place(950, 3), plain = place(950, 2);
    // Three layers share picture 950, and the server is to be asked for it once.
    for (const auto& layer : {near, far, plain}) cache.providePicture(layer);
    client.unpacker->handOver();
    EXPECT_EQ(sent.count(Cmd::bgItemImage), 1);
    EXPECT_EQ(cache.find(near->blendKey()), nullptr);

    cache.pictureCache[near->plainKey()] = grey(client);
    // One plain picture yields both tints: 128 * 0.7 = 89.6 for layer 1 and 128 * 0.85 = 108.8 for
    // layer 3. Layer 2 isn't darkened and gets no blended entry.
    cache.blender.storeBlendedPicture(950);
    client.unpacker->handOver();
    const auto brightness = [&](const std::string& key) {
        return int{cache.find(key)->getPixels().at(3, 3)[0]};
    };
    EXPECT_NEAR(brightness(near->blendKey()), 128 * 0.7, 2);
    EXPECT_NEAR(brightness(far->blendKey()), 128 * 0.85, 2);
    EXPECT_EQ(cache.find(plain->blendKey()), nullptr);

    cache.pictureCache.erase(near->blendKey());
    // Tile set 8 leaves the grey at 128, as the next storing shows, so a result of 0.7 can only
    // come from the record made before.
    near->tileSetId = 8;
    near->loadBlendedPicture();
    client.unpacker->handOver();
    EXPECT_NEAR(brightness(near->blendKey()), 128 * 0.7, 2) << "the stored one is taken";

    cache.blender.storeBlendedPicture(950);
    client.unpacker->handOver();
    EXPECT_NEAR(brightness(near->blendKey()), 128, 2) << "the server has sent another picture";
    // Two bytes are no picture, so the load has to start again from the plain one, which is still
    // in the cache.
    client.records->saveRecord("x" + std::to_string(client.surface->zoom) + "blend950layer1", Bytes{1, 2});
    cache.pictureCache.erase(near->blendKey());
    near->loadBlendedPicture();
    client.unpacker->handOver();
    EXPECT_TRUE(cache.find(near->blendKey())) << "a damaged record is made anew";

    client.records->saveRecord(cache.recordName(950), Bytes(5));
    // The list is indexed by picture number, so it takes 951 entries to reach 950. The five stored
    // bytes don't match the 6 given here, and the tinted record has to go together with the plain
    // one it was made from.
    cache.pictureCheckBytes.assign(951, 6);
    cache.pictureCache.clear();
    cache.providePicture(near);
    const std::string variant = "x" + std::to_string(client.surface->zoom) + "blend950layer1";
    for (const std::string& record : {cache.recordName(950), variant})
        EXPECT_FALSE(client.records->loadRecord(record)) << "the server has another picture";
}

}  // namespace
