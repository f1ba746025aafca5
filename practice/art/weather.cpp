/*
 * Draws what falls, shines or drifts in front of and behind a map, and hands it to the resource
 * maker by path and size. Leaves, splash, star and exhaust are strips of equal frames, one below
 * the other, so the height given in addWeather must be the frame height times the number of frames
 * the draw function loops over. Fog, rays and ripples are single pictures.
 */
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"

namespace practice {

using namespace palette;

namespace {

/// Leaves that turn as they fall: four frames, one below the other.
struct LeafRow {
    const char* name;
    int width, height;
    Colour colour;
};
constexpr LeafRow leafRows[] = {{"lacay", 12, 10, leaf},
                                {"lacay2", 18, 18, rose},
                                {"lacay3", 14, 14, amber},
                                {"lacay4", 14, 14, gold},
                                {"lacay5", 12, 12, white}};

void drawLeaves(Painter& p, const LeafRow& row) {
    const float width = static_cast<float>(row.width), height = static_cast<float>(row.height);
    for (int frame = 0; frame < 4; ++frame) {
        const Point middle{width / 2, height * (0.5f + static_cast<float>(frame))};
        // Tip to tip a leaf takes 0.84 of the frame's height, so at any turn it stays out of the
        // next frame.
        const float half = height * 0.42f;
        p.fill(
            petal({middle.x - half, middle.y}, {middle.x + half, middle.y}, half * (frame % 2 ? 0.5f : 0.95f))
                .turned(-30 + 40 * static_cast<float>(frame), middle),
            down(lighter(row.colour, 0.3f), row.colour));
    }
}

void drawSplash(Painter& p) {
    for (int frame = 0; frame < 2; ++frame) {
        // The second frame's ring is twice as wide, 4.8 instead of 2.4, about a middle 10 lower.
        const float y = 9 + 10 * static_cast<float>(frame), out = 2.4f + 2.4f * static_cast<float>(frame);
        p.fill(arc(6.5f, y, out, 200, 340, 0.9f), faded(haze, 0.9f));
        p.fill(circle(6.5f - out, y - 3, 0.7f).add(circle(6.5f + out, y - 4, 0.7f)), haze);
    }
}

void drawNightStar(Painter& p) {
    for (int frame = 0; frame < 3; ++frame) {
        // The points grow from 3 through 5 to 7, still inside the half frame of 8.
        p.fill(star(8, 8 + 16 * static_cast<float>(frame), 4, 3 + 2 * static_cast<float>(frame), 1),
               frame == 2 ? white : faded(cream, 0.85f));
    }
}

void drawFarShip(Painter& p) {
    p.fill(blob({{2, 12}, {10, 8}, {34, 7}, {46, 12}, {36, 18}, {8, 17}}), down(cream, honey));
    p.fill(blob({{16, 8}, {22, 2}, {32, 3}, {35, 8}}), down(white, sky));
    p.rim(ink, 0.6f);
}

void drawExhaust(Painter& p) {
    for (int frame = 0; frame < 2; ++frame) {
        // The wide end stays at 18 while the tip moves from 6 to 2, so the flame is longer in the
        // second frame.
        const float y = 4 + 8 * static_cast<float>(frame), tip = frame ? 2.0f : 6.0f;
        p.fill(limb({18, y}, 5, {tip, y}, 0.8f), across(faded(coral, 0.5f), gold));
    }
}

/// It goes on where it began: the client lays one beside the other.
void drawFog(Painter& p) {
    constexpr float length = 287;
    // Clouds -1 and 5 lie exactly 287 apart, as do 0 and 6, and each pair shares a height, since
    // -1 % 2 is -1 and counts as odd. So what one edge cuts off goes on at the other.
    for (int i = -1; i <= 6; ++i) {  // thin, so that what stands in it keeps its colours
        const float x = length * (static_cast<float>(i) + 0.5f) / 6;
        // Four layers of 0.025 add up to about 0.1 at a cloud's middle and thin out to one layer
        // at its rim.
        for (const float size : {1.0f, 0.8f, 0.6f, 0.4f})  // and without an edge
            p.fill(ellipse(x, i % 2 ? 35.0f : 41.0f, 70 * size, 8 * size), faded(white, 0.025f));
    }
}

void drawRays(Painter& p) {
    for (const float x : {34.0f, 74.0f, 108.0f}) {
        // Each ray widens from 16 to 34 on its way down and fades to the same colour at no
        // strength, so its hue holds to the end.
        p.fill(polygon({{x, 0}, {x + 16, 0}, {x - 18, 150}, {x - 52, 150}}),
               down(faded(rgb(0xFFF6D0), 0.28f), faded(rgb(0xFFF6D0), 0)));
    }
}

}  // namespace

void addWeather(ResourceMaker& maker) {
    for (const LeafRow& row : leafRows) {
        // The factor 4 must match the frames that drawLeaves draws; row is copied into the
        // function.
        maker.zoomPictures("/bg/" + std::string(row.name), row.width, row.height * 4,
                           [row](Painter& p) { drawLeaves(p, row); });
    }
    // The client cuts it into frames as high as the leaves that fell last: each still holds one flake.
    maker.zoomPictures("/bg/tuyet", 8, 36, [](Painter& p) {
        p.fill(circle(4, 5, 2.2f), white);
        // Spans 18 to 20, which falls in the second frame at each leaf height from 10 to 18.
        p.fill(circle(4, 19, 1), white);
    });
    maker.zoomPictures("/bg/mua", 13, 20, drawSplash);
    maker.zoomPictures("/bg/mua1", 12, 14, [](Painter& p) {
        p.fill(limb({11, 1}, 0.4f, {2, 12}, 1.2f), faded(haze, 0.9f));
    });
    maker.zoomPictures("/bg/mua2", 8, 10, [](Painter& p) {
        p.fill(limb({7, 1}, 0.3f, {1.4f, 8}, 0.8f), faded(haze, 0.6f));
    });
    maker.zoomPictures("/bg/sao", 16, 48, drawNightStar);
    maker.zoomPictures("/bg/ship", 48, 22, drawFarShip);
    maker.zoomPictures("/bg/fire1", 20, 16, drawExhaust);
    maker.zoomPictures("/bg/cham-tron1", 4, 4,
                       [](Painter& p) { p.fill(circle(2, 2, 1), faded(white, 0.7f)); });
    maker.zoomPictures("/bg/cham-tron2", 5, 5,
                       [](Painter& p) { p.fill(circle(2.5f, 2.5f, 1.6f), faded(white, 0.9f)); });
    maker.scaledPicture("/bg/fog0", 287, 80, drawFog);
    maker.scaledPicture("/bg/light", 128, 152, drawRays);
    maker.scaledPicture("/bg/trans", 4, 4, [](Painter& p) { p.fill(box(0, 0, 4, 4), faded(ink, 0.5f)); });
    maker.scaledPicture("/mainImage/myTexture2dwater1", 24, 4, [](Painter& p) {
        p.fill(curve({{2, 2.6f}, {12, 1.4f}, {22, 2.6f}}, 1.1f), faded(white, 0.55f));
    });
    maker.scaledPicture("/mainImage/myTexture2dwater2", 16, 3, [](Painter& p) {
        p.fill(curve({{2, 1.8f}, {8, 1}, {14, 1.8f}}, 0.8f), faded(white, 0.4f));
    });
}

}  // namespace practice
