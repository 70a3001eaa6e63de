#pragma once

/// What a player can own, earn and pay with.
enum class Currency {
    Gold = 0,
    Gems = 1,
    Xp = 2,
    Trophies = 3,
    GachaRegularKey = 4,
    GachaSpecialKey = 5,
    PartsLack = 6,
};
