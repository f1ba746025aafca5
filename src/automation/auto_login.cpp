#include "automation/auto_features.h"

#include "base/not_built.h"

void AutoFeatures::autoLoginStep() {
    NOT_BUILT();
}
