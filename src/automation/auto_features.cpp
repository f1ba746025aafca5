#include "automation/auto_features.h"

#include "base/not_built.h"

void AutoFeatures::autoAttackStep() {
    NOT_BUILT();
}

void AutoFeatures::attackFocusedCharacter() {
    NOT_BUILT();
}

void AutoFeatures::focusBoss(bool) {
    NOT_BUILT();
}

bool AutoFeatures::isBoss(const CharacterPtr&) const {
    NOT_BUILT();
}

void AutoFeatures::beanStep() {
    NOT_BUILT();
}

void AutoFeatures::petBeanStep() {
    NOT_BUILT();
}

void AutoFeatures::reviveStep() {
    NOT_BUILT();
}

void AutoFeatures::autoItemStep() {
    NOT_BUILT();
}

void AutoFeatures::toggleAutoItem(const ItemPtr&, bool) {
    NOT_BUILT();
}

void AutoFeatures::autoChatStep() {
    NOT_BUILT();
}

void AutoFeatures::worldChatStep() {
    NOT_BUILT();
}

void AutoFeatures::setBeanThreshold(const std::string&, bool) {
    NOT_BUILT();
}

void AutoFeatures::setBeanInterval(const std::string&) {
    NOT_BUILT();
}
