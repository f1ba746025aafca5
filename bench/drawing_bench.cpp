// Times of painting. It happens in memory, or with BENCH_IN_WINDOW set on the graphics card.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <functional>
#include <string>
#include <vector>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "platform/pixels.h"
#include "platform/platform.h"
#include "platform/renderer.h"

namespace {

// Measures what painting costs, with a new Painter, and so a new platform and app, for each
// benchmark. The three region benchmarks share the pictures and the work of paintRegions but send
// the quads along different paths: through the surface, as recorded runs straight to the renderer,
// or into a sink that drops them. Set side by side, they part the cost of the surface from that of
// the renderer. Labels go the whole way to the screen, while wrapping text paints nothing.
class Painter {
public:
    // The instance has to be started first, because client() dereferences the pointer to it.
    Painter() {
        app.instances->startFirst();
        client().surface->zoom = 2;
        client().fonts->createFonts();
    }
    ClientInstance& client() { return *app.instances->first; }
    DrawSurface& surface() { return *client().surface; }

    /// Shows each frame, as the game does, so that the card really paints it.
    void run(benchmark::State& state, const std::function<void()>& paintFrame) {
        // This frame is outside the timed loop, so work done only on first use doesn't count.
        paintFrame();  // makes the glyphs
        for ([[maybe_unused]] auto _ : state) {
            paintFrame();
            machine.renderer->present();
        }
    }

    // Stands before app, which is built from it and must be destroyed before it. The variable only
    // needs to be set: even an empty value opens the window.
    platform::Platform machine{
        {.display = std::getenv("BENCH_IN_WINDOW") ? platform::Display::window : platform::Display::headless,
         .sound = platform::Sound::off,
         .dataFolder = "/tmp/langmay-bench",
         .resourceFolder = RESOURCE_FOLDER}};
    App app{machine};
};

class NullSink : public platform::QuadSink {
public:
    void draw(const platform::Texture*, platform::BlendMode, std::span<const platform::Quad> quads) override {
        // Marks the quads as used, so that the compiler can't drop the work that made them.
        benchmark::DoNotOptimize(quads.data());
    }
    void setClip(std::optional<platform::PixelRect>) override {}
};

constexpr int regionCount = 2000, pictureCount = 60, pictureSide = 64;

std::vector<ImagePtr> makePictures(ClientInstance& client) {
    std::vector<ImagePtr> pictures;
    for (int i = 0; i < pictureCount; ++i) {
        platform::Pixels pixels(pictureSide, pictureSide);
        // Every fourth byte is alpha. It changes every 64 bytes, which are 16 pixels: 16 clear
        // ones, then 32 opaque ones. A row has four such blocks, so the pattern shifts from row to
        // row.
        for (std::size_t at = 0; at < pixels.rgba.size(); ++at)
            pixels.rgba[at] = static_cast<std::uint8_t>(at % 4 == 3 ? (at / 64 % 3 ? 255 : 0) : at * 7 + i);
        pictures.push_back(Image::fromPixels(client, pixels));
    }
    return pictures;
}

/// Regions of all pictures mixed, mirrored and turned, under a clip that moves every ten of them.
void paintRegions(DrawSurface& g, const std::vector<ImagePtr>& pictures) {
    // All values come from i, so each frame is the same work. For i = 10 the clip moves to (130,
    // 70), and picture 50 is drawn from (4, 0) with transform 2 at (310, 110).
    for (int i = 0; i < regionCount; ++i) {
        if (i % 10 == 0) g.setClip(i * 13 % 200, i * 7 % 100, 300, 180);
        g.drawRegion(pictures[static_cast<std::size_t>(i * 17 % pictureCount)], i % 3 * 4, i % 5 * 2, 16, 16,
                     i % 8, i * 31 % 500, i * 11 % 290, 0);
    }
}

void regionsThroughSurface(benchmark::State& state) {
    Painter painter;
    const auto pictures = makePictures(painter.client());
    painter.run(state, [&] { paintRegions(painter.surface(), pictures); });
}

void regionsStraightToRenderer(benchmark::State& state) {
    Painter painter;
    const auto pictures = makePictures(painter.client());
    platform::RecordingQuadSink recorded;
    platform::QuadBatch batch(recorded);
    painter.surface().batch = &batch;
    paintRegions(painter.surface(), pictures);
    // Hands over the quads still waiting in the batch, which the recording would otherwise lack.
    batch.flush();
    state.counters["calls"] = static_cast<double>(recorded.runs.size());
    // Only the draws are replayed. No clip is set here, so clip changes are not in this time.
    painter.run(state, [&] {
        for (const auto& run : recorded.runs)
            painter.machine.renderer->draw(run.texture, run.blend, run.quads);
    });
}

/// What the surface itself takes, without any pixel.
void regionsWithoutPixels(benchmark::State& state) {
    Painter painter;
    const auto pictures = makePictures(painter.client());
    NullSink nothing;
    platform::QuadBatch batch(nothing);
    painter.surface().batch = &batch;
    for ([[maybe_unused]] auto _ : state) {
        paintRegions(painter.surface(), pictures);
        // Flushed in each round, so that handing over the quads is timed too and none pile up.
        batch.flush();
    }
}

void vietnameseLabels(benchmark::State& state) {
    Painter painter;
    const std::string texts[] = {"Nhiệm vụ hằng ngày", "Đổi khu vực", "Cường hóa trang bị",
                                 "Bạn không đủ ngọc"};
    painter.run(state, [&] {
        for (int i = 0; i < 300; ++i) {
            // Where i is divisible by 3, i % 6 is 0 or 3, so the outlined fonts used are 25 and
            // 28. The others run through 0 to 24.
            const int font = i % 3 == 0 ? 25 + i % 6 : i % 25;  // a third of them outlined
            painter.client().fonts->font(font).drawString(painter.surface(), texts[i % 4], i * 37 % 420,
                                                          i * 11 % 280, i % 3);
        }
    });
}

void wrappingLongText(benchmark::State& state) {
    Painter painter;
    std::string text;
    for (int i = 0; i < 40; ++i)
        text += "Bạn có chắc muốn nhặt vật phẩm này không ? Có đấy";  // 50 characters
    for ([[maybe_unused]] auto _ : state) {
        benchmark::DoNotOptimize(painter.client().fonts->font(5).wrapLines(text, 160));
    }
}

}  // namespace

BENCHMARK(regionsThroughSurface)->Unit(benchmark::kMicrosecond);
BENCHMARK(regionsStraightToRenderer)->Unit(benchmark::kMicrosecond);
BENCHMARK(regionsWithoutPixels)->Unit(benchmark::kMicrosecond);
BENCHMARK(vietnameseLabels)->Unit(benchmark::kMicrosecond);
BENCHMARK(wrappingLongText)->Unit(benchmark::kMicrosecond);
