/*
 * Brings the client out of the loading state when a map could not be loaded: the world is reset,
 * the end of loading is passed to the request sender, and the flags of loading are cleared. The
 * other entry points only invoke NOT_BUILT.
 */
#include "automation/xmap_hooks.h"

#include "base/not_built.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "protocol/dispatch_map.h"
#include "protocol/request_sender.h"
#include "world/character_shared.h"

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
    client.guard("ERR empty map: ", [&] { resetWorldForNewMap(client, arrival::plain); });
    client.requests->finishLoadMap();
    // Both flags fall last, so nothing that waits on them goes on before the world has been reset.
    client.characterShared->mapLoading = false;
    client.canvas->holdScreenUpdate = false;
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
