/*
 * Takes players to another map or to the neighbouring server. sail hands trips to or from the
 * market straight to ride; any other flight is noted in dealings.voyage until its end is reported
 * and onVoyageEnd brings the player to that map.
 */
#include <algorithm>
#include <string>
#include <utility>

#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

/// To the market a ship takes everybody who likes; between the stations one flies for a while.
void sail(Session& session, int map) {
    constexpr int market = 84, flightSeconds = 3, throughTheSky = 0;
    Visitor& who = *session.visitor;
    if (map == market || who.place->plan->id == market) return session.server.world->ride(session, map);
    session.server.world->depart(session);
    who.dealings.voyage = map;
    ByteWriter out;
    out.writeShort(flightSeconds);
    out.writeByte(throughTheSky);
    session.send(Cmd::transport, out);
}

void onVoyageEnd(Session& session, ByteReader&) {
    // -1 stands for no voyage and is put back at once, so a second report of the end brings nobody
    // anywhere.
    const int map = std::exchange(session.visitor->dealings.voyage, -1);
    if (map >= 0) session.server.world->bring(session, map);
}

/// Both worlds name each other in one order.
void sendToNeighbour(Session& session) {
    constexpr int serverList = 2;
    // The lower port stands first in the list on both sides, so other > own is also the index of
    // the other: from 5000 to 5001 it is 1, and back it is 0.
    const int own = session.server.port(), other = session.server.options.neighbour;
    if (other == 0) return session.tell("Chưa có thế giới nào khác để sang.");
    const std::string here = "127.0.0.1:";
    ByteWriter list;
    list.writeByte(serverList);
    list.writeUTF("Sen:" + here + std::to_string(std::min(own, other)) + ":0,Cúc:" + here +
                  std::to_string(std::max(own, other)) + ":0,0,0");
    session.send(Cmd::beforeLogin, list);
    session.send(Cmd::chooseServer, Bytes{static_cast<std::uint8_t>(other > own)});
}

}  // namespace practice
