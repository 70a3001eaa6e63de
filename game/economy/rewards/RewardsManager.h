#pragma once

#include <map>
#include <optional>
#include <string_view>

#include "game/core/EventManager.h"
#include "game/core/Service.h"
#include "game/economy/rewards/Reward.h"

struct ConfigChanged;

/// The player got something.
struct RewardApplied : GameEvent {
    explicit RewardApplied(const Rewards::Reward& reward) : reward(reward) {}
    const Rewards::Reward& reward;
};

namespace Rewards {

/// Rolls rewards from the balance data and is the only one who hands them over.
class RewardsManager : public Service<RewardsManager> {
public:
    /// None for an unknown id.
    static Range GetRewardRange(std::string_view rewardId);
    /// Rolled anew each time; none for an unknown id.
    static std::optional<Reward> GetReward(std::string_view rewardId);
    /// What comes in place of a machine that the player drives already, at this level or above; none for any
    /// other.
    static std::optional<Shard> GetPriceOfOwnedCar(std::string_view carEntry);

    /// All of it is in the save at the end of the frame. Its boxes wait there to be opened.
    static void ApplyReward(const Reward& reward, std::string_view reason);
    static void ApplyReward(std::string_view rewardId, std::string_view reason);
    static void ApplyGachaReward(const Reward& reward, const Gacha::GachaBox& gachaBox);

    /// With `openAllAvailableGachas` the waiting boxes follow; with `preserveBackground` the screen behind
    /// stays.
    static void ApplyAndShowReward(const Reward& reward, std::string_view reason, bool preserveBackground,
                                   bool openAllAvailableGachas);
    static void ApplyAndShowReward(std::string_view rewardId, std::string_view reason,
                                   bool preserveBackground, bool openAllAvailableGachas);
    /// For one that is applied already. Nothing is shown while another opening runs.
    static void ShowReward(const Reward& reward, std::string_view reason, bool preserveBackground,
                           bool openAllAvailableGachas);
    static void ShowNoAds();

    void OnEnable() override;

protected:
    void OnStart() override { UpdateRanges(); }

private:
    void OnConfigChanged(const ConfigChanged&) { UpdateRanges(); }
    void UpdateRanges();

    std::map<std::string, Range, std::less<>> m_rewardRanges;
};

}  // namespace Rewards

using Rewards::RewardsManager;
