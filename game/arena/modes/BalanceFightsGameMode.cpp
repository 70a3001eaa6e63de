/*
 * Lets the preset cars fight each other in ordered pairs, ten times each, at sevenfold speed, and
 * turns the outcomes into two CSV tables. Setup queues the whole series at once. OnNewRound
 * rewinds the clock and seeds the meter, then OnRoundFinished records a result and removes both
 * cars. When a side has no cars left, the tables are written, and a run that FightRuns wants ends
 * the application with a code that tells whether both could be written.
 */
#include "game/arena/modes/BalanceFightsGameMode.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/files/DataFolder.h"
#include "engine/time/Clock.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/arena/runs/FightMeter.h"
#include "game/arena/runs/FightRuns.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const char* const resultsFile = "results.csv";
static const char* const statisticsFile = "resultsStat.csv";

void BalanceFightsGameMode::Setup(GameModeManager& manager) {
    constexpr float speed = 7;
    constexpr int fightsOfAPair = 10, level = 5;
    Clock::timeScale(speed);
    m_results.clear();
    if (FightRuns::isWanted()) m_meter = &FightMeter::Add();
    const std::vector<std::string>& ids = Config::Settings()->presetCarIds;
    // Both loops cover the whole list, so a car also meets itself, and two different cars meet
    // with the sides swapped too: 3 ids give 3 * 3 * 10 = 90 fights.
    for (const std::string& left : ids)
        for (const std::string& right : ids)
            for (int i = 0; i < fightsOfAPair; ++i) {
                // Both sides get one car per fight, which keeps the two queues equally long and in
                // step.
                manager.AddCarForPlayer(1, {left, -1, level});
                manager.AddCarForPlayer(2, {right, -1, level});
            }
}

bool BalanceFightsGameMode::OnNewRound(GameModeManager&, bool, bool, bool) {
    // After hours of match time the clock would count too coarsely for the last fights to be like the first.
    if (auto* clock = GameComponentsLocator::Get<TimeController>()) clock->Rewind();
    // The seed is the number of results so far, 0 for the first fight and 1 for the second, so it
    // depends only on the fight's place in the series.
    if (m_meter) m_meter->SeedFight(m_results.size());
    return false;
}

void BalanceFightsGameMode::OnRoundFinished(Car& player1Car, Car& player2Car) {
    GameModeManager& manager = *GameModeManager::Instance();
    // Only side 2 is tested, so if both cars are dead, side 1 counts as the winner.
    int winner = player2Car.IsDead() ? 1 : 2;
    Log::In("BalanceExperiments").Info("{0} vs {1}: {2}", player1Car._carId(), player2Car._carId(), winner);

    auto state = [](const Car& car) -> FightResult::CarInfo {
        // The tables group by the name chosen here, so presets that share an analyticsId are
        // counted as one car.
        const auto* preset = Config::Instance()->GetCarSettings(car._carId());
        return {preset ? preset->analyticsId : car._carId(), car.level(), car.GetRemainingHealthRatio()};
    };
    m_results.push_back({state(player1Car), state(player2Car), winner});
    // The winner goes as well, since each queued car is meant for a single fight.
    manager.RemovePlayerCar(1);
    manager.RemovePlayerCar(2);
    // Won is set whoever won; the real winner is kept in m_results.
    manager.SetFightResult(GameResult::Won);
    if (manager.GetPlayerCarsLeft(1) > 0 && manager.GetPlayerCarsLeft(2) > 0) return;

    bool isWritten = FinalResults();
    m_statistics = CalculateStatistics(m_results);
    // &= calls its right side even after a failure, so the second table is attempted when the
    // first couldn't be written.
    isWritten &= FinalStatistics();
    manager.SetModeResult(GameResult::Won);
    if (FightRuns::isWanted()) Application::Quit(isWritten ? 0 : 1);
}

void BalanceFightsGameMode::OnExitGamePlay(Car*, Car*, bool) {
    // Takes back the speed that Setup has set.
    Clock::timeScale(1);
    // A run that has filled its tables has ended before, with its own code.
    if (FightRuns::isWanted()) Application::Quit(1);
}

// The tables

std::string BalanceFightsGameMode::GetOutputPath() {
    return DataFolder::path() + "/" + resultsFile;
}
std::string BalanceFightsGameMode::GetStatsOutputPath() {
    return DataFolder::path() + "/" + statisticsFile;
}

bool BalanceFightsGameMode::FinalResults() const {
    return DataFolder::Write(resultsFile, ResultsTable(m_results));
}
bool BalanceFightsGameMode::FinalStatistics() const {
    return DataFolder::Write(statisticsFile, StatisticsTable(m_statistics));
}

BalanceFightsGameMode::SimpleStatistics BalanceFightsGameMode::CalculateStatistics(
    const std::vector<FightResult>& results) {
    SimpleStatistics statistics;
    for (const auto& [left, right, winner] : results) {
        float won = winner == 1 ? 1 : 0;
        ++statistics.simpleCount[left.carId];
        ++statistics.doubleCount[left.carId][right.carId];
        // A loss adds 0 but still creates the entry, so a car that never wins is listed with a
        // ratio of 0.
        statistics.winRatios[left.carId] += won;
        statistics.pairs[left.carId][right.carId] += won;
    }
    // Sums of wins become ratios: 7 wins in 10 fights give 0.7. The count was raised under the
    // same key, so it is at least 1.
    for (auto& [id, ratio] : statistics.winRatios) ratio /= statistics.simpleCount[id];
    for (auto& [left, row] : statistics.pairs)
        for (auto& [right, ratio] : row) ratio /= statistics.doubleCount[left][right];
    return statistics;
}

std::string BalanceFightsGameMode::ResultsTable(const std::vector<FightResult>& results) {
    std::string table = "carLeft,carRight,fights,leftWins,levelLeft,levelRight,healthLeft,healthRight";
    for (const auto& [left, right, winner] : results)
        table += Format("\n{0},{1},1,{2},{3},{4},{5},{6}", left.carId, right.carId, winner == 1 ? 1 : 0,
                        left.level, right.level, left.healthLeft, right.healthLeft);
    return table;
}

std::string BalanceFightsGameMode::StatisticsTable(const SimpleStatistics& statistics) {
    std::string table = "car,totalWinRatio";
    // Header, rows and cells walk the same map, which keeps the columns aligned.
    for (auto& [id, ratio] : statistics.winRatios) table += "," + id;
    for (auto& [left, total] : statistics.winRatios) {
        table += Format("\n{0},{1}", left, total);
        // Not null for statistics from CalculateStatistics, which fills winRatios and pairs under
        // the same left ids.
        const auto* row = statistics.pairs.Find(left);
        for (auto& [right, unused] : statistics.winRatios) {
            // Null means that the pair never met, which the table must tell apart from a ratio of
            // 0.
            const float* ratio = row->Find(right);
            table += "," + (ratio ? ShortestText(*ratio) : "---");
        }
    }
    return table;
}
