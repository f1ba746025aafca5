#pragma once

#include "base/byte_reader.h"
#include "base/text_util.h"
#include "panels/panel_kind.h"

/// The title of a panel's tab: one or two lines.
inline TabTitle readTabTitle(ByteReader& in) {
    const std::vector<std::string> lines = splitAll(in.readUTF(), "\n");
    return {lines.empty() ? "" : lines[0], lines.size() < 2 ? "" : lines[1]};
}
