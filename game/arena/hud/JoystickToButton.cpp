/*
 * Turns a held controller button into clicks, one per frame; a missing or disabled Button ignores
 * it.
 */
#include "game/arena/hud/JoystickToButton.h"

#include "engine/device/Input.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"

static const Known<JoystickToButton> known("JoystickToButton");

void JoystickToButton::OnFrame() {
    if (!Input::IsHeld(button)) return;
    Button* clicked = Get<Button>();
    if (clicked && clicked->enabled()) clicked->click();
}
