/*
 * Handles the server's messages about accounts: server lists, login, registration, the choice of a
 * character, waiting times and pings. accountTable ties command codes to handlers, and one of its
 * rows leads on to a second table chosen by the first byte of the message. The handlers read their
 * fields in the order in which they were sent, then change the screens, login state and requests
 * of the client they are given. What has to last between messages is kept in that client or its
 * records, not here.
 */
#include <string>
#include <utility>
#include <vector>

#include "automation/auto_features.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/message_topics.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "panels/settings_actions.h"
#include "requests/auth_tag.h"
#include "requests/command_codes.h"
#include "requests/request.h"
#include "requests/request_sender.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "ui/dialogs.h"
#include "world/data/game_data.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

CharacterEntry readCharacter(ByteReader& in) {
    CharacterEntry entry;
    // The reads follow the order of the bytes in the message, so swapping two of them garbles
    // everything after.
    entry.id = in.readInt();
    entry.name = in.readUTF();
    entry.headId = in.readShort();
    entry.bodyId = in.readShort();
    entry.legId = in.readShort();
    entry.power = in.readLong();
    entry.race = in.available() > 0 ? readRace(in) : 0;  // older servers leave the last one out
    return entry;
}

/// Made when the player first wants to register: the answers before that are nobody's.
bool isRegistering(const ClientInstance& client) {
    return client.registerScreen->inputs[RegisterScreen::account] != nullptr;
}

void handleCharacterList(ClientInstance& client, ByteReader& in) {
    // Four bytes of id, two for the length of the name, six for the three shorts and eight for the
    // power make 20. The race isn't counted, because it may be absent.
    constexpr int shortestEntry = 20;
    std::vector<CharacterEntry> list =
        readList(in, in.readCount(), shortestEntry, [&](int) { return readCharacter(in); });
    // Taken before the list is moved away, as the row building below still needs it.
    const int count = static_cast<int>(list.size());
    client.logger->debugLog("[LEN] sl nguoi choi " + std::to_string(count));
    client.selectCharScreen->characterList = std::move(list);
    client.selectCharScreen->switchToMe();
    client.selectCharScreen->buildRows(count);
}

/// A list that comes with a lock is the last one that this client takes from that server.
void onServerList(ClientInstance& client, ByteReader& in) {
    constexpr int locked = 1;
    const std::string list = in.readUTF();
    const std::string server = client.mainSession->sender();
    // A lock counts only for the server that set it. With one stored from another server, this
    // list is still taken.
    const bool isOwnLock = client.records->loadString("AdminLinkServer").value_or("") == server;
    if (isOwnLock && client.records->loadInt("AdminLink") == locked) return;
    client.serverList->parseServerList(list);
    // The lock is optional. Without its two bytes the stored one stays as it is; with them the
    // first is skipped and the second saved. That happens after the parsing, so the list that
    // brings the lock is itself still used.
    if (in.available() < 2) return;
    in.readByte();
    client.records->saveInt("AdminLink", in.readByte());
    client.records->saveString("AdminLinkServer", server);
}

void onAuthChallenge(ClientInstance& client, ByteReader& in) {
    constexpr int longestChallenge = 128;
    constexpr int answer = 4;
    const int length = in.readCount();
    // Lengths from 1 to 128 are answered; for others nothing is read further and no reply is made.
    if (length == 0 || length > longestChallenge) return;
    const Bytes tag = makeAuthTag(client, in.readBytes(length));
    // No tag means no reply at all, rather than one with length 0.
    if (tag.empty()) return;
    Request reply(*client.mainSession, Cmd::beforeLogin);
    // The reply carries its own kind, then the length of the tag in one byte, then the tag byte by
    // byte.
    reply.putByte(answer).putByte(static_cast<int>(tag.size()));
    for (const int byte : tag) reply.putByte(byte);
}

/// Whether it flips its pictures: each of them shows that itself.
void onImageFlip(ClientInstance&, ByteReader&) {}

void onRegisterCaptcha(ClientInstance& client, ByteReader& in) {
    if (isRegistering(client)) client.registerScreen->onCaptchaImage(in);
}

