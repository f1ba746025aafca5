/*
 * Checks the way of a picture from file or bytes to a place on a texture page: scaling to the
 * zoom, unpacking in the background, cutting and blending, and the use of pages. Most tests use a
 * slope whose colours tell the position of each pixel, so a wrong offset shows up as a wrong
 * number. Unpacking may go on after the image is returned; handOver() brings in what is finished.
 * Texture work belongs to the main thread, and other threads ask for it through imageRequests.
 */
#include "gfx/image.h"

#include <thread>

#include "gfx/image_region.h"
#include "gfx/image_requests.h"
#include "gfx/picture_unpacker.h"
#include "gfx/small_image_source.h"
#include "gfx/texture_pages.h"
#include "platform/folder.h"
#include "tests/gfx/gfx_fixture.h"

namespace {

class ImageTest : public GfxTest {
protected:
    /// Opaque; red grows to the right, green downward.
    static platform::Pixels slope(int w, int h) {
        platform::Pixels pixels(w, h);
        for (int y = 0; y < h; ++y) {
            for (int x = 0; x < w; ++x) {
                std::uint8_t* at = pixels.at(x, y);
                // Colours start again at 0 after 255, so a pixel of a larger picture no longer has
                // a colour of its own.
                at[0] = static_cast<std::uint8_t>(x), at[1] = static_cast<std::uint8_t>(y), at[3] = 255;
            }
        }
        return pixels;
    }

    void addResource(const std::string& name, const platform::Pixels& pixels) {
        const platform::Folder folder(resources.path, platform::Links::followed);
        // The name needs a folder part, since all before its last slash is made as a folder.
        folder.makeFolder(name.substr(0, name.rfind('/')));
        folder.write(name, platform::encodePng(pixels));
    }
};

}  // namespace

TEST_F(ImageTest, ResourcesAreFittedToTheZoom) {
    addResource("res/x4/button.png", slope(30, 30));
    addResource("res/x4/tx1/title.png", slope(30, 30));
    // A picture of 30 has 30 / 4 = 7 whole units, and so 14 pixels at zoom 2, not 15. At zoom 4 it
    // is taken as it is, and the one under tx1 is not scaled at all.
    const struct {
        int zoom;
        const char* path;
        int size;
    } cases[] = {{1, "res/x4/button", 7},
                 {2, "res/x4/button", 14},
                 {4, "res/x4/button", 30},
                 {1, "res/x4/tx1/title", 30}};
    for (const auto& c : cases) {
        g.zoom = c.zoom;
        const ImagePtr image = Image::createScaledImage(client, c.path);
        EXPECT_EQ(image->pixelWidth, c.size) << c.path << " at zoom " << c.zoom;
        EXPECT_EQ(image->pixelHeight, c.size);
    }
    EXPECT_THROW(Image::createScaledImage(client, "res/x4/missing"), std::runtime_error);

    // A pixel of the small picture is the mean of those that it covers; clear ones lend no colour.
    platform::Pixels pixels(8, 4);
    // The right half gets the same red but no alpha, to show whether a hidden colour leaks into
    // the mean.
    for (int x = 0; x < 8; ++x) pixels.at(x, 0)[0] = 200, pixels.at(x, 0)[3] = x < 4 ? 255 : 0;
    addResource("res/x4/mean.png", pixels);
    g.zoom = 1;
    const ImagePtr small = Image::createScaledImage(client, "res/x4/mean");
    // The pixels can be read only once the picture has been unpacked and handed over.
    client.unpacker->handOver();
    const platform::Pixels mean = small->getPixels();
    // The first pixel covers 16, of which 4 are opaque: alpha is 255 * 4 / 16, rounded to 64,
    // while red stays 200. The second covers clear ones alone and is zero throughout.
    EXPECT_EQ(platform::Bytes(mean.rgba), (platform::Bytes{200, 0, 0, 64, 0, 0, 0, 0}));
}

