/*
 * Compares the drawn picture of the ground with its collider. A test first lets physics run or
 * reshapes the spline, then draws once and probes single pixels at world places. Nothing may move
 * between the last change and the drawing, or the two would describe different states.
 */
#include "engine/graphics/SplineShape.h"

#include "engine/base/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "tests/PictureTest.h"

namespace {

class SplineShapeTest : public PictureTest {
protected:
    SplineShapeTest() { OpenScene("Hill"); }

    static SplineShape& Ground() { return *FindObject("Ground")->Get<SplineShape>(); }

    // White counts as empty, so all three channels must be 255. Screen and picture count their
    // rows from opposite ends, hence the flip.
    static bool IsSky(const Bitmap& picture, Vector2 place) {
        Vector2 pixel = Camera::main()->WorldToScreen(place);
        const uint8_t* color =
            picture.At(static_cast<int>(pixel.x), picture.height - 1 - static_cast<int>(pixel.y));
        return color[0] == 255 && color[1] == 255 && color[2] == 255;
    }

    /// What stops a falling stone must be the drawn rim, everywhere.
    static void ExpectRimOnCollider(const Bitmap& picture) {
        // Probing this far to both sides of the hit lets rim and collider differ by less than 0.05
        // units.
        constexpr float near = 0.05f;
        for (float x = -10; x <= 10; x += 0.1f) {
            RayHit hit = Physics::Ray({x, 6}, {0, -1}, 20);
            ASSERT_TRUE(hit) << x;
            EXPECT_TRUE(IsSky(picture, hit.point + hit.normal * near)) << "the rim stands out at " << x;
            EXPECT_FALSE(IsSky(picture, hit.point - hit.normal * near)) << "stones hang in the air at " << x;
            for (float depth = 0.2f; depth < 3; depth += 0.2f)
                EXPECT_FALSE(IsSky(picture, hit.point - Vector2{0, depth})) << "a hole at " << x;
        }
    }
};

}  // namespace

TEST_F(SplineShapeTest, AWheelStandsOnTheDrawnRim) {
    auto& wheel = Create<CircleCollider>("Wheel");
    wheel.radius(0.8f);
    wheel.object().position(Vector2{-3, 2});
    auto& body = wheel.object().Add<Body>();
    for (int i = 0; i < 200; ++i) Physics::Step(0.02f);

    Bitmap picture = Draw();
    // Each ray stops at the shortest way found so far. If nothing drawn is met, the 5 stays and
    // fails the test.
    float nearest = 5;
    for (float angle = 180; angle < 360; angle += 5)
        for (float way = 0; way < nearest; way += 0.01f)
            if (!IsSky(picture, body.position() + Vector2::FromAngle(angle) * way)) nearest = way;
    EXPECT_NEAR(nearest, wheel.radius(), 0.05f);
}

TEST_F(SplineShapeTest, RimFillingAndColliderAgreeAfterAHundredCuts) {
    SplineShape& ground = Ground();
    for (int cut = 0; cut < 100; ++cut) {
        float center = Random::Game().Range(-9.0f, 9.0f);
        for (int i = 0; i < ground.pointCount(); ++i) {
            Vector3 point = ground.position(i);
            // Positive only within one unit of the center, which also keeps the root real. A point
            // 0.6 away has a reach of 0.64 and sinks by 0.3 * 0.8 = 0.24.
            float reach = 1 - (point.x - center) * (point.x - center);
            if (reach <= 0 || point.y < -3) continue;
            ground.position(i, {point.x, std::max(point.y - 0.3f * std::sqrt(reach), -2.5f), 0});
            ground.leftTangent(i, {});
            ground.rightTangent(i, {});
            ground.spriteIndex(i, 1);
        }
    }
    // The rays hit the collider, so it must follow the moved points first.
    ground.RebuildCollider();
    Bitmap picture = Draw();
    ExpectRimOnCollider(picture);
}
