/*
 * Chooses the medal template for a place, copies it when the template differs from the last one,
 * and writes the place on the copy.
 */
#include "game/leagues/screens/icons/RankIconWrapper.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/AspectFitter.h"
#include "game/core/ObjectUtilities.h"
#include "game/leagues/screens/icons/RankIcon.h"

static const KnownAsset<RankIconWrapperSettings> knownSettings("RankIconWrapperSettings");
static const Known<RankIconWrapper> known("RankIconWrapper");

void RankIconWrapper::position(int value) {
    m_position = value;
    UpdateVisual();
}

void RankIconWrapper::UpdateVisual() {
    const auto& templates = m_settings->templates;
    // Needs at least one template. With 6 of them place 9 takes index 5, the last, and a negative
    // place takes index 0.
    auto index = static_cast<size_t>(std::clamp(m_position, 0, static_cast<int>(templates.size()) - 1));
    if (templates[index] != m_lastTemplate || !m_lastRankIcon) {
        TransformExtentions::RemoveAllChildren(object());
        m_lastTemplate = templates[index];
        m_lastRankIcon = &Copy(*m_lastTemplate, &object());
        m_lastRankIcon->fitter().mode(AspectFitter::Mode::FitInParent);
    }
    m_lastRankIcon->SetPosition(m_position);
    m_lastRankIcon->SetVisibilities(!m_hideFlag, !m_hideShadow);
}

bool RankIconWrapper::TierChanged(int previous, int current) {
    // The range is fixed here, not read from the templates: a step from place 5 to 4 counts, one
    // from 9 to 7 does not.
    auto hasOwnMedal = [](int place) { return place >= 0 && place <= 4; };
    return previous != current && (hasOwnMedal(previous) || hasOwnMedal(current));
}
