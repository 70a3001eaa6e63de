#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/cars/shots/MissilePlugin.h"

class BeamRenderer;
class Car;
class TrailRenderer;
class WeaponProjectile;

/// A rocket of an air strike: a beam from the sky marks a place near the opponent, and after a pause the
/// rocket comes down along it.
class AirStrikeMissile : public Component, public MissilePlugin {
public:
    void Init() override;
    void RemoveToPool() override;
    void PluginUpdate(float dt) override;
    bool IsFixedHoming() const override { return true; }

    Car* OpponentCar() const;

    void OnCreate() override;

    static void Describe(auto& missile) {
        missile("m_controller", &AirStrikeMissile::m_controller);
        missile("m_beamRenderers", &AirStrikeMissile::m_beamRenderers);
        missile("m_beamCollisionMask", &AirStrikeMissile::m_beamCollisionMask);
    }

private:
    void ChoosePlaces();
    void UpdateBeam(float dt);
    void InitMissile();
    BeamRenderer* beam() const;

    Ref<WeaponProjectile> m_controller;
    std::vector<Ref<BeamRenderer>> m_beamRenderers;  // one for each player
    std::vector<std::string> m_beamCollisionMask;    // names of layers
    Vector2 m_targetPosition;
    Vector2 m_startPosition;
    Vector2 m_direction;
    float m_time = 0;
    std::vector<TrailRenderer*> m_trails;  // below
};
