#pragma once

#include "engine/objects/Component.h"

class CarPartWeapon;
class GrenadeExplosion;

/// Makes a weapon a shield gadget. A persistent shield stays after the first attack, and later ones switch
/// it off and on.
class ShieldBehaviour : public Component {
public:
    void Init(CarPartWeapon* weapon);
    /// The shield of this weapon stands and is tied to the car.
    void SetShield(GrenadeExplosion* shield);

    bool CanToggle() const { return m_shield; }
    /// False when there is none or it has no durability left.
    bool Toggle();
    bool IsActive() const;
    float ShieldPercent() const;
    float CooldownPercent() const;
    float CooldownDuration() const;

    /// -1 without an end.
    float GetDuration() const { return m_hasDuration ? m_duration : -1; }
    float GetMaxHealth() const { return m_health; }
    void SetDurability(float value) { m_health = value; }
    /// Of the own car while the shield stands.
    float GetSelfSlowdown() const { return m_selfSlowdown; }
    float GetRechargeDuration() const { return m_rechargeDuration; }
    float GetLoseChargeDuration() const { return m_loseChargeDuration; }
    float GetCooldownAfterDestroy() const { return m_rechargeCooldownAfterDestroy; }
    bool RechargeOnlyWhenDisabled() const { return m_rechargeOnlyWhenDisabled; }
    bool IsPersistent() const { return m_isPersistent; }
    bool SpawnInCarCentre() const { return m_spawnInCarCentre; }

    static void Describe(auto& shield) {
        shield("m_health", &ShieldBehaviour::m_health);
        shield("m_hasDuration", &ShieldBehaviour::m_hasDuration);
        shield("m_duration", &ShieldBehaviour::m_duration);
        shield("m_isPersistent", &ShieldBehaviour::m_isPersistent);
        shield("m_spawnInCarCentre", &ShieldBehaviour::m_spawnInCarCentre);
        shield("m_selfSlowdown", &ShieldBehaviour::m_selfSlowdown);
        shield("m_rechargeOnlyWhenDisabled", &ShieldBehaviour::m_rechargeOnlyWhenDisabled);
        shield("m_rechargeDuration", &ShieldBehaviour::m_rechargeDuration);
        shield("m_loseChargeDuration", &ShieldBehaviour::m_loseChargeDuration);
        shield("m_rechargeCooldownAfterDestroy", &ShieldBehaviour::m_rechargeCooldownAfterDestroy);
        shield("m_shieldObject", &ShieldBehaviour::m_shieldObject);
    }

private:
    float m_health = 0;
    bool m_hasDuration = true;
    float m_duration = 0;
    bool m_isPersistent = false;
    bool m_spawnInCarCentre = true;
    float m_selfSlowdown = 0;
    bool m_rechargeOnlyWhenDisabled = false;
    float m_rechargeDuration = 0;
    float m_loseChargeDuration = 0;
    float m_rechargeCooldownAfterDestroy = 0;
    Ref<GrenadeExplosion> m_shieldObject;  // for reference only: the weapon says what it releases
    Ref<GrenadeExplosion> m_shield;
    Ref<CarPartWeapon> m_weapon;
};
