/*
 * Holds the saved analytics record: plain counters, which other code changes directly, and a few
 * maps and sets with methods of their own. Boxes and offers are entered by id on first use, and
 * for an offer the mere presence of an entry means that it is known. Upgraded and used cars are
 * gathered in sets that span from one milestone to the next. After loading, Validate must run
 * before max_car_level and total_cars_upgraded are relied on, since it computes both afresh.
 * Describe ties each saved field to its key.
 */
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// What is saved for analytics: counters that go out with every event.
struct AnalyticsData {
    struct GachaInfo {
        int openedCount = 0;
        int availableCount = 0;
        // Stays 0 until SetGachaAvailableTimestamp notes a count, and moves with every later call,
        // even if the count is the same.
        double lastAvailableTimestamp = 0;  // server time

        static void Describe(auto& info) {
            info("openedCount", &GachaInfo::openedCount);
            info("availableCount", &GachaInfo::availableCount);
            info("lastAvailableTimestamp", &GachaInfo::lastAvailableTimestamp);
        }
    };
    // An entry with timesSeen 0 is an offer that was met but not yet counted as seen, which
    // differs from having no entry.
    struct OffersInfo {
        int timesSeen = 0;
        static void Describe(auto& info) { info("timesSeen", &OffersInfo::timesSeen); }
    };

    std::string conversion_data;
    bool first_gems_spent_after_purchase = false;
    int64_t last_gems_purchase_time = 0;  // seconds since 1970, as all times here unless said otherwise
    int64_t last_purchase_time = 0;       // 0 for never
    int last_campaign_id = 0;
    int campaign_attempts = 0;
    // This and the next three are the terms of TotalFights, so a fight must be counted in just one
    // of them.
    int campaign_fights = 0;
    int league_fights_played = 0;
    int trophy_road_fights = 0;
    int competitive_league_fights = 0;
    int last_league_attempts = 0;
    bool first_session_reported = false;
    int64_t first_session_time = 0;
    int64_t last_session_number_since_install = 0;  // whole days since the first session
    // Differs from first_session_time in unit and in zone: one hour is 3600000 here and 3600
    // there, so the two cannot be subtracted as they stand.
    int64_t last_session = 0;                       // milliseconds since 1970 in local time
    int sessions_during_day = 0;
    int sessions_during_24h = 0;
    // Held as a positive number: Validate turns a loaded -250 into 250. total_hard_spent follows
    // the same rule.
    int total_soft_spent = 0;  // gold
    int total_soft_got = 0;
    int total_hard_spent = 0;  // gems
    int total_free_hard_got = 0;
    int total_paid_hard_got = 0;
    int total_regular_keys = 0;
    int total_special_keys = 0;
    int regular_keys_spent = 0;
    int special_keys_spent = 0;
    int total_upgrades = 0;
    int total_purchases = 0;
    int progression_event_sent = 0;
    int tournaments_won = 0;
    int max_replays = 0;
    float money_spent = 0;
    int real_purchases_number = 0;
    // Counts from 1 as players see it, while CarData counts from 0: a best level of 4 is stored
    // here as 5. Validate overwrites it, so a value set elsewhere does not last.
    int max_car_level = 0;
    // Likewise taken from CarsManager by Validate.
    int total_cars_upgraded = 0;
    int evolutions_made = 0;
    int total_repair_used = 0;
    int repairs_used_current_power_road_attempt = 0;
    int repairs_used_current_power_road = 0;
    int total_replace_used = 0;
    // 0 makes Validate fill in the current campaign id, so a stored 0 does not survive it once
    // that id is above 0.
    int power_roads_completed = 0;
    int current_power_road_fights = 0;
    // A vector accepts duplicates, so whoever adds an id has to look for it first.
    std::vector<int> available_rooms;  // room ids already reported as unlocked
    std::map<int, int> rooms_played;   // by zero-based room
    std::set<std::string> one_time_events;
    std::set<std::string> carsTriedAtLeastOnce;
    std::map<std::string, GachaInfo> gacha_info;    // by box
    std::map<std::string, OffersInfo> offers_info;  // by offer
    int lossesInARowCampaign = 0;
    int winsInARowCampaign = 0;
    // TotalWins adds this to totalWinsLeagues and totalWinsTrophy; the streak counters do not
    // enter into it.
    int totalWinsCampaign = 0;
    int totalLossesCampaign = 0;
    int maxWinsInARowCampaign = 0;
    int maxLossesInARowCampaign = 0;
    // OnCarUpgraded fills this and two other sets at once. No method of this struct empties it, so
    // the clearing falls to the code that uses the record.
    std::set<std::string> carsUpgradedSinceLastAttempt;
    std::set<std::string> carsUsedSinceLastRoad;
    std::set<std::string> carsUpgradedSinceLastRoad;
    int zonesPlayed = 0;
    int zonesCompleted = 0;
    bool playedSinceRoadClear = false;  // neither read nor saved
    int lossesInARowLeagues = 0;
    int winsInARowLeagues = 0;
    int totalWinsLeagues = 0;
    int totalLossesLeagues = 0;
    int maxWinsInARowLeagues = 0;
    int maxLossesInARowLeagues = 0;
    int lossesInARowTrophy = 0;
    int winsInARowTrophy = 0;
    int totalWinsTrophy = 0;
    int totalLossesTrophy = 0;
    int maxWinsInARowTrophy = 0;
    int maxLossesInARowTrophy = 0;
    int lossesInARowRooms = 0;
    int winsInARowRooms = 0;
    int maxLossesInARowRooms = 0;
    int maxWinsInARowRooms = 0;
    int vipBought = 0;
    int vipShown = 0;
    int total_gold_earned = 0;
    // Emptied together with carsUsedSinceLastReputation by OnReputationLevelUp, so the two cover
    // the same span.
    std::set<std::string> carsUpgradedSinceLastReputation;  // since the last player level
    std::set<std::string> carsUsedSinceLastReputation;
    std::map<std::string, int> instantLackPopupShown;  // by offer
    std::map<std::string, int> instantLackPopupPressed;

