/*
 * Tests reward boxes and the currencies that pay for them: how a box picks its rewards, when it
 * may be opened, what reopening costs and how faulty rows are treated. Most tests start the game
 * with a few config rows of their own, so that the expected numbers follow from values visible in
 * the test. Time is moved by Skip and Restart instead of being waited for.
 */
#include <gmock/gmock.h>

#include "game/configuration/Config.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/player/Player.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"

using enum Currency;
using Gacha::GachaBox;
using testing::ElementsAre;

class BoxesTest : public ScreenTest {};

// Weights count relative to their own group: a1 has 1 of 1 + 3, which is 0.25, and b9 has 0.9 of
// 1. In the last group c0 weighs nothing, so c5 must come each time.
TEST_F(BoxesTest, EachGroupGivesOneChoiceByItsWeights) {
    Start({.rows = R"({
        "rewards": { "a1": { "isDynamic": true, "chance": 1, "goldMin": 1 }, "a3": { "isDynamic": true, "chance": 3, "goldMin": 2 },
                     "b9": { "isDynamic": true, "chance": 0.9, "gemsMin": 1 }, "b1": { "isDynamic": true, "chance": 0.1, "gemsMin": 2 },
                     "c5": { "isDynamic": true, "chance": 5, "xpMin": 1 }, "c0": { "isDynamic": true, "chance": 0, "xpMin": 2 } },
        "gacha": { "dice": { "place": "Offers", "dynamicRewards0": ["a1", "a3"], "dynamicRewards1": ["b9", "b1"],
                             "dynamicRewards2": ["c0", "c5"] } } })"});
    // With this many rolls the share of a1 strays by about 0.0014, so the tolerance of 0.01 leaves
    // ample room against chance failures.
    constexpr int rolls = 100'000;
    const Gacha::Box box = GachaManager::GetGachaBox("dice");
    std::map<Currency, double> ones;
    for (int i = 0; i < rolls; ++i) {
        const Rewards::Reward reward = box->ChooseReward();
        // In each pair the watched reward pays 1 and the other pays 2, so the amount tells which
        // one was drawn.
        for (auto [currency, value] : reward.currencies()) ones[currency] += value == 1 ? 1.0 / rolls : 0;
    }
    EXPECT_NEAR(ones[Gold], 0.25, 0.01);
    EXPECT_NEAR(ones[Gems], 0.9, 0.01);
    EXPECT_NEAR(ones[Xp], 1, 1e-6);
}

TEST_F(BoxesTest, AFreeBoxWaitsForItsTimerAndAPaidOneForItsKeys) {
    Start(
        {.rows =
             R"({ "gacha": { "free_box": { "timer": 3600 }, "regular_box": { "keys": 10, "specialKeys": 1 } } })"});
    const Gacha::Box timed = GachaManager::GetGachaBox("free_box");
    EXPECT_TRUE(timed->TryOpen(false).Result());
    EXPECT_FALSE(timed->TryOpen(false).Result());
    timed->AddSkippedTime(900);
    Skip(700);
    // 3600 seconds less 900 added as skipped and 700 really passed leave 2000.
    EXPECT_NEAR(timed->timeToOpenInSeconds(), 2000, 1);
    EXPECT_TRUE(timed->TryOpen(true).Result());
    EXPECT_NEAR(timed->timeToOpenInSeconds(), 2000, 1) << "what has waited since a claim costs no wait";

    const Gacha::Box paid = GachaManager::GetGachaBoxForCurrency(GachaRegularKey);
    // One opening costs 10, so 19 keys pay for the first and leave 9. The refused second attempt
    // must take nothing.
    CurrencyManager::SetCurrency(GachaRegularKey, 19);
    EXPECT_TRUE(paid->TryOpen(false).Result());
    EXPECT_FALSE(paid->TryOpen(false).Result());
    EXPECT_EQ(CurrencyManager::GetCurrency(GachaRegularKey), 9);
}

