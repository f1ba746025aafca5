#pragma once

#include <stdexcept>
#include <string>

/// Thrown by an operation that has its place but no body yet. The guards log it once and go on.
class NotBuilt : public std::logic_error {
public:
    explicit NotBuilt(const char* operation)
        : std::logic_error(std::string(operation) + " is not built yet") {}
};

#define NOT_BUILT() throw NotBuilt(__PRETTY_FUNCTION__)
