#pragma once

#include <string>

#include "platform/bytes.h"

namespace practice {

/// The digits as a PNG, each a little out of line.
platform::Bytes captchaPicture(const std::string& digits);

}  // namespace practice
