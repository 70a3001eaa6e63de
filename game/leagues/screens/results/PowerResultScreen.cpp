#include "game/leagues/screens/results/PowerResultScreen.h"

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/arena/ArenaController.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/leagues/screens/results/ResultReport.h"

static const Known<PowerResultScreen> known("PowerResultScreen");

void PowerResultScreen::Show(const GameModeManager::State& state) {
    if (auto* telemetry = AndroidPerformanceTunerManager::Instance())
        telemetry->AddAnnotation(k::Scenes::GAME_SCENE, false, context::ResultScreen);
    m_gameState = state;
    m_isActive = true;
    auto reward = GetRewardToClaim();
    if (reward) RewardsManager::ApplyReward(*reward, "fight_reward");
    m_report->Show(state, reward);
}

std::optional<Rewards::Reward> PowerResultScreen::GetRewardToClaim() const {
    if (m_gameState.mode != GameMode::CompetitiveLeague || m_gameState.result == GameResult::InProgress)
        return {};
    Rewards::Reward reward = CompetitiveLeaguesGameMode::GetRoomReward(m_gameState.result == GameResult::Won);
    if (auto& badges = m_gameState.competitive.currentSummaryBadgesRewards) reward.Merge(*badges);
    return reward;
}

std::vector<Rewards::Reward> PowerResultScreen::GetRewardsForBadgesForCompetitive(
    const GameModeManager::State& state) {
    if (state.result == GameResult::Lost) return {};
    const auto& settings = *Config::Settings();
    std::vector<Rewards::Reward> rewards;
    auto add = [&rewards](int keys) {
        rewards.push_back(Rewards::Reward::FromCurrenciesWithCap({{Currency::GachaRegularKey, keys}}));
    };
    add(settings.keysWin);
    if (state.fightTime <= static_cast<float>(settings.fastWinBadgeSeconds)) add(settings.keysQuickWin);
    if (state.isFlawlessVictory) add(settings.keysFlawless);
    return rewards;
}

void PowerResultScreen::Continue() {
    auto* arena = GameComponentsLocator::Get<ArenaController>();
    if (!m_isActive || !arena) return;
    m_isActive = false;
    m_report->Hide();
    switch (m_gameState.result) {
        case GameResult::Lost:
            return arena->FightEndAction();
        case GameResult::Won:
            return arena->ExitToMenu();
        default:
            return arena->ButtonRestart();
    }
}
