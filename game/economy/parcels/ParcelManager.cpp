#include "game/economy/parcels/ParcelManager.h"

#include "engine/objects/Known.h"

static const Known<ParcelManager> known("ParcelManager");
