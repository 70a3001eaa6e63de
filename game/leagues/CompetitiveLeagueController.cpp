#include "game/leagues/CompetitiveLeagueController.h"

#include "engine/objects/Known.h"

namespace CompetitiveLeaderboard {

static const Known<CompetitiveLeagueController> known("CompetitiveLeagueController");

void CompetitiveLeagueController::EnableAutomaticSequenceDisplay() {
    if (Instance()) Instance()->m_automaticSequenceDisplay = true;
}

}  // namespace CompetitiveLeaderboard
