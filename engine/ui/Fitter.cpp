/*
 * Sizes its object's rectangle from the least and preferred sizes that Layout finds, each axis by
 * its own mode. A new mode or switching on only reports a change to Layout; the sizes are written
 * in SetWidths and SetHeights.
 */
#include "engine/ui/Fitter.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

void Fitter::width(Fit value) {
    if (m_width == value) return;
    m_width = value;
    if (isOn()) Layout::Changed(object());
}

void Fitter::height(Fit value) {
    if (m_height == value) return;
    m_height = value;
    if (isOn()) Layout::Changed(object());
}

void Fitter::OnEnable() {
    Layout::Changed(object());
}

void Fitter::SetWidths() {
    if (m_width == Fit::None) return;
    float min = Layout::MinSize(object()).x;
    // Preferred does not go below the least size: 80 and 50 give 80. A negative result leaves the
    // width alone.
    float size = m_width == Fit::Smallest ? min : std::max(min, Layout::PreferredSize(object()).x);
    if (size >= 0) object().rect()->width(size);
}

void Fitter::SetHeights() {
    if (m_height == Fit::None) return;
    float min = Layout::MinSize(object()).y;
    float size = m_height == Fit::Smallest ? min : std::max(min, Layout::PreferredSize(object()).y);
    if (size >= 0) object().rect()->height(size);
}

static const Known<Fitter> known("Fitter");
