/*
 * Checks how rows of a progression table turn into health, damage, healing, unlocked abilities and
 * upgrades. The fixture loads a Config, replaces its data with a tiny one and has
 * ProgressionHelper build its upgrade list from that, which must come after the update. Levels
 * count from 0, so level 3 is the row with id 4.
 */
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/configuration/Config.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

using StatType = ProgressionHelper::StatType;

class ProgressionTest : public WorldTest {
protected:
    ProgressionTest() {
        config = &Create<Config>("Config");
        while (!config->loaded) Frame::RunDriven();
        HeardLog complaintsOfAllThatIsLeftOut;
        // A row names just what it changes, and the rest carries over from earlier rows. The
        // values of hitpoints, weapon and gadget count from 1 into the progression lists:
        // hitpoints 2 means the second health, 150.
        config->UpdateConfig(R"({ "settings": [{ "id": "settings" }],
            "machinePresets": [{ "id": "Cart", "uniqId": "Cart", "healthProgression": [100, 150] }],
            "weapons": [{ "id": "PUMP", "uniqId": "PUMP", "durabilityProgression": [0],
                          "healProgression": [25, 30], "damageProgression": [8, 9] }],
            "machinesProgression": [
                { "id": "1", "hitpoints": 1, "weapon": 1, "power": 10 },
                { "id": "2", "gold": 50, "tier": 2 },
                { "id": "3", "gadget": 1, "gadgetUnlock": 1 },
                { "id": "4", "hitpoints": 2, "gadget": 2, "dash": 1 }] })");
        ProgressionHelper::GenerateUpgradesInfo();
    }

    Config* config;
};

TEST_F(ProgressionTest, StatsStayUntilARowRaisesThem) {
    // Level 2 is the third row, which has no hitpoints, so the 1 of the first row still holds and
    // gives 100. Level 4 lies beyond the table and gives 0.
    EXPECT_EQ(CarHelper::GetCarHealth("Cart:3", 2), 100);
    EXPECT_EQ(CarHelper::GetCarHealth("Cart", 3), 150);
    EXPECT_EQ(CarHelper::GetCarHealth("Cart", 4), 0);
    EXPECT_EQ(CarHelper::GetWeaponDamage("PUMP", 3, StatType::Weapon), 8);
    EXPECT_EQ(CarHelper::GetWeaponHealing("PUMP", 3, StatType::GadgetLevel), 30);
    // No row up to level 1 has a gadget, so there is nothing to heal with yet.
    EXPECT_EQ(CarHelper::GetWeaponHealing("PUMP", 1, StatType::GadgetLevel), 0);
    // Durability is 0 and passed over; healing is chosen although damage is not 0 either.
    EXPECT_EQ(CarsStatsHelper::GetNonzeroStat(*config->GetWeaponConfig("PUMP")),
              CarsStatsHelper::WeaponStat::Heal);
    EXPECT_EQ(ProgressionHelper::GetMaxStatValue(StatType::HP), 2);
}

TEST_F(ProgressionTest, AbilitiesUnlockWithTheirRow) {
    EXPECT_FALSE(CarHelper::HasDashUnlocked(2));
    EXPECT_TRUE(CarHelper::HasDashUnlocked(3));
    EXPECT_TRUE(CarHelper::HasStompUnlocked(0)) << "never locked";
}

TEST_F(ProgressionTest, AnIdMayEndInALevelAsPlayersCountIt) {
    // The number after the colon counts from 1 and the level from 0, so 3 becomes 2 and 0 becomes
    // -1. Without a readable number the level is 0.
    for (auto [id, level] :
         {std::pair("Cart", 0), {"Cart:3", 2}, {"Cart:0", -1}, {"Cart:x", 0}, {"Cart:", 0}}) {
        EXPECT_EQ(CarHelper::GetCarSettingsInfo(id).id, "Cart");
        EXPECT_EQ(CarHelper::GetCarSettingsInfo(id).level, level) << id;
    }
}

TEST_F(ProgressionTest, TellsWhatAnUpgradeBrings) {
    EXPECT_EQ(ProgressionHelper::GetUpgradeForLevel(1)->price.GetCurrency(Currency::Gold), 50);
    EXPECT_TRUE(ProgressionHelper::IsEvolve(1));
    // There is no next upgrade for a level below 0 or for the last row.
    EXPECT_FALSE(ProgressionHelper::GetNextUpgrade(-1));
    EXPECT_FALSE(ProgressionHelper::GetNextUpgrade(3));
    // The upgrade after level 1 is the third row, with its gadget and the unlocking of it: two
    // changes, the first of them hidden.
    auto& withGadget = ProgressionHelper::GetNextUpgrade(1)->statChanges;
    ASSERT_EQ(withGadget.size(), 2u);
    EXPECT_TRUE(withGadget[0].hidden);
    EXPECT_FALSE(ProgressionHelper::GetUpgradeForLevel(3)->statChanges[1].hidden);
}
