/*
 * Cuts craters into spline outlines and compares the points left behind with worked-out heights.
 * The first tests use DestroyableCurves directly: RemoveVolume changes the shape and ApplyChanges
 * hands it on to the collider. The later ones go through a DestroyableGround, which gathers the
 * cuts and brings them out with the next frame, so they run a frame before probing the surface
 * with a ray. Burnt finds cut points by their sprite index, which Settings fixes at 1.
 */
#include <gmock/gmock.h>

#include <map>
#include <nlohmann/json.hpp>

#include "engine/physics/Physics.h"
#include "engine/physics/PolygonCollider.h"
#include "game/arena/ground/DestroyableCurves.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/shots/ExplosionEvents.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/core/GameComponentsLocator.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"
#include "tests/Written.h"

using testing::Pointwise;

namespace {

using Curves = DestroyableGround::DestroyableCurves;

struct Settings : DestroyableGroundSettings {
    // Reads the fields the way game data is read, through the type's description; those not given
    // keep their defaults. The JSON comes by value because the sprite index is added to it.
    explicit Settings(Json fields) {
        static const Description description = Description::Make<DestroyableGroundSettings>();
        fields["m_burntSpriteIndex"] = 1;
        Reader(Reader::Manner::Strict, "test")
            .ReadFields(static_cast<DestroyableGroundSettings*>(this), description, fields);
    }
};

// Segment i runs from point i to the next one, and the last one back to the first point. The flags
// given to Curves go by these numbers and tell which segments may be cut.
SplineShape& MakeGround(const std::vector<Vector2>& points) {
    auto& shape = Create<SplineShape>("Ground");
    shape.object().Add<PolygonCollider>();
    for (Vector2 point : points) shape.InsertPoint(shape.pointCount(), Vector3(point));
    return shape;
}

/// Where the surface was cut, by x. The last point of a chain is lowered too, but what begins there is whole.
std::map<int, float> Burnt(const SplineShape& shape) {
    std::map<int, float> heights;
    // Keys are rounded to whole units, so two cut points closer than that could fall together; the
    // tests therefore keep their points on whole numbers.
    for (int i = 0; i < shape.pointCount(); ++i)
        if (shape.spriteIndex(i) == 1)
            heights[static_cast<int>(std::lround(shape.position(i).x))] = shape.position(i).y;
    return heights;
}

MATCHER(IsSameHeight, "") {
    auto& [actual, expected] = arg;
    return actual.first == expected.first && std::abs(actual.second - expected.second) < 0.001f;
}

void ExpectBurnt(const SplineShape& shape, const std::map<int, float>& expected) {
    // Pointwise also wants equally many points, so a missing cut fails just as one too many does.
    EXPECT_THAT(Burnt(shape), Pointwise(IsSameHeight(), expected));
}

}  // namespace

/// Ground from -10 to 10 at height 0, once cut in one piece and once in two that meet in the middle.
class CraterTest : public WorldTest, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(, CraterTest, testing::Bool(),
                         [](auto& info) { return info.param ? "OverASeam" : "InOnePiece"; });

