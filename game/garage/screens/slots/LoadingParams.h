#pragma once

#include <string>

/// What the slot garage is told before it opens.
struct LoadingParams {
    /// The id of the machine to show.
    static inline std::string currentPrefabName;
};
