#include "game/cars/shots/GrenadeStickyColor.h"

#include "engine/base/Random.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"

static const Known<GrenadeStickyColor> known("GrenadeStickyColor");

void GrenadeStickyColor::Init() {
    if (!m_colorImage || m_bulletsColors.empty()) return;
    int choice = Random::Looks().Range(0, static_cast<int>(m_bulletsColors.size()));
    m_colorImage->color(m_bulletsColors[static_cast<size_t>(choice)]);
}
