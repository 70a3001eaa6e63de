/*
 * Puts a thin front on a BarDamageRecoveryController, which keeps the value itself. The owner sets
 * percentValue and then calls UpdateBar with the frame's time.
 */
#pragma once

#include "engine/animation/AnimationId.h"
#include "engine/objects/Component.h"

class BarDamageRecoveryController;

/// A shield's durability beside its button.
class AnalogAmmoBar : public Component {
public:
    /// From 0 to 1.
    float percentValue() const;
    void percentValue(float value);
    void UpdateBar(float dt);

    static void Describe(auto& bar) { bar("m_bar", &AnalogAmmoBar::m_bar); }

private:
    Ref<BarDamageRecoveryController> m_bar;
    int32_t m_enabledAnimatorKey = AnimationId("Enabled");
};
