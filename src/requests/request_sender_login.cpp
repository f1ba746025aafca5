/*
 * Writes what takes a fresh connection to a character in the world: client information, login or
 * registration, then the choice or creation of a character. Messages before the login share one
 * command, with the optional prefix ahead of their sub-command. Client information and the client
 * text can go to either connection, while logins, registration and character requests use the main
 * one. Ping answers and stored records are written here too.
 */
#include "base/logger.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "base/resource_opener.h"
#include "base/system_util.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"

void RequestSender::sendClientInfo(const ClientInfo& info) {
    writeClientInfo(*client.mainSession, info);
}

void RequestSender::sendClientInfoSecond(const ClientInfo& info) {
    client.logger->debugLog("SET CLIENT TYPE");
    client.logger->debugLog("setType");
    client.logger->debugLog("gui zoomlevel = " + std::to_string(info.zoom));
    writeClientInfo(*client.secondSession, info);
}

void RequestSender::writeClientInfo(ServerConnection& to, const ClientInfo& info) {
    const int storedType = client.records->loadInt(recordName::clientType);
    // A stored type replaces the one in client.system, so it also holds for later readers; -1
    // leaves the current type as it is.
    if (storedType != -1) client.system->clientType = storedType;

    Request request = newNotLoginMessage(2, to);
    request.putByte(client.system->clientType)
        .putByte(info.zoom)
        .putBool(false)
        .putInt(info.screenWidth)
        .putInt(info.screenHeight)
        .putBool(info.fullKeyboard)
        .putBool(info.isTouch)
        .putText(SystemUtil::platformLabel() + "|" + info.version);

    const std::optional<DataReader> packaged = client.resources->openResourceStream("/info");
    // The fields above are already written, so returning here sends them without the block. A
    // packaged file of 32767 bytes still goes along, one of 32768 is left out because its length
    // wouldn't fit a signed short.
    if (!packaged || packaged->buffer.empty() || packaged->buffer.size() > Request::maxBlockBytes) return;
    request.putBlock(packaged->buffer);
    client.logger->logError("write " + std::to_string(packaged->buffer.size()) + "|" + info.version);
}

void RequestSender::login(const std::string& account, const std::string& password, const std::string& version,
                          LoginKind kind) {
    newNotLoginMessage(0, *client.mainSession)
        .putText(account)
        .putText(password)
        .putText(version)
        .putByte(static_cast<int>(kind));
}

// Has a command of its own, so the prefix comes first and no sub-command follows it.
void RequestSender::loginWithoutAccount(const std::string& text) {
    Request request = send(Cmd::guestAccount);
    putPrefix(request);
    request.putText(text).putByte(1);
}

void RequestSender::requestRegisterCaptcha() {
    newNotLoginMessage(5, *client.mainSession);
}

void RequestSender::registerAccount(const std::string& token, const std::string& account,
                                    const std::string& password, const std::string& confirmation,
                                    const std::string& captcha) {
    newNotLoginMessage(6, *client.mainSession)
        .putText(token)
        .putText(account)
        .putText(password)
        .putText(confirmation)
        .putText(captcha);
}

// once() keeps a second press from asking for the same character again while the first request is
// waiting.
void RequestSender::createCharacter(const std::string& name, int gender, int hair) {
    newNotMapMessage(2).once().putText(name).putByte(gender).putByte(hair);
}

// Same command as selectCharacter, but without an id.
void RequestSender::selectCharacterDefault() {
    send(Cmd::selectCharacter);
}

void RequestSender::selectCharacter(int charId) {
    send(Cmd::selectCharacter).putInt(charId);
}

void RequestSender::sendClientText() {
    const std::string& text = client.system->clientSessionText;
    if (!text.empty()) send(Cmd::clientText).putText(text);
}

// Goes through dataConnection, so it falls back to the main connection while the second hasn't
// answered.
void RequestSender::sendClientTextSecond() {
    const std::string& text = client.system->clientSessionText;
    if (!text.empty()) sendForData(Cmd::clientText).putText(text);
}

void RequestSender::answerPing() {
    send(Cmd::ping);
    // The request is a temporary that is queued at the end of its own statement, so the time is
    // taken after that.
    lastPingSent = client.awakeMs();
}

void RequestSender::answerPingAlt() {
    send(Cmd::pingAlt);
    lastPingAltSent = client.awakeMs();
}

// Kinds other than 1 send only the kind byte. For kind 1 the id follows, then the data as a block
// if there is any. A record of 40000 bytes can't be sent as a block and is reported as missing: 1,
// then -1, with nothing behind it.
void RequestSender::sendStoredRecord(int kind, int recordId, const Bytes* data) {
    constexpr int missing = -1;
    const bool tooLong = data && data->size() > Request::maxBlockBytes;
    Request request = send(Cmd::storedRecord);
    request.putByte(kind);
    if (kind != 1) return;
    request.putInt(tooLong ? missing : recordId);
    if (data && !tooLong) request.putBlock(*data);
}
