#include "game/arena/hud/VictoriesCounter.h"

#include <algorithm>

#include "engine/objects/Known.h"

static const Known<VictoryPointVisual> knownPoint("VictoryPointVisual");
static const Known<VictoriesCounter> known("VictoriesCounter");

void VictoryPointVisual::Set(bool complete) {
    if (m_complete) m_complete->active(complete);
    if (m_empty) m_empty->active(!complete);
}

void VictoriesCounter::Set(int points) {
    auto visuals = object().GetAllBelow<VictoryPointVisual>();
    if (m_rightToLeft) std::ranges::reverse(visuals);
    for (VictoryPointVisual* visual : visuals) visual->Set(points-- > 0);
}
