/*
 * Checks the garage's rules for shards, unlocking, levels, reputation and saved progress against a
 * small set of rows instead of the full configuration. Each test starts from the same five
 * machines, of which the player owns Cart and Van, and may patch the rows with UseRows. The tests
 * then call the managers directly and compare amounts, as the screen plays no part in the rules.
 * Machines and progress are shared state that the calls change, so later lines in a test build on
 * what earlier ones left.
 */
#include <gmock/gmock.h>

#include <climits>
#include <nlohmann/json.hpp>

#include "engine/device/DeviceFacts.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/player/Player.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"

using Cars::Rarity;
using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

class GarageRulesTest : public ScreenTest {
protected:
    GarageRulesTest() {
        Start();
        UseRows();
        // Bus, Jet and Ufo stay locked, which the tests of dealing and unlocking depend on.
        progress().playerUnlockedCars = {"Cart", "Van"};
    }

    // Shards cost 20 to unlock a machine, 10 for level 1 and 12 for level 2, which is the last.
    // Ghost is listed in the settings but has no preset. The changes are a JSON merge patch, which
    // replaces an array as a whole, so a changed table has to be given with all its rows.
    static void UseRows(const char* changes = "{}") {
        Json rows = Json::parse(R"({
            "settings": [{ "id": "settings", "presetCarIds": ["Cart", "Van", "Bus", "Jet", "Ufo", "Ghost"] }],
            "machinePresets": [
                { "id": "Cart", "uniqId": "Cart", "rarity": "Common" }, { "id": "Van", "uniqId": "Van", "rarity": "Common" },
                { "id": "Bus", "uniqId": "Bus", "rarity": "Common" }, { "id": "Jet", "uniqId": "Jet", "rarity": "Rare" },
                { "id": "Ufo", "uniqId": "Ufo", "rarity": "Epic" }],
            "machinesProgression": [{ "id": "1", "shards": 20 }, { "id": "2", "shards": 10 }, { "id": "3", "shards": 12 }],
            "machinesReputationProgression": [{ "id": "1", "level": 1 }, { "id": "2", "level": 2, "reputation": 2000000000 }],
            "playerProgression": [{ "id": "1", "level": 1 }, { "id": "2", "level": 2, "experience": 10, "reward": "jet" }],
            "rewards": [{ "id": "jet", "cars": ["Jet:2"] }] })");
        rows.merge_patch(Json::parse(changes));
        // Hears the complaints about tables that these short rows lack, and lives only until this
        // method ends, so a test's own log starts empty.
        HeardLog complaintsOfAllThatIsLeftOut;
        Config::Instance()->UpdateConfig(rows.dump());
        // Raised after the update, so that those who listen read the new rows.
        EventManager::Raise(ConfigChanged());
    }
    static PlayerProgress& progress() { return Player::progress(); }
    // Sets the count directly, past the limit that ApplyShard keeps, and also works for a machine
    // that the player does not own.
    static void Hold(const char* carId, int shards) { Player::cars().CreateAndGetData(carId).shards(shards); }
    /// The machines that so many single shards of a rarity go to; one that repeats stands there twice.
    static std::vector<std::string> Deal(Rarity rarity, size_t entries, std::optional<float> chance) {
        std::vector<std::string> cars;
        // A shard with a count of 2 becomes two entries, so the tests need not care whether equal
        // draws were joined into one.
        for (const Shard& shard :
             CarsManager::ResolveShards({}, std::vector(entries, DynamicShard(rarity, 1)), chance))
            cars.insert(cars.end(), static_cast<size_t>(shard.count()), shard.carId());
        return cars;
    }
};

TEST_F(GarageRulesTest, AMachineKeepsOnlyTheShardsThatItCanUseAndIsPaidOnceForTheRest) {
    // Cart is owned at level 0 and can still use 10 + 12 = 22 shards. Of 30 it keeps 22, and 8 are
    // returned to be paid for.
    EXPECT_EQ(CarsManager::ApplyShard({"Cart", 30}, "test"), 8);
    EXPECT_EQ(CarsManager::GetCarShards("Cart"), 22);

    CarsManager::SetCarLevel("Van", 2);
    Hold("Van", 7);
    // At the last level nothing can be used, so the 7 held shards are returned with the 10 new
    // ones. They are gone after that, and the next call returns just its own 10.
    EXPECT_EQ(CarsManager::ApplyShard({"Van", 10}, "test"), 17);
    EXPECT_EQ(CarsManager::ApplyShard({"Van", 10}, "test"), 10);

    CarsManager::SetCarLevel("Van", 9);
    EXPECT_EQ(CarsManager::GetOverflowShards("Van", 5), 5) << "above the last row";
    EXPECT_EQ(UpgradeManager::GetMaxAvailableLevelWithParts(5, "Van"), 9);
    // 19 shards do not pay the 20 for unlocking, which gives -1. With 41 the machine is unlocked
    // and reaches level 1 for 30, and the 11 left are one short of level 2.
    EXPECT_EQ(UpgradeManager::GetMaxAvailableLevelWithParts(19, "Bus"), -1);
    EXPECT_EQ(UpgradeManager::GetMaxAvailableLevelWithParts(41, "Bus"), 1);
}

