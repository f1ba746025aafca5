/*
 * Lets a player travel by picking a map from a list. openCapsule keeps the maps in the visitor's
 * dealings and sends their names, and onDestination reads the answer as a row of the kept list, so
 * maps and names must stay in the same order.
 */
#include <string>
#include <utility>

#include "base/byte_reader.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "requests/command_codes.h"

namespace practice {

void openCapsule(Session& session, int itemId) {
    if (isKeptAtHome(session)) return;
    Dealings& dealings = session.visitor->dealings;
    dealings.capsule = itemId;
    dealings.capsuleMaps = capsuleMaps(session.visitor->race);
    // Row 0 is named as home without a lookup, so capsuleMaps must begin with that map.
    std::vector<std::string> names = {"Về nhà"};
    for (std::size_t i = 1; i < dealings.capsuleMaps.size(); ++i)
        names.push_back(mapName(dealings.capsuleMaps[i]));
    if (dealings.mapBefore >= 0) {
        dealings.capsuleMaps.push_back(dealings.mapBefore);
        names.push_back("Về chỗ cũ: " + mapName(dealings.mapBefore));
    }
    ByteWriter out;
    out.writeByte(static_cast<int>(names.size()));
    for (const std::string& name : names) {
        out.writeUTF(name);
        out.writeUTF("");
    }
    session.send(Cmd::pickList, out);
}

void onDestination(Session& session, ByteReader& in) {
    Dealings& dealings = session.visitor->dealings;
    // Taking the list away leaves no rows for a second answer.
    const std::vector<int> maps = std::exchange(dealings.capsuleMaps, {});
    const std::size_t row = in.readUnsignedByte();
    if (row >= maps.size()) return;
    // Checked after the row, so a wrong row costs nothing. Items with another id aren't used up.
    if (dealings.capsule == capsule && !useOne(session, capsule)) return;
    dealings.mapBefore = session.visitor->place->plan->id;
    session.server.world->bring(session, maps[row]);
}

}  // namespace practice
