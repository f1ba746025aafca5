#include "automation/auto_features.h"

#include "base/not_built.h"

void AutoFeatures::luckyWheelStep() {
    NOT_BUILT();
}

void AutoFeatures::wheelMenuStepRun() {
    NOT_BUILT();
}

void AutoFeatures::chestFullStep() {
    NOT_BUILT();
}

int AutoFeatures::findWheelOption() const {
    NOT_BUILT();
}
