/*
 * Fills one plate of the ladder from a league record. Init copies style, name and bonus into
 * fields, and the drawing methods read them from there. An active league then gets its countdown,
 * reward icons and medals as well.
 */
#include "game/leagues/screens/leaderboard/LeaguePlate.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/Percent.h"
#include "game/core/localization/Localization.h"
#include "game/economy/screens/tiles/RewardIcon.h"
#include "game/leagues/screens/icons/LeagueIconCustomizer.h"
#include "game/leagues/screens/leaderboard/LeagueCountdown.h"
#include "game/leagues/screens/leaderboard/MedalPodium.h"

static const Known<LeaguePlate> known("LeaguePlate");

void LeaguePlate::Init(const CompetitiveLeagueController::League& league) {
    m_schemeId = league->style();
    m_name = league->name();
    m_extraGachaRewardBonus = league->extraGachaRewardBonus();
    // Must follow the three assignments above, because UpdateVisual and ShowBonus read the fields
    // and not the league.
    UpdateVisual(league->isActive());
    if (m_index) m_index->text(league->nameIndex());
    // For other leagues the timer, reward icons and medals are left untouched.
    if (!league->isActive()) return;
    UpdateTimer(league);
    InitRewards(*league);
    InitPlaces(*league);
}

// Reads the bonus from the given league, so it needs no Init first. The base is the plate's
// present height: 300 with a bonus part of 40 gives 260 for a league without bonus. Setting the
// plate to that result and asking again would take the 40 off twice.
float LeaguePlate::HeightFor(const League& league) const {
    return rectTransform().size().y - (league.extraGachaRewardBonus() > 0 ? 0 : m_bonusHeight);
}

void LeaguePlate::UpdateVisual(bool isCurrent) {
    const auto& scheme = m_colorScheme->Get(m_schemeId);
    m_backgroundPlate->color(scheme.plate.backgroundColor);
    m_backgroundPlateLeft->color(scheme.plate.backgroundSideColor);
    if (m_title) m_title->text(m_name);
    if (m_titleShadow) m_titleShadow->color(scheme.plate.backgroundSideColor);
    if (m_disabledOverlay) m_disabledOverlay->object().active(m_disabled);
    if (m_icon) m_icon->schemeId(scheme.name);
    if (m_timerDescriptionText) m_timerDescriptionText->color(scheme.plate.timerColor);
    ShowBonus(isCurrent);
}

void LeaguePlate::ShowBonus(bool isCurrent) {
    float bonus = m_extraGachaRewardBonus;
    if (m_perksRewardText) {
        m_perksRewardText->object().active(bonus > 0);
        m_perksRewardText->text(Format("+{0}%", Percent(bonus)));
    }
    if (m_rewardDescriptionText) {
        // Both bonus labels vanish at 0; the wording below depends on whether this is the active
        // league.
        m_rewardDescriptionText->object().active(bonus > 0);
        m_rewardDescriptionText->text(
            Localization::GetText(isCurrent ? LocalizationAlias::ACTIVE_LEAGUE_ADDITIONAL_REWARD
                                            : LocalizationAlias::COMPETITIVE_LEAGUE_PERK_DESCRIPTION));
    }
}

void LeaguePlate::UpdateTimer(const CompetitiveLeagueController::League& league) {
    if (m_timerText) CountLeagueDown(*this, m_timerText, league, "{0}", m_aroundTimer);
}

void LeaguePlate::InitRewards(const League& league) {
    constexpr size_t shown = 3;
    // With fewer than three icons none is filled. With enough of them, two rewards fill two icons
    // and the third stays as it is.
    if (m_rewardIcons.size() < shown) return;
    for (size_t i = 0; i < shown && i < league.rewards().size(); ++i)
        m_rewardIcons[i]->SetReward(league.rewards()[i], {0.5f, 0});
}

void LeaguePlate::InitPlaces(const League& league) {
    const std::vector<int>& limits = league.rewardLimits();
    // Each limit is the last place of its medal, and the next medal starts one later: limits 1, 3
    // and 10 give 1 to 1, 2 to 3 and 4 to 10. Medals beyond the limits are not touched.
    for (size_t i = 0; i < m_medals.size() && i < limits.size(); ++i)
        m_medals[i]->Init(i == 0 ? 1 : limits[i - 1] + 1, limits[i]);
}
