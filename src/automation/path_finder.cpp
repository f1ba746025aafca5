/*
 * Searches the map graph depth first and keeps the best complete route found so far, to cut off
 * branches that can't beat it.
 */
#include "automation/path_finder.h"

#include "automation/map_graph.h"
#include "base/among.h"

// The prefix needs at least one map, as the search goes on from its last one; its maps are not
// visited again.
MapPath PathFinder::extendPath(int target, const MapPath& prefix) const {
    MapPath path = prefix;
    MapPath best;
    tryLinks(target, path, best);
    return best;
}

/// Walks every way that visits no map twice, as long as it can still become the better one.
void PathFinder::tryLinks(int target, MapPath& path, MapPath& best) const {
    // Cutting here is sound because more maps never remove a detour or shorten the path. An equal
    // one is dropped too, so the first found stays.
    if (!best.empty() && !isBetterPath(path, best)) return;  // and a longer one even less
    if (path.back() == target) {
        best = path;
        return;
    }
    const std::vector<MapNext>* links = graph.linksFrom(path.back());
    if (!links) return;
    for (const MapNext& link : *links) {
        if (isAmong(path, link.mapId)) continue;
        path.push_back(link.mapId);
        tryLinks(target, path, best);
        path.pop_back();
    }
}

bool PathFinder::isBetterPath(const MapPath& a, const MapPath& b) {
    const bool aDetours = hasFutureDetour(a);
    if (aDetours != hasFutureDetour(b)) return !aDetours;
    return a.size() < b.size();
}

bool PathFinder::hasFutureDetour(const MapPath& path) {
    constexpr int future = 102, station = 24, firstGate = 27, lastGate = 29;
    // Starts at 1 and stops before the last map, so both neighbours exist: 27, 102, 24 is a
    // detour, 102, 24 alone is not.
    for (std::size_t i = 1; i + 1 < path.size(); ++i)
        if (path[i] == future && path[i + 1] == station && path[i - 1] >= firstGate &&
            path[i - 1] <= lastGate)
            return true;
    return false;
}
