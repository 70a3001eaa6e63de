#pragma once

#include "engine/objects/Component.h"

/// Counts a weapon's shots and gives them back one by one.
class AmmoSystem : public Component {
public:
    void Init() { m_currentAmmo = m_initialAmmo; }
    void OnShoot() { --m_currentAmmo; }
    void UpdateAmmo(float dt);

    int GetMaxAmmo() const { return m_maxAmmo; }
    int GetCurrentAmmo() const { return m_currentAmmo; }
    bool rechargeable() const { return m_rechargeable; }
    /// From 0 to 1, the shot on its way back included.
    float GetRechargePercent() const;

    static void Describe(auto& ammo) {
        ammo("m_maxAmmo", &AmmoSystem::m_maxAmmo);
        ammo("m_initialAmmo", &AmmoSystem::m_initialAmmo);
        ammo("m_rechargeable", &AmmoSystem::m_rechargeable);
        ammo("m_regenAmmoTime", &AmmoSystem::m_regenAmmoTime);
    }

private:
    int m_maxAmmo = 1;
    int m_initialAmmo = 1;
    bool m_rechargeable = true;
    float m_regenAmmoTime = 1;
    int m_currentAmmo = 0;
    float m_currentRegenTime = 0;
};
