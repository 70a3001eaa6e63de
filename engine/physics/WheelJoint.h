#pragma once

#include "engine/physics/Joint.h"

/// Hangs a wheel on a sprung axis below a car and drives it. It sits on the wheel's object and is connected
/// to the car's body.
class WheelJoint : public Joint {
public:
    /// The way of the spring, in the coordinates of the car's body.
    Vector2 axis() const { return m_axis; }
    void axis(Vector2 value);
    /// Swings a second; 0 for a wheel that slides freely between its limits.
    float frequency() const { return m_frequency; }
    void frequency(float value);
    /// 0 swings on for ever, 1 comes to rest without a swing.
    float damping() const { return m_damping; }
    void damping(float value);
    /// How far the wheel moves from its place to either side; 0 for no limit.
    float travel() const { return m_travel; }
    void travel(float value);

    bool motor() const { return m_motor; }
    void motor(bool value);
    /// Degrees a second. Above 0 it drives to the right, whichever way the car faces.
    float speed() const { return m_speed; }
    void speed(float value);
    /// The most that the motor may use.
    float torque() const { return m_torque; }
    void torque(float value);
    /// Brakes the wheel while the motor is off.
    float rollingResistance() const { return m_rollingResistance; }
    void rollingResistance(float value);

    static void Describe(auto& joint) {
        Joint::Describe(joint);
        joint("axis", &WheelJoint::axis, &WheelJoint::axis);
        joint("frequency", &WheelJoint::frequency, &WheelJoint::frequency);
        joint("damping", &WheelJoint::damping, &WheelJoint::damping);
        joint("travel", &WheelJoint::travel, &WheelJoint::travel);
        joint("motor", &WheelJoint::motor, &WheelJoint::motor);
        joint("speed", &WheelJoint::speed, &WheelJoint::speed);
        joint("torque", &WheelJoint::torque, &WheelJoint::torque);
        joint("rollingResistance", &WheelJoint::rollingResistance, &WheelJoint::rollingResistance);
    }

private:
    b2Joint* Make(b2Body& own, b2Body& other, Vector2 place, float turn) override;
    void Renew() override;

    Vector2 m_axis = {0, 1};
    float m_frequency = 5;
    float m_damping = 0.7f;
    float m_travel = 0;
    bool m_motor = false;
    float m_speed = 0;
    float m_torque = 0;
    float m_rollingResistance = 0;
};
