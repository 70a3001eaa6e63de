/*
 * Counts deaths by side and announces them as scores. No car is removed from the line-up here, so
 * a death doesn't decide anything; the result is set when the timer runs out.
 */
#include "game/arena/modes/DeathmatchGameMode.h"

#include "engine/base/Log.h"
#include "game/arena/ArenaController.h"
#include "game/arena/hud/ScoreElement.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

void DeathmatchGameMode::Setup(GameModeManager& manager) {
    const std::string& own = Player::progress().campaignSelectedCar;
    std::string opponent = ArenaController::GetRandomCarId();
    int level = CarsManager::GetCarLevel(own);
    manager.AddCarForPlayer(1, {own, -1, level, CarsManager::GetZeroBasedCarRank(own), false});
    // The last value is true only when both sides drive the same car.
    manager.AddCarForPlayer(
        2, {opponent, -1, level, CarsManager::GetZeroBasedCarRank(opponent), opponent == own});
}

void DeathmatchGameMode::OnRoundFinished(Car& player1Car, Car& player2Car) {
    for (Car* car : {&player1Car, &player2Car}) {
        if (!car->IsDead()) continue;
        int deaths = ++m_playerDeaths[car->playerNumber()];
        // A death is a point for the other side, whose total therefore equals this count. If both
        // cars are dead, both sides score.
        EventManager::Raise(PlayerScored(car->playerNumber() == 1 ? 2 : 1, deaths));
    }
    for (auto [side, deaths] : m_playerDeaths)
        Log::In("gameplay").Info("Player {0} deaths: {1}", side, deaths);
}

void DeathmatchGameMode::OnTimerFinished() {
    // Equal counts are a win for the player. A side that hasn't died has no entry yet, and the
    // lookup creates it with 0.
    bool isLost = m_playerDeaths[2] < m_playerDeaths[1];
    GameModeManager::Instance()->SetModeResult(isLost ? GameResult::Lost : GameResult::Won);
}
