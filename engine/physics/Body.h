#pragma once

#include <memory>
#include <optional>

#include "engine/objects/Component.h"

class BodyState;

/// Lets the physics world move its object, together with all colliders at or below it that have no nearer
/// body. Code may still place the object: only what it writes is taken over.
class Body : public Component {
public:
    enum class Kind {
        Dynamic,    ///< Moved by forces and impacts.
        Kinematic,  ///< Moved only by its velocity and `MoveTo`.
        Static,
    };
    enum class Detection {
        Discrete,    ///< Meets the resting world safely, but may jump over a fast body.
        Continuous,  ///< Is stopped by moving bodies too.
    };

    Body();
    ~Body() override;

    Kind kind() const { return m_kind; }
    void kind(Kind value);
    /// Off, it and its colliders are out of the world, and it follows its parent like any object.
    bool simulated() const { return m_simulated; }
    void simulated(bool value);

    float mass() const { return m_mass; }
    void mass(float value);
    /// In the object's own coordinates. Follows from the colliders until somebody sets it.
    Vector2 centerOfMass() const;
    void centerOfMass(Vector2 value);
    Vector2 worldCenterOfMass() const;

    float gravityScale() const { return m_gravityScale; }
    void gravityScale(float value);
    float drag() const { return m_drag; }
    void drag(float value);
    float angularDrag() const { return m_angularDrag; }
    void angularDrag(float value);
    bool fixedRotation() const { return m_fixedRotation; }
    void fixedRotation(bool value);
    Detection detection() const { return m_detection; }
    void detection(Detection value);

    /// The exact place, also while the object is shown between two steps.
    Vector2 position() const;
    void position(Vector2 value);
    float angle() const;
    void angle(float degrees);

    /// Units and degrees a second.
    Vector2 velocity() const;
    void velocity(Vector2 value);
    float angularVelocity() const;
    void angularVelocity(float value);

    /// Forces and torques act during the next world step; points are in the world.
    void AddForce(Vector2 force);
    void AddForceAt(Vector2 force, Vector2 point);
    void AddTorque(float torque);
    void AddImpulse(Vector2 impulse);
    void AddImpulseAt(Vector2 impulse, Vector2 point);

    /// Arrives with the next world step, whatever its length, and pushes what stands in the way.
    void MoveTo(Vector2 position);

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& body) {
        body("kind", &Body::kind, &Body::kind);
        body("simulated", &Body::simulated, &Body::simulated);
        body("mass", &Body::mass, &Body::mass);
        body("centerOfMass", &Body::m_centerOfMass);
        body("gravityScale", &Body::gravityScale, &Body::gravityScale);
        body("drag", &Body::drag, &Body::drag);
        body("angularDrag", &Body::angularDrag, &Body::angularDrag);
        body("fixedRotation", &Body::fixedRotation, &Body::fixedRotation);
        body("detection", &Body::detection, &Body::detection);
        body("velocity", &Body::velocity, &Body::velocity);
        body("angularVelocity", &Body::angularVelocity, &Body::angularVelocity);
    }

protected:
    void OnDoomed() override;

private:
    friend class World;
    friend class BodyState;

    bool IsNumber(float value) const;

    Kind m_kind = Kind::Dynamic;
    Detection m_detection = Detection::Discrete;
    bool m_simulated = true;
    bool m_fixedRotation = false;
    float m_mass = 1;
    std::optional<Vector2> m_centerOfMass;
    float m_gravityScale = 1;
    float m_drag = 0;
    float m_angularDrag = 0;
    // While it is out of the world
    Vector2 m_velocity;
    float m_angularVelocity = 0;

    std::unique_ptr<BodyState> m_state;
};
