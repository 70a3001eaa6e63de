/*
 * Paints one sprite in the given colour; the template must have set that sprite.
 */
#include "game/cars/weapons/SecondaryWeaponCustomization.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"

static const Known<SecondaryWeaponCustomization> known("SecondaryWeaponCustomization");

void SecondaryWeaponCustomization::SetPartColor(Color color) {
    m_customizableElement->color(color);
}
