/*
 * Plain data for a reward entered by hand, with Describe functions that tie each text key to its
 * field. Reward::FromDebugReward unpacks the entries by position, so the order and number of
 * fields in the three entry types must match its bindings.
 */
#pragma once

#include <string>
#include <vector>

#include "game/terms/Currency.h"

namespace Rewards {

/// A reward as a developer types it in; `Reward::FromDebugReward` makes it real.
struct DebugReward {
    struct CurrencyValue {
        Currency currency = Currency::Gold;
        int value = 0;
        bool withCap = false;

        static void Describe(auto& entry) {
            entry("currency", &CurrencyValue::currency);
            entry("value", &CurrencyValue::value);
            entry("withCap", &CurrencyValue::withCap);
        }
    };
    struct ShardValue {
        std::string carId;
        int value = 0;

        static void Describe(auto& entry) {
            entry("carId", &ShardValue::carId);
            entry("value", &ShardValue::value);
        }
    };
    struct GachaValue {
        std::string gachaId;
        // A count of 0 or less adds no box.
        int value = 0;  // boxes

        static void Describe(auto& entry) {
            entry("gachaId", &GachaValue::gachaId);
            entry("value", &GachaValue::value);
        }
    };

    // Zero values are skipped. A later entry with the same currency and withCap replaces an
    // earlier one: 5 and then 7 gives 7.
    std::vector<CurrencyValue> currencies;
    std::vector<ShardValue> shards;
    std::vector<GachaValue> gachas;
    std::vector<std::string> cars;

    static void Describe(auto& reward) {
        reward("currencies", &DebugReward::currencies);
        reward("shards", &DebugReward::shards);
        reward("gachas", &DebugReward::gachas);
        reward("cars", &DebugReward::cars);
    }
};

}  // namespace Rewards
