/*
 * Turns values into text and back without storing names or types, so the reader must ask for
 * values in the order in which they were written. A struct's eachField is called with either class
 * as its step, so one list of fields serves both directions and its order is the format. Both
 * classes choose an overload by type and go down through lists and nested structs until numbers
 * and strings are left.
 */
#pragma once

#include <array>
#include <concepts>
#include <iomanip>
#include <map>
#include <set>
#include <sstream>
#include <string>

/// Values as text that people can read, too: numbers, and words in quotes, a blank after each. Lists begin
/// with their length. A struct names its fields in a function `eachField(step, thing)`.
namespace practice {

// Whatever grows at its end, such as a vector. Sets and maps have no emplace_back and therefore
// get overloads of their own.
template <class List>
concept Sequence = requires(List list) {
    list.emplace_back();
    list.size();
}
&&!std::same_as<List, std::string>;

class FactWriter {
public:
    void operator()(auto&... values) { (write(values), ...); }
    std::string text() const { return out.str(); }

private:
    // The plus lifts one-byte numbers to int; a char of 65 would otherwise be written as A.
    void write(std::integral auto number) { out << +number << ' '; }
    void write(const std::string& text) { out << std::quoted(text) << ' '; }
    template <class First, class Second>
    void write(const std::pair<First, Second>& two) {
        write(two.first);
        write(two.second);
    }
    template <class T, std::size_t size>
    void write(std::array<T, size>& list) {
        writeEach(list);
    }
    void write(Sequence auto& list) { writeEach(list); }
    void write(const std::set<int>& list) { writeEach(list); }
    void write(const std::map<int, int>& list) { writeEach(list); }
    template <class T>
    void write(T& thing) requires requires(FactWriter& step) {
        eachField(step, thing);
    }
    { eachField(*this, thing); }
    void writeEach(auto& list) {
        write(list.size());
        for (auto& one : list) write(one);
    }

    std::ostringstream out;
};

/// Throws std::ios_base::failure when the text holds something else.
class FactReader {
public:
    explicit FactReader(const std::string& text) : in(text) {
        in.exceptions(std::ios::failbit | std::ios::badbit);
    }
    void operator()(auto&... values) { (read(values), ...); }

private:
    template <std::integral Number>
    void read(Number& number) {
        // Read as 64 bits first, since a one-byte number would take in a single character instead
        // of digits.
        std::int64_t value = 0;
        in >> value;
        number = static_cast<Number>(value);
    }
    void read(std::string& text) { in >> std::quoted(text); }
    template <class T, std::size_t size>
    void read(std::array<T, size>& list) {  // what doesn't fit any more is dropped
        // Surplus values must still be read, or whatever follows would start in the wrong spot.
        // After a shorter list the remaining elements keep what they had.
        T surplus;
        for (std::size_t i = 0, count = readCount(); i < count; ++i) read(i < size ? list[i] : surplus);
    }
    void read(Sequence auto& list) {
        list.clear();
        for (std::size_t left = readCount(); left > 0; --left) read(list.emplace_back());
    }
    void read(std::set<int>& list) {
        list.clear();
        for (std::size_t left = readCount(); left > 0; --left) list.insert(readNumber());
    }
    void read(std::map<int, int>& list) {
        list.clear();
        for (std::size_t left = readCount(); left > 0; --left) {
            // Key first, in a statement of its own: in a single assignment the right side would be
            // read before the left.
            const int key = readNumber();
            list[key] = readNumber();
        }
    }
    template <class T>
    void read(T& thing) requires requires(FactReader& step) {
        eachField(step, thing);
    }
    { eachField(*this, thing); }
    std::size_t readCount() {
        std::size_t count = 0;
        read(count);
        return count;
    }
    int readNumber() {
        int number = 0;
        read(number);
        return number;
    }

    std::istringstream in;
};

}  // namespace practice
