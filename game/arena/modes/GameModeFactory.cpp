/*
 * Turns a chosen mode into a new object that decides the series and hands its ownership to the
 * caller.
 */
#include "game/arena/modes/GameModeFactory.h"

#include "engine/base/Log.h"
#include "game/arena/modes/BalanceFightsGameMode.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/arena/modes/DeathmatchGameMode.h"
#include "game/arena/modes/FreeTryGameMode.h"
#include "game/arena/runs/ArrangedFightsGameMode.h"

std::unique_ptr<BaseGameMode> GameModeFactory::CreateInstance(GameMode mode) {
    switch (mode) {
        case GameMode::LocalMultiplayer:
            return std::make_unique<LocalMultiplayerGameMode>();
        case GameMode::CompetitiveLeague:
            return std::make_unique<CompetitiveLeaguesGameMode>();
        case GameMode::BalanceTest:
            // Arranged fights, when wanted, take precedence over the plain balance fights.
            if (ArrangedFightsGameMode::isWanted()) return std::make_unique<ArrangedFightsGameMode>();
            return std::make_unique<BalanceFightsGameMode>();
        case GameMode::Deathmatch:
            return std::make_unique<DeathmatchGameMode>();
        case GameMode::FreeTry:
            return std::make_unique<FreeTryGameMode>();
        // Named one by one without a default label, so that a compiler can warn when a new mode is
        // forgotten here. They leave the switch for the error line and the null pointer.
        case GameMode::None:
        case GameMode::Campaign:
        case GameMode::League:
            break;
    }
    Log::In("gameplay").Error("No suitable game mode instance found");
    return nullptr;
}
