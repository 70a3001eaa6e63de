/*
 * Turns messages into size-prefixed bytes and back, keeping incomplete input until the rest
 * arrives.
 */
#include "game/network/protocol/Framing.h"

#include <google/protobuf/message_lite.h>

#include <cstdint>
#include <stdexcept>
#include <utility>

std::string Framing::Framed(const google::protobuf::MessageLite& message) {
    std::string bytes;
    size_t size = message.ByteSizeLong();
    // Seven bits per byte, lowest first, with the top bit set while more follow: 300 becomes 0xAC
    // 0x02.
    for (; size >= 0x80; size >>= 7) bytes += static_cast<char>(size | 0x80);
    bytes += static_cast<char>(size);
    message.AppendToString(&bytes);
    return bytes;
}

void Framing::Add(std::string_view received) {
    // Consumed bytes are dropped here, once per Add, rather than after each message.
    m_bytes.erase(0, std::exchange(m_taken, 0));
    m_bytes += received;
}

bool Framing::Take(google::protobuf::MessageLite& message) {
    size_t next = m_taken;
    uint64_t size = 0;
    for (int shift = 0;; shift += 7) {
        // Nothing is consumed yet, so the next call reads the size again from its start.
        if (next == m_bytes.size()) return false;
        auto byte = static_cast<uint8_t>(m_bytes[next++]);
        size |= uint64_t{byte & 0x7Fu} << shift;
        bool goesOn = byte & 0x80;
        // Checked at every byte, and a fifth byte must be the last.
        if (size > m_largestMessage || (goesOn && shift == 28))
            throw std::runtime_error("a message of more than " + std::to_string(m_largestMessage >> 20) +
                                     " MB was announced");
        if (!goesOn) break;
    }
    if (m_bytes.size() - next < size) return false;
    m_taken = next + size;
    if (!message.ParseFromArray(m_bytes.data() + next, static_cast<int>(size)))
        throw std::runtime_error("a message is no " + message.GetTypeName());
    return true;
}
