#pragma once

#include <algorithm>
#include <functional>
#include <vector>

/// Sorts a short list by a key; equal ones keep their order. The library's own does not compile without a
/// warning here.
template <class T, class Key>
void StableSort(std::vector<T>& list, Key key) {
    for (auto next = list.begin(); next != list.end(); ++next)
        std::rotate(std::ranges::upper_bound(list.begin(), next, std::invoke(key, *next), {}, key), next,
                    next + 1);
}
