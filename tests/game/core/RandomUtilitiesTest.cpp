/*
 * Draws many times from weighted lists and compares the counts with the weights, then checks the
 * answers to unusable weights and the spread of shuffling. The draws are random, so the limits are
 * wide enough that chance hardly ever breaks them.
 */
#include "game/core/RandomUtilities.h"

#include <gmock/gmock.h>

#include <array>
#include <set>

#include "tests/HeardLog.h"

namespace {

struct Ball {
    int weight;
    int GetWeight() const { return weight; }
};

// The caller passes the sum of the weights, here 1 + 0 + 3 = 4.
int Select(const std::vector<Ball>& balls, int weightSum) {
    return IListExtensions::WeightedSelectionIndex(balls, weightSum,
                                                   [](const Ball& ball) { return ball.weight; });
}

}  // namespace

TEST(RandomUtilitiesTest, WeightsDecideHowOftenSomethingIsChosen) {
    std::vector<Ball> balls = {{1}, {0}, {3}};
    std::array<int, 3> chosen = {}, chosenByIndex = {};
    for (int i = 0; i < 4000; ++i) {
        // GetRandom returns a pointer into the list, so the distance from its start is the index.
        ++chosen[static_cast<size_t>(VExtensions::WeightedRandom<Ball>::GetRandom(balls) - balls.data())];
        ++chosenByIndex[static_cast<size_t>(Select(balls, 4))];
    }
    for (auto& counts : {chosen, chosenByIndex}) {
        // One part in four of 4000 draws is 1000; the spread is about 27, so 120 is more than four
        // times that.
        EXPECT_NEAR(counts[0], 1000, 120);
        EXPECT_EQ(counts[1], 0);
    }
    VExtensions::WeightedRandom<Ball> empty;
    empty.AddEntry({0});
    // A list whose weights are all zero has nothing to choose and gives null.
    EXPECT_FALSE(empty.GetRandom());
}

TEST(RandomUtilitiesTest, WrongWeightsAreTold) {
    HeardLog log;
    // Without elements the result is the default value; with a wrong number of weights it is the
    // first element.
    EXPECT_EQ(RandomUtilities::WeightedRandom<int>({}, {}), 0);
    EXPECT_EQ(RandomUtilities::WeightedRandom<int>({7, 8}, {1}), 7);
    EXPECT_THAT(log.lines, testing::ElementsAre("no elements to choose from",
                                                "number of elements different from weights"));
    EXPECT_THROW(Select({{1}}, 0), std::invalid_argument);
    EXPECT_THROW(Select({}, 1), std::logic_error);
    // The given sum is positive, but the weights never reach it, which has to throw as well.
    EXPECT_THROW(Select({{0}}, 1), std::invalid_argument);
}

TEST(RandomUtilitiesTest, ShufflingGivesEveryOrder) {
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 200; ++i) orders.insert(IListExtensions::Shuffle(std::vector{1, 2, 3}));
    // Three elements have 3! = 6 orders, and 200 shuffles make it practically impossible to miss
    // one.
    EXPECT_EQ(orders.size(), 6u);
}
