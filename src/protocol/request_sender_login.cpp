/*
 * Login members of RequestSender, from client information to character choice. They return
 * nothing, and each body is NOT_BUILT() alone, so calling one before another has no effect on the
 * second.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

void RequestSender::sendClientInfo() {
    NOT_BUILT();
}

void RequestSender::sendClientInfoSecond() {
    NOT_BUILT();
}

void RequestSender::login(const std::string&, const std::string&, const std::string&, LoginKind) {
    NOT_BUILT();
}

void RequestSender::loginWithoutAccount(const std::string&) {
    NOT_BUILT();
}

void RequestSender::requestRegisterCaptcha() {
    NOT_BUILT();
}

// Five texts of the same type follow each other, so only the order at the call tells them apart.
void RequestSender::registerAccount(const std::string&, const std::string&, const std::string&,
                                    const std::string&, const std::string&) {
    NOT_BUILT();
}

void RequestSender::createCharacter(const std::string&, int, int) {
    NOT_BUILT();
}

void RequestSender::selectCharacterDefault() {
    NOT_BUILT();
}

void RequestSender::selectCharacter(int) {
    NOT_BUILT();
}

void RequestSender::sendClientText() {
    NOT_BUILT();
}

void RequestSender::sendClientTextSecond() {
    NOT_BUILT();
}

void RequestSender::answerPing() {
    NOT_BUILT();
}

void RequestSender::answerPingAlt() {
    NOT_BUILT();
}

// The bytes come by pointer, not by reference, so a caller can pass null; a body that uses them
// has to allow for that.
void RequestSender::sendStoredRecord(int, int, const Bytes*) {
    NOT_BUILT();
}
