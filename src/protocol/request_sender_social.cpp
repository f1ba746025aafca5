/*
 * Chat, friend and clan members of RequestSender, each with NOT_BUILT() as its body. Texts are
 * taken by const reference and the rest as ints, so the types give no hint which number is an id
 * and which an action.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

void RequestSender::chat(const std::string&) {
    NOT_BUILT();
}

void RequestSender::chatPlayer(const std::string&, int) {
    NOT_BUILT();
}

void RequestSender::chatWorld(const std::string&) {
    NOT_BUILT();
}

void RequestSender::friendAction(int, int) {
    NOT_BUILT();
}

void RequestSender::requestPlayerInfo(int) {
    NOT_BUILT();
}

void RequestSender::requestPlayerDetails(int) {
    NOT_BUILT();
}

void RequestSender::sendFocusAction(int, int) {
    NOT_BUILT();
}

void RequestSender::searchClan(const std::string&) {
    NOT_BUILT();
}

void RequestSender::clanCreateOrEdit(int, int, const std::string&) {
    NOT_BUILT();
}

void RequestSender::requestClanMembers(int) {
    NOT_BUILT();
}

void RequestSender::sendClanMessage(int, const std::string&, int) {
    NOT_BUILT();
}

void RequestSender::clanMessageReply(int) {
    NOT_BUILT();
}

void RequestSender::answerClanRequest(int, int) {
    NOT_BUILT();
}

void RequestSender::setClanMemberRole(int, int) {
    NOT_BUILT();
}

void RequestSender::leaveClan() {
    NOT_BUILT();
}

// Four ints without distinct types, so the order at the call is all that tells them apart.
void RequestSender::clanInvite(int, int, int, int) {
    NOT_BUILT();
}
