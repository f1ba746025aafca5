/*
 * Takes a client from its account to a character in the world. It sends the data that maps need,
 * lists the account's players, creates new ones and lets a chosen one enter. The list is also the
 * reply to a successful creation and to one beyond the limit, and an account without players gets
 * the creation screen instead.
 */
#include <algorithm>
#include <cctype>
#include <string>

#include "base/byte_reader.h"
#include "base/text.h"
#include "practice/server/accounts.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/world_data.h"
#include "practice/world/tables.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

/// Letters of all that the fonts can write, digits, and single blanks between words.
bool isGoodName(const std::string& name) {
    const std::u32string characters = charactersOf(name);
    const auto isGood = [](char32_t c) {
        // The test for c < 128 has to come first, since std::isalnum is undefined for values
        // beyond unsigned char.
        const bool isPlain = c < 128 && std::isalnum(static_cast<int>(c));
        // Accented Latin letters lie in these two ranges; 0xD7 and 0xF7 are the signs for times
        // and divided by in their midst.
        const bool hasMark =
            (c >= 0xC0 && c < 0x250 && c != 0xD7 && c != 0xF7) || (c >= 0x1E00 && c < 0x1F00);
        return c == ' ' || isPlain || hasMark;
    };
    return name == trimmed(name) && name.find("  ") == name.npos && std::ranges::all_of(characters, isGood);
}

void sendCharacterList(Session& session) {
    const auto& players = session.account->players;
    if (players.empty()) return session.send(Cmd::showCreateCharacter);
    ByteWriter out;
    out.writeByte(static_cast<int>(players.size()));
    for (const Player& player : players) {
        out.writeInt(player.id);
        out.writeUTF(player.name);
        for (const int part : {player.head, player.body, player.leg}) out.writeShort(part);
        out.writeLong(player.power);
        out.writeByte(player.race);
    }
    session.send(Cmd::characterList, out);
}

}  // namespace

/// What every map needs comes before the first one.
void onClientReady(Session& session, ByteReader&) {
    session.send(Cmd::tileTypes, tileTypeMessage());
    session.send(Cmd::smallImageCheckBytes, pictureCheckMessage());
    session.send(Cmd::bgImageCheckBytes, sceneryCheckMessage());
    session.send(Cmd::bgItemTemplates, sceneryMessage());
}

// A request without content asks for the list, one with an id for entering. The id is sought among
// the account's own players, and an unknown one is ignored.
void onCharacterChoice(Session& session, ByteReader& in) {
    if (!session.account) return;
    if (in.available() == 0) return sendCharacterList(session);
    const int id = in.readInt();
    const auto player = std::ranges::find(session.account->players, id, &Player::id);
    if (player != session.account->players.end()) enterWorld(session, *player);
}

void onCharacterCreation(Session& session, ByteReader& in) {
    // The fields are read in the order they were sent, before the first check can return.
    const std::string name = in.readUTF();
    const int race = in.readByte();
    const int head = in.readByte();
    constexpr std::size_t mostCharacters = 10;
    if (!session.account || race < 0 || race >= raceCount) return;
    if (session.account->players.size() >= mostCharacters) return sendCharacterList(session);
    const int length = textLength(name);
    if (length < 5 || length > 15) return session.tell("Tên nhân vật cần 5 đến 15 kí tự.");
    if (!isGoodName(name)) return session.tell("Tên nhân vật chỉ gồm chữ, số và dấu cách giữa các chữ.");
    if (session.server.accounts.isNameTaken(name)) return session.tell("Tên nhân vật đã có người dùng.");
    Player& player = session.server.accounts.addPlayer(*session.account, name, race, head);
    if (session.server.options.hasLessons) {
        // With lessons, the new player starts on the slope of the race, 12 tiles from the left
        // edge: race 1 begins on map firstSlope + 1.
        player.progress = {lessonAtHome, 0, 0};
        player.map = firstSlope + race;
        player.x = 12 * tileSize;
    }
    sendCharacterList(session);
}

}  // namespace practice
