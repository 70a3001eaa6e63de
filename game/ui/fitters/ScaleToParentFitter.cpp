/*
 * Finds the one scale at which the rectangle fits into its parent's, keeps it within two limits
 * and sets it on the object. Setters and changes of rectangle or parent pass through SetDirty,
 * which does nothing while this is off.
 */
#include "game/ui/fitters/ScaleToParentFitter.h"

#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

static const Known<ScaleToParentFitter> known("ScaleToParentFitter");

void ScaleToParentFitter::minScale(float value) {
    m_minScale = value;
    SetDirty();
}

void ScaleToParentFitter::maxScale(float value) {
    m_maxScale = value;
    SetDirty();
}

void ScaleToParentFitter::SetDirty() {
    if (isOn()) UpdateRect();
}

void ScaleToParentFitter::OnDisable() {
    Layout::Changed(object());
}

void ScaleToParentFitter::UpdateRect() {
    Rectangle* parent = object().parent() ? object().parent()->rect() : nullptr;
    Vector2 fit = (parent ? parent->size() : Vector2()) / rectTransform().size();
    // Zero divided by zero has no answer, so the old scale stays.
    if (std::isnan(fit.x) || std::isnan(fit.y)) return;
    // A parent of 300 by 100 around 200 by 200 gives min(1.5, 0.5, 1) = 0.5. The lower limit comes
    // last and wins, even if the rectangle then sticks out.
    float scale = std::max(m_minScale, std::min({fit.x, fit.y, m_maxScale}));
    object().localScale({scale, scale});
}
