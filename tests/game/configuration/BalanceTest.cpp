/*
 * Reads the game's own balance document and checks the agreements between its tables: ids that
 * have to lead to rows, progressions long enough for each level, and prices, rewards and chances
 * that fit together. The fixture parses the document for each test and holds it as const, so the
 * tests share no state and can run in any order. Its helpers answer what several tests ask, such
 * as the price behind an id or the number of different things in a reward.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/base/Color.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"

using namespace ConfigLoader;
using testing::AnyOf;
using testing::Contains;

/// What the game relies on in its own balance document, beyond what the validator tells.
class BalanceTest : public testing::Test {
protected:
    const std::shared_ptr<const ConfigData> data =
        ConfigData::Parse(Config::LoadResourceFile("Configs/GameConfig"));

    /// The highest level that a part of a machine reaches.
    size_t Highest(int MachinesProgression::* part) const {
        // Starts at 0, so a part that has no level in any row asks for no entries in a
        // progression.
        int highest = 0;
        for (const auto& row : data->machinesProgression) highest = std::max(highest, row.*part);
        return static_cast<size_t>(highest);
    }
    // The column tells which level drives the weapon. A list may be empty if the weapon has no use
    // for it, but a filled one needs a value for each level: if the column reaches 10, nine values
    // are too few.
    void ExpectWeapon(const std::string& id, int MachinesProgression::* level) const {
        const Weapons* weapon = data->GetWeapons(id);
        ASSERT_TRUE(weapon) << id;
        bool isUsed = false;
        for (auto* list :
             {&weapon->damageProgression, &weapon->durabilityProgression, &weapon->healProgression}) {
            EXPECT_TRUE(list->empty() || list->size() >= Highest(level)) << id;
            for (float value : *list) EXPECT_GT(value, 0) << id;
            isUsed |= !list->empty();
        }
        // Three empty lists pass the loop above, so a weapon without any values is caught here.
        EXPECT_TRUE(isUsed) << id;
        EXPECT_GT(weapon->reloadTime, 0) << id;
        EXPECT_GT(weapon->hitDistance, 0) << id;
    }
    // Prices have to be fixed amounts: a delta adds a random part, so two readings of the same
    // price could differ.
    const Rewards& Price(const std::string& id) const {
        const Rewards* price = data->GetRewards(id);
        EXPECT_TRUE(price) << id;
        EXPECT_EQ(price->goldDelta + price->gemsDelta, 0) << id << " is drawn anew each time it is read";
        return *price;
    }
    /// How many different things it holds.
    size_t Kinds(const std::string& id) const {
        const Rewards& row = *data->GetRewards(id);
        // Each entry of shards, gachas and cars counts by itself, noAds adds 0 or 1, and a
        // currency adds one however much there is of it. A row with two cars and 100 gold gives 3.
        size_t kinds = row.shards.size() + row.gachas.size() + row.cars.size() + (row.vip > 0) + row.noAds;
        for (int least :
             {row.goldMin, row.gemsMin, row.xpMin, row.trophiesMin, row.regularKeysMin, row.specialKeysMin})
            kinds += least != 0;
        return kinds;
    }
};

TEST_F(BalanceTest, HasOneNameForEachThing) {
    // Generic because the sections hold rows of different types. For rows without a uniqId the
    // comparison is dropped when this is compiled, so one body fits them all.
    const auto expectNames = [](const auto& rows) {
        std::set<std::string> ids;
        for (const auto& row : rows) {
            EXPECT_TRUE(ids.insert(row.id).second) << row.id;
            if constexpr (requires { row.uniqId; }) EXPECT_EQ(row.id, row.uniqId);
        }
    };
// CONFIG_SECTIONS applies the macro to each section it lists, so a section added there is checked
// without a change here, provided its rows have an id.
#define SECTION(Class, name) expectNames(data->name);
    CONFIG_SECTIONS(SECTION)
#undef SECTION
}

TEST_F(BalanceTest, WhatIsCalledByATextHasOne) {
    const Json texts = Content::ReadJson("texts/en.json");
    const auto expectTexts = [&texts](const auto& rows, auto key) {
        for (const auto& row : rows) EXPECT_TRUE(texts.contains(row.*key)) << row.id << ": " << row.*key;
    };
    expectTexts(data->machinePresets, &MachinePresets::name);
    expectTexts(data->weapons, &Weapons::name);
    expectTexts(data->competitiveLeagues, &CompetitiveLeagues::nameId);
    expectTexts(data->competitiveRooms, &CompetitiveRooms::name);
    expectTexts(data->storeItems, &StoreItems::ingameNameId);
    expectTexts(data->storeTabs, &StoreTabs::titleId);
    expectTexts(data->offers, &Offers::titleId);
    expectTexts(data->offers, &Offers::descriptionId);
}

TEST_F(BalanceTest, MachinesFightAtEveryLevel) {
    const auto& levels = data->machinesProgression;
    // The first row has index 0, so 21 rows are needed for index 20 to exist.
    ASSERT_GE(levels.size(), 21u) << "fights outside the rooms are held at level 20";
    for (const auto& machine : data->machinePresets) {
        EXPECT_GE(machine.healthProgression.size(), Highest(&MachinesProgression::hitpoints)) << machine.id;
        for (float health : machine.healthProgression) EXPECT_GT(health, 0) << machine.id;
        EXPECT_GT(machine.jump, 0);
        EXPECT_GT(machine.secondaryWeaponSlot, 1) << "the first slot holds the main weapon of " << machine.id;
        EXPECT_THAT(machine.rarity, AnyOf("Common", "Rare", "Epic", "Legendary"));
        EXPECT_THAT(machine.carClass, AnyOf("Fighter", "Sharpshooter", "Heavy"));
        ExpectWeapon(machine.mainWeapon, &MachinesProgression::weapon);
        ExpectWeapon(machine.secondaryWeapon, &MachinesProgression::gadget);
        ExpectWeapon(machine.ultimate, &MachinesProgression::ultimate);
    }
}

TEST_F(BalanceTest, EachMachineLevelGivesSomething) {
    using Level = MachinesProgression;
    const auto& levels = data->machinesProgression;
    EXPECT_GT(levels[0].shards, 0) << "every machine would be free";
    EXPECT_EQ(levels[0].hitpoints, 1);
    EXPECT_EQ(levels[0].weapon, 1);
    EXPECT_LE(levels[1].shards, 25) << "the first upgrade comes soon";

    const auto unlocks = {&Level::gadgetUnlock, &Level::dash, &Level::stomp, &Level::ultimate};
    // The member pointer is the projection, so this counts the rows in which the column is 1. None
    // would mean that no level unlocks the ability, two that it is unlocked twice.
    for (int Level::* part : unlocks)
        EXPECT_EQ(std::ranges::count(levels, 1, part), 1) << "what never is 1 is there from the start";
    // Tiers have to come as 2, 3, 4 and so on in the order of the rows; rows with tier 0 leave the
    // count alone.
    int stars = 1;
    for (size_t i = 1; i < levels.size(); ++i) {
        const Level& level = levels[i];
        EXPECT_GT(level.tier + level.hitpoints + level.weapon + level.gadget + level.ultimate, 0) << level.id;
        EXPECT_GE(level.gold, levels[i - 1].gold) << level.id;
        EXPECT_GE(level.shards, 0) << level.id;
        const auto unlocked =
            std::ranges::count_if(unlocks, [&](int Level::* part) { return level.*part == 1; });
        // The bool becomes 0 or 1, so a row with a tier unlocks exactly one ability and a row
        // without one unlocks none. With four columns to unlock, at most four evolutions fit in.
        EXPECT_EQ(unlocked, level.tier > 0) << "an evolution shows one new thing, at level " << level.id;
        if (level.tier > 0) EXPECT_EQ(level.tier, ++stars);
    }
}

TEST_F(BalanceTest, PlayersAndMachinesRise) {
    const auto& ranks = data->machinesReputationProgression;
    const auto& players = data->playerProgression;
    EXPECT_EQ(ranks[0].reputation, 0);
    EXPECT_EQ(players[0].experience, 0);
    for (size_t i = 0; i < ranks.size(); ++i) {
        // Levels start at 1 without gaps, so a level has its row at index level - 1.
        EXPECT_EQ(ranks[i].level, static_cast<int>(i) + 1);
        if (i) EXPECT_GT(ranks[i].reputation, ranks[i - 1].reputation);
        EXPECT_GE(ranks[i].machinePowerMin, 1);
        EXPECT_GE(ranks[i].machinePowerMax, ranks[i].machinePowerMin);
        EXPECT_LE(ranks[i].machinePowerMax, static_cast<int>(data->machinesProgression.size()));
        EXPECT_THAT(ranks[i].reputationWin, AnyOf(5, 9, 13));
        EXPECT_LE(ranks[i].reputationLose, 0);
    }
    for (size_t i = 0; i < players.size(); ++i) {
        EXPECT_EQ(players[i].level, static_cast<int>(i) + 1);
        if (i) EXPECT_GT(players[i].experience, players[i - 1].experience);
        EXPECT_GT(players[i].damageReduction, 0);
        EXPECT_EQ(players[i].reward.empty(), i == 0);
        if (const Rewards* reward = data->GetRewards(players[i].reward))
            for (const auto& car : reward->cars) EXPECT_EQ(car.find(':'), car.npos) << "is kept as it stands";
    }
    // The last player level has to be within reach once each machine is at the last rank. With 10
    // machines and a last rank at 2000 it may ask for 20000 at most.
    EXPECT_LE(players.back().experience,
              ranks.back().reputation * static_cast<int>(data->Settings()->presetCarIds.size()));
}

TEST_F(BalanceTest, SettingsNameWhatIsThere) {
    const Settings& settings = *data->Settings();
    for (const auto& id : settings.presetCarIds) EXPECT_TRUE(data->GetMachinePresets(id)) << id;
    // A set drops repeated ids, so equal sizes mean there are none.
    EXPECT_EQ(std::set(settings.presetCarIds.begin(), settings.presetCarIds.end()).size(),
              settings.presetCarIds.size());
    // Together with the first loop this makes the settings and machinePresets name the same
    // machines.
    for (const auto& machine : data->machinePresets)
        EXPECT_THAT(settings.presetCarIds, Contains(machine.id)) << "no player meets it";
    for (const auto& id : settings.startingCars) EXPECT_THAT(settings.presetCarIds, Contains(id));
    EXPECT_THAT(settings.startingCars, Contains(settings.presetCarIds[0])) << "the first one is selected";
    for (const auto& id : settings.arenaIds) EXPECT_TRUE(data->GetArenas(id)) << id;
    EXPECT_GT(settings.regularKeysRegenerationRate, 0);
    EXPECT_LT(settings.gravity, 0);
    // These two are asked for by code and not only by rooms, so checking the rooms alone wouldn't
    // show that one is missing.
    for (const char* id : {"city", "harbour"}) ASSERT_TRUE(data->GetArenaBackgrounds(id));
    for (const auto& background : data->arenaBackgrounds)
        EXPECT_TRUE(Color::Parse(background.backgroundColor));
    EXPECT_TRUE(data->GetArenas("pit"));
    EXPECT_EQ(EnumNamed<Versions>(data->Version()->version), ApplicationSettings::version);
}

TEST_F(BalanceTest, PlayersMeetEveryArenaAndBackground) {
    std::set<std::string> met = {"city", "harbour", "DebugBackground1", "DebugBackground2"};  // by code
    // The check goes both ways: what a room names has to exist, and what exists has to be named by
    // a room or be in the set from the start.
    for (const auto& room : data->competitiveRooms) {
        for (const auto& id : room.arenas) EXPECT_TRUE(data->GetArenas(id)) << id;
        EXPECT_TRUE(data->GetArenaBackgrounds(room.background)) << room.background;
        met.insert(room.arenas.begin(), room.arenas.end());
        met.insert(room.background);
    }
    const auto expectMet = [&met](const auto& rows) {
        for (const auto& row : rows)
            EXPECT_THAT(met, Contains(row.id)) << "no room in competitiveRooms.json has it";
    };
    expectMet(data->arenas);
    expectMet(data->arenaBackgrounds);
}

TEST_F(BalanceTest, RoomsFindOpponents) {
    const char* rarities[] = {"Common", "Rare", "Epic", "Legendary"};
    EXPECT_EQ(data->competitiveRooms[0].unlockReputation, 0);
    for (size_t i = 0; i < data->competitiveRooms.size(); ++i) {
        const CompetitiveRooms& room = data->competitiveRooms[i];
        EXPECT_EQ(room.roomId, static_cast<int>(i) + 1);
        // The chances are stored in the order of the names above. A rarity that can be drawn needs
        // at least one machine, or there would be no opponent to pick.
        for (size_t rarity = 0; rarity < 4; ++rarity)
            if (room.raritiesChances[rarity] > 0)
                EXPECT_TRUE(
                    std::ranges::count(data->machinePresets, rarities[rarity], &MachinePresets::rarity));
        // The right side becomes 0 or 1. A free room gives 0 == 0 and a fee of 100 gold 1 == 1,
        // while gold with gems would give 2 against 1, and gems alone 1 against 0.
        EXPECT_EQ(Kinds(room.entryFee), Price(room.entryFee).goldMin > 0) << "fees are paid in gold";
        if (i) EXPECT_GT(room.unlockReputation, data->competitiveRooms[i - 1].unlockReputation);
        EXPECT_GT(data->GetRewards(room.winReward)->goldMin, Price(room.entryFee).goldMin);
    }
}

TEST_F(BalanceTest, LeaguesFollowEachOther) {
    EXPECT_EQ(data->competitiveLeagues.front().id, "bronze_1");
    EXPECT_EQ(data->competitiveLeagues.front().demotionCount, 0);
    EXPECT_EQ(data->competitiveLeagues.back().promotionCount, 0);
    for (const auto& league : data->competitiveLeagues) {
        EXPECT_TRUE(std::ranges::is_sorted(league.rewardLimits));
        // The limits are sorted, so the last one speaks for all: no reward may be meant for a
        // place that the bucket doesn't have.
        EXPECT_LE(league.rewardLimits.back(), league.bucketSize);
        // Otherwise one player could be among those who rise and those who fall. In a bucket of 30
        // with 10 rising, at most 20 may fall.
        EXPECT_LE(league.promotionCount + league.demotionCount, league.bucketSize);
    }
}

TEST_F(BalanceTest, BoxesHoldWhatTheyShould) {
    ASSERT_TRUE(data->GetGacha("free_box"));
    EXPECT_GT(data->GetGacha("free_box")->timer, 0);
    for (const auto& box : data->gacha) {
        EXPECT_THAT(box.place, AnyOf("Store", "MainMenu", "Leagues", "WeeklyLeagues", "PowerRoad", "Offers"));
        // Static rewards must not be marked as dynamic; the dynamic ones are drawn and need a
        // chance above 0 to ever come up.
        for (const auto& id : box.staticRewards) EXPECT_FALSE(data->GetRewards(id)->isDynamic) << id;
        for (auto* choices : {&box.dynamicRewards0, &box.dynamicRewards1, &box.dynamicRewards2})
            for (const auto& id : *choices) {
                EXPECT_TRUE(data->GetRewards(id)->isDynamic) << id;
                EXPECT_GT(data->GetRewards(id)->chance, 0) << id;
                EXPECT_FALSE(data->GetRewards(id)->noAds) << id;
            }
        // The count includes the box itself, so 1 means that no other box has the same type.
        EXPECT_EQ(std::ranges::count(data->gacha, box.analyticsType, &Gacha::analyticsType), 1) << box.id;
    }
    // The menu offers a box for each kind of key.
    for (int Gacha::* keys : {&Gacha::keys, &Gacha::specialKeys})
        EXPECT_TRUE(std::ranges::any_of(
            data->gacha, [&](const Gacha& box) { return box.place == "MainMenu" && box.*keys > 0; }));
}

TEST_F(BalanceTest, PrizesAndGiftsFitOnOneCard) {
    const Ads& ads = *data->Ads();
    // A card shows one kind of thing, so a prize of gold and a car would fail with 2.
    EXPECT_EQ(Kinds(ads.topPrize), 1u);
    for (auto* pool : {&ads.prizePoolMidTier, &ads.prizePool, &ads.dailyGiftRewardList})
        for (const auto& id : *pool) EXPECT_EQ(Kinds(id), 1u) << id;
    EXPECT_LE(ads.interstitialsMinFights, ads.interstitialsMaxFights);
    for (const auto& row : data->shards) {
        EXPECT_GT(row.minCount + row.deltaCount, 0) << row.id;
        EXPECT_TRUE(row.carId.empty() || data->GetMachinePresets(row.carId)) << row.id;
    }
}

TEST_F(BalanceTest, TheShopSellsWhatExists) {
    int dearest = 0;
    int largestPack = 0;
    EXPECT_EQ(std::ranges::count(data->storeTabs, true, &StoreTabs::isActiveByDefault), 1);
    for (const auto& item : data->storeItems) {
        EXPECT_TRUE(data->GetStorePurchases(item.purchaseId)) << item.id;
        EXPECT_TRUE(data->GetStoreTabs(item.tabId)) << item.id;
        EXPECT_TRUE(item.lackOfferId.empty() || data->GetStoreItems(item.lackOfferId)) << item.id;
        EXPECT_EQ(data->GetStorePurchases(item.purchaseId)->type == "InGame", item.isGameInApp) << item.id;
        if (item.isSpecialOffer) {
            EXPECT_EQ(std::ranges::count(data->offers, item.id, &Offers::storeItemId), 1);
            EXPECT_FALSE(item.isGameInApp) << item.id;
        }
        if (!item.inGamePrice.empty()) dearest = std::max(dearest, Price(item.inGamePrice).gemsMin);
        if (item.tabId != "Gems") continue;
        // Each pack is compared with the one before, so the order of the rows matters. Starting
        // from 0, the first pack has to hold gems at all.
        EXPECT_GT(Price(item.rewardId).gemsMin, largestPack) << "packs rise";
        largestPack = Price(item.rewardId).gemsMin;
    }
    // One pack has to be enough for the dearest item: if that costs 500 gems, the largest pack
    // needs at least 500.
    EXPECT_GE(largestPack, dearest);
    for (const auto& offer : data->offers) {
        EXPECT_TRUE(data->GetStoreItems(offer.storeItemId)) << offer.id;
        EXPECT_LT(offer.discount, 100) << offer.id;
    }
    EXPECT_TRUE(data->GetStoreItems(data->Ads()->noAdsStoreId));
    const auto period = [&](const std::string& id) {
        return data->GetRewards(data->GetStoreItems(id)->rewardId)->vip.secondsValue;
    };
    EXPECT_GT(period(data->VIP()->storeId1), 0);
    EXPECT_GT(period(data->VIP()->storeId2), period(data->VIP()->storeId1));
    EXPECT_TRUE(data->CurrencyConversion()->isValid());
    EXPECT_GE(data->CurrencyConversion()->conversionRate, 1);
}

TEST_F(BalanceTest, BotsGetBetterWithTheirLevel) {
    const AI& ai = *data->AI();
    struct {
        const char* name;
        float first, last, factor;
    } curves[] = {
        {"death wall", ai.distanceFromDeathWallMin, ai.distanceFromDeathWallMax,
         ai.distanceFromDeathWallMult},
        {"grenades", ai.grenadeEstimationMin, ai.grenadeEstimationMax, ai.grenadeEstimationMult},
        {"notice", ai.noticeTimeMin, ai.noticeTimeMax, ai.noticeTimeCoefficient},
        {"shoot delay", ai.shootDelayStart, ai.shootDelayEnd, ai.shootDelayMult},
        {"charge", ai.chargeWeaponErrorStart, ai.chargeWeaponErrorEnd, ai.chargeWeaponErrorMult},
        {"jump", ai.jumpToShootChanceMin, ai.jumpToShootChanceMax, ai.jumpToShootChanceMult},
        {"ultimate", ai.ultimateUseChanceMin, ai.ultimateUseChanceMax, ai.ultimateUseChanceMult},
        {"shield", ai.shieldActivationErrorStart, ai.shieldActivationErrorEnd, ai.shieldActivationErrorMult},
        {"heal", ai.chanceToHealMinDamageMin, ai.chanceToHealMinDamageMax, ai.chanceToHealMinDamageMult},
        {"stomp", ai.stompCooldownStart, ai.stompCooldownEnd, ai.stompCooldownMult},
        {"dash", ai.dashInurgentCooldownStart, ai.dashInurgentCooldownEnd, ai.dashInurgentCooldownMult},
        {"urgent dash", ai.dashUrgentCooldownStart, ai.dashUrgentCooldownEnd, ai.dashUrgentCooldownMult},
    };
    for (auto& curve : curves) {
        EXPECT_GT(curve.first, 0) << curve.name;
        EXPECT_GT(curve.factor, 0) << curve.name;
        // The factor has to lead from the first value towards the last: above 1 when the value
        // rises, below it when the value falls. From 2 to 0.5 a factor of 0.9 fits, while 1.1
        // would lead away from the goal.
        EXPECT_EQ(curve.factor > 1, curve.last > curve.first) << curve.name << " never gets there";
    }
}
