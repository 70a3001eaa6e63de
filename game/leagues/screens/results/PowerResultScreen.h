#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/leagues/screens/results/Badge.h"
#include "game/services/ads/IAdDelegate.h"

class AdditionalKeysContainer;
class FightVerdict;
class ResultScreenAnimationHelper;
class RewardVisual;
class VIPSceneOpener;

/// What a fight or a series of the competitive modes comes to: works out and gives the prizes, has them
/// shown, offers more for an ad, and leads on.
class PowerResultScreen : public Component, public IAdOffer {
public:
    /// With `isRestart` nothing happens.
    void Show(const GameModeManager::State& state, bool isRestart = false);
    /// Leaves the result, once.
    void Continue();
    /// Waits for `Continue`.
    bool IsActive() const { return m_isActive; }

    // What an ad brings, each once for a series
    void AdDoubleRewards();
    void AdRestoreReputation();
    void OnAdditionalKeysShown();
    /// What `AdDoubleRewards` grants.
    AdPrize DoubledRewards() const;
    /// What `AdRestoreReputation` grants.
    AdPrize LatePrize() const override;

    /// For developers: is granted in place of the reward that was worked out.
    const std::optional<Rewards::Reward>& mockReward() const { return m_mockReward; }
    void mockReward(std::optional<Rewards::Reward> value) { m_mockReward = std::move(value); }

    /// The keys for a won fight.
    static std::vector<Rewards::Reward> GetRewardsForBadgesForCompetitive(
        const GameModeManager::State& state);

    static void Describe(auto& screen) {
        using Own = PowerResultScreen;
        screen.Needed("m_animationHelper", &Own::m_animationHelper);
        screen("m_verdict", &Own::m_verdict);
        screen.Needed("m_adButtonRank", &Own::m_adButtonRank);
        screen("m_adButtonKeys", &Own::m_adButtonKeys);
        screen("m_restoredReputation", &Own::m_restoredReputation);
        screen("m_rewardsMainContainer", &Own::m_rewardsMainContainer);
        screen("m_rewardsExtraContainer", &Own::m_rewardsExtraContainer);
        screen("m_addKeyContainer", &Own::m_addKeyContainer);
        screen("m_vipSceneOpener", &Own::m_vipSceneOpener);
        screen("m_report", &Own::m_report);
        screen("m_reportShift", &Own::m_reportShift);
        screen("AdRestoreReputation", &Own::AdRestoreReputation);
        screen("OnAdditionalKeysShown", &Own::OnAdditionalKeysShown);
    }

private:
    bool isCompetitive() const { return m_gameState.mode == GameMode::CompetitiveLeague; }
    void UpdateRewards();
    std::vector<Badge> GetBadges() const;
    Rewards::Reward GetRoomReward();
    /// Leaves in the reward what has really arrived.
    void Grant(Rewards::Reward& reward);
    void OfferAds();
    /// The loss counts back, the offer leaves, and the report moves into its room.
    Routine ShowRestored();
    void ReportReputation();

    Ref<ResultScreenAnimationHelper> m_animationHelper;
    Ref<FightVerdict> m_verdict;
    Ref<Object> m_adButtonRank;  // the offer to restore reputation
    Ref<Object> m_adButtonKeys;  // not driven: the offer of more has its own button
    Ref<RewardVisual> m_restoredReputation;
    Ref<Object> m_rewardsMainContainer;
    Ref<Object> m_rewardsExtraContainer;
    Ref<AdditionalKeysContainer> m_addKeyContainer;
    Ref<VIPSceneOpener> m_vipSceneOpener;
    Ref<Object> m_report;
    float m_reportShift = 0;  // to the right, into the room of an offer that is not made

    GameModeManager::State m_gameState;
    std::optional<Rewards::Reward> m_mockReward;
    std::optional<Rewards::Reward> m_rewardToClaim;
    int m_reputationDiff = 0;
    int m_gainedRP = 0;  // before any privilege
    bool m_watchedAnyRewardedAd = false;
    bool m_isActive = false;
};
