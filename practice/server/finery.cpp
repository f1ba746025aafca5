/*
 * Works out what a visitor looks like from his clan and the things he wears, and tells his client
 * and the place. dress builds the look anew and nothing else here fills it, so a change shows only
 * once showFinery has run. The two requests answer with pictures: one by file name for the
 * session's zoom, the other with the frames of a backpack or emblem.
 */
#include <algorithm>
#include <string>

#include "base/byte_reader.h"
#include "practice/server/clans.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/world/looks.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr int firstEmblem = 100;  ///< + a clan's emblem: carried where others have a backpack

// Starts from nothing, so that things taken off disappear. The emblem goes in before the worn
// things, so a real backpack replaces it; clan icon 7 becomes 107.
void dress(Visitor& who, const std::vector<ItemRange>& kinds, const Clan* clan) {
    who.finery = {};
    if (clan) who.finery.backpack = firstEmblem + clan->icon;
    who.body = who.player->body;
    who.leg = who.player->leg;
    for (const BagSlot& slot : who.player->worn) {
        const Item* kind = findItem(kinds, slot.itemId);
        if (!kind) continue;
        switch (kind->type) {
            case ItemType::shirt: who.body = kind->part; break;
            case ItemType::trousers: who.leg = kind->part; break;
            case ItemType::hat: who.finery.hat = slot.itemId; break;
            case ItemType::backpack: who.finery.backpack = slot.itemId; break;
            case ItemType::mount: who.finery.mount = firstNamedMount + kind->part; break;
            default: break;
        }
    }
}

}  // namespace

void showFinery(Session& session) {
    constexpr int hat = 0;
    Visitor& who = *session.visitor;
    // Comes first, since the messages below read what it fills in.
    dress(who, session.server.world->itemRanges, session.server.clans.find(who.clan));
    ByteWriter own;
    own.writeByte(hat);
    own.writeShort(who.finery.hat);
    session.send(Cmd::banner, own);
    ByteWriter bag;
    bag.writeInt(who.id);
    bag.writeByte(who.finery.backpack);
    session.send(Cmd::bag, bag);
    session.server.world->showLooks(session);
}

void onNamedPicture(Session& session, ByteReader& in) {
    std::string name = in.readUTF();
    const std::string fromTheSide = "ngang_";
    std::string file = name;
    // Names with and without this part lead to one file: a_ngang_b is read from a_b. The answer
    // still carries the name that was asked for.
    if (const std::size_t side = file.find(fromTheSide); side != file.npos)
        file.erase(side, fromTheSide.size());
    const std::string folder = "res/x" + std::to_string(session.zoom) + fineryPictures;
    const platform::Folder& resources = session.server.resources;
    // The name becomes part of a path, so dots and slashes must not get in. Such a name gets
    // nothing.png instead.
    const bool isPlain =
        std::ranges::all_of(file, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
    auto picture = isPlain ? resources.read(folder + file + ".png") : std::nullopt;
    if (!picture) picture = resources.read(folder + "nothing.png");
    if (!picture) return;
    ByteWriter out;
    out.writeUTF(name);
    out.writeByte(1);
    out.writeInt(static_cast<int>(picture->size()));
    out.writeBytes(*picture);
    session.send(Cmd::namedImage, out);
}

void onBackpackFrames(Session& session, ByteReader& in) {
    constexpr int none = 255;
    const int backpack = in.readUnsignedByte();
    if (backpack == none) return;
    ByteWriter out;
    writeBytes(out, {backpack, 1});
    writeShorts(out, {0, backpack});
    const int emblem = backpack - firstEmblem;
    // 107 is emblem 7, taken from the flags. A number below 100 or past the last flag counts as an
    // item and shows its icon.
    const bool isEmblem = emblem >= 0 && emblem < pictures::flagCount;
    out.writeInt(isEmblem ? pictures::flags + emblem : pictures::itemIcons + backpack);
    session.send(Cmd::bagFrames, out);
}

}  // namespace practice
