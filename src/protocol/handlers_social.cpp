/*
 * Handlers that return nothing, so a caller learns of a failure only through an exception or
 * through state. All have the same signature and can stand in the same table; swapping two of them
 * there would compile without a warning. Each body is a single NOT_BUILT(), and the unnamed
 * parameters keep the client and the message bytes out of its reach. They share no state and call
 * none of one another.
 */
#include "protocol/handlers_social.h"

#include "base/not_built.h"

void onEnemyList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTopList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFriendList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFriends(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFriendRemoved(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFriendOnline(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanId(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanInvite(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanInfo(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanMember(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanMembers(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanSearch(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanCreateOrEdit(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanMemberJoined(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanMemberLeft(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClanMemberChanged(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAchievements(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNpcPopup(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMaxStamina(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onStamina(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMoneyUpdate(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onZoneList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onStepMark(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResetCommands(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNoticeList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onDeleteAccountEntry(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onChatMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onServerHint(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onIntrinsic(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onIntrinsicText(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onIntrinsicList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
