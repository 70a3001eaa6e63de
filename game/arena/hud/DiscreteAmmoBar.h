#pragma once

#include <vector>

#include "engine/animation/AnimationId.h"
#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

class Label;
namespace Components {
class BarVisualController;
}

/// A weapon's shots, one cell each. It complains when one is asked for that isn't there.
class DiscreteAmmoBar : public Component {
public:
    void Init(int maxAmmo, bool rechargeable);
    /// `reloading` is 1 for a ready weapon; `wasOutOfAmmo` when its button was pressed.
    void SetValues(bool isPressed, float ammo, float reloading, float reloadingDuration, bool wasOutOfAmmo);

    static void Describe(auto& bar) {
        bar("m_bar", &DiscreteAmmoBar::m_bar);
        bar("m_reloadingDurationThreshold", &DiscreteAmmoBar::m_reloadingDurationThreshold);
        bar("m_warnings", &DiscreteAmmoBar::m_warnings);
        bar("m_warningPositionCurve", &DiscreteAmmoBar::m_warningPositionCurve);
        bar("m_warningAlphaCurve", &DiscreteAmmoBar::m_warningAlphaCurve);
        bar("m_warningAnimationDuration", &DiscreteAmmoBar::m_warningAnimationDuration);
    }

private:
    void UpdateWarnings(bool isPressed, float reloading, bool wasOutOfAmmo);
    Routine ShowWarning();
    void HideWarning(Label& warning);

    Ref<Components::BarVisualController> m_bar;
    float m_reloadingDurationThreshold = 0.5f;  // shorter pauses don't dim the bar
    std::vector<Ref<Label>> m_warnings;
    Curve m_warningPositionCurve;
    Curve m_warningAlphaCurve;
    float m_warningAnimationDuration = 0.8f;
    int32_t m_enabledAnimatorKey = AnimationId("Enabled");
    std::vector<Ref<Label>> m_unusedWarnings;  // the one hidden longest ago comes first
    bool m_warningWasShown = false;            // for this press
    bool m_wasPressed = false;
};
