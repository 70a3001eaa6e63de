/*
 * Makes the layout known by name; its accessors are all in the header.
 */
#include "game/arena/hud/ControlsPreset.h"

#include "engine/objects/Known.h"
#include "engine/ui/Slider.h"
#include "game/arena/hud/ActivateWeaponButton.h"
#include "game/cars/control/SpecialMovementButton.h"

static const Known<ControlsPreset> known("ControlsPreset");
