/*
 * Sets up fights ordered by `--balance` or by the arranged mode before any scene opens. It lowers
 * console output, settles the data folder and creates the mode manager, and the arranged mode then
 * adds its own preparation.
 */
#include "game/arena/runs/FightRuns.h"

#include <cstdio>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Option.h"
#include "engine/files/DataFolder.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/arena/runs/ArrangedFightsGameMode.h"

static const Option balance(
    "--balance", "",
    "two bots fight with every pair of machines and fill two tables in the folder of --data");

/// What bots win must not reach the player's own progress.
static void ChooseDataFolder() {
    if (Application::isDataChosen()) return;
    // Without a chosen folder, a subfolder of the usual one keeps the player's files apart.
    DataFolder::path(DataFolder::path() + "/fights");
    if (!balance.isGiven()) return;
    std::fputs("--balance needs --data DIR, where its tables go\n", stderr);
    // The own subfolder is not enough for the tables, so `--balance` ends with code 2 unless a
    // folder was named.
    Application::Quit(2);
}

bool FightRuns::isWanted() {
    return balance.isGiven() || ArrangedFightsGameMode::isWanted();
}

void FightRuns::Prepare() {
    Log::consoleLevel(Log::Level::Warning);
    ChooseDataFolder();
    Create<GameModeManager>("FightGameModeManager").GameMode(GameMode::BalanceTest);
    if (ArrangedFightsGameMode::isWanted()) ArrangedFightsGameMode::Prepare();
}
