#pragma once

#include <string>
#include <string_view>

#include "game/core/EventManager.h"
#include "game/terms/Currency.h"

/// The player has more or less of something.
struct CurrencyChangeEvent : GameEvent {
    CurrencyChangeEvent(Currency currency, int delta, int value, std::string_view reason,
                        std::string_view rewardId)
        : currency(currency), delta(delta), value(value), reason(reason), rewardId(rewardId) {}
    Currency currency;
    int delta;
    int value;  // after the change
    std::string reason;
    std::string rewardId;  // or ""
};

/// The only one who writes the player's wallet and key slots. Each change has a reason and is told on the
/// bus.
class CurrencyManager {
public:
    struct Reason {
        static constexpr const char* upgrade = "upgrade";
        static constexpr const char* evolution = "evolution";
        static constexpr const char* repair = "repair";
        static constexpr const char* backup = "backup";
        static constexpr const char* player_levelup = "player_levelup";
        static constexpr const char* league_promotion = "league_promotion";
        static constexpr const char* purchase = "store_purchase";
        static constexpr const char* intermediate_league_reward = "intermediate_league_reward";
        static constexpr const char* league_lose = "league_lose";
        static constexpr const char* conversion_from_shards = "conversion_from_shards";
        static constexpr const char* conversion_from_gems = "conversion_from_gems";
        static constexpr const char* openingGachaBox = "OpeningGachaBox";
        static constexpr const char* offer = "offer";
        static constexpr const char* fightFee = "entry_fee";
    };

    /// Reputation (`Xp`) is the sum of what the machines have, trophies likewise.
    static int GetCurrency(Currency currency);
    static bool HasCurrency(Currency currency, int value) { return GetCurrency(currency) >= value; }
    /// Stores an amount and tells nobody.
    static void SetCurrency(Currency currency, int value);
    /// Reputation goes to the selected machine, which never loses a rank by it.
    static void ChangeCurrencyValue(Currency currency, int value, std::string_view reason,
                                    std::string_view rewardId = "");
    /// Regular keys only as far as there are free slots for them.
    static void ChangeCurrencyValueWithCap(Currency currency, int value, std::string_view reason,
                                           std::string_view rewardId = "");
    static void AddXP(int value);

    /// How many were added. With `force` all of them, and no slot is used.
    static int TryAddRegularKeys(int quantity, std::string_view reason, bool force = false);
    /// Free slots, which come back with time.
    static int GetRegularKeySlots();
    /// By how many they really changed.
    static int ChangeRegularKeySlots(int slots);
    /// What still fits in.
    static int GetCurrentRemainingCountToCap(Currency currency);
};
