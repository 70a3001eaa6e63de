#pragma once

#include <string>

#include "game/core/EventManager.h"
#include "game/terms/Currency.h"

/// The player has seen new shards.
struct NewShardsReceived : GameEvent {};

/// Displays of this currency read their amount anew.
struct CurrencyVisualUpdate : GameEvent {
    explicit CurrencyVisualUpdate(Currency currency) : currency(currency) {}
    Currency currency;
};

/// The player has seen a free box arrive.
struct FreeGachaClaimed : GameEvent {};

/// A watched video is about to bring more shards.
struct ExtraShardsReceived : GameEvent {
    ExtraShardsReceived(std::string carId, int amount) : carId(std::move(carId)), amount(amount) {}
    std::string carId;
    int amount;
};
