/*
 * Passes one picture order at a time from a waiting thread to the main thread and the result back.
 * requestKind is the lock and the signal for the plain fields: idle, busy while the order is
 * written, the order's kind once it is ready, busy while it is served, and idle again when the
 * result can be fetched.
 */
#include "gfx/image_requests.h"

#include <utility>

#include "base/logger.h"
#include "gfx/image.h"
#include "host/client_instance.h"
#include "platform/threads.h"

ImagePtr ImageRequests::request(const Order& order) {
    Kind expected = Kind::idle;
    if (!requestKind.compare_exchange_strong(expected, Kind::busy)) {
        client.logger->logError("CANNOT CREATE IMAGE " + order.path + " WHEN CREATING OTHER IMAGE");
        return nullptr;
    }
    // Drops a result that arrived after its requester had stopped waiting.
    requestResult = nullptr;
    pending = order;
    // Must come after pending is filled, since this store lets the main thread read it.
    requestKind = order.kind;

    constexpr int pollMs = 5, mostPolls = 500;
    for (int poll = 0; poll < mostPolls; ++poll) {
        platform::sleepMs(pollMs);
        if (requestKind == Kind::idle) return std::exchange(requestResult, nullptr);
    }
    client.logger->logError("TOO LONG FOR CREATE IMAGE " + order.path);
    expected = order.kind;
    requestKind.compare_exchange_strong(expected, Kind::idle);  // unless the main thread has just taken it
    return nullptr;
}

void ImageRequests::serviceImageRequests() {
    const Kind kind = requestKind;
    if (kind == Kind::idle || kind == Kind::busy) return;
    // The exchange fails if the requester has just given up and withdrawn the order.
    Kind expected = kind;
    if (!requestKind.compare_exchange_strong(expected, Kind::busy)) return;
    const Order& order = pending;
    client.guard("image request: ", [&] {
        switch (kind) {
            case Kind::idle:
            case Kind::busy: break;
            case Kind::empty: requestResult = Image::createEmptyImage(client); break;
            case Kind::resource: requestResult = Image::loadResourceImage(client, order.path); break;
            case Kind::bytes: requestResult = Image::decodeImage(client, order.bytes); break;
            case Kind::subImage:
                requestResult = Image::createSubImage(client, order.source, order.x, order.y, order.w,
                                                      order.h, order.transform);
                break;
            case Kind::blank: requestResult = Image::createBlankImage(client, order.w, order.h); break;
        }
    });
    // Comes last: the waiting thread takes requestResult as soon as it sees idle.
    requestKind = Kind::idle;
}
