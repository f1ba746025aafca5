#pragma once

#include <initializer_list>

#include "base/byte_writer.h"
#include "practice/server/living_world.h"

/// What the client is told about the place that it is in.
namespace practice {

void writeBytes(ByteWriter& out, std::initializer_list<int> values);
void writeShorts(ByteWriter& out, std::initializer_list<int> values);
void writeInts(ByteWriter& out, std::initializer_list<int> values);

ByteWriter mapMessage(const Place& place, Spot at, int vehicle);
ByteWriter personMessage(const Person& who);
ByteWriter looksMessage(const Person& who);     ///< when they have changed
ByteWriter positionMessage(const Person& who);  ///< id, x and y, as several messages begin

}  // namespace practice
