/*
 * Declares the handlers for messages about entering a map, items on the ground, tiles, summoning,
 * the magic tree and background pictures. Each gets the client it acts on and the reader of its
 * message, and returns nothing, so a handler's effect can only show in the objects it reaches.
 */
#pragma once

// Both types appear here only as references, so forward declarations are enough and including this
// header stays cheap.
class ByteReader;
class ClientInstance;

// Messages about the map.

// entering
void onMapEnter(ClientInstance& client, ByteReader& in);
void onMapChangeStart(ClientInstance& client, ByteReader& in);

// items on the ground
void onGroundItemGone(ClientInstance& client, ByteReader& in);
void onGroundItemPickedByMe(ClientInstance& client, ByteReader& in);
void onGroundItemPickedByOther(ClientInstance& client, ByteReader& in);
void onGroundItemDroppedByMe(ClientInstance& client, ByteReader& in);
void onGroundItemDroppedByOther(ClientInstance& client, ByteReader& in);

// tiles, summoning, the list of destinations
void onPickList(ClientInstance& client, ByteReader& in);
void onSummonEvent(ClientInstance& client, ByteReader& in);
void onTileTypes(ClientInstance& client, ByteReader& in);

void onSummonStart(ClientInstance& client, ByteReader& in);
void onSummonEnd(ClientInstance& client, ByteReader& in);

// the magic tree
void onMagicTree(ClientInstance& client, ByteReader& in);

void onTreeState(ClientInstance& client, ByteReader& in);
void onTreeMenu(ClientInstance& client, ByteReader& in);
void onTreeHarvest(ClientInstance& client, ByteReader& in);

// pictures of the background
void onBgItemImage(ClientInstance& client, ByteReader& in);
void onBgItemTemplates(ClientInstance& client, ByteReader& in);
