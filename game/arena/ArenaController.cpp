#include "game/arena/ArenaController.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/arena/CameraControl.h"
#include "game/arena/hud/HealthBar.h"
#include "game/arena/hud/RoundIndicator.h"
#include "game/arena/hud/TapToFightBar.h"
#include "game/arena/hud/VictoriesCounter.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/core/Pool.h"
#include "game/leagues/IntermediateResultScreen.h"
#include "game/leagues/PowerResultScreen.h"

static const Known<ArenaController> known("ArenaController");

Ref<ArenaController> ArenaController::m_instance;

void ArenaController::OnFirstRun() {}
void ArenaController::OnEnable() {}
void ArenaController::OnDisable() {}
void ArenaController::OnDestroy() {}
void ArenaController::OnFixedStep() {}
void ArenaController::OnFrame() {}

Car* ArenaController::GetOwnCar(int playerId) const {
    return playerId == 1 ? _player1Car : _player2Car;
}
Car* ArenaController::GetOpponentCar(int playerId) const {
    return playerId == 1 ? _player2Car : _player1Car;
}

void ArenaController::AddSparklesSpawnRequest(const SparklesController::SparklesSpawnInfo& info) {
    m_sparklesController->Add(info);
}
