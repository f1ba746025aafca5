/*
 * Plays a new player's way into the game over a BareCaller and keeps each frame it reads, up to
 * and including mapEnter. The requests are sent first, and the answers are read afterwards.
 */
#pragma once

#include <vector>

#include "tests/support/bare_caller.h"

/// All that the practice server says from the login to the first map.
inline std::vector<WireFrame> messagesToTheWorld(BareCaller& caller) {
    caller.login("road", "road");
    for (const int sub : {6, 7, 8}) caller.askSub(Cmd::dataMessage, sub);
    caller.ask(Cmd::resourceData);
    caller.askSub(Cmd::dataMessage, 13);
    caller.createCharacter("Sương Mai", 0, 64);
    std::vector<WireFrame> messages;
    do {
        messages.push_back(caller.next());
        // The character's id is known only from this list, so the last request has to be sent from
        // within the reading loop.
        if (messages.back().command == Cmd::characterList)
            caller.enterAsFirstOf(ByteReader(messages.back().payload));
    } while (messages.back().command != Cmd::mapEnter);
    return messages;
}

inline std::vector<WireFrame> messagesToTheWorld(const practice::Server& server) {
    BareCaller caller(server);
    return messagesToTheWorld(caller);
}
