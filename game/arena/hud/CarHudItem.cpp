/*
 * Shows a car as active or lost: the cross appears exactly when the disabled colour does.
 */
#include "game/arena/hud/CarHudItem.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"

static const Known<CarHudItem> known("CarHudItem");

void CarHudItem::SetState(bool active) {
    m_cross->object().active(!active);
    m_car->color(active ? m_activeColor : m_disabledColor);
}
