/*
 * Tints the sprite with one entry drawn from the list; without a sprite or any colours it changes
 * nothing.
 */
#include "game/cars/shots/GrenadeStickyColor.h"

#include "engine/base/Random.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"

static const Known<GrenadeStickyColor> known("GrenadeStickyColor");

void GrenadeStickyColor::Init() {
    if (!m_colorImage || m_bulletsColors.empty()) return;
    m_colorImage->color(Random::Looks().Among(m_bulletsColors));
}
