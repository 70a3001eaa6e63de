#pragma once

#include "game/core/Service.h"

/// The shop: what can be bought, and buying it.
class StoreController : public Service<StoreController> {};
