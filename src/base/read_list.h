#pragma once

#include <cstddef>
#include <vector>

#include "base/byte_reader.h"

/// As many entries as the count says, each made of its place in the list. `bytesEach` is the least that one
/// takes: a count that the bytes left cannot hold is refused before anything is allocated.
template <class ReadEntry>
auto readList(const ByteReader& in, int count, int bytesEach, ReadEntry readEntry) {
    std::vector<decltype(readEntry(0))> list;
    list.reserve(static_cast<std::size_t>(in.checkedCount(count, bytesEach)));
    for (int place = 0; place < count; ++place) list.push_back(readEntry(place));
    return list;
}
