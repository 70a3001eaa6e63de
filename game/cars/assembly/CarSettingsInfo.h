#pragma once

#include <string>

/// A machine as rewards name it: "id", or "id:level" with levels as the player sees them.
struct CarSettingsInfo {
    std::string id;
    int level = 0;  // from 0
};
