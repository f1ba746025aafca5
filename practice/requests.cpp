/*
 * Logs a request's number and how many of its bytes are still unread, and sends the client no
 * answer.
 */
#include "practice/requests.h"

#include <string>

#include "base/byte_reader.h"
#include "practice/server.h"
#include "practice/session.h"

namespace practice {

void answerRequest(Session& session, int command, ByteReader& in) {
    session.server.log("unknown request " + std::to_string(command) + " of " +
                       std::to_string(in.available()) + " bytes");
}

}  // namespace practice
