/*
 * Rebuilds the emblem from the style's template on every update, removing the former one first.
 */
#include "game/leagues/screens/icons/LeagueIconCustomizer.h"

#include "engine/objects/Known.h"
#include "engine/ui/AspectFitter.h"
#include "game/core/ObjectUtilities.h"
#include "game/leagues/screens/icons/LeagueIcon.h"

static const Known<LeagueIconCustomizer> known("LeagueIconCustomizer");

void LeagueIconCustomizer::schemeId(std::string value) {
    m_schemeId = std::move(value);
    if (m_autoApplyChanges) UpdateVisual();
}

void LeagueIconCustomizer::autoApplyChanges(bool value) {
    m_autoApplyChanges = value;
    // Draws at once, to catch up with a style that was set while this was off.
    if (value) UpdateVisual();
}

void LeagueIconCustomizer::UpdateVisual() {
    TransformExtentions::RemoveAllChildren(object());
    LeagueIcon& icon = Copy(*scheme().icon, &object());
    TransformExtentions::FillParent(icon.object());
    icon.UpdateVisual();
    // Read after the icon's own update, which is what sets the ratio that the outer fitter takes
    // over.
    m_fitter->ratio(icon.fitter().ratio());
    icon.fitter().mode(m_fitter->mode());
}
