#pragma once

#include <vector>

class MapGraph;

/// Map ids from the start to the target, both included; empty when there is no route.
using MapPath = std::vector<int>;

/// Finds the route of a travel: no detour through the future if it can be helped, then the fewest maps, then
/// the one whose links stand first.
class PathFinder {
public:
    explicit PathFinder(const MapGraph& mapGraph) : graph(mapGraph) {}

    MapPath findPath(int from, int to) const { return extendPath(to, {from}); }
    MapPath extendPath(int target, const MapPath& prefix) const;
    static bool isBetterPath(const MapPath& a, const MapPath& b);
    static bool hasFutureDetour(const MapPath& path);

    const MapGraph& graph;

private:
    void tryLinks(int target, MapPath& path, MapPath& best) const;
};
