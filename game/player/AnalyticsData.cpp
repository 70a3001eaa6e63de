/*
 * Repairs and updates the counters kept for analytics. Changes to boxes, offers and lack popups
 * ask Player to save, while the sets of upgraded and used cars change only in memory and wait for
 * a save made elsewhere. Validate draws on the campaign progress and the garage, so both must be
 * loaded before it runs.
 */
#include "game/player/AnalyticsData.h"

#include <cstdlib>

#include "engine/base/Log.h"
#include "game/core/Amounts.h"
#include "game/garage/cars/CarsManager.h"
#include "game/network/ServerTime.h"
#include "game/player/Player.h"

void AnalyticsData::Validate() {
    // 0 stands for not filled in yet; any other count is left alone.
    if (power_roads_completed == 0) power_roads_completed = Player::progress().currentCampaignId;
    max_car_level = Amounts::Sum(CarsManager::maxCurrentCarLevel(), 1);
    total_cars_upgraded = CarsManager::amountOfUpgradedCars();
    // Widened before abs, because the lowest int has no positive counterpart in 32 bits. A loaded
    // -250 becomes 250.
    total_soft_spent = Amounts::Limit(std::abs(int64_t{total_soft_spent}));
    total_hard_spent = Amounts::Limit(std::abs(int64_t{total_hard_spent}));
}

int AnalyticsData::TotalFights() const {
    // One 64-bit term is enough: the additions run from left to right, so each step is done in 64
    // bits.
    return Amounts::Limit(int64_t{campaign_fights} + league_fights_played + trophy_road_fights +
                          competitive_league_fights);
}

int AnalyticsData::TotalWins() const {
    return Amounts::Limit(int64_t{totalWinsCampaign} + totalWinsLeagues + totalWinsTrophy);
}

void AnalyticsData::BoxOpened(const std::string& boxId) {
    ++GetGachaInfo(boxId).openedCount;
    Player::Save();
}

void AnalyticsData::SetGachaAvailableTimestamp(const std::string& boxId, int availableCount) {
    GachaInfo& info = GetGachaInfo(boxId);
    info.availableCount = availableCount;
    info.lastAvailableTimestamp = ServerTime::GetSecondsTimestamp();
    Player::Save();
}

void AnalyticsData::OnOffer(const std::string& id) {
    // try_emplace leaves a known offer's count as it is and reports false, so only a new offer
    // causes a save.
    if (offers_info.try_emplace(id).second) Player::Save();
}

void AnalyticsData::OfferSeen(const std::string& id) {
    ++offers_info[id].timesSeen;
    Player::Save();
    DebugShowAllOffers();
}

int AnalyticsData::GetTimesOfferSeen(const std::string& id) const {
    // at throws for an id without an entry, so the check must come first.
    return IsNewOffer(id) ? 0 : offers_info.at(id).timesSeen;
}

void AnalyticsData::OfferExprired(const std::string& id) {
    if (offers_info.erase(id)) Player::Save();
    DebugShowAllOffers();
}

void AnalyticsData::DebugShowAllOffers() const {
    Log::In analytics("analytics");
    analytics.Info("offer counter");
    for (auto& [id, info] : offers_info) analytics.Info("{0} {1}", id, info.timesSeen);
}

static int Count(std::map<std::string, int>& counters, const std::string& id) {
    // An empty id leaves before it can create an entry.
    if (id.empty()) return 0;
    Player::Save();
    return ++counters[id];
}

int AnalyticsData::OnInstantLackPopupShown(const std::string& id) {
    return Count(instantLackPopupShown, id);
}

int AnalyticsData::OnInstantLackPopupPressed(const std::string& id) {
    return Count(instantLackPopupPressed, id);
}

void AnalyticsData::OnCarUpgraded(std::string_view carId) {
    // The sets are separate so that clearing one at its own milestone leaves the others intact; a
    // car upgraded twice stays one entry.
    for (auto* cars :
         {&carsUpgradedSinceLastAttempt, &carsUpgradedSinceLastRoad, &carsUpgradedSinceLastReputation})
        cars->emplace(carId);
}

void AnalyticsData::OnCarUsedInRoad(std::string_view carId) {
    carsUsedSinceLastRoad.emplace(carId);
}

void AnalyticsData::OnCompetitiveRoomFight(std::string_view carId) {
    carsUsedSinceLastReputation.emplace(carId);
}

void AnalyticsData::OnReputationLevelUp() {
    carsUpgradedSinceLastReputation.clear();
    carsUsedSinceLastReputation.clear();
}
