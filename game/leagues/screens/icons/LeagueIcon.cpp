/*
 * Passes the emblem's ratio, taken without the shadow, to the fitter that sizes it.
 */
#include "game/leagues/screens/icons/LeagueIcon.h"

#include "engine/objects/Known.h"
#include "engine/ui/AspectFitter.h"

static const Known<LeagueIcon> known("LeagueIcon");

AspectFitter& LeagueIcon::fitter() const {
    return *m_fitter;
}

void LeagueIcon::UpdateVisual() {
    m_fitter->ratio(m_ratioWithoutShadow);
}
