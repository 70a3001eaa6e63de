#pragma once

#include <memory>

#include "game/arena/modes/BaseGameMode.h"
#include "game/terms/GameMode.h"

/// Makes the object that decides a series.
class GameModeFactory {
public:
    /// None, with an error line, for modes that are no longer played.
    static std::unique_ptr<BaseGameMode> CreateInstance(GameMode mode);
};
