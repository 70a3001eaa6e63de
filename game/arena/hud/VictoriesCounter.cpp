/*
 * Shows a score as a row of points that switch between two images.
 */
#include "game/arena/hud/VictoriesCounter.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"

static const Known<VictoryPointVisual> knownPoint("VictoryPointVisual");
static const Known<VictoriesCounter> known("VictoriesCounter");

void VictoryPointVisual::Set(bool complete) {
    if (m_complete) m_complete->object().active(complete);
    if (m_empty) m_empty->object().active(!complete);
}

void VictoriesCounter::OnAuthored() {
    auto points = object().GetAllBelow<VictoryPointVisual>(true);
    m_points.assign(points.begin(), points.end());
    // Set fills from the front, so this makes the last child the first to be won.
    if (m_rightToLeft) std::ranges::reverse(m_points);
}

void VictoriesCounter::Set(int points) {
    // For 2 of 3 points the tests see 2, 1 and 0: won, won, open.
    for (auto& point : m_points) point->Set(points-- > 0);
}