TEST_F(GarageRulesTest, ShardsRepeatAMachineOnlyWhenNoOtherIsLeft) {
    std::set<std::string> firstPicks;
    // The draw is random, so the rules have to hold in each of many rolls, and these are also
    // enough for every first pick to turn up.
    for (int roll = 0; roll < 200; ++roll) {
        ASSERT_THAT(Deal(Rarity::Common, 3, {}), UnorderedElementsAre("Cart", "Van", "Bus"));
        // A chance of 1 draws from the owned machines, so Bus is left out.
        ASSERT_THAT(Deal(Rarity::Common, 2, 1.0f), UnorderedElementsAre("Cart", "Van"));
        // A chance of 0 draws from the locked ones. Ufo is the only Epic, so the draw steps down
        // to Jet and then to Bus, which repeats because no other locked machine is left.
        ASSERT_THAT(Deal(Rarity::Epic, 4, 0.0f), ElementsAre("Ufo", "Jet", "Bus", "Bus"));
        firstPicks.insert(Deal(Rarity::Common, 1, 0.5f).front());
    }
    EXPECT_THAT(firstPicks, UnorderedElementsAre("Cart", "Van", "Bus"));
    EXPECT_THAT(Deal(Rarity::Epic, 2, {}), ElementsAre("Ufo", "Ufo")) << "no chance, no stepping down";

    // Bus is now full. Although a chance of 0 asks for a locked machine, the shard goes to an
    // owned one that can still use it.
    CarsManager::SetCarLevel("Bus", 2);
    EXPECT_THAT(Deal(Rarity::Common, 1, 0.0f), ElementsAre(AnyOf("Cart", "Van")));

    // With this setting Ufo repeats where the draw stepped down to Jet before. The new list also
    // leaves no Common machine, which the next check needs.
    UseRows(
        R"({ "settings": [{ "id": "settings", "presetCarIds": ["Jet", "Ufo"], "allowPartsRepetitionInHigherTiers": true }] })");
    EXPECT_THAT(Deal(Rarity::Epic, 2, 0.0f), ElementsAre("Ufo", "Ufo"));
    HeardLog log;
    // A shard with a fixed machine passes through unchanged, while the draw that finds no machine
    // is dropped with a complaint.
    EXPECT_THAT(CarsManager::ResolveShards({{"Ufo", 3}}, {{Rarity::Common, 5}}, 1.0f),
                ElementsAre(Shard("Ufo", 3)));
    EXPECT_THAT(log.lines, ElementsAre("Not enough cars with rarity Common"));
}

TEST_F(GarageRulesTest, NoShardsAreLostWhenMachinesAreFull) {
    progress().playerUnlockedCars = {"Cart", "Van", "Bus", "Jet", "Ufo"};
    // A draw steps down to a machine with room but not up: with only Bus free, an Epic draw gives
    // Bus three times, while a Common draw with all Common ones full stays with them. When nothing
    // at or below the rarity has room, its own full machines are dealt, so that the shards still
    // come out.
    const struct {
        std::vector<const char*> full;
        Rarity drawn;
        testing::Matcher<std::vector<std::string>> dealt;
    } cases[] = {
        {{"Cart", "Van", "Bus"}, Rarity::Common, UnorderedElementsAre("Cart", "Van", "Bus")},
        {{"Cart", "Van", "Bus"}, Rarity::Rare, ElementsAre("Jet", "Jet", "Jet")},
        {{"Cart", "Van", "Bus", "Jet"}, Rarity::Epic, ElementsAre("Ufo", "Ufo", "Ufo")},
        {{"Cart", "Van", "Jet", "Ufo"}, Rarity::Epic, ElementsAre("Bus", "Bus", "Bus")},
        {{"Cart", "Van", "Bus", "Jet", "Ufo"}, Rarity::Common, UnorderedElementsAre("Cart", "Van", "Bus")},
        {{"Cart", "Van", "Bus", "Jet", "Ufo"}, Rarity::Epic, ElementsAre("Ufo", "Ufo", "Ufo")},
    };
    for (auto& [full, drawn, dealt] : cases) {
        // Sets every machine anew, to the last level or to 0, so that no case inherits a full
        // machine from the one before.
        for (const std::string& id : progress().playerUnlockedCars)
            CarsManager::SetCarLevel(id, std::ranges::count(full, id) ? 2 : 0);
        // All machines are owned here, so the chance has nothing to choose between and both ends
        // must deal alike.
        for (float chance : {0.0f, 1.0f})
            EXPECT_THAT(Deal(drawn, 3, chance), dealt) << full.size() << " full, chance " << chance;
    }
}

