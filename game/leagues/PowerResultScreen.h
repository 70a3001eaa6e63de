#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "game/arena/modes/GameModeManager.h"

/// Tells how a fight or a series of the competitive modes ended, gives the prizes and leads on.
class PowerResultScreen : public Component {
public:
    void Show(const GameModeManager::State& state, bool restart = false);
    /// Leaves the result, once.
    void Continue();
    /// Waits for `Continue`.
    bool IsActive() const { return m_isActive; }

    /// The keys that a won fight earned, or none.
    static std::vector<std::shared_ptr<Rewards::Reward>> GetRewardsForBadgesForCompetitive(
        const GameModeManager::State& state);

    static void Describe(auto& screen) { screen("Continue", &PowerResultScreen::Continue); }

private:
    GameModeManager::State m_gameState;
    bool m_isActive = false;
};
