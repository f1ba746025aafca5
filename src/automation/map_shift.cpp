#include "automation/map_shift.h"

#include "base/not_built.h"

void MapShift::shift(Side) {
    NOT_BUILT();
}

void MapShift::collectExitTargets() {
    NOT_BUILT();
}

int MapShift::groundYAt(int) const {
    NOT_BUILT();
}

void MapShift::shiftOnPlanetMaps(Side) {
    NOT_BUILT();
}
