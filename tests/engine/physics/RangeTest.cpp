/*
 * Fires random fast shots at five kinds of target and checks that a shot is told of its touch once
 * when it hits and not at all when it misses. Each lane holds one shot and one target and works
 * out beforehand how near they come. A round flies a hundred lanes at once, counts the touches
 * through the witness's static callback and compares them with that forecast. Callback, lines and
 * objects are cleared before the next round.
 */
#include "engine/base/Random.h"
#include "tests/engine/physics/Witness.h"
#include "tests/engine/physics/Yard.h"

namespace {

/// Shots of 50 to 100 units a second against whatever may stand in their way.
class Range : public Yard {
protected:
    // The last entry is the number of kinds; it sizes the hit counts and deals the kinds out in
    // turn.
    enum Target { Wall, Ground, Wheel, Shield, OtherShot, targets };

    // Long enough to get past the target: even 50 units a second cover 12 units, and a shot starts
    // at most 7 away.
    static constexpr float flight = 0.24f;

    struct Lane {
        Object* shot;
        Object* target;
        Target kind;
        // Negative when they overlap. Walls just get -1, since a shot cannot miss them.
        float gap;  // between the two where they come nearest
    };

    Range() { Physics::gravity({}); }

    static Object& MakeDisc(std::string_view name, Vector2 position, float radius, Vector2 velocity,
                            bool isTrigger) {
        auto& disc = Make<CircleCollider>(name, position);
        disc.radius(radius);
        disc.isTrigger(isTrigger);
        disc.object().Add<Body>().velocity(velocity);
        disc.object().Add<Witness>();
        return disc.object();
    }

    Lane MakeLane(Vector2 center, Target kind) {
        float size = m_random.Range(0.05f, 0.3f);
        Vector2 start = Vector2::FromAngle(m_random.Range(-45.0f, 45.0f)) * -m_random.Range(5.0f, 7.0f);
        // Aiming up to 3 units off the centre makes some shots miss the round targets.
        Vector2 aim = m_random.InDisc() * (kind == Wall || kind == Ground ? 0.5f : 3.0f);
        Vector2 velocity = (aim - start).Normalized() * m_random.Range(50.0f, 99.0f);
        Object& shot = MakeDisc("Shot", center + start, size, velocity, true);
        if (kind == Wall || kind == Ground) {
            auto& wall = Make<PolygonCollider>("Wall", center);
            // The wall is 0.25 thick, but the slowest shot covers a whole unit in 0.02 s and could
            // jump over it.
            wall.points({{-0.125f, -20}, {0.125f, -20}, {0.125f, 20}, {-0.125f, 20}});
            if (kind == Wall) wall.object().Add<Body>().kind(Body::Kind::Kinematic);
            return {&shot, &wall.object(), kind, -1};
        }
        float radius = kind == Wheel ? 1 : kind == Shield ? 2 : 0.2f;
        Vector2 own = m_random.InDisc() * (kind == OtherShot ? 99.0f : 20.0f);
        Object& target = MakeDisc("Target", center, radius, own, kind != Wheel);
        Vector2 way = velocity - own;
        // The time at which the two come nearest, seen from the target. A start of {-6, 0} and a
        // relative velocity of {60, 0} give 360 / 3600 = 0.1 s. The clamp keeps it within the
        // flight.
        float nearest = std::clamp(-Dot(start, way) / way.SquaredLength(), 0.0f, flight);
        return {&shot, &target, kind, (start + way * nearest).Length() - radius - size};
    }

    Random m_random;
};

TEST_F(Range, EachTouchOfAFastShotIsToldOnce) {
    int hits[targets] = {};
    for (int round = 0; round < 100; ++round) {
        std::vector<Lane> lanes;
        for (int i = 0; i < 100; ++i)
            lanes.push_back(MakeLane({60.0f * static_cast<float>(i % 10), 60.0f * static_cast<float>(i / 10)},
                                     static_cast<Target>(i % targets)));
        std::map<Object*, int> touches;
        Witness::react = [&](Witness& witness, const std::string& line, const Contact&) {
            if (line.starts_with("Shot enter")) ++touches[&witness.object()];
        };
        Run(flight);
        for (Lane& lane : lanes) {
            // Near misses and grazes within 0.002 are left out, because rounding could decide
            // them.
            if (std::abs(lane.gap) > 0.002f) {
                // The count is compared with 1 or 0, so a touch told twice fails as well.
                EXPECT_EQ(touches[lane.shot], lane.gap < 0) << "target " << lane.kind << ", gap " << lane.gap;
                hits[lane.kind] += lane.gap < 0;
            }
            Destroy(lane.shot);
            Destroy(lane.target);
        }
        // The callback refers to this round's map, so it has to go before the frame that removes
        // the destroyed objects.
        Witness::react = nullptr;
        Witness::lines.clear();
        Frame::RunDriven();
    }
    // Each kind flies 2000 times; this makes sure that enough of those flights were hits.
    for (int hit : hits) EXPECT_GT(hit, 100);
}

}  // namespace
