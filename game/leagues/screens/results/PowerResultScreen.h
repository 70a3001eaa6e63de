#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/arena/modes/GameModeManager.h"

class ResultReport;

/// What a fight or a series of the competitive modes comes to: works out and gives the prizes, has them
/// shown, and leads on.
class PowerResultScreen : public Component {
public:
    void Show(const GameModeManager::State& state);
    /// Leaves the result, once.
    void Continue();
    void AdDoubleRewards() {}
    /// Waits for `Continue`.
    bool IsActive() const { return m_isActive; }

    /// The keys for a won fight.
    static std::vector<Rewards::Reward> GetRewardsForBadgesForCompetitive(
        const GameModeManager::State& state);

    static void Describe(auto& screen) {
        screen.Needed("m_report", &PowerResultScreen::m_report);
        screen("Continue", &PowerResultScreen::Continue);
    }

private:
    /// The room's reward with that of all badges, for a decided series.
    std::optional<Rewards::Reward> GetRewardToClaim() const;

    Ref<ResultReport> m_report;
    GameModeManager::State m_gameState;
    bool m_isActive = false;
};
