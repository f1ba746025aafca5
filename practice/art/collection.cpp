#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"

namespace practice {

using namespace palette;

namespace {

constexpr int cardKinds = 7;
constexpr Colour kindColours[cardKinds] = {leaf, sky, gold, coral, lilac, honey, mint};
constexpr Colour panelTop = rgb(0xFFEED8), panelBottom = rgb(0xF7D3A2);

/// The picture of the selected card stands on top, the arc of cards below it.
void drawWindow(Painter& p) {
    p.fill(roundBox(0, 0, 200, 219, 12), wood);
    p.fill(roundBox(2, 2, 196, 213, 10), down(panelTop, panelBottom));
    p.fill(roundBox(24, 10, 152, 116, 8), wood);
    p.fill(roundBox(26, 12, 148, 112, 7), down(night, lake));
    p.fill(ellipse(100, 122, 90, 14)
               .cut(box(0, 100, 26, 40))
               .cut(box(174, 100, 26, 40))
               .cut(box(0, 124, 200, 20)),
           down(grass, pine));
}

void drawPageArrow(Painter& p, bool forward) {
    const Shape arrow = polygon({{1, 6}, {10, 0.8f}, {10, 11.2f}});
    p.fill(forward ? arrow.mirrored(6) : arrow, down(gold, amber));
    p.rim(bark, 0.8f);
}

void drawEmptyCells(Painter& p) {
    for (const float y : {0.0f, 30.0f}) {
        p.fill(roundBox(0, y, 30, 30, 7), y > 0 ? amber : wood);
        p.fill(roundBox(1.6f, y + 1.6f, 26.8f, 26.8f, 5.6f), darker(panelBottom, 0.15f));
    }
}

/// A card for each kind, the frame of the selected one and the mark of one in use.
void drawCards(Painter& p) {
    for (int kind = 0; kind < cardKinds; ++kind) {
        p.moveOrigin(0, 28 * static_cast<float>(kind));
        p.fill(roundBox(0, 0, 28, 28, 6), darker(kindColours[kind], 0.4f));
        p.fill(roundBox(1.4f, 1.4f, 25.2f, 25.2f, 5),
               down(lighter(kindColours[kind], 0.6f), kindColours[kind]));
    }
    p.moveOrigin(0, 28 * cardKinds);
    p.fill(roundBox(0, 0, 28, 28, 6).cut(roundBox(2, 2, 24, 24, 4.4f)), gold);
    p.moveOrigin(0, 28 * (cardKinds + 1));
    p.fill(circle(23, 5, 4.6f), pine);
    p.fill(line({{21, 5}, {22.6f, 6.8f}, {25.2f, 3.2f}}, 1.2f), white);
}

void drawCover(Painter& p) {
    p.fill(roundBox(0, 0, 28, 28, 6), rgb(0x3B2B3A, 0.6f));
    p.fill(ring(14, 11.4f, 4, 1.8f), ash);
    p.fill(roundBox(8.4f, 12, 11.2f, 9, 2), ash);
    p.fill(circle(14, 16.4f, 1.4f), ink);
}

void drawRoundPlate(Painter& p) {
    p.fill(circle(8.5f, 8.5f, 8.4f), wood);
    p.fill(circle(8.5f, 8.1f, 7.2f), down(panelTop, honey));
}

void drawFilterButton(Painter& p) {
    drawRoundPlate(p);
    p.fill(polygon({{4.4f, 5}, {12.6f, 5}, {9.6f, 8.6f}, {9.6f, 12.4f}, {7.4f, 11.2f}, {7.4f, 8.6f}}), moss);
}

void drawLeaveButton(Painter& p) {
    drawRoundPlate(p);
    p.fill(line({{5.8f, 5.4f}, {11.2f, 10.8f}}, 1.8f).add(line({{11.2f, 5.4f}, {5.8f, 10.8f}}, 1.8f)), red);
}

void drawListSign(Painter& p) {
    p.fill(polygon({{8.5f, 3.8f}, {12.4f, 8.6f}, {4.6f, 8.6f}}).add(box(7.2f, 8, 2.6f, 4.6f)), lake);
}

void drawKindBadge(Painter& p, int kind) {
    p.fill(roundBox(0, 0, 22, 12, 5), darker(kindColours[kind], 0.45f));
    p.fill(roundBox(1, 1, 20, 9.6f, 4), down(lighter(kindColours[kind], 0.4f), kindColours[kind]));
    for (int i = 0; i <= kind % 3; ++i) {
        const float x = 11 + 5 * (static_cast<float>(i) - static_cast<float>(kind % 3) / 2);
        p.fill(star(x, 5.8f, 5, 2.6f, 1.1f), white);
    }
}

void drawDescriptionBox(Painter& p) {
    p.fill(roundBox(0, 0, 125, 88, 7), wood);
    p.fill(roundBox(1.4f, 1.4f, 122.2f, 84.6f, 6), rgb(0x33231D, 0.96f));
}

void drawGaugeFrame(Painter& p) {
    p.fill(roundBox(0, 0, 7, 70, 3), bark);
}
void drawGaugeFilling(Painter& p) {
    p.fill(roundBox(1, 1, 5, 68, 2), down(gold, leaf));
}

void drawCollectionBar(Painter& p) {
    p.fill(roundBox(0, 0, 120, 18, 8), wood);
    p.fill(roundBox(1.2f, 1.2f, 117.6f, 15, 7), down(panelTop, honey));
    p.fill(roundBox(12, 4, 96, 9, 4), bark);
}

void drawSparkles(Painter& p) {
    constexpr float sizes[] = {1.8f, 3.4f, 5.2f, 3.8f, 2};
    for (int frame = 0; const float size : sizes)
        p.fill(star(5.5f, 5.5f + 11 * static_cast<float>(frame++), 4, size, size * 0.28f), white);
}

struct CollectionPicture {
    int number;
    int width, height;
    void (*draw)(Painter&);
};
constexpr CollectionPicture collectionPictures[] = {
    {0, 200, 219, drawWindow},
    {1, 12, 12, [](Painter& p) { drawPageArrow(p, false); }},
    {2, 12, 12, [](Painter& p) { drawPageArrow(p, true); }},
    {3, 30, 60, drawEmptyCells},
    {4, 9, 7,
     [](Painter& p) {
         p.fill(polygon({{4.5f, 0.4f}, {8.6f, 6.6f}, {0.4f, 6.6f}}), amber);
     }},
    {5, 28, 28, drawCover},
    {6, 17, 17, drawRoundPlate},
    {14, 17, 17, drawListSign},
    {15, 17, 17, drawLeaveButton},
    {16, 17, 17, drawFilterButton},
    {17, 28, 28 * (cardKinds + 2), drawCards},
    {18, 125, 88, drawDescriptionBox},
    {19, 7, 70, drawGaugeFilling},
    {20, 120, 18, drawCollectionBar},
    {21, 94, 8, [](Painter& p) { p.fill(roundBox(0, 0.4f, 94, 7.2f, 3), down(mint, grass)); }},
    {22, 7, 70, drawGaugeFrame},
    {23, 11, 55, drawSparkles},
};

}  // namespace

void addCollection(ResourceMaker& maker) {
    constexpr int firstBadge = 7;
    const auto path = [](int number) { return "/radar/" + std::to_string(number); };
    for (const CollectionPicture& row : collectionPictures)
        maker.scaledPicture(path(row.number), row.width, row.height, row.draw);
    for (int kind = 0; kind < cardKinds; ++kind)
        maker.scaledPicture(path(firstBadge + kind), 22, 12, [=](Painter& p) { drawKindBadge(p, kind); });
}

}  // namespace practice
