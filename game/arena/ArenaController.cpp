#include "game/arena/ArenaController.h"

#include "engine/objects/Known.h"

static const Known<ArenaController> known("ArenaController");

Ref<ArenaController> ArenaController::m_instance;

Car* ArenaController::GetOwnCar(int playerId) const {
    return playerId == 1 ? _player1Car : _player2Car;
}
Car* ArenaController::GetOpponentCar(int playerId) const {
    return playerId == 1 ? _player2Car : _player1Car;
}
bool ArenaController::DeathWallActivated() const {
    return false;
}

void ArenaController::AddSparklesSpawnRequest(const SparklesController::SparklesSpawnInfo& info) {
    m_sparklesController->Add(info);
}
