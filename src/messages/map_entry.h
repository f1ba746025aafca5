#pragma once

class ByteReader;
class ClientInstance;

// Entering a map: what is on it, its tiles, and the world's fresh start.

/// So near the bottom of a map one has come from below, and at its sides one looks inwards.
inline constexpr int mapBottomEdge = 100;  // pixels

/// The tiles of a map that the client has no file for; the parked map message goes on after them.
void onMapTileData(ClientInstance& client, ByteReader& in);

/// How the player gets into a map; any other value is the kind of vehicle that brings it.
namespace arrival {
inline constexpr int plain = 0;
inline constexpr int ownVehicle = 1;
inline constexpr int endsShield = 2;
}  // namespace arrival

/// A great figure stands, or is about to appear, in this zone of this map.
bool isSummonHere(const ClientInstance& client);

void resetWorldForNewMap(ClientInstance& client, int arrivalKind);
