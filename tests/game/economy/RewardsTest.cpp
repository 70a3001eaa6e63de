/*
 * Hands rewards to a real player state and checks what becomes of them in the wallet, the garage,
 * the key slots and the levels. Two tests go through the game's own reward rows, so a row that
 * cannot be handed over shows up here. The fixture listens to currency changes and keeps them as
 * text, which lets a test check that a change was announced and also that none was. The others
 * move timestamps or reputation and read back the values derived from them.
 */
#include <gmock/gmock.h>

#include "game/configuration/Config.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/network/ServerTime.h"
#include "game/player/Player.h"
#include "game/store/vip/SubscriptionsController.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"

using Rewards::Reward;
using testing::ElementsAre;

class RewardsTest : public ScreenTest {
protected:
    RewardsTest() {
        Start();
        EventManager::AddListener(this, &RewardsTest::OnChange);
    }
    // Needed because the event manager outlives the fixture and would call it after its end.
    ~RewardsTest() override { EventManager::RemoveListener(this, &RewardsTest::OnChange); }
    void OnChange(const CurrencyChangeEvent& change) {
        changes.push_back(
            Format("{0} {1} {2} {3}", EnumName(change.currency), change.delta, change.value, change.reason));
    }
    std::vector<std::string> changes;
};

TEST_F(RewardsTest, ChangeTheSavedWallet) {
    int gold = CurrencyManager::GetCurrency(Currency::Gold);
    // Saves first, so that the gold found on disk later must come from a save made after the
    // reward.
    Player::Save(true);
    RewardsManager::ApplyReward(Reward::FromCurrencies({{Currency::Gold, 70}, {Currency::Gems, 0}}), "test");
    // The reward also names 0 gems, and an amount of 0 is not announced.
    EXPECT_THAT(changes, ElementsAre(Format("Gold 70 {0} test", gold + 70)));
    EXPECT_TRUE(Until([&] { return Saved()["progress"]["currencies"]["Gold"] == gold + 70; }));

    HeardLog log;
    RewardsManager::ApplyReward("no such reward", "test");
    EXPECT_THAT(log.lines, ElementsAre("Reward 'no such reward' not found"));
}

TEST_F(RewardsTest, EveryRowCanBeHandedOver) {
    ASSERT_THAT(Player::progress().playerNewUnlockedCars, testing::IsEmpty());
    Pass(2);  // before the attribution, each event would write the whole queue to the disk
    for (const auto& row : Config::RawRewards()) RewardsManager::ApplyReward(row.id, "test");
    EXPECT_THAT(Player::progress().playerNewUnlockedCars, testing::Not(testing::IsEmpty()));
    EXPECT_FALSE(Player::progress().gachaStoredRewardsToOpen.empty());
    EXPECT_TRUE(SubscriptionsController::IsActive(Subscription::VipStatus));
}

TEST_F(RewardsTest, WhoHasEverythingGetsItsWorthInGold) {
    // The player owns the preset cars, and the loop below puts them on the highest level. Levels
    // count from zero here, hence the maximum minus 1. No shard is of use any more, so each has to
    // be paid in gold.
    Player::progress().playerUnlockedCars = Config::Settings()->presetCarIds;
    for (const std::string& car : Config::Settings()->presetCarIds)
        CarsManager::SetCarLevel(car, UpgradeManager::GetCarMaxLevel() - 1);
    Pass(2);  // before the attribution, each event would write the whole queue to the disk
    // Works out the gold before the reward is applied: what the wallet holds, the reward's own
    // gold and the coins for each kind of shard by the rarity of its car. Afterwards the wallet
    // must hold exactly that.
    auto expectWorth = [](const Reward& reward, const std::string& source) {
        int worth = CurrencyManager::GetCurrency(Currency::Gold) + reward.GetCurrency(Currency::Gold);
        for (const Shard& shard : reward.shards())
            worth += CarsManager::GetCoinsForShards(shard.count(), Rewards::RarityOfCar(shard.carId()));
        RewardsManager::ApplyReward(reward, "test");
        EXPECT_EQ(CurrencyManager::GetCurrency(Currency::Gold), worth) << source;
    };
    for (const auto& row : Config::RawGacha()) {
        const Gacha::Box box = GachaManager::GetGachaBox(row.id);
        // A box chooses its contents at random, so one opening would test little of its row.
        for (int opening = 0; opening < 20; ++opening) {
            const Reward reward = box->ChooseReward();
            EXPECT_GT(reward.summaryPartsCount(), 0) << row.id;
            expectWorth(reward, row.id);
        }
    }
    for (const auto& row : Config::RawRewards()) {
        const Reward reward = *RewardsManager::GetReward(row.id);
        EXPECT_THAT(reward.cars(), testing::IsEmpty()) << "the player drives them already";
        // A car that is owned already is turned into shards when the row is rolled, at least as
        // many as the first upgrade takes.
        if (!row.cars.empty()) EXPECT_GE(reward.summaryPartsCount(), UpgradeManager::GetShardsForUpgrade(0));
        expectWorth(reward, row.id);
    }
}

