#include "protocol/handlers_dialogs.h"

#include "base/not_built.h"

void onServerQuestion(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBackToStartMenu(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCaptcha(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCaptchaStart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCaptchaMiss(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCaptchaDone(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onServerMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onServerNoticeLine(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRegisterResult(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onShowCreateCharacter(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSellConfirm(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onServerMenu(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNpcMenuDialog(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onOpenUiMenu(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNpcTalk(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSingleOptionMenu(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onInputPrompt(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