TEST_F(GarageRulesTest, ShardsUnlockWithAShowAndReachedLevelsWithout) {
    EXPECT_FALSE(progress().hasCarsToUnlock());
    Hold("Bus", 23);
    Hold("Ghost", 40);
    CarsManager::AddReputation("Cart", 10);
    // Reaches level 2, whose reward is Jet. It joins the owned machines before Bus does, and
    // without being in the list of those to show.
    PlayerLevels::experience(10);
    EXPECT_TRUE(progress().hasCarsToUnlock());

    HeardLog log;
    EXPECT_THAT(progress().PopNewUnlockedCars(), ElementsAre("Bus"));
    EXPECT_THAT(progress().playerUnlockedCars, ElementsAre("Cart", "Van", "Jet", "Bus"));
    // Unlocking takes 20 of the 23 shards. Ghost keeps its 40, as a machine without a preset is
    // not unlocked but complained about.
    EXPECT_EQ(CarsManager::GetCarShards("Bus"), 3);
    EXPECT_EQ(CarsManager::GetCarShards("Ghost"), 40);
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("Ghost")));
    EXPECT_FALSE(progress().hasCarsToUnlock());
}

TEST_F(GarageRulesTest, OldExperienceIsSharedOutByLevel) {
    progress().playerUnlockedCars.push_back("Bus");
    CarsManager::SetCarLevel("Van", 1);
    CarsManager::SetCarLevel("Bus", 7);
    // Each machine's share goes by its level plus one, after Bus was brought down from 7 to 2:
    // weights 1, 2 and 3 of 6. That gives 166, 333 and 500, and the last one also gets the 1 lost
    // in rounding, so all 1000 arrive.
    progress().currencies[Currency::Xp] = 1000;
    EXPECT_TRUE(progress().Validate());
    EXPECT_EQ(CarsManager::GetCarLevel("Bus"), 2);
    EXPECT_EQ(CarsManager::GetCarReputation("Cart"), 166);
    EXPECT_EQ(CarsManager::GetCarReputation("Van"), 333);
    EXPECT_EQ(CarsManager::GetCarReputation("Bus"), 501);
    EXPECT_EQ(progress().currencies[Currency::Xp], 0);
}

TEST_F(GarageRulesTest, TheSaveRemembersTheNewestVersion) {
    std::string own = std::exchange(DeviceFacts::Own().version, "1.10");
    // Versions are compared by number, so 1.10 is newer than 1.9.5. An equal one keeps its saved
    // spelling, a newer one is kept with a complaint, and one that cannot be read gives way to the
    // device's own.
    struct {
        const char *saved, *kept;
        size_t complaints;
    } cases[] = {{"", "1.10", 0},   {"1.9.5", "1.10", 0}, {"1.10.0", "1.10.0", 0},
                 {"2.0", "2.0", 1}, {"1.x", "1.10", 1},   {"3.", "1.10", 1}};
    for (auto [saved, kept, complaints] : cases) {
        HeardLog log;
        progress().lastPlayedVersion = saved;
        progress().ValidateAppVersion();
        EXPECT_EQ(progress().lastPlayedVersion, kept);
        EXPECT_EQ(log.lines.size(), complaints) << saved;
    }
    // The device's facts are shared with later tests, so the loop above uses only EXPECT, which
    // lets the test get this far.
    DeviceFacts::Own().version = own;
}

TEST_F(GarageRulesTest, WithoutRowsNoLevelIsLostAndNothingIsGivenAway) {
    CarsManager::SetCarLevel("Van", 2);
    // Without rows there is no last level to bring Van down to, no price at which a machine could
    // unlock, and no use for a shard, so all 5 are returned.
    UseRows(R"({ "machinesProgression": [], "playerProgression": [] })");
    progress().Validate();
    EXPECT_EQ(CarsManager::GetCarLevel("Van"), 2);
    EXPECT_THAT(progress().PopNewUnlockedCars(), IsEmpty());
    EXPECT_EQ(CarsManager::GetOverflowShards("Cart", 5), 5);
    EXPECT_EQ(PlayerLevels::GetProgressToNextReward(), 0);
}

TEST_F(GarageRulesTest, ReputationAndLevelsStopAtTheirLimits) {
    // Each amount stops at the last row's 2000000000, even when more is added to a full one. Cart
    // and Van together would make 4000000000, so the total stops at INT_MAX.
    for (const char* id : {"Cart", "Cart", "Van"}) CarsManager::AddReputation(id, INT_MAX);
    EXPECT_EQ(CarsManager::GetCarReputation("Cart"), 2000000000);
    EXPECT_EQ(CarsManager::GetTotalCarReputation(), INT_MAX);
    CarsManager::SetCarLevel("Cart", -1);
    EXPECT_EQ(CarsManager::GetCarLevel("Cart"), 0);
}
