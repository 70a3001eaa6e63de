#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

/// One value for a text with places such as "{0}".
class FormatArgument {
public:
    FormatArgument(std::string_view text) : m_kind(Kind::Text), m_text(text) {}
    FormatArgument(const std::string& text) : FormatArgument(std::string_view(text)) {}
    FormatArgument(const char* text) : FormatArgument(std::string_view(text ? text : "")) {}
    FormatArgument(bool value) : FormatArgument(std::string_view(value ? "True" : "False")) {}
    template <std::integral T>
    FormatArgument(T value) : m_kind(Kind::Integer), m_integer(static_cast<int64_t>(value)) {}
    template <class T>
        requires std::is_enum_v<T>
    FormatArgument(T value) : m_kind(Kind::Integer), m_integer(static_cast<int64_t>(value)) {}
    FormatArgument(float value) : m_kind(Kind::Float), m_real(value) {}
    FormatArgument(double value) : m_kind(Kind::Real), m_real(value) {}

    /// Appends the value as `how` says: "" plain, "D2" at least two digits, "F1" one decimal, "0.##" up to
    /// two.
    void AppendTo(std::string& text, std::string_view how) const;

private:
    enum class Kind { Text, Integer, Float, Real };
    Kind m_kind;
    std::string_view m_text;
    int64_t m_integer = 0;
    double m_real = 0;
};

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

/// Fills "{0}", "{1:D2}" and the like. "{{" and "}}" are braces; a place without an argument stays as it is.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    return FormatAll(pattern, {FormatArgument(arguments)...});
}

/// The shortest text that reads back as the same number, always with ".".
std::string ShortestText(float value);
std::string ShortestText(double value);
