/*
 * A writer and a reader with matching calls, so that one function can describe a format for both.
 * Values are copied as they lie in memory, byte order included; texts and lists begin with a
 * 32-bit count. Nothing tells the fields apart, so the reader must ask for the same types in the
 * same order.
 */
#pragma once

#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Packs values, texts and lists one behind the other, for the indexes that the game reads at its start.
class ByteWriter {
public:
    /// Tells the kind and version of what follows.
    template <std::size_t size>
    void Mark(const char (&mark)[size]) {
        // `size` includes the closing zero, so "atlas 5" takes 8 bytes and can't pass for the
        // start of "atlas 50".
        bytes.append(mark, size);
    }
    template <class T>
        requires std::is_trivially_copyable_v<T>
    void operator()(const T& value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void operator()(const std::string& text) {
        (*this)(static_cast<std::uint32_t>(text.size()));
        bytes += text;
    }
    template <class T, class Each>
    void List(const std::vector<T>& list, Each each) {
        (*this)(static_cast<std::uint32_t>(list.size()));
        for (const T& item : list) each(item);
    }

    std::string bytes;
};

/// Reads the same in the same order. Whatever the bytes are, it stays within them or throws.
class ByteReader {
public:
    // Only a view is kept: the bytes must outlive the reader, and also any `string_view` it fills.
    explicit ByteReader(std::string_view bytes) : m_rest(bytes) {}

    template <std::size_t size>
    void Mark(const char (&mark)[size]) {
        if (!m_rest.starts_with(std::string_view(mark, size)))
            throw std::runtime_error(std::string("this is no index of the kind '") + mark + "'");
        m_rest.remove_prefix(size);
    }
    template <class T>
        requires std::is_trivially_copyable_v<T>
    void operator()(T& value) {
        // Copied rather than cast, since a value may start at any address.
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
    }
    // A bool may hold only 0 or 1, so the byte is compared instead of copied in.
    void operator()(bool& value) { value = Take(1)[0] != 0; }
    void operator()(std::string& text) { text = Take(Count()); }
    void operator()(std::string_view& text) { text = Take(Count()); }
    template <class T, class Each>
    void List(std::vector<T>& list, Each each) {
        list.resize(Count());
        for (T& item : list) each(item);
    }

private:
    std::size_t Count() {
        std::uint32_t count = 0;
        (*this)(count);
        // A text needs one byte for each character, and a list at least one for each item if
        // `each` reads anything. A larger count must be wrong, and is stopped before `resize` asks
        // for the memory.
        if (count > m_rest.size()) throw std::runtime_error("the index is damaged");
        return count;
    }
    std::string_view Take(std::size_t size) {
        if (size > m_rest.size()) throw std::runtime_error("the index ends too early");
        const std::string_view taken = m_rest.substr(0, size);
        m_rest.remove_prefix(size);
        return taken;
    }

    std::string_view m_rest;
};
