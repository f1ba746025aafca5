#pragma once

class ByteReader;
class ClientInstance;

/// What the map message holds after its head.
void readMapInfo(ClientInstance& client, ByteReader& in);
