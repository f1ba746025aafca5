#pragma once

#include <atomic>
#include <string>

#include "base/byte_conv.h"
#include "gfx/image_ptr.h"

class ClientInstance;

/// Lets another thread obtain a picture: textures are made on the main thread only, one request a step.
class ImageRequests {
public:
    enum class Kind { idle, busy, empty, resource, bytes, subImage, blank };
    struct Order {
        Kind kind = Kind::empty;
        std::string path = {};
        Bytes bytes = {};
        ImagePtr source = {};
        int x = 0;
        int y = 0;
        int w = 0;
        int h = 0;
        int transform = 0;
    };

    explicit ImageRequests(ClientInstance& instance) : client(instance) {}

    ImagePtr request(const Order& order);  ///< from another thread; waits up to 2.5 s
    void serviceImageRequests();

    ClientInstance& client;

private:
    std::atomic<Kind> requestKind = Kind::idle;
    Order pending;
    ImagePtr requestResult;
};
