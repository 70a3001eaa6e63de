/*
 * Passes the charge on to the bar's visuals and mirrors "full" and "ready" into animator flags;
 * withdrawing readiness also empties the bar.
 */
#include "game/arena/hud/PowerShotAmmoBar.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "game/ui/widgets/BarVisualController.h"

static const Known<PowerShotAmmoBar> known("PowerShotAmmoBar");

float PowerShotAmmoBar::percentValue() const {
    return m_bar->mainValue();
}

void PowerShotAmmoBar::percentValue(float value) {
    m_bar->UpdateValues(value, 1, 1);
    // 1 already counts as full, 0.99 doesn't.
    Get<Animator>()->SetBool(m_isFullAnimatorKey, value >= 1);
}

void PowerShotAmmoBar::readyToShoot(bool value) {
    m_readyToShoot = value;
    Get<Animator>()->SetBool(m_isReadyToShootAnimatorKey, value);
    if (!value) percentValue(0);
}
