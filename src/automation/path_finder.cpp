#include "automation/path_finder.h"

#include "base/not_built.h"

MapPath PathFinder::extendPath(int, const MapPath&) const {
    NOT_BUILT();
}

bool PathFinder::isBetterPath(const MapPath&, const MapPath&) {
    NOT_BUILT();
}

bool PathFinder::hasFutureDetour(const MapPath&) {
    NOT_BUILT();
}
