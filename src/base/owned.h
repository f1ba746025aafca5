#pragma once

#include <memory>
#include <utility>

/// Owns one object, or none. Like `std::unique_ptr`, which is too costly to compile a hundred times over in a
/// header that every source reads.
template <class T>
class Owned {
public:
    Owned() = default;
    explicit Owned(std::unique_ptr<T> made) : object(made.release()) {}
    ~Owned() { delete object; }
    Owned(const Owned&) = delete;
    Owned& operator=(const Owned&) = delete;
    Owned& operator=(std::unique_ptr<T> made) {
        delete object;
        object = made.release();
        return *this;
    }
    void reset() { *this = std::unique_ptr<T>(); }
    std::unique_ptr<T> release() { return std::unique_ptr<T>(std::exchange(object, nullptr)); }

    T* get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    explicit operator bool() const { return object != nullptr; }

private:
    T* object = nullptr;
};
