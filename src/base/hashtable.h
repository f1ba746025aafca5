/*
 * Wraps an unordered_map so that an absent key can be looked up without a check beforehand and
 * without an exception. Values can be read as copies or changed in place through a pointer, and
 * iteration follows no particular order.
 */
#pragma once

#include <unordered_map>
#include <utility>

/// A table whose look-up gives an empty value for a key that is absent.
template <class Key, class Value>
class Hashtable {
public:
    // Returns a copy, so changing it leaves the table as it is. With int values, 0 can mean absent
    // or stored as 0; find or containsKey tells them apart.
    Value get(const Key& key) const {
        const auto found = entries.find(key);
        return found == entries.end() ? Value{} : found->second;
    }
    // The pointer stays valid while other keys are added, but not once its own entry is removed or
    // the table is cleared.
    Value* find(const Key& key) {
        const auto found = entries.find(key);
        return found == entries.end() ? nullptr : &found->second;
    }
    // Replaces the value of a key that is already there; a plain insert would keep the old one.
    void put(const Key& key, Value value) { entries.insert_or_assign(key, std::move(value)); }
    void remove(const Key& key) { entries.erase(key); }
    bool containsKey(const Key& key) const { return entries.contains(key); }
    int count() const { return static_cast<int>(entries.size()); }
    void clearAll() { entries.clear(); }

    // Adding keys during a loop may rehash the table and make its iterators invalid.
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    std::unordered_map<Key, Value> entries;
};
