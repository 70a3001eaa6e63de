#pragma once

#include <vector>

#include "game/leagues/CompetitiveLeagueController.h"

class LeaguePlate;
class ScrollView;

/// The ladder of leagues, the lowest at the bottom, scrolled so that the player's stands at the top.
class LeaguesList : public Component {
public:
    void UpdateVisual(const std::vector<CompetitiveLeagueController::League>& leagues);

    static void Describe(auto& list) {
        list.Needed("m_unselectedTemplate", &LeaguesList::m_unselectedTemplate);
        list.Needed("m_selectedTemplate", &LeaguesList::m_selectedTemplate);
        list.Needed("m_scrollRect", &LeaguesList::m_scrollRect);
        list.Needed("m_platesParent", &LeaguesList::m_platesParent);
        list("m_verticalPadding", &LeaguesList::m_verticalPadding);
        list("m_topMargin", &LeaguesList::m_topMargin);
        list("m_bottomMargin", &LeaguesList::m_bottomMargin);
    }

private:
    /// Puts a new plate at the offset from the bottom, which then lies above it.
    LeaguePlate& LayoutPlate(const CompetitiveLeaderboard::CompetitiveLeague& league, bool isLast,
                             float& offset);

    Ref<LeaguePlate> m_unselectedTemplate;
    Ref<LeaguePlate> m_selectedTemplate;
    Ref<ScrollView> m_scrollRect;
    Ref<Object> m_platesParent;
    float m_verticalPadding = 0;
    float m_topMargin = 0;
    float m_bottomMargin = 0;
};
