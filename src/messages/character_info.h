#pragma once

class ByteReader;
class Character;
class ClientInstance;

/// Appearance and state of another player. Throws, and changes nothing, when the record is not whole.
void readCharacterInfo(ClientInstance& client, Character& who, ByteReader& in);

/// Clothes; without one the character wears what its race is born with.
void wearBody(Character& who, int part);
void wearLeg(Character& who, int part);
