/*
 * Loads the packed game data from stored records into the tables of GameData. Each method names
 * its record and an error tag, and readRecord() passes the bytes to the matching table reader. The
 * methods do not touch the version fields.
 */
#include "world/data/game_data.h"

#include "base/record_store.h"
#include "base/require.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/data/game_data_reader.h"
#include "world/skills/skill_registry.h"

namespace {

template <class Read>
void readRecord(ClientInstance& client, const char* name, const char* tag, Read read) {
    // The missing-record check sits inside the guarded call, so a missing record and a fault in
    // the bytes both arise under the same tag.
    client.guard(tag, [&] { read(require(client.records->loadRecord(name), "the record is missing")); });
}

}  // namespace

void GameData::reloadPartData() {
    readPartData();
    client.smallImages->resetInstance();
}

void GameData::readPartData() {
    readRecord(client, "VT_part", "LOI TAI readPart ",
               [this](const Bytes& bytes) { readPartTable(bytes, partTemplates.entries); });
}

void GameData::readEffectData() {
    readRecord(client, "VT_effect", "LOI TAI readEffect ",
               [this](const Bytes& bytes) { readStripTable(bytes, effectStrips.entries); });
}

void GameData::readArrowData() {
    readRecord(client, "VT_arrow", "LOI TAI readArrow ",
               [this](const Bytes& bytes) { readArrowTable(bytes, arrowKinds.entries); });
}

void GameData::readDartData() {
    readRecord(client, "VT_dart",
               "Loi ham ReadDart: ", [this](const Bytes& bytes) { readDartTable(bytes, dartKinds.entries); });
}

void GameData::readSkillData() {
    readRecord(client, "VT_skill", "Loi ham readSkill: ", [this](const Bytes& bytes) {
        // The registry's count sets the table size, so the skills must be registered before this
        // runs; a pose with an id beyond that count makes the reader throw.
        readSkillAnimationTable(bytes, static_cast<std::size_t>(client.skillRegistry->count()),
                                skillAnimations.entries);
    });
}
