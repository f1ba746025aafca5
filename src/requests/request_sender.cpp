/*
 * Opens the requests that the other sender methods fill in. Each opener picks a connection and a
 * command, and some write the leading bytes of their family. The Request is returned by move and
 * goes out when the caller's statement or scope ends, so calling an opener is already enough to
 * send a message without further fields.
 */
#include "requests/request_sender.h"

#include "base/mod_config.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "requests/command_codes.h"

Request RequestSender::send(int command) {
    return {*client.mainSession, command};
}

Request RequestSender::sendForData(int command) {
    return {dataConnection(), command};
}

// The flag is overwritten by each download, so it tells of the latest one only.
Request RequestSender::sendForDownload(int command) {
    ServerConnection& to = dataConnection();
    resourceRequestOnMain = to.isMain();
    return {to, command};
}

Request RequestSender::newNotLoginMessage(int sub, ServerConnection& to) {
    Request request(to, Cmd::beforeLogin);
    putPrefix(request);
    request.putByte(sub);
    return request;
}

Request RequestSender::newNotMapMessage(int sub) {
    Request request = send(Cmd::dataMessage);
    request.putByte(sub);
    return request;
}

Request RequestSender::newSubCommandMessage(int sub) {
    Request request = send(Cmd::ownCharacter);
    request.putByte(sub);
    return request;
}

// An empty setting writes nothing, not even a length, so the next field follows directly.
void RequestSender::putPrefix(Request& request) {
    const std::string& prefix = client.app.modConfig->requestSuffix;
    if (!prefix.empty()) request.putText(prefix);
}

// Decided anew on each call: requests take the main connection until the second one has answered.
ServerConnection& RequestSender::dataConnection() {
    return client.secondSession->hasAnswered() ? *client.secondSession : *client.mainSession;
}
