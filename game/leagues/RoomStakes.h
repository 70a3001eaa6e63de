#pragma once

/// The reputation that a series in any room moves, for the machine that the player has chosen.
namespace RoomStakes {

int reputationWon();
/// 0 or less: what a defeat would really take. No rank is ever lost, and nothing by an owner of no-ads.
int reputationLost();
int WithVipBonus(int reputation);

}  // namespace RoomStakes
