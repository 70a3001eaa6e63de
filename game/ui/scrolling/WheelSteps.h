#pragma once

#include <cmath>

#include "engine/ui/Pointers.h"

/// Counts the turns of a mouse wheel as whole steps along a row. Fine wheels turn by less than one at a time.
class WheelSteps {
public:
    /// Those that this turn completes.
    int Take(const Pointer& pointer) {
        m_turns += pointer.wheel.x - pointer.wheel.y;
        float steps = std::trunc(m_turns);
        m_turns -= steps;
        return static_cast<int>(steps);
    }

private:
    float m_turns = 0;  // less than make a step
};
