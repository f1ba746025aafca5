#include "automation/xmap_hooks.h"

#include "base/not_built.h"

void XmapHooks::updateTravel() {
    NOT_BUILT();
}

void XmapHooks::onServerText(const std::string&) {
    NOT_BUILT();
}

void XmapHooks::onCapsuleListReceived() {
    NOT_BUILT();
}

void XmapHooks::onPickListChoice(int) {
    NOT_BUILT();
}

void XmapHooks::onMapLoadFailed() {
    NOT_BUILT();
}

bool XmapHooks::chat(const std::string&) {
    NOT_BUILT();
}

bool XmapHooks::travelHotKey() {
    NOT_BUILT();
}

std::optional<int> XmapHooks::numberAfterPrefix(const std::string&, const std::string&) {
    NOT_BUILT();
}
