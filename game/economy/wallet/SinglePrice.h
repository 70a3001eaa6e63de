#pragma once

#include "game/terms/Currency.h"

/// What something costs, in one currency.
struct SinglePrice {
    Currency currency = Currency::Gems;
    int count = 0;

    static constexpr SinglePrice free() { return {}; }
    bool isFree() const { return count == 0; }
    bool operator==(const SinglePrice&) const = default;
};
