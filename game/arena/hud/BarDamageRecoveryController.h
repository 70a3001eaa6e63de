#pragma once

#include "engine/objects/Component.h"

namespace Components {
class BarVisualController;
}

/// Lets a bar show for a moment what was lost, and lets what was gained grow in.
class BarDamageRecoveryController : public Component {
public:
    float mainValue() const { return m_value; }
    void mainValue(float value);
    void UpdateBar(float dt);

    static void Describe(auto& controller) {
        controller("m_bar", &BarDamageRecoveryController::m_bar);
        controller("m_damageBarSpeed", &BarDamageRecoveryController::m_damageBarSpeed);
        controller("m_damageBarPauseDuration", &BarDamageRecoveryController::m_damageBarPauseDuration);
        controller("m_recoveryBarSpeed", &BarDamageRecoveryController::m_recoveryBarSpeed);
        controller("m_recoveryBarPauseDuration", &BarDamageRecoveryController::m_recoveryBarPauseDuration);
    }

private:
    Ref<Components::BarVisualController> m_bar;
    // Speeds in values a second, pauses in seconds
    float m_damageBarSpeed = 1;
    float m_damageBarPauseDuration = 0.35f;
    float m_recoveryBarSpeed = 1;
    float m_recoveryBarPauseDuration = 0;
    bool m_hasValue = false;
    float m_value = 0;
    float m_damageValue = 0;
    float m_recoveryValue = 0;
    float m_damageBarCooldown = 0;
    float m_recoveryBarCooldown = 0;
};
