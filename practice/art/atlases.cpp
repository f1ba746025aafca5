#include <string>

#include "practice/art/artwork.h"
#include "practice/art/resource_maker.h"
#include "practice/world/looks.h"

namespace practice {

namespace {

void drawAtlas(Painter& p, const ResourceMaker& maker, int atlas) {
    const std::vector<AtlasPlace> places = atlasPlaces();
    for (std::size_t number = 0; number < places.size(); ++number) {
        const AtlasPlace& place = places[number];
        const auto* picture = maker.findSmallPicture(static_cast<int>(number));
        if (place.width == 0 || place.atlas != atlas || !picture) continue;
        Painter part(static_cast<float>(picture->width), static_cast<float>(picture->height),
                     static_cast<int>(p.scale));
        picture->draw(part);
        p.paste(part, static_cast<float>(place.x), static_cast<float>(place.y));
    }
}

}  // namespace

void addAtlases(ResourceMaker& maker) {
    for (int atlas = 0; atlas < atlasCount; ++atlas) {
        maker.zoomPictures("/img/Big" + std::to_string(atlas), atlasSide, atlasSide,
                           [&maker, atlas](Painter& p) { drawAtlas(p, maker, atlas); });
    }
}

}  // namespace practice
