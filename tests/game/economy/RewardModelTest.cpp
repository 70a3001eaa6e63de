/*
 * Checks rewards as values and the way they reach the wallet. Rows are rolled into rewards, which
 * are then split, scaled, merged or turned into text without touching the player; ApplyReward is
 * the step that books them. The later tests look at that booking: limits of the wallet, free key
 * slots, shards paid as gold and stored boxes. The last one exchanges and spends currencies
 * directly.
 */
#include <gmock/gmock.h>

#include <climits>

#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/DebugReward.h"
#include "game/economy/rewards/RewardRange.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"

using enum Currency;
using Rewards::Reward;
using testing::ElementsAre;
using testing::Pair;

class RewardModelTest : public ScreenTest {
protected:
    RewardModelTest() {
        Start({.rows = R"({
            "shards": { "scout_3": { "carId": "Scout_IV", "minCount": 3 },
                        "any_epic": { "rarity": "Epic", "minCount": 5, "deltaCount": 4 } },
            "rewards": { "all": { "goldMin": 10, "gemsMin": 5, "shards": ["any_epic", "scout_3"], "noAds": true,
                                  "gachas": ["special_box", "regular_box", "special_box"], "cars": ["Tank_II:3"],
                                  "vip": { "secondsValue": 59.9 } } } })"});
    }
    // The manager takes a difference, so this reaches an exact number from any start: with 5 free
    // slots, asking for 2 passes -3.
    static void FreeSlots(int slots) {
        CurrencyManager::ChangeRegularKeySlots(slots - CurrencyManager::GetRegularKeySlots());
    }
};

TEST_F(RewardModelTest, ARowIsRolledSplitAndSortedForItsTiles) {
    const Reward reward = *RewardsManager::GetReward("all");
    EXPECT_THAT(reward.currencies(), ElementsAre(Pair(Gems, 5), Pair(Gold, 10)));
    // The row says 59.9 seconds, and the fraction is cut off, not rounded.
    EXPECT_EQ(reward.vip(), 59);
    EXPECT_TRUE(reward.HasNoAds());
    // A clone leaves the removal of ads behind, although the reward it was made from has it.
    EXPECT_FALSE(reward.Clone().HasNoAds());
    EXPECT_TRUE(reward.ContainsCarOrCarParts("Tank_II"));
    // "Tank_I" is the beginning of "Tank_II", so this fails if names are compared by their start.
    EXPECT_FALSE(reward.ContainsCarOrCarParts("Tank_I"));

    const std::vector<Reward> parts = reward.SplitAndSort();
    std::vector<std::string> kinds;
    for (const Reward& part : parts) kinds.push_back(part.GetTextType());
    ASSERT_THAT(kinds,
                ElementsAre("Gold", "Gems", "parts", "parts", "regular_box", "special_box", "Tank_II:3"));
    // The shards of the named car come before those of a rarity, although the row lists them the
    // other way round.
    EXPECT_THAT(parts[2].shards(), ElementsAre(Shard("Scout_IV", 3)));
    // The row names special_box twice, and both end up in a single tile.
    EXPECT_EQ(parts[5].gachas().size(), 2u);

    const Rewards::Range range = RewardsManager::GetRewardRange("all");
    // The shares are taken from the largest counts: 3 common shards and 5 + 4 = 9 epic ones make
    // 12, so 3 / 12 = 0.25 and 9 / 12 = 0.75.
    EXPECT_THAT(*range->GetPartRarityPercentage(),
                ElementsAre(Pair(Cars::Rarity::Common, 0.25f), Pair(Cars::Rarity::Epic, 0.75f)));
    EXPECT_EQ(Reward::FromRanges({range}, "box", {}, true).countAfterSplit(), 2);
}

TEST_F(RewardModelTest, SumsStopAtTheLimitsAndHalvesGoToTheEvenNumber) {
    Reward reward = Reward::FromCurrencies({{Gold, 5}, {Gems, 3}});
    reward.AddParts({"Scout_IV", 1});
    reward.ApplyMultiplier(1.5f);
    // 5 * 1.5 = 7.5 becomes 8 and 3 * 1.5 = 4.5 becomes 4, each half going to its even neighbour.
    EXPECT_THAT(reward.currencies(), ElementsAre(Pair(Gold, 8), Pair(Gems, 4)));
    reward.ApplyMultiplier(0.125f);
    // 8 * 0.125 is exactly 1, while 4 * 0.125 = 0.5 goes to 0. What reaches 0 is removed from the
    // reward, and the shards go the same way.
    EXPECT_THAT(reward.currencies(), ElementsAre(Pair(Gold, 1)));
    EXPECT_TRUE(reward.shards().empty());

    reward.SetCurrency(Gold, INT_MAX - 1);
    // Merging a reward with itself doubles it, which here exceeds an int. The sum has to stop at
    // INT_MAX and not wrap to a negative number, and the huge factor after it must not change
    // that.
    reward.Merge(reward);
    reward.ApplyMultiplier(1e30f);
    EXPECT_EQ(reward.GetCurrency(Gold), INT_MAX);
    RewardsManager::ApplyReward(Reward::FromCurrencies(reward.currencies()), "test");
    EXPECT_EQ(CurrencyManager::GetCurrency(Gold), INT_MAX);
}

