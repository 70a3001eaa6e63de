/*
 * Asks the world for what a ray or circle meets and how two colliders lie to each other, and
 * compares the answers with geometry worked out by hand. No test runs a step: the queries have to
 * take in new, changed and destroyed colliders by themselves. Most checks go through tables whose
 * row number is added to a failure's message.
 */
#include <gmock/gmock.h>

#include "tests/engine/physics/Yard.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class QueriesTest : public Yard {};

TEST_F(QueriesTest, RaysMeetTheNearestAndStartInsideWhatTheyStartIn) {
    // The ground lies at 0 on the left, climbs to 2 between x = 0 and x = 5 and stays there. Its
    // inside is solid, so points below the surface count as within it.
    Collider& ground = MakeGround({{-20, 0}, {0, 0}, {5, 2}, {20, 2}});
    Collider& ball = Make<CircleCollider>("Ball", {0, 5});
    Collider& shield = Make<BoxCollider>("Shield", {-10, 5});
    shield.isTrigger(true);
    ball.object().layer(3);
    struct {
        // The direction may have any length but zero, which hits nothing. Row 1 uses {0, -9} and
        // still gets a distance of 8 in world units.
        Vector2 start, direction;
        float length;
        // One bit for each layer. A mask of 1 leaves out the ball on layer 3, so that ray goes
        // through it to the ground.
        uint32_t layers;
        Collider* hit;
        // Points back against the ray when it starts inside a collider; the distance is then 0.
        Vector2 normal;
        // The long ray at height 1 meets the slope at x = 2.5, hence 5002.5 from its start at
        // -5000.
        float distance;
    } rays[] = {
        {{0, 8}, {0, -1}, INFINITY, Layers::all, &ball, {0, 1}, 2.5f},
        {{0, 8}, {0, -9}, INFINITY, 1, &ground, {0, 1}, 8},
        {{0, 8}, {0, -1}, 2.4f, Layers::all, nullptr, {}, 0},
        {{0, 5}, {0, 2}, 1, Layers::all, &ball, {0, -1}, 0},
        {{-10.2f, 5}, {1, 0}, 1, Layers::all, &shield, {-1, 0}, 0},
        // A sunken wheel must still find its ground.
        {{-7, -0.5f}, {0, -1}, 2, Layers::all, &ground, {0, 1}, 0},
        {{-7, -15}, {1, 0}, 2, Layers::all, &ground, {-1, 0}, 0},
        {{-5000, 1}, {1, 0}, INFINITY, Layers::all, &ground, Vector2{-2, 5}.Normalized(), 5002.5f},
        {{0, 8}, {0, 0}, INFINITY, Layers::all, nullptr, {}, 0},
    };
    for (auto& ray : rays) {
        RayHit hit = Physics::Ray(ray.start, ray.direction, ray.length, ray.layers);
        SCOPED_TRACE(&ray - rays);
        ASSERT_EQ(hit.collider, ray.hit);
        EXPECT_NEAR(Distance(hit.normal, ray.normal), 0, 1e-3f);
        EXPECT_NEAR(hit.distance, ray.distance, 0.01f);
        // A miss has no point to compare.
        if (hit)
            EXPECT_NEAR(Distance(hit.point, ray.start + ray.direction.Normalized() * ray.distance), 0, 0.01f);
    }
}

TEST_F(QueriesTest, QueriesSeeWhatCodeHasJustChanged) {
    auto& ball = Make<CircleCollider>("Ball", {0, 0});
    ball.object().Add<Body>();
    auto hits = [](float x) { return bool(Physics::Line({x, 5}, {x, -5})); };
    EXPECT_TRUE(hits(0));
    ball.object().position(Vector2{10, 0});
    EXPECT_FALSE(hits(0));
    EXPECT_TRUE(hits(10));
    EXPECT_FALSE(hits(11));
    ball.object().localScale({1, -3});
    // The larger scale counts, without its sign: a radius of 0.5 becomes 1.5 and reaches from 10
    // to 11.5.
    EXPECT_TRUE(hits(11));
    ball.radius(0.1f);
    // The scale still applies, so the new radius is 0.3 and ends at 10.3.
    EXPECT_FALSE(hits(11));
    Destroy(&ball.object());
    // The ball is gone for queries at once, with no frame in between.
    EXPECT_FALSE(hits(10));
}

TEST_F(QueriesTest, ACircleFindsWhatReachesIntoIt) {
    std::vector<Collider*> found;
    Collider& ground = MakeGround({{-20, 0}, {20, 0}});
    Collider& far = Make<CircleCollider>("Far", {3, 3});
    Collider& near = Make<BoxCollider>("Near", {1, 3});
    Physics::InCircle({0, 3}, 1, Layers::all, found);
    // The box begins at x = 0.5, inside the circle, while the far ball begins at 2.5. Overlap is
    // enough; the centre need not be inside.
    EXPECT_THAT(found, ElementsAre(&near));
    Physics::InCircle({0, 3}, 3, Layers::all, found);
    // The results replace the earlier ones and come in the order in which the colliders were made.
    EXPECT_THAT(found, ElementsAre(&ground, &far, &near));
    Physics::InCircle({0, -15}, 0.5f, Layers::all, found);
    EXPECT_THAT(found, ElementsAre(&ground));
    // A mask of 2 is layer 1 alone, where nothing stands, and the list must come back empty.
    Physics::InCircle({0, 3}, 3, 2, found);
    EXPECT_THAT(found, IsEmpty());
}

TEST_F(QueriesTest, TwoCollidersKnowTheWayBetweenThem) {
    auto& wall = Make<BoxCollider>("Wall", {0, 0});
    wall.size({2, 2});
    Collider& ground = MakeGround({{-20, -5}, {20, -5}});
    struct {
        Vector2 ball;
        Collider* other;
        // Measured between the surfaces and negative when they overlap: a ball of radius 0.5 at x
        // = 1.3 against the wall's side at 1 gives 1.3 - 0.5 - 1 = -0.2.
        float distance;
        // The normal points from the other collider to the ball, and the point lies on the other's
        // surface.
        Vector2 normal, point;
    } cases[] = {{{3, 0}, &wall, 1.5f, {1, 0}, {1, 0}},
                 {{1.3f, 0}, &wall, -0.2f, {1, 0}, {1, 0}},
                 {{0.8f, 0}, &wall, -0.7f, {1, 0}, {1, 0}},
                 {{3, -4}, &ground, 0.5f, {0, 1}, {3, -5}},
                 {{3, -7}, &ground, -1.5f, {0, 1}, {3, -5}}};
    for (auto& one : cases) {
        auto& ball = Make<CircleCollider>("Ball", one.ball);
        Contact contact = Physics::Between(ball, *one.other);
        SCOPED_TRACE(&one - cases);
        EXPECT_NEAR(contact.distance, one.distance, 0.01f);
        EXPECT_NEAR(Distance(contact.normal, one.normal), 0, 0.01f);
        EXPECT_NEAR(Distance(contact.point(), one.point), 0, 0.02f);
        // Swapping the two colliders turns the normal round.
        EXPECT_EQ(Physics::Between(*one.other, ball).normal, -contact.normal);
        Destroy(&ball.object());
    }
}

}  // namespace
