/*
 * Declares message handlers that share one signature: a handler takes the client whose state it
 * may change and a reader that holds the message's fields, and it returns nothing. The common
 * shape lets such functions stand side by side as rows of a dispatch table. Both arguments are
 * non-const references, so a caller must have a live client, and what a handler reads is gone for
 * whoever reads next.
 */
#pragma once

// Forward declarations are enough as long as both classes appear here as references; a source that
// uses their members includes base/byte_reader.h and host/client_instance.h itself.
class ByteReader;
class ClientInstance;

// Messages about other people, money and panels.

// lists
void onEnemyList(ClientInstance& client, ByteReader& in);
void onTopList(ClientInstance& client, ByteReader& in);
void onFriendList(ClientInstance& client, ByteReader& in);

void onFriends(ClientInstance& client, ByteReader& in);
void onFriendRemoved(ClientInstance& client, ByteReader& in);
void onFriendOnline(ClientInstance& client, ByteReader& in);

// the clan
void onClanId(ClientInstance& client, ByteReader& in);
void onClanInvite(ClientInstance& client, ByteReader& in);
void onClanInfo(ClientInstance& client, ByteReader& in);
void onClanMember(ClientInstance& client, ByteReader& in);
void onClanMessage(ClientInstance& client, ByteReader& in);
void onClanMembers(ClientInstance& client, ByteReader& in);
void onClanSearch(ClientInstance& client, ByteReader& in);
void onClanCreateOrEdit(ClientInstance& client, ByteReader& in);

void onClanMemberJoined(ClientInstance& client, ByteReader& in);
void onClanMemberLeft(ClientInstance& client, ByteReader& in);
void onClanMemberChanged(ClientInstance& client, ByteReader& in);

// achievements, stamina, NPC texts
void onAchievements(ClientInstance& client, ByteReader& in);
void onNpcPopup(ClientInstance& client, ByteReader& in);
void onMaxStamina(ClientInstance& client, ByteReader& in);
void onStamina(ClientInstance& client, ByteReader& in);

// money, chat, what panels show
void onMoneyUpdate(ClientInstance& client, ByteReader& in);
void onZoneList(ClientInstance& client, ByteReader& in);
void onStepMark(ClientInstance& client, ByteReader& in);
void onResetCommands(ClientInstance& client, ByteReader& in);
void onNoticeList(ClientInstance& client, ByteReader& in);
void onDeleteAccountEntry(ClientInstance& client, ByteReader& in);
void onChatMessage(ClientInstance& client, ByteReader& in);
void onServerHint(ClientInstance& client, ByteReader& in);
void onIntrinsic(ClientInstance& client, ByteReader& in);

void onIntrinsicText(ClientInstance& client, ByteReader& in);
void onIntrinsicList(ClientInstance& client, ByteReader& in);
