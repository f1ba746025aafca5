/*
 * Answers the client's requests for static game data: templates, map tiles, monster pictures,
 * effects, music and the picture download. Each handler builds its reply in one go and keeps
 * nothing between requests. Replies under Cmd::dataMessage and Cmd::resource begin with a
 * sub-command byte that says what follows. Pictures are read from the folder for the session's
 * zoom, so two clients can get different files for the same request.
 */
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "platform/folder.h"
#include "practice/server/music_tracks.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/world_data.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

void sendTemplates(Session& session, int sub, const Bytes& templates) {
    ByteWriter out;
    out.writeByte(sub);
    out.writeBytes(templates);
    session.send(Cmd::dataMessage, out);
}

/// The large pictures that hold the small ones, drawn for the client's zoom. Their names as the client looks
/// for them.
std::vector<std::string> downloadParts(const Session& session) {
    // An entry "12.png" becomes "/img/12", and entries without ".png" are passed over.
    // onDownloadParts puts the zoom folder and the ending back around the name to reach the file.
    std::vector<std::string> parts;
    for (const platform::FolderEntry& entry :
         session.server.resources.list("res/x" + std::to_string(session.zoom) + "/img"))
        if (const std::size_t end = entry.name.find(".png"); end != entry.name.npos)
            parts.push_back("/img/" + entry.name.substr(0, end));
    return parts;
}

// Pictures go out this way under sub-command 2 and music under 4. The length stands before the
// bytes so that the client can tell where the file ends.
void sendFile(Session& session, int sub, const std::string& name, const Bytes& bytes) {
    ByteWriter out;
    out.writeByte(sub);
    out.writeUTF(name);
    out.writeInt(static_cast<int>(bytes.size()));
    out.writeBytes(bytes);
    session.send(Cmd::resource, out);
}

/// Standing, walking, two attacks, dying; then the step at which each attack hits, and what bursts there.
const std::vector<std::vector<int>> greatMonsterSequences = {{0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 1, 1},
                                                             {2, 2, 2, 3, 3, 3},
                                                             {4, 4, 4, 5, 5, 5, 6, 6, 6},
                                                             {7, 7, 7, 8, 8, 8, 9, 9, 9},
                                                             {},
                                                             {},
                                                             {},
                                                             {},
                                                             {},
                                                             {},
                                                             {},
                                                             {},
                                                             {},
                                                             {10, 10, 10, 11, 11, 11},
                                                             {},
                                                             {5, 5},
                                                             {12, 12}};

}  // namespace

void onGameDataRequest(Session& session, ByteReader&) {
    session.send(Cmd::resourceData, gameDataMessage());
}

void onMapTemplatesRequest(Session& session, ByteReader&) {
    sendTemplates(session, 6, mapTemplates());
}

void onSkillTemplatesRequest(Session& session, ByteReader&) {
    sendTemplates(session, 7, skillTemplates());
}

// The items are split over several messages, one for each entry of itemParts, and all of them
// carry sub-command 8.
void onItemTemplatesRequest(Session& session, ByteReader&) {
    for (const int part : itemParts) sendTemplates(session, 8, itemTemplates(part));
}

void onMapTilesRequest(Session& session, ByteReader& in) {
    // The list stays in a local variable because plan is a pointer found in it and is used until
    // the end.
    const std::vector<MapPlan> plans = mapPlans();
    const MapPlan* plan = findMap(plans, in.readUnsignedByte());
    if (!plan) return;
    ByteWriter out;
    // The 10 is the sub-command. Width, height and each tile take one byte, so a plan has to keep
    // them within 255.
    for (const int value : {10, plan->width, plan->height}) out.writeByte(value);
    for (const int tile : plan->tiles) out.writeByte(tile);
    session.send(Cmd::dataMessage, out);
}

void onMonsterPicturesRequest(Session& session, ByteReader& in) {
    constexpr int plainFormat = 0, withSequences = 1;
    // Just one monster is described this way; a request for another number gets no reply.
    if (in.readByte() != greatMonster) return;
    const std::string picture = "res/x" + std::to_string(session.zoom) + greatMonsterPicture + ".png";
    ByteWriter out;
    out.writeByte(greatMonster);
    out.writeByte(plainFormat);
    // The frames come first and the picture second. A file that can't be read goes out as length 0
    // without bytes, so the fields after it still stand where they are expected.
    for (const std::string& file : {std::string(greatMonsterFrames), picture}) {
        const Bytes bytes = session.server.resources.read(file).value_or(Bytes());
        out.writeInt(static_cast<int>(bytes.size()));
        out.writeBytes(bytes);
    }
    out.writeByte(withSequences);
    // The position of a sequence is its meaning, so empty ones are sent too, as a single 0 for
    // their length. Of the 17 here, numbers 4 to 12 are empty, which keeps dying at number 13.
    out.writeByte(static_cast<int>(greatMonsterSequences.size()));
    for (const std::vector<int>& sequence : greatMonsterSequences) {
        out.writeByte(static_cast<int>(sequence.size()));
        for (const int frame : sequence) out.writeByte(frame);
    }
    session.send(Cmd::monsterTemplate, out);
}

void onDownloadStart(Session& session, ByteReader&) {
    ByteWriter out;
    out.writeByte(1);
    // The count comes from the same list that onDownloadParts walks, so it matches the number of
    // files sent later as long as the folder doesn't change.
    out.writeShort(static_cast<int>(downloadParts(session).size()));
    session.send(Cmd::resource, out);
}

void onDownloadParts(Session& session, ByteReader&) {
    for (const std::string& part : downloadParts(session)) {
        const std::string file = "res/x" + std::to_string(session.zoom) + part + ".png";
        sendFile(session, 2, part, session.server.resources.read(file).value_or(Bytes()));
    }
    ByteWriter out;
    // Sub-command 3 closes the download and has to come after the last file, since it names the
    // version of the resources that the client now holds.
    out.writeByte(3);
    out.writeInt(worldVersions.resources);
    session.send(Cmd::resource, out);
}

void onEffectRequest(Session& session, ByteReader& in) {
    constexpr int packedFrames = 0;
    const int effect = in.readShort();
    const std::string name = sentEffects + std::to_string(effect);
    const platform::Folder& resources = session.server.resources;
    // The frames are shared by all zooms, while the picture is picked by zoom. If either is
    // missing, nothing is sent and the number is logged.
    const auto frames = resources.read("res" + name);
    const auto picture = resources.read("res/x" + std::to_string(session.zoom) + name + ".png");
    if (!frames || !picture) return session.server.log("no effect has the number " + std::to_string(effect));
    ByteWriter out;
    out.writeShort(effect);
    out.writeInt(static_cast<int>(frames->size()));
    out.writeBytes(*frames);
    out.writeByte(packedFrames);
    out.writeInt(static_cast<int>(picture->size()));
    out.writeBytes(*picture);
    session.send(Cmd::effectData, out);
}

void onSmallPictureRequest(Session& session, ByteReader& in) {
    // The client gets no reply; the number it asked for is only logged.
    session.server.log("no small picture has the number " + std::to_string(in.readInt()));
}

void onMusicRequest(Session& session, ByteReader&) {
    for (const MusicTrack& track : makeMusicTracks()) sendFile(session, 4, track.fileName, track.file);
    // A lone 5 after the last track tells that no more will come.
    session.send(Cmd::resource, Bytes{5});
}

}  // namespace practice
