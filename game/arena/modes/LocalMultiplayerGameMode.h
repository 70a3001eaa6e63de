#pragma once

#include "game/arena/modes/BaseGameMode.h"

/// Two players with two cars each. Whoever survives a fight goes on with what is left.
class LocalMultiplayerGameMode : public BaseGameMode {
public:
    void Setup(GameModeManager& manager) override;
    void OnRoundFinished(Car& player1Car, Car& player2Car) override;
    void OnExitGamePlay(Car*, Car*, bool) override {}
    bool OnNewRound(GameModeManager&, bool, bool, bool) override { return false; }
};
