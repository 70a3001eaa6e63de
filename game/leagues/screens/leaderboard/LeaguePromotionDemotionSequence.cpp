/*
 * Works out whether the result moves the player to another league, shows that league, and waits
 * for the button. PrepareInputData turns the final position into a zone and a target league,
 * Launch draws it and hands out a Task, and OnButtonPressed completes the Task. As the task is
 * never reset, one component serves one launch.
 */
#include "game/leagues/screens/leaderboard/LeaguePromotionDemotionSequence.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "game/core/Amounts.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/audio/AudioController.h"
#include "game/leagues/screens/icons/LeagueIconWithNameCustomizer.h"
#include "game/leagues/screens/leaderboard/CompetitiveVisualLeagueController.h"

static const Known<LeaguePromotionDemotionSequence> known("LeaguePromotionDemotionSequence");

using Leagues = CompetitiveLeagueController;

LeaguePromotionDemotionSequence::InputData LeaguePromotionDemotionSequence::PrepareInputData() {
    using Zone = CompetitiveLeaderboard::CompetitiveLeague::Zone;
    auto league = Leagues::resultLeague();
    if (!league) return {};
    Zone zone = league->GetZone(Leagues::resultPosition());
    // A zone has one value, so at most one of the two flags is set; for a player who stays both
    // are false. A first demotion place of 16 gives 15 as the last one that keeps the league.
    InputData input = {zone == Zone::Promoted, zone == Zone::Demoted, "", league->firstDemotionPlace() - 1};
    if (input.isPromoted) input.nextLeagueId = Leagues::GetNextLeagueFor(league->id());
    if (input.isDemoted) input.nextLeagueId = Leagues::GetPreviousLeagueFor(league->id());
    return input;
}

Task<> LeaguePromotionDemotionSequence::Launch(const InputData& input) {
    if (m_task) return Task<>::Done();
    Init(input);
    CompetitiveVisualLeagueController::Annotate(context::PromoteScreen);
    return m_task.emplace().task();
}

void LeaguePromotionDemotionSequence::Init(const InputData& input) {
    if (m_leagueIcon) m_leagueIcon->leagueId(input.nextLeagueId);
    if (input.isPromoted) AudioController::Play(AudioIds::LeaguePromotionJingle);
    auto league = Leagues::GetLeagueById(input.nextLeagueId);
    // An id that leads to no league counts as a bonus of 0, which hides the box info below.
    float bonus = league ? league->extraGachaRewardBonus() : 0;
    if (m_boxesInfo) m_boxesInfo->active(bonus > 0);
    // The bonus is a fraction: 0.25 is shown as +25%.
    if (m_boxesText && bonus > 0) m_boxesText->text(Format("+{0}%", Amounts::Round(bonus * 100)));
    // Comes last, so the layout takes in the new text and whether the box info is active.
    if (m_bonusLayoutGroup) Layout::Rebuild(*m_bonusLayoutGroup);
}

void LeaguePromotionDemotionSequence::OnButtonPressed() {
    // Ignores a press before Launch and any after the first, so the task is completed once.
    if (!m_task || m_task->isDone()) return;
    // Set before Complete, so that it can't replace an annotation made by whoever waits for the
    // task.
    CompetitiveVisualLeagueController::Annotate(context::Leaderboard);
    m_task->Complete();
}
