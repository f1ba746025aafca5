/*
 * Puts messages, questions and waiting notices before the player and takes them away again. The
 * message dialogs share client.messageDialog, so a new one takes the place of the one before, and
 * the answer comes back through the Command placed in it. A request from another player is held
 * apart in infoPanel, leaves currentDialog alone and is answered by pointer through
 * takeQuestionTap().
 */
#include "ui/dialogs.h"

#include <variant>

#include "gfx/draw_surface.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/info_panel.h"
#include "ui/screen.h"
#include "ui/top_hint.h"

bool Dialogs::isWorldShown() const {
    return currentScreen && currentScreen->isWorld();
}

bool Dialogs::isPlaying() const {
    return currentScreen && currentScreen->isInGame();
}

bool Dialogs::isLoginShown() const {
    return currentScreen && currentScreen->isLogin();
}

void Dialogs::resetViewForDialog() {
    // Shift, step count and keyboard are put back together before the callers set the content, so
    // a new dialog starts from an unshifted view.
    client.surface->yOffset = 0;
    client.controls->keyboardSteps = 0;
    client.controls->hideKeyboard();
}

CommandPtr Dialogs::makeCommand(int captionKey, canvasAction::Id action, const CommandParam& param) {
    return std::make_shared<Command>(client, client.texts->text(captionKey), action, param);
}

void Dialogs::showOkDialog(const std::string& text) {
    showCommandDialog(text, canvasAction::closeDialog);
}

void Dialogs::showCommandDialog(const std::string& text, canvasAction::Id action, const CommandParam& param) {
    resetViewForDialog();
    client.messageDialog->setContent(text, nullptr, makeCommand(textKey::ok, action, param), nullptr);
    client.messageDialog->show();
}

void Dialogs::showTwoCommandDialog(const std::string& text, const CommandPtr& left, const CommandPtr& right) {
    resetViewForDialog();
    client.messageDialog->setContent(text, left, nullptr, right);
    client.messageDialog->show();
}

void Dialogs::showWaitDialog(const std::string& text) {
    resetViewForDialog();
    client.messageDialog->setContent(text, nullptr, makeCommand(textKey::cancel, canvasAction::closeDialog),
                                     nullptr);
    client.messageDialog->waitIcon = true;
    client.messageDialog->show();
}

void Dialogs::askToRestart(int reasonKey) {
    showCommandDialog(client.texts->text(reasonKey), canvasAction::exit);
}

void Dialogs::showInfoPanel(const std::string& text, const CommandPtr& accept, const CommandPtr& decline) {
    infoPanel = std::make_shared<InfoPanel>(client);
    infoPanel->setRequest(text, accept, decline);
}

void Dialogs::forgetQuestionOf(const CharacterPtr& who) {
    // Without a panel, or when the accept command carries something other than a character, this
    // is null and the request stays open.
    const auto* asking =
        infoPanel ? std::get_if<CharacterPtr>(&infoPanel->acceptCommand->parameter) : nullptr;
    if (asking && *asking == who) infoPanel = nullptr;
}

bool Dialogs::takeQuestionTap() {
    // The local shared_ptr keeps the panel alive while accept->perform() runs, even if that clears
    // infoPanel.
    const std::shared_ptr<InfoPanel> question = isWorldShown() ? infoPanel : nullptr;  // it is painted there
    if (!question) return false;
    Controls& controls = *client.controls;
    const CommandPtr accept = question->acceptCommand;
    const bool isOnBox =
        controls.isPointerInRect(question->x, question->y, question->width, question->height);
    if (!question->sight.isRead) {  // the press was for what lay there before, perhaps another question
        const bool isOnButton = controls.isPointerInRect(accept->x, accept->y, accept->width, accept->height);
        if (isOnBox || isOnButton) controls.clearPointerState();
    } else if (accept->isPointerIn()) {
        accept->perform();
        return true;
    }
    // The box is tested first, so a release elsewhere is not consumed here and stays for whoever
    // asks next.
    return isOnBox && controls.takeRelease();
}

void Dialogs::closeDialog() {
    constexpr int usualInputLength = 500;
    // Puts the input limit back, so a different one set for a single question does not carry over
    // to the next.
    client.infoDialog->field.maxLength = usualInputLength;
    currentDialog = nullptr;
    client.topHint->clearTopHint();
}

void Dialogs::closeWaitDialog() {
    // Both tests are needed: messageDialog also shows questions, and another dialog may be the
    // current one.
    if (currentDialog == client.messageDialog.get() && client.messageDialog->isWait()) closeDialog();
}
