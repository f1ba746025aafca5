#include "panels/item_row.h"

#include "base/not_built.h"

int qualityColour(const Item&) {
    NOT_BUILT();
}

int itemNameFont(const Item&, int) {
    NOT_BUILT();
}

std::string itemNameText(const Item&) {
    NOT_BUILT();
}

std::string itemOptionText(const Item&, OptionLine) {
    NOT_BUILT();
}

int itemOptionFont(const Item&) {
    NOT_BUILT();
}

int itemStarCount(const Item&) {
    NOT_BUILT();
}

int itemIconBoxColour(const Item&, int) {
    NOT_BUILT();
}

void paintGlowRing(int, int, int, int, int, int, int, DrawSurface&) {
    NOT_BUILT();
}

int glowOffsetX(int, int, int, int) {
    NOT_BUILT();
}

int glowOffsetY(int, int, int, int) {
    NOT_BUILT();
}
