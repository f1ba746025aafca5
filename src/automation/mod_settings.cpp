#include "automation/mod_settings.h"

#include "base/not_built.h"

void ModSettings::init() {
    NOT_BUILT();
}

void ModSettings::applyStartup() {
    NOT_BUILT();
}

void ModSettings::loadSettings() {
    NOT_BUILT();
}

void ModSettings::saveSettings() {
    NOT_BUILT();
}

void ModSettings::setFps(const std::string&, bool) {
    NOT_BUILT();
}

void ModSettings::setGameSpeed(const std::string&) {
    NOT_BUILT();
}

void ModSettings::setRunSpeed(const std::string&) {
    NOT_BUILT();
}

void ModSettings::setAddOnButtonsEnabled(bool) {
    NOT_BUILT();
}

void ModSettings::loadSkillSlots() {
    NOT_BUILT();
}

void ModSettings::addHelpEntries() {
    NOT_BUILT();
}
