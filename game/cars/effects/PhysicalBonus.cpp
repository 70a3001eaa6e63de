/*
 * Moves one icon in two phases. Init gives it a picture, a callback and a push, and leaves it to
 * physics. StartFlying takes it off physics, and OnFrame then carries it to the target, reports
 * the arrival and destroys it.
 */
#include "game/cars/effects/PhysicalBonus.h"

#include <algorithm>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<PhysicalBonus> known("PhysicalBonus");

void PhysicalBonus::Init(Sprite* sprite, std::function<void()> callback, Vector2 velocity) {
    m_isFlying = false;
    m_callback = std::move(callback);
    m_rigidBody->simulated(true);
    m_rigidBody->velocity(velocity);
    m_spriteRenderer->sprite(sprite);
    Vector2 size = sprite->size();
    // The smaller ratio fits the icon in and keeps its shape: 200 by 50 in a box of 100 by 100
    // gives 0.5, so 100 by 25. The sprite must exist and have a size.
    float scale = std::min(m_defaultIconSize.x / size.x, m_defaultIconSize.y / size.y);
    m_spriteRenderer->object().localScale({scale, scale});
}

void PhysicalBonus::StartFlying(Vector2 targetPosition, float flyingDuration, const Curve& flyingCurve) {
    m_rigidBody->simulated(false);
    // The flight starts wherever the tumbling has left the icon.
    m_startPosition = object().position().flat();
    m_targetPosition = targetPosition;
    m_flyingDuration = flyingDuration;
    m_flyingCurve = flyingCurve;
    m_flyingTime = 0;
    m_isFlying = true;
}

void PhysicalBonus::OnFrame() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    if (!m_isFlying || !clock) return;
    m_flyingTime += clock->DeltaTime();
    // Tested before the division below, so a duration of 0 arrives at once and never divides.
    if (m_flyingTime >= m_flyingDuration) {
        m_isFlying = false;
        if (m_callback) m_callback();
        Destroy(&object());
        return;
    }
    // A curve that swings past 0 or 1 is cut off there. The depth stays as it was.
    float share = Clamp01(m_flyingCurve.At(m_flyingTime / m_flyingDuration));
    object().position(Vector3(Lerp(m_startPosition, m_targetPosition, share), object().position().z));
}
