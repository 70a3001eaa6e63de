#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/arena/modes/GameModeManager.h"

/// A match in one of the rooms, against an opponent of about the player's reputation.
class CompetitiveLeaguesGameMode : public BaseGameMode {
public:
    void Setup(GameModeManager& manager) override;
    void OnRoundFinished(Car& player1Car, Car& player2Car) override;
    void OnExitGamePlay(Car* player1Car, Car* player2Car, bool userInitiated) override;
    bool OnNewRound(GameModeManager&, bool, bool, bool) override { return false; }

    /// All prizes for badges that were earned in the series so far.
    const Rewards::Reward& summaryBadgesReward() const { return m_summaryBadgesReward; }

    CarInfo CreateOpponentCar(GameModeManager& manager);
    /// The machines of a rarity that is drawn by these weights.
    static std::vector<std::string> GetCarIdsList(const std::vector<int>& rarityChances);
    /// The last room that is open to the player, counted from 0.
    static int ChooseAvailableRoom();

    /// Icons of what was won fly from the beaten car to the player's; the result screen hands it over.
    /// `refillHealthCallback` is called once, with the first icon of health that arrives.
    static void LaunchBonuses(Car& playerCar, Car& enemyCar, float healthPercentage,
                              const Rewards::Reward& reward, std::function<void()> refillHealthCallback);

private:
    static void CountLostSeries();

    Rewards::Reward m_summaryBadgesReward;
};
