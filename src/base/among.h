#pragma once

#include <algorithm>
#include <iterator>

/// Whether the value stands in a fixed list.
template <class List, class Value>
bool isAmong(const List& list, const Value& value) {
    return std::ranges::find(list, value) != std::end(list);
}
