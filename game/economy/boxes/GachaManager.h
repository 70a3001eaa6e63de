#pragma once

#include "game/core/Service.h"

namespace Gacha {

/// Owns the boxes that a player can open.
class GachaManager : public Service<GachaManager> {};

}  // namespace Gacha

using Gacha::GachaManager;
