#pragma once

#include <string>
#include <string_view>

namespace google::protobuf {
class MessageLite;
}

/// Messages on a connection: each follows its size as a varint. Memory grows only with the bytes that came.
class Framing {
public:
    explicit Framing(size_t largestMessage = 16 << 20) : m_largestMessage(largestMessage) {}

    static std::string Framed(const google::protobuf::MessageLite& message);

    void Add(std::string_view received);
    /// False until a whole message is there. Throws for one that is too large or makes no sense.
    bool Take(google::protobuf::MessageLite& message);

private:
    size_t m_largestMessage;
    std::string m_bytes;
    size_t m_taken = 0;
};
