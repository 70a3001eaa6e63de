#include "game/garage/cars/CarsManager.h"

#include <algorithm>
#include <numeric>

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/economy/rewards/Reward.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

namespace Cars {

static const Known<CarsManager> known("CarsManager");

namespace {

int Saved(std::string_view carId, int (CarData::*value)() const) {
    const CarData* car = Player::cars().GetData(carId);
    return car ? (car->*value)() : 0;
}

int Sum(int (CarData::*value)() const) {
    auto& cars = Player::cars().cars();
    return std::accumulate(cars.begin(), cars.end(), 0,
                           [=](int sum, const CarData& car) { return sum + (car.*value)(); });
}

const ConfigLoader::MachinesReputationProgression* RankOf(int reputation) {
    return Config::Instance() ? Config::Instance()->GetCarReputationProgressData(reputation) : nullptr;
}

void LogRank(const CarData& car, int rank) {
    const auto* preset = Config::Instance()->GetCarSettings(car.id());
    if (!preset) return;
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "CAR_RANK_GAINED",
                                  {{"car", preset->analyticsId},
                                   {"rarity", preset->rarity},
                                   {"tier", UpgradeManager::GetCarTier(car.level())},
                                   {"value", rank + 1},
                                   {"level", car.level() + 1}});
}

}  // namespace

// Saved values

int CarsManager::GetCarLevel(std::string_view carId) {
    return Saved(carId, &CarData::level);
}
int CarsManager::GetCarShards(std::string_view carId) {
    return Saved(carId, &CarData::shards);
}
int CarsManager::GetCarTrophies(std::string_view carId) {
    return Saved(carId, &CarData::trophies);
}
int CarsManager::GetCarReputation(std::string_view carId) {
    return Saved(carId, &CarData::reputationPoints);
}

void CarsManager::SetCarLevel(std::string_view carId, int level) {
    Player::cars().CreateAndGetData(carId).level(level);
    Player::Save();
}

int CarsManager::amountOfUpgradedCars() {
    return static_cast<int>(
        std::ranges::count_if(Player::cars().cars(), [](const CarData& car) { return car.level() > 0; }));
}

int CarsManager::amountOfCarTrophies() {
    return Sum(&CarData::trophies);
}

int CarsManager::maxCurrentCarLevel() {
    int highest = 0;
    for (const CarData& car : Player::cars().cars()) highest = std::max(highest, car.level());
    return highest;
}

// Reputation

int CarsManager::GetTotalCarReputation() {
    return Sum(&CarData::reputationPoints);
}

int CarsManager::GetMaxReputationPoints() {
    const auto& ranks = Config::MachineReputationProgression();
    return ranks.empty() ? 0 : ranks.back().reputation;
}

bool CarsManager::IsMaxReputation(std::string_view carId) {
    return GetCarReputation(carId) >= GetMaxReputationPoints();
}

int CarsManager::GetBaseLevelReputation(int reputation) {
    const auto* rank = RankOf(reputation);
    return rank ? rank->reputation : 0;
}

int CarsManager::GetZeroBasedCarRank(int reputation) {
    const auto* rank = RankOf(reputation);
    return rank ? rank->level - 1 : 0;
}

int CarsManager::GetZeroBasedCarRank(std::string_view carId) {
    return GetZeroBasedCarRank(GetCarReputation(carId));
}

void CarsManager::AddReputation(std::string_view carId, int value, bool noEvent) {
    if (value == 0) return;
    CarData& car = Player::cars().CreateAndGetData(carId);
    int oldRank = GetZeroBasedCarRank(car.reputationPoints());
    car.reputationPoints(std::clamp(car.reputationPoints() + value, 0, GetMaxReputationPoints()));
    int rank = GetZeroBasedCarRank(car.reputationPoints());
    if (rank > oldRank && !noEvent) LogRank(car, rank);
}

void CarsManager::AddReputation(int value) {
    AddReputation(Player::progress().campaignSelectedCar, value);
}

void CarsManager::ResetCarProgress() {
    for (CarData& car : Player::cars().writeableData()) car.reputationPoints(0);
}

Rewards::Reward CarsManager::GetUpdatedRoomReward(const Rewards::Reward* initialReward, bool win) {
    Rewards::Reward reward = initialReward ? *initialReward : Rewards::Reward();
    if (const auto* rank = RankOf(GetCarReputation(Player::progress().campaignSelectedCar)))
        reward.SetCurrency(Currency::Xp, win ? rank->reputationWin : rank->reputationLose);
    return reward;
}

// Rarity

std::optional<Rarity> CarsManager::ParseRarity(std::string_view text) {
    auto rarity = EnumNamed<Rarity>(text);
    if (!rarity && !text.empty()) Log::Error("Can't parse shard rarity '{0}'", text);
    return rarity;
}

const std::vector<std::string>& CarsManager::GetCarsByRarity(Rarity rarity) {
    static const std::vector<std::string> none;
    if (!Instance()) return none;
    auto& cars = Instance()->m_carsByRarity;
    auto found = cars.find(rarity);
    return found == cars.end() ? none : found->second;
}

void CarsManager::UpdateCarsByRarity() {
    m_carsByRarity.clear();
    if (!Config::Settings()) return;
    for (const std::string& id : Config::Settings()->presetCarIds)
        if (const auto* preset = Config::Instance()->GetPresetSettings(id))
            m_carsByRarity[GetRarity(preset->rarity)].push_back(id);
}

void CarsManager::OnEnable() {
    Listen(this, &CarsManager::OnConfigChanged);
}

}  // namespace Cars
