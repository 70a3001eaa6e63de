#pragma once

/// What kind of fights is played.
enum class GameMode {
    None = 0,
    Campaign = 1,
    League = 2,
    LocalMultiplayer = 3,
    CompetitiveLeague = 4,
    BalanceTest = 5,
    Deathmatch = 6,
    FreeTry = 7,
};

/// How a fight or a series of them stands, seen from the player's side.
enum class GameResult { None = 0, InProgress = 1, Won = 2, Lost = 3 };
