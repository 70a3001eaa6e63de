#pragma once

#include <cstdint>
#include <vector>

#include "game/cars/body/CarPart.h"

class CircleCollider;
class ParticleSystem;
class RotationBehaviour;
class TrailRenderer;
class WheelJoint;

/// A driven wheel: its motor, what it knows of the ground, and the dust it throws up. The wheel itself, a
/// body with a circle, hangs on an object below, whose contacts a WheelColliderEventSender hands on.
class CarPartWheel : public CarPart {
public:
    /// How a collider rubs and bounces.
    struct Surface {
        float friction = 0;
        float bounce = 0;
        static void Describe(auto& surface) {
            surface("friction", &Surface::friction);
            surface("bounce", &Surface::bounce);
        }
    };

    float _speed = 0;
    float _power = 0;
    uint32_t collisionMask = 0;  // layers that count as ground

    Collider* partCollider() override;
    CircleCollider* circleCollider() const;
    void SetCar(Car* car) override;
    float radius() const;

    /// Drives towards +x for positive input, whichever way the car faces.
    void Move(float input);
    /// Lets it roll.
    void Neutral();
    void Block();

    /// Ground was felt within the last tenth of a second.
    bool touchedGroundAtLeastOnce();
    /// With hysteresis a wheel that has just left the ground still counts as standing on it.
    bool InAir(bool withHysteresis);
    float airTime() const { return _airTime; }

    /// Carried rigidly by the car's body instead of rolling.
    bool isFixedConnection() const { return m_isFixedConnection; }
    void isFixedConnection(bool value);
    /// Flies off.
    void Detach();

    void OnAccelerate();
    void UpdateFrictionFx(bool show);
    void ShowLandingFx();
    void EnableFreezeFx(bool enable);
    void InitRotationElements();
    /// Moves an effect to the place of a contact, away from what is touched.
    static void AlignVFX(Object* effect, const Contact& contact, float direction);

    void OnAuthored() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnContactBegin(const Contact& contact) override;
    void OnContactStay(const Contact& contact) override;
    void OnContactEnd(const Contact& contact) override;
    void OnTriggerStay(const Contact& contact) override;

    static void Describe(auto& wheel) {
        CarPart::Describe(wheel);
        wheel("m_wheelJoint", &CarPartWheel::m_wheelJoint);
        wheel("m_materialForFixedConnection", &CarPartWheel::m_materialForFixedConnection);
        wheel("m_circleCollider", &CarPartWheel::m_circleCollider);
        wheel("m_rotationElements", &CarPartWheel::m_rotationElements);
        wheel("m_trailRenderer", &CarPartWheel::m_trailRenderer);
        wheel("m_frictionFx", &CarPartWheel::m_frictionFx);
        wheel("m_icePartFx", &CarPartWheel::m_icePartFx);
        wheel("m_dustSystems", &CarPartWheel::m_dustSystems);
        wheel("m_destructibleDirt", &CarPartWheel::m_destructibleDirt);
        wheel("m_dustDuration", &CarPartWheel::m_dustDuration);
        wheel("m_landingRecharge", &CarPartWheel::m_landingRecharge);
        wheel("m_landingFx", &CarPartWheel::m_landingFx);
    }

private:
    Ref<WheelJoint> m_wheelJoint;
    Surface m_materialForFixedConnection;
    Ref<CircleCollider> m_circleCollider;
    std::vector<Ref<RotationBehaviour>> m_rotationElements;
    float _airTime = 0;  // match time since the last contact with ground
    bool m_touchedGroundAtLeastOnce = false;
    double m_touchedGroundLastTime = -1;  // match time
    bool m_rotationElementsAlreadyInitialized = false;
    Ref<TrailRenderer> m_trailRenderer;
    Ref<Object> m_frictionFx;
    Ref<Object> m_icePartFx;
    bool m_allowDust = false;
    bool m_allowDestructibleTerrain = false;
    float m_previousAcceleration = 0;
    float m_previousAccelerationAngle = 1;
    float m_dustTime = 0;
    std::vector<Ref<ParticleSystem>> m_dustSystems;
    Ref<ParticleSystem> m_destructibleDirt;
    float m_dustDuration = 0.5f;
    float m_landingRecharge = 0.4f;
    Ref<ParticleSystem> m_landingFx;
    Ref<CircleCollider> m_fixedConnectedCircleCollider;
    bool m_isFixedConnection = false;
};
