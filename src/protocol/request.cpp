/*
 * Ends the life of a request: its destructor sends the message that calls such as putText have
 * filled. A text that is too long marks the request broken, and the destructor then drops the
 * message as a whole.
 */
#include "protocol/request.h"

#include "host/client_instance.h"
#include "net/server_connection.h"

// Sending happens when the object goes out of scope, so all fields must be written before then.
Request::~Request() {
    // Counts are compared, not just tested for zero, so a request can still be sent while an older
    // exception is unwinding. With failuresAtStart at 1, a count of 1 sends and a count of 2 does
    // not.
    if (broken || std::uncaught_exceptions() > failuresAtStart) return;
    // An exception that left a destructor would end the program, so the send runs inside guard.
    connection.client.guard("request: ", [this] { connection.sendMessage(message); });
}

// Returns the request itself for chaining, even after a failure; the caller gets no error, the
// message is just not sent.
Request& Request::putText(const std::string& text) {
    // Compares bytes, not characters, so text outside ASCII reaches the limit sooner. A text of
    // exactly maxTextBytes still passes.
    if (text.size() > maxTextBytes) {
        broken = true;
    } else {
        message->writer.writeUTF(text);
    }
    return *this;
}
