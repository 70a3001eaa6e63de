#pragma once

#include <string>

#include "game/configuration/document/ConfigData.h"

namespace CompetitiveLeaderboard {

/// One rung of the ladder of leagues.
class CompetitiveLeague {
public:
    explicit CompetitiveLeague(const ConfigLoader::CompetitiveLeagues& row) : m_configLeague(&row) {}

    const std::string& id() const { return m_configLeague->id; }

private:
    const ConfigLoader::CompetitiveLeagues* m_configLeague;
};

}  // namespace CompetitiveLeaderboard
