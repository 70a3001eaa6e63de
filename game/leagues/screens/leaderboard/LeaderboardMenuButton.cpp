/*
 * Keeps the menu's leaderboard button in step with the league data. The first run, a later
 * enabling, a data change and the return from the leaderboard all lead to Init, which redraws
 * everything from CompetitiveLeagueController. Init settles first whether the league is live or
 * cached, and the rest of the drawing relies on that flag.
 */
#include "game/leagues/screens/leaderboard/LeaderboardMenuButton.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/leagues/LeagueEvents.h"
#include "game/leagues/screens/icons/LeagueIconCustomizer.h"
#include "game/leagues/screens/icons/RankIconWrapper.h"
#include "game/leagues/screens/leaderboard/LeagueCountdown.h"
#include "game/ui/widgets/TwoSidedCustomButton.h"

static const Known<LeaderboardMenuButton> known("LeaderboardMenuButton");

using Leagues = CompetitiveLeagueController;

void LeaderboardMenuButton::OnEnable() {
    Listen(this, &LeaderboardMenuButton::OnLeagueDataChanged);
    // Skipped before the first drawing, which OnFirstRun takes care of.
    if (m_hasDrawn) Init();  // the clock has stood still meanwhile
}

void LeaderboardMenuButton::OnFirstRun() {
    m_button->click.Add(this, &LeaderboardMenuButton::OnButtonClick);
    Init();
}

void LeaderboardMenuButton::Init() {
    constexpr float waitingAlpha = 0.6f;
    // Ends the countdown of the previous drawing; otherwise two of them would write into the same
    // label.
    Routine::StopAll(*this);
    m_hasDrawn = true;
    m_isCachedLeague = !Leagues::currentLeague();
    m_button->interactable(!m_isCachedLeague);
    if (auto* group = Get<CanvasGroup>()) {
        group->interactable(!m_isCachedLeague);
        group->alpha(m_isCachedLeague ? waitingAlpha : 1);
    }
    auto league = m_isCachedLeague ? Leagues::lastCachedLeague() : Leagues::currentLeague();
    UpdateDuration(league);
    // With neither a live nor a cached league, the name, colors and place stay as they were.
    if (!league) return;
    UpdateVisual(league->style());
    m_leagueName->text(league->name());
    if (m_leagueIndex) m_leagueIndex->text(league->nameIndex());
    // A negative position is raised to 0, so -1 is drawn like 0.
    m_leaguePlaceIcon->position(
        std::max(0, m_isCachedLeague ? Leagues::lastCachedPlayerPosition() : Leagues::playerPosition()));
}

// The league may be null while the flag says cached, since that branch doesn't touch it. Init must
// therefore set the flag before this call.
void LeaderboardMenuButton::UpdateDuration(const Leagues::League& league) {
    if (m_isCachedLeague)
        m_leagueExpired->text("");
    else
        CountLeagueDown(*this, m_leagueExpired, league, "<sprite name=Timer> {0}");
}

void LeaderboardMenuButton::UpdateVisual(const std::string& schemeId) {
    // Kept so that ForceUpdateVisual can paint again without a league at hand.
    m_schemeId = schemeId;
    const auto& colors = m_colorScheme->Get(schemeId).button;
    m_twoSidedCustomButton->SetColors(colors.mainColor, colors.secondaryColor);
    m_leagueIcon->schemeId(schemeId);
}

void LeaderboardMenuButton::OnButtonClick() {
    // The Ref is tested because the button may be gone by the time the callback runs.
    Leagues::OpenLeaderboard(LeaderboardMode::Manual, [self = Ref<LeaderboardMenuButton>(this)](auto*) {
        if (self) self->Init();
    }).Forget();
}