TEST_P(CraterTest, IsNeitherTooDeepNorTooSteep) {
    struct Case {
        const char* name;
        int angle;  // steepest slope
        float maxDepth;
        float radius;
        float flattering;
        std::map<int, float> heights;  // by x, mirrored at 0
    };
    // The depth at x is the root of radius² - x², times 1 - flattering, but at most maxDepth:
    // radius 4 at x = 1 gives 3.873, halved 1.9365. Further out the ground may rise only by the
    // tangent of the angle per unit: at 45 degrees -1.7321 is followed by -0.7321, and the next
    // step would be above the ground, so it ends there.
    const Case cases[] = {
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
    bool hasSeam = GetParam();
    for (const Case& crater : cases) {
        SCOPED_TRACE(crater.name);
        std::map<int, float> expected;
        for (auto [x, height] : crater.heights) expected[x] = expected[-x] = height;

        std::vector<Vector2> points = {{-10, 0}, {10, 0}, {10, -20}, {-10, -20}};
        // Splits the surface at 0, right in the middle of the crater, and the second flag below
        // frees the new segment. The heights have to be the same as without the seam.
        if (hasSeam) points.insert(points.begin() + 1, {0, 0});
        SplineShape& shape = MakeGround(points);
        Settings settings(
            {{"m_maxDepth", crater.maxDepth}, {"m_maxElevationAngle", crater.angle}, {"m_pointsPerUnit", 1}});
        Curves curves(shape, settings, {true, hasSeam, false, false, false});
        EXPECT_TRUE(curves.RemoveVolume({0, 0}, crater.radius, crater.flattering));
        ExpectBurnt(shape, expected);
        EXPECT_TRUE(curves.ApplyChanges());

        // The return values tell whether anything was cut and whether anything is waiting to be
        // applied. The same crater again changes nothing, so both are false.
        EXPECT_FALSE(curves.RemoveVolume({0, 0}, crater.radius, crater.flattering)) << "nothing is left";
        EXPECT_FALSE(curves.ApplyChanges());
    }
}

class GroundTest : public WorldTest {
protected:
    GroundTest() { GameComponentsLocator::CreateInstance(); }

    static DestroyableGround& MakeFlatGround() {
        auto& ground = *Copy(*Load<Object>("arenas/flat")).Get<DestroyableGround>();
        // The copy gets a frame to set itself up before anything is cut or measured.
        Frame::RunDriven();
        return ground;
    }
    // Looks down from height 5, so the surface has to lie below that.
    static float Top(float x) { return Physics::Ray({x, 5}, {0, -1}).point.y; }
};

TEST_F(GroundTest, CratersEndAtOneDepthOrFollowTheHill) {
    for (bool isFlat : {true, false}) {
        // Slopes from 0 up to 5 and down again
        SplineShape& shape = MakeGround({{-10, 0}, {0, 5}, {10, 0}, {10, -20}, {-10, -20}});
        // 0.2 points per unit put a point every 5 units, and the radius of 20 lets only the depth
        // limit count. A flat bottom lies at -1 throughout; otherwise each point sinks by 1 from
        // its own height, 2.5 to 1.5 and 5 to 4.
        Settings settings({{"m_maxDepth", 1}, {"m_pointsPerUnit", 0.2}, {"m_useFlatBottom", isFlat}});
        Curves curves(shape, settings, {true, true, false, false, false});
        curves.RemoveVolume({0, 0}, 20, 0);
        ExpectBurnt(shape, isFlat ? std::map<int, float>{{-10, -1}, {-5, -1}, {0, -1}, {5, -1}}
                                  : std::map<int, float>{{-10, -1}, {-5, 1.5f}, {0, 4}, {5, 1.5f}});
    }
}

TEST_F(GroundTest, AnOutlineMayBeginAnywhere) {
    // The top is the last segment, back to the first point, and then the first one.
    SplineShape& shape = MakeGround({{0, 0}, {10, 0}, {10, -20}, {-10, -20}, {-10, 0}});
    Settings settings({{"m_maxDepth", 3}, {"m_maxElevationAngle", 45}, {"m_pointsPerUnit", 1}});
    // Segments 4 and 0 are neighbours across the start of the outline and must be cut as one
    // chain, with the crater right over the join.
    Curves curves(shape, settings, {true, false, false, false, true});
    curves.RemoveVolume({0, 0}, 2, 0);
    ExpectBurnt(shape, {{-2, -0.7321f}, {-1, -1.7321f}, {0, -2}, {1, -1.7321f}, {2, -0.7321f}});
    curves.ApplyChanges();
    EXPECT_NEAR(Top(0), -2, 0.01f);
    EXPECT_NEAR(Top(6), 0, 0.01f);
}

TEST_F(GroundTest, SmoothingEndsWhereTheGroundIsSolid) {
    SplineShape& shape = MakeGround({{-10, 0}, {0, 0}, {10, 0}, {10, -20}, {-10, -20}});
    Settings settings({{"m_maxDepth", 3}, {"m_maxElevationAngle", 30}, {"m_pointsPerUnit", 1}});
    Curves curves(shape, settings, {true, false, false, false, false});
    curves.RemoveVolume({-1, 0}, 2, 0);
    auto burnt = Burnt(shape);
    // The blast reaches from -3 to 1, but only the segment that ends at 0 may be cut.
    EXPECT_EQ(burnt.rbegin()->first, -1)
        << "the next segment, which may be the side of a seam, keeps its look";
    // Beyond the circle's edge at -3 the slope of 30 degrees still has to run out, so -4 is
    // lowered too.
    EXPECT_LT(burnt[-4], 0);
    int end = 0;
    while (shape.position(end).x < 0) ++end;
    EXPECT_LT(shape.position(end).y, 0) << "but both share this point";
}

TEST_F(GroundTest, AShortSegmentKeepsItsTwoEnds) {
    SplineShape& shape = MakeGround({{0, 0}, {0.8f, 0}, {10, 0}, {10, -20}, {0, -20}});
    Settings settings({{"m_maxDepth", 3}, {"m_pointsPerUnit", 1}});
    Curves curves(shape, settings, {true, false, false, false, false});
    EXPECT_TRUE(curves.RemoveVolume({0, 0}, 1, 0));
    // 0.8 units are too short for a point in between at one per unit, so only the two ends sink:
    // to -1 below the centre, and at 0.8 to the root of 1 - 0.64, which is 0.6.
    EXPECT_EQ(shape.pointCount(), 5);
    ExpectBurnt(shape, {{0, -1}});
    EXPECT_NEAR(shape.position(1).y, -0.6f, 0.001f);
}

TEST_F(GroundTest, BlastsThatAskForACraterCutItOnceAFrame) {
    struct Witness : Living {
        void OnEffect(const SpawnVFX& request) {
            if (request.vfxType == GameplayVFXManager::vfxType::GroundDestruction) ++effects;
        }
        void OnChange() { ++changes; }
        int effects = 0, changes = 0;
    } witness;
    EventManager::AddListener(&witness, &Witness::OnEffect);
    DestroyableGround& ground = MakeFlatGround();
    ground.onChange().Add(&witness, &Witness::OnChange);

    auto& blast = Create<GrenadeExplosion>("Blast");
    blast.object().active(false);
    // Raises only the event, as the blast itself is inactive. The crater's radius is the range of
    // 2 times the ratio; mind that the description takes flattering first and the ratio second.
    auto explode = [&](float x, float radiusRatio, float flattering) {
        blast.object().position({x, 0});
        blast.description().range = 2;
        blast.description().destroyableGround = {flattering, radiusRatio};
        EventManager::Raise(ExplosionExploded(&blast));
    };
    // Three blasts that must cut nothing: one with no radius, one flattened to no depth, and one
    // beyond the end of the ground.
    explode(0, 0, 0);
    explode(0, 1, 1);
    explode(30, 1, 0);
    Frame::RunDriven();
    EXPECT_EQ(witness.effects, 0);
    EXPECT_EQ(witness.changes, 0);

    explode(-5, 1, 0);
    explode(5, 0.5f, 0);
    EXPECT_NEAR(Top(5), 0, 0.01f) << "cars stand on the old ground until the next frame";
    Frame::RunDriven();
    EXPECT_NEAR(Top(-5), -2, 0.01f);
    EXPECT_NEAR(Top(5), -1, 0.01f);
    EXPECT_EQ(witness.effects, 2);
    // Both cuts of a frame are brought out together: two effects, but a single change.
    EXPECT_EQ(witness.changes, 1);

    ground.enabled(false);
    explode(0, 1, 0);
    EXPECT_EQ(witness.effects, 2);
    EventManager::RemoveListener(&witness, &Witness::OnEffect);
}

TEST_F(GroundTest, CutsInItsOwnMeasureWhereverItStands) {
    DestroyableGround& ground = MakeFlatGround();
    ground.object().position({30, 2});
    ground.object().localScale({-2, 2});
    // In the ground's own measure this is x = (34 - 30) / -2 = -2 with a radius of 1. The cut goes
    // from height 2 down to 0 in the world, while the mirrored place at 26 stays whole.
    ground.RemoveGround({34, 2}, 2, 0);
    Frame::RunDriven();
    EXPECT_NEAR(Top(34), 0, 0.01f);
    EXPECT_NEAR(Top(26), 2, 0.01f);
}

TEST_F(GroundTest, RangesOutsideTheOutlineAreToldAndLeftOut) {
    HeardLog log;
    auto& ground = *Written(R"({ "template": "arenas/flat",
        "DestroyableGround": { "m_destroyableRanges": [{ "start": 0, "end": 9 }] } })")
                        .Get<DestroyableGround>();
    Frame::RunDriven();
    EXPECT_THAT(log.lines, testing::ElementsAre(testing::HasSubstr("segments 0 to 9 lie outside")));
    ground.RemoveGround({0, 0}, 2, 0);
    Frame::RunDriven();
    // The range is dropped entirely rather than cut short to the segments that exist, so this
    // ground can't be dug at all.
    EXPECT_NEAR(Top(0), 0, 0.01f);
}
