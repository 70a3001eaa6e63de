/*
 * Builds the map of properties that goes with analytics events. GetGlobalProperties fills the
 * controller's globalProperties in place: the device's facts once, the player's state, totals and
 * streaks at every full pass, and the cars' numbers from a cache that UpdateCarsInfo renews. The
 * Set helpers each write one group of keys from the save, the wallet and other game services. Box
 * counts come from UpdateBoxesInfo, which also keeps the save's timestamps of available boxes up
 * to date. Keys are overwritten but not removed here, so a key stays once it has been set.
 */
#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/LongLines.h"
#include "engine/base/Utf8.h"
#include "engine/device/DeviceFacts.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/assembly/ProgressionHelper.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/Device.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/vip/SubscriptionsController.h"

namespace {

int Count(const auto& collection) {
    return static_cast<int>(collection.size());
}

void SetDevice(ValueMap& to) {
    const DeviceFacts& device = DeviceFacts::Own();
    // This key also tells GetGlobalProperties that the device's part has been done.
    to["uuid"] = device.id;
    to["platform"] = device.platform;
    to["os_name"] = Device::GetOSName();
    to["os_version"] = Device::GetOSVersion();
    to["device_brand"] = Device::GetBrand();
    to["device_manufacturer"] = Device::GetManufacturer();
    to["device_type"] = Device::GetDeviceType();
    to["device_model"] = Device::GetModel();
    to["device_language"] = device.language;
}

void SetPlayer(ValueMap& to) {
    const PlayerProgress& progress = Player::progress();
    const auto* version = Config::Data()->Version();
    const auto* level = PlayerLevels::current();
    to["nickname"] = Player::passport().name;
    to["coppa_age"] = Player::passport().ageRange;
    // The numbers 1, 4 and 2 become "1.4.2". Without a version the key is still there, with an
    // empty value that the log shows as null.
    to["config"] =
        version ? Value(Format("{0}.{1}.{2}", version->major, version->minor, version->patch)) : Value();
    to["cars_unlocked"] = Count(progress.playerUnlockedCars);
    // In the keys, "soft" stands for gold and "hard" for gems.
    to["current_soft"] = CurrencyManager::GetCurrency(Currency::Gold);
    to["current_hard"] = CurrencyManager::GetCurrency(Currency::Gems);
    to["current_reputation"] = CarsManager::GetTotalCarReputation();
    to["level_reputation"] = level ? level->level : 0;
    to["max_trophies_gained"] = progress.maxTrophiesReached();
}

void SetTotals(ValueMap& to, const AnalyticsData& data) {
    to["max_car_level"] = data.max_car_level;
    to["league_fights_played"] = data.league_fights_played;
    to["total_soft_spent"] = data.total_soft_spent;
    to["total_soft_got"] = data.total_soft_got;
    to["total_hard_spent"] = data.total_hard_spent;
    // Free and paid gems together, such as 30 and 20 giving 50. Both parts are also sent on their
    // own below.
    to["total_hard_got"] = Amounts::Sum(data.total_free_hard_got, data.total_paid_hard_got);
    to["power_roads_completed"] = data.power_roads_completed;
    // The id counts from zero: a player at campaign 0 is reported with one road played.
    to["power_roads_played"] = Player::progress().currentCampaignId + 1;
    to["zones_completed"] = data.zonesCompleted;
    to["zones_played"] = data.zonesPlayed;
    to["total_powerroad_fights"] = data.campaign_fights;
    to["total_competitive_league_fights"] = data.competitive_league_fights;
    to["total_fights_overall"] = data.TotalFights();
    to["total_cars_upgraded"] = data.total_cars_upgraded;
    to["evolutions_made"] = data.evolutions_made;
    to["total_upgrades"] = data.total_upgrades;
    to["total_free_hard_got"] = data.total_free_hard_got;
    to["total_paid_hard_got"] = data.total_paid_hard_got;
    to["total_repair_used"] = data.total_repair_used;
    to["total_replace_used"] = data.total_replace_used;
    to["cars_tried"] = Count(data.carsTriedAtLeastOnce);
    to["money_spent"] = data.money_spent;
    to["purchases_number"] = data.real_purchases_number;
}

void SetKeys(ValueMap& to, const AnalyticsData& data) {
    to["current_regular_keys"] = CurrencyManager::GetCurrency(Currency::GachaRegularKey);
    to["current_special_keys"] = CurrencyManager::GetCurrency(Currency::GachaSpecialKey);
    to["total_regular_keys"] = data.total_regular_keys;
    to["total_special_keys"] = data.total_special_keys;
    to["regular_keys_spent"] = data.regular_keys_spent;
    to["special_keys_spent"] = data.special_keys_spent;
    to["keys_from_limit"] = CurrencyManager::GetRegularKeySlots();
}

// Each mode has its own counters under its own suffix. The keys without a suffix, such as
// "wins_in_a_row", are those of the rooms and not a sum over the modes.
void SetStreaks(ValueMap& to, const AnalyticsData& data) {
    to["losses_in_a_row_campaign"] = data.lossesInARowCampaign;
    to["wins_in_a_row_campaign"] = data.winsInARowCampaign;
    to["total_wins_campaign"] = data.totalWinsCampaign;
    to["total_losses_campaign"] = data.totalLossesCampaign;
    to["max_wins_in_a_row_campaign"] = data.maxWinsInARowCampaign;
    to["max_losses_in_a_row_campaign"] = data.maxLossesInARowCampaign;
    to["losses_in_a_row_leagues"] = data.lossesInARowLeagues;
    to["wins_in_a_row_leagues"] = data.winsInARowLeagues;
    to["total_wins_leagues"] = data.totalWinsLeagues;
    to["total_losses_leagues"] = data.totalLossesLeagues;
    to["max_wins_in_a_row_leagues"] = data.maxWinsInARowLeagues;
    to["max_losses_in_a_row_leagues"] = data.maxLossesInARowLeagues;
    to["losses_in_a_row_trophy"] = data.lossesInARowTrophy;
    to["wins_in_a_row_trophy"] = data.winsInARowTrophy;
    to["total_wins_trophy"] = data.totalWinsTrophy;
    to["total_losses_trophy"] = data.totalLossesTrophy;
    to["max_wins_in_a_row_trophy"] = data.maxWinsInARowTrophy;
    to["max_losses_in_a_row_trophy"] = data.maxLossesInARowTrophy;
    to["wins_in_a_row"] = data.winsInARowRooms;
    to["losses_in_a_row"] = data.lossesInARowRooms;
    to["max_wins_in_a_row"] = data.maxWinsInARowRooms;
    to["max_losses_in_a_row"] = data.maxLossesInARowRooms;
}

void SetStanding(ValueMap& to, const AnalyticsData& data) {
    to["vip_active"] = SubscriptionsController::IsActive(Subscription::VipStatus);
    to["vip_purchases"] = data.vipBought;
    // Position 0 is sent as place 1.
    to["tournament_leaderboard_place"] = CompetitiveLeagueController::playerPosition() + 1;
    if (auto league = CompetitiveLeagueController::currentLeague())
        to["league_level"] = league->analyticsId();
}

void SetAds(ValueMap& to, const Ads& ads) {
    to["ads_total"] = ads.ads_total();
    to["ads_rewarded"] = ads.ads_rewarded;
    to["ads_forced"] = ads.ads_forced;
    to["idfa_permission"] = ads.consentGiven;
    to["prize_machine_used"] = ads.prize_machine_used;
    to["prize_machine_rewards"] = ads.prize_machine_rewards;
    to["ads_double_reward"] = ads.doubleRewardCount;
    to["ads_additional_reward"] = ads.additionalRewardCount;
    to["ads_daily_reward"] = ads.dailyRewardWatchedCount;
    to["ads_prize_machine"] = ads.prizeMachineCount;
    to["ads_restore"] = ads.restoreRepCount;
    to["ads_free_box"] = ads.freeBoxAdCount;
    to["no_ads_offer"] = ads.noAdsPurchased;
}

/// How many of a box the player can afford. The save remembers since when.
int Stamp(const Gacha::GachaBox& box) {
    int count = box.progress().availableBoxesCount;
    // Only a changed count sets a new time. Going from 2 boxes to 3 does so, while finding 2 again
    // leaves the earlier time alone, however often this is called.
    if (Player::analytics().GetGachaInfo(box.id()).availableCount != count)
        Player::analytics().SetGachaAvailableTimestamp(box.id(), count);
    return count;
}

const char* GetUpgradeStatus(UpgradeManager::UpgradeStatus status) {
    // The number of the status is the index, so the texts must keep the order of UpgradeStatus,
    // and a new status needs its text at the matching place.
    constexpr const char* texts[] = {"coins_lack", "max_level", "shards_lack", "upgrade_avaliable"};
    return texts[static_cast<int>(status)];
}

/// As told of a machine that the player doesn't own, and of the best when he owns none.
struct CarNumbers {
    int level = 0;
    int power = 0;
    // Below zero, so that a tier of 0 on an owned car still differs from a car that isn't owned
    // and wins the comparison for "max_tier".
    int tier = -1;
    int rank = 0;
    int reputation = 0;
};

// Level and rank are raised by one, so an owned car at level 0 is sent as 1, and 0 is left for
// cars that aren't owned. The stars are looked up with the level as it was before that. The values
// are given by position and must follow the order of the fields in CarNumbers.
CarNumbers NumbersOf(const std::string& carId) {
    int level = CarsManager::GetCarLevel(carId);
    return {level + 1, CarHelper::GetCarPower(carId),
            ProgressionHelper::GetStatAtLevel(level, ProgressionHelper::StatType::Stars),
            CarsManager::GetZeroBasedCarRank(carId) + 1, CarsManager::GetCarReputation(carId)};
}

}  // namespace

