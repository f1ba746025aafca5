/*
 * Declares the disciple handlers; each reads its message from the reader it is given.
 */
#pragma once

class ByteReader;
class ClientInstance;

// Messages about the two disciples.

void onDiscipleBaseStats(ClientInstance& client, ByteReader& in);
void onDiscipleInfo(ClientInstance& client, ByteReader& in);
void onSecondDiscipleInfo(ClientInstance& client, ByteReader& in);
