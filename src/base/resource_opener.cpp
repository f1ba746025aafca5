/*
 * Reads a resource whole into memory and wraps the bytes in a reader, for a direct caller or for a
 * thread's posted request.
 */
#include "base/resource_opener.h"

#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/platform.h"

std::optional<DataReader> ResourceOpener::openResourceStream(const std::string& path) {
    return openReader("res" + path);
}

std::optional<DataReader> ResourceOpener::openReader(const std::string& name) {
    auto bytes = client.platform().resources->read(name);
    return bytes ? std::optional<DataReader>(std::move(*bytes)) : std::nullopt;
}

void ResourceOpener::serviceOpenRequests() {
    if (requestState != RequestState::requested) return;
    requestState = RequestState::busy;
    // The reader is stored before the state returns to idle, so that whoever sees idle finds it
    // complete.
    servedReader = openReader(pendingName);
    requestState = RequestState::idle;
}
