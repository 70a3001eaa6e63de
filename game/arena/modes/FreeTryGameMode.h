#pragma once

#include "game/arena/modes/LocalMultiplayerGameMode.h"

/// Tries out machines against a bot, by the rules of two players.
class FreeTryGameMode : public LocalMultiplayerGameMode {};
