/*
 * Writes the place on a medal and switches its ribbon and shadows.
 */
#include "game/leagues/screens/icons/RankIcon.h"

#include "engine/objects/Known.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Label.h"

static const Known<RankIcon> known("RankIcon");

void RankIcon::SetPosition(int place) {
    // Widened before 1 is added, so the largest int does not overflow.
    m_place->text(place >= 0 ? std::to_string(int64_t(place) + 1) : "-");
}

void RankIcon::SetVisibilities(bool showRibbon, bool showShadow) {
    if (m_ribbon) m_ribbon->active(showRibbon);
    if (m_mainShadow) m_mainShadow->active(showShadow);
    // The ribbon's shadow needs both flags, or it would lie there without a ribbon.
    if (m_ribbonShadow) m_ribbonShadow->active(showRibbon && showShadow);
}

AspectFitter& RankIcon::fitter() const {
    return *m_fitter;
}
