#pragma once

#include <stdexcept>
#include <utility>

/// Something that a larger step cannot do without is absent. The step's guard logs it and goes on.
class MissingObject : public std::runtime_error {
public:
    explicit MissingObject(const char* what) : std::runtime_error(what) {}
};

template <class Pointer>
decltype(auto) require(Pointer&& pointer, const char* what = "an object that this step needs is missing") {
    if (!pointer) throw MissingObject(what);
    return *std::forward<Pointer>(pointer);
}
