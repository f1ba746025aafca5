#pragma once

#include <string>

namespace platform {

/// Where a program of this name keeps the user's data: $XDG_DATA_HOME/name, or its place below the home
/// folder. Throws StartFailure when there is no home.
std::string userFolder(const std::string& program);

}  // namespace platform
