#pragma once

#include "engine/objects/Asset.h"

/// How craters look in one ground. Lengths are in the ground's own coordinates.
class DestroyableGroundSettings : public Asset {
public:
    /// Of a crater, below the ground's first height.
    float maxDepth() const { return m_maxDepth; }
    /// All craters end at the same depth below the ground's lowest point.
    bool useFlatBottom() const { return m_useFlatBottom; }
    /// The steepest slope that a cut leaves, in degrees; from 90 on there is no limit.
    float maxElevationAngle() const { return m_maxElevationAngle; }
    float exposionRangeRatio() const { return m_exposionRangeRatio; }
    float exposionFlatteningRangeRatio() const { return m_exposionFlatteningRangeRatio; }
    float pointsPerUnit() const { return m_pointsPerUnit; }
    /// Which edge picture a cut leaves behind.
    int burntSpriteIndex() const { return m_burntSpriteIndex; }

    void OnAuthored() override;

    static void Describe(auto& settings) {
        settings("m_maxDepth", &DestroyableGroundSettings::m_maxDepth);
        settings("m_useFlatBottom", &DestroyableGroundSettings::m_useFlatBottom);
        settings("m_maxElevationAngle", &DestroyableGroundSettings::m_maxElevationAngle);
        settings("m_exposionRangeRatio", &DestroyableGroundSettings::m_exposionRangeRatio);
        settings("m_exposionFlatteningRangeRatio",
                 &DestroyableGroundSettings::m_exposionFlatteningRangeRatio);
        settings("m_pointsPerUnit", &DestroyableGroundSettings::m_pointsPerUnit);
        settings("m_burntSpriteIndex", &DestroyableGroundSettings::m_burntSpriteIndex);
    }

private:
    float m_maxDepth = 0;
    bool m_useFlatBottom = false;
    float m_maxElevationAngle = 90;
    float m_exposionRangeRatio = 1;
    float m_exposionFlatteningRangeRatio = 0;
    float m_pointsPerUnit = 0;
    int m_burntSpriteIndex = 0;
};
