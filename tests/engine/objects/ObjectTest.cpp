/*
 * Checks the tree of objects: how places, angles and scales pass from parent to child, in which
 * order searches look, and when objects and scenes vanish. World values are derived from the local
 * ones through the parents, and setting a world value works back to the local one. The searches
 * depend on the order of the scenes and on what is active.
 */
#include "engine/objects/Object.h"

#include "engine/objects/Known.h"
#include "tests/WorldTest.h"

namespace {

// Not a component itself. Searching for it must find the components of different types that also
// derive from it.
class Sign {
public:
    virtual ~Sign() = default;
};
class RoadSign : public Component, public Sign {};
class ShopSign : public Component, public Sign {};
const Known<RoadSign> roadSign("RoadSign");
const Known<ShopSign> shopSign("ShopSign");

class ObjectTest : public WorldTest {
protected:
    static void ExpectNear(Vector2 a, Vector2 b) {
        EXPECT_NEAR(a.x, b.x, 1e-4f);
        EXPECT_NEAR(a.y, b.y, 1e-4f);
    }
};

TEST_F(ObjectTest, PlacesFollowTheirParentsAlsoMirroredOnes) {
    Object& car = CreateObject("car");
    Object& gun = CreateObject("gun", &car);
    Object& tip = CreateObject("tip", &gun);
    car.localPosition(Vector2{10, 0});
    car.localAngle(90);
    car.localScale({-2, 2});
    // The scale of (-2, 2) turns (3, 1) into (-6, 2), the 90 degrees turn that into (-2, -6), and
    // the car's place moves it to (8, -6).
    gun.localPosition(Vector2{3, 1});
    gun.localAngle(30);
    tip.localPosition(Vector2{1, 0});

    // Mirrored, the car's own x axis points down, and the gun turns the other way round.
    ExpectNear(gun.position().flat(), {8, -6});
    // Under a mirrored parent the local angle is subtracted: 90 - 30 = 60.
    EXPECT_NEAR(gun.angle(), 60, 1e-3);
    EXPECT_EQ(gun.scale(), (Vector2{-2, 2}));
    ExpectNear(tip.position().flat(), Vector2{8, -6} + Vector2{-2 * 0.5f, -2 * 0.8660254f});

    // The same rule backwards: 90 - 90 = 0, so the local angle becomes 90 and not -90.
    gun.angle(0);
    EXPECT_NEAR(gun.localAngle(), 90, 1e-3);
    gun.position(Vector2{10, 0});
    ExpectNear(gun.localPosition().flat(), {0, 0});
}

TEST_F(ObjectTest, ANewParentKeepsThePlaceOrTheValues) {
    Object& car = CreateObject("car");
    car.localPosition(Vector2{5, 5});
    car.localAngle(40);
    car.localScale({-1, 1});
    Object& box = CreateObject("box");
    box.localPosition(Vector3(1, 2, 3));
    box.localAngle(10);
    // Keeps the place in the world by default, so the local values must make up for the car's turn
    // and mirroring.
    box.SetParent(&car);
    ExpectNear(box.position().flat(), {1, 2});
    EXPECT_EQ(box.position().z, 3);
    EXPECT_NEAR(box.angle(), 10, 1e-3);
    EXPECT_EQ(box.scale(), (Vector2{1, 1}));
    box.SetParent(nullptr);
    box.localPosition(Vector2{1, 2});
    // Keeps the local numbers instead, so the box moves in the world.
    box.SetParent(&car, Keep::Values);
    EXPECT_EQ(box.localPosition().flat(), (Vector2{1, 2}));
    // The box already hangs below the car, so this would close a circle.
    EXPECT_THROW(car.SetParent(&box), std::invalid_argument);
}

TEST_F(ObjectTest, AreFoundInTheNewestSceneFirstAndPersistentOnesLast) {
    auto& persistent = Create<RoadSign>("sign");
    Scenes::MakePersistent(persistent.object());
    Object& street = CreateObject("street");
    auto& second = Create<RoadSign>("sign", &street);
    auto& third = Create<ShopSign>("sign");
    // New objects go into the active scene, so the next sign belongs to "Newer".
    Scenes::active(&Scenes::Make("Newer"));
    auto& first = Create<ShopSign>("sign");
    // Within a scene the order is that of the tree, so the sign below the street comes before the
    // later root.
    EXPECT_EQ(FindAll<Sign>(), (std::vector<Sign*>{&first, &second, &third, &persistent}));
    EXPECT_EQ(Find<RoadSign>(), &second);
    EXPECT_EQ(FindObject("sign"), &first.object());
    EXPECT_EQ(FindObject("street/sign"), &second.object());
    // Switching off the parent hides the child from searches as well, although the child itself
    // was not touched.
    street.active(false);
    EXPECT_EQ(Find<RoadSign>(), &persistent);
    EXPECT_EQ(FindObject("street"), nullptr);
    Destroy(&first.object());
    // The destroyed sign is skipped at once, before a frame has run.
    EXPECT_EQ(Find<Sign>(), &third);
}

TEST_F(ObjectTest, TheSceneActiveBeforeTakesOverWhenOneCloses) {
    Scenes::active(&Scenes::Make("Fight"));
    Object& later = CreateObject("later");
    EXPECT_EQ(later.scene()->name(), "Fight");
    DestroyAfter(&later, 0.1f);
    Frame::RunDriven(4);
    EXPECT_EQ(FindObject("later"), &later);
    Frame::RunDriven(4);
    EXPECT_EQ(FindObject("later"), nullptr);
    Scenes::Unload("Fight");
    Frame::RunDriven(1);
    // Unloading took effect in the driven frame. The earlier scene is active again, and its time
    // in the scene starts from 0.
    EXPECT_EQ(Scenes::active()->name(), "Test");
    EXPECT_EQ(Clock::timeInScene(), 0);
}

}  // namespace
