/*
 * Makes the component known by name; its behaviour is inline in the header.
 */
#include "game/cars/effects/ParticlesCustomFinish.h"

#include "engine/objects/Known.h"

static const Known<ParticlesCustomFinish> known("ParticlesCustomFinish");
