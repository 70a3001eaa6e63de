#pragma once

#include <string>
#include <vector>

#include "engine/time/Task.h"
#include "game/debug/reporting/CaseOutcome.h"

/// Lets the game play its own suites: `--suites WHICH [--junit FILE] [--unskip]`. It prints how each case
/// ended, and quits with code 1 when one failed.
class SuiteRunner {
public:
    static bool isWanted();
    /// Before the data folder is claimed: the cases reset the profile, so they get none of a player's.
    static void Prepare();
    /// Begins when the main menu stands.
    static void Start();

    /// "all", a category, a suite or a case, the last two with or without what stands before their name.
    /// Explicit cases run only by their own name.
    static Task<std::vector<CaseOutcome>> Run(std::string which, bool unskip = false);
};
