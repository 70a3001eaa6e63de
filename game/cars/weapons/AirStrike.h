/*
 * Declares a weapon plug-in with two jobs: it writes its settings into the description of the
 * weapon's shots, and from the start of a burst it times a highlight on the car. The two share no
 * state.
 */
#pragma once

#include "game/cars/weapons/AirStrikeSettings.h"
#include "game/cars/weapons/IWeaponPlugin.h"
#include "game/core/Order.h"
#include "game/core/Pool.h"

class CarPartWeapon;

/// Sends a weapon's rockets down from the sky, and lights up its car meanwhile.
class AirStrike : public Component, public IWeaponPlugin {
public:
    static constexpr int order = Order::weapons;

    using Settings = AirStrikeSettings;

    const Settings& SpawnSettings() const { return m_settings; }

    void ChangeSpawnDescription(BulletDescription& description) override;
    void OnBurstStart() override;
    void OnBurstEnd() override {}

    void OnFixedStep() override;

    static void Describe(auto& airStrike) {
        airStrike("m_settings", &AirStrike::m_settings);
        airStrike("m_highlightTemplate", &AirStrike::m_highlightTemplate);
        airStrike("m_controller", &AirStrike::m_controller);
    }

private:
    void RemoveHighlight();

    Settings m_settings;
    Ref<PoolObject> m_highlightTemplate;
    Ref<CarPartWeapon> m_controller;
    // Seconds that the highlight has left; at 0 or less no countdown runs.
    float m_activeTime = 0;
    // Taken from the pool and owed back to it; null while nothing is lit.
    Ref<PoolObject> m_vehicleHighlight;
};
