#pragma once

#include <cstddef>

#include "base/byte_conv.h"
#include "world/data/game_data_records.h"

/// Each reader replaces the table as soon as the number of entries is known and fills it entry by entry. At
/// the first fault in the bytes it throws; what was read by then stays in the table, and the places after it
/// stay empty.
void readPartTable(const Bytes& bytes, RecordTable<PartTemplate>& table);
void readStripTable(const Bytes& bytes, RecordTable<SkillFrameStrip>& table);
void readArrowTable(const Bytes& bytes, RecordTable<ArrowKind>& table);
void readDartTable(const Bytes& bytes, RecordTable<DartKind>& table);
/// The poses lie at their skill's id; `places` is the number of skills that are known.
void readSkillAnimationTable(const Bytes& bytes, std::size_t places, RecordTable<SkillAnimation>& table);
