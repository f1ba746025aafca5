/*
 * Reads the record that describes another player and applies it to a character. The record is
 * first read whole into a plain struct and its class looked up; then the fields are copied over.
 * The clothing setters also serve callers that change a single piece.
 */
#include "messages/character_info.h"

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/read_list.h"
#include "base/require.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "world/data/game_data.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"

namespace {

// The fields stand in the order in which they are sent. Designated initializers must follow the
// declaration and are evaluated in that order, so moving a field here means moving its read as
// well.
struct CharacterInfo {
    int levelIndex;
    bool hidden;
    int pkType, classId, race, head;
    std::string name;
    std::int64_t hp, hpMax;
    int body, leg, bag, unused, x, y, hpRegen, mpRegen;
    std::vector<Character::LastingEffect> lastingEffects;
};

Character::LastingEffect readLastingEffect(ByteReader& in) {
    const int kind = in.readByte();
    for (int i = 0; i < 2; ++i) in.readInt();  // a value and a duration: nothing depends on them
    return {.kind = kind, .amount = in.readShort()};
}

CharacterInfo readInfo(ByteReader& in) {
    // An effect takes a byte, two ints and a short: 1 + 4 + 4 + 2 = 11.
    constexpr int leastBytes = 11;
    return {.levelIndex = in.readByte(),
            .hidden = in.readBoolean(),
            .pkType = in.readByte(),
            .classId = in.readByte(),
            .race = readRace(in),
            .head = in.readShort(),
            .name = in.readUTF(),
            .hp = readAmount(in),
            .hpMax = readAmount(in),
            .body = in.readShort(),
            .leg = in.readShort(),
            .bag = in.readUnsignedByte(),
            .unused = in.readByte(),
            .x = in.readShort(),
            .y = in.readShort(),
            .hpRegen = in.readShort(),
            .mpRegen = in.readShort(),
            .lastingEffects =
                readList(in, in.readCountOrNone(), leastBytes, [&](int) { return readLastingEffect(in); })};
}

bool hides(const Character::LastingEffect& effect) {
    return effect.kind == 11 || effect.kind == 12;
}

}  // namespace

void wearBody(Character& who, int part) {
    // The -1 is stored first, so that the default chosen next replaces it and not the other way
    // round.
    who.bodyId = part;
    if (part == -1) who.setDefaultBody();
}

void wearLeg(Character& who, int part) {
    who.legId = part;
    if (part == -1) who.setDefaultLeg();
}

void readCharacterInfo(ClientInstance& client, Character& who, ByteReader& in) {
    constexpr int bottomBand = 100;
    CharacterInfo info = readInfo(in);
    const auto skillTree = client.gameData->classTemplates.get(info.classId);
    // The last step that can reject the record; it has to stay above the first write to the
    // character.
    require(skillTree, "a character of an unknown class");

    who.levelIndex = info.levelIndex;
    // Either the flag or a lasting effect of kind 11 or 12 hides the character. This must come
    // before the effects are moved out of info below.
    who.hidden = info.hidden || std::ranges::any_of(info.lastingEffects, hides);
    who.pkType = info.pkType;
    who.skillTree = skillTree;
    // The race has to be in place before the clothes, whose defaults depend on it.
    who.race = info.race;
    who.headId = info.head;
    who.name = std::move(info.name);
    who.takeToldHp(info.hp);
    who.hpShown = info.hp;
    if (info.hp == 0) who.status = CharStatus::DeadLying;
    who.hpMax = info.hpMax;
    // This looks at the y the character had before the record, as the new one is stored further
    // down. On a map 1000 high it holds from 900 on.
    if (who.y >= client.map->mapHeightPx - bottomBand) who.risingUp = true;
    who.bagId = info.bag;
    if (who.extraPart == -1) who.clearExtraPartForClass0();
    wearLeg(who, info.leg);
    wearBody(who, info.body);
    who.x = info.x;
    who.y = info.y;
    who.hpRegen = info.hpRegen;
    who.mpRegen = info.mpRegen;
    who.lastingEffects = std::move(info.lastingEffects);
}
