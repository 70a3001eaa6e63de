/*
 * Finds the colours and emblem of a league style by name, and makes the authored colours opaque.
 */
#include "game/leagues/screens/icons/LeagueColorScheme.h"

#include <algorithm>

#include "game/leagues/screens/icons/LeagueIcon.h"

static const KnownAsset<LeagueColorScheme> known("LeagueColorScheme");

void LeagueColorScheme::Scheme::Validate() {
    for (Color* color : {&plate.backgroundColor, &plate.backgroundSideColor, &plate.timerColor,
                         &button.mainColor, &button.secondaryColor})
        color->a = 1;
}

// The first of two schemes with the same name wins. The reference points into the asset and must
// not outlive it.
const LeagueColorScheme::Scheme& LeagueColorScheme::Get(std::string_view name) const {
    auto found = std::ranges::find(m_schemas, name, &Scheme::name);
    return found == m_schemas.end() ? m_defaultSheme : *found;
}

void LeagueColorScheme::OnAuthored() {
    m_defaultSheme.Validate();
    for (Scheme& scheme : m_schemas) scheme.Validate();
}
