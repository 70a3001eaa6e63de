#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "game/core/EventManager.h"

class CarPartWeapon;
enum class AudioIds;
namespace VAudioBank {
struct AudioTokenData;
}

/// Makes a weapon charge for a set time before its beam fires, and wait while the beam lasts.
class LaserBehaviour : public Component {
public:
    enum class LaserState { StartCharging = 0, Charging = 1, Attack = 2, None = 3 };

    void Init() { m_chargeTime = -1; }
    /// What the weapon shall do with an attack that it may make.
    LaserState Attack(CarPartWeapon& weapon);
    LaserState UpdateLaser(float dt);
    void OnSpawnRay() { m_hasLaserRay = true; }
    void OnDespawn() { m_hasLaserRay = false; }

    bool IsCharging() const { return m_chargeTime >= 0; }
    bool HasLaserRay() const { return m_hasLaserRay; }
    float TimeLeftToCharge() const { return m_chargeDuration - m_chargeTime; }
    float GetChargePercent() const { return IsCharging() ? Clamp01(m_chargeTime / m_chargeDuration) : 0; }

    static void Describe(auto& laser) {
        laser("m_chargeDuration", &LaserBehaviour::m_chargeDuration);
        laser("chargeSoundType", &LaserBehaviour::chargeSoundType);
    }

private:
    float m_chargeDuration = 0;
    AudioIds chargeSoundType{};
    float m_chargeTime = -1;  // below 0 when it isn't charging
    std::shared_ptr<const VAudioBank::AudioTokenData> m_chargeSound;
    bool m_hasLaserRay = false;
};

struct LaserStartedCharging : GameEvent {
    LaserStartedCharging(CarPartWeapon* laser, int playerId) : laser(laser), playerId(playerId) {}
    CarPartWeapon* laser;
    int playerId;
};

struct LaserEndedCharging : GameEvent {
    explicit LaserEndedCharging(CarPartWeapon* laser) : laser(laser) {}
    CarPartWeapon* laser;
};
