/*
 * Finds room for pictures in shared pages or gives them a texture of their own, and takes the room
 * back when the last holder lets go. TexturePages::add puts a border around a small picture, asks
 * each allowed page for a place and makes a new page when none has one. A page divides its height
 * into shelves and each shelf's width into gaps. The destructor of TexturePlace returns the place
 * to its page, while a picture that stands alone lowers the shared pixel count instead.
 */
#include "gfx/texture_pages.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "host/client_instance.h"
#include "platform/platform.h"
#include "platform/renderer.h"

namespace {

// Compared with the size before the border is added, so a packed picture takes at most 522 by 522
// pixels of a page and fits into any empty one.
constexpr int largestPacked = 520;  // the atlas pictures at zoom 2 among them
constexpr int pictureBorder = 1;

/// With its outermost pixels once more around it, so that a picture at a fraction of a pixel shows no
/// neighbour.
platform::Pixels withBorder(const platform::Pixels& pixels) {
    platform::Pixels result(pixels.width + 2 * pictureBorder, pixels.height + 2 * pictureBorder);
    for (int y = 0; y < result.height; ++y) {
        // The clamp repeats the first and last row: for a picture 3 high, the rows 0 to 4 of the
        // result come from 0, 0, 1, 2, 2. The picture needs at least one pixel in each direction.
        const int row = std::clamp(y - pictureBorder, 0, pixels.height - 1);
        std::memcpy(result.at(pictureBorder, y), pixels.at(0, row),
                    static_cast<std::size_t>(pixels.width) * 4);
        // A pixel is 4 bytes. These two copies fill the left and right border, and on the first
        // and last row also the corners.
        std::memcpy(result.at(0, y), pixels.at(0, row), 4);
        std::memcpy(result.at(result.width - 1, y), pixels.at(pixels.width - 1, row), 4);
    }
    return result;
}

}  // namespace

TexturePlace::TexturePlace(platform::Renderer& pixelReader, platform::TexturePtr pixels, int left, int top,
                           int w, int h, std::shared_ptr<TexturePage> ownerPage)
    : texture(std::move(pixels)),
      x(left),
      y(top),
      width(w),
      height(h),
      renderer(pixelReader),
      page(std::move(ownerPage)) {}

TexturePlace::~TexturePlace() {
    // Undoes the shift that add made, so the page gets back the bordered rectangle it handed out.
    // The height is not needed, because the shelf knows its own.
    if (page) page->giveBack({x - pictureBorder, y - pictureBorder}, width + 2 * pictureBorder);
}

platform::Pixels TexturePlace::read() const {
    return renderer.readPixels(*texture, {x, y, width, height});
}

TexturePlacePtr TexturePages::add(const platform::Pixels& pixels, const PictureRoom& room) {
    platform::Renderer& renderer = *client.platform().renderer;
    const int width = pixels.width, height = pixels.height;
    if (std::max(width, height) > largestPacked) return addAlone(pixels, room.pixelsAlone);
    const platform::Pixels bordered = withBorder(pixels);
    const auto placeIn = [&](const std::shared_ptr<TexturePage>& page) -> TexturePlacePtr {
        const auto place = page->take(bordered.width, bordered.height);
        if (!place) return nullptr;
        renderer.update(*page->texture, place->x, place->y, bordered);
        return std::make_shared<TexturePlace>(renderer, page->texture, place->x + pictureBorder,
                                              place->y + pictureBorder, width, height, page);
    };
    // The limit also decides where to look: pictures with a small room use the first pages only,
    // even when later ones have space.
    for (std::size_t i = 0; i < std::min(pages.size(), room.pages); ++i) {
        if (TexturePlacePtr place = placeIn(pages[i])) return place;
    }
    // Pages made for the game's own pictures count here too, since all share one list.
    if (pages.size() >= room.pages) throw std::runtime_error("the pictures take too much memory");
    platform::TexturePtr texture = renderer.createPage(TexturePage::side, TexturePage::side);
    return placeIn(pages.emplace_back(std::make_shared<TexturePage>(std::move(texture))));
}

