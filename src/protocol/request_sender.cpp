/*
 * Members of RequestSender that hand out requests and connections, each body being NOT_BUILT()
 * alone.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

// A returned Request sends its message when it is destroyed, so a caller that ignores the result
// ends the message at once, without fields.
Request RequestSender::send(int) {
    NOT_BUILT();
}

Request RequestSender::sendForData(int) {
    NOT_BUILT();
}

Request RequestSender::newNotLoginMessage(int, ServerConnection&) {
    NOT_BUILT();
}

Request RequestSender::newNotMapMessage(int) {
    NOT_BUILT();
}

Request RequestSender::newSubCommandMessage(int) {
    NOT_BUILT();
}

// Returns a reference, so the connection stays owned elsewhere and there is no null to test for.
ServerConnection& RequestSender::dataConnection() {
    NOT_BUILT();
}

bool RequestSender::secondIsUsable() const {
    NOT_BUILT();
}

void RequestSender::writeClientInfo(ServerConnection&) {
    NOT_BUILT();
}
