#pragma once

#include <memory>

class ByteReader;
class ClientInstance;

/// So near the bottom of a map one has come from below, and at its sides one looks inwards.
inline constexpr int mapBottomEdge = 100;  // pixels

/// The way from one map to the next.
class MapChange {
public:
    explicit MapChange(ClientInstance& instance) : client(instance) {}

    // In the order of a change.
    void begin();  ///< the server takes the player out of his map
    void leave();  ///< the next map's description has come: what belongs to the old one ends
    void resetWorldForNewMap(int arrivalKind);  ///< he arrives
    void onMapLoadFailed();  ///< he arrives nowhere: in an empty map, which he can walk out of

    void endMap();  ///< the one list of what ends with a map: every way out of it comes here

    // A map that the client has no file for waits for its tiles.
    void awaitTiles(const ByteReader& mapMessage);
    std::shared_ptr<ByteReader> takeMapMessage();  ///< tiles have come; none when they are an earlier map's
    bool holdScreenUpdate() const { return pendingMapMessage && tileRequests > 0; }  ///< meanwhile
    void stopWaiting() { tileRequests = 0; }  ///< should the tiles still come, they finish the change

    ClientInstance& client;
    std::shared_ptr<ByteReader> pendingMapMessage;  ///< the description that waits

private:
    int tileRequests = 0;  ///< not answered yet; an answer doesn't name its map, the last one counts
};
