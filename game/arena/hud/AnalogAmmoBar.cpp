/*
 * Passes a share on to the bar that trails its changes. A new value is drawn only by the next
 * UpdateBar.
 */
#include "game/arena/hud/AnalogAmmoBar.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "game/arena/hud/BarDamageRecoveryController.h"

static const Known<AnalogAmmoBar> known("AnalogAmmoBar");

float AnalogAmmoBar::percentValue() const {
    return m_bar->mainValue();
}

void AnalogAmmoBar::percentValue(float value) {
    m_bar->mainValue(value);
    // Only an empty bar counts as disabled.
    Get<Animator>()->SetBool(m_enabledAnimatorKey, value > 0);
}

void AnalogAmmoBar::UpdateBar(float dt) {
    m_bar->UpdateBar(dt);
}