void onRegisterResult(ClientInstance& client, ByteReader& in) {
    const bool isAccepted = in.readBoolean();
    client.logger->debugLog(std::string("isRes= ") + (isAccepted ? "True" : "False"));
    // The text is read only on a refusal, where it holds what the player is shown.
    if (!isAccepted) return client.dialogs->showOkDialog(in.readUTF());
    if (!client.loginScreen->made) return;
    // The guest state is cleared before the login below, so that it doesn't count as a guest's.
    client.login->guestLogin = false;
    client.login->setGuest("");
    client.dialogs->closeDialog();
    client.loginScreen->loginUnasked();
}

void onRegisterAnswer(ClientInstance& client, ByteReader& in) {
    if (isRegistering(client)) client.registerScreen->onRegisterResult(in);
}

constexpr MessageRow beforeLoginMessages[] = {
    {2, "SERVER_LIST", onServerList},         {3, "AUTH_CHALLENGE", onAuthChallenge},
    {4, "IMAGE_FLIP", onImageFlip},           {5, "REGISTER_CAPTCHA", onRegisterCaptcha},
    {6, "REGISTER_ANSWER", onRegisterAnswer},
};

void handleClientControlMessage(ClientInstance& client, ByteReader& in) {
    // Reading the kind moves the reader on, so the handlers of the second table start at their own
    // first field.
    runRow(beforeLoginMessages, in.readUnsignedByte(), client, in);
}

void onBackToStartMenu(ClientInstance& client, ByteReader&) {
    client.dialogs->closeDialog();
    client.logout->endLogin();
    client.startMenuScreen->switchToMe();
}

void onServerMessage(ClientInstance& client, ByteReader& in) {
    const std::string text = in.readUTF();
    // The comparison is exact: the same notice in other words would be shown to the player but
    // wouldn't stop the raising of stats.
    if (text.empty() || text == "Vui lòng mở giới hạn sức mạnh") {
        client.autoFeatures->stopStatRaise();
        client.noticeMain->addChatHint("Chỉ số đã đạt tối đa");
    }
    client.panel->forgetRequests();
    // A message that comes while a map is loading and no world is shown counts as a refused login.
    // This has to be asked before mapLoading is cleared below.
    if (client.players->mapLoading && !client.dialogs->isWorldShown()) client.login->onRefusal(text);
    client.dialogs->showOkDialog(text);
    client.players->mapLoading = false;
    client.players->nextMap.doubt(client.awakeMs());
    const LoginFormScreen& form = *client.loginScreen;
    // A form that only waits for an answer gives way to the start menu, while one the player is
    // still filling in stays.
    if (client.dialogs->currentScreen == &form && !form.isBeingFilled()) client.startMenuScreen->switchToMe();
}

void onShowCreateCharacter(ClientInstance& client, ByteReader&) {
    // Once the world has been shown, the part data already there is kept.
    if (!client.world->worldShownOnce) client.gameData->reloadPartData();
    client.dialogs->closeDialog();
    client.createCharScreen->ensureMade();
    client.createCharScreen->enteredFromCreation = true;
    client.createCharScreen->switchToMe();
}

void onDeleteAccountEntry(ClientInstance& client, ByteReader& in) {
    client.settingsActions->deleteAccountAllowed = in.readByte() != 0;
}

void onOpenRegistration(ClientInstance& client, ByteReader& in) {
    in.readByte();
    client.dialogs->closeDialog();
    client.logout->endLogin();
    client.registerScreen->showRegister();
}

void onChooseServer(ClientInstance& client, ByteReader& in) {
    const int server = in.readByte();
    // The number comes from the server and is checked before it serves as an index: with three
    // servers, 0 to 2 pass. A switch that isn't allowed at present is dropped, not put off.
    if (server < 0 || server >= client.serverList->size() || !client.serverLink->maySwitch()) return;
    client.login->followServerTo(client.serverList->addressAt(server));
    client.serverList->selectedIndex = server;
    client.logout->resetToLoginScreen(*client.startMenuScreen);
    client.mainSession->closeSession();
    client.dialogs->closeDialog();
    client.waiting->startWatchdog();
    client.serverLink->switchFrames = 0;
}

