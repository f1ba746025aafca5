/*
 * Defines five readers that take bytes and a record table to fill; each body is NOT_BUILT alone,
 * and the parameters are unnamed because nothing reads them.
 */
#include "world/game_data_reader.h"

#include "base/not_built.h"

void readPartTable(const Bytes&, RecordTable<PartTemplate>&) {
    NOT_BUILT();
}

void readStripTable(const Bytes&, RecordTable<SkillFrameStrip>&) {
    NOT_BUILT();
}

void readArrowTable(const Bytes&, RecordTable<ArrowKind>&) {
    NOT_BUILT();
}

void readDartTable(const Bytes&, RecordTable<DartKind>&) {
    NOT_BUILT();
}

void readSkillAnimationTable(const Bytes&, std::size_t, RecordTable<SkillAnimation>&) {
    NOT_BUILT();
}
