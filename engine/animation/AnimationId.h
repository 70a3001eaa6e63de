#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// A parameter or state of an animation machine, by name or by the number made from its name:
/// `const int32_t m_shownKey = AnimationId("Shown");`
class AnimationId {
public:
    constexpr AnimationId(int32_t number) : m_number(number) {}
    constexpr AnimationId(const char* name) : AnimationId(std::string_view(name)) {}
    constexpr AnimationId(std::string_view name) : m_name(name) {
        uint32_t hash = 2166136261u;
        for (char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
        m_number = static_cast<int32_t>(hash);
    }
    AnimationId(const std::string& name) : AnimationId(std::string_view(name)) {}

    constexpr operator int32_t() const { return m_number; }
    /// For messages; "" when only the number was given.
    constexpr std::string_view name() const { return m_name; }

private:
    int32_t m_number = 0;
    std::string_view m_name;
};
