/*
 * Checks which zoom is chosen for a screen and how many units then fit on it, for phones and other
 * devices. One client serves all cases, so each sets the device kind and screen size before
 * chooseZoom().
 */
#include "gfx/game_display.h"

#include <gtest/gtest.h>

#include "gfx/draw_surface.h"

#include "tests/support/headless_client.h"

TEST(GameDisplay, ZoomAndSizeFollowTheScreen) {
    struct Case {
        bool phone;
        int width, height;
        int zoom;
        int unitsWide, unitsHigh;
    };
    // Where the zoom does not divide the width, the remainder is added to the quotient: 1280 at 3
    // gives 426 + 2 = 428, and 1083 at 4 gives 270 + 3 = 273.
    const Case cases[] = {
        {false, 1024, 600, 2, 512, 300}, {false, 720, 320, 1, 720, 320}, {true, 1280, 720, 3, 428, 240},
        {true, 2400, 1080, 4, 600, 270}, {true, 480, 320, 1, 480, 320},  {true, 1083, 2000, 4, 273, 500},
    };
    HeadlessApp app;
    ClientInstance& client = app.client();
    for (const Case& c : cases) {
        client.display->isIPhone = c.phone;
        client.guiScale->guiWidth = static_cast<float>(c.width);
        client.guiScale->guiHeight = static_cast<float>(c.height);
        client.display->chooseZoom(c.width, c.height);
        EXPECT_EQ(client.surface->zoom, c.zoom) << c.width;
        EXPECT_EQ(client.display->getWidth(), c.unitsWide) << c.width;
        EXPECT_EQ(client.display->getHeight(), c.unitsHigh) << c.width;
    }
}
