#pragma once

#include <stdexcept>
#include <string>

namespace platform {

/// The program cannot start. The text is a plain sentence for the user that says what to do.
class StartFailure : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// In a box of the system's own, until the user closes it; it needs nothing that may have failed.
void showFailure(const std::string& title, const std::string& text);

}  // namespace platform