// Returns the controller's own map, not a copy: a later call changes what an earlier caller still
// refers to.
const ValueMap& AnalyticsController::GetGlobalProperties() {
    ValueMap& to = globalProperties;
    // While this flag is set the map goes out as it was last filled, with nothing computed anew.
    if (m_isRouting) return to;
    const AnalyticsData& data = Player::analytics();
    // SetDevice writes "uuid", so this block runs for the first full pass only.
    // "cars_played_session" depends on that: set to 0 at every pass, it would lose what was
    // counted since.
    if (!to.Has("uuid")) {
        SetDevice(to);
        to["cars_played_session"] = 0;
        UpdateBoxesInfo();
    }
    to["push_enabled"] = m_pushEnabled;
    SetPlayer(to);
    SetTotals(to, data);
    SetKeys(to, data);
    SetStreaks(to, data);
    SetStanding(to, data);
    SetAds(to, Player::ads());
    const std::string& selected = Player::progress().campaignSelectedCar;
    // No selected car is sent as -1, which keeps it apart from a real power.
    to["current_car_power"] = selected.empty() ? -1 : CarHelper::GetCarPower(selected);

    if (!m_cachedCarsInfo) {
        // In this order: the rooms' events come through here again.
        UpdateCarsInfo();
        // By now m_cachedCarsInfo holds a value, so a nested call of GetGlobalProperties skips
        // this block and the nesting ends. Called first, this would lead into itself again and
        // again.
        UpdateRoomsInfo();
    }
    // The list holds pointers because a list of the maps themselves would copy both. The optional
    // may be dereferenced, since the block above has filled it if it was empty.
    for (const ValueMap* cached : {&*m_cachedCarsInfo, &m_unlockedCarsByClass})
        for (auto& [key, value] : *cached) to[key] = value;
    // Without an idfa the key isn't written, rather than sent as an empty text.
    if (!Player::passport().idfa.empty()) to["idfa"] = Player::passport().idfa;
    // Music and sound are sent as the numbers 1 and 0, not as booleans.
    to["music_on"] = Player::preferences()._musicIsOn ? 1 : 0;
    to["sound_on"] = Player::preferences()._soundIsOn ? 1 : 0;
    if (ApplicationSettings::configuration != Configuration::Production) LogGlobalProperties();
    to["total_gold_earned"] = data.total_gold_earned;
    return to;
}

