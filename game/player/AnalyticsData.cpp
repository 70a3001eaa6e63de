#include "game/player/AnalyticsData.h"

#include <cstdlib>

#include "game/core/Amounts.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

void AnalyticsData::Validate() {
    if (power_roads_completed == 0) power_roads_completed = Player::progress().currentCampaignId;
    max_car_level = Amounts::Sum(CarsManager::maxCurrentCarLevel(), 1);
    total_cars_upgraded = CarsManager::amountOfUpgradedCars();
    total_soft_spent = Amounts::Limit(std::abs(int64_t{total_soft_spent}));
    total_hard_spent = Amounts::Limit(std::abs(int64_t{total_hard_spent}));
}

int AnalyticsData::TotalFights() const {
    return Amounts::Limit(int64_t{campaign_fights} + league_fights_played + trophy_road_fights +
                          competitive_league_fights);
}

int AnalyticsData::TotalWins() const {
    return Amounts::Limit(int64_t{totalWinsCampaign} + totalWinsLeagues + totalWinsTrophy);
}

void AnalyticsData::OnCarUpgraded(std::string_view carId) {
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
