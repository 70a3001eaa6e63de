#pragma once

#include <cstdint>
#include <ostream>
#include <type_traits>

#include "engine/objects/EnumNames.h"

/// Lets a failed comparison of enumerations show names.
template <class E>
    requires(std::is_enum_v<E> && !std::is_convertible_v<E, int>)
void PrintTo(const E& value, std::ostream* out) {
    if (std::string_view name = EnumName(value); !name.empty())
        *out << name;
    else
        *out << static_cast<int64_t>(value);
}
