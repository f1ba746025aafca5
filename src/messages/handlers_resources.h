#pragma once

class ByteReader;
class ClientInstance;

// Messages about data and pictures.

// versions, check bytes, client type
void onBgImageCheckBytes(ClientInstance& client, ByteReader& in);
void onClientType(ClientInstance& client, ByteReader& in);
void onResourceData(ClientInstance& client, ByteReader& in);
void onSmallImageCheckBytes(ClientInstance& client, ByteReader& in);

// downloads
void onResource(ClientInstance& client, ByteReader& in);
int storedResourceVersion(ClientInstance& client);  ///< of the downloaded pictures; -1: there are none

void onResourceVersion(ClientInstance& client, ByteReader& in);
void onResourceBegin(ClientInstance& client, ByteReader& in);
void onResourcePart(ClientInstance& client, ByteReader& in);
void onResourceEnd(ClientInstance& client, ByteReader& in);
void onMusicFile(ClientInstance& client, ByteReader& in);
void onMusicDone(ClientInstance& client, ByteReader& in);

// single pictures and frame lists
void onSmallImage(ClientInstance& client, ByteReader& in);
void onEffectData(ClientInstance& client, ByteReader& in);
void onBag(ClientInstance& client, ByteReader& in);
void onBagFrames(ClientInstance& client, ByteReader& in);
void onRecordFrames(ClientInstance& client, ByteReader& in);
