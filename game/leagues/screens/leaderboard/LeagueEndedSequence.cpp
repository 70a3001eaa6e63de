/*
 * Shows the final place in an ended league and pays out when the button is pressed.
 * PrepareInputData gathers place and reward, Launch draws them and returns a Task, and
 * OnButtonPressed completes that Task after payment and the opening of boxes. The task is never
 * reset, so one component serves one launch.
 */
#include "game/leagues/screens/leaderboard/LeagueEndedSequence.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/tiles/RewardsContainer.h"
#include "game/leagues/screens/icons/RankIconWrapper.h"
#include "game/leagues/screens/leaderboard/CompetitiveVisualLeagueController.h"

static const Known<LeagueEndedSequence> known("LeagueEndedSequence");

LeagueEndedSequence::InputData LeagueEndedSequence::PrepareInputData() {
    auto league = CompetitiveLeagueController::resultLeague();
    if (!league) return {};
    int place = CompetitiveLeagueController::resultPosition();
    std::string rewardId = league->GetRewardId(place);
    auto reward = RewardsManager::GetReward(rewardId);
    // An empty id simply means no reward for this place; only an id that leads to no reward is
    // logged. Either way the sequence goes on without one.
    if (!reward && !rewardId.empty())
        Log::In("configs").Error("league {0} names the unknown reward '{1}', the place gets none",
                                 league->id(), rewardId);
    return {place, std::move(reward), league->GetHumanReadableMaxPlaceWithReward()};
}

Task<> LeagueEndedSequence::Launch(InputData input) {
    if (m_task) return Task<>::Done();
    Init(std::move(input));
    return m_task.emplace().task();
}

void LeagueEndedSequence::Init(InputData input) {
    m_reward = std::move(input.reward);
    if (m_rewardsContainer && m_reward)
        m_rewardsContainer->UpdateRewards(*m_reward, RewardsContainer::Applied::No);
    if (m_placeIcon) m_placeIcon->position(input.playerPosition);
    // Positions count from 0 here: with 10 rewarded places the last one has position 9.
    if (m_lastRewardedPositionIcon) m_lastRewardedPositionIcon->position(input.placesWithRewardCount - 1);
    CompetitiveVisualLeagueController::Annotate(context::LeagueEnded);
}

Routine LeagueEndedSequence::OnButtonPressed() {
    // A press before Launch leaves the flag alone. After it, the flag blocks further presses while
    // the boxes open, when the task is not yet complete and a second press would pay again.
    if (!m_task || std::exchange(m_buttonPressed, true)) co_return;
    auto reward = std::exchange(m_reward, std::nullopt);
    // Called without a reward too, with a null pointer.
    CompetitiveLeagueController::PayLeagueEnd(reward ? &*reward : nullptr);
    if (reward) {
        // Not awaited, so its one-second delay runs beside the opening of the boxes instead of
        // holding it up.
        DisableElementsDeferred();
        co_await GachaManager::TryOpenAllStoredGachas(true);
    }
    m_task->Complete();
}

Routine LeagueEndedSequence::DisableElementsDeferred() {
    co_await Seconds(1);
    m_elements->active(false);
    CompetitiveVisualLeagueController::Annotate(context::Leaderboard);
}
