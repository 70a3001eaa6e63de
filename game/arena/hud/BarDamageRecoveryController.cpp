/*
 * Keeps two trailing values beside the real one. mainValue only notes a change and starts its
 * pause; UpdateBar moves the trails and draws, so it has to run on every frame.
 */
#include "game/arena/hud/BarDamageRecoveryController.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/ui/widgets/BarVisualController.h"

static const Known<BarDamageRecoveryController> known("BarDamageRecoveryController");

void BarDamageRecoveryController::mainValue(float value) {
    if (!m_hasValue) {
        m_hasValue = true;
        m_recoveryValue = value;
        m_damageValue = 0;
    } else if (value < m_value) {
        // A trail that is still higher stays, and its pause isn't restarted: after 1 to 0.7 to 0.5
        // in quick succession it still starts at 1.
        if (m_value > m_damageValue) {
            m_damageValue = m_value;
            m_damageBarCooldown = m_damageBarPauseDuration;
        }
    } else if (value > m_value) {
        m_recoveryBarCooldown = m_recoveryBarPauseDuration;
        if (m_recoveryValue <= 0) m_recoveryValue = m_value;
    }
    m_value = value;
}

void BarDamageRecoveryController::UpdateBar(float dt) {
    m_damageBarCooldown = std::max(0.0f, m_damageBarCooldown - dt);
    m_recoveryBarCooldown = std::max(0.0f, m_recoveryBarCooldown - dt);
    if (m_damageBarCooldown <= 0) m_damageValue = std::max(0.0f, m_damageValue - m_damageBarSpeed * dt);
    if (m_recoveryBarCooldown <= 0)
        m_recoveryValue =
            std::clamp(m_recoveryValue + m_recoveryBarSpeed * dt, 0.0f, std::max(0.0f, m_value));
    // The trail has been caught up with, by shrinking or by a gain, so nothing lost is left to
    // show.
    if (m_damageValue < m_value) m_damageValue = 0;
    if (m_recoveryValue > m_value) m_recoveryValue = 0;
    m_bar->UpdateValues(std::min(m_recoveryValue, m_value), std::max(m_recoveryValue, m_value),
                        m_damageValue);
}
