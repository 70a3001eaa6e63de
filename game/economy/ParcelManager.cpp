/*
 * Registers `ParcelManager` with `Known` under the name "ParcelManager".
 */
#include "game/economy/ParcelManager.h"

#include "engine/objects/Known.h"

static const Known<ParcelManager> known("ParcelManager");
