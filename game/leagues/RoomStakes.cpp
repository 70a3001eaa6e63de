#include "game/leagues/RoomStakes.h"

#include <algorithm>

#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/economy/rewards/Reward.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

int RoomStakes::reputationWon() {
    return CarsManager::GetUpdatedRoomReward(nullptr, true).GetCurrency(Currency::Xp);
}

int RoomStakes::reputationLost() {
    if (Player::ads().noAdsPurchased) return 0;
    int loss = CarsManager::GetUpdatedRoomReward(nullptr, false).GetCurrency(Currency::Xp);
    int reputation = CarsManager::GetCarReputation(Player::progress().campaignSelectedCar);
    return std::max(loss, CarsManager::GetBaseLevelReputation(reputation) - reputation);
}

int RoomStakes::WithVipBonus(int reputation) {
    const auto* vip = Config::VIPSettings();
    return vip ? Amounts::Round((1 + vip->bonusReputation) * static_cast<float>(reputation)) : reputation;
}
