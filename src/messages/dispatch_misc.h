#pragma once

class ByteReader;
class ClientInstance;

// Clan messages, options of a worn item, named pictures, the battle zone, small extras.

/// Position 0 puts a new message first, -1 appends it.
void handleClanMessage(ClientInstance& client, ByteReader& in, int position);
bool isClanTabOpen(const ClientInstance& client);
void handleItemOptions(ClientInstance& client, ByteReader& in);
void handleNamedImage(ClientInstance& client, ByteReader& in);
void handleBattleZoneMessage(ClientInstance& client, ByteReader& in);
void handleExtraMessage(ClientInstance& client, ByteReader& in);

void onBattleZoneStart(ClientInstance& client, ByteReader& in);
void onBattleZoneScores(ClientInstance& client, ByteReader& in);
void onBattleZoneEnd(ClientInstance& client, ByteReader& in);
void onBattleZoneMarks(ClientInstance& client, ByteReader& in);
void onBattleZoneTimer(ClientInstance& client, ByteReader& in);

void onHatId(ClientInstance& client, ByteReader& in);
void onPlayerBanner(ClientInstance& client, ByteReader& in);
void onAmbientPicture(ClientInstance& client, ByteReader& in);
void onRunningNotice(ClientInstance& client, ByteReader& in);
