#pragma once

#include "engine/time/Task.h"

namespace LevelUp {

class LevelUpController {
public:
    /// Opens the level-up screen and ends when it has closed; at once when it is open already.
    static Task<> TryOpenLevelUp();
};

}  // namespace LevelUp
