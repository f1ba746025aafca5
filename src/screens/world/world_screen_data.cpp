/*
 * Loads the stored tables for parts, effects, arrows, darts and skill animations into the entries
 * of client.gameData. Each read method names its record and its parser, and readRecord does the
 * loading and guarding for them.
 */
#include "base/record_store.h"
#include "base/require.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "world/data/game_data.h"
#include "world/data/game_data_reader.h"
#include "world/skills/skill_registry.h"

namespace {

template <class Read>
void readRecord(ClientInstance& client, const char* name, const char* tag, Read read) {
    // The loading and the check run inside the guard too, so a missing record takes the same path,
    // under the same tag, as a parser that throws.
    client.guard(tag, [&] { read(require(client.records->loadRecord(name), "the record is missing")); });
}

}  // namespace

// The table is read again before the small images are reset.
void WorldScreen::reloadPartData() {
    readPartData();
    client.smallImages->resetInstance();
}

void WorldScreen::readPartData() {
    readRecord(client, "VT_part", "LOI TAI readPart ",
               [this](const Bytes& bytes) { readPartTable(bytes, client.gameData->partTemplates.entries); });
}

void WorldScreen::readEffectData() {
    readRecord(client, "VT_effect", "LOI TAI readEffect ",
               [this](const Bytes& bytes) { readStripTable(bytes, client.gameData->effectStrips.entries); });
}

void WorldScreen::readArrowData() {
    readRecord(client, "VT_arrow", "LOI TAI readArrow ",
               [this](const Bytes& bytes) { readArrowTable(bytes, client.gameData->arrowKinds.entries); });
}

void WorldScreen::readDartData() {
    readRecord(client, "VT_dart", "Loi ham ReadDart: ", [this](const Bytes& bytes) {
        readDartTable(bytes, client.gameData->dartKinds.entries);
    });
}

void WorldScreen::readSkillData() {
    readRecord(client, "VT_skill", "Loi ham readSkill: ", [this](const Bytes& bytes) {
        // The registry's count goes to the parser, so the skill registry has to be filled before
        // this is called.
        readSkillAnimationTable(bytes, static_cast<std::size_t>(client.skillRegistry->count()),
                                client.gameData->skillAnimations.entries);
    });
}
