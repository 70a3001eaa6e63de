#pragma once

#include <cstdint>

#include "engine/objects/Ref.h"
#include "game/arena/modes/BaseGameMode.h"

class FightMeter;

/// Fights that were ordered on the command line: two bots, as often as wanted, and a line of JSON for each.
class ArrangedFightsGameMode : public BaseGameMode {
public:
    static bool isWanted();
    /// Refuses an arena on the command line that doesn't exist.
    static void CheckOptions();
    /// Prepares what the order names before the fight scene opens.
    static void Prepare();

    void Setup(GameModeManager& manager) override;
    bool OnNewRound(GameModeManager& manager, bool sameFight, bool keepOpponent, bool keepArena) override;
    void OnRoundFinished(Car& player1Car, Car& player2Car) override;
    void OnExitGamePlay(Car*, Car*, bool) override {}

private:
    Ref<FightMeter> m_meter;
    static inline int s_fought = 0;
    double m_start = 0;
};
