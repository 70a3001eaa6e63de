/*
 * Turns touches into damage over time. A contact remembers the car and restarts a short touch
 * timer; UpdateDrill runs that timer and the drill's own down, and does damage only while both
 * last.
 */
#include "game/cars/weapons/DrillBehaviour.h"

#include "engine/objects/Known.h"
#include "engine/physics/Collider.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPart.h"
#include "game/core/audio/AudioController.h"

static const Known<DrillBehaviour> known("DrillBehaviour");

static constexpr float touchLasts = 0.1f;

void DrillBehaviour::OnWeaponTriggerStay(Collider& other, AudioIds sound, AudioSources audioSource) {
    if (other.object().tag() == "Weapon") return;
    auto* part = other.object().Get<CarPart>();
    if (!part || !part->_car) return;
    // Starts the loop only for a new touch, or each contact would start it again.
    if (sound != AudioIds::None && _doingDamageToCar <= 0)
        AudioController::Play(sound, audioSource, -1, -1, AudioController::PlayType::LOOP);
    _doingDamageToCar = touchLasts;
    _targetCar = part->_car;
}

bool DrillBehaviour::UpdateDrill(float dt, float damage, AudioSources audioSource) {
    // Read before the countdown, so the step in which the touch runs out still hurts.
    bool touches = _doingDamageToCar > 0;
    if (touches) {
        _doingDamageToCar -= dt;
        if (_doingDamageToCar <= 0) AudioController::Stop(audioSource);
    }
    // Comes after the touch timer, so the sound also stops when the drill is off.
    if (_drillActiveTimeCurrent <= 0) return false;
    _drillActiveTimeCurrent -= dt;
    if (!touches || !_targetCar) return false;
    _targetCar->ApplyDamageFromOpponent(dt * damage, Car::DamageType::Continuous);
    return true;
}
