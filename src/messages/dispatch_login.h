#pragma once

class ByteReader;
class ClientInstance;

// The account's characters, and the server's control of the client itself.

void handleCharacterList(ClientInstance& client, ByteReader& in);
void handleClientControlMessage(ClientInstance& client, ByteReader& in);

void onServerList(ClientInstance& client, ByteReader& in);
void onAuthChallenge(ClientInstance& client, ByteReader& in);
void onImageFlip(ClientInstance& client, ByteReader& in);
void onRegisterCaptcha(ClientInstance& client, ByteReader& in);
void onRegisterAnswer(ClientInstance& client, ByteReader& in);
