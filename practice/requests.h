#pragma once

class ByteReader;

namespace practice {

class Session;

/// Does what the client asks for, by one table of requests. What stands in none of its rows is logged.
void answerRequest(Session& session, int command, ByteReader& in);

}  // namespace practice
