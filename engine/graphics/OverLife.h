#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"

/// The value at t, from 0 to 1, of a list that is spread evenly over that time.
template <class V>
V OverLife(const std::vector<V>& list, float t, V usual = V(1)) {
    if (list.empty()) return usual;
    float place = Clamp01(t) * static_cast<float>(list.size() - 1);
    auto index = static_cast<size_t>(place);
    return Lerp(list[index], list[std::min(index + 1, list.size() - 1)], place - static_cast<float>(index));
}
