/*
 * Registers `Gacha::GachaManager` with `Known` under the name "GachaManager".
 */
#include "game/economy/GachaManager.h"

#include "engine/objects/Known.h"

static const Known<Gacha::GachaManager> known("GachaManager");
