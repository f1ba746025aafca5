#pragma once

#include <stdexcept>

namespace platform {

/// The program cannot start. The text is a plain sentence for the user that says what to do.
class StartFailure : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace platform
