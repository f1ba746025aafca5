#pragma once

class ByteReader;
class ClientInstance;

// Data messages: versions, template updates, small notices.

void handleDataMessage(ClientInstance& client, ByteReader& in);

/// Begins the exchange that makes the stored data equal to the server's: what is up to date is loaded, the
/// rest is asked for.
void onVersionAnswer(ClientInstance& client, ByteReader& in);
void onMapTemplates(ClientInstance& client, ByteReader& in);
void onSkillTemplates(ClientInstance& client, ByteReader& in);
void onItemTemplates(ClientInstance& client, ByteReader& in);
void onOpenCardTopUp(ClientInstance& client, ByteReader& in);
void onTaskDropped(ClientInstance& client, ByteReader& in);
void onRenamePrompt(ClientInstance& client, ByteReader& in);
void onAggressivePoints(ClientInstance& client, ByteReader& in);
void onDataNotice(ClientInstance& client, ByteReader& in);

/// The packed game data files; stored block by block.
bool readDataBlocks(ClientInstance& client, ByteReader& in);  ///< false when the disk refuses them

/// Loads the darts, strips, arrows and skill poses from their records.
void loadDataFiles(ClientInstance& client);
/// When nothing is out of date any more: loads the data files and tells the server that the client is ready.
void checkDataReady(ClientInstance& client);
