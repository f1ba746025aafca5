#pragma once

#include <string>

#include "platform/bytes.h"

namespace practice {

/// The digits as a PNG for the client's zoom, each a little out of line.
platform::Bytes captchaPicture(const std::string& digits, int zoom);

}  // namespace practice
