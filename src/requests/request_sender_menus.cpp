/*
 * Writes the answers to menus, prompts and dialogs and the requests of some panels, all on the
 * main connection. Menu choices and NPC actions are marked as awaited, so that the awaited list
 * can follow what became of them. The plain prompt and dialog answers aren't marked and go
 * straight to the connection. Codes and paired texts are sub-commands of the shared data message.
 */
#include "base/logger.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"

// All three numbers travel as bytes, so only their low 8 bits arrive, unlike openNpcMenu, which
// sends the NPC id as a short.
void RequestSender::menu(int npcId, int menuId, int optionId) {
    client.logger->logInfo("menuid: " + std::to_string(menuId));
    send(Cmd::menu).awaited().putByte(npcId).putByte(menuId).putByte(optionId);
}

void RequestSender::openNpcMenu(int npcId) {
    send(Cmd::openUiMenu).awaited().putShort(npcId);
}

void RequestSender::confirmNpcMenu(int npcId, int option) {
    send(Cmd::npcMenuDialog).awaited().putShort(npcId).putByte(option);
}

void RequestSender::selectMenuEntry(int value) {
    send(Cmd::serverMenu).awaited().putShort(value);
}

void RequestSender::submitMenuInput(int value, const std::string& text) {
    send(Cmd::inputPrompt).awaited().putShort(value).putText(text);
}

void RequestSender::sendClientInput(const std::vector<std::string>& texts) {
    client.logger->debugLog(" gui input ");
    client.logger->debugLog("byte lent = " + std::to_string(texts.size()));
    Request request = send(Cmd::clientInput);
    // The count tells the server how many texts to read: two fields give 2 and then both texts, an
    // empty list gives 0 alone. It has to fit one byte, so 255 texts are the limit.
    request.awaited().putByte(static_cast<int>(texts.size()));
    for (const std::string& text : texts) request.putText(text);
}

void RequestSender::requestIntrinsicMenu(int value) {
    send(Cmd::intrinsic).awaited().putByte(value);
}

void RequestSender::sendPromptText(const std::string& text) {
    send(Cmd::promptText).putText(text);
}

void RequestSender::sendPromptTextAlt(const std::string& text) {
    send(Cmd::promptTextAlt).putText(text);
}

void RequestSender::sendPromptValue(int value) {
    send(Cmd::promptValue).putInt(value);
}

void RequestSender::sendPromptValueAlt(int value) {
    send(Cmd::promptValueAlt).putInt(value);
}

void RequestSender::sendDialogValue(int value) {
    send(Cmd::dialogValue).putInt(value);
}

// The command says everything; the temporary request is sent without fields as soon as the
// statement ends.
void RequestSender::sendDialogConfirm() {
    send(Cmd::noticeList);
}

// The value is written before the text, the reverse of the parameter order.
void RequestSender::sendPromptTextWithValue(const std::string& text, int value) {
    newNotMapMessage(18).putInt(value).putText(text);
}

void RequestSender::submitTwoTexts(const std::string& first, const std::string& second) {
    newNotMapMessage(16).putText(first).putText(second);
}

// submitNumber and confirmCode have this same layout, so the sub-command alone (37, 39 or 41)
// tells the three apart.
void RequestSender::submitCode(int code) {
    newNotMapMessage(37).putInt(code);
}

void RequestSender::submitNumber(int number) {
    newNotMapMessage(39).putInt(number);
}

void RequestSender::confirmCode(int code) {
    newNotMapMessage(41).putInt(code);
}

// Sends the same bytes as npcButtonRefresh, but an equal request may follow while this one is
// waiting.
void RequestSender::npcButtonAction(int value) {
    send(Cmd::magicTree).awaited().putByte(value);
}

// A refresh is refused while an equal one is waiting, so calling it repeatedly doesn't pile up
// requests.
void RequestSender::npcButtonRefresh(int value) {
    send(Cmd::magicTree).once().putByte(value);
}

// once() holds back a second claim of the same index until the first has been dealt with.
void RequestSender::claimAchievementGems(int index) {
    client.logger->debugLog("get ngoc");
    send(Cmd::achievements).once().putByte(index);
}

void RequestSender::requestTopList(const std::string& listName, int index) {
    send(Cmd::topList).putText(listName).putByte(index);
}

void RequestSender::radarAction(int action, int cardId) {
    send(Cmd::radar).once().putByte(action).putShort(cardId);
}

void RequestSender::requestDeleteAccount() {
    send(Cmd::deleteAccountEntry);
}

// The log shows the key cut down to one char; the message gets the whole value.
void RequestSender::sendCaptchaKey(int key) {
    client.logger->debugLog("cap char c= " + std::string(1, static_cast<char>(key)));
    send(Cmd::captcha).putChar(key);
}
