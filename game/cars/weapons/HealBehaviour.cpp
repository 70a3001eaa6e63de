/*
 * Registers the healing behaviour, whose code is all in the header.
 */
#include "game/cars/weapons/HealBehaviour.h"

#include "engine/objects/Known.h"

static const Known<HealBehaviour> known("HealBehaviour");
