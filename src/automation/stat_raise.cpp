#include "automation/auto_features.h"

#include "base/not_built.h"

void AutoFeatures::statRaiseStep() {
    NOT_BUILT();
}

void AutoFeatures::setStatTarget(const std::string&) {
    NOT_BUILT();
}

void AutoFeatures::setIntrinsicTarget(int) {
    NOT_BUILT();
}

void AutoFeatures::intrinsicStep() {
    NOT_BUILT();
}

void AutoFeatures::onIntrinsicResult(const std::string&) {
    NOT_BUILT();
}

void AutoFeatures::autoBuyStep() {
    NOT_BUILT();
}

void AutoFeatures::chooseMenuEntry(int) {
    NOT_BUILT();
}
