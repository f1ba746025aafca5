#pragma once

class ByteReader;
class Character;
class ClientInstance;

// What the server tells about other characters' state.

/// Appearance and state of another player. Throws, and changes nothing, when the record is not whole.
void readCharacterInfo(ClientInstance& client, Character& who, ByteReader& in);

void onCharacterRecord(ClientInstance& client, ByteReader& in);
void onCharacterSpeed(ClientInstance& client, ByteReader& in);
void onCharacterHp(ClientInstance& client, ByteReader& in);
void onCharacterHeadwear(ClientInstance& client, ByteReader& in);
void onCharacterBody(ClientInstance& client, ByteReader& in);
void onCharacterLeg(ClientInstance& client, ByteReader& in);
void onCharacterVitals(ClientInstance& client, ByteReader& in);
void onCharacterHpEffect(ClientInstance& client, ByteReader& in);
void onCharacterRevived(ClientInstance& client, ByteReader& in);
void onPkType(ClientInstance& client, ByteReader& in);
