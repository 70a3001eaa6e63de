#include "game/economy/rewards/RewardsManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/store/vip/SubscriptionsController.h"

namespace Rewards {

static const Known<RewardsManager> known("RewardsManager");

namespace {

void ApplyCurrencies(const Reward& reward, std::string_view reason) {
    const std::string id = reward.rewardId();
    for (Currency one :
         {Currency::Gold, Currency::Gems, Currency::GachaRegularKey, Currency::GachaSpecialKey})
        if (one == Currency::GachaRegularKey)
            CurrencyManager::ChangeCurrencyValueWithCap(one, reward.GetCurrency(one), reason, id);
        else
            CurrencyManager::ChangeCurrencyValue(one, reward.GetCurrency(one), reason, id);
    for (Currency one :
         {Currency::Gold, Currency::Gems, Currency::GachaRegularKey, Currency::GachaSpecialKey})
        CurrencyManager::ChangeCurrencyValueWithCap(one, reward.GetCurrencyWithCap(one, true), reason, id);
    CurrencyManager::ChangeCurrencyValue(Currency::Xp, reward.GetCurrency(Currency::Xp), reason, id);
}

void ApplyTrophies(const Reward& reward, std::string_view reason) {
    int trophies = reward.GetCurrency(Currency::Trophies);
    if (trophies < 1) return;
    const PlayerProgress& progress = Player::progress();
    CarData& car = Player::cars().CreateAndGetData(progress.trophyRoadSelectedCar.empty()
                                                       ? progress.campaignSelectedCar
                                                       : progress.trophyRoadSelectedCar);
    car.trophies(std::max(0, car.trophies() + trophies));
    Player::progress().UpdateMaxLeagueTrophies();
    Player::Save();
    EventManager::Raise(
        CurrencyChangeEvent(Currency::Trophies, trophies, car.trophies(), reason, reward.rewardId()));
}

void ApplyCar(std::string_view entry, std::string_view reason) {
    CarSettingsInfo car = CarHelper::GetCarSettingsInfo(entry);
    bool isBought = reason == CurrencyManager::Reason::purchase || reason == CurrencyManager::Reason::offer;
    Player::progress().UnlockCar(car.id, car.level, isBought ? "purchase" : "unlock");
}

}  // namespace

std::optional<Reward> RewardsManager::GetReward(std::string_view rewardId) {
    for (const auto& row : Config::RawRewards())
        if (row.id == rewardId) return Reward::FromRaw(row);
    return std::nullopt;
}

void RewardsManager::ApplyReward(const Reward& reward, std::string_view reason) {
    ApplyCurrencies(reward, reason);
    ApplyTrophies(reward, reason);
    for (const std::string& gacha : reward.gachas())
        Player::progress().gachaStoredRewardsToOpen.push_back({gacha, std::string(reason)});
    if (!reward.gachas().empty()) Player::Save();
    for (const std::string& car : reward.cars()) ApplyCar(car, reason);
    if (reward.vip() != 0) {
        ++Player::analytics().vipBought;
        SubscriptionsController::AddTime(Subscription::VipStatus, static_cast<double>(reward.vip()));
    }
    if (reward.HasNoAds()) AdsManager::OnNoAdsPurchased();
    EventManager::Raise(RewardApplied(reward));
}

void RewardsManager::ApplyReward(std::string_view rewardId, std::string_view reason) {
    if (auto reward = GetReward(rewardId))
        ApplyReward(*reward, reason);
    else
        Log::In("configs").Error("Reward '{0}' not found", rewardId);
}

}  // namespace Rewards
