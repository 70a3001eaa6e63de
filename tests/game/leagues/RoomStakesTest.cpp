/*
 * Checks what a fight in a room costs and brings: fees, reputation won and lost, and keys for
 * badges. The game is started through the fixture, the player's reputation or status is set where
 * it matters, and the answers of RoomStakes are compared with worked numbers or with what the
 * wallet then holds.
 */
#include "game/configuration/Config.h"
#include "game/leagues/RoomStakes.h"
#include "tests/game/leagues/LeaguesTest.h"

namespace {

using RoomStakesTest = LeaguesTest;

TEST_F(RoomStakesTest, AVipPaysLessAndWinsMoreAndAnOwnerOfNoAdsLosesOnlyByQuitting) {
    StartWith();
    SetReputation(72);
    EXPECT_EQ(RoomStakes::GetFee(1, false), 7);
    EXPECT_EQ(RoomStakes::GetFee(1, true), 4);
    EXPECT_EQ(RoomStakes::reputationWon(), 9);
    EXPECT_EQ(RoomStakes::reputationLost(), -2) << "the band takes 4, but no rank is lost";

    BecomeVip();
    Player::ads().noAdsPurchased = true;
    EXPECT_EQ(RoomStakes::reputationWon(), 14);
    EXPECT_EQ(RoomStakes::reputationLost(), 0);
    EXPECT_EQ(RoomStakes::GetReward(true).GetCurrency(Currency::Xp), 9) << "as the league counts";
    EXPECT_EQ(RoomStakes::GetReward(false).GetCurrency(Currency::Xp), -4);
}

TEST_F(RoomStakesTest, NearItsLimitAMachineIsPromisedOnlyWhatItGets) {
    StartWith();
    const int most = CarsManager::GetMaxReputationPoints();
    // With 20 missing the full 13 are promised, with 4 only 4, and at the limit none. The wallet
    // must cut the same 13 to the same sum.
    for (int missing : {20, 4, 0}) {
        SetReputation(most - missing);
        const int promised = RoomStakes::reputationWon();
        EXPECT_EQ(promised, std::min(missing, 13));
        CurrencyManager::ChangeCurrencyValue(Currency::Xp, 13, "test");
        EXPECT_EQ(Owned(Currency::Xp), most - missing + promised);
    }
}

TEST_F(RoomStakesTest, BadgesBringKeys) {
    StartWith();
    const auto& settings = *Config::Settings();
    auto keys = [](bool isWon, bool isFast, bool isFlawless) {
        return Rewards::Reward::Merge(RoomStakes::GetBadgeKeys(isWon, isFast, isFlawless))
            .GetSummaryCurrency(Currency::GachaRegularKey, false);
    };
    EXPECT_EQ(keys(true, false, false), settings.keysWin);
    EXPECT_EQ(keys(true, true, false), settings.keysWin + settings.keysQuickWin);
    EXPECT_EQ(keys(true, false, true), settings.keysWin + settings.keysFlawless);
    // Badges without a victory bring no keys.
    EXPECT_EQ(keys(false, true, true), 0);
}

}  // namespace
