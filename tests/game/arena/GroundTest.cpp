#include <gmock/gmock.h>

#include <map>

#include "engine/physics/PolygonCollider.h"
#include "game/arena/ground/DestroyableCurves.h"
#include "tests/WorldTest.h"

using testing::FloatNear;
using testing::Pair;
using testing::Pointwise;

namespace {

struct Crater {
    const char* name;
    float angle;  // steepest slope
    float maxDepth;
    float radius;
    float flattering;
    std::map<int, float> heights;  // by x, mirrored at 0
};

struct Settings : DestroyableGroundSettings {
    explicit Settings(const Crater& crater) {
        static const Description description = Description::Make<DestroyableGroundSettings>();
        auto set = [&](const char* name, auto value) { description.FieldNamed(name)->Set(this, &value); };
        set("m_maxDepth", crater.maxDepth);
        set("m_maxElevationAngle", crater.angle);
        set("m_pointsPerUnit", 1.0f);
        set("m_burntSpriteIndex", 1);
    }
};

/// Flat from -10 to 10, in one piece or in two that meet at 0.
SplineShape& MakeGround(bool isSplit) {
    auto& shape = Create<SplineShape>("Ground");
    shape.object().Add<PolygonCollider>();
    std::vector<Vector2> points = {{-10, 0}, {10, 0}, {10, -20}, {-10, -20}};
    if (isSplit) points.insert(points.begin() + 1, {0, 0});
    for (Vector2 point : points) shape.InsertPoint(shape.pointCount(), Vector3(point));
    return shape;
}

std::map<int, float> Lowered(const SplineShape& shape) {
    std::map<int, float> heights;
    for (int i = 0; i < shape.pointCount(); ++i) {
        Vector3 place = shape.position(i);
        if (place.y < 0 && place.y > -20) heights[static_cast<int>(std::lround(place.x))] = place.y;
    }
    return heights;
}

class GroundTest : public WorldTest {};

MATCHER(IsSameHeight, "") {
    auto& [actual, expected] = arg;
    return actual.first == expected.first && std::abs(actual.second - expected.second) < 0.001f;
}

}  // namespace

TEST_F(GroundTest, BlastsLeaveCratersThatAreNeitherTooDeepNorTooSteep) {
    const Crater craters[] = {
        {"round", 90, 3, 2, 0, {{0, -2}, {1, -1.7321f}}},
        {"with slopes", 45, 3, 2, 0, {{0, -2}, {1, -1.7321f}, {2, -0.7321f}}},
        {"shallow", 90, 1.5f, 2, 0, {{0, -1.5f}, {1, -1.5f}}},
        {"flattened", 45, 3, 4, 0.5f, {{0, -2}, {1, -1.9365f}, {2, -1.7321f}, {3, -1.3229f}, {4, -0.3229f}}},
        {"wide",
         30,
         3,
         4,
         0,
         {{0, -3},
          {1, -3},
          {2, -3},
          {3, -2.6458f},
          {4, -2.0684f},
          {5, -1.4911f},
          {6, -0.9137f},
          {7, -0.3364f}}},
    };
    for (const Crater& crater : craters)
        for (bool isSplit : {false, true}) {
            SCOPED_TRACE(std::string(crater.name) + (isSplit ? " over a seam" : ""));
            std::map<int, float> expected;
            for (auto [x, height] : crater.heights) expected[x] = expected[-x] = height;

            SplineShape& shape = MakeGround(isSplit);
            Settings settings(crater);
            DestroyableCurves curves(shape, settings, {true, isSplit, false, false, false});
            EXPECT_TRUE(curves.RemoveVolume({0, 0}, crater.radius, crater.flattering));
            EXPECT_THAT(Lowered(shape), Pointwise(IsSameHeight(), expected));
            EXPECT_TRUE(curves.ApplyChanges());

            EXPECT_FALSE(curves.RemoveVolume({0, 0}, crater.radius, crater.flattering))
                << "nothing is left to cut";
            EXPECT_FALSE(curves.ApplyChanges());
        }
}

TEST_F(GroundTest, CarsFallIntoWhatIsCutAndItsRimIsBurnt) {
    SplineShape& shape = MakeGround(false);
    Settings settings({"", 90, 3, 2, 0, {}});
    DestroyableCurves curves(shape, settings, {true, false, false, false});
    auto& collider = *shape.Get<PolygonCollider>();
    auto top = [&] {
        float highest = -INFINITY;
        for (Vector2 point : collider.points())
            if (std::abs(point.x) < 0.5f) highest = std::max(highest, point.y);
        return highest;
    };
    curves.RemoveVolume({0, 0}, 2, 0);
    EXPECT_EQ(top(), -INFINITY) << "the collider waits for the end of the frame";
    curves.ApplyChanges();
    EXPECT_NEAR(top(), -2, 0.001f);

    for (int i = 0; i < shape.pointCount(); ++i) {
        Vector3 place = shape.position(i);
        EXPECT_EQ(shape.spriteIndex(i), place.y < 0 && place.y > -20 ? 1 : 0) << place.x;
    }
}
