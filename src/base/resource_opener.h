#pragma once

#include <atomic>
#include <optional>
#include <string>

#include "base/data_stream.h"

class ClientInstance;

/// Opens the app's data resources.
class ResourceOpener {
public:
    explicit ResourceOpener(ClientInstance& instance) : client(instance) {}

    std::optional<DataReader> openResourceStream(const std::string& path);  ///< below the resource root
    std::optional<DataReader> openReader(const std::string& name);
    void serviceOpenRequests();  ///< serves a thread that asked for a resource, one a step

    ClientInstance& client;
    enum class RequestState { idle, busy, requested };
    std::atomic<RequestState> requestState = RequestState::idle;
    std::string pendingName;
    std::optional<DataReader> servedReader;
};
