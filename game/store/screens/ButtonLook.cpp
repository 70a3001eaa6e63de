/*
 * Dresses a button in three sprites, or leaves it untouched when no normal sprite is set.
 */
#include "game/store/screens/ButtonLook.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

void ButtonLook::ApplyTo(Button& button) const {
    if (!normal) return;
    button.Get<Image>()->sprite(normal);
    button.pressedSprite(pressed);
    button.disabledSprite(disabled);
}
