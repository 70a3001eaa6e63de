/*
 * Gives both sides random cars of equal level, then carries the survivor's health into the next
 * fight and drops dead cars until a side has none left.
 */
#include "game/arena/modes/LocalMultiplayerGameMode.h"

#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"

void LocalMultiplayerGameMode::Setup(GameModeManager& manager) {
    constexpr int cars = 2, level = 20;
    for (int side : {1, 2}) {
        manager.FillRandomCarIds(side, Config::Settings()->presetCarIds, cars);
        // Has to follow the filling, which lines up new cars at level 0.
        manager.SetMachineLevelsManually(side, level);
    }
}

void LocalMultiplayerGameMode::OnRoundFinished(Car& player1Car, Car& player2Car) {
    GameModeManager& manager = *GameModeManager::Instance();
    auto settle = [&manager](int side, const Car& car, GameResult whenDead) {
        if (!car.IsDead()) return manager.SetPlayerCarHealth(side, car._health());
        manager.RemovePlayerCar(side);
        manager.SetFightResult(whenDead);
    };
    settle(1, player1Car, GameResult::Lost);
    // Settled last, so a fight in which both cars die counts as won. The series check favours side
    // 1 likewise.
    settle(2, player2Car, GameResult::Won);

    if (manager.GetPlayerCarsLeft(2) == 0)
        manager.SetModeResult(GameResult::Won);
    else if (manager.GetPlayerCarsLeft(1) == 0)
        manager.SetModeResult(GameResult::Lost);
}
