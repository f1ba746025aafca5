#include "messages/field_readers.h"

#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/byte_reader.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "ui/command.h"
#include "world/people/character.h"

namespace {

std::int64_t countable(std::int64_t received) {
    // With billion as 10^9 the bound is 10^16. A hundredfold of it, as in a percentage, is 10^18
    // and still fits below the 64-bit limit of about 9.2 * 10^18.
    constexpr std::int64_t most = 10'000'000 * billion;
    return std::clamp(received, -most, most);
}

}  // namespace

std::int64_t readAmount(ByteReader& in) {
    return countable(in.readLong());
}

std::int64_t readShortAmount(ByteReader& in) {
    return countable(in.readLongPayload());
}

int readRace(ByteReader& in) {
    const int race = in.readByte();
    return race >= 0 && race <= 2 ? race : 0;
}

std::vector<CommandPtr> readCaptions(ClientInstance& client, ByteReader& in, const char* tag,
                                     canvasAction::Id action) {
    // Kept outside the guarded block, so captions read before a break-off are still returned.
    std::vector<CommandPtr> entries;
    client.guard(tag, [&] {
        while (in.available() > 0) entries.push_back(std::make_shared<Command>(client, in.readUTF(), action));
    });
    return entries;
}

CharacterPtr readPerson(ClientInstance& client, ByteReader& in) {
    // A new object on each call: nobody in the scene is looked up or changed.
    const auto person = std::make_shared<Character>(client);
    person->charId = in.readInt();
    person->headId = in.readShort();
    person->avatarId = in.readShort();
    person->bodyId = in.readShort();
    return person;
}

int readShortOr(ByteReader& in, int absent) {
    constexpr int shortBytes = 2;
    // A single leftover byte counts as absent and stays unread.
    return in.available() >= shortBytes ? in.readShort() : absent;
}

TabTitle readTabTitle(ByteReader& in) {
    const std::vector<std::string> lines = splitAll(in.readUTF(), "\n");
    // "A\nB\nC" gives A and B, and the third line is dropped. Missing lines become empty strings.
    return {lines.empty() ? "" : lines[0], lines.size() < 2 ? "" : lines[1]};
}
