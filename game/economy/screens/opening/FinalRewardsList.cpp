/*
 * Fills the row of rewards and, when the league added something, a badge with its percentage,
 * number and icon.
 */
#include "game/economy/screens/opening/FinalRewardsList.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/leagues/CompetitiveLeague.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/leagues/screens/icons/LeagueIconCustomizer.h"

static const Known<FinalRewardsList> known("FinalRewardsList");

void FinalRewardsList::Init(const std::vector<Rewards::Reward>& rewards, bool hasLeagueBonus) {
    m_rewardContainer->Init(rewards);
    const auto league = CompetitiveLeagueController::currentLeague();
    // Zero covers a box without the multiplier, a player without a league and a league without a
    // bonus, so `league` is set wherever the bonus is positive.
    const float bonus = hasLeagueBonus && league ? league->extraGachaRewardBonus() : 0;
    m_leagueBonusElement->active(bonus > 0);
    if (bonus <= 0) return;
    m_leaguesBonusText->text(Format("+{0:0.##}%", bonus * 100));
    m_leagueNumberText->text(league->nameIndex());
    m_leagueIcon->schemeId(league->style());
}
