/*
 * Paints with the client's surface on the small picture of GfxTest, reads the pixels back and
 * compares them, mostly as rows of colour letters. The tests cover transforms, clips, anchors,
 * origin and zoom, and then how painting is batched: few calls, no allocations, and pixels that
 * outlive their image. The surface keeps its zoom, translation, clip and colour between calls, so
 * each test sets what it relies on and clears between paintings.
 */
#include "gfx/draw_surface.h"

#include <cstring>
#include <functional>
#include <limits>

#include "base/mod_config.h"
#include "gfx/draw_anchors.h"
#include "gfx/game_font.h"
#include "tests/gfx/gfx_fixture.h"
#include "tests/support/count_allocations.h"

namespace {

constexpr int red = 0xFF0000, green = 0x00FF00, blue = 0x0000FF, white = 0xFFFFFF;

/// One letter a pixel, rows apart by a blank.
std::string lettersOf(const platform::Pixels& pixels, platform::PixelRect part) {
    std::string text;
    for (int y = part.y; y < part.y + part.height; ++y) {
        if (y > part.y) text += ' ';
        for (int x = part.x; x < part.x + part.width; ++x) {
            const std::uint8_t* at = pixels.at(x, y);
            constexpr std::string_view names = ".RGYBMCW";  // by which channels are bright
            // Red counts 1, green 2 and blue 4, so white is 7 and gives W, and black is 0 and
            // gives a dot. Alpha is not looked at.
            text += names[(at[0] > 127) | (at[1] > 127) << 1 | (at[2] > 127) << 2];
        }
    }
    return text;
}

class DrawSurfaceTest : public GfxTest {
protected:
    std::string shown(platform::PixelRect part) { return lettersOf(painted(), part); }

    void clear() {
        // A clip left over from the last painting would cut the next one. Translation, zoom and
        // colour are not reset here.
        g.clipOn = false;
        host.machine.renderer->clear();
    }

    /// Upper row red, green, blue, lower row white, white, clear.
    ImagePtr smallPicture() {
        // createRGBImage() takes the bottom row first, so the whites at the front of the list end
        // up below.
        ImagePtr image = Image::createRGBImage(client, {white, white, 0, red, green, blue}, 3, 2);
        platform::Pixels pixels = image->getPixels();
        // The list has no alpha, so the sixth pixel is made clear afterwards through its pixels,
        // which count rows from the top.
        pixels.at(2, 1)[3] = 0;
        return Image::fromPixels(client, pixels);
    }
};

}  // namespace

TEST_F(DrawSurfaceTest, TransformsTurnAndMirrorAboutTheAnchoredRectangle) {
    const ImagePtr image = smallPicture();
    // In order: as it is, upside down, mirrored, half a turn, then four that swap the sides, so
    // that 3 by 2 becomes 2 by 3. The upper left corner stays at (1, 1) in each, and the blank
    // border shows that nothing strays.
    const char* const shownByTransform[] = {
        "..... .RGB. .WW.. .....", "..... .WW.. .RGB. .....", "..... .BGR. ..WW. .....",
        "..... ..WW. .BGR. .....", ".RW.. .GW.. .B... .....", ".WR.. .WG.. ..B.. .....",
        ".B... .GW.. .RW.. .....", "..B.. .WG.. .WR.. .....",
    };
    for (int transform = 0; transform < 8; ++transform) {
        clear();
        g.drawRegion(image, 0, 0, 3, 2, transform, 1, 1, 0);
        EXPECT_EQ(shown({0, 0, 5, 4}), shownByTransform[transform]) << "transform " << transform;
    }
    clear();
    g.drawRegion(image, 0, 0, 3, 2, 9, 1, 1, 0);
    EXPECT_EQ(shown({0, 0, 5, 4}), shownByTransform[0]) << "an unknown transform";

    clear();
    // Columns -1 to 3 are asked of a picture that has 0 to 2, so red and blue each come twice.
    g.drawRegion(image, -1, 0, 5, 2, 0, 0, 0, 0);
    EXPECT_EQ(shown({0, 0, 6, 2}), "RRGBB. WWW...") << "beyond its edges the outermost pixels go on";
}

