/*
 * Wraps a std::vector behind int indices, with has() as the range check that elementAt,
 * setElementAt and removeElementAt share. A search that finds nothing gives -1, which those three
 * treat like any other bad index, so its result can be passed on unchecked. The vector itself is
 * public and begin and end hand out its iterators, so a range loop must not add or remove elements
 * on the way.
 */
#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

/// A list whose look-ups forgive an index that names nothing: they give an empty value or do nothing.
template <class T>
class Vector {
public:
    Vector() = default;
    Vector(std::initializer_list<T> elements) : items(elements) {}
    explicit Vector(std::vector<T> elements) : items(std::move(elements)) {}

    void addElement(T element) { items.push_back(std::move(element)); }
    // Throws on a bad index instead of ignoring it; an index equal to size() is valid and appends.
    void insertElementAt(T element, int index) {
        if (index < 0 || index > size()) throw std::out_of_range("insertElementAt");
        items.insert(items.begin() + index, std::move(element));
    }
    T elementAt(int index) const { return has(index) ? items[static_cast<std::size_t>(index)] : T{}; }
    T firstElement() const { return items.at(0); }
    // On an empty list size() - 1 wraps to the largest size_t, so at() throws, as it does in
    // firstElement.
    T lastElement() const { return items.at(items.size() - 1); }
    void setElementAt(T element, int index) {
        if (has(index)) items[static_cast<std::size_t>(index)] = std::move(element);
    }
    void removeElementAt(int index) {
        if (has(index)) items.erase(items.begin() + index);
    }
    template <class U>
    void removeElement(const U& element) {
        // Only the first match goes; without one the -1 is ignored.
        removeElementAt(indexOf(element));
    }
    void removeAllElements() { items.clear(); }

    int size() const { return static_cast<int>(items.size()); }
    bool empty() const { return items.empty(); }
    bool has(int index) const { return index >= 0 && index < size(); }
    template <class U>
    bool contains(const U& element) const {
        return indexOf(element) >= 0;
    }
    template <class U>
    int indexOf(const U& element) const {
        const auto found = std::find(items.begin(), items.end(), element);
        return found == items.end() ? -1 : static_cast<int>(found - items.begin());
    }

    auto begin() { return items.begin(); }
    auto end() { return items.end(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    std::vector<T> items;
};
