#include "game/arena/runs/FightMeter.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<FightMeter> known("FightMeter");

FightMeter& FightMeter::Add() {
    return Create<FightMeter>("FightMeter", &ArenaController::m_instance->object());
}

void FightMeter::OnFixedStep() {
    ArenaController* arena = ArenaController::m_instance;
    if (!arena || !arena->IsFightStarted() || arena->IsResultShown()) return;
    constexpr float tooLong = 180;
    if (arena->fightTime() > tooLong) {
        Log::Error("{0} against {1} never ends, seed {2}", arena->_player1Car->_carId(),
                   arena->_player2Car->_carId(), std::to_string(seed));
        return Application::Quit(3);
    }
    float dt = GameComponentsLocator::Get<TimeController>()->FixedDeltaTime();
    for (int player : {1, 2}) {
        const Car* car = arena->GetOwnCar(player);
        if (!car) continue;
        Side& side = m_sides[player - 1];
        if (car->_health() < side.health) side.damage[car->lastHitBy()] += side.health - car->_health();
        side.health = car->_health();
        constexpr float still = 0.5f;
        if (car->mainRigidbody()->velocity().SquaredLength() < still * still) side.standing += dt;
    }
}