TEST_F(ImageTest, SmallPicturesAreThereAtOnceUntilTheStepHasNoTimeLeft) {
    constexpr int mostInAStep = 1000;
    addResource("res/x4/button.png", slope(30, 30));
    client.unpacker->isAwaited = false;
    client.unpacker->handOver();
    // An image without a place has been promised but not unpacked yet.
    const auto isThere = [&] { return Image::createScaledImage(client, "res/x4/button")->place != nullptr; };
    EXPECT_TRUE(isThere());
    int count = 1;
    while (count < mostInAStep && isThere()) ++count;
    // Reaching the bound would mean that the step never ran out of time, so the loop has to end
    // before it.
    EXPECT_LT(count, mostInAStep);
    // Handing over begins a new step with fresh time, so the next picture is there at once again.
    client.unpacker->handOver();
    EXPECT_TRUE(isThere());
}

TEST_F(ImageTest, NobodyWaitsForADamagedPicture) {
    constexpr int id = 7;
    const std::string name = "res/x4/SmallImage/Small7.png";
    addResource(name, slope(100, 100));
    const platform::Folder folder(resources.path, platform::Links::followed);
    Bytes half = *folder.read(name);
    // Half a PNG still begins like a good one, so the damage shows only while it is unpacked.
    half.resize(half.size() / 2);
    folder.write(name, half);
    // One entry for each number from 0 to 7, so that the list reaches this picture.
    client.smallImages->setCheckBytes(Bytes(id + 1));
    // Asking is what starts the unpacking; the answer changes after the hand-over, even though the
    // picture is damaged.
    EXPECT_FALSE(client.smallImages->isUnpacked(id));
    client.unpacker->handOver();
    EXPECT_TRUE(client.smallImages->isUnpacked(id)) << "else whoever wears it would never be seen";
}

TEST_F(ImageTest, BytesBecomePicturesOrNone) {
    const Bytes png = platform::encodePng(slope(33, 5));
    g.zoom = 2;
    // 33 pixels at zoom 2 are 16 whole units.
    EXPECT_EQ(Image::decodeImage(client, png)->getWidth(), 16);
    Bytes record = png;
    // One stray byte in front, so the picture starts at 1 and is one byte shorter than the record.
    record.insert(record.begin(), 7);
    const int length = static_cast<int>(record.size());
    EXPECT_TRUE(Image::createImageFromBytes(client, record, 1, length - 1));
    // From 1, the full length would reach one byte past the end. From 0, in the next check, the
    // stray byte spoils the start of the PNG.
    EXPECT_FALSE(Image::createImageFromBytes(client, record, 1, length));
    EXPECT_FALSE(Image::createImageFromBytes(client, record, 0, length));
    EXPECT_FALSE(Image::decodeImage(client, {}));
}

TEST_F(ImageTest, PartsAndSinglePixels) {
    const ImagePtr image = Image::fromPixels(client, slope(20, 10));
    const auto redOf = [](const ImagePtr& part) { return part->getPixels().at(0, 0)[0]; };
    EXPECT_EQ(redOf(Image::createSubImage(client, image, 5, 2, 3, 4, 0)), 5);
    // Mirrored, the part begins with its last column: 5 + 3 - 1 = 7.
    EXPECT_EQ(redOf(Image::createSubImage(client, image, 5, 2, 3, 4, 2)), 7);
    EXPECT_EQ(image->getRGB(10, 0, 1, 1), std::vector{0x0A0000});
    // Rows go upward from the given one: row 9 comes first, then row 8.
    EXPECT_EQ(image->getRGB(3, 9, 2, 2), (std::vector{0x030900, 0x040900, 0x030800, 0x040800}));

    const platform::Pixels blended =
        g.blend(Image::createRGBImage(client, {0x000000}, 1, 1), 0.5F, 0x800000)->getPixels();
    // Halfway from black to 0x80, which is 128, lies 64.
    EXPECT_NEAR(blended.at(0, 0)[0], 64, 1);
    EXPECT_EQ(g.blend(Image::createBlankImage(client, 1, 1), 0.5F, 0x800000)->getPixels().at(0, 0)[0], 0)
        << "a clear pixel keeps its colour";
}

