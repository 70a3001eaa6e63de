/*
 * Stacks one plate for each league from the bottom up and scrolls the list to the active one.
 * UpdateVisual carries a running offset through LayoutPlate, which adds each plate's height and
 * the padding, so the final offset is also the content's height. The old plates go first, so it
 * can be called again.
 */
#include "game/leagues/screens/leaderboard/LeaguesList.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/core/ObjectUtilities.h"
#include "game/leagues/screens/leaderboard/LeaguePlate.h"

static const Known<LeaguesList> known("LeaguesList");

void LeaguesList::UpdateVisual(const std::vector<CompetitiveLeagueController::League>& leagues) {
    TransformExtentions::RemoveAllChildren(*m_platesParent);
    float offset = m_bottomMargin, currentTop = 0;
    for (const auto& league : leagues) {
        LeaguePlate& plate = LayoutPlate(*league, &league == &leagues.back(), offset);
        plate.Init(league);
        if (league->isActive()) currentTop = plate.rectTransform().offsetMax().y;
    }
    offset += m_topMargin;
    m_platesParent->rect()->height(offset);

    float view = m_scrollRect->viewport().size().y;
    if (offset <= view) return;
    float above = std::min(m_topMargin, m_verticalPadding);
    // The top edge of the active plate is put at the top of the view, with a little room above.
    // With a content of 1000, a view of 400, a top at 700 and 20 above it, this gives (700 - 400 +
    // 20) / 600, about 0.53.
    m_scrollRect->position({0, Clamp01((currentTop - view + above) / (offset - view))});
}

LeaguePlate& LeaguesList::LayoutPlate(const CompetitiveLeaderboard::CompetitiveLeague& league, bool isLast,
                                      float& offset) {
    LeaguePlate& plate =
        Copy(league.isActive() ? *m_selectedTemplate : *m_unselectedTemplate, m_platesParent);
    Rectangle& rect = plate.rectTransform();
    float height = plate.HeightFor(league);
    rect.pivot({0, 0});
    rect.anchorMin({0, 0});
    rect.anchorMax({1, 0});
    rect.offsetMin({0, offset});
    rect.offsetMax({0, offset + height});
    // The last plate gets no padding, since the top margin follows it.
    offset += height + (isLast ? 0 : m_verticalPadding);
    return plate;
}
