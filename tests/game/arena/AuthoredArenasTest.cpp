/*
 * Checks the authored arenas against what fights, bots and the camera rely on: walls, starts,
 * enough ground, craters that can be left, and zones that kill. ForEachArena sets up a fresh copy
 * of each template and hands it to a check, so changes to one copy don't reach the next. Heights
 * come from Top, which asks the physics instead of the authored shapes, and so also sees ground
 * that was blown away.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/graphics/SplineShape.h"
#include "engine/physics/Body.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PolygonCollider.h"
#include "game/arena/ArenaBackground.h"
#include "game/arena/CustomArena.h"
#include "game/arena/CustomArenaVariants.h"
#include "game/arena/ground/DestroyableGround.h"
#include "game/arena/ground/DestroyableGroundSettings.h"
#include "game/arena/props/PlatformEdge.h"
#include "game/core/GameComponentsLocator.h"
#include "tests/WorldTest.h"

/// What a fight, its bots and its camera expect of every arena.
class AuthoredArenasTest : public WorldTest {
protected:
    AuthoredArenasTest() { GameComponentsLocator::CreateInstance(); }

    /// Each arena of the game in turn, as a fight sets it up.
    template <class Check>
    void ForEachArena(Check check) {
        // A failed ASSERT inside a check leaves that check alone, and the next arena still gets
        // its turn. The trace names the arena in each failure.
        for (auto& original : Load<CustomArenaVariants>("Custom Arena Variants")->_arenaList) {
            SCOPED_TRACE(original->object().name());
            CustomArena& arena = Copy(*original);
            arena.Setup();
            Frame::RunDriven();
            check(arena);
            Destroy(&arena.object());
            // Gives the destroyed copy a frame to go, as its colliders would otherwise still be in
            // the way of the next arena's rays.
            Frame::RunDriven();
        }
    }

    static std::vector<SplineShape*> Grounds(CustomArena& arena) {
        std::vector<SplineShape*> grounds = arena.object().GetAllBelow<SplineShape>();
        // Shapes without a collider carry nobody, and Bounds needs the collider to be there.
        std::erase_if(grounds, [](SplineShape* shape) { return !shape->Get<PolygonCollider>(); });
        return grounds;
    }
    static Box Bounds(SplineShape& ground) { return ground.Get<PolygonCollider>()->bounds(); }
    /// Where wheels stand at x.
    static float Top(float x) {
        constexpr float belowLoops = 6;
        // The ray starts at 6, under the roof of a loop, so it meets the floor and not the top of
        // the loop.
        return Physics::Ray({x, belowLoops}, {0, -1}, INFINITY, Layers::Mask({"ArenaSurface"})).point.y;
    }

    static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
        auto side = [](Vector2 from, Vector2 to, Vector2 point) { return ::Cross(to - from, point - from); };
        // Two segments cross when each has the ends of the other on opposite sides, which makes
        // both products negative. For (0,0)-(2,2) and (0,2)-(2,0) the sides are 4 and -4, then -4
        // and 4. Mere touching gives 0 and doesn't count.
        return side(a, b, c) * side(a, b, d) < 0 && side(c, d, a) * side(c, d, b) < 0;
    }
    // Compares each edge with those from the second next one on, since neighbours share a corner.
    // The first and the last edge share one too, but there a product is 0, so they don't count as
    // crossing. The closing edge wraps round to point 0.
    static bool CrossesItself(const std::vector<Vector2>& outline) {
        for (size_t i = 0; i < outline.size(); ++i)
            for (size_t k = i + 2; k < outline.size(); ++k)
                if (Cross(outline[i], outline[i + 1], outline[k], outline[(k + 1) % outline.size()]))
                    return true;
        return false;
    }
};

TEST_F(AuthoredArenasTest, RowsAndTemplatesBelongTogether) {
    auto& variants = *Load<CustomArenaVariants>("Custom Arena Variants");
    Json rows = Json::parse(Content::ReadJson("texts/Configs/GameConfig.json")["arenas"].dump());
    std::vector<std::string> prefabs, templates;
    for (auto& row : rows) prefabs.push_back(row["prefab"]);
    for (auto& arena : variants._arenaList) templates.push_back(arena->object().name());
    // Order doesn't matter but number does: a name listed twice on one side needs two on the
    // other.
    EXPECT_THAT(prefabs, testing::UnorderedElementsAreArray(templates))
        << "balance/arenas.json and settings/Custom Arena Variants.json list the same ones";
    EXPECT_TRUE(variants.Named("pit")) << "where machines are balanced";
}

TEST_F(AuthoredArenasTest, HaveWallsStartsAndABackground) {
    ForEachArena([](CustomArena& arena) {
        ASSERT_TRUE(arena._floor);
        EXPECT_EQ(arena._floor->tag(), "Floor");
        EXPECT_EQ(arena._floor->layer(), 15);
        EXPECT_EQ(arena.object().GetAllBelow<ArenaBackground>(true).size(), 1u);

        struct Side {
            Object *wall, *deathWall;
            const char* name;
            float outwards;
            Object *inner, *outer;
        };
        // One set of checks serves both sides, as multiplying by outwards makes larger mean
        // further from the middle on the left as well.
        for (const Side& side :
             {Side{arena._wallLeft, arena._deathwallLeft, "DeathWall_L", -1, &arena.MaxP1(), &arena.MinP1()},
              Side{arena._wallRight, arena._deathwallRight, "DeathWall_R", 1, &arena.MinP2(),
                   &arena.MaxP2()}}) {
            SCOPED_TRACE(side.name);
            ASSERT_TRUE(side.wall && side.deathWall);
            EXPECT_TRUE(side.wall->GetBelow<Drawable>()) << "bots measure it";
            Box wall = side.wall->Get<Collider>()->bounds();
            // The face is the edge towards the field: for a left wall from -32 to -30 it is -30. A
            // death wall whose front is at -31 then gives 1 and passes, one at -29 gives -1 and
            // fails.
            float face = side.outwards < 0 ? wall.max.x : wall.min.x;

            EXPECT_EQ(side.deathWall->name(), side.name);
            EXPECT_EQ(side.deathWall->tag(), "DangerZone");
            EXPECT_EQ(side.deathWall->Get<Body>()->kind(), Body::Kind::Kinematic);
            EXPECT_FALSE(side.deathWall->Get<Collider>()->isTrigger());
            EXPECT_TRUE(side.deathWall->GetBelow<Drawable>(true));
            // Switched on before it is measured, so that the bounds are those of a wall in use.
            side.deathWall->active(true);
            Box death = side.deathWall->Get<Collider>()->bounds();
            float front = side.outwards < 0 ? death.max.x : death.min.x;
            EXPECT_GE((front - face) * side.outwards, 0) << "a car at the wall is not hurt before it moves";

            EXPECT_GT(side.outer->position().x * side.outwards, side.inner->position().x * side.outwards);
            EXPECT_EQ(side.inner->parent(), side.outer->parent()) << "both end with their marker";
            EXPECT_NE(side.inner->parent(), &arena.object());
            for (Object* start : {side.inner, side.outer})
                EXPECT_NEAR(start->position().y, Top(start->position().x) + 1.9f, 0.1f)
                    << "cars stand when the fight begins at " << start->path();
        }
        EXPECT_NEAR(arena.MaxP1().position().x, -arena.MinP2().position().x, 0.001f) << "fair to both";
    });
}

TEST_F(AuthoredArenasTest, FillThePictureWithGround) {
    // The camera shows so much to each side and below the lower car.
    constexpr float aside = 69, below = 16, leastThickness = 20;
    ForEachArena([&](CustomArena& arena) {
        Box all;
        float lowest = INFINITY;
        for (SplineShape* ground : Grounds(arena)) {
            EXPECT_EQ(ground->object().layer(), 15);
            EXPECT_EQ(ground->object().tag(), "Floor");
            Box bounds = Bounds(*ground);
            all.Add(bounds.min);
            all.Add(bounds.max);
        }
        for (float x = -29.5f; x < 30; x += 0.5f) lowest = std::min(lowest, Top(x));
        EXPECT_LE(all.min.x, -aside);
        EXPECT_GE(all.max.x, aside);
        // Both limits are needed: with the lowest surface at 2 the ground must reach -18, while at
        // 5 this asks just for -15 and the next line for -16.
        EXPECT_LE(all.min.y, lowest - leastThickness);
        EXPECT_LE(all.min.y, -below);
    });
}

TEST_F(AuthoredArenasTest, StayWholeWhenAllIsBlownAway) {
    ForEachArena([](CustomArena& arena) {
        EXPECT_TRUE(arena.ArenaHasDestructibleGround());
        // Steps of 0.5 are exact in floating point, so the 119 keys from -29.5 to 29.5 are free of
        // drift.
        std::map<float, float> before;
        for (float x = -29.5f; x < 30; x += 0.5f) before[x] = Top(x);
        for (int round = 0; round < 3; ++round)
            for (auto* ground : arena.object().GetAllBelow<DestroyableGround>())
                for (float x = -34; x <= 34; x += 2) ground->RemoveGround({x, 1}, 8, 0);
        Frame::RunDriven();
        int lowered = 0;
        for (auto [x, top] : before) {
            lowered += Top(x) < top - 0.5f;
            EXPECT_GT(Top(x), top - 6) << x;
            // A car climbs out of whatever is left.
            if (std::abs(x) < 14) EXPECT_LT(std::abs(Top(x + 0.5f) - Top(x)), 0.55f) << x;
        }
        // Without this the test would also pass if the blasts removed nothing. More than 40 of the
        // 119 places must have sunk by over half a unit.
        EXPECT_GT(lowered, 40);
        for (SplineShape* ground : Grounds(arena)) {
            EXPECT_FALSE(CrossesItself(ground->Get<PolygonCollider>()->points()));
            if (ground->Get<DestroyableGround>()) EXPECT_LT(Bounds(*ground).min.y, -20);
        }
    });
}

TEST_F(AuthoredArenasTest, KeepBotsFromWhatKills) {
    int edges = 0, pits = 0;
    ForEachArena([&](CustomArena& arena) {
        std::map<PlatformEdge::Side, float> places;
        for (auto& edge : arena.GetPlatformEdges()) places[edge->GetSide()] = edge->object().position().x;
        // Counted before the check below, because asking the map for a side that is missing would
        // add it with a place of 0. Two edges on the same side count once.
        edges += static_cast<int>(places.size());
        if (!places.empty())
            EXPECT_GE(places[PlatformEdge::Side::Right] - places[PlatformEdge::Side::Left], 35)
                << "between nearer ones a bot is trapped";
        for (Collider* collider : arena.object().GetAllBelow<Collider>()) {
            Object& object = collider->object();
            if (object.tag() == "DeathZone") {
                ++pits;
                EXPECT_TRUE(collider->isTrigger());
                EXPECT_EQ(object.layer(), 15);
                EXPECT_LT(collider->bounds().max.y, -2);
            }
        }
        for (auto& area : arena._dangerAreas) {
            EXPECT_EQ(area._object->layer(), 29);
            EXPECT_TRUE(area._object->Get<Collider>()->isTrigger());
            EXPECT_GT(area._radius, 0);
        }
    });
    // Totals over all arenas, which also show that the checks above met something to check. A new
    // arena with platform edges or a pit changes these numbers.
    EXPECT_EQ(edges, 2);
    EXPECT_EQ(pits, 2);
}
