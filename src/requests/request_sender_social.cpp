/*
 * Turns social actions (chat, friends, looking up players, clans) into messages to the server.
 * Each method opens a Request with a command or sub-command code and appends its fields. The order
 * and width of the put calls are the message layout, so neither may change on this side alone.
 * Where the layout depends on an action or kind, that byte comes first and decides which fields
 * follow.
 */
#include "base/logger.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"

void RequestSender::chat(const std::string& text) {
    send(Cmd::charChat).putText(text);
}

void RequestSender::chatPlayer(const std::string& text, int charId) {
    client.logger->debugLog("chat player text = " + text);
    send(Cmd::chatPlayer).putInt(charId).putText(text);
}

void RequestSender::chatWorld(const std::string& text) {
    send(Cmd::chatWorld).putText(text);
}

// The id is optional: friendAction(0, -1) writes the action byte alone, friendAction(1, 57) writes
// the byte 1 and then the int 57.
void RequestSender::friendAction(int action, int charId) {
    constexpr int nobody = -1;
    client.logger->debugLog("add friend");
    Request request = send(Cmd::friendList);
    request.awaited().putByte(action);
    if (charId != nobody) request.putInt(charId);
}

void RequestSender::requestPlayerInfo(int charId) {
    send(Cmd::viewedCharPower).putInt(charId);
}

void RequestSender::requestPlayerDetails(int charId) {
    newSubCommandMessage(63).putInt(charId);
}

void RequestSender::sendFocusAction(int charId, int value) {
    newSubCommandMessage(64).awaited().putInt(charId).putShort(value);
}

void RequestSender::searchClan(const std::string& text) {
    send(Cmd::clanSearch).putText(text);
}

// Icon and text go out for actions 2 and 4 only; with any other action both arguments are dropped
// and the message ends after the action byte.
void RequestSender::clanCreateOrEdit(int action, int icon, const std::string& text) {
    constexpr int create = 2;
    constexpr int edit = 4;
    Request request = send(Cmd::clanCreateOrEdit);
    request.awaited().putByte(action);
    if (action == create || action == edit) request.putByte(icon).putText(text);
}

void RequestSender::requestClanMembers(int clanId) {
    send(Cmd::clanMembers).putInt(clanId);
}

// Kind 0 carries the text and kind 2 the message id, so the other argument is ignored; any other
// kind is sent as the bare byte.
void RequestSender::sendClanMessage(int kind, const std::string& text, int messageId) {
    Request request = send(Cmd::clanMessage);
    request.putByte(kind);
    if (kind == 0) request.putText(text);
    if (kind == 2) request.putInt(messageId);
}

void RequestSender::clanMessageReply(int messageId) {
    send(Cmd::clanMessageReply).putInt(messageId);
}

void RequestSender::answerClanRequest(int messageId, int answer) {
    send(Cmd::answerClanRequest).putInt(messageId).putByte(answer);
}

void RequestSender::setClanMemberRole(int memberId, int role) {
    send(Cmd::setClanMemberRole).awaited().putInt(memberId).putByte(role);
}

void RequestSender::leaveClan() {
    send(Cmd::leaveClan).awaited();
}

// Action 0 uses charId alone, actions 1 and 2 use first and second alone, and any other action
// sends just its byte.
void RequestSender::clanInvite(int action, int charId, int first, int second) {
    Request request = send(Cmd::clanInvite);
    request.awaited().putByte(action);
    if (action == 0) request.putInt(charId);
    if (action == 1 || action == 2) request.putInt(first).putInt(second);
}
