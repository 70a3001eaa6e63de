#pragma once

#include "game/core/EventManager.h"

namespace CompetitiveLeaderboard {

/// The back end has told the player's league, place or time anew.
struct OnLeagueDataChanged : GameEvent {};

/// The time of the player's league has run out.
struct OnLeagueExpired : GameEvent {};

}  // namespace CompetitiveLeaderboard

/// An opponent is found and the fight is about to open.
struct MatchmakingFinished : GameEvent {};

/// The doors between two fights of a series have parted.
struct ResultTransitionFinished : GameEvent {};
