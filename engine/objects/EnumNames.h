#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

/// Names of an enumeration's values from -1 to 127, taken from the compiler.
namespace EnumNames {

template <class E, E value>
constexpr std::string_view Spelled() {
    std::string_view text = __PRETTY_FUNCTION__;  // "… [E = Kind, value = Kind::Grenade]"
    text = text.substr(text.rfind("value = ") + 8);
    text.remove_suffix(1);
    // "(Kind)7": no such value. Names in "(anonymous namespace)::" are none of those.
    if (text[0] == '(' && !text.starts_with("(anonymous")) return {};
    size_t colon = text.rfind(':');
    return colon == std::string_view::npos ? text : text.substr(colon + 1);
}

constexpr int first = -1;
constexpr int count = 129;

template <class E, size_t... indices>
constexpr std::array<std::string_view, count> All(std::index_sequence<indices...>) {
    return {Spelled<E, static_cast<E>(static_cast<int>(indices) + first)>()...};
}

template <class E>
inline constexpr auto all = All<E>(std::make_index_sequence<count>());

}  // namespace EnumNames

/// "" for values without a name.
template <class E>
constexpr std::string_view EnumName(E value) {
    int index = static_cast<int>(value) - EnumNames::first;
    return index >= 0 && index < EnumNames::count ? EnumNames::all<E>[static_cast<size_t>(index)]
                                                  : std::string_view();
}

template <class E>
constexpr std::optional<E> EnumNamed(std::string_view name) {
    for (size_t i = 0; !name.empty() && i < EnumNames::count; ++i)
        if (EnumNames::all<E>[i] == name) return static_cast<E>(static_cast<int>(i) + EnumNames::first);
    return std::nullopt;
}