TEST_F(ImageTest, AStripPaintsItsLastFrameForAnyThatItLacks) {
    ImageRegion strip(Image::fromPixels(client, slope(4, 12)), 4, 4);
    EXPECT_EQ(strip.frameCount, 3);
    // A frame taller than the picture still counts as one, so there is always a last frame to
    // paint.
    EXPECT_EQ(ImageRegion(strip.regionImage, 4, 50).frameCount, 1);
    // Green tells the row, so the top of frame n reads 4n; 3 and -1 both fall back to frame 2,
    // which reads 8.
    for (const auto& [frame, top] : {std::pair{0, 0}, {1, 4}, {3, 8}, {-1, 8}}) {
        strip.paintFrame(frame, 0, 0, 0, 0, g);
        EXPECT_EQ(painted().at(0, 0)[1], top) << frame;
    }
}

TEST_F(ImageTest, PagesUseThePlacesOfDroppedPicturesAgain) {
    std::vector<ImagePtr> images;
    for (int round = 0; round < 20; ++round) {
        for (int i = 0; i < 40; ++i) {
            // Widths run from 20 to 199 and shift from round to round, so new pictures seldom fit
            // exactly into the gaps left by dropped ones.
            const int size = 20 + (i * 7 + round * 13) % 180;
            images.push_back(Image::fromPixels(client, slope(size, 200 - size / 2)));
        }
        // Whatever stays keeps its pixels.
        std::erase_if(images, [n = 0](const ImagePtr&) mutable { return ++n % 10 != 0; });
        ASSERT_EQ(images.back()->getPixels().rgba,
                  slope(images.back()->pixelWidth, images.back()->pixelHeight).rgba);
    }
    // 800 pictures have passed through by now; that one page is enough shows that freed places are
    // used again.
    EXPECT_EQ(client.texturePages->pages.size(), 1u);
}

TEST_F(ImageTest, PicturesTakeNoMorePagesThanTheyMay) {
    // One page to share, and pixels for exactly one picture of 600 by 600 outside the pages.
    constexpr PictureRoom room = {.pages = 1, .pixelsAlone = 600 * 600};
    std::vector<TexturePlacePtr> places;
    const auto fill = [&](const platform::Pixels& picture) {
        // The places are kept, so the room stays taken until places is cleared.
        for (int i = 0; i < 20; ++i) places.push_back(client.texturePages->add(picture, room));
    };
    const platform::Pixels small = slope(500, 500), alone = slope(600, 600);
    EXPECT_THROW(fill(alone), std::runtime_error);
    EXPECT_THROW(fill(small), std::runtime_error);
    EXPECT_EQ(client.texturePages->pages.size(), room.pages);
    // Images made without this limit still find room, on a page that the limited ones may not use.
    for (const platform::Pixels* own : {&small, &alone}) EXPECT_TRUE(Image::fromPixels(client, *own));
    EXPECT_THROW(fill(small), std::runtime_error) << "the game's own page is not for them";
    places.clear();
    for (const platform::Pixels* next : {&small, &alone})
        EXPECT_TRUE(client.texturePages->add(*next, room)) << "there is room again";
}

TEST_F(ImageTest, AnotherThreadGetsItsPictureFromTheMainThread) {
    ImagePtr image;
    std::atomic<bool> done = false;
    std::thread worker([&] {
        image = client.imageRequests->request({.kind = ImageRequests::Kind::blank, .w = 3, .h = 2});
        done = true;
    });
    while (!done) client.imageRequests->serviceImageRequests();
    worker.join();
    ASSERT_TRUE(image);
    EXPECT_EQ(image->pixelWidth, 3);
}