// The box is opened and the keys are filled up while the clock runs 400 days ahead, then the clock
// is set back. Waiting must start again from the full 3600 seconds instead of lasting 400 days
// longer.
TEST_F(BoxesTest, AClockThatWasAheadLocksNeitherTheFreeBoxNorTheKeys) {
    constexpr double away = 400 * 86400.0;
    Start({.rows = R"({ "gacha": { "free_box": { "timer": 3600 } },
                        "settings": { "settings": { "regularKeysCap": 5, "regularKeysRegenerationRate": 600 } } })"});
    auto wait = [] { return GachaManager::GetGachaBox("free_box")->timeToOpenInSeconds(); };
    Skip(away);
    EXPECT_TRUE(GachaManager::GetGachaBox("free_box")->TryOpen(false).Result());
    EXPECT_EQ(CurrencyManager::TryAddRegularKeys(5, "test"), 5);
    Restart(-away);
    EXPECT_NEAR(wait(), 3600, 10);
    EXPECT_EQ(CurrencyManager::GetRegularKeySlots(), 0);
    Restart(1300);
    EXPECT_NEAR(wait(), 2300, 10);
    // After 1300 seconds the box has 2300 left, and at one key per 600 seconds two whole slots are
    // free; the remaining 100 seconds do not make a third.
    EXPECT_EQ(CurrencyManager::GetRegularKeySlots(), 2);
}

TEST_F(BoxesTest, ReopeningStrikesOutTheNearestHigherPrice) {
    Start({.rows = R"({ "gacha": { "regular_box": { "reopenPriceSequence": [100, 50, 50, 200] } } })"});
    const Gacha::Box box = GachaManager::GetGachaBox("regular_box");
    // Each row is attempt, price and struck-out price. Attempt 2 costs 50 like the one before, so
    // the search goes further back to 100. Attempt 3 costs 200, and with nothing higher before it
    // the result is 0. Attempt 7 is past the end and keeps the last price.
    const int cases[][3] = {{0, 100, 0}, {1, 50, 100}, {2, 50, 100}, {3, 200, 0}, {7, 200, 0}};
    for (auto [attempt, price, struckOut] : cases) {
        EXPECT_EQ(box->GetReopenPrice(attempt).count, price) << attempt;
        EXPECT_EQ(box->GetPreviousDifferentOpenPrice(attempt).count, struckOut) << attempt;
    }
    EXPECT_GT(GachaManager::GetGachaBox("golden_box")->GetPreviousDifferentOpenPrice(0).count, 0)
        << "what it costs in the shop";
}

TEST_F(BoxesTest, ABrokenRowTellsWhatIsWrongAndKeepsTheRest) {
    Start();
    HeardLog log;
    ConfigLoader::Gacha row;
    row.id = "odd";
    row.place = "Attic";
    row.keys = -3;
    row.staticRewards = {"ghost", "box_gold"};
    row.dynamicRewards0 = {"box_gold"};
    const Gacha::Box box = GachaBox::FromRaw(row, {});
    EXPECT_THAT(log.lines, ElementsAre("Invalid reward ghost in gacha odd",
                                       "Using static reward box_gold as dynamic in gacha odd",
                                       "Can't parse gacha place 'Attic' for 'odd'"));
    // A negative number of keys counts as no price.
    EXPECT_TRUE(box->isFree());
    // The unknown reward is left out, and box_gold comes once although the row names it in two
    // places.
    EXPECT_THAT(box->ChooseReward().rewardIds(), ElementsAre("box_gold"));
}

TEST_F(BoxesTest, AnExchangeWithoutAPositiveRateIsNone) {
    Start({.rows = R"({ "currencyConversion": { "gems_to_gold": { "conversionRate": 0 } } })"});
    EXPECT_FALSE(CurrencyManager::Exchange(Gems, Gold, 100));
}
