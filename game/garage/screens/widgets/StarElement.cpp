/*
 * Switches the full look of one star on or off.
 */
#include "game/garage/screens/widgets/StarElement.h"

#include "engine/objects/Known.h"

static const Known<StarElement> known("StarElement");

void StarElement::Init(bool active) {
    if (m_active) m_active->active(active);
}
