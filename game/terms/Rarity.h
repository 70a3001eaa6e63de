#pragma once

namespace Cars {

/// How seldom a machine is.
enum class Rarity { Common = 0, Rare = 1, Epic = 2, Legendary = 3 };

}  // namespace Cars
