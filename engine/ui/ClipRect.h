#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Sides.h"

/// Cuts off whatever reaches out of its rectangle, for eyes and fingers. Upright in its canvas, however it is
/// turned. Switching it on and off costs nothing.
class ClipRect : public Component {
public:
    /// Moves the edges inwards.
    Sides margins() const { return m_margins; }
    void margins(Sides value) { m_margins = value; }

    static void Describe(auto& clip) { clip("margins", &ClipRect::m_margins); }

private:
    Sides m_margins;
};
