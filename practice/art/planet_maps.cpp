/*
 * Paints a map for each row of planetLooks and queues it at every zoom. A planet's number picks
 * its colours, its markers and its random sizes alike, so the tables must keep the same order. The
 * islands, hills and ways are first gathered into three shapes and then painted from the sea
 * upward, with the places on top.
 */
#include <algorithm>
#include <span>
#include <string>

#include "panels/world_map_markers.h"
#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/art/scatter.h"
#include "practice/world/tables.h"

namespace practice {

using namespace palette;

namespace {

struct PlanetLook {
    Colour sea, land, hill;
};
constexpr PlanetLook planetLooks[] = {{water, leaf, grass}, {lake, ash, stone}, {plum, honey, oak}};

Point placeOf(const WorldMapMarker& marker) {
    return {static_cast<float>(marker.x), static_cast<float>(marker.y)};
}

// Null means that the map has no marker on this planet; otherwise the pointer leads into the
// caller's span.
const WorldMapMarker* markerOf(std::span<const WorldMapMarker> markers, int map) {
    const auto found = std::ranges::find(markers, map, &WorldMapMarker::mapId);
    return found == markers.end() ? nullptr : &*found;
}

/// Islands lie under the places; ways are those that one can walk.
void drawPlanet(Painter& p, int planet) {
    const PlanetLook& look = planetLooks[planet];
    const auto markers = worldMapMarkers[static_cast<std::size_t>(planet)];
    const Scatter chance(planet + 1);
    p.fill(box(0, 0, p.width(), p.height()), down(lighter(look.sea, 0.25f), look.sea));

    Shape islands, hills, ways;
    for (std::size_t i = 0; i < markers.size(); ++i) {
        const Point place = placeOf(markers[i]);
        const float size = 1 + 0.3f * chance.at(static_cast<int>(i));
        islands.add(ellipse(place.x, place.y + 4, 30 * size, 22 * size));
        hills.add(ellipse(place.x + 10, place.y + 8, 9 * size, 5 * size));
    }
    // An exit counts only if both its ends have markers here. The ways share one shape, whose
    // outlines unite, so a way found from both ends doesn't show twice through the see-through
    // cream.
    for (const MapPlan& plan : mapPlans()) {
        const WorldMapMarker* from = markerOf(markers, plan.id);
        for (const MapExit& exit : plan.exits) {
            const WorldMapMarker* to = markerOf(markers, exit.map);
            if (from && to) ways.add(line({placeOf(*from), placeOf(*to)}, 2.4f));
        }
    }
    // The same islands, darker and 3 units lower, leave a strip of shore below the land painted
    // next.
    p.fill(islands.moved(0, 3), darker(look.land, 0.4f));
    p.fill(islands, look.land);
    p.fill(hills, look.hill);
    p.fill(ways, faded(cream, 0.8f));
    for (const WorldMapMarker& marker : markers) {
        const Point place = placeOf(marker);
        p.fill(circle(place.x, place.y, 5), bark);
        p.fill(circle(place.x, place.y, 3.6f), down(cream, gold));
    }
}

}  // namespace

void addPlanetMaps(ResourceMaker& maker) {
    for (int planet = 0; planet < std::ssize(planetLooks); ++planet)
        maker.zoomPictures("/img/map" + std::to_string(planet), 250, 220,
                           [=](Painter& p) { drawPlanet(p, planet); });
}

}  // namespace practice
