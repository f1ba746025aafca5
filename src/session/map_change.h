#pragma once

#include <memory>

class ByteReader;
class ClientInstance;

/// The way from one map to the next.
class MapChange {
public:
    explicit MapChange(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;
    bool holdScreenUpdate = false;                  ///< the screen rests while the map waits for its tiles
    std::shared_ptr<ByteReader> pendingMapMessage;  ///< a map's description that waits for the map's tiles
    int tileRequests = 0;  ///< not answered yet; an answer doesn't name its map, the last one counts
};
