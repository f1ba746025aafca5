#pragma once

class ByteReader;
class ClientInstance;

/// The tiles of a map that the client has no file for; the parked map message goes on after them.
void onMapTileData(ClientInstance& client, ByteReader& in);
