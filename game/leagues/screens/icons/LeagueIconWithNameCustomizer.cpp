/*
 * Turns a league id into an emblem, a name and an index, on whichever of these parts the layout
 * has.
 */
#include "game/leagues/screens/icons/LeagueIconWithNameCustomizer.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/leagues/screens/icons/LeagueIconCustomizer.h"

static const Known<LeagueIconWithNameCustomizer> known("LeagueIconWithNameCustomizer");

void LeagueIconWithNameCustomizer::leagueId(std::string value) {
    m_leagueId = std::move(value);
    UpdateVisual();
}

void LeagueIconWithNameCustomizer::UpdateVisual() {
    // An unknown id already falls back to "bronze_1", so the substitutes below appear only when
    // that league is missing too.
    auto league = CompetitiveLeagueController::GetLeagueById(m_leagueId);
    if (m_name) {
        m_name->text(league ? league->name() : "Unknown");
        m_name->color(league ? m_colorScheme->Get(league->style()).plate.backgroundSideColor
                             : Color{0, 1, 1, 1});
    }
    if (m_index) m_index->text(league ? league->nameIndex() : "");
    // The emblem redraws itself on this call while its automatic changes are on.
    if (m_icon) m_icon->schemeId(league ? league->style() : "");
}
