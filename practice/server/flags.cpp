/*
 * Answers what the flag menu asks: the list of choices, raising one of them, or one flag's
 * picture. Flag 0 stands for none and is described and pictured differently from the others.
 */
#include "base/byte_reader.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

void sendFlags(Session& session) {
    constexpr int untouchable = 31, fighting = 32;
    ByteWriter out;
    writeBytes(out, {0, flagChoices});
    for (int flag = 0; flag < flagChoices; ++flag) {
        out.writeShort(firstFlag + flag);
        writeBytes(out, {1, flag == 0 ? untouchable : fighting});
        out.writeShort(0);
    }
    session.send(Cmd::flag, out);
}

void sendFlagPicture(Session& session, int flag) {
    constexpr int none = -1;
    ByteWriter out;
    writeBytes(out, {2, flag});
    // Flag 0 has no picture of its own; flag 3 has flags + 3.
    out.writeShort(flag == 0 ? none : pictures::flags + flag);
    session.send(Cmd::flag, out);
}

}  // namespace

void onFlag(Session& session, ByteReader& in) {
    enum { list, choose, picture };
    const int action = in.readByte();
    if (action == list) return sendFlags(session);
    // Read after the list is dealt with, since that needs no flag. Being unsigned, the number
    // needs just the upper bound.
    const int flag = in.readUnsignedByte();
    if (flag >= flagChoices) return;
    if (action == choose) session.server.world->raiseFlag(session, flag);
    if (action == picture) sendFlagPicture(session, flag);
}

}  // namespace practice
