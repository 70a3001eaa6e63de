#pragma once

#include <memory>

#include "game/arena/GameMode.h"
#include "game/arena/modes/BaseGameMode.h"

/// Makes the object that decides a series.
class GameModeFactory {
public:
    /// None, with an error line, for modes that are no longer played.
    static std::unique_ptr<BaseGameMode> CreateInstance(GameMode mode);
};