TEST_F(RewardModelTest, CappedKeysCountAsFarAsTheyFitAndUseUpSlotsAlsoOnceFolded) {
    FreeSlots(2);
    Reward reward = Reward::FromCurrenciesWithCap({{GachaRegularKey, 5}});
    EXPECT_EQ(reward.GetTextRepresentation(" ", true, false, false), "+2<sprite name=\"NormalKey\">");
    // Folds the capped keys into the ordinary currencies. They must still use up slots when
    // applied: the first time takes both free slots, and the second finds none and adds nothing,
    // so 2 keys remain.
    reward.ApplyCurrencyWithCap();
    RewardsManager::ApplyReward(reward, "test");
    RewardsManager::ApplyReward(reward, "test");
    EXPECT_EQ(CurrencyManager::GetCurrency(GachaRegularKey), 2);
    EXPECT_EQ(CurrencyManager::GetRegularKeySlots(), 0);
}

TEST_F(RewardModelTest, ATextFollowsItsTemplate) {
    Reward layout = Reward::FromCurrencies({{Gems, 1}});
    layout.AddParts({"Scout_IV", 1});
    // The template decides which kinds are shown. Parts and gems are in it but not in the reward
    // and appear as 0; gold is in the reward alone and is shown too.
    EXPECT_EQ(Reward::FromCurrencies({{Gold, 100}})
                  .GetTextRepresentationWithTemplate(&layout, " ", true, true, false),
              "<sprite name=\"Parts\" tint=1>0 +<sprite name=\"Coin\">100 <sprite name=\"Gem\">0");
}

TEST_F(RewardModelTest, ShardsThatAMachineCannotUseArePaidAsGoldOnce) {
    Rewards::DebugReward wish;
    // Far more shards than the machine can use, to fill it up. The surplus is already paid in gold
    // here, so the gold to compare with is read afterwards.
    wish.shards = {{"Scout_IV", 1'000'000}};
    RewardsManager::ApplyReward(Reward::FromDebugReward(wish), "test");
    const int gold = CurrencyManager::GetCurrency(Gold);
    wish.shards = {{"Scout_IV", 7}};
    RewardsManager::ApplyReward(Reward::FromDebugReward(wish), "test");
    EXPECT_EQ(CurrencyManager::GetCurrency(Gold) - gold,
              CarsManager::GetCoinsForShards(7, Cars::Rarity::Common));
}

TEST_F(RewardModelTest, BoxesAloneAreSavedAndUnknownOnesLeftOut) {
    Pass(0.1f);
    HeardLog log;
    Rewards::DebugReward wish;
    wish.gachas = {{"ghost", 1}, {"regular_box", 2}};
    RewardsManager::ApplyReward(Reward::FromDebugReward(wish), "test");
    EXPECT_THAT(log.lines, ElementsAre(testing::HasSubstr("'ghost'")));
    Pass(0.1f);
    RestartFrom(KeptFiles());
    // The reward changes no currency, so the boxes themselves must cause the save. The two survive
    // the restart as separate entries.
    EXPECT_EQ(Player::progress().gachaStoredRewardsToOpen.size(), 2u);
}

TEST_F(RewardModelTest, GoldIsBoughtForWholeGems) {
    CurrencyManager::SetCurrency(Gems, 3);
    CurrencyManager::SetCurrency(Gold, 0);
    // A started gem is paid as a whole one. 30 gold cost 3 gems, 31 would need more than the 3
    // there are, and 21 also take all 3. In the other direction there is no price.
    EXPECT_EQ(CurrencyManager::ExchangePrice(Gems, Gold, 30), 3);
    EXPECT_FALSE(CurrencyManager::ExchangePrice(Gold, Gems, 30));
    EXPECT_FALSE(CurrencyManager::Exchange(Gems, Gold, 31));
    EXPECT_TRUE(CurrencyManager::Exchange(Gems, Gold, 21));
    EXPECT_EQ(CurrencyManager::GetCurrency(Gems), 0);
    EXPECT_EQ(CurrencyManager::GetCurrency(Gold), 21);

    HeardLog log;
    // Subtracting a negative price would add gold, so it has to be refused.
    EXPECT_FALSE(CurrencyManager::TrySpendCurrency(Gold, -5, "test").Result());
    EXPECT_FALSE(CurrencyManager::TrySpendCurrency(Trophies, 5, "test").Result());
    EXPECT_TRUE(CurrencyManager::TrySpendCurrency(Gold, 21, "test").Result());
    EXPECT_EQ(CurrencyManager::GetCurrency(Gold), 0);
}
