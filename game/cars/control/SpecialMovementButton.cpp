/*
 * Draws how ready a move is, and turns the buttons to what they offer: jump or stomp, dash left or
 * right.
 */
#include "game/cars/control/SpecialMovementButton.h"

#include <cmath>

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"

static const Known<SpecialMovementButton> known("SpecialMovementButton");
static const Known<JumpButton> knownJump("JumpButton");
static const Known<DashButton> knownDash("DashButton");

// Either isReady or a value of 1 and more gives the ready look. At 0.4 without isReady the refill
// shows 0.4, the ring hides and the main image takes m_refillAlpha.
void SpecialMovementButton::UpdateFill(float value, bool isReady) {
    isReady = isReady || value >= 1;
    if (m_refillImage) {
        if (!isReady) m_refillImage->amount(value);
        m_refillImage->object().active(!isReady);
    }
    if (m_readyRing) m_readyRing->active(isReady);
    if (m_mainImage) m_mainImage->color(m_mainImage->color().WithAlpha(isReady ? 1 : m_refillAlpha));
}

void JumpButton::stompIsActive(bool value) {
    // The flag starts false, so a first call with false sets no sprite and the authored one stays.
    if (m_stompIsActive == value) return;
    m_stompIsActive = value;
    if (m_mainImage) m_mainImage->sprite(value ? m_stompIcon : m_jumpIcon);
}

void DashButton::SetDirection(float direction) {
    // The old sign is dropped first, so repeated calls don't flip back: a scale of -2 stays -2 for
    // a direction of -1. Direction 0 counts as right.
    Vector2 scale = object().localScale();
    object().localScale({direction >= 0 ? std::abs(scale.x) : -std::abs(scale.x), scale.y});
}
