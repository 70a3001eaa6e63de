/*
 * Redraws the background only when the type, the status or the presence of a background calls for
 * it.
 */
#include "game/ui/widgets/ResultBackgrounds.h"

#include "engine/objects/Known.h"

static const Known<ResultBackgrounds> known("ResultBackgrounds");

void ResultBackgrounds::SetBackground(Type type, Status status) {
    // True without settings, or if template and background are both there or both absent.
    bool isThere = !m_settings || !m_settings->GetTemplate(type, status) == !m_background;
    if (type == m_type && status == m_status && isThere) return;
    m_type = type;
    m_status = status;
    UpdateVisual();
}

void ResultBackgrounds::UpdateVisual() {
    if (m_settings) m_background = m_settings->AddToParent(object(), m_type, m_status);
}
