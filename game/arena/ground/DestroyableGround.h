#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/core/Order.h"

class DestroyableGroundSettings;
class SplineShape;
struct ExplosionExploded;

/// Ground that explosions cut. It stands beside a spline shape and marks the segments that may be cut.
class DestroyableGround : public Component {
public:
    static constexpr int order = Order::ground;

    class DestroyableCurve;
    class DestroyableCurves;

    /// Segments from `start` up to, not including, `end`; when that is not greater, on over the outline's
    /// seam.
    struct SplineRange {
        int start = 0;
        int end = 0;
        static void Describe(auto& range) {
            range("start", &SplineRange::start);
            range("end", &SplineRange::end);
        }
    };

    DestroyableGround();
    ~DestroyableGround() override;

    SplineShape* controller();
    /// After the collider has its new outline.
    Event<>& onChange() { return m_onChange; }

    void OnExplosion(const ExplosionExploded& event);
    void RemoveGround(Vector2 worldPosition, float worldRadius, float flatteringRatio);

    void OnEnable() override;
    void OnFirstRun() override;
    void OnFrame() override;

    static void Describe(auto& ground) {
        ground("m_settings", &DestroyableGround::m_settings);
        ground("m_destroyableRanges", &DestroyableGround::m_destroyableRanges);
    }

private:
    std::vector<bool> DestroyableSegments();

    Ref<DestroyableGroundSettings> m_settings;
    Event<> m_onChange;
    std::vector<SplineRange> m_destroyableRanges;
    Ref<SplineShape> m_shapeController;
    std::unique_ptr<DestroyableCurves> m_curves;
};
