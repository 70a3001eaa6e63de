/*
 * Times blasts in destroyable ground, including the new collider and meshes after each. A run
 * builds fresh ground, cuts it 60 times and destroys it, so runs don't inherit each other's holes
 * and the setup is spread over the blasts. A run of 0.12 s gives 0.12 * 1000 / 60 = 2 ms.
 */
#include "benchmarks/Budget.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/time/Frame.h"
#include "game/arena/ground/DestroyableCurves.h"

namespace {

struct Settings : DestroyableGroundSettings {
    Settings() {
        static const Description description = Description::Make<DestroyableGroundSettings>();
        auto set = [&](const char* name, float value) {
            // The fields are set by name through the base class's description, so the address must
            // be that of the base part.
            description.FieldNamed(name)->Set(static_cast<DestroyableGroundSettings*>(this), &value);
        };
        set("m_maxDepth", 2);
        set("m_maxElevationAngle", 35);
        set("m_pointsPerUnit", 4);
    }
};

/// Ground of 400 points, all of them cut before the last blast falls.
double BlastTime() {
    constexpr int blasts = 60;
    static const Settings settings;
    return Seconds([] {
               auto& shape = Create<SplineShape>("Ground");
               shape.object().Add<PolygonCollider>();
               // Each point is appended: three along the surface, then the two bottom corners from
               // right to left.
               for (Vector2 point : {Vector2{-50, 0}, {0, 0}, {50, 0}, {50, -20}, {-50, -20}})
                   shape.InsertPoint(shape.pointCount(), Vector3(point));
               DestroyableGround::DestroyableCurves curves(shape, settings,
                                                           {true, true, false, false, false});
               // The same seed in each run gives the same blasts, so the best run is chosen among
               // equal work.
               Random random(1);
               for (int i = 0; i < blasts; ++i) {
                   curves.RemoveVolume({random.Range(-50.0f, 50.0f), random.Range(-1.0f, 1.0f)}, 3, 0);
                   curves.ApplyChanges();
                   // Brings the physics up to date after the cut while hardly any time passes.
                   Physics::Step(0.0001f);
                   shape.bounds();  // as drawing does, it makes new meshes
               }
               Destroy(&shape.object());
               Frame::RunDriven();
           }) *
           1000 / blasts;
}

const Budget blasts("a blast in ground of 400 points, with its new collider and picture", Budget::AtMost, 2,
                    "ms", BlastTime);

}  // namespace
