/*
 * Raises reputation in a running game and checks what the level-up scene then shows and pays:
 * gold, a machine, shards in its place, or boxes. StartWithLevels sets thresholds at 5, 15 and 20
 * and empties the purse, so that the gold read later is the sum of the rewards paid. Reach then
 * moves the reputation, the road or the menu brings up the level-up scene, and SeeLevelUp closes
 * it. Two tests also save and restart in between, since a reward may be neither lost nor doubled
 * by that.
 */
#include <gmock/gmock.h>

#include "engine/ui/Rectangle.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/ui/live/GameplayToUI.h"
#include "tests/HeardLog.h"
#include "tests/game/garage/GarageTest.h"

class LevelUpTest : public GarageTest {
protected:
    void StartWithLevels() {
        Start({.rows = R"({
            "playerProgression": {
                "2": { "experience": 5, "reward": "two" }, "3": { "experience": 15, "reward": "three" },
                "4": { "experience": 20, "reward": "four" } },
            "rewards": { "two": { "goldMin": 1 }, "three": { "goldMin": 10 }, "four": { "goldMin": 100, "cars": ["Scout_I:1"] } } })"});
        // The rewards 1, 10 and 100 fill different digits, so the sum tells which levels have
        // paid: 11 for the first two, 111 for all three.
        CurrencyManager::SetCurrency(Currency::Gold, 0);
    }
    /// Also below a rank, where no defeat leads.
    static void Reach(int reputation) {
        // The target is absolute, so the step may be negative: from 15, Reach(10) adds -5.
        int change = reputation - CarsManager::GetTotalCarReputation();
        CurrencyManager::AddXP(change);
        EventManager::Raise(CurrencyChangeEvent(Currency::Xp, change, reputation, "test", ""));
    }
    static float FillOf(const char* name) { return FindObject(name)->rect()->size().x; }
    static void SeeLevelUp() {
        ASSERT_TRUE(UntilIn(k::Scenes::LEVEL_UP));
        Tap("ContinueButton");
        ASSERT_TRUE(Until([] { return !Scenes::Find(k::Scenes::LEVEL_UP); }));
        Pass(0.2f);
    }
};

TEST_F(LevelUpTest, TheNumberFlipsOverTheRoadAndTheMachineIsRevealedInTheGarage) {
    StartWithLevels();
    Reach(22);
    Tap("XpRoadButton");
    ASSERT_TRUE(UntilIn(k::Scenes::LEVEL_UP));
    Pass(0.3f);
    EXPECT_EQ(Gold(), 111);
    // Joining the two labels compares both at once: they still show level 1 although the gold is
    // already paid, and both show 4 a second later.
    EXPECT_EQ(Text("Nut/Number") + Text("Content/Player/Level"), "11");
    Pass(1);
    EXPECT_EQ(Text("Nut/Number") + Text("Content/Player/Level"), "44");
    SeeLevelUp();

    EXPECT_EQ(Text("Mark/Label/Amount/Value"), "22");
    EXPECT_NEAR(FindObject("Content/Mark")->position().x, 0, 2.4f);
    EXPECT_TRUE(FindObject("ClaimedMachine(Clone)")->GetBelow<GameplayToUI>()->hasContent());
    EXPECT_FALSE(FindObject("Machine(Clone)")->GetBelow<GameplayToUI>()->hasContent()) << "out of sight";
    Back();
    EXPECT_TRUE(UntilThere("UnlockedText"));
    EXPECT_EQ(Player::progress().playerUnlockedCars.back(), "Scout_I");
}

TEST_F(LevelUpTest, AMachineThatIsDrivenAlreadyComesAsItsPriceInShards) {
    StartWithLevels();
    const int price = UpgradeManager::GetShardsForUpgrade(0);
    // The machine must be owned before the level is reached, so that the reward "Scout_I:1" turns
    // into as many shards as the first upgrade costs.
    Player::progress().playerUnlockedCars.push_back("Scout_I");
    Tap("XpRoadButton");
    ASSERT_TRUE(UntilIn(k::Scenes::XP_ROAD));
    Pass(0.5f);
    EXPECT_GT(FindObject("Machine(Clone)")->rect()->anchoredPosition().x, 1500) << "the road announces it";
    Reach(22);
    Back();
    ASSERT_TRUE(UntilIn(k::Scenes::LEVEL_UP));
    Pass(0.3f);
    EXPECT_EQ(CarsManager::GetCarShards("Scout_I"), price);
    SeeLevelUp();
    EXPECT_FALSE(UntilThere("UnlockedText", 1));
}

