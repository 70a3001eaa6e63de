/*
 * Adds speed times frame time to the target's angle each frame; fmod keeps it between -360 and
 * 360, sign included.
 */
#include "game/leagues/screens/steps/RotatedElement.h"

#include <cmath>

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"

namespace SeparateResultScreen {

static const Known<RotatedElement> known("RotatedElement");

void RotatedElement::OnFrame() {
    m_target->localAngle(std::fmod(m_target->localAngle() + m_rotationSpeed * Clock::frameTime(), 360.0f));
}

}  // namespace SeparateResultScreen
