/*
 * Checks what an arena works out from its template: start places, danger areas, ground heights and
 * its background. MakeArena builds one from JSON and calls Setup, after which the tests read its
 * fields directly. The ground is also tried alone on a hand-made polygon.
 */
#include <gmock/gmock.h>

#include "engine/physics/PolygonCollider.h"
#include "game/arena/ArenaBackground.h"
#include "game/arena/CustomArena.h"
#include "game/configuration/Config.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"
#include "tests/Written.h"

class CustomArenaTest : public WorldTest {
protected:
    static CustomArena& MakeArena(const char* json = R"({ "template": "arenas/pit" })") {
        auto& arena = *Written(json).Get<CustomArena>();
        arena.Setup();
        return arena;
    }
};

TEST_F(CustomArenaTest, CarsStartAsFarApartAsWantedAndPossible) {
    // Start points at 16 and 24 to each side
    struct {
        float size, place;
    } cases[] = {{0, 16}, {42, 16}, {50, 20}, {58, 24}, {100, 24}};
    // The cars stand (size - 10) / 2 from the middle, held between 16 and 24: a size of 50 gives
    // 20, while 0 and 100 end at the two limits.
    for (auto [size, place] : cases) {
        CustomArena& arena = MakeArena();
        EXPECT_EQ(arena.GetMinArenaSize(), 42);
        arena.SetSize(size);
        EXPECT_NEAR(arena._spawnCoordinatePlayer1.x, -place, 0.001f) << size;
        EXPECT_NEAR(arena._spawnCoordinatePlayer2.x, place, 0.001f) << size;
        EXPECT_TRUE(arena.object().isActiveInTree());
        EXPECT_FALSE(arena.MinP1().isActiveInTree());
    }
}

TEST_F(CustomArenaTest, KnowsWhatHurtsButTheDeathWalls) {
    CustomArena& arena = MakeArena(R"({ "template": "arenas/pit", "children": [
        { "name": "Lava", "tag": "DangerZone", "children": [
            { "name": "Look", "SpriteRenderer": { "sprite": "world/arenas/lava", "mode": "Tiled", "size": [10, 2] } },
            { "name": "Deep", "tag": "DangerZone",
              "SpriteRenderer": { "sprite": "world/arenas/lava", "mode": "Tiled", "size": [4, 2] } }
        ] } ] })");
    // Asserted, since the lines below index into the list. A zone inside another counts on its own
    // and comes after its parent. The radii fit 1.2 times half the sprite's width: 10 gives 6 and
    // 4 gives 2.4.
    ASSERT_EQ(arena._dangerAreas.size(), 2u);
    EXPECT_EQ(arena._dangerAreas[0]._object->name(), "Lava");
    EXPECT_NEAR(arena._dangerAreas[0]._radius, 6, 0.001f);
    EXPECT_EQ(arena._dangerAreas[1]._object->name(), "Deep");
    EXPECT_NEAR(arena._dangerAreas[1]._radius, 2.4f, 0.001f);
}

TEST_F(CustomArenaTest, FindsTheTopOfTheGround) {
    // Below an overhang from 2 to 6 there is a ledge.
    auto& collider = Create<PolygonCollider>("Ground");
    collider.points({{0, 0}, {2, 0}, {2, 5}, {6, 7}, {6, 6}, {3, 4}, {3, 0}, {10, 0}, {10, -5}, {0, -5}});
    collider.object().position({100, 0});
    CustomArena::Ground ground(collider, false);
    EXPECT_FALSE(ground.FindCollision(100));
    EXPECT_FALSE(ground.FindCollision(111));
    EXPECT_EQ(ground.FindCollision(101), (Vector2{101, 0}));
    // At 4 from the collider's origin the upper edge rises from (2, 5) to (6, 7) and is at 6. The
    // underside and the floor at 0 lie below it and do not count.
    EXPECT_EQ(ground.FindCollision(104), (Vector2{104, 6}));
    EXPECT_EQ(ground.FindCollision(103), (Vector2{103, 5.5f})) << "above a corner of the ledge";

    collider.points({{0, 1}, {10, 1}, {10, -5}, {0, -5}});
    EXPECT_EQ(ground.FindCollision(104), (Vector2{104, 6})) << "until it hears of the change";
    // Found heights are kept, so whoever changes the outline has to call this, or the old answers
    // remain.
    ground.InvalidateCache();
    EXPECT_EQ(ground.FindCollision(104), (Vector2{104, 1}));
}

TEST_F(CustomArenaTest, ChangesItsBackground) {
    Config& config = Create<Config>("Config");
    while (!config.loaded) Frame::RunDriven();
    CustomArena& arena = MakeArena();
    Ref<ArenaBackground> old = arena.arenaBackground;
    old->object().localPosition({3, 4});
    arena.SetBackground("harbour");
    // The Ref turns false because the old background has been destroyed; its replacement takes
    // over its local position.
    EXPECT_FALSE(old);
    ASSERT_TRUE(arena.arenaBackground);
    EXPECT_EQ(arena.arenaBackground->object().localPosition().flat(), (Vector2{3, 4}));
    EXPECT_EQ(arena.CustomBackgroundName(), "harbour");

    HeardLog log;
    arena.SetBackground("nowhere");
    // An unknown name still costs the old background. The next call then finds none to replace,
    // logs that, and sets its own all the same.
    EXPECT_FALSE(arena.arenaBackground);
    arena.SetBackground("city");
    EXPECT_TRUE(arena.arenaBackground);
    EXPECT_THAT(log.lines, testing::Contains("no background is set; possible double background"));
}