// A box of type "gold" in the main menu gives "gold_boxes_available" and "gold_boxes", one in the
// store "paid_gold_boxes". The prefix keeps the store's count from replacing that of the main
// menu.
void AnalyticsController::UpdateBoxesInfo() {
    auto opened = [](const Gacha::Box& box) {
        return Player::analytics().GetGachaInfo(box->id()).openedCount;
    };
    for (auto& box : GachaManager::GetGachaBoxesForPlace(GachaPlace::MainMenu)) {
        globalProperties[box->analyticsType() + "_boxes_available"] = Stamp(*box);
        globalProperties[box->analyticsType() + "_boxes"] = opened(box);
    }
    for (auto& box : GachaManager::GetGachaBoxesForPlace(GachaPlace::Store)) {
        // Called for the timestamp alone; the free box gets no property here, and the count that
        // comes back is not used.
        if (box->id() == "free_box")
            Stamp(*box);
        else
            globalProperties["paid_" + box->analyticsType() + "_boxes"] = opened(box);
    }
}

// Renews both caches together. The new numbers reach globalProperties with the next full pass of
// GetGlobalProperties.
void AnalyticsController::UpdateCarsInfo() {
    m_cachedCarsInfo = GetCarsInfo();
    m_unlockedCarsByClass = GetUnlockedCarsByClass();
}

