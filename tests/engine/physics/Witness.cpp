/*
 * Makes Witness known to the engine under its own name.
 */
#include "tests/engine/physics/Witness.h"

#include "engine/objects/Known.h"

static const Known<Witness> known("Witness");
