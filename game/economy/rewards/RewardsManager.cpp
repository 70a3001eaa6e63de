/*
 * Keeps the reward ranges by id, rolls rewards from them and writes the results into the player's
 * data. The ranges are rebuilt at the start and after each change of the configuration. Every way
 * of granting ends in ApplyReward for a rolled reward, which applies the parts one after another,
 * saves, and then raises RewardApplied. Showing is a separate step that follows and changes no
 * balance, so a reward is granted even if its display is skipped.
 */
#include "game/economy/rewards/RewardsManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/Amounts.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/rewards/RewardRange.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/vip/SubscriptionsController.h"

namespace Rewards {

static const Known<RewardsManager> known("RewardsManager");

namespace {

// Trophies are left out here, since they belong to a machine and go through ApplyTrophies.
void ApplyCurrencies(const Reward& reward, std::string_view reason, std::string_view id) {
    constexpr Currency wallet[] = {Currency::Gold, Currency::Gems, Currency::GachaRegularKey,
                                   Currency::GachaSpecialKey};
    // Regular keys use up slots, whether the reward calls them capped or not.
    for (Currency one : wallet)
        CurrencyManager::ChangeCurrencyValueWithCap(one, reward.GetCurrency(one), reason, id);
    for (Currency one : wallet)
        CurrencyManager::ChangeCurrencyValueWithCap(one, reward.GetCurrencyWithCap(one, true), reason, id);
    // Experience takes the call without a cap, unlike the wallet currencies above.
    CurrencyManager::ChangeCurrencyValue(Currency::Xp, reward.GetCurrency(Currency::Xp), reason, id);
}

void ApplyTrophies(int trophies, std::string_view reason, std::string_view id) {
    // Zero or a negative amount does nothing, so a reward cannot take trophies away.
    if (trophies < 1) return;
    const PlayerProgress& progress = Player::progress();
    // Trophies go to the machine chosen for the trophy road, or to the campaign's one while none
    // is chosen there.
    CarData& car = Player::cars().CreateAndGetData(progress.trophyRoadSelectedCar.empty()
                                                       ? progress.campaignSelectedCar
                                                       : progress.trophyRoadSelectedCar);
    const int total = std::max(0, Amounts::Sum(car.trophies(), trophies));
    car.trophies(total);
    // Follows the storing of the new total, so that the update can take it into account.
    Player::progress().UpdateMaxLeagueTrophies();
    // Carries both the gain and the result: 20 trophies on top of 100 are reported as 20 and 120.
    EventManager::Raise(CurrencyChangeEvent(Currency::Trophies, trophies, total, reason, id));
}

void ApplyShard(const Shard& shard, std::string_view reason, std::string_view id) {
    // What the machine can no longer use comes back as a count and is paid out in gold by rarity.
    // That payment is booked under its own reason, not the caller's.
    int overflow = CarsManager::ApplyShard(shard, reason);
    if (overflow < 1) return;
    CurrencyManager::ChangeCurrencyValue(Currency::Gold,
                                         CarsManager::GetCoinsForShards(overflow, RarityOfCar(shard.carId())),
                                         CurrencyManager::Reason::conversion_from_shards, id);
}

void ApplyCar(std::string_view entry, std::string_view reason) {
    // The entry names a machine together with a level, and both are needed for the unlock.
    CarSettingsInfo car = CarHelper::GetCarSettingsInfo(entry);
    bool isBought = reason == CurrencyManager::Reason::purchase || reason == CurrencyManager::Reason::offer;
    Player::progress().UnlockCar(car.id, car.level, isBought ? "purchase" : "unlock");
}

void ApplyVip(int64_t seconds) {
    if (seconds == 0) return;
    constexpr int64_t day = 24 * 3600;
    ++Player::analytics().vipBought;
    SubscriptionsController::AddTime(Subscription::VipStatus, static_cast<double>(seconds));
    // Whole days are reported, rounded down: 36 hours count as 1, and anything under a day as 0.
    // The time added above is exact.
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "REPUTATION_VIP_ACTIVATED",
                                  {{"period", Amounts::Limit(seconds / day)}});
}

std::optional<Reward> RollOrComplain(std::string_view rewardId) {
    auto reward = RewardsManager::GetReward(rewardId);
    // An unknown id is logged and yields nothing, so the callers grant and show nothing.
    if (!reward) Log::In("configs").Error("Reward '{0}' not found", rewardId);
    return reward;
}

/// VIP has no tile, so a popup tells of it first.
Task<> ShowVipAndTiles(Reward reward, bool preserveBackground, bool openAllAvailableGachas) {
    if (reward.vip() > 0) co_await CurrencyManager::ShowVipPopupResult(reward.vip());
    // Checked after the popup, because the service may have gone or another opening may have begun
    // while the player was reading. A reward of VIP alone ends here, having no tiles. The reward
    // is held by value, since this task can outlive the caller's object.
    if (!RewardsManager::Instance() || RewardOpening::isRunning() || reward.countAfterSplit() == 0) co_return;
    co_await RewardOpening::Show(nullptr, reward, preserveBackground, openAllAvailableGachas);
}

}  // namespace