TEST_F(RewardsTest, KeysNeedFreeSlotsThatComeBackWithTime) {
    const auto& settings = *Config::Settings();
    // The setting is in seconds and the timestamps are in milliseconds.
    int64_t period = settings.regularKeysRegenerationRate * 1000;
    int64_t now = ServerTime::GetTimestamp();
    PlayerProgress& progress = Player::progress();
    progress.regularKeysSlots = 0;
    // Two and a half periods ago. Two slots have come back since, and the third is half way.
    progress.regularKeysTimestamp = now - 2 * period - period / 2;

    // Two of the five keys find a slot, and the return value tells how many were added.
    EXPECT_EQ(CurrencyManager::TryAddRegularKeys(5, "test"), 2);
    EXPECT_EQ(CurrencyManager::GetCurrency(Currency::GachaRegularKey), 2);
    EXPECT_EQ(CurrencyManager::GetRegularKeySlots(), 0);
    // The half period that had passed towards the next slot must be kept. Setting the timestamp to
    // now would cost the player that time. The tolerance is one second.
    EXPECT_NEAR(static_cast<double>(now - progress.regularKeysTimestamp), static_cast<double>(period) / 2,
                1000);
    // The last argument lets the keys in without free slots, so all 5 are added although none is
    // left.
    EXPECT_EQ(CurrencyManager::TryAddRegularKeys(5, "test", true), 5);

    // A hundred periods would give a hundred slots, but they stop at the cap.
    progress.regularKeysTimestamp = now - 100 * period;
    EXPECT_EQ(CurrencyManager::GetRegularKeySlots(), settings.regularKeysCap);
}

class WithoutRegenerationTest : public ScreenTest {
protected:
    WithoutRegenerationTest() {
        // A rate of 0 means that slots do not come back. It must also not be used as a divisor.
        Start({.rows = R"({ "settings": { "settings": { "regularKeysRegenerationRate": 0 } } })"});
    }
};

TEST_F(WithoutRegenerationTest, KeysNeverComeBack) {
    Player::progress().regularKeysSlots = 1;
    // A very old timestamp, which with any real period would fill the slots to the cap. The single
    // free slot stays the only one, and once a key has used it none follows.
    Player::progress().regularKeysTimestamp = 0;
    EXPECT_EQ(CurrencyManager::GetRegularKeySlots(), 1);
    EXPECT_EQ(CurrencyManager::TryAddRegularKeys(5, "test"), 1);
    EXPECT_EQ(CurrencyManager::GetRegularKeySlots(), 0);
}

TEST_F(RewardsTest, ReputationStaysWithinTheRankAndLeadsToLevels) {
    const auto& ranks = Config::MachineReputationProgression();
    const std::string car = Player::progress().campaignSelectedCar;
    // Experience goes to the car selected for the campaign. Three points above the threshold give
    // it the rank with index 1.
    CurrencyManager::ChangeCurrencyValue(Currency::Xp, ranks[1].reputation + 3, "test");
    EXPECT_EQ(CarsManager::GetZeroBasedCarRank(car), 1);
    CurrencyManager::ChangeCurrencyValue(Currency::Xp, -1000, "test");
    // A loss stops at the threshold of the rank, so the car keeps its rank and loses just the 3
    // points above it.
    EXPECT_EQ(CarsManager::GetCarReputation(car), ranks[1].reputation);
    EXPECT_EQ(changes.size(), 2u);
    CurrencyManager::ChangeCurrencyValue(Currency::Xp, -5, "test");
    // The car already stands at the threshold. The loss changes nothing, and so nothing is
    // announced.
    EXPECT_EQ(changes.size(), 2u);

    // The level that was reached waits for its screen.
    CurrencyManager::ChangeCurrencyValue(Currency::Xp, Config::PlayerProgression()[1].experience, "test");
    EXPECT_TRUE(PlayerLevels::isLevelUpAvailable());
    // The experience suffices for the next level, but the level itself stays until the experience
    // is synchronized with it.
    EXPECT_EQ(PlayerLevels::levelIndex(), 0);
    EXPECT_EQ(PlayerLevels::current()->level, Config::PlayerProgression()[0].level);
}

TEST_F(RewardsTest, ANewLevelBringsItsRewardsOnce) {
    const auto& levels = Config::PlayerProgression();
    // Adds what is missing to the total over all cars, then takes the step that the level screen
    // would otherwise take. Without that step the level would be available but not reached.
    auto reach = [&](size_t level) {
        int missing = levels[level].experience - CarsManager::GetTotalCarReputation();
        CurrencyManager::ChangeCurrencyValue(Currency::Xp, missing, "test");
        PlayerLevels::SynchronizeExperienceWithLevelUp();
    };
    CurrencyManager::ChangeCurrencyValue(Currency::Xp, 0, "test");
    int gold = CurrencyManager::GetCurrency(Currency::Gold);
    reach(1);
    EXPECT_EQ(PlayerLevels::levelIndex(), 1);
    EXPECT_FALSE(PlayerLevels::isLevelUpAvailable());
    EXPECT_GT(CurrencyManager::GetCurrency(Currency::Gold), gold);
    reach(3);
    EXPECT_TRUE(Player::progress().PlayerHasUnlockedCar("Scout_I")) << "skipped levels count too";

    gold = CurrencyManager::GetCurrency(Currency::Gold);
    // The reputation is gone and level 1 is reached a second time. Rewards follow the highest
    // level ever reached, so the gold must not change.
    CarsManager::ResetCarProgress();
    PlayerLevels::SynchronizeExperienceWithLevelUp();
    reach(1);
    EXPECT_EQ(CurrencyManager::GetCurrency(Currency::Gold), gold) << "what was reached before brings nothing";
}
