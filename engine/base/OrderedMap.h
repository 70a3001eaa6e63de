#pragma once

#include <algorithm>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// A small map that keeps its entries in the order in which they were added.
template <class V>
class OrderedMap {
public:
    using Entry = std::pair<std::string, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (auto& [key, value] : entries) (*this)[key] = value;
    }

    /// Adds the key at the end when it is new; a known one keeps its place.
    V& operator[](std::string_view key) {
        if (V* value = Find(key)) return *value;
        return m_entries.emplace_back(std::string(key), V{}).second;
    }
    V* Find(std::string_view key) {
        auto found = std::find_if(begin(), end(), [key](const Entry& entry) { return entry.first == key; });
        return found == end() ? nullptr : &found->second;
    }
    const V* Find(std::string_view key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Has(std::string_view key) const { return Find(key); }
    void Remove(std::string_view key) {
        std::erase_if(m_entries, [key](const Entry& entry) { return entry.first == key; });
    }
    void Clear() { m_entries.clear(); }
    size_t size() const { return m_entries.size(); }

    auto begin() { return m_entries.begin(); }
    auto end() { return m_entries.end(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }

    bool operator==(const OrderedMap&) const = default;

private:
    std::vector<Entry> m_entries;
};
