/*
 * Menu and dialog members of RequestSender. They take plain numbers and texts, return nothing and
 * have NOT_BUILT() as their whole body. With the parameters unnamed, neither a number's range nor
 * a text's length is checked here.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

void RequestSender::menu(int, int, int) {
    NOT_BUILT();
}

void RequestSender::openNpcMenu(int) {
    NOT_BUILT();
}

void RequestSender::confirmNpcMenu(int, int) {
    NOT_BUILT();
}

void RequestSender::selectMenuEntry(int) {
    NOT_BUILT();
}

void RequestSender::submitMenuInput(int, const std::string&) {
    NOT_BUILT();
}

void RequestSender::sendClientInput(const std::vector<std::string>&) {
    NOT_BUILT();
}

void RequestSender::requestIntrinsicMenu(int) {
    NOT_BUILT();
}

// Differs from sendPromptTextAlt only in name as far as the compiler can see, and the two value
// members below form such a pair, too; a caller has to pick the right one.
void RequestSender::sendPromptText(const std::string&) {
    NOT_BUILT();
}

void RequestSender::sendPromptTextAlt(const std::string&) {
    NOT_BUILT();
}

void RequestSender::sendPromptValue(int) {
    NOT_BUILT();
}

void RequestSender::sendPromptValueAlt(int) {
    NOT_BUILT();
}

void RequestSender::sendDialogValue(int) {
    NOT_BUILT();
}

void RequestSender::sendDialogConfirm() {
    NOT_BUILT();
}

void RequestSender::sendPromptTextWithValue(const std::string&, int) {
    NOT_BUILT();
}

// Both texts have the same type, so swapped arguments compile without a warning.
void RequestSender::submitTwoTexts(const std::string&, const std::string&) {
    NOT_BUILT();
}

void RequestSender::submitCode(int) {
    NOT_BUILT();
}

void RequestSender::submitNumber(int) {
    NOT_BUILT();
}

void RequestSender::confirmCode(int) {
    NOT_BUILT();
}

void RequestSender::npcButtonAction(int) {
    NOT_BUILT();
}

void RequestSender::npcButtonRefresh(int) {
    NOT_BUILT();
}

void RequestSender::claimAchievementGems(int) {
    NOT_BUILT();
}

void RequestSender::requestTopList(const std::string&, int) {
    NOT_BUILT();
}

void RequestSender::radarAction(int, int) {
    NOT_BUILT();
}

void RequestSender::requestDeleteAccount() {
    NOT_BUILT();
}

void RequestSender::sendCaptchaKey(int) {
    NOT_BUILT();
}
