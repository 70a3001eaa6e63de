#pragma once

#include <optional>
#include <vector>

#include "game/economy/rewards/Reward.h"

namespace VModules::GameConfiguration::ConfigLoader {
struct CompetitiveRooms;
}

/// Which rooms are open, and what a series of fights there costs and brings. It only tells: whoever asks
/// shows it or hands it over.
namespace RoomStakes {

using Room = VModules::GameConfiguration::ConfigLoader::CompetitiveRooms;

bool IsOpen(const Room* room);
/// Their `roomId`s.
std::vector<int> openRooms();
/// Counted from 0; the first when none is open.
int lastOpenRoom();
/// Where the player fights. None, with an error line, when the balance data has no such room.
const Room* selectedRoom();

/// In gold.
int GetFee(int roomIndex, bool isVip);

/// What the selected room gives or takes. This much counts for the league, and who quits loses it.
Rewards::Reward GetReward(bool isWon);
/// The same with the reputation that the fight brings the selected machine.
Rewards::Reward WithReputation(Rewards::Reward reward, bool isWon);
/// As it reaches the player: a VIP gains more reputation, an owner of no-ads loses none.
int WithPrivileges(int reputation);
/// What the plates promise. A defeat is 0 or less: no rank is ever lost.
int reputationWon();
int reputationLost();

/// The keys for a fight's badges.
std::vector<Rewards::Reward> GetBadgeKeys(bool isWon, bool isFast, bool isFlawless);
/// What an ad adds to what was earned.
int GetAdExtra(const std::optional<Rewards::Reward>& earned, Currency currency);

}  // namespace RoomStakes
