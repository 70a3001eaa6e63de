/*
 * Ties the StoreController type to its name at program start.
 */
#include "game/store/StoreController.h"

#include "engine/objects/Known.h"

static const Known<StoreController> known("StoreController");