void RewardsManager::OnEnable() {
    Listen(this, &RewardsManager::OnConfigChanged);
}

void RewardsManager::UpdateRanges() {
    // Rows that have vanished from the configuration must not linger. Whoever still holds an old
    // range keeps it alive through the shared pointer. If an id occurs twice, the later row wins.
    m_rewardRanges.clear();
    for (const auto& row : Config::RawRewards())
        m_rewardRanges[row.id] = std::make_shared<RewardRange>(RewardRange::FromRaw(row));
}

Range RewardsManager::GetRewardRange(std::string_view rewardId) {
    // Static callers may ask while there is no service, and get the same null as for an unknown
    // id.
    if (!Instance()) return nullptr;
    auto found = Instance()->m_rewardRanges.find(rewardId);
    return found == Instance()->m_rewardRanges.end() ? nullptr : found->second;
}

std::optional<Reward> RewardsManager::GetReward(std::string_view rewardId) {
    return rewardId.empty() ? std::nullopt : Reward::FromRange(GetRewardRange(rewardId));
}

std::optional<Shard> RewardsManager::GetPriceOfOwnedCar(std::string_view carEntry) {
    const CarSettingsInfo car = CarHelper::GetCarSettingsInfo(carEntry);
    // Owning the machine is not enough: for an entry at level 3, a player at level 2 gets none
    // here, and one at level 3 gets the shards of the first upgrade step, whatever the entry's
    // level.
    if (!Player::progress().PlayerHasUnlockedCar(car.id) || CarsManager::GetCarLevel(car.id) < car.level)
        return std::nullopt;
    return Shard(car.id, UpgradeManager::GetShardsForUpgrade(0));
}

void RewardsManager::ApplyReward(const Reward& reward, std::string_view reason) {
    // Boxes and dynamic rewards are booked without an id; the others carry that of their row.
    const std::string id = reward.isFromGacha() || reward.isDynamic() ? "" : reward.rewardId();
    ApplyCurrencies(reward, reason, id);
    ApplyTrophies(reward.GetCurrency(Currency::Trophies), reason, id);
    for (const Shard& shard : reward.shards()) ApplyShard(shard, reason, id);
    // Boxes are stored by id along with the reason, so their contents are not granted here.
    for (const Gacha::Box& box : reward.gachas())
        Player::progress().gachaStoredRewardsToOpen.push_back({box->id(), std::string(reason)});
    for (const std::string& car : reward.cars()) ApplyCar(car, reason);
    ApplyVip(reward.vip());
    if (reward.HasNoAds()) AdsManager::OnNoAdsPurchased();
    // Saves once, after every part is applied. A grant added below this line would miss this save.
    Player::Save();
    // The event holds a reference to the caller's reward, so a listener that needs it later must
    // copy it.
    EventManager::Raise(RewardApplied(reward));
}

void RewardsManager::ApplyReward(std::string_view rewardId, std::string_view reason) {
    if (auto reward = RollOrComplain(rewardId)) ApplyReward(*reward, reason);
}

void RewardsManager::ApplyGachaReward(const Reward& reward, const Gacha::GachaBox& gachaBox) {
    // Joins type and reason with an underscore into one string, which the bookings then carry as
    // their reason.
    ApplyReward(reward, gachaBox.analyticsType() + "_" + gachaBox.analyticsReason());
}

void RewardsManager::ApplyAndShowReward(const Reward& reward, std::string_view reason,
                                        bool preserveBackground, bool openAllAvailableGachas) {
    // Granting comes first, so the boxes of this reward are already waiting when the opening is
    // asked to show all available ones.
    ApplyReward(reward, reason);
    ShowReward(reward, reason, preserveBackground, openAllAvailableGachas);
}

void RewardsManager::ApplyAndShowReward(std::string_view rewardId, std::string_view reason,
                                        bool preserveBackground, bool openAllAvailableGachas) {
    // Rolled once and passed on, so what is shown is exactly what was granted. Going by id twice
    // would roll two different rewards.
    if (auto reward = RollOrComplain(rewardId))
        ApplyAndShowReward(*reward, reason, preserveBackground, openAllAvailableGachas);
}

void RewardsManager::ShowReward(const Reward& reward, std::string_view, bool preserveBackground,
                                bool openAllAvailableGachas) {
    // Ad removal has its own popup and ends the display there, so other contents of the same
    // reward are granted but not shown.
    if (reward.HasNoAds()) return ShowNoAds();
    // Returns without waiting; the popup and the tiles play on by themselves.
    ShowVipAndTiles(reward, preserveBackground, openAllAvailableGachas).Forget();
}

void RewardsManager::ShowNoAds() {
    CurrencyManager::ShowNoAdsPopupResult().Forget();
}

}  // namespace Rewards
