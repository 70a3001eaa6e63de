/*
 * Holds just the static Known entry for UltimateBehaviour.
 */
#include "game/cars/weapons/UltimateBehaviour.h"

#include "engine/objects/Known.h"

static const Known<UltimateBehaviour> known("UltimateBehaviour");
