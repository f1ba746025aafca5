/*
 * Registers the painted frames, buttons, text field, popup borders and bars with a ResourceMaker,
 * giving a path, a size and a function that paints the picture. Where a picture is one slice of a
 * wider shape, the whole shape is painted with its origin shifted and the picture's bounds cut off
 * the rest, so neighbouring slices join. Strips that hold several slices of one shape go through
 * piece, which paints a slice on a canvas of its own first. The functions handed to the maker
 * capture by copy, so they do not depend on loop variables.
 */
#include <cmath>
#include <numbers>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"

namespace practice {

using namespace palette;

namespace {

/// What a frame or button is made of, from its rim inwards.
struct Material {
    Colour rim, light, top, bottom;
};
constexpr Material paperMaterial{rgb(0x8B5E3C), rgb(0xFFF8EA), rgb(0xFFEED8), rgb(0xF7D3A2)};
constexpr Material mintMaterial{rgb(0x4C8A55), rgb(0xF1FFE9), rgb(0xD6F5CC), rgb(0xA3DB9B)};

/// A plate with a thin rim, a bright upper edge and a darker foot.
void plate(Painter& p, float x, float y, float width, float height, float radius, const Material& material) {
    // Four layers, each covering part of the one before, so their order counts. With y 0 and
    // height 24 the foot fills 1 to 23, the light 1 to 21 and the face 2 to 21: one unit of light
    // stays visible at the top and two units of the foot at the bottom.
    p.fill(roundBox(x, y, width, height, radius), material.rim);
    p.fill(roundBox(x + 1, y + 1, width - 2, height - 2, radius - 1), darker(material.bottom, 0.14f));
    p.fill(roundBox(x + 1, y + 1, width - 2, height - 4, radius - 1), material.light);
    p.fill(roundBox(x + 1, y + 2, width - 2, height - 5, radius - 1), down(material.top, material.bottom));
}

/// One piece of a larger drawing, placed on a strip.
template <typename Draw>
void piece(Painter& strip, float stripX, float stripY, float width, float height, float fromX, float fromY,
           Draw draw) {
    // A canvas as small as the slice cuts off what the drawing puts beyond it; painted straight
    // onto the strip, a whole box would run over the neighbouring pieces. It takes the strip's
    // scale so that a unit has the same size on both.
    Painter part(width, height, static_cast<int>(strip.scale));
    part.moveOrigin(-fromX, -fromY);
    draw(part);
    strip.paste(part, stripX, stripY);
}

/// A ring of nine dots; one after the other is the brightest.
void addWaitingIcon(ResourceMaker& maker) {
    constexpr int frames = 9;
    maker.scaledPicture("/mainImage/myTexture2df", 16, 16 * frames, [](Painter& p) {
        for (int frame = 0; frame < frames; ++frame) {
            p.moveOrigin(0, static_cast<float>(frame) * 16);
            for (int dot = 0; dot < frames; ++dot) {
                const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(dot) / frames;
                // Frames since this dot was the brightest. Adding frames before the remainder
                // keeps it from going negative: in frame 2, dot 5 gives (2 - 5 + 9) % 9 = 6 and a
                // strength of one third.
                const int age = (frame - dot + frames) % frames;
                const float strength = 1 - static_cast<float>(age) / frames;
                const float x = 8 + 5.8f * std::sin(angle), y = 8 - 5.8f * std::cos(angle);
                // Dots lie 5.8 units from the middle and have a radius of at most 1.9, together
                // 7.7, so they stay inside their own frame of 16 by 16.
                p.fill(circle(x, y, 0.9f + strength), mix(faded(moss, 0.45f), gold, strength));
            }
        }
    });
}

void addButtons(ResourceMaker& maker) {
    constexpr const char* slices[] = {"left", "mid", "right"};
    for (int pressed = 0; pressed < 2; ++pressed) {
        const Material& material = pressed ? mintMaterial : paperMaterial;
        for (int slice = 0; slice < 3; ++slice) {
            // The same plate of 30 units is painted for each slice, shifted left by 0, 10 or 20.
            // Its corner radius of 6 is less than a slice, so the middle slice has straight edges.
            maker.scaledPicture("/mainImage/btn" + std::to_string(pressed) + slices[slice], 10, 24,
                                [=](Painter& p) {
                                    p.moveOrigin(-10.0f * static_cast<float>(slice), 0);
                                    plate(p, 0, 0, 30, 24, 6, material);
                                });
        }
        // The paths mark the pressed state in different ways: 0 or 1, an f before the final 2, a
        // capital F, or 1 or 2. One shared suffix would not fit them.
        const char* suffix = pressed ? "f" : "";
        maker.scaledPicture("/mainImage/myTexture2dbtnl" + std::string(suffix), 70, 26,
                            [=](Painter& p) { plate(p, 0, 0, 70, 25, 6, material); });
        maker.scaledPicture("/mainImage/myTexture2dbtnl" + std::string(suffix) + "2", 36, 21,
                            [=](Painter& p) { plate(p, 0, 0, 36, 20.5f, 5, material); });
        maker.scaledPicture(pressed ? "/mainImage/myTexture2dnutF" : "/mainImage/myTexture2dnut", 34, 24,
                            [=](Painter& p) { plate(p, 0, 0, 34, 24, 7, material); });
        maker.scaledPicture("/mainImage/myTexture2dbtMenu" + std::to_string(pressed + 1), 58, 58,
                            [=](Painter& p) {
                                plate(p, 0, 0, 58, 58, 8, material);
                                p.shade(roundBox(4, 5, 50, 46, 5), faded(material.light, 0.55f));
                            });
    }
}

void addTextField(ResourceMaker& maker) {
    // Two rows of three slices: the field at rest, then the one that takes what is typed.
    maker.scaledPicture("/mainImage/myTexture2dtf", 29, 162, [](Painter& p) {
        for (int focused = 0; focused < 2; ++focused) {
            for (int slice = 0; slice < 3; ++slice) {
                // Slices are stacked in steps of 27: the last one of the focused field starts at
                // (3 + 2) * 27 = 135 and shows the field from x 58 on.
                const float top = static_cast<float>(focused * 3 + slice) * 27;
                piece(p, 0, top, 29, 27, static_cast<float>(slice) * 29, 0, [&](Painter& field) {
                    field.fill(roundBox(0, 0, 87, 27, 6), focused ? moss : bark);
                    field.fill(roundBox(1, 1, 85, 25, 5), focused ? white : rgb(0xC08A58));
                    // A shadow under the upper rim. The next fill starts at y 3 and hides the
                    // lower part of it, so about two units remain.
                    field.fill(roundBox(1, 1, 85, 4, 2), faded(bark, focused ? 0.12f : 0.3f));
                    field.fill(roundBox(1, 3, 85, 23, 5), focused ? white : rgb(0xC9965F));
                });
            }
        }
    });
    // Higher than its cross: the client lays its middle too low.
    maker.scaledPicture("/mainImage/myTexture2der", 12, 15, [](Painter& p) {
        p.fill(circle(6, 6, 5.5f), oak);
        p.fill(line({{4, 4}, {8, 8}}, 1.6f).add(line({{8, 4}, {4, 8}}, 1.6f)), cream);
    });
}

/// Eight pieces of ten by ten units: corners and edges of a box whose inside the client fills itself.
void addPopupStrip(ResourceMaker& maker, const std::string& path, Colour rim, Colour light, Colour inside) {
    // Where a piece lies in the box, row by row without the middle at (10, 10). The index is also
    // the place on the strip: piece 4, the right edge, lands at y 40.
    constexpr Point pieces[] = {{0, 0}, {10, 0}, {20, 0}, {0, 10}, {20, 10}, {0, 20}, {10, 20}, {20, 20}};
    maker.scaledPicture(path, 10, 80, [=](Painter& p) {
        for (int i = 0; i < 8; ++i) {
            piece(p, 0, static_cast<float>(i) * 10, 10, 10, pieces[i].x, pieces[i].y, [&](Painter& frame) {
                frame.fill(roundBox(0, 0, 30, 30, 7), rim);
                frame.fill(roundBox(1, 1, 28, 28, 6), light);
                frame.fill(roundBox(2, 2, 26, 26, 5), inside);  // texts reach close to the edge
            });
        }
    });
}

void addPopups(ResourceMaker& maker) {
    addPopupStrip(maker, "/mainImage/myTexture2dimgPopup", wood, rgb(0xF3C78F), paper);
    addPopupStrip(maker, "/mainImage/myTexture2dimgPopup2", rgb(0x4C8A55), rgb(0xDDF8D2), mint);
    maker.scaledPicture("/mainImage/myTexture2dbd3", 7, 6, [](Painter& p) {
        // The centre lies on the right edge and one unit below the bottom, so what shows is the
        // upper left quarter of the disc: a black rim one unit wide around white.
        p.fill(circle(7, 7, 7), rgb(0));
        p.fill(circle(7, 7, 6), rgb(0xFFFFFF));
    });
    maker.scaledPicture("/mainImage/myTexture2dgocnhon", 9, 8, [](Painter& p) {
        p.fill(polygon({{0, 0}, {9, 0}, {8.4f, 8}}), rgb(0));
        p.fill(polygon({{1.6f, -0.5f}, {7.9f, -0.5f}, {7.5f, 5.6f}}), rgb(0xFFFFFF));
    });
}

/// The client draws the sides of this frame and leaves its corners and the middle of its edges to pictures.
void addTabFrame(ResourceMaker& maker) {
    constexpr Colour frameRim = rgb(0x8E855B), frameLight = rgb(0xDFD08F), frameInside = rgb(0xF0E6C3);
    constexpr float length = 200;  // of the sides, beyond every picture
    const auto frame = [=](Painter& p, float x, float y, float radius) {
        p.fill(roundBox(x, y, length, length, radius), frameRim);
        p.fill(roundBox(x + 1, y + 1, length - 2, length - 2, radius - 1), frameLight);
        p.fill(roundBox(x + 3, y + 3, length - 6, length - 6, radius - 2), frameInside);
    };

    struct Corner {
        bool right, bottom;
        float besideX, besideY;  // how far the picture reaches out of the frame
    };
    constexpr Corner corners[] = {
        {false, false, 3, 2}, {false, true, 3, 2}, {true, false, 2, 2}, {true, true, 3, 1}};
    constexpr float width = 24, height = 15;
    for (int i = 0; i < 4; ++i) {
        const Corner& corner = corners[i];
        maker.scaledPicture(
            "/mainImage/myTexture2dgoc" + std::to_string(i + 1), width, height, [=](Painter& p) {
                // On the right or bottom the box is placed by its far edge: for the fourth corner
                // x is 24 - 3 - 200 = -179, which puts the frame's right edge at 21.
                frame(p, corner.right ? width - corner.besideX - length : corner.besideX,
                      corner.bottom ? height - corner.besideY - length : corner.besideY, 8);
                // Shapes are given for the upper left corner, moved by the margin and then
                // mirrored about the picture's middle. In the fourth picture the knob's centre (3,
                // 3.5) becomes (6, 4.5) and then (18, 10.5), again 3 and 3.5 units from the
                // frame's corner at (21, 14). Moving after mirroring would shift it the wrong way.
                const auto turn = [&](Shape shape) {
                    shape = shape.moved(corner.besideX, corner.besideY);
                    return shape.scaled(corner.right ? -1.0f : 1.0f, corner.bottom ? -1.0f : 1.0f,
                                        {width / 2, height / 2});
                };
                // The upper edge's light reaches past the frame's right corner: a knob covers its end.
                p.fill(turn(circle(3, 3.5f, 4.5f)), frameRim);
                p.fill(turn(circle(3, 3.5f, 3.5f)), moss);
                p.fill(turn(circle(3, 3.5f, 2)), gold);
            });
    }

    for (int bottom = 0; bottom < 2; ++bottom) {
        maker.scaledPicture(
            "/mainImage/myTexture2dgoc" + std::to_string(5 + bottom), 68, 10, [=](Painter& p) {
                // Starting at x -100, the box has both its sides far outside the 68 units shown,
                // so a straight stretch of edge remains. For the lower picture y is -190, which
                // puts the two bottom edges together.
                frame(p, -length / 2, bottom ? 10 - length : 0, 8);
                if (bottom) return;  // a dialog has its buttons there
                // The ornament is symmetrical about x 14; moved by 20 it sits at 34, the middle of
                // the picture.
                const auto turn = [](Shape shape) { return shape.moved(20, 0); };
                p.fill(turn(blob({{1, 5}, {7, 2}, {13, 4}, {7, 7}})), moss);
                p.fill(turn(blob({{27, 5}, {21, 2}, {15, 4}, {21, 7}})), moss);
                p.fill(turn(line({{3, 4.8f}, {11, 4.4f}}, 0.7f).add(line({{25, 4.8f}, {17, 4.4f}}, 0.7f))),
                       mint);
                p.fill(turn(circle(14, 4, 3)), frameRim);
                p.fill(turn(circle(14, 4, 2)), gold);
            });
    }
}

void addBorders(ResourceMaker& maker) {
    // The corner of the orange box; the client mirrors it.
    for (const char* number : {"0", "1", "2"}) {
        maker.scaledPicture("/mainImage/myTexture2dbd" + std::string(number), 16, 16, [](Painter& p) {
            p.fill(roundBox(0, 0, 40, 40, 8), rgb(0xCE5E0C));
            p.fill(roundBox(2, 2, 40, 40, 6), rgb(0xDAC9B4));
            p.fill(circle(8, 8, 2.2f), rgb(0xCE5E0C));
            p.fill(circle(7.7f, 7.6f, 1.1f), gold);
        });
    }
    addTabFrame(maker);
    maker.scaledPicture("/mainImage/myTexture2dcheck", 12, 12, [](Painter& p) {
        p.fill(roundBox(0, 0, 12, 12, 3), wood);
        p.fill(roundBox(1, 1, 10, 10, 2), cream);
        p.fill(line({{3, 6.5f}, {5.2f, 8.6f}, {9, 3.6f}}, 1.8f), moss);
    });
}

void addProgressBar(ResourceMaker& maker) {
    // Back and filling of the bar: cap, middle, cap.
    for (const int kind : {0, 2}) {
        for (int slice = 0; slice < 3; ++slice) {
            maker.scaledPicture(
                "/mainImage/myTexture2dlineColor" + std::to_string(kind) + std::to_string(slice), 15, 13,
                [=](Painter& p) {
                    p.moveOrigin(-15.0f * static_cast<float>(slice), 0);
                    if (kind == 2) {
                        p.fill(roundBox(0, 0, 45, 13, 6.5f), bark);
                        p.fill(roundBox(1.5f, 1.5f, 42, 10, 5), rgb(0x7A5236));
                        return;
                    }
                    // Inset by 2 units, a little more than the back's rim of 1.5, so a thin line
                    // of the back's inside stays visible around the filling.
                    p.fill(roundBox(2, 2, 41, 9, 4.5f), down(rgb(0xA8E08A), grass));
                    p.fill(roundBox(4, 3.2f, 37, 2, 1), faded(white, 0.5f));
                });
        }
    }
    maker.scaledPicture("/mainImage/myTexture2dstat", 7, 21, [](Painter& p) {
        constexpr Colour lamps[] = {coral, gold, leaf};
        for (int i = 0; i < 3; ++i) {
            // Middles at 3.5, 10.5 and 17.5. A radius of 3.4 keeps a lamp within its 7 units,
            // clear of the next.
            const float y = static_cast<float>(i) * 7 + 3.5f;
            p.fill(circle(3.5f, y, 3.4f), darker(lamps[i], 0.5f));
            p.fill(circle(3.5f, y, 2.6f), lamps[i]);
            p.fill(circle(2.8f, y - 0.8f, 0.9f), faded(white, 0.8f));
        }
    });
}

}  // namespace

void addFrames(ResourceMaker& maker) {
    addWaitingIcon(maker);
    addButtons(maker);
    addTextField(maker);
    addPopups(maker);
    addBorders(maker);
    addProgressBar(maker);
}

}  // namespace practice
