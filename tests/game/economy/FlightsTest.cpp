/*
 * Sends swarms of currency icons across a scene made for it and checks where they land, when the
 * returned task ends and that the particles are reused. The fixture opens the scene and waits a
 * moment before a flight starts.
 */
#include "game/economy/screens/flying/ResourcesTransitionManager.h"
#include "tests/game/ScreenTest.h"

using namespace ResourcesTransition;

class FlightsTest : public ScreenTest {
protected:
    FlightsTest() {
        Start();
        Open("Flights");
        Pass(0.4f);
    }
    static Task<> Fly(const ResourcesTransitionManager::Key& key, int count,
                      const char* to = "FlightsWallet/Gold/Icon") {
        return Find<ResourcesTransitionManager>()->AsyncFly(
            key, count, PositionWrapper(*FindObject("Source")), PositionWrapper(*FindObject(to)));
    }
    static size_t flying() { return FindObject("Body/Particles")->children().size(); }

    const ResourcesTransitionManager::Key gold =
        ResourcesTransitionManager::Key::FromCurrency(Currency::Gold);
};

TEST_F(FlightsTest, ASwarmReachesATargetThatHasGoneAndItsCoinsFlyAgain) {
    const Vector3 target = FindObject("FlightsWallet/Gold/Icon")->position();
    Task<> flight = Fly(gold, 5000);
    // The number of particles is capped: 5000 coins fly as 100, which are there as soon as the
    // call returns.
    EXPECT_EQ(flying(), 100u);
    Destroy(FindObject("FlightsWallet"));
    // The particles are gone once the flight is done, so the last position seen has to be noted on
    // the way.
    Vector3 last;
    ASSERT_TRUE(Until([&] {
        if (flying() > 0) last = FindObject("Body/Particles")->children().front()->position();
        return flight.isDone();
    }));
    // The swarm must end within 5 percent of the whole distance from where the target used to be.
    EXPECT_LT((last - target).flat().Length(),
              0.05f * (FindObject("Source")->position() - target).flat().Length());

    Pass(1);
    // Counted after the first swarm has filled the pool, so the second must get by without new
    // components.
    const size_t objects = FindAll<Component>().size();
    flight = Fly(gold, 100, "BackButton");
    ASSERT_TRUE(Until([&] { return flight.isDone(); }));
    Pass(1);
    EXPECT_EQ(FindAll<Component>().size(), objects) << "all went back to the pool";
}

TEST_F(FlightsTest, WhatHasNoWayToFlyArrivesAtOnce) {
    EXPECT_TRUE(Fly(ResourcesTransitionManager::Key::FromShard("Tank_I"), 5).isDone());
    // A count of zero, and a flight whose start is also its target. These two are given one frame
    // to finish, while the one above must be done at once.
    const Task<> flights[] = {Fly(gold, 0),
                              Fly(ResourcesTransitionManager::Key::FromShard("Scout_IV"), 5, "Source")};
    Frame::RunDriven();
    for (auto& flight : flights) EXPECT_TRUE(flight.isDone());
}
