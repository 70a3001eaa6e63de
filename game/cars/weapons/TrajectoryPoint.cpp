/*
 * Colours a pooled dot through its sprite and hands it back to the pool.
 */
#include "game/cars/weapons/TrajectoryPoint.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"

static const Known<TrajectoryPoint> known("TrajectoryPoint");

Color TrajectoryPoint::Color() const {
    return m_spriteRenderer->color();
}
void TrajectoryPoint::Color(::Color value) {
    m_spriteRenderer->color(value);
}

void TrajectoryPoint::RemoveToPool() {
    if (!m_poolObject) return;
    // White again, so the next flight does not inherit this tint.
    Color({1, 1, 1, 1});
    m_poolObject->RemoveToPool();
}
