/*
 * Writes small PNG layers into a scratch folder, loads them through Backdrop and compares single
 * pixels of the painted picture with the colours they should have. The fixture points a headless
 * client at that folder and shrinks display and view to one small size, so a test places its
 * pictures first, then sets map and camera, then calls loadBackground and paint. Google Test
 * builds a new fixture for each test, so folder and client start afresh. The last test does
 * without the fixture and its pictures.
 */
#include "world/map/backdrop.h"

#include <gtest/gtest.h>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "platform/folder.h"
#include "platform/pixels.h"
#include "platform/renderer.h"
#include "tests/support/headless_client.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

namespace {

/// Resources of the test's own: layers 8 units wide and 10 high, in one colour but for their first column.
class BackdropTest : public testing::Test {
protected:
    static constexpr int screenWidth = 48, screenHeight = 90;

    BackdropTest() {
        client.display->screenWidth = client.scene->view.width = screenWidth;
        client.display->screenHeight = client.scene->view.height = screenHeight;
        client.scene->view.twoThirdsHeight = 40;
    }

    void addPicture(const std::string& name, int rgb) {
        platform::Pixels picture(8, 10);
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                // The black first column marks where a tile begins, which lets a test see how far
                // a layer is shifted sideways.
                const int colour = x == 0 ? 0 : rgb;
                // The shift brings one byte down to the lowest place and the cast drops what
                // stands above it: 0x204060 gives 0x20, 0x40 and 0x60.
                for (int channel = 0; channel < 3; ++channel)
                    picture.at(x, y)[channel] = static_cast<std::uint8_t>(colour >> (16 - 8 * channel));
                picture.at(x, y)[3] = 255;
            }
        const platform::Folder folder(resources.path, platform::Links::refused);
        folder.makeFolder("res/x1/bg");
        folder.write("res/x1/bg/" + name + ".png", platform::encodePng(picture));
    }

    void paint() {
        backdrop.paintMapBackdrop(*client.surface);
        painted = host.machine.renderer->readPicture();
    }
    /// The surface rounds colours a little.
    void expectColour(int x, int y, int rgb) const {
        for (int channel = 0; channel < 3; ++channel)
            EXPECT_NEAR(painted.at(x, y)[channel], rgb >> (16 - 8 * channel) & 0xFF, 1) << x << ", " << y;
    }

    // Stands before the host because members are built in the order of declaration and the host
    // takes this path; the references below need the host in turn.
    ScratchFolder resources;
    HeadlessApp host{"", screenWidth, screenHeight, resources.path};
    ClientInstance& client = host.client();
    MapBackground& map = *client.map;
    Backdrop& backdrop = *client.backdrop;
    platform::Pixels painted;
};

TEST_F(BackdropTest, MissingLayersFallBackAndAFailedLoadIsTriedAgain) {
    backdrop.loadBackground(7);
    EXPECT_FALSE(backdrop.backdropReady);
    paint();
    expectColour(20, 20, 0);

    addPicture("b70", 0x204060);
    addPicture("b71-3", 0x804020);
    map.bgVariant = 3;
    // Only layers 0 and 1 have a picture now, yet all four heights become 10. Variant 3 makes
    // layer 1 come from b71-3.
    backdrop.loadBackground(7);
    ASSERT_TRUE(backdrop.backdropReady);
    EXPECT_EQ(backdrop.layerTopColours, (std::vector{0, 0x804020, 0, 0}));
    EXPECT_EQ(backdrop.layerHeights, (std::vector{10, 10, 10, 10}));
}

TEST_F(BackdropTest, LayersStandByKindAndMap) {
    addPicture("b80", 0x204060);
    backdrop.loadBackground(8);
    EXPECT_EQ(backdrop.groundOffset, 8);
    EXPECT_EQ(backdrop.layerY, (std::array{87, 67, 97, 97, 0}));
    // Map 103 takes 100 from each of the first four positions, as from 87 to -13, and leaves the
    // fifth at 0.
    map.mapId = 103;
    backdrop.loadBackground(8);
    EXPECT_EQ(backdrop.layerY, (std::array{-13, -33, -3, -3, 0}));
}

TEST_F(BackdropTest, LayersAreTiledShiftedAndJoinedByBands) {
    addPicture("b120", 0x101010);
    addPicture("b121", 0x202020);
    addPicture("b122", 0x303030);
    client.scene->camera.x = 16;
    backdrop.loadBackground(12);
    paint();
    struct Row {
        int y, colour;
    };
    // Column 21 is at 21 % 8 = 5 within its tile, just beside the black column of the top strip,
    // which is at 6.
    for (const Row& row : {Row{5, 0x303030}, {20, 0xDBFFFF}, {45, 0x202020}, {60, 0xDBFFFF}, {85, 0x101010}})
        expectColour(21, row.y, row.colour);
    // A shift by the whole 16 would leave the black column at 0, since 16 is two tiles. Finding it
    // at 6 here and at 2 for the camera at -16 shows a shift of its own that turns with the
    // camera.
    for (int x = 0; x < screenWidth; ++x) expectColour(x, 5, x % 8 == 6 ? 0 : 0x303030);
    client.scene->camera.x = -16;
    paint();
    for (int x = 0; x < screenWidth; ++x) expectColour(x, 5, x % 8 == 2 ? 0 : 0x303030);
}

TEST_F(BackdropTest, TheSkyReachesTheTopOverAMapLowerThanTheScreen) {
    for (const char* layer : {"b40", "b41", "b42", "b43"}) addPicture(layer, 0x204060);
    backdrop.loadBackground(4);
    client.scene->camera.y = -20;
    paint();
    expectColour(20, 0, 0x204060);
}

TEST_F(BackdropTest, TheNextMapOfAKindHasItsWeatherToo) {
    constexpr int stormyKind = 4;
    for (const char* layer : {"b40", "b41", "b42", "b43"}) addPicture(layer, 0x204060);
    auto& weather = client.ambience->ambientList;
    for (int visit = 0; visit < 2; ++visit) {
        weather.clear();  // as every map entry does
        // The second call shows that loading a kind again adds no second effect, the next visit
        // that a kind already loaded still brings its effect to a cleared list.
        for (int again = 0; again < 2; ++again) backdrop.loadBackground(stormyKind);
        EXPECT_EQ(weather.size(), 1U) << visit;
    }
}

TEST_F(BackdropTest, LowGraphicsShowOneStrip) {
    addPicture("b120", 0x204060);
    addPicture("b63", 0x112233);
    backdrop.loadBackground(12);
    ASSERT_TRUE(backdrop.fullBackdrop);
    client.display->lowGraphics = true;
    backdrop.loadBackground(4);
    paint();
    expectColour(20, 2, 0x112233);
    expectColour(20, 50, 0x4D9677);
}

TEST(Backdrop, ThePracticeWorldHasEveryKind) {
    HeadlessApp host;
    Backdrop& backdrop = *host.client().backdrop;
    for (int kind = 0; kind <= 20; ++kind) {
        backdrop.loadBackground(kind);
        EXPECT_TRUE(backdrop.backdropReady) << kind;
    }
    // A reference to the map's own pointer, so it follows each load. The copy in lava keeps the
    // older image alive, so the next one can't get the same address.
    const ImagePtr& water = host.client().map->waterImage;
    backdrop.loadBackground(19);
    const ImagePtr lava = water;
    backdrop.loadBackground(4);
    EXPECT_NE(water, lava);
}

}  // namespace
