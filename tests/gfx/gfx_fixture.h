/*
 * Gives graphics tests a headless client with a small picture to paint on and a way to read it
 * back. The faces are links to system fonts in a scratch folder, so those fonts must be installed
 * where the tests run.
 */
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "platform/pixels.h"
#include "platform/renderer.h"
#include "tests/support/headless_client.h"

/// A client whose surface paints on a small black picture, with packaged fonts as its three faces.
class GfxTest : public testing::Test {
protected:
    static constexpr int width = 200, height = 120;

    // The members, host included, are built before this body runs, so the faces must not be needed
    // until a test creates fonts.
    GfxTest() {
        const std::filesystem::path fonts = "/usr/share/fonts/truetype/dejavu",
                                    faces = resources.path + "/FontSys";
        std::filesystem::create_directories(faces);
        std::filesystem::create_symlink(fonts / "DejaVuSans-Bold.ttf", faces / "barmeneb");
        std::filesystem::create_symlink(fonts / "DejaVuSans.ttf", faces / "chelthm");
        std::filesystem::create_symlink(fonts / "DejaVuSans-Bold.ttf", faces / "staccato");
    }

    void setZoom(int zoom) {
        // The zoom comes first, because the fonts take their sizes from it. A test without text
        // may set g.zoom directly.
        g.zoom = zoom;
        client.fonts->createFonts();
    }

    platform::Pixels painted() { return host.machine.renderer->readPicture(); }

    // Must stay above host, which takes this path when it is built and is destroyed first.
    ScratchFolder resources;
    HeadlessApp host{"", width, height, resources.path};
    ClientInstance& client = host.client();
    DrawSurface& g = *client.surface;
};