TEST_F(DrawSurfaceTest, AClipCutsWhateverIsPaintedWithoutMovingIt) {
    platform::Pixels pixels(20, 12);
    // Neighbouring pixels differ, so a clip that shifts or stretches the picture by one pixel is
    // noticed. Alpha stays 255 throughout.
    for (std::size_t i = 0; i < pixels.rgba.size(); ++i) pixels.rgba[i] = i % 4 == 3 ? 255 : i * 37 % 251;
    const ImagePtr image = Image::fromPixels(client, pixels);
    std::vector<std::pair<std::string, std::function<void()>>> paintings = {
        {"fill", [&] { g.fillRect(11, 12, 30, 20); }},
        {"rounded box", [&] { g.fillRoundedBox(11, 12, 30, 20, 0, 6); }},
        {"line", [&] { g.drawLine(2, 3, 50, 40); }},
        {"thick line", [&] { g.drawThickLine(50, 3, 2, 30, 3); }},
        {"text", [&] { client.fonts->font(26).drawString(g, "Đổi khu vực", 30, 18, alignCentre); }},
        {"beyond the picture", [&] { g.drawRegion(image, -5, -5, 30, 30, 2, 10, 10, 0); }},
    };
    for (int transform = 0; transform < 8; ++transform) {
        // The transform is captured by value, since the painting runs only after this loop is
        // over.
        paintings.emplace_back("transform " + std::to_string(transform),
                               [&, transform] { g.drawRegion(image, 0, 0, 20, 12, transform, 12, 14, 0); });
    }
    for (const int zoom : {1, 2}) {
        // The fonts have to be made anew for the zoom before the text is painted.
        setZoom(zoom);
        g.setColor(white);
        for (const auto& [what, paint] : paintings) {
            clear();
            paint();
            const platform::Pixels whole = painted();
            clear();
            // The clip is set under a moved origin that is moved back before painting. It must
            // stay where it was set: from 10 + 5 = 15 to 28 across and from 10 + 7 = 17 to 26
            // down, in units.
            g.translate(5, 7);
            g.setClip(10, 10, 13, 9);
            g.translate(-5, -7);
            paint();
            const platform::Pixels cut = painted();
            int wrong = 0, visible = 0;
            for (int y = 0; y < height; ++y) {
                for (int x = 0; x < width; ++x) {
                    // The same clip in pixels; at zoom 2 it covers 30 to 55 across and 34 to 51
                    // down.
                    const bool inside = x >= 15 * zoom && x < 28 * zoom && y >= 17 * zoom && y < 26 * zoom;
                    constexpr std::uint8_t black[] = {0, 0, 0, 255};
                    wrong += std::memcmp(cut.at(x, y), inside ? whole.at(x, y) : black, 4) != 0;
                    visible += inside && std::memcmp(whole.at(x, y), black, 4) != 0;
                }
            }
            EXPECT_EQ(wrong, 0) << what << " at zoom " << zoom;
            // A painting that misses the clip would pass the comparison without proving anything.
            EXPECT_GT(visible, 0) << what;
        }
    }
}

TEST_F(DrawSurfaceTest, AnchorsShiftByWholePixels) {
    // Halves are rounded down before they are subtracted: 5 by 7 centred at 30 starts at 30 - 2 =
    // 28 and 30 - 3 = 27. HCENTER and RIGHT together add their shifts: 30 - 3 - 6 = 21.
    const struct {
        int anchor, width, height, x, y;  ///< of a region at (30, 30)
    } cases[] = {
        {0, 5, 7, 30, 30},
        {DrawAnchors::CENTER, 5, 7, 28, 27},
        {DrawAnchors::BOTTOM_RIGHT, 16, 16, 14, 14},
        {DrawAnchors::TOP_HCENTER, 6, 6, 27, 30},
        {DrawAnchors::HCENTER | DrawAnchors::RIGHT, 6, 6, 21, 30},
    };
    const ImagePtr image = Image::createRGBImage(client, std::vector<int>(256, white), 16, 16);
    for (const auto& c : cases) {
        clear();
        g.drawRegion(image, 0, 0, c.width, c.height, 0, 30, 30, c.anchor);
        // A square of four pixels around each of two opposite corners settles both place and size:
        // just its inner pixel may be white.
        EXPECT_EQ(shown({c.x - 1, c.y - 1, 2, 2}), ".. .W") << c.anchor;
        EXPECT_EQ(shown({c.x + c.width - 1, c.y + c.height - 1, 2, 2}), "W. ..") << c.anchor;
    }
}

TEST_F(DrawSurfaceTest, OriginZoomAndShapes) {
    g.zoom = 2;
    g.translate(-3, 0);
    EXPECT_EQ(g.getTranslateX(), -3);
    g.yOffset = 94;
    EXPECT_EQ(g.getTranslateY(), 94);
    // translateY is kept in pixels and without yOffset, so undoing the 94 units that
    // getTranslateY() reports moves it to -188 at zoom 2.
    g.translate(-g.getTranslateX(), -g.getTranslateY());
    EXPECT_EQ(g.translateY, -94 * 2) << "the picture is lifted above the keyboard";
    // Takes the lift back, so that the shapes below start at the top of the picture again.
    g.translate(0, 94);

    g.setColor(white);
    // A negative width and a line without length must both paint nothing.
    g.fillRect(0, 0, -1, 5);
    g.drawLine(5, 7, 5, 7);
    EXPECT_EQ(shown({0, 0, 20, 20}).find('W'), std::string::npos);
    g.drawLine(0, 0, 2, 0);
    // The end point is not painted: two units long and one thick make 4 by 2 pixels at zoom 2.
    EXPECT_EQ(shown({0, 0, 5, 3}), "WWWW. WWWW. .....");

    clear();
    g.zoom = 1;
    g.drawRect(1, 1, 3, 2);
    // The far edges lie at x + width and y + height, so a 3 by 2 outline covers 4 by 3 pixels.
    EXPECT_EQ(shown({0, 0, 6, 5}), "...... .WWWW. .W..W. .WWWW. ......");

    const ImagePtr image = smallPicture();
    clear();
    g.drawImageScaled(image, 6, 0, 6, 2, true);
    EXPECT_EQ(shown({0, 0, 7, 2}), "BBGGRR. ..WWWW.") << "mirrored, left of x";

    clear();
    client.app.modConfig->notchShiftActive = 1;
    g.notchShift = 2;
    g.drawLine(0, 0, 5, 0);
    g.fillRect(0, 1, 1, 1);
    // With the shift on, the fill moves right by 2, while the line leaves nothing in these pixels.
    EXPECT_EQ(shown({0, 0, 5, 2}), "..... ..W..");
}

