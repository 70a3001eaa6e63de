/*
 * Answers what a place in a league means, its zone and its reward, and how long the league still
 * runs if it is the player's.
 */
#include "game/leagues/CompetitiveLeague.h"

#include "engine/base/Format.h"
#include "game/core/localization/Localization.h"
#include "game/leagues/CompetitiveLeagueController.h"

namespace CompetitiveLeaderboard {

std::string CompetitiveLeague::name() const {
    return Format(Localization::GetText(LocalizationKey(m_configLeague.nameId)), nameIndex());
}

CompetitiveLeague::Zone CompetitiveLeague::GetZone(int place) const {
    // With 50 places, 10 promoted and 10 demoted, places 0 to 9 rise and 40 to 49 fall.
    if (place < promotionCount()) return Zone::Promoted;
    return place >= firstDemotionPlace() ? Zone::Demoted : Zone::Default;
}

std::string CompetitiveLeague::GetRewardId(int place) const {
    if (place < 0 || place >= GetHumanReadableMaxPlaceWithReward()) return "";
    // Limits of 3 and 10 put places 0 to 2 in band 0 and 3 to 9 in band 1. The test above keeps
    // the place below the last limit, so the search ends within the list.
    size_t band = 0;
    while (place >= rewardLimits()[band]) ++band;
    return band < rewards().size() ? rewards()[band] : "";
}

int CompetitiveLeague::GetHumanReadableMaxPlaceWithReward() const {
    return rewardLimits().empty() ? 0 : rewardLimits().back();
}

bool CompetitiveLeague::isActive() const {
    return CompetitiveLeagueController::currentLeague().get() == this;
}

double CompetitiveLeague::timeUntilLeagueEnd() const {
    return isActive() ? CompetitiveLeagueController::timeUntilLeagueEnd() : 0;
}

}  // namespace CompetitiveLeaderboard
