#pragma once

class Car;
class GameModeManager;

/// How a series of fights is made up and decided. One object lives as long as its series.
class BaseGameMode {
public:
    virtual ~BaseGameMode() = default;

    /// Lines up both sides' cars.
    virtual void Setup(GameModeManager& manager) = 0;
    /// A car has died: who goes on, and is the series decided?
    virtual void OnRoundFinished(Car& player1Car, Car& player2Car) = 0;
    /// The player leaves the fight, on purpose or because the series is over. Cars may be missing by then.
    virtual void OnExitGamePlay(Car* player1Car, Car* player2Car, bool userInitiated) = 0;
    /// A fight is set up. True when side 2 has got other cars than at the start of the series.
    virtual bool OnNewRound(GameModeManager& manager, bool sameFight, bool keepOpponent, bool keepArena) = 0;
    virtual void OnTimerFinished() {}
};
