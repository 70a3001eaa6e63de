/*
 * Stores the settings of a wheel's spring and motor and puts them on Box2D's joint. The axis is
 * part of the joint's definition, so changing it calls Changed; the other setters call Renew,
 * which writes them all to the joint that stands.
 */
#include "engine/physics/WheelJoint.h"

#include "engine/objects/Known.h"
#include "engine/physics/World.h"

static const Known<WheelJoint> known("WheelJoint");

void WheelJoint::axis(Vector2 value) {
    m_axis = value;
    Changed();
}

void WheelJoint::frequency(float value) {
    m_frequency = value;
    Renew();
}

void WheelJoint::damping(float value) {
    m_damping = value;
    Renew();
}

void WheelJoint::travel(float value) {
    m_travel = value;
    Renew();
}

void WheelJoint::motor(bool value) {
    m_motor = value;
    Renew();
}

void WheelJoint::speed(float value) {
    m_speed = value;
    Renew();
}

void WheelJoint::torque(float value) {
    m_torque = value;
    Renew();
}

void WheelJoint::rollingResistance(float value) {
    m_rollingResistance = value;
    Renew();
}

b2Joint* WheelJoint::Make(b2Body& own, b2Body& other, Vector2 place, float) {
    Vector2 scale = connected()->object().scale();
    b2WheelJointDef definition;
    definition.bodyA = &other;
    // Place and axis belong to body A, the car. An axis of (0, 1) under a scale of (1, -1) becomes
    // (0, -1).
    definition.bodyB = &own;
    definition.localAnchorA = ToBox(place);
    definition.localAxisA = ToBox((m_axis * scale).Normalized());
    definition.collideConnected = bodiesCollide();
    return other.GetWorld()->CreateJoint(&definition);
}

void WheelJoint::Renew() {
    auto* wheel = static_cast<b2WheelJoint*>(joint());
    // Without a joint the values wait in the fields. World renews a joint right after making it,
    // and again when masses change, on which the stiffness depends.
    if (!wheel) return;
    float stiffness = 0;
    float damping = 0;
    if (m_frequency > 0)
        b2LinearStiffness(stiffness, damping, m_frequency, m_damping, wheel->GetBodyA(), wheel->GetBodyB());
    wheel->SetStiffness(stiffness);
    wheel->SetDamping(damping);
    wheel->SetLimits(-m_travel, m_travel);
    wheel->EnableLimit(m_travel > 0);
    // A wheel that rolls to the right turns clockwise. Without its motor, a weak brake is what is left.
    wheel->SetMotorSpeed(m_motor ? -m_speed * toRadians : 0);
    wheel->SetMaxMotorTorque(m_motor ? m_torque : m_rollingResistance);
    wheel->EnableMotor(m_motor || m_rollingResistance > 0);
}
