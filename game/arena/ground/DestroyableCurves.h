#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/SplineShape.h"
#include "game/arena/ground/DestroyableGround.h"
#include "game/arena/ground/DestroyableGroundSettings.h"

/// One segment of a ground's outline that blasts may cut. Until its first cut the outline itself stays as it
/// was drawn; then the samples become points of it.
class DestroyableGround::DestroyableCurve {
public:
    DestroyableCurve(DestroyableCurves& parent, int segment);

    /// Destroyable neighbours. Their ends are the same points as this one's.
    DestroyableCurve* previous() const { return m_previous; }
    DestroyableCurve* next() const { return m_next; }
    void LinkTo(DestroyableCurve& next);

    float minInitialHeight() const;
    /// Of a sample; indices run round.
    float GetHeight(int index) const;
    void SetHeight(int index, float height, bool changeSpline, bool changeNeighbors);
    // These count on into the neighbours. Beyond the chain its ends are read, and nothing is written.
    Vector2 GetContinuousPosition(int index);
    void SetContinuousHeight(int index, float height);
    bool Overlaps(float volumeBottom, float volumeLeft, float volumeRight) const;

    /// Lowers every point inside the blast. Tells the first and last changed one, or -1.
    void RemoveVolume(Vector2 position, float radius, int& leftChangedPoint, int& rightChangedPoint,
                      float flatteringRatio);
    /// Lowers the points beside one until they are at most so much higher.
    void SmoothEdge(int pointIndex, float maxOffset);
    /// Makes the samples points of the outline, once.
    void Split();
    /// The outline has new points behind the given one.
    void Shift(int firstPoint, int shiftCount);
    /// True when something changed since the last call.
    bool CollectChanges();

private:
    std::vector<Vector2> Sample() const;
    /// Finds the curve and index that a continuous index means; false beyond the chain's end.
    bool Locate(int index, DestroyableCurve*& curve, int& own);
    void UpdateBox();

    DestroyableCurves& m_parent;
    const DestroyableGroundSettings& m_settings;
    SplineShape& m_spline;
    DestroyableCurve* m_previous = nullptr;
    DestroyableCurve* m_next = nullptr;
    int m_startIndex;
    int m_endIndex;
    std::vector<Vector2> m_points;
    int m_count;
    std::vector<float> m_initialHeight;
    Box m_aabb;
    bool m_splitted = false;
    bool m_hasChanges = false;
};

/// All destroyable segments of one ground.
class DestroyableGround::DestroyableCurves {
public:
    DestroyableCurves(SplineShape& controller, const DestroyableGroundSettings& settings,
                      const std::vector<bool>& destroyableSegments);

    SplineShape& spline() const { return m_spline; }
    const DestroyableGroundSettings& settings() const { return m_settings; }
    float minInitialHeight() const { return m_minInitialHeight; }

    /// Cuts a blast out; false when it lowered nothing.
    bool RemoveVolume(Vector2 position, float radius, float flatteringRatio);
    /// Gives the collider its new outline; false when nothing had changed.
    bool ApplyChanges();
    void ShiftAfterSplit(int firstPoint, int shiftCount);

private:
    struct CurvePoint {
        int curveIndex;
        int pointIndex;
    };

    SplineShape& m_controller;
    SplineShape& m_spline;  // a shape keeps its points itself
    const DestroyableGroundSettings& m_settings;
    std::vector<std::unique_ptr<DestroyableCurve>> m_curves;
    float m_minInitialHeight = 0;
    bool m_hasChanges = false;
    std::vector<CurvePoint> m_edges;  // of the present cut
};