// Goes through all preset cars, owned or not, so that each known preset has its keys. Beside them
// it keeps the best of each number, which may come from different cars.
ValueMap AnalyticsController::GetCarsInfo() {
    ValueMap info;
    CarNumbers best;
    for (const std::string& carId : Config::Settings()->presetCarIds) {
        const auto* preset = Config::Instance()->GetPresetSettings(carId);
        if (!preset) continue;
        const std::string& name = preset->analyticsId;
        bool isOwned = Player::progress().PlayerHasUnlockedCar(carId);
        // A car that isn't owned gets the defaults of CarNumbers: tier -1 and 0 for the rest.
        CarNumbers car = isOwned ? NumbersOf(carId) : CarNumbers();
        info[name + "_level"] = car.level;
        info[name + "_power"] = car.power;
        info[name + "_tier"] = car.tier;
        info[name + "_rank"] = car.rank;
        info[name + "_reputation"] = car.reputation;
        // One key answers two questions: for an owned car whether it can be upgraded, for another
        // whether it can be unlocked.
        info[name + "_upgrade_available"] = GetUpgradeStatus(isOwned ? UpgradeManager::CanUpgrade(carId)
                                                                     : UpgradeManager::CanUnlockCar(carId));
        // The shards go out as text, unlike the numbers above.
        info[name + "_shards"] = std::to_string(CarsManager::GetCarShards(carId));
        // Pointers to the fields let one line compare them all. Tiers of 2, -1 and 3 leave 3 as
        // the best; with no owned car the best stays at -1, and the other three at 0. The level is
        // not among them, so there is no "max_level" key.
        for (auto number :
             {&CarNumbers::tier, &CarNumbers::power, &CarNumbers::rank, &CarNumbers::reputation})
            best.*number = std::max(best.*number, car.*number);
    }
    info["max_tier"] = best.tier;
    info["max_power"] = best.power;
    info["max_rank"] = best.rank;
    info["max_reputation"] = best.reputation;
    return info;
}

// The four classes start at 0, so that they are sent even when the player owns no car of that
// class.
ValueMap AnalyticsController::GetUnlockedCarsByClass() {
    ValueMap counts = {{"common_cars", 0}, {"rare_cars", 0}, {"epic_cars", 0}, {"legendary_cars", 0}};
    for (const std::string& carId : Player::progress().playerUnlockedCars) {
        const auto* preset = Config::Instance()->GetPresetSettings(carId);
        if (!preset) continue;
        // The rarity "Epic" counts towards "epic_cars". The lower case is needed to meet the keys
        // set above.
        std::string key = Utf8::AsciiLower(preset->rarity) + "_cars";
        // For a rarity outside those four, counts[key] first creates an empty value. There is no
        // int in it to read, so the count begins at 1.
        const int* before = counts[key].Get<int>();
        counts[key] = before ? *before + 1 : 1;
    }
    return counts;
}

// Writes the map as one line in the manner of JSON, with the keys in the map's own order.
void AnalyticsController::LogGlobalProperties() const {
    using enum Value::Type;
    std::string line;
    for (auto& [key, value] : globalProperties) {
        // Doubles are quoted like texts, so 4.5 shows as "4.5", while a float, an integer or a
        // boolean stands bare.
        Value::Type type = value.type();
        const char* quote = type == Text || type == Guid || type == Double ? "\"" : "";
        line.append(line.empty() ? "\"" : ",\"").append(key).append("\":");
        line.append(quote).append(type == None ? "null" : value.Text()).append(quote);
    }
    LongLines longLines;
    // Doubled braces stand for single ones, so the line comes out as {"music_on":1,"sound_on":0}.
    Log::In("analytics").Info("global params: {{{0}}}", line);
}
