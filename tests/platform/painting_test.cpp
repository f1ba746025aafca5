/*
 * Paints small pictures with a whole Platform, reads the pixels back and compares them as text,
 * one letter for each pixel. lettersOf makes that text, pixelsOf makes pictures from colours, and
 * quadAt places a quad by its four corners. Painting runs its tests once for each display and sets
 * up a new Platform each time, so that no clip, target or picture carries over. The tests for
 * QuadBatch and PNG need no Platform and work in memory alone.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

#include "platform/platform.h"
#include "platform/renderer.h"
#include "temporary_folder.h"

using namespace platform;

namespace {

constexpr Rgba black{0, 0, 0, 255}, white, red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255};
constexpr Box wholeTexture{0, 0, 1, 1};

/// One letter a pixel, rows apart by a blank. Other colours show as "?".
std::string lettersOf(const Pixels& pixels, PixelRect part) {
    const std::pair<Rgba, char> letters[] = {{black, '.'}, {white, 'W'}, {red, 'R'},
                                             {green, 'G'}, {blue, 'B'},  {{0, 0, 0, 0}, '-'}};
    std::string text;
    for (int y = part.y; y < part.y + part.height; ++y) {
        if (y > part.y) text += ' ';
        for (int x = part.x; x < part.x + part.width; ++x) {
            const std::uint8_t* at = pixels.at(x, y);
            char letter = '?';
            for (const auto& [colour, name] : letters) {
                if (colour == Rgba{at[0], at[1], at[2], at[3]}) letter = name;
            }
            text += letter;
        }
    }
    return text;
}

// Fills the picture row by row from the top left. Fewer colours than pixels leave the rest as
// Pixels made them; more would run past the end, so give width * height at most.
Pixels pixelsOf(int width, int height, std::initializer_list<Rgba> colours) {
    Pixels pixels(width, height);
    std::uint8_t* at = pixels.rgba.data();
    for (const Rgba& colour : colours) {
        for (const std::uint8_t channel : {colour.red, colour.green, colour.blue, colour.alpha})
            *at++ = channel;
    }
    return pixels;
}

// The corners go round from the picture's top left to its top right, bottom right and bottom left.
// Only their places change; each keeps its point in the texture, which is how a picture gets
// turned.
Quad quadAt(std::array<std::array<float, 2>, 4> corners, Rgba colour = white) {
    Quad quad = uprightQuad({}, wholeTexture, colour);
    for (std::size_t i = 0; i < 4; ++i) {
        quad.corners[i].x = corners[i][0];
        quad.corners[i].y = corners[i][1];
    }
    return quad;
}

}  // namespace

/// Runs in memory. With TEST_IN_WINDOW set it runs in a real window too: the two renderers must agree.
/// (Graphics drivers keep some memory to the end, so look for leaks without it.)
class Painting : public testing::TestWithParam<Display> {
protected:
    void SetUp() override {
        PlatformOptions options{
            .display = GetParam(), .sound = Sound::off, .dataFolder = folder.path, .width = 64, .height = 48};
        machine = std::make_unique<Platform>(options);
    }

    std::string painted(PixelRect part) { return lettersOf(machine->renderer->readPicture(), part); }

    TemporaryFolder folder;
    std::unique_ptr<Platform> machine;
};

std::vector<Display> displaysToTest() {
    if (std::getenv("TEST_IN_WINDOW")) return {Display::headless, Display::window};
    return {Display::headless};
}

INSTANTIATE_TEST_SUITE_P(Displays, Painting, testing::ValuesIn(displaysToTest()), [](const auto& kind) {
    return kind.param == Display::headless ? "headless" : "window";
});

TEST_P(Painting, PlacesMirrorsTurnsAndTintsPictures) {
    Renderer& renderer = *machine->renderer;
    const TexturePtr picture =
        renderer.createTexture(pixelsOf(3, 2, {red, green, blue, white, white, {0, 0, 0, 0}}));
    const Box oneToOne{2, 2, 5, 4};
    struct Case {
        const char* what;
        Quad quad;
        const char* shown;  ///< the pixels from (1, 1) to (6, 6)
    };
    // The text starts at (1, 1), so a picture laid at (2, 2) begins with the second letter of the
    // second row. Turned right, its top left goes to (4, 2) and its top right to (4, 5), so red,
    // green and blue run down the column at x = 3. Tinting multiplies: green and blue times red
    // leave black, white leaves red. A texture box down to 7 gives the plain picture, as it is cut
    // to the edge before it is spread over the quad.
    const Case cases[] = {
        {"as it is", uprightQuad(oneToOne, wholeTexture), "...... .RGB.. .WW... ...... ...... ......"},
        {"mirrored", uprightQuad(oneToOne, {1, 0, 0, 1}), "...... .BGR.. ..WW.. ...... ...... ......"},
        {"upside down", uprightQuad(oneToOne, {0, 1, 1, 0}), "...... .WW... .RGB.. ...... ...... ......"},
        {"turned right", quadAt({{{4, 2}, {4, 5}, {2, 5}, {2, 2}}}),
         "...... .WR... .WG... ..B... ...... ......"},
        {"turned left", quadAt({{{2, 5}, {2, 2}, {4, 2}, {4, 5}}}),
         "...... .B.... .GW... .RW... ...... ......"},
        {"one column", uprightQuad({2, 2, 3, 4}, {1 / 3.0f, 0, 2 / 3.0f, 1}),
         "...... .G.... .W.... ...... ...... ......"},
        {"enlarged", uprightQuad({1, 1, 7, 5}, wholeTexture), "RRGGBB RRGGBB WWWW.. WWWW.. ...... ......"},
        {"tinted", uprightQuad(oneToOne, wholeTexture, red), "...... .R.... .RR... ...... ...... ......"},
        {"beyond its edge", uprightQuad(oneToOne, {0, 0, 1, 7}), "...... .RGB.. .WW... ...... ...... ......"},
    };
    for (const Case& painting : cases) {
        // Without this, a smaller picture would still show parts of the one before.
        renderer.clear();
        renderer.draw(picture.get(), BlendMode::alpha, {&painting.quad, 1});
        EXPECT_EQ(painted({1, 1, 6, 6}), painting.shown) << painting.what;
    }
}

TEST_P(Painting, FillsLinesClipsAndBlends) {
    Renderer& renderer = *machine->renderer;
    // A flat line that is turned only a little still reaches from end to end.
    const Quad line = quadAt({{{0, 2}, {8, 4}, {7.76f, 4.97f}, {-0.24f, 2.97f}}}, green);
    renderer.draw(nullptr, BlendMode::alpha, {&line, 1});
    const Pixels afterLine = renderer.readPicture();
    for (int x = 0; x < 8; ++x) {
        EXPECT_NE(lettersOf(afterLine, {x, 0, 1, 8}).find('G'), std::string::npos) << "column " << x;
    }

    renderer.clear(red);
    renderer.setClip(PixelRect{1, 1, 2, 2});
    // Green ends and blue starts at x = 2, the middle of the clip, so each gets one column of it.
    const Quad run[] = {uprightQuad({0, 0, 2, 9}, wholeTexture, green),
                        uprightQuad({2, 0, 9, 9}, wholeTexture, blue)};
    renderer.draw(nullptr, BlendMode::alpha, run);
    EXPECT_EQ(painted({0, 0, 4, 4}), "RRRR RGBR RGBR RRRR");

    renderer.setClip(std::nullopt);
    renderer.clear(black);
    const Quad half = uprightQuad({0, 0, 1, 1}, wholeTexture, {255, 255, 255, 128});
    renderer.draw(nullptr, BlendMode::alpha, {&half, 1});
    // 255 * 128 / 255 over black is 128; one either way is left for rounding.
    EXPECT_NEAR(renderer.readPicture().at(0, 0)[0], 128, 1);
}

TEST_P(Painting, TargetsUpdatesAndReadingBack) {
    Renderer& renderer = *machine->renderer;
    const TexturePtr page = renderer.createTexture(Pixels(4, 2));
    renderer.update(*page, 1, 0, pixelsOf(2, 1, {red, blue}));
    EXPECT_EQ(lettersOf(renderer.readPixels(*page), {0, 0, 4, 2}), "-RB- ----");
    EXPECT_THROW(renderer.update(*page, 3, 0, pixelsOf(2, 1, {red, blue})), std::out_of_range);

    const TexturePtr target = renderer.createTarget(4, 2);
    renderer.setTarget(target);
    // One row down: the page's first row lands in the target's second, and its second falls off
    // the edge. Painting the target with the same quad moves it down once more, to y = 2.
    const Quad copy = uprightQuad({0, 1, 4, 3}, wholeTexture);
    renderer.draw(page.get(), BlendMode::alpha, {&copy, 1});
    renderer.setTarget(nullptr);
    EXPECT_EQ(lettersOf(renderer.readPixels(*target), {0, 0, 4, 2}), "---- -RB-");

    renderer.clear(green);
    renderer.draw(target.get(), BlendMode::alpha, {&copy, 1});
    machine->endFrame();
    const auto shot = decodePng(machine->screenshotPng());
    ASSERT_TRUE(shot);
    EXPECT_EQ(shot->width, 64);
    EXPECT_EQ(lettersOf(*shot, {0, 0, 4, 4}), "GGGG GGGG GRBG GGGG");
}

TEST(QuadBatch, WhatCouldNotBePaintedIsNotPaintedLater) {
    struct FailingOnce : RecordingQuadSink {
        void draw(const Texture* texture, BlendMode blend, std::span<const Quad> quads) override {
            // exchange hands back the old value, so the first call throws and the later ones are
            // recorded.
            if (!std::exchange(failed, true)) throw std::runtime_error("nothing can be painted");
            RecordingQuadSink::draw(texture, blend, quads);
        }
        bool failed = false;
    } sink;
    QuadBatch batch(sink);
    batch.add(nullptr, BlendMode::alpha, quadAt({}, red));
    EXPECT_THROW(batch.flush(), std::runtime_error);
    for (const Rgba& colour : {green, blue}) {
        batch.add(nullptr, BlendMode::alpha, quadAt({}, colour));
        batch.flush();
        // Red left over from the failed flush would show here as a second quad.
        ASSERT_EQ(sink.runs.back().quads.size(), 1u);
        EXPECT_EQ(sink.runs.back().quads[0].corners[0].colour, colour);
    }
}

TEST(Png, KeepsEveryPixelAndRefusesWhatIsTooLargeOrBroken) {
    const Pixels pixels = pixelsOf(2, 2, {red, {1, 2, 3, 4}, {0, 0, 0, 0}, white});
    const Bytes png = encodePng(pixels);
    ASSERT_TRUE(decodePng(png));
    EXPECT_EQ(decodePng(png)->rgba, pixels.rgba);

    const auto changed = [&](std::size_t at, std::uint8_t value) {
        Bytes other = png;
        other[at] = value;
        return other;
    };
    // Signature, chunk length and chunk name take 8 + 4 + 4 bytes, so the width starts at 16 and
    // the height at 20. Both have the high byte first: 0x40 in the third byte turns 2 rows into
    // 0x4002.
    constexpr std::size_t width = 16, height = 20;
    EXPECT_FALSE(decodePng(changed(width, 0x7f)));
    EXPECT_FALSE(decodePng(changed(height + 2, 0x40))) << "16386 rows";
    EXPECT_FALSE(decodePng(changed(height + 3, 0)));
    EXPECT_FALSE(decodePng(changed(0, 'P')));
    // Stops before the cuts that lose 8 bytes or less, which take only the name and checksum of
    // the empty last chunk.
    for (std::size_t size = 0; size + 8 < png.size(); ++size)
        EXPECT_FALSE(decodePng(ByteView(png).first(size))) << size;
    // Nothing is expected of the result, as a change may leave a readable picture; each call just
    // has to return.
    for (std::size_t at = 0; at < png.size(); ++at)
        decodePng(changed(at, static_cast<std::uint8_t>(~png[at])));
    EXPECT_FALSE(decodePng({}));
    EXPECT_THROW(Pixels(largestPictureSide + 1, 1), std::invalid_argument);

    // The area counts here, not the side: the strip is 4800 high but has 230,400 pixels, while the
    // sheet, less than half as high, has 4,196,352.
    const Pixels strip(48, 100 * 48), sheet(2049, 2048);
    EXPECT_TRUE(decodePng(encodePng(strip))) << "a hundred tiles below each other";
    EXPECT_FALSE(decodePng(encodePng(sheet))) << "small on the way, large in memory";
}

TEST(Png, GreyWithOneSeeThroughShadeStaysGrey) {
    constexpr std::uint8_t png[] = {
        // the shades 0, 100, 200 and 255; 100 is see-through
        0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0x00, 0x00, 0x00, 0x0d, 0x49, 0x48, 0x44, 0x52, 0x00,
        0x00, 0x00, 0x04, 0x00, 0x00, 0x00, 0x01, 0x08, 0x00, 0x00, 0x00, 0x00, 0xdc, 0x57, 0x50, 0x11, 0x00,
        0x00, 0x00, 0x02, 0x74, 0x52, 0x4e, 0x53, 0x00, 0x64, 0x3c, 0x4c, 0x68, 0x79, 0x00, 0x00, 0x00, 0x0d,
        0x49, 0x44, 0x41, 0x54, 0x78, 0x9c, 0x63, 0x60, 0x48, 0x39, 0xf1, 0x1f, 0x00, 0x03, 0xc0, 0x02, 0x2c,
        0x9f, 0xb1, 0x85, 0x62, 0x00, 0x00, 0x00, 0x00, 0x49, 0x45, 0x4e, 0x44, 0xae, 0x42, 0x60, 0x82};
    const auto pixels = decodePng(png);
    ASSERT_TRUE(pixels);
    // Grey goes into all three colour channels, and the see-through shade keeps its 100 and loses
    // only its alpha.
    EXPECT_EQ(pixels->rgba, (Bytes{0, 0, 0, 255, 100, 100, 100, 0, 200, 200, 200, 255, 255, 255, 255, 255}));
}
