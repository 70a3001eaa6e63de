/*
 * Raises events to three neighbours who write their names into a shared list, which shows who was
 * called and in what order. A neighbour can be given an answer that changes the listeners or
 * throws in the middle of a delivery.
 */
#include "game/core/EventManager.h"

#include <gmock/gmock.h>

#include <functional>

using testing::ElementsAre;

namespace {

struct Ring : GameEvent {};
struct LoudRing : Ring {};

std::vector<std::string> heard;

struct Neighbour {
    std::string name;
    std::function<void()> answer = [] {};

    // The manager was given this object as the listener, so it must be taken off before it is
    // gone.
    ~Neighbour() { Leave(); }
    void Come() { EventManager::AddListener(this, &Neighbour::OnRing); }
    void Leave() { EventManager::RemoveListener(this, &Neighbour::OnRing); }
    void OnRing(const Ring&) {
        heard.push_back(name);
        answer();
    }
};

class EventManagerTest : public testing::Test {
protected:
    EventManagerTest() {
        heard.clear();
        for (auto* one : {&a, &b, &c}) one->Come();
    }
    std::vector<std::string> Hear(const GameEvent& record = Ring()) {
        heard.clear();
        EventManager::Raise(record);
        return heard;
    }
    Neighbour a{"a"}, b{"b"}, c{"c"};
};

}  // namespace

TEST_F(EventManagerTest, CallsInTheOrderOfComingAndEachOnce) {
    a.Come();
    EXPECT_THAT(Hear(), ElementsAre("a", "b", "c"));
    b.Leave();
    b.Leave();
    // Coming back puts b at the end, not at its old place.
    b.Come();
    EXPECT_THAT(Hear(), ElementsAre("a", "c", "b"));
}

TEST_F(EventManagerTest, TellsOnlyOfTheExactRecord) {
    EXPECT_THAT(Hear(LoudRing()), ElementsAre());
}

TEST_F(EventManagerTest, ChangesDuringADeliveryCountFromTheNextOn) {
    Neighbour late{"late"};
    a.answer = [&] {
        b.Leave();
        late.Come();
    };
    // The first delivery still reaches b and not yet late; the second one follows the changed
    // list.
    EXPECT_THAT(Hear(), ElementsAre("a", "b", "c"));
    EXPECT_THAT(Hear(), ElementsAre("a", "c", "late"));
}

TEST_F(EventManagerTest, AFailureReachesTheRaiserAndNobodyBehindIt) {
    b.answer = [] { throw std::runtime_error("deaf"); };
    EXPECT_THROW(Hear(), std::runtime_error);
    // Hear never returned, so the list is read directly; c was not reached.
    EXPECT_THAT(heard, ElementsAre("a", "b"));
}