    /// Repairs what was loaded and brings counters that follow from other data up to date.
    void Validate();

    int TotalFights() const;
    int TotalWins() const;

    // Boxes and offers. What changes a counter saves.
    GachaInfo& GetGachaInfo(const std::string& boxId) { return gacha_info[boxId]; }
    // Enters the box first if it has no entry, so the first opening gives a count of 1.
    void BoxOpened(const std::string& boxId);
    /// Notes how many of a box the player can afford, and since when.
    void SetGachaAvailableTimestamp(const std::string& boxId, int availableCount);
    // True until OnOffer or OfferSeen enters the id, and true again after OfferExprired removes
    // it.
    bool IsNewOffer(const std::string& id) const { return !offers_info.contains(id); }
    void OnOffer(const std::string& id);
    // Enters an unknown offer by itself, so it works without OnOffer before it; the first call
    // gives 1.
    void OfferSeen(const std::string& id);
    // 0 means either unknown or never seen; IsNewOffer tells the two apart.
    int GetTimesOfferSeen(const std::string& id) const;
    // Drops the count with the entry, so an offer that returns under the same id starts again from
    // 0.
    void OfferExprired(const std::string& id);
    void DebugShowAllOffers() const;
    /// The offer's new count; 0 for an empty id.
    int OnInstantLackPopupShown(const std::string& id);
    // Follows the same rule for an empty id, with a map of its own.
    int OnInstantLackPopupPressed(const std::string& id);

    // None of these saves
    void OnCarUpgraded(std::string_view carId);
    // Feeds only the road set; OnCompetitiveRoomFight feeds only the reputation set.
    void OnCarUsedInRoad(std::string_view carId);
    void OnCompetitiveRoomFight(std::string_view carId);
    // Clears both reputation sets and leaves the attempt and road sets as they are. Whatever needs
    // the cars of the finished level must read them before this call.
    void OnReputationLevelUp();

