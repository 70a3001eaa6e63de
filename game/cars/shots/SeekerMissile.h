#pragma once

#include "engine/objects/Component.h"
#include "game/cars/shots/MissilePlugin.h"

class Car;
class WeaponProjectile;

/// Steers a rocket to the opponent: straight at first, then turning no faster than it can.
class SeekerMissile : public Component, public MissilePlugin {
public:
    void Init() override;
    void RemoveToPool() override;
    void PluginUpdate(float dt) override;
    bool IsHomingBehaviour() const override { return true; }

    static void Describe(auto& seeker) {
        seeker("m_controller", &SeekerMissile::m_controller);
        seeker("m_initializationDuration", &SeekerMissile::m_initializationDuration);
        seeker("m_rotationPerSecond", &SeekerMissile::m_rotationPerSecond);
        seeker("m_aimingDuration", &SeekerMissile::m_aimingDuration);
        seeker("m_seekerSpeed", &SeekerMissile::m_seekerSpeed);
    }

private:
    void Steer(float dt);

    Ref<WeaponProjectile> m_controller;
    float m_initializationDuration = 0;
    float m_rotationPerSecond = 0;
    float m_aimingDuration = 0;  // between two looks at the opponent
    float m_seekerSpeed = 0;
    Vector2 m_target;
    float m_time = 0;
    float m_lastAimingTime = 0;
    bool m_hasAimed = false;
    Ref<Car> m_opponentCar;
};
