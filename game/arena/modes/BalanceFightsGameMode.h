#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/objects/Ref.h"
#include "game/arena/modes/BaseGameMode.h"

class FightMeter;

/// For balancing: two bots fight with every pair of machines, as fast as the game can, and the outcome goes
/// into two tables.
class BalanceFightsGameMode : public BaseGameMode {
public:
    struct FightResult {
        struct CarInfo {
            std::string carId;
            int level = 0;         // zero-based
            float healthLeft = 0;  // from 0 to 1
        };
        CarInfo carLeft;
        CarInfo carRight;
        int winner = 0;
    };

    /// How often a machine won as the left one.
    struct SimpleStatistics {
        template <class T>
        using Map = OrderedMap<T>;
        Map<float> winRatios;
        Map<float> simpleCount;
        Map<Map<float>> pairs;
        Map<Map<float>> doubleCount;
    };

    void Setup(GameModeManager& manager) override;
    void OnRoundFinished(Car& player1Car, Car& player2Car) override;
    void OnExitGamePlay(Car* player1Car, Car* player2Car, bool userInitiated) override;
    bool OnNewRound(GameModeManager& manager, bool sameFight, bool keepOpponent, bool keepArena) override;

    static std::string GetOutputPath();
    static std::string GetStatsOutputPath();
    /// Each writes its table; false, with an error line, when it can't.
    bool FinalResults() const;
    bool FinalStatistics() const;

    static SimpleStatistics CalculateStatistics(const std::vector<FightResult>& results);
    static std::string ResultsTable(const std::vector<FightResult>& results);
    static std::string StatisticsTable(const SimpleStatistics& statistics);

private:
    std::vector<FightResult> m_results;
    SimpleStatistics m_statistics;
    Ref<FightMeter> m_meter;  // only in a run from the shell
};
