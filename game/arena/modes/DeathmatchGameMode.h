#pragma once

#include <map>

#include "game/arena/modes/BaseGameMode.h"

/// Both come back after each death. When time is up, whoever died less has won.
class DeathmatchGameMode : public BaseGameMode {
public:
    void Setup(GameModeManager& manager) override;
    void OnRoundFinished(Car& player1Car, Car& player2Car) override;
    void OnExitGamePlay(Car*, Car*, bool) override {}
    bool OnNewRound(GameModeManager&, bool, bool, bool) override { return false; }
    void OnTimerFinished() override;

private:
    std::map<int, int> m_playerDeaths;  // by side
};
