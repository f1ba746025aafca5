/*
 * Acts on messages from the server by changing dialogs, hints, screens and the flags that mark the
 * client as waiting. Four handlers do so: `onServerMessage`, `onServerNoticeLine`,
 * `onRegisterResult` and `onShowCreateCharacter`; the others are `NOT_BUILT()` alone. Fields have
 * to be taken from the reader in the order in which the message holds them. `mapLoading` is shared
 * by two of the handlers, and both clear it.
 */
#include "protocol/handlers_dialogs.h"

#include "automation/auto_features.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/not_built.h"
#include "base/record_store.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "screens/create_char_screen.h"
#include "screens/login_form_screen.h"
#include "screens/server_list.h"
#include "screens/start_menu_screen.h"
#include "screens/world_screen.h"
#include "ui/notice_controller.h"
#include "ui/top_hint.h"
#include "world/character_shared.h"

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

void onServerMessage(ClientInstance& client, ByteReader& in) {
    const std::string text = in.readUTF();
    client.startMenuScreen->connectState = ConnectState::connected;
    // The text is compared whole, so this sentence has to match the server's to the letter. A
    // match does not end the handler: the dialog below still opens, even with an empty text.
    if (text.empty() || text == "Vui lòng mở giới hạn sức mạnh") {
        client.autoFeatures->stopStatRaise();
        client.noticeMain->addChatHint("Chỉ số đã đạt tối đa");
    }
    client.canvas->showOkDialog(text);
    client.topHint->clearTopHint();
    // Any message of this kind ends the waiting, whatever it says: both the login form and the
    // loading of a map are released.
    client.loginScreen->waiting = false;
    client.characterShared->mapLoading = false;
    // Only a player who is still at the login form is moved; on other screens the dialog simply
    // opens over what is there.
    if (client.canvas->currentScreen == client.loginScreen.get()) client.startMenuScreen->switchToMe();
}

void onServerNoticeLine(ClientInstance& client, ByteReader& in) {
    client.noticeMain->addChatHint(in.readUTF());
}

void onRegisterResult(ClientInstance& client, ByteReader& in) {
    const bool isAccepted = in.readBoolean();
    client.logger->debugLog(std::string("isRes= ") + (isAccepted ? "True" : "False"));
    // The message carries a text to read only in this case; after an acceptance nothing more is
    // taken from the reader.
    if (!isAccepted) return client.canvas->showOkDialog(in.readUTF());
    // Without a login form there is nothing to log in with, so an acceptance then changes nothing,
    // and an open dialog stays.
    if (!client.loginScreen->made) return;
    client.loginScreen->guestLogin = false;
    // Each server has its own entry: index 2 empties `userAo2` and leaves those of the other
    // servers alone.
    client.records->saveString("userAo" + std::to_string(client.serverList->selectedIndex), "");
    client.canvas->closeDialog();
    client.loginScreen->loginWithStoredAccount();
}

void onShowCreateCharacter(ClientInstance& client, ByteReader&) {
    client.characterShared->mapLoading = false;
    // Once the world has been shown, the part data is not loaded again.
    if (!client.world->worldShownOnce) client.world->reloadPartData();
    client.canvas->closeDialog();
    // The screen is made before its flag is set and before it is shown.
    client.createCharScreen->ensureMade();
    client.createCharScreen->enteredFromCreation = true;
    client.createCharScreen->switchToMe();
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
