/*
 * Works out what a series of fights costs and brings, from the balance data, the player's progress
 * and the selected car. The selected room gives the base prize, and the rank that belongs to the
 * car's reputation sets the reputation part. Privileges and rank limits come in as a separate
 * step, for the figures that the plates show.
 */
#include "game/leagues/RoomStakes.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/player/Player.h"
#include "game/store/vip/SubscriptionsController.h"

using Rewards::Reward;

// Rooms

bool RoomStakes::IsOpen(const Room* room) {
    return room && PlayerLevels::current() && PlayerLevels::experience() >= room->unlockReputation;
}

std::vector<int> RoomStakes::openRooms() {
    std::vector<int> ids;
    for (const Room& room : Config::competitiveRooms())
        if (IsOpen(&room)) ids.push_back(room.roomId);
    return ids;
}

// A later open room replaces an earlier one, so a locked room in between does not end the search:
// open, locked, open gives 2.
int RoomStakes::lastOpenRoom() {
    int last = 0, index = 0;
    for (const Room& room : Config::competitiveRooms()) {
        if (IsOpen(&room)) last = index;
        ++index;
    }
    return last;
}

const RoomStakes::Room* RoomStakes::selectedRoom() {
    int index = Player::progress().selectedRoomId;
    const Room* room = Config::Instance()->GetCompetitiveRoomByIndex(index);
    if (!room) Log::In("gameplay").Error("there is no room {0}", index + 1);
    return room;
}

// Costs

int RoomStakes::GetFee(int roomIndex, bool isVip) {
    const Room* room = Config::Instance()->GetCompetitiveRoomByIndex(roomIndex);
    auto fee = room ? RewardsManager::GetReward(room->entryFee) : std::nullopt;
    // A missing room or fee counts as 0 gold, and a negative amount is raised to 0.
    int gold = fee ? std::max(0, fee->GetCurrency(Currency::Gold)) : 0;
    const auto* vip = Config::VIPSettings();
    if (!isVip || !vip) return gold;
    // The discount is a fraction held between 0 and 1, so a VIP pays neither more than the fee nor
    // less than 0: 0.2 off 500 leaves 400.
    return Amounts::Round((1 - std::clamp(vip->competitiveRoomsDiscount, 0.0f, 1.0f)) *
                          static_cast<float>(gold));
}

// Prizes and losses

Reward RoomStakes::GetReward(bool isWon) {
    const Room* room = selectedRoom();
    auto reward = room ? RewardsManager::GetReward(isWon ? room->winReward : room->loseReward) : std::nullopt;
    // Without a room or a prize an empty reward goes on, so the reputation is still added.
    return WithReputation(reward.value_or(Reward()), isWon);
}

Reward RoomStakes::WithReputation(Reward reward, bool isWon) {
    int reputation = CarsManager::GetCarReputation(Player::progress().campaignSelectedCar);
    if (const auto* rank = Config::Instance()->GetCarReputationProgressData(reputation))
        reward.SetCurrency(Currency::Xp, isWon ? rank->reputationWin : rank->reputationLose);
    return reward;
}

// A loss is either dropped for an owner of no-ads or passed on unscaled. The VIP bonus is a
// fraction on top of a gain: 0.5 turns 30 into 45.
int RoomStakes::WithPrivileges(int reputation) {
    if (reputation < 0 && Player::ads().noAdsPurchased) return 0;
    const auto* vip = Config::VIPSettings();
    if (reputation < 0 || !vip || !SubscriptionsController::isVipShown()) return reputation;
    return Amounts::Round((1 + vip->bonusReputation) * static_cast<float>(reputation));
}

int RoomStakes::reputationWon() {
    int gain = WithPrivileges(WithReputation({}, true).GetCurrency(Currency::Xp));
    int reputation = CarsManager::GetCarReputation(Player::progress().campaignSelectedCar);
    // Cut to what is left below the maximum: at 980 of 1000 a gain of 30 becomes 20.
    return std::min(gain, std::max(0, CarsManager::GetMaxReputationPoints() - reputation));
}

int RoomStakes::reputationLost() {
    int loss = WithPrivileges(WithReputation({}, false).GetCurrency(Currency::Xp));
    int reputation = CarsManager::GetCarReputation(Player::progress().campaignSelectedCar);
    // Both numbers are negative or 0, so the larger one is the smaller loss: with a level base of
    // 500, a reputation of 510 and a loss of -25 the result is -10.
    return std::max(loss, CarsManager::GetBaseLevelReputation(reputation) - reputation);
}

std::vector<Reward> RoomStakes::GetBadgeKeys(bool isWon, bool isFast, bool isFlawless) {
    if (!isWon) return {};
    const auto& settings = *Config::Settings();
    std::vector<Reward> rewards;
    auto add = [&rewards](int keys, const char* source) {
        rewards.push_back(Reward::FromCurrencyWithCap(Currency::GachaRegularKey, keys, source));
    };
    // The win comes first, and speed and flawlessness each add an entry with a source of its own.
    add(settings.keysWin, "competitive_win");
    if (isFast) add(settings.keysQuickWin, "competitive_fast");
    if (isFlawless) add(settings.keysFlawless, "competitive_flawless");
    return rewards;
}

int RoomStakes::GetAdExtra(const std::optional<Reward>& earned, Currency currency) {
    if (!earned || !Config::AdSettings()) return 0;
    auto amount = static_cast<float>(earned->GetSummaryCurrency(currency, true));
    return std::max(0, Amounts::Round(Config::AdSettings()->keysAdMultiplier * amount));
}
