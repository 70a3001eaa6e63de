/*
 * Switches a lamp when readiness changes and does nothing while it stays the same.
 */
#include "game/cars/weapons/ReadyIndicator.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"

static const Known<ReadyIndicator> known("ReadyIndicator");

void ReadyIndicator::UpdateReadiness(bool ready) {
    if (m_inited && ready == m_ready) return;
    // The icon's colour must be saved before the repaint below replaces it.
    if (!m_inited) {
        m_inited = true;
        m_iconColor = m_icon->color();
        m_glowIcon->color(m_iconColor);
    }
    m_ready = ready;
    m_glowIcon->object().active(ready);
    m_icon->color(ready ? Color{} : m_iconColor);
}