/// The login form counts them, whichever screen has sent the login, and then repeats it. Nobody else has to
/// wait.
void onWaitSeconds(ClientInstance& client, ByteReader& in) {
    LoginFormScreen& form = *client.loginScreen;
    const int seconds = in.readShort();
    // The seconds are read but ignored when the player is in the world or the form isn't waiting
    // for a login.
    if (client.dialogs->isWorldShown() || !form.waiting()) return;
    // The login may have come from another screen. The form is then made, if need be, and shown
    // before the countdown starts, since it is the one that displays it.
    if (client.dialogs->currentScreen != &form) {
        form.ensureMade();
        form.switchToMe();
        client.waiting->hideWorldForLoading();  // he waits on
    }
    client.login->startRetry(seconds);
    client.logger->debugLog("second login = " + std::to_string(seconds));
    client.dialogs->closeDialog();
}

void onCanvasFlag(ClientInstance&, ByteReader& in) {
    in.readByte();  // nothing depends on it
}

void onGuestAccount(ClientInstance& client, ByteReader& in) {
    const std::string account = in.readUTF();
    // Stands before any change, so a player with a stored name keeps his login state and
    // connection untouched.
    if (!client.login->account().username.empty()) return;  // nobody takes the player's account from him
    client.loginScreen->ensureMade();
    client.login->guestLogin = true;
    // The connection comes before the two requests, and the client info goes out ahead of the
    // login. The guest logs in with an empty password, and LoginKind tells the server which kind
    // it is.
    client.serverLink->connectMainServer();
    client.login->setGuest(account);
    client.requests->sendClientInfo(client.settings->clientInfo());
    client.requests->login(account, "", client.settings->versionText, LoginKind::guest);
}

void onLoginFlag(ClientInstance& client, ByteReader& in) {
    if (in.readByte() != 1) return;
    // The server's wish alone isn't enough: there must be a connection, and the login must allow
    // itself to be sent without the player asking.
    if (!client.mainSession->isConnected() || !client.login->mayLogInUnasked()) return;
    const Account& account = client.login->account();
    client.login->guestLogin = false;
    client.requests->login(account.username, account.password, client.settings->versionText,
                           LoginKind::account);
}

void onPing(ClientInstance& client, ByteReader&) {
    // Measured before the answer is sent, so the answering doesn't enter the figure. A ping sent
    // at 5000 and heard of at 5080 gives 80.
    client.requests->pingDelay = client.awakeMs() - client.requests->lastPingSent;
    client.serverLink->onPing(client.requests->pingDelay);
    client.requests->answerPing();
}

// Keeps its own time and delay beside those of onPing(), and doesn't pass the delay on to
// serverLink.
void onPingAlt(ClientInstance& client, ByteReader&) {
    client.requests->pingAltDelay = client.awakeMs() - client.requests->lastPingAltSent;
    client.requests->answerPingAlt();
}

// A message without a row here doesn't reach these handlers. Rows that name no AnsweredBy take the
// default of MessageRow.
constexpr MessageRow accountTable[] = {
    {Cmd::beforeLogin, "BEFORE_LOGIN", handleClientControlMessage},
    {Cmd::characterList, "CHARACTER_LIST", handleCharacterList},
    {Cmd::deleteAccountEntry, "DELETE_ACCOUNT_ENTRY", onDeleteAccountEntry},
    {Cmd::backToStartMenu, "BACK_TO_START_MENU", onBackToStartMenu},
    {Cmd::serverMessage, "SERVER_MESSAGE", onServerMessage},
    {Cmd::registerResult, "REGISTER_RESULT", onRegisterResult},
    {Cmd::showCreateCharacter, "SHOW_CREATE_CHARACTER", onShowCreateCharacter},
    {Cmd::openRegistration, "OPEN_REGISTRATION", onOpenRegistration, AnsweredBy::controller2},
    {Cmd::chooseServer, "CHOOSE_SERVER", onChooseServer, AnsweredBy::controller2},
    {Cmd::waitSeconds, "WAIT_SECONDS", onWaitSeconds, AnsweredBy::controller2},
    {Cmd::canvasFlag, "CANVAS_FLAG", onCanvasFlag, AnsweredBy::controller2},
    {Cmd::guestAccount, "GUEST_ACCOUNT", onGuestAccount, AnsweredBy::controller2},
    {Cmd::loginFlag, "LOGIN_FLAG", onLoginFlag, AnsweredBy::controller2},
    {Cmd::ping, "PING", onPing, AnsweredBy::controller2},
    {Cmd::pingAlt, "PING_ALT", onPingAlt, AnsweredBy::controller2},
};

}  // namespace

// The one name that stands outside the unnamed namespace, through which the table and its handlers
// are reached.
const TopicRows accountRows = accountTable;
