/*
 * Wraps a reward container for the end of an opening and adds a league badge beside it. `Init`
 * comes first and is the only call that touches the badge; the others pass straight to the
 * container.
 */
#pragma once

#include "game/economy/screens/tiles/OffersRewardContainer.h"

class Label;
class LeagueIconCustomizer;

/// All that an opening brought, in a row, with what the league has added.
class FinalRewardsList : public Component {
public:
    // The flag only says that the box is open to a bonus; the badge still depends on the current
    // league.
    void Init(const std::vector<Rewards::Reward>& rewards, bool hasLeagueBonus);
    /// Ends when the last tile stands.
    Task<> Launch() { return m_rewardContainer->ShowWithDurationAsync(); }
    void Skip() { m_rewardContainer->ShowNow(); }
    // Keep the returned tile, since `RemoveReward` takes it back, but check it for null. The
    // opening passes a null reward for its hidden tile.
    AnimatedContainer* AddExtraReward(const Rewards::Reward* reward, bool isHidden) {
        return m_rewardContainer->AddExtraReward(reward, isHidden);
    }
    void RemoveReward(AnimatedContainer* container) { m_rewardContainer->RemoveReward(container); }

    static void Describe(auto& list) {
        list.Needed("m_rewardContainer", &FinalRewardsList::m_rewardContainer);
        list.Needed("m_leagueBonusElement", &FinalRewardsList::m_leagueBonusElement);
        list.Needed("m_leaguesBonusText", &FinalRewardsList::m_leaguesBonusText);
        list.Needed("m_leagueNumberText", &FinalRewardsList::m_leagueNumberText);
        list.Needed("m_leagueIcon", &FinalRewardsList::m_leagueIcon);
    }

private:
    Ref<OffersRewardContainer> m_rewardContainer;
    Ref<Object> m_leagueBonusElement;
    Ref<Label> m_leaguesBonusText;
    Ref<Label> m_leagueNumberText;
    Ref<LeagueIconCustomizer> m_leagueIcon;
};
