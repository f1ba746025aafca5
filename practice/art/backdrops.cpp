#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/art/scatter.h"

namespace practice {

using namespace palette;

namespace {

enum class Scene {
    sky,         ///< fills its picture, as horizon does; the others leave the sky free
    horizon,     ///< far islands between sky and sea
    terraces,    ///< almost flat on top, for layers with nothing right behind them
    halfIsland,  ///< the client paints it a second time, mirrored, to its right
    clouds,
    hills,
    mountains,
    forest,
    pines,
    bamboo,
    village,
    towers,
    mesas,
    waves,
    dunes,
    ruins,
    crystals,
    fog
};

struct Layer {
    Scene scene;
    int height;
    int top, bottom;  ///< 0xRRGGBB
    int behind = -1;  ///< fills what the scene leaves free, where nothing is painted right behind it
};

struct Backdrop {
    int kind;
    std::vector<Layer> layers;  ///< the nearest first
};

constexpr int layerWidth = 256;

// clang-format off
/// How the client stacks the layers differs from kind to kind; the heights here fit each way of stacking.
std::vector<Backdrop> backdropTable() {
    using enum Scene;
    return {
        {0, {{hills, 64, 0x7DB95F, 0x4F8F57}, {forest, 78, 0x8CC68A, 0x74B083}, {hills, 70, 0xA9D8AE, 0x93C9A8}, {sky, 150, 0x8FD0F2, 0xE4F7EC}}},
        {1, {{hills, 96, 0x6FAF5F, 0x4C8A50}, {bamboo, 96, 0x93C98C, 0x74B083}, {sky, 170, 0x9AD7EE, 0xE9F8E6}, {sky, 150, 0x9AD7EE, 0xE9F8E6}}},
        {2, {{dunes, 96, 0xF3DDAE, 0xE2BE85}, {waves, 26, 0x6FC4D6, 0x57B3CC}, {horizon, 44, 0xBFE8F4, 0x6FC4D6}, {clouds, 46, 0xF6FCFF, 0xBFE8F4}, {sky, 90, 0x7FC6EE, 0xBFE8F4}}},
        {3, {{ruins, 100, 0xC9965F, 0x8F6240}, {hills, 84, 0xE0B27A, 0xC9965F}, {sky, 170, 0xF8D68A, 0xFBEBC2}}},
        {4, {{hills, 92, 0xF4FAFD, 0xBAD3E4}, {pines, 88, 0x8DB4BF, 0xD3E4EE, 0x9DBFD6}, {mountains, 84, 0xC4DAEA, 0x9DBFD6}, {sky, 150, 0x8FBFE6, 0xEDF6FB}}},
        {5, {{terraces, 40, 0xB08FBE, 0x7F6396}, {terraces, 50, 0xC4A6CC, 0xA98ABA}, {mountains, 70, 0xD9BFD4, 0xC9A8C4}, {sky, 150, 0x8F86C9, 0xF3D9DC}}},
        {6, {{clouds, 60, 0xFFFFFF, 0xE6F3FA}, {terraces, 74, 0x9BBBD1, 0x7A9EBC}, {towers, 66, 0xAFCBDD, 0x9BBBD1}, {hills, 50, 0x3A7868, 0x4D9677}, {sky, 110, 0x6FA8DC, 0xCFE5F1}}},
        {7, {{waves, 58, 0x6CBFA6, 0x4FA38F}, {village, 70, 0x8CCDB4, 0x76BCA4, 0x95CFB6}, {hills, 60, 0xAADCC6, 0x95CFB6}, {sky, 130, 0x8FD6DE, 0xE6F8EE}}},
        {8, {{mesas, 90, 0xC9734E, 0x8F4A38}, {village, 76, 0xD98F66, 0xC4765A}, {mountains, 74, 0xE8B08A, 0xDB9C7C}, {sky, 150, 0xF0A878, 0xFBE3C2}}},
        {9, {{dunes, 78, 0x7A86B8, 0x56618F}, {crystals, 72, 0x96A3CC, 0x7C8ABA}, {mountains, 74, 0xB2BFDF, 0x9CABD2}, {sky, 150, 0x56619F, 0xCBD6EE}}},
        {10, {{towers, 90, 0xB0607A, 0x74405F}, {sky, 190, 0xF48B8C, 0xFCD9C4}}},
        {11, {{ruins, 78, 0x4A5270, 0x2C3350}, {mountains, 74, 0x5F6A8E, 0x4A5478}, {sky, 170, 0x20264A, 0x8A93BE}}},
        {12, {{clouds, 92, 0xFFFFFF, 0xDBFFFF}, {clouds, 84, 0xF2FDFF, 0xDBFFFF}, {clouds, 76, 0xE4F6FF, 0xDBFFFF}}},
        {13, {{fog, 100, 0xF6FCFC, 0xE8F8F8}, {halfIsland, 74, 0xC4DCE0, 0xE8F8F8}}},
        {14, {{hills, 78, 0x6FB38C, 0x4A8F74}, {bamboo, 84, 0x8DC9A0, 0x76B790}, {hills, 80, 0xAEDBBB, 0x99CDAE}, {sky, 170, 0x86CBE2, 0xE6F6EA}}},
        {15, {{crystals, 110, 0x4A4A7A, 0x2C2C50}, {mountains, 100, 0x3A3A66, 0x2E2E54}}},
        {16, {{village, 78, 0x5D5680, 0x3E3A5E}, {hills, 80, 0x716A98, 0x5D5680}, {mountains, 80, 0x8C84B4, 0x776F9F}, {sky, 170, 0x35305E, 0xB7A2DB}}},
        {17, {{dunes, 78, 0xE9CF9F, 0xC9A469}, {ruins, 84, 0xEBD8B2, 0xDBBE8C}, {mesas, 80, 0xF0E2C2, 0xE3CDA2}, {sky, 170, 0x9CCBE0, 0xFBF3DE}}},
        {18, {{forest, 78, 0xD98F4A, 0xA8623A}, {forest, 84, 0xE5AE66, 0xD2934F}, {hills, 80, 0xF0CB8F, 0xE2B478}, {sky, 170, 0xA9CFE0, 0xFCEBD0}}},
        {19, {{mesas, 96, 0x6B4048, 0x43262F}, {waves, 26, 0xE8803A, 0xD9602F}, {horizon, 44, 0xC97A62, 0xE8803A}, {clouds, 46, 0xE5A07A, 0xC97A62}, {sky, 90, 0x6B3A4E, 0xC97A62}}},
        {20, {{hills, 78, 0x8CBF6A, 0x5F9A55}, {village, 84, 0xA9D08F, 0x8FBF80}, {hills, 80, 0xC4E0AE, 0xAFD39C}, {sky, 170, 0x95D0EC, 0xF0F9E6}}},
    };
}
// clang-format on

/// Draws a shape so that the picture goes on where it begins.
void fillAround(Painter& p, const Shape& shape, const Fill& fill) {
    for (const float shift : {0.0f, -static_cast<float>(layerWidth), static_cast<float>(layerWidth)}) {
        p.fill(shape.moved(shift, 0), fill);
    }
}

/// A ridge that meets itself at the sides: waves of whole numbers in the picture's width.
Shape ridge(const Scatter& chance, float height, float highest, float roughness, int slowest) {
    std::vector<Point> points{{-4, height + 2}};
    for (int x = -4; x <= layerWidth + 4; x += 4) {
        const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(x) / layerWidth;
        float rise = 0, sum = 0;
        for (int wave = 0; wave < 3; ++wave) {
            const float share = 1 / static_cast<float>(1 + wave * wave);
            rise += share * std::sin(turn * static_cast<float>(slowest + wave) + 6.3f * chance.at(wave));
            sum += share;
        }
        points.push_back({static_cast<float>(x), highest + (1 - rise / sum) / 2 * roughness});
    }
    points.push_back({layerWidth + 4, height + 2});
    return polygon(std::move(points));
}

void drawCloud(Painter& p, float x, float y, float size, const Fill& fill) {
    const Shape cloud = ellipse(x, y, size, size * 0.34f)
                            .add(circle(x - size * 0.4f, y - size * 0.2f, size * 0.34f))
                            .add(circle(x + size * 0.1f, y - size * 0.32f, size * 0.44f))
                            .add(circle(x + size * 0.52f, y - size * 0.12f, size * 0.3f));
    fillAround(p, cloud, fill);
}

void drawRoundTree(Painter& p, float x, float foot, float size, Colour colour) {
    fillAround(p, limb({x, foot}, size * 0.16f, {x, foot - size * 0.5f}, size * 0.1f), darker(colour, 0.3f));
    fillAround(p,
               circle(x - size * 0.2f, foot - size * 0.56f, size * 0.26f)
                   .add(circle(x + size * 0.2f, foot - size * 0.6f, size * 0.28f))
                   .add(circle(x, foot - size * 0.76f, size * 0.3f)),
               down(lighter(colour, 0.14f), darker(colour, 0.08f)));
}

void drawPine(Painter& p, float x, float foot, float size, Colour colour) {
    for (int tier = 0; tier < 3; ++tier) {
        const float y = foot - size * 0.12f - static_cast<float>(tier) * size * 0.24f;
        const float half = size * (0.3f - 0.07f * static_cast<float>(tier));
        fillAround(p, polygon({{x - half, y}, {x, y - size * 0.42f}, {x + half, y}}),
                   down(lighter(colour, 0.35f), darker(colour, 0.06f)));
    }
}

void drawBamboo(Painter& p, float x, float foot, float size, Colour colour, const Scatter& chance) {
    const float lean = (chance.at(1) - 0.5f) * size * 0.2f;
    fillAround(p, limb({x, foot}, 3, {x + lean, foot - size}, 1.6f),
               across(lighter(colour, 0.2f), darker(colour, 0.1f)));
    for (int joint = 1; joint < 5; ++joint) {
        const float share = static_cast<float>(joint) / 5;
        const Point at{x + lean * share, foot - size * share};
        fillAround(p, box(at.x - 1.8f, at.y, 3.6f, 0.8f), darker(colour, 0.2f));
        const float side = joint % 2 ? 1.0f : -1.0f;
        fillAround(
            p, blob({at, {at.x + side * 9, at.y - 5}, {at.x + side * 15, at.y - 1}, {at.x + side * 8, at.y}}),
            lighter(colour, 0.12f));
    }
}

void drawHouse(Painter& p, float x, float foot, float size, Colour colour) {
    fillAround(p, box(x - size * 0.4f, foot - size * 0.5f, size * 0.8f, size * 0.5f + 3), colour);
    fillAround(p,
               polygon({{x - size * 0.56f, foot - size * 0.44f},
                        {x - size * 0.3f, foot - size * 0.82f},
                        {x + size * 0.3f, foot - size * 0.82f},
                        {x + size * 0.56f, foot - size * 0.44f}}),
               down(darker(colour, 0.12f), darker(colour, 0.24f)));
    fillAround(p, box(x - size * 0.08f, foot - size * 0.32f, size * 0.16f, size * 0.2f),
               lighter(colour, 0.5f));
}

void drawTower(Painter& p, float x, float foot, float size, Colour colour) {
    const float half = size * 0.16f;
    fillAround(p, box(x - half, foot - size * 0.8f, half * 2, size * 0.8f + 3),
               across(lighter(colour, 0.16f), darker(colour, 0.08f)));
    fillAround(p,
               polygon({{x - half * 1.5f, foot - size * 0.78f},
                        {x, foot - size},
                        {x + half * 1.5f, foot - size * 0.78f}}),
               darker(colour, 0.2f));
    for (int floor = 0; floor < 3; ++floor) {
        fillAround(p,
                   roundBox(x - half * 0.4f, foot - size * (0.66f - 0.2f * static_cast<float>(floor)),
                            half * 0.8f, half, half * 0.4f),
                   lighter(colour, 0.45f));
    }
}

void drawMesa(Painter& p, float x, float foot, float size, Colour colour) {
    fillAround(p,
               polygon({{x - size * 0.62f, foot + 3},
                        {x - size * 0.4f, foot - size * 0.72f},
                        {x - size * 0.3f, foot - size * 0.8f},
                        {x + size * 0.28f, foot - size * 0.78f},
                        {x + size * 0.42f, foot - size * 0.66f},
                        {x + size * 0.66f, foot + 3}}),
               down(lighter(colour, 0.14f), colour));
    fillAround(p, box(x - size * 0.4f, foot - size * 0.52f, size * 0.8f, size * 0.07f),
               faded(darker(colour, 0.2f), 0.5f));
}

void drawCrystal(Painter& p, float x, float foot, float size, Colour colour) {
    const float half = size * 0.14f;
    const Shape body = polygon({{x - half, foot + 3},
                                {x - half, foot - size * 0.6f},
                                {x + half * 0.3f, foot - size * 0.9f},
                                {x + half, foot - size * 0.55f},
                                {x + half, foot + 3}});
    fillAround(p, body, down(lighter(colour, 0.4f), colour));
    fillAround(p,
               polygon({{x + half * 0.3f, foot - size * 0.9f},
                        {x + half, foot - size * 0.55f},
                        {x + half, foot + 3},
                        {x + half * 0.3f, foot + 3}}),
               faded(darker(colour, 0.3f), 0.4f));
}

void drawRuin(Painter& p, float x, float foot, float size, Colour colour) {
    const float half = size * 0.3f;
    fillAround(p,
               box(x - half, foot - size * 0.66f, half * 0.4f, size * 0.7f)
                   .add(box(x + half * 0.6f, foot - size * 0.66f, half * 0.4f, size * 0.7f)),
               across(lighter(colour, 0.14f), colour));
    fillAround(p, roundBox(x - half * 1.3f, foot - size * 0.76f, half * 2.6f, size * 0.12f, 2),
               lighter(colour, 0.2f));
}

using DrawThing = void (*)(Painter&, float, float, float, Colour);

/// Things side by side along the ridge's foot.
void drawRow(Painter& p, const Scatter& chance, float foot, float size, int count, Colour colour,
             DrawThing draw) {
    for (int i = 0; i < count; ++i) {
        const float x =
            (static_cast<float>(i) + 0.2f + 0.6f * chance.at(i * 3)) * layerWidth / static_cast<float>(count);
        draw(p, x, foot, size * (0.72f + 0.28f * chance.at(i * 3 + 1)), colour);
    }
}

void drawWaves(Painter& p, float height, Colour light, Colour deep) {
    p.fill(box(0, height * 0.12f, layerWidth, height), down(light, deep));
    for (int row = 0; row < 3; ++row) {
        const float y = height * (0.16f + 0.28f * static_cast<float>(row));
        for (int i = 0; i < 6; ++i) {
            const float x = (static_cast<float>(i) + (row % 2 ? 0.5f : 0.0f)) * layerWidth / 6;
            fillAround(p, curve({{x, y}, {x + 9, y - 1.6f}, {x + 20, y}}, 1.2f), faded(white, 0.55f));
        }
    }
}

void drawSky(Painter& p, const Scatter& chance, float height, Colour light, Colour deep) {
    p.fill(box(0, 0, layerWidth, height), down(light, deep));
    for (int i = 0; i < 4; ++i) {
        drawCloud(p, chance.at(i) * layerWidth, height * (0.3f + 0.5f * chance.at(i + 9)),
                  16 + 16 * chance.at(i + 20), faded(lighter(mix(light, deep, 0.6f), 0.6f), 0.5f));
    }
}

void drawHorizon(Painter& p, const Scatter& chance, float height, Colour light, Colour deep) {
    p.fill(box(0, 0, layerWidth, height), light);
    for (int i = 0; i < 7; ++i) {
        const float x = (static_cast<float>(i) + 0.5f * chance.at(i)) * layerWidth / 7,
                    half = 12 + 16 * chance.at(i + 9);
        fillAround(p, ellipse(x, height * 0.72f, half, half * (0.3f + 0.4f * chance.at(i + 20))),
                   darker(mix(light, deep, 0.4f), 0.14f));
    }
    p.fill(box(0, height * 0.7f, layerWidth, height), down(lighter(deep, 0.2f), deep));
}

void drawClouds(Painter& p, const Scatter& chance, float height, Colour light, Colour deep) {
    p.fill(box(0, height * 0.6f, layerWidth, height), deep);
    for (int i = 0; i < 9; ++i) {
        const float x = (static_cast<float>(i) + 0.5f * chance.at(i)) * layerWidth / 9;
        const float size = std::min(30 + 12 * chance.at(i + 20), height * 0.62f);
        drawCloud(p, x, height * (0.5f + 0.12f * chance.at(i + 9)), size, down(light, deep));
    }
    p.fill(box(0, height * 0.5f, layerWidth, height * 0.4f), down(faded(deep, 0), deep));
    p.fill(box(0, height * 0.9f, layerWidth, height), deep);
}

void drawMountains(Painter& p, const Scatter& chance, float height, Colour light, Colour deep) {
    for (int i = 0; i < 6; ++i) {
        const float x = (static_cast<float>(i) + 0.4f * chance.at(i)) * layerWidth / 6,
                    top = height * (0.06f + 0.3f * chance.at(i + 9));
        const float half = 34 + 14 * chance.at(i + 20);
        fillAround(p,
                   polygon({{x - half, height + 1},
                            {x - 3, top + 3},
                            {x, top},
                            {x + 5, top + 4},
                            {x + half, height + 1}}),
                   down(light, deep));
        fillAround(p,
                   polygon({{x, top},
                            {x + 5, top + 4},
                            {x + half, height + 1},
                            {x + half * 0.2f, height + 1},
                            {x + 3, top + height * 0.3f}}),
                   faded(darker(deep, 0.2f), 0.25f));
    }
    p.fill(box(0, height * 0.5f, layerWidth, height * 0.4f), down(faded(deep, 0), deep));
    p.fill(box(0, height * 0.9f, layerWidth, height), deep);
}

void drawHalfIsland(Painter& p, const Scatter& chance, float height, Colour light, Colour deep) {
    const float right = layerWidth, half = right * 0.92f, rise = height * 0.6f;
    const auto shore = [&](float x) {
        return height - rise * std::sqrt(1 - std::pow((right - x) / half, 2.0f));
    };
    for (int i = 0; i < 7; ++i) {
        const float x = right * (0.2f + 0.1f * static_cast<float>(i) + 0.05f * chance.at(i));
        drawPine(p, x, shore(x) + 3, height * (0.3f + 0.12f * chance.at(i + 9)), mix(light, deep, 0.2f));
    }
    std::vector<Point> outline{{right + 1, height + 1}, {right - half, height + 1}};
    for (float x = right - half; x < right; x += 3) outline.push_back({x, shore(x)});
    outline.push_back({right + 1, shore(right)});
    p.fill(polygon(std::move(outline)), down(light, deep));
}

void drawLayer(Painter& p, const Layer& layer, int seed) {
    const Scatter chance(seed);
    const float height = static_cast<float>(layer.height);
    const Colour light = rgb(layer.top), deep = rgb(layer.bottom);
    const float ground = height * 0.66f;
    const auto earth = [&](float from, float roughness, int slowest) {
        p.fill(ridge(chance, height, from, roughness, slowest), down(light, deep));
    };
    const auto row = [&](int count, float size, DrawThing draw) {
        drawRow(p, chance, ground + height * 0.12f + 1, size * height, count, mix(light, deep, 0.35f), draw);
        earth(ground, height * 0.12f, 2);
    };
    if (layer.behind != -1) {
        // The client paints the space above the pines in the colour of their upper edge.
        const float haze = layer.scene == Scene::pines ? 0 : height * 0.4f;
        const Colour behind = rgb(layer.behind);
        p.fill(box(0, 0, layerWidth, haze), down(faded(behind, 0), behind));
        p.fill(box(0, haze, layerWidth, height), behind);
    }
    switch (layer.scene) {
        case Scene::sky: drawSky(p, chance, height, light, deep); break;
        case Scene::horizon: drawHorizon(p, chance, height, light, deep); break;
        case Scene::terraces: earth(0, 7, 2); break;
        case Scene::clouds: drawClouds(p, chance, height, light, deep); break;
        case Scene::fog: earth(height * 0.1f, height * 0.3f, 1); break;
        case Scene::hills: earth(height * 0.08f, height * 0.36f, 1); break;
        case Scene::mountains: drawMountains(p, chance, height, light, deep); break;
        case Scene::halfIsland: drawHalfIsland(p, chance, height, light, deep); break;
        case Scene::forest: row(9, 0.74f, drawRoundTree); break;
        case Scene::pines: row(10, 0.72f, drawPine); break;
        case Scene::bamboo:
            for (int i = 0; i < 18; ++i) {
                const float x = (static_cast<float>(i) + 0.7f * chance.at(i)) * layerWidth / 18;
                drawBamboo(p, x, ground + height * 0.12f + 1, height * (0.5f + 0.2f * chance.at(i + 30)),
                           mix(light, deep, 0.3f), Scatter(seed + i));
            }
            earth(ground, height * 0.12f, 2);
            break;
        case Scene::village: row(6, 0.6f, drawHouse); break;
        case Scene::towers: row(8, 0.72f, drawTower); break;
        case Scene::mesas: row(4, 0.78f, drawMesa); break;
        case Scene::ruins: row(5, 0.76f, drawRuin); break;
        case Scene::crystals: row(13, 0.72f, drawCrystal); break;
        case Scene::dunes:
            p.fill(ridge(chance, height, height * 0.06f, height * 0.2f, 1), down(light, deep));
            p.fill(ridge(Scatter(seed + 5), height, height * 0.34f, height * 0.2f, 2),
                   down(lighter(light, 0.2f), deep));
            break;
        case Scene::waves: drawWaves(p, height, light, deep); break;
    }
}

enum class Star { sun, moon, ringed, planet, lantern };

struct SunRow {
    const char* name;
    Star star;
    int side, colour;
};
constexpr SunRow sunRows[] = {
    {"sun0", Star::sun, 56, 0xFFE08A},       {"sun1", Star::sun, 52, 0xFFE9A8},
    {"sun2", Star::sun, 48, 0xFFF3D0},       {"sun3", Star::sun, 56, 0xFFE08A},
    {"sun4", Star::planet, 30, 0xBFE3C9},    {"sun5", Star::ringed, 60, 0xE9C9A0},
    {"sun6", Star::planet, 26, 0xC9DCEB},    {"sun7", Star::moon, 30, 0xF3E2F0},
    {"sun8", Star::ringed, 64, 0xD9A9B8},    {"sun9", Star::sun, 56, 0xFFD27A},
    {"sun10", Star::planet, 28, 0xE5A07A},   {"sun11", Star::moon, 54, 0xF0F3FF},
    {"sun12", Star::planet, 26, 0x9CABD2},   {"sun13", Star::sun, 64, 0xFFE3B0},
    {"sun14", Star::planet, 30, 0xF3DFC4},   {"sun15", Star::moon, 60, 0xF7F0D0},
    {"sun17", Star::sun, 54, 0xFFF0C0},      {"sun18", Star::sun, 54, 0xFFDDA0},
    {"sun20", Star::sun, 54, 0xFFE9A0},      {"sun160", Star::lantern, 26, 0xF5A04B},
    {"sun161", Star::lantern, 20, 0xF0C878},
};

void drawStar(Painter& p, const SunRow& row) {
    const float middle = static_cast<float>(row.side) / 2, radius = middle * 0.62f;
    const Colour colour = rgb(row.colour);
    const Shape disc = circle(middle, middle, radius);
    switch (row.star) {
        case Star::sun:
            p.fill(circle(middle, middle, middle), outward(faded(colour, 0.7f), faded(colour, 0)));
            p.fill(disc, outward(lighter(colour, 0.7f), colour));
            break;
        case Star::moon:
            p.fill(circle(middle, middle, middle), outward(faded(colour, 0.35f), faded(colour, 0)));
            p.fill(disc, outward(colour, darker(colour, 0.1f)));
            for (const Point spot : {Point{-0.3f, -0.2f}, Point{0.25f, 0.1f}, Point{-0.1f, 0.4f}}) {
                p.shade(circle(middle + spot.x * radius, middle + spot.y * radius, radius * 0.17f),
                        faded(darker(colour, 0.3f), 0.35f));
            }
            break;
        case Star::ringed:
        case Star::planet:
            if (row.star == Star::ringed)
                p.fill(ellipse(middle, middle, middle * 0.98f, middle * 0.24f).turned(-18, {middle, middle}),
                       faded(lighter(colour, 0.4f), 0.8f));
            p.fill(disc, down(lighter(colour, 0.35f), darker(colour, 0.12f)));
            p.fill(ellipse(middle, middle - radius * 0.2f, radius * 0.86f, radius * 0.1f),
                   faded(white, 0.25f));
            break;
        case Star::lantern:
            p.fill(circle(middle, middle, middle), outward(faded(colour, 0.5f), faded(colour, 0)));
            p.fill(roundBox(middle - radius * 0.6f, middle - radius, radius * 1.2f, radius * 1.7f,
                            radius * 0.5f),
                   down(lighter(colour, 0.4f), colour));
            p.fill(box(middle - radius * 0.4f, middle + radius * 0.7f, radius * 0.8f, 1.4f),
                   darker(colour, 0.4f));
            break;
    }
}

/// Frames of one tile, one below the other.
template <typename Draw>
void addTileStrip(ResourceMaker& maker, const std::string& name, int frames, Draw draw) {
    maker.zoomPictures("/tWater/" + name, 24, 24 * frames, [=](Painter& p) {
        for (int frame = 0; frame < frames; ++frame) {
            Painter tile(24, 24, static_cast<int>(p.scale));
            draw(tile, frame);
            p.paste(tile, 0, static_cast<float>(frame) * 24);
        }
    });
}

void addWater(ResourceMaker& maker) {
    struct WaterRow {
        const char* name;
        Colour colour;
    };
    for (const WaterRow& row : {WaterRow{"wts", water}, WaterRow{"wtsN", rgb(0x9FD0E6)},
                                WaterRow{"wtsN2", rgb(0xD98F66)}, WaterRow{"water_flow_32", rgb(0xE8803A)}}) {
        addTileStrip(maker, row.name, 2, [row](Painter& p, int frame) {
            // The client lays them on the water at every depth: a line across would be one surface more.
            const float x = frame ? 5.0f : 3.0f;
            p.fill(curve({{x, 20}, {x + 5, 19}, {x + 10, 20}}, 0.9f), faded(lighter(row.colour, 0.6f), 0.3f));
        });
    }
    for (const bool isTop : {false, true}) {
        addTileStrip(maker, isTop ? "twtf" : "wtf", 4, [isTop](Painter& p, int frame) {
            p.fill(box(0, isTop ? 8 : -1, 24, 26), across(faded(water, 0.85f), faded(lake, 0.85f)));
            for (int i = 0; i < 4; ++i) {
                const float x = 3 + static_cast<float>(i) * 6,
                            y = static_cast<float>((frame * 6 + i * 9) % 24);
                for (const float above : {0.0f, -24.0f})
                    p.fill(line({{x, y + above}, {x, y + above + 9}}, 1.5f), faded(white, 0.7f));
            }
            if (isTop) p.erase(box(0, 0, 24, 8)), p.fill(roundBox(-2, 6, 28, 5, 2.5f), faded(white, 0.85f));
        });
    }
}

}  // namespace

void addBackdrops(ResourceMaker& maker) {
    for (const Backdrop& backdrop : backdropTable()) {
        for (std::size_t i = 0; i < backdrop.layers.size(); ++i) {
            const Layer layer = backdrop.layers[i];
            const int seed = backdrop.kind * 10 + static_cast<int>(i);
            maker.zoomPictures("/bg/b" + std::to_string(backdrop.kind) + std::to_string(i), layerWidth,
                               layer.height, [=](Painter& p) { drawLayer(p, layer, seed); });
        }
    }
    // Two pictures that other kinds borrow.
    maker.zoomPictures("/bg/b82-1", layerWidth, 74, [](Painter& p) {
        drawLayer(p, {Scene::mountains, 74, 0xE0A9A0, 0xCB8F8F}, 821);
    });
    maker.zoomPictures("/bg/b113", 64, 96, [](Painter& p) {
        drawCrystal(p, 32, 96, 96, rgb(0x5F6A8E));
        p.fill(circle(33, 44, 5), outward(gold, faded(gold, 0)));
    });
    maker.zoomPictures("/bg/caycot", 40, 96, [](Painter& p) {
        p.fill(box(8, -1, 24, 98), across(rgb(0x9C7A52), rgb(0x6B4E33)));
        for (int i = 0; i < 4; ++i)
            p.fill(curve({{8, 10.0f + 24 * static_cast<float>(i)},
                          {20, 14.0f + 24 * static_cast<float>(i)},
                          {32, 9.0f + 24 * static_cast<float>(i)}},
                         1.4f),
                   faded(bark, 0.6f));
        p.fill(blob({{29, 42}, {36, 35}, {37, 42}, {31, 49}}), grass);
        p.fill(blob({{10, 70}, {4, 65}, {3, 74}, {9, 79}}), leaf);
        p.shade(box(0, 0, 40, 96), faded(rgb(0x9CCFA5), 0.5f));  // as pale as the forest that it stands in
    });
    for (const SunRow& row : sunRows) {
        maker.zoomPictures("/bg/" + std::string(row.name), row.side, row.side,
                           [row](Painter& p) { drawStar(p, row); });
    }
    addWater(maker);
}

/// Of the program's window: a roof above the clouds.
void drawIcon(Painter& p) {
    const Shape cloud =
        circle(18, 46, 11).add(circle(32, 41, 14)).add(circle(47, 46, 10)).add(roundBox(8, 44, 48, 13, 6));
    p.fill(roundBox(2, 2, 60, 60, 14), down(rgb(0x5FB0EE), rgb(0xCDEBFA)));
    p.fill(box(21, 24, 22, 18), rgb(0xFFF3DC));
    p.fill(box(29, 29, 7, 13), rgb(0x8A5A3C));
    p.fill(polygon({{11, 26}, {32, 9}, {53, 26}}), down(rgb(0xE9775A), rgb(0xC94F3D)));
    p.fill(cloud, down(rgb(0xFFFFFF), rgb(0xE3F2FA)));
}

void addTitle(ResourceMaker& maker) {
    maker.add([&maker] {
        Painter icon(64, 64, 1);
        drawIcon(icon);
        maker.writePicture("res/icon", icon);
    });
    constexpr Layer view[] = {
        {Scene::sky, 150, 0x8BCAFF, 0xF1FBF4},   {Scene::mountains, 62, 0xC4DDEA, 0xB5D9D0},
        {Scene::hills, 56, 0xB5DDB4, 0x9CCFA5},  {Scene::village, 58, 0x9CCF96, 0x7FBB82},
        {Scene::forest, 50, 0x7DB97A, 0x5E9F66}, {Scene::clouds, 76, 0xFFFFFF, 0xEAFBFA}};
    constexpr float tops[] = {0, 46, 66, 70, 92, 90};
    for (const int number : {0, 1}) {
        maker.add([=, &maker] {
            Painter picture(layerWidth, 150, 4);
            for (std::size_t i = 0; i < std::size(view); ++i) {
                Painter layer(layerWidth, static_cast<float>(view[i].height), 4);
                drawLayer(layer, view[i], 40 + number * 10 + static_cast<int>(i));
                picture.paste(layer, 0, tops[i]);
            }
            maker.writePicture("res/logo/bg-" + std::to_string(number), picture);
        });
    }
}

}  // namespace practice
