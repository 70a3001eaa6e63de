#pragma once

/// Fights that are ordered from the shell: they begin as soon as the game has started and end the program.
class FightRuns {
public:
    static bool isWanted();
    /// Prepares the series; the fight scene does the rest.
    static void Prepare();
};
