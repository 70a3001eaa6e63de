#include "game/arena/runs/FightRuns.h"

#include "engine/base/Log.h"
#include "engine/device/Option.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/arena/runs/ArrangedFightsGameMode.h"

static const Option balance("--balance", "",
                            "two bots fight with every pair of machines and fill two tables");

bool FightRuns::isWanted() {
    return balance.isGiven() || ArrangedFightsGameMode::isWanted();
}

void FightRuns::Prepare() {
    Log::consoleLevel(Log::Level::Warning);
    Create<GameModeManager>("FightGameModeManager").GameMode(GameMode::BalanceTest);
    if (ArrangedFightsGameMode::isWanted()) ArrangedFightsGameMode::Prepare();
}
