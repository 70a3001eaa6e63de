#pragma once

#include "engine/animation/Curve.h"
#include "engine/objects/Asset.h"

/// How bonus icons burst out of a beaten car and fly to the winner. Times are in seconds.
class PhysicalBonusSettings : public Asset {
public:
    /// Before they appear.
    float launchingDuration() const { return m_launchingDuration; }
    /// While they fall freely.
    float dropDownDuration() const { return m_dropDownDuration; }
    /// Of the flight to the winner.
    float collectingDuration() const { return m_collectingDuration; }
    /// Of the disc in which they appear.
    float launchingRadius() const { return m_launchingRadius; }
    float minVelocity() const { return m_minVelocity; }
    float maxVelocity() const { return m_maxVelocity; }
    Vector2 velocityScale() const { return m_velocityScale; }
    /// From the progress of the flight to the share of the way.
    const Curve& flyingCurve() const { return m_flyingCurve; }

    void OnAuthored() override;

    static void Describe(auto& settings) {
        settings("m_launchingDuration", &PhysicalBonusSettings::m_launchingDuration);
        settings("m_dropDownDuration", &PhysicalBonusSettings::m_dropDownDuration);
        settings("m_collectingDuration", &PhysicalBonusSettings::m_collectingDuration);
        settings("m_launchingRadius", &PhysicalBonusSettings::m_launchingRadius);
        settings("m_minVelocity", &PhysicalBonusSettings::m_minVelocity);
        settings("m_maxVelocity", &PhysicalBonusSettings::m_maxVelocity);
        settings("m_velocityScale", &PhysicalBonusSettings::m_velocityScale);
        settings("m_flyingCurve", &PhysicalBonusSettings::m_flyingCurve);
    }

private:
    float m_launchingDuration = 0;
    float m_dropDownDuration = 0;
    float m_collectingDuration = 0;
    float m_launchingRadius = 0;
    float m_minVelocity = 0;
    float m_maxVelocity = 0;
    Vector2 m_velocityScale = {1, 1};
    Curve m_flyingCurve;
};
