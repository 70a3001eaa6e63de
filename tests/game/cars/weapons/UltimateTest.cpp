/*
 * Follows the meter that charges each player's ultimate: first by calling the controller directly,
 * then through a weapon whose attack empties it. Time and hits count only while a round runs, and
 * the value stops at 100.
 */
#include "tests/HeardLog.h"
#include "tests/game/cars/weapons/FiringRange.h"

class UltimateTest : public WorldTest, protected FiringRange {};

TEST_F(UltimateTest, FillsWithTimeAndHitsWhileAFightRuns) {
    UltimateController& meter = ultimates();
    meter.OnRoundEnded();
    meter.UpdateUltimates(1, 10);
    meter.GainUltimateValue(1, 10);
    EXPECT_EQ(meter.GetUltimateValue(1), 0);
    meter.OnRoundStarted();
    meter.UpdateUltimates(1, 10);
    // Ten seconds are a fifth of the 50 that a fill takes here.
    EXPECT_FLOAT_EQ(meter.GetFill(1), 0.2f);
    EXPECT_EQ(meter.GetFill(2), 0);
    meter.GainUltimateValue(1, 500);
    EXPECT_FLOAT_EQ(meter.GetUltimateValue(1), 100);
    EXPECT_TRUE(meter.IsUltimateReady(1));

    meter.SetUltimateAvailability(1, false);
    EXPECT_FALSE(meter.IsUltimateReady(1));
    EXPECT_EQ(meter.GetFill(1), 0);
    EXPECT_FALSE(meter.IsUltimateReady(3));
}

TEST_F(UltimateTest, IsEmptiedByTheWeaponThatItFeeds) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 30);
    CarPartWeapon& rockets = Mount(*left, "pencilbox", -1);
    UltimateController& meter = ultimates();
    meter.SetUltimateCooldown(1, rockets.GetUltimateCooldown());
    meter.GainUltimateValue(1, 100);
    rockets.Attack(false);
    EXPECT_EQ(meter.GetUltimateValue(1), 0);
    EXPECT_FALSE(meter.IsUltimateReady(1));
    Step(25);  // half of the second that it lasts
    EXPECT_NEAR(meter.GetFill(1), 0.5f, 0.05f);
    meter.GainUltimateValue(1, 50);
    EXPECT_EQ(meter.GetUltimateValue(1), 0);
    Step(30);
    EXPECT_EQ(rockets.UsedInFightCount(), 4);
    meter.GainUltimateValue(1, 50);
    // The weapon's second ended about 5 steps ago, since when time has been adding to the 50.
    EXPECT_GT(meter.GetUltimateValue(1), 50);

    meter.OnStartUltimate(1);
    meter.OnRestart();
    HeardLog log;
    // A cooldown of 0 gives nothing to divide by, so it has to leave the fill at 0 and log one
    // line.
    meter.SetUltimateCooldown(1, 0);
    meter.OnStartUltimate(1);
    EXPECT_EQ(meter.GetFill(1), 0);
    EXPECT_EQ(log.lines, std::vector<std::string>{"cooldown 0"});
}