/// A server may send any number of pictures, and each can be large although it was small on the way.
TexturePlacePtr TexturePages::addAlone(const platform::Pixels& pixels, std::int64_t mostPixels) {
    const std::int64_t area = std::int64_t{pixels.width} * pixels.height;
    // Checked before the texture is made, so a refused picture costs no texture. The area is
    // worked out in 64 bits, where two large sides cannot overflow.
    if (*pixelsAlone + area > mostPixels) throw std::runtime_error("the pictures take too much memory");
    platform::Renderer& renderer = *client.platform().renderer;
    auto* const place =
        new TexturePlace(renderer, renderer.createTexture(pixels), 0, 0, pixels.width, pixels.height);
    *pixelsAlone += area;
    // The deleter holds its own share of the counter, so it can still count down after the
    // TexturePages is gone. The area is added before the pointer is built, because the deleter
    // also runs if building it fails.
    return {place, [count = pixelsAlone, area](const TexturePlace* gone) {
                *count -= area;
                delete gone;
            }};
}

const TexturePlace& TexturePages::white() {
    // Made at the first call and then held by the member, so its place is not given back while
    // this object lives.
    if (!whitePixel) {
        platform::Pixels pixel(1, 1);
        pixel.rgba.assign(4, 255);
        whitePixel = add(pixel, roomForOwn);
    }
    return *whitePixel;
}

// Heights are rounded up to steps of 8 so that pictures of similar height can share a shelf. A
// height of 20 asks for 24 and accepts shelves from 20 to 30 in the first round. The second round
// is reached only when no new shelf fits, and then accepts any shelf that is high enough.
std::optional<TexturePage::Place> TexturePage::take(int width, int height) {
    const auto heightLeft = [&] {
        return side - (shelves.empty() ? 0 : shelves.back().y + shelves.back().height);
    };
    // A shelf that fits well, then a new one, then any that is high enough.
    constexpr int heightStep = 8;
    const int shelfHeight = (height + heightStep - 1) / heightStep * heightStep;
    for (const int highest : {shelfHeight + shelfHeight / 4, side}) {
        for (Shelf& shelf : shelves) {
            if (shelf.height < height || shelf.height > highest) continue;
            if (const auto place = takeFrom(shelf, width)) return place;
        }
        if (heightLeft() >= height) {
            // The last shelf may be lower than the rounded height: with 18 rows left, a picture 17
            // high gets a shelf of 18 and not 24.
            const int newHeight = std::min(shelfHeight, heightLeft());
            return takeFrom(shelves.emplace_back(Shelf{side - heightLeft(), newHeight, {{0, side}}}), width);
        }
    }
    return std::nullopt;
}

// Takes the leftmost gap that is wide enough and cuts the place from its left end: 22 from {0,
// 2048} leaves {22, 2026}. A gap that is used up is removed, so no gap has width 0.
std::optional<TexturePage::Place> TexturePage::takeFrom(Shelf& shelf, int width) {
    const auto gap = std::ranges::find_if(shelf.gaps, [&](const Gap& free) { return free.width >= width; });
    if (gap == shelf.gaps.end()) return std::nullopt;
    const Place place{gap->x, shelf.y};
    *gap = {gap->x + width, gap->width - width};
    if (gap->width == 0) shelf.gaps.erase(gap);
    return place;
}

void TexturePage::giveBack(Place place, int width) {
    // Place and width must be exactly those of an earlier take. Its shelf is then still in the
    // list, because a shelf with anything on it is not removed.
    const auto shelf = std::ranges::find(shelves, place.y, &Shelf::y);
    auto& gaps = shelf->gaps;
    auto gap = gaps.insert(std::ranges::lower_bound(gaps, place.x, {}, &Gap::x), {place.x, width});
    // Joins the gap with its right neighbour and then with its left one. With {0, 10} and {30,
    // 2018} free, giving back 20 at x 10 makes {10, 2038} and then {0, 2048}. Without this, wide
    // pictures would find no gap on an empty shelf.
    if (const auto next = gap + 1; next != gaps.end() && gap->x + gap->width == next->x) {
        gap->width += next->width;
        gaps.erase(next);
    }
    if (gap != gaps.begin() && (gap - 1)->x + (gap - 1)->width == gap->x) {
        (gap - 1)->width += gap->width;
        gaps.erase(gap);
    }
    // One gap of full width means an empty shelf. Shelves go from the bottom end only, since the
    // free height is measured below the last one; an empty shelf further up keeps its height until
    // those below it are gone.
    while (!shelves.empty() && !shelves.back().gaps.empty() && shelves.back().gaps.front().width == side) {
        shelves.pop_back();
    }
}