    // Passes the visitor a key and a member pointer for each saved field. A new field is saved
    // only once it is listed here, and a changed key no longer finds the value stored under the
    // old one. playedSinceRoadClear is the one field left out.
    static void Describe(auto& data) {
        data("conversion_data", &AnalyticsData::conversion_data);
        data("first_gems_spent_after_purchase", &AnalyticsData::first_gems_spent_after_purchase);
        data("last_gems_purchase_time", &AnalyticsData::last_gems_purchase_time);
        data("last_purchase_time", &AnalyticsData::last_purchase_time);
        data("last_campaign_id", &AnalyticsData::last_campaign_id);
        data("campaign_attempts", &AnalyticsData::campaign_attempts);
        data("campaign_fights", &AnalyticsData::campaign_fights);
        data("league_fights_played", &AnalyticsData::league_fights_played);
        data("trophy_road_fights", &AnalyticsData::trophy_road_fights);
        data("competitive_league_fights", &AnalyticsData::competitive_league_fights);
        data("last_league_attempts", &AnalyticsData::last_league_attempts);
        data("first_session_reported", &AnalyticsData::first_session_reported);
        data("first_session_time", &AnalyticsData::first_session_time);
        data("last_session_number_since_install", &AnalyticsData::last_session_number_since_install);
        data("last_session", &AnalyticsData::last_session);
        data("sessions_during_day", &AnalyticsData::sessions_during_day);
        data("sessions_during_24h", &AnalyticsData::sessions_during_24h);
        data("total_soft_spent", &AnalyticsData::total_soft_spent);
        data("total_soft_got", &AnalyticsData::total_soft_got);
        data("total_hard_spent", &AnalyticsData::total_hard_spent);
        data("total_free_hard_got", &AnalyticsData::total_free_hard_got);
        data("total_paid_hard_got", &AnalyticsData::total_paid_hard_got);
        data("total_regular_keys", &AnalyticsData::total_regular_keys);
        data("total_special_keys", &AnalyticsData::total_special_keys);
        data("regular_keys_spent", &AnalyticsData::regular_keys_spent);
        data("special_keys_spent", &AnalyticsData::special_keys_spent);
        data("total_upgrades", &AnalyticsData::total_upgrades);
        data("total_purchases", &AnalyticsData::total_purchases);
        data("progression_event_sent", &AnalyticsData::progression_event_sent);
        data("tournaments_won", &AnalyticsData::tournaments_won);
        data("max_replays", &AnalyticsData::max_replays);
        data("money_spent", &AnalyticsData::money_spent);
        data("real_purchases_number", &AnalyticsData::real_purchases_number);
        data("max_car_level", &AnalyticsData::max_car_level);
        data("total_cars_upgraded", &AnalyticsData::total_cars_upgraded);
        data("evolutions_made", &AnalyticsData::evolutions_made);
        data("total_repair_used", &AnalyticsData::total_repair_used);
        // The key two lines below is the beginning of this one, so keys have to be matched whole,
        // not by prefix.
        data("repairs_used_current_power_road_attempt",
             &AnalyticsData::repairs_used_current_power_road_attempt);
        data("repairs_used_current_power_road", &AnalyticsData::repairs_used_current_power_road);
        data("total_replace_used", &AnalyticsData::total_replace_used);
        data("power_roads_completed", &AnalyticsData::power_roads_completed);
        data("current_power_road_fights", &AnalyticsData::current_power_road_fights);
        data("available_rooms", &AnalyticsData::available_rooms);
        data("rooms_played", &AnalyticsData::rooms_played);
        data("one_time_events", &AnalyticsData::one_time_events);
        data("carsTriedAtLeastOnce", &AnalyticsData::carsTriedAtLeastOnce);
        // The values here and in offers_info are records with a Describe of their own, so the
        // visitor has to handle maps of described types.
        data("gacha_info", &AnalyticsData::gacha_info);
        data("offers_info", &AnalyticsData::offers_info);
        data("lossesInARowCampaign", &AnalyticsData::lossesInARowCampaign);
        data("winsInARowCampaign", &AnalyticsData::winsInARowCampaign);
        data("totalWinsCampaign", &AnalyticsData::totalWinsCampaign);
        data("totalLossesCampaign", &AnalyticsData::totalLossesCampaign);
        data("maxWinsInARowCampaign", &AnalyticsData::maxWinsInARowCampaign);
        data("maxLossesInARowCampaign", &AnalyticsData::maxLossesInARowCampaign);
        data("carsUpgradedSinceLastAttempt", &AnalyticsData::carsUpgradedSinceLastAttempt);
        data("carsUsedSinceLastRoad", &AnalyticsData::carsUsedSinceLastRoad);
        data("carsUpgradedSinceLastRoad", &AnalyticsData::carsUpgradedSinceLastRoad);
        data("zonesPlayed", &AnalyticsData::zonesPlayed);
        data("zonesCompleted", &AnalyticsData::zonesCompleted);
        data("lossesInARowLeagues", &AnalyticsData::lossesInARowLeagues);
        data("winsInARowLeagues", &AnalyticsData::winsInARowLeagues);
        data("totalWinsLeagues", &AnalyticsData::totalWinsLeagues);
        data("totalLossesLeagues", &AnalyticsData::totalLossesLeagues);
        data("maxWinsInARowLeagues", &AnalyticsData::maxWinsInARowLeagues);
        data("maxLossesInARowLeagues", &AnalyticsData::maxLossesInARowLeagues);
        data("lossesInARowTrophy", &AnalyticsData::lossesInARowTrophy);
        data("winsInARowTrophy", &AnalyticsData::winsInARowTrophy);
        data("totalWinsTrophy", &AnalyticsData::totalWinsTrophy);
        data("totalLossesTrophy", &AnalyticsData::totalLossesTrophy);
        data("maxWinsInARowTrophy", &AnalyticsData::maxWinsInARowTrophy);
        data("maxLossesInARowTrophy", &AnalyticsData::maxLossesInARowTrophy);
        data("lossesInARowRooms", &AnalyticsData::lossesInARowRooms);
        data("winsInARowRooms", &AnalyticsData::winsInARowRooms);
        data("maxLossesInARowRooms", &AnalyticsData::maxLossesInARowRooms);
        data("maxWinsInARowRooms", &AnalyticsData::maxWinsInARowRooms);
        data("vipBought", &AnalyticsData::vipBought);
        data("vipShown", &AnalyticsData::vipShown);
        data("total_gold_earned", &AnalyticsData::total_gold_earned);
        // Saved, so the span between two player levels can stretch over several sessions.
        data("carsUpgradedSinceLastReputation", &AnalyticsData::carsUpgradedSinceLastReputation);
        data("carsUsedSinceLastReputation", &AnalyticsData::carsUsedSinceLastReputation);
        data("instantLackPopupShown", &AnalyticsData::instantLackPopupShown);
        data("instantLackPopupPressed", &AnalyticsData::instantLackPopupPressed);
    }
};
