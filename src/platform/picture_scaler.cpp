/*
 * Brings a picture to an area of the screen and exchanges red and blue on the way. A picture of
 * the area's own size is copied; any other is fitted into the middle, each pixel mixed from its
 * neighbours, first across and then down. A copy of the last picture shows which rows have
 * changed, and only the area's rows that rest on those are written, so the others must still be in
 * the area from before.
 */
#include "platform/picture_scaler.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace platform {

namespace {

void copyPixels(const Pixels& picture, const PictureScaler::Area& area) {
    const int width = picture.width;  // of its own, so that the compiler takes several pixels at once
    for (int y = 0; y < picture.height; ++y) {
        const std::uint8_t* const from = picture.at(0, y);
        std::uint8_t* const to = area.at(0, y);
        for (int x = 0; x < width; ++x) {
            std::uint32_t pixel = 0;
            std::memcpy(&pixel, from + x * 4, sizeof pixel);
            // Green stays, red and blue change places, and the alpha byte becomes zero.
            pixel = (pixel & 0xff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
            std::memcpy(to + x * 4, &pixel, sizeof pixel);
        }
    }
}

}  // namespace

Fit fitInto(int pictureWidth, int pictureHeight, int areaWidth, int areaHeight) {
    const float scale = std::min(static_cast<float>(areaWidth) / static_cast<float>(pictureWidth),
                                 static_cast<float>(areaHeight) / static_cast<float>(pictureHeight));
    // An area without width or height gets the default fit, whose scale of 1 keeps pointInPicture
    // from dividing by zero. Otherwise the tighter side decides: 320 by 200 in 1000 by 800 gets
    // 3.125, with 87.5 left above and below.
    if (!(scale > 0)) return {};
    return {(static_cast<float>(areaWidth) - static_cast<float>(pictureWidth) * scale) / 2,
            (static_cast<float>(areaHeight) - static_cast<float>(pictureHeight) * scale) / 2, scale};
}

std::pair<int, int> pointInPicture(const Fit& fit, int areaX, int areaY) {
    const auto scaled = [&](int place, float start) {
        // Rounds down, so that a point just left of the picture gives -1 and not column 0.
        return static_cast<int>(std::floor((static_cast<float>(place) - start) / fit.scale));
    };
    return {scaled(areaX, fit.x), scaled(areaY, fit.y)};
}

void PictureScaler::bring(const Pixels& picture, const Area& area, bool holdsLast) {
    if (area.width == picture.width && area.height == picture.height) {
        // Forgets the last picture, so that the next scaled one begins afresh.
        last = {};
        return copyPixels(picture, area);
    }
    // Only the picture's size is compared here, so the caller must not pass holdsLast once the
    // area has changed its size or lost its contents.
    if (!holdsLast || last.width != picture.width || last.height != picture.height) begin(picture, area);
    findChanges(picture);
    const Fit fit = fitInto(picture.width, picture.height, area.width, area.height);
    int y = static_cast<int>(fit.y);
    for (const Place place : rows) {
        const int next = std::min(place.first + 1, picture.height - 1);
        // A row of the area is mixed from two rows of the picture and is due when either has
        // changed; the last row is its own neighbour.
        if (changed[place.first] || changed[static_cast<std::size_t>(next)])
            mix(stretchedRow(place.first), stretchedRow(next), place.share,
                area.at(static_cast<int>(fit.x), y));
        ++y;
    }
    std::ranges::fill(changed, false);
}

void PictureScaler::begin(const Pixels& picture, const Area& area) {
    // Blackens the margins too, which are not written again until the next beginning.
    for (int y = 0; y < area.height; ++y) std::fill_n(area.at(0, y), area.width * 4, 0);
    const Fit fit = fitInto(picture.width, picture.height, area.width, area.height);
    columns = placesOf(picture.width, fit.scaled(picture.width));
    rows = placesOf(picture.height, fit.scaled(picture.height));
    last = Pixels(picture.width, picture.height);
    // All rows are marked, since a clear black one would equal the empty copy and be passed over.
    changed.assign(static_cast<std::size_t>(picture.height), true);
    // The extra entry repeats the last pixel, so that first + 1 exists at the right edge.
    wide.resize(static_cast<std::size_t>(picture.width) + 1);
    for (Stretched& row : stretched) row.colours.resize(columns.size() * 4);
}

void PictureScaler::findChanges(const Pixels& picture) {
    const std::size_t rowSize = static_cast<std::size_t>(picture.width) * 4;
    for (int y = 0; y < picture.height; ++y) {
        if (std::memcmp(last.at(0, y), picture.at(0, y), rowSize) == 0) continue;
        std::memcpy(last.at(0, y), picture.at(0, y), rowSize);
        changed[static_cast<std::size_t>(y)] = true;
    }
    // The stretched rows may stem from the picture before; -1 matches no row, so they are made
    // again.
    for (Stretched& row : stretched) row.y = -1;
}

void PictureScaler::mix(const std::uint16_t* upper, const std::uint16_t* lower, int lowerShare,
                        std::uint8_t* to) const {
    const std::size_t count = columns.size() * 4;
    // The shares add up to 256, so the sum is at most 255 * 256 = 65280 and fits 16 bits.
    const int upperShare = 256 - lowerShare;
    for (std::size_t i = 0; i < count; ++i)
        to[i] = static_cast<std::uint16_t>(upper[i] * upperShare + lower[i] * lowerShare) >> 8;
}

std::vector<PictureScaler::Place> PictureScaler::placesOf(int length, int scaledLength) {
    std::vector<Place> places;
    for (int i = 0; i < scaledLength; ++i) {
        // Matches middles with middles. For 2 pixels on 4, the second one lies at 0.25, which
        // gives 64 of 256: first 0, share 64. The outer ones are clamped to the edge pixels.
        const double middle = (i + 0.5) * length / scaledLength - 0.5;
        const int place = static_cast<int>(std::clamp(middle, 0.0, length - 1.0) * 256);
        places.push_back({static_cast<std::uint16_t>(place / 256), static_cast<std::uint16_t>(place % 256)});
    }
    return places;
}

/// All colours of a pixel are mixed in one go.
const std::uint16_t* PictureScaler::stretchedRow(int y) {
    constexpr std::uint64_t colours = 0x00ff00ff00ff00ff;
    // Two neighbouring rows differ in y % 2, so the second does not overwrite the first before
    // both are mixed, and both remain for the area's next row.
    Stretched& row = stretched[static_cast<std::size_t>(y % 2)];
    std::uint16_t* const to = row.colours.data();
    if (std::exchange(row.y, y) == y) return to;
    const std::uint8_t* const from = last.at(0, y);
    const std::size_t width = wide.size() - 1;
    for (std::size_t x = 0; x < width; ++x) {
        std::uint32_t rgba = 0;
        std::memcpy(&rgba, from + x * 4, sizeof rgba);
        const std::uint64_t pixel = rgba;
        // Spreads blue, green and red, from the lowest, over 16 bits each, which leaves room to
        // multiply all of them by up to 256 at once without a carry.
        wide[x] = (pixel >> 16 & 0xff) | (pixel & 0xff00) << 8 | (pixel & 0xff) << 32;
    }
    wide[width] = wide[width - 1];
    for (std::size_t x = 0; x < columns.size(); ++x) {
        const auto [first, share] = columns[x];
        const std::uint64_t mixed = (wide[first] * (256U - share) + wide[first + 1U] * share) >> 8 & colours;
        std::memcpy(to + x * 4, &mixed, sizeof mixed);
    }
    return to;
}

}  // namespace platform
