/*
 * Keeps the readiness itself but no copy of the charge, which is read back from the bar, so the
 * two can't drift apart.
 */
#pragma once

#include "engine/animation/AnimationId.h"
#include "engine/objects/Component.h"

namespace Components {
class BarVisualController;
}

/// How far a shot is charged.
class PowerShotAmmoBar : public Component {
public:
    /// From 0 to 1.
    float percentValue() const;
    void percentValue(float value);
    bool readyToShoot() const { return m_readyToShoot; }
    // False also sets the charge to 0; true leaves it alone.
    void readyToShoot(bool value);

    static void Describe(auto& bar) { bar("m_bar", &PowerShotAmmoBar::m_bar); }

private:
    Ref<Components::BarVisualController> m_bar;
    bool m_readyToShoot = false;
    int32_t m_isFullAnimatorKey = AnimationId("IsFull");
    int32_t m_isReadyToShootAnimatorKey = AnimationId("IsReadyToShoot");
};
