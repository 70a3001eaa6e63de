#pragma once

#include <vector>

#include "engine/time/Routine.h"
#include "game/leagues/CompetitiveLeague.h"

class ScrollController;
namespace CompetitiveLeaderboard {
class PlayerPlate;
}

/// The rows of a leaderboard in their three zones.
class PlayerPlates : public Component {
public:
    /// Glides to the player's row, which then shows whether it has risen or fallen from `previousPlace`.
    void UpdateVisual(const std::vector<CompetitiveLeaguePlace>& places,
                      const CompetitiveLeaderboard::CompetitiveLeague* league, int previousPlace);
    void ClearGroups();
    /// Leaves its frame, and hides it.
    void ClearGroup(Object& group);

    static void Describe(auto& plates) {
        plates.Needed("m_plateTemplate", &PlayerPlates::m_plateTemplate);
        plates.Needed("m_promotionGroup", &PlayerPlates::m_promotionGroup);
        plates.Needed("m_defaultGroup", &PlayerPlates::m_defaultGroup);
        plates.Needed("m_demotionGroup", &PlayerPlates::m_demotionGroup);
        plates("m_promotionFrame", &PlayerPlates::m_promotionFrame);
        plates("m_demotionFrame", &PlayerPlates::m_demotionFrame);
        plates.Needed("m_scrollController", &PlayerPlates::m_scrollController);
    }

private:
    using Plate = CompetitiveLeaderboard::PlayerPlate;

    Object& GroupOf(CompetitiveLeaderboard::CompetitiveLeague::Zone zone) const;
    Plate& AddPlate(const CompetitiveLeaguePlace& place, Object& group,
                    CompetitiveLeaderboard::CompetitiveLeague::Zone status, const std::string& rewardId);
    Routine MoveScrollToPlayer(Ref<Plate> row, int previousPlace, int place);
    static void AnimatePlayerPosition(Plate& row, int previousPlace, int place);

    Ref<Plate> m_plateTemplate;
    Ref<Object> m_promotionGroup;
    Ref<Object> m_defaultGroup;
    Ref<Object> m_demotionGroup;
    Ref<Object> m_promotionFrame;  // they stay in their groups
    Ref<Object> m_demotionFrame;
    Ref<ScrollController> m_scrollController;
};
