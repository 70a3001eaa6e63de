#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/configuration/document/LeagueSections.h"

/// One row of a leaderboard.
struct CompetitiveLeaguePlace {
    int place = 0;  // from 0
    std::string playerName;
    bool isCurrentPlayer = false;
    int scores = 0;
    bool isVip = false;
};

namespace CompetitiveLeaderboard {

/// One rung of the ladder of leagues. Places count from 0, except in `rewardLimits`.
class CompetitiveLeague {
public:
    using Row = VModules::GameConfiguration::ConfigLoader::CompetitiveLeagues;
    enum class Zone { Promoted = 0, Default = 1, Demoted = 2 };

    explicit CompetitiveLeague(Row row) : m_configLeague(std::move(row)) {}

    const std::string& id() const { return m_configLeague.id; }
    float analyticsId() const { return m_configLeague.analyticsId; }
    /// In the player's language: "Gold II".
    std::string name() const;
    const std::string& nameIndex() const { return m_configLeague.index; }
    const std::string& style() const { return m_configLeague.style; }

    int fullCount() const { return m_configLeague.bucketSize; }
    int promotionCount() const { return m_configLeague.promotionCount; }
    int demotionCount() const { return m_configLeague.demotionCount; }
    int firstDemotionPlace() const { return fullCount() - demotionCount(); }
    /// Where the two ends overlap, a place is promoted.
    Zone GetZone(int place) const;

    float extraGachaRewardBonus() const { return m_configLeague.extraGachaRewardBonus; }
    const std::vector<std::string>& rewards() const { return m_configLeague.rewards; }
    const std::vector<int>& rewardLimits() const { return m_configLeague.rewardLimits; }
    /// "" for a place that earns nothing.
    std::string GetRewardId(int place) const;
    int GetHumanReadableMaxPlaceWithReward() const;

    /// This very record is the player's league.
    bool isActive() const;
    /// Seconds; 0 for any league but the player's.
    double timeUntilLeagueEnd() const;

private:
    Row m_configLeague;
};

}  // namespace CompetitiveLeaderboard