TEST_F(LevelUpTest, TheGarageTakesNothingFromALevelThatIsStillToBeShown) {
    StartWithLevels();
    Reach(22);
    Player::Save(true);
    Restart();
    SeeLevelUp();
    EXPECT_TRUE(UntilThere("UnlockedText"));
    EXPECT_EQ(CarsManager::GetCarShards("Scout_I"), 0) << "the machine itself";
}

TEST_F(LevelUpTest, ItsBoxesOpenOverItAndThenItCloses) {
    Start({.rows = R"({ "playerProgression": { "2": { "experience": 5, "reward": "two" } },
        "rewards": { "two": { "gachas": ["league_box_small", "league_box_small"] } } })"});
    Reach(5);
    Tap("XpRoadButton");
    ASSERT_TRUE(UntilIn(k::Scenes::LEVEL_UP));
    Tap("ContinueButton");
    ASSERT_TRUE(UntilIn(k::Scenes::REWARD_OPENING));
    EXPECT_TRUE(Scenes::Find(k::Scenes::LEVEL_UP));
    EXPECT_TRUE(Until(
        [] {
            // The condition also acts: whenever a box can be skipped it goes back, so both boxes
            // get opened during the wait.
            if (CanTap("SkipButton")) Back();
            return !Scenes::Find(k::Scenes::LEVEL_UP);
        },
        60));
    EXPECT_THAT(Player::progress().gachaStoredRewardsToOpen, testing::IsEmpty());
    Tap("BackButton");
    EXPECT_TRUE(UntilIn(k::Scenes::MAIN_SCENE));
}

TEST_F(LevelUpTest, ALevelThatIsWonBackPaysNothing) {
    StartWithLevels();
    Reach(15);
    Open(k::Scenes::XP_ROAD);
    SeeLevelUp();
    Reach(10);
    // 10 lies halfway between the thresholds 5 and 15, so the fill falls to 750 while the best
    // mark keeps the 1000 that belongs to 15.
    EXPECT_NEAR(FillOf("Content/Fill"), 750, 1);
    EXPECT_NEAR(FillOf("Content/Best"), 1000, 1);
    Reach(15);
    EXPECT_FALSE(PlayerLevels::isLevelUpAvailable());
    // The way from 10 to 20 crosses 15 again but 20 for the first time, so just level 4 pays: 11 +
    // 100 = 111.
    Reach(10);
    Reach(20);
    Open(k::Scenes::MAIN_SCENE);
    SeeLevelUp();
    EXPECT_EQ(Gold(), 111);
}

TEST_F(LevelUpTest, WheneverTheGameIsKilledTheRewardIsPaidOnce) {
    StartWithLevels();
    Reach(5);
    Player::Save(true);
    ScenesManager::OpenXpRoad();
    std::vector<Files> saves;
    std::vector<Json> seen;
    for (int frame = 0; frame < 60; ++frame, Frame::RunDriven()) {
        // Keeps the files once per change of the saved state. The loop's step still runs a frame
        // after this continue.
        if (!seen.empty() && seen.back() == Saved()) continue;
        seen.push_back(Saved());
        saves.push_back(KeptFiles());
    }
    // With a single save there would be no change during the payment, and the restarts below would
    // prove nothing about it.
    ASSERT_GE(saves.size(), 2u);
    for (const Files& save : saves) {
        RestartFrom(save);
        Pass(1);
        EXPECT_EQ(Gold(), 1);
    }
}

TEST_F(LevelUpTest, AnUnknownRewardLeavesItsPointEmpty) {
    HeardLog log;
    Start({.rows = R"({ "playerProgression": { "2": { "reward": "nothing" } } })"});
    Tap("XpRoadButton");
    ASSERT_TRUE(UntilIn(k::Scenes::XP_ROAD));
    Pass(0.1f);
    EXPECT_EQ(FindObject("Reward(Clone)")->rect()->anchoredPosition().x, 1000);
    EXPECT_THAT(log.lines, testing::Contains(testing::HasSubstr("unknown reward 'nothing'")));
}
