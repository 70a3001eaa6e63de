/*
 * Moves the picture by the content's x times m_share, wrapped to within half of m_period either
 * side, and keeps its y.
 */
#include "game/garage/screens/road/Parallax.h"

#include <cmath>

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<Parallax> known("Parallax");

void Parallax::OnLateFrame() {
    Rectangle& own = *object().rect();
    own.anchoredPosition({std::remainder(m_content->rect()->anchoredPosition().x * m_share, m_period),
                          own.anchoredPosition().y});
}