TEST_F(DrawSurfaceTest, SmallPicturesTextAndFillsArePaintedInOneCall) {
    setZoom(1);
    std::vector<ImagePtr> images;
    // Sixty separate images, which share one call only if they lie together with the letters on
    // one texture.
    for (int i = 0; i < 60; ++i)
        images.push_back(Image::createRGBImage(client, std::vector<int>(64, red), 8, 8));
    platform::RecordingQuadSink recorded;
    platform::QuadBatch batch(recorded);
    // The surface paints into a recording batch, so the quads can be counted instead of seen.
    g.batch = &batch;
    for (int i = 0; i < 60; ++i) {
        g.setClip(i, 0, 20, 20);
        g.drawImage(images[static_cast<std::size_t>(i)], i, 3, 0);
        client.fonts->font(3).drawString(g, "Ếch", i, 0, alignLeft);
        g.fillRect(i, 5, 3, 1);
    }
    // Quads wait in the batch until it is flushed; before that the recording is not complete.
    batch.flush();
    ASSERT_EQ(recorded.runs.size(), 1u);
    // One quad for the picture, two for each of three letters and one for the fill make 8. The
    // clip changes in each round and still must not split the run.
    EXPECT_EQ(recorded.runs[0].quads.size(), 60u * 8) << "a picture, three letters with their rims, a fill";
}

TEST_F(DrawSurfaceTest, WhatWasPaintedStaysWhenItsPictureIsGone) {
    for (const int side : {8, 600}) {  // in a page, and on its own
        const std::size_t pixels = static_cast<std::size_t>(side) * static_cast<std::size_t>(side);
        // The image dies at the end of this statement, before anything is read back. The green one
        // made next could take over its place, yet the red already painted has to stay.
        g.drawImage(Image::createRGBImage(client, std::vector<int>(pixels, red), side, side), 0, 0, 0);
        const ImagePtr next = Image::createRGBImage(client, std::vector<int>(pixels, green), side, side);
        g.drawImage(next, 2, 0, 0);
        EXPECT_EQ(shown({0, 0, 4, 1}), "RRGG") << side;
    }
}

TEST_F(DrawSurfaceTest, ARepeatedFrameAllocatesNothing) {
    setZoom(2);
    const ImagePtr small = smallPicture(), large = Image::createBlankImage(client, 1000, 50);
    // Longer than the 15 bytes that a common std::string holds without the heap, so a hidden copy
    // would be counted.
    const std::string text = "Một dòng chữ dài hơn mười lăm ký tự";
    const auto paintFrame = [&] {
        // Fifty rounds go through all 8 transforms, all 33 fonts and the 3 alignments.
        for (int i = 0; i < 50; ++i) {
            g.setClip(i, 0, 40, 40);
            g.drawRegion(small, 0, 0, 3, 2, i % 8, i, 3, 3);
            g.drawImage(large, i, 3, 0);
            client.fonts->font(i % 33).drawString(g, text, i, 0, i % 3);
            g.drawLine(0, i, 30, 10);
        }
        host.machine.renderer->present();
    };
    // The first frames may still fill caches and let buffers grow; what is counted is the steady
    // state after them.
    paintFrame();
    paintFrame();
    EXPECT_EQ(countAllocations(paintFrame), 0);
}

TEST(Color, KeepsTheGamesArithmetic) {
    // Each channel loses one on the way to floats and back: 255 becomes 254.
    EXPECT_EQ(colorToRgb(colorFromRgb(white)), 0xFEFEFE);
    // An infinite channel has to become 0 instead of spilling into the others.
    EXPECT_EQ(colorToRgb({std::numeric_limits<float>::infinity(), 0, 1, 1}), blue);
    // Exactly, 0.4 of 255 would be 102; the expected value is one less.
    EXPECT_EQ(blendChannel(0.4F, 0, 0xFF), 101);
    EXPECT_FALSE(isVisibleColor({}));
    EXPECT_FALSE(isVisibleColor(clearWhite));
    EXPECT_TRUE(isVisibleColor({0, 0, 0, 1}));
}
