/*
 * Refills ammo one round at a time and reports how full it is.
 */
#include "game/cars/weapons/AmmoSystem.h"

#include "engine/objects/Known.h"

static const Known<AmmoSystem> known("AmmoSystem");

void AmmoSystem::UpdateAmmo(float dt) {
    if (!m_rechargeable || m_currentAmmo >= m_maxAmmo || m_regenAmmoTime <= 0) return;
    if (m_currentRegenTime < m_regenAmmoTime) {
        m_currentRegenTime += dt;
        return;
    }
    ++m_currentAmmo;
    m_currentRegenTime = 0;
}

// Gives a fraction that counts the round under way: 2 of 4 rounds and half a recharge make 2.5 / 4
// = 0.625.
float AmmoSystem::GetRechargePercent() const {
    if (!m_rechargeable || m_maxAmmo <= 0 || m_regenAmmoTime <= 0) return 0;
    return (static_cast<float>(m_currentAmmo) + m_currentRegenTime / m_regenAmmoTime) /
           static_cast<float>(m_maxAmmo);
}
