/*
 * Checks the ways in which game code finds shared things: the locator that remembers components,
 * the records made on demand, and the singletons that outlive scenes. Closing a scene is the event
 * that matters to most of them, so the tests make and unload scenes and then drive a few frames.
 */
#include "engine/objects/Known.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/IdentifiedDataContainer.h"
#include "game/core/PersistentSingleton.h"
#include "game/core/Service.h"
#include "game/core/TimeController.h"
#include "game/player/CarData.h"
#include "tests/WorldTest.h"

class LocatorTest : public WorldTest {};

TEST_F(LocatorTest, RemembersAComponentUntilASceneClosesWithoutIt) {
    GameComponentsLocator::CreateInstance();
    // Finding nothing is not remembered, so the clock created next is found.
    EXPECT_FALSE(GameComponentsLocator::Get<TimeController>());
    auto& first = Create<TimeController>("Clock");
    EXPECT_EQ(GameComponentsLocator::Get<TimeController>(), &first);

    Destroy(&first.object());
    auto& second = Create<TimeController>("Clock");
    // The locator still remembers the destroyed clock and does not look for the new one until a
    // scene has closed.
    EXPECT_FALSE(GameComponentsLocator::Get<TimeController>());
    Scenes::Make("Other");
    Scenes::Unload("Other");
    Frame::RunDriven(3);
    EXPECT_EQ(GameComponentsLocator::Get<TimeController>(), &second);
}

TEST_F(LocatorTest, RecordsAreMadeOnFirstAccessInOrder) {
    CarsData cars;
    // Ids differ by case, so "a", "b" and "A" take the indexes 0 to 2 and "c" gets 3, on the
    // second request too.
    for (const char* id : {"a", "b", "A"}) cars.CreateAndGetData(id).level(2);
    EXPECT_EQ(cars.CreateAndGetIndex("c"), 3);
    EXPECT_EQ(cars.CreateAndGetIndex("c"), 3);
    EXPECT_EQ(cars.cars().size(), 4u);
    // GetData only looks and creates nothing, unlike the two calls above.
    EXPECT_FALSE(cars.GetData("B"));
    EXPECT_EQ(cars.GetData("c")->level(), 0);
}

namespace {
class Watchman : public Service<Watchman> {
public:
    int rounds = 0;

protected:
    void OnStart() override { ++rounds; }
};
const Known<Watchman> known("Watchman");

class Elder : public PersistentSingleton<Elder> {};
const Known<Elder> knownElder("Elder");
class Heir : public PersistentHumbleSingleton<Heir> {};
const Known<Heir> knownHeir("Heir");
}  // namespace

TEST_F(LocatorTest, AServiceStaysTheOnlyOneAndOutlivesScenes) {
    EXPECT_FALSE(Watchman::Instance());
    auto& first = Create<Watchman>("Watchman");
    Create<Watchman>("Watchman");
    Scenes::Make("Other");
    Scenes::Unload("Test");
    Frame::RunDriven(3);
    EXPECT_EQ(FindAll<Watchman>(), std::vector{&first});
    // One round means that the survivor was started once and not again after the change of scene.
    EXPECT_EQ(Watchman::Instance()->rounds, 1);
}

TEST_F(LocatorTest, ThePlaceIsForTheFirstOrForTheNewest) {
    auto& elder = Create<Elder>("Elder");
    // No Heir exists yet, so Instance makes one, whereas a Service without an object gives null.
    auto& heir = Heir::Instance();
    Frame::RunDriven();
    Create<Elder>("Elder");
    auto& newer = Create<Heir>("Heir");
    // The older heir ends at once when the newer one is created, without a frame in between; with
    // Elder it is the newcomer that has to go.
    EXPECT_FALSE(heir.isAlive());
    Scenes::Make("Other");
    Scenes::Unload("Test");
    Frame::RunDriven(3);
    EXPECT_EQ(FindAll<Elder>(), std::vector{&elder});
    EXPECT_EQ(&Elder::Instance(), &elder);
    EXPECT_EQ(FindAll<Heir>(), std::vector{&newer});
    EXPECT_EQ(&Heir::Instance(), &newer);
}
