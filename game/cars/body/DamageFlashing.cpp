/*
 * Turns damage into flashes by pushing and popping a material on the car's MaterialReplacer.
 * ApplyDamage only restarts one of two counters; OnFrame advances them and calls the replacer when
 * the look changes. A dead car keeps the look it had.
 */
#include "game/cars/body/DamageFlashing.h"

#include <cmath>
#include <utility>

#include "engine/graphics/Material.h"
#include "engine/objects/Known.h"
#include "game/cars/body/DamageFlashingSettings.h"
#include "game/cars/body/MaterialReplacer.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<DamageFlashing> known("DamageFlashing");
static const KnownAsset<DamageFlashingSettings> knownSettings("DamageFlashingSettings");

void DamageFlashing::OnCreate() {
    m_instantCounter = Counter(m_settings->maxInstantFlashDuration);
    m_continuousCounter = Counter(m_settings->maxContinuousFlashDuration);
}

void DamageFlashing::ApplyDamage(float, Car::DamageType damageType) {
    switch (damageType) {
        case Car::DamageType::Instantaneous:
            m_instantCounter.Start();
            break;
        case Car::DamageType::Continuous:
            m_continuousCounter.Start();
            break;
    }
}

bool DamageFlashing::continuousFlashed() const {
    // Even half periods are lit: at 2 blinks a second, 0 to 0.25 seconds is lit and 0.25 to 0.5
    // dark.
    float halfPeriods = std::floor(m_time * m_settings->maxContinuousFlashFrequency * 2);
    return m_continuousCounter.Started() && std::fmod(halfPeriods, 2.0f) == 0;
}

void DamageFlashing::OnFrame() {
    if (Car* car = object().Get<Car>(); car && car->IsDead()) return;
    TimeController* clock = GameComponentsLocator::Get<TimeController>();
    float dt = clock ? clock->DeltaTime() : 0;
    m_instantCounter.Advance(dt);
    m_continuousCounter.Advance(dt);
    m_time += dt;

    bool flashed = instantFlashed() || continuousFlashed();
    // Only switching off waits, until the flash before the current one began a second ago. With
    // flashes starting at 0 and 0.3, the second stays lit until 1.0.
    if (flashed == m_previousFlashed || (!flashed && m_time - m_startBefore < 1)) return;
    m_previousFlashed = flashed;
    if (flashed) m_startBefore = std::exchange(m_lastStart, m_time);
    auto* replacer = object().Get<MaterialReplacer>();
    if (flashed)
        replacer->PushMaterial(m_settings->flashMaterial);
    else
        replacer->PopMaterial(m_settings->flashMaterial);
}
