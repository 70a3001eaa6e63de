#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/Component.h"

class Car;
class ParticleSystem;

/// Lets a weapon charge while its button is held, and its shots grow with the charge.
class WeaponChargeBehaviour : public Component {
public:
    enum class ParameterType {
        Speed = 0,
        GrenadePrecharge = 1,  ///< Life already used up when the shot starts.
        BulletCount = 2,
        BulletAngle = 3,
        BurstCount = 4,
        LaserWidthIncrease = 5,
        DamageMultiplier = 6,
        BulletScale = 7,
    };

    /// What follows the charge, from no charge to a full one.
    struct ChargeableParameter {
        ParameterType type = ParameterType::Speed;
        bool enabled = true;
        float min = 0;
        float max = 0;

        std::string_view stringName() const;

        static void Describe(auto& parameter) {
            parameter("type", &ChargeableParameter::type);
            parameter("enabled", &ChargeableParameter::enabled);
            parameter("min", &ChargeableParameter::min);
            parameter("max", &ChargeableParameter::max);
        }
    };

    void Init();
    ::Car* Car() const { return m_car; }
    void Car(::Car* value);

    void OnChargeStart();
    void OnChargeEnd();
    void UpdateCharge();
    void OnSuccessfulAttack();

    bool CanCharge() const { return m_canCharge; }
    bool CanCharge(ParameterType type) const;
    bool IsCharging() const { return m_canCharge && m_isCharging; }
    bool IsMaxCharge() const { return !m_canCharge || m_charge >= 1; }
    /// It counts only when full.
    bool IsBinary() const { return m_binaryCharge; }
    /// Whoever holds the button lets go when it is full.
    bool ShootOnMaxCharge() const { return m_shootOnMaxCharge; }
    float GetMaxChargeTime() const { return m_chargeDuration; }
    float GetVisualChargePercent() const { return m_charge; }
    int GetFightUseCount() const { return m_chargeCountDuringFight; }

    /// From 0 to 1, as it counts for a shot.
    float GetChargeValue() const;
    const ChargeableParameter* GetParameter(ParameterType type) const;
    float GetValue(const ChargeableParameter& parameter) const;
    /// -1 for what doesn't follow the charge.
    float GetValue(ParameterType type) const;
    float GetMinSpeed() const;
    float GetMaxSpeed() const;

    void StartChargingFx();
    void StopChargingFx();

    void OnAuthored() override;

    static void Describe(auto& charge) {
        charge("m_canCharge", &WeaponChargeBehaviour::m_canCharge);
        charge("m_chargeDuration", &WeaponChargeBehaviour::m_chargeDuration);
        charge("m_binaryCharge", &WeaponChargeBehaviour::m_binaryCharge);
        charge("m_shootOnMaxCharge", &WeaponChargeBehaviour::m_shootOnMaxCharge);
        charge("m_chargeThreshold", &WeaponChargeBehaviour::m_chargeThreshold);
        charge("m_parameters", &WeaponChargeBehaviour::m_parameters);
        charge("m_chargeFx", &WeaponChargeBehaviour::m_chargeFx);
        charge("m_chargeParticles", &WeaponChargeBehaviour::m_chargeParticles);
    }

private:
    bool m_canCharge = true;
    float m_chargeDuration = 2;
    bool m_binaryCharge = false;
    bool m_shootOnMaxCharge = true;
    std::vector<ChargeableParameter> m_parameters;
    Ref<Object> m_chargeFx;
    std::vector<Ref<ParticleSystem>> m_chargeParticles;
    int m_chargeCountDuringFight = 0;
    float m_chargeThreshold = 0.1f;  // above it an attack counts as charged
    Ref<::Car> m_car;
    float m_charge = 0;
    bool m_isCharging = false;
};
