#include "game/store/purchases/StoreController.h"

#include "engine/objects/Known.h"

static const Known<StoreController> known("StoreController");
