#pragma once

#include <vector>

#include "engine/objects/EnumNames.h"

/// Of all values that have a name, in their order.
template <class E>
std::vector<std::string> AllEnumNames() {
    std::vector<std::string> names;
    for (std::string_view name : EnumNames::all<E>)
        if (!name.empty()) names.emplace_back(name);
    return names;
}
