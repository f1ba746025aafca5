#include "automation/auto_features.h"

#include "base/not_built.h"

void AutoFeatures::startCrystallise() {
    NOT_BUILT();
}

void AutoFeatures::crystalliseStep() {
    NOT_BUILT();
}
