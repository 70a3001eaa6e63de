#pragma once

#include "engine/objects/Component.h"
#include "game/cars/weapons/IWeaponPlugin.h"
#include "game/core/Order.h"

class Animator;

/// Puts an ultimate's own drawing on the roof while it is at work.
class UltimateVisual : public Component, public IWeaponPlugin {
public:
    static constexpr int order = Order::weapons;

    void Show();

    void ChangeSpawnDescription(BulletDescription&) override {}
    void OnBurstStart() override;
    void OnBurstEnd() override {}

    void OnFixedStep() override;

    static void Describe(auto& visual) { visual("m_animator", &UltimateVisual::m_animator); }

private:
    Ref<Animator> m_animator;  // of the drawing
    float m_time = 0;          // that it is still seen
};
