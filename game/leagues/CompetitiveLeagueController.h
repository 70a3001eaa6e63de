#pragma once

#include "game/core/Service.h"

namespace CompetitiveLeaderboard {

/// The player's league.
class CompetitiveLeagueController : public Service<CompetitiveLeagueController> {
public:
    /// The table may open by itself once the fight is over.
    static void EnableAutomaticSequenceDisplay();
    /// Nothing to show before the back end has named a league.
    static int playerScore() { return 0; }

private:
    bool m_automaticSequenceDisplay = false;
};

}  // namespace CompetitiveLeaderboard

using CompetitiveLeaderboard::CompetitiveLeagueController;
