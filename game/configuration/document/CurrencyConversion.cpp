/*
 * Turns the currency names of a conversion row into Currency values, reading the text anew on each
 * call.
 */
#include "engine/base/Log.h"
#include "game/configuration/document/EconomySections.h"

namespace VModules::GameConfiguration::ConfigLoader {

std::optional<Currency> CurrencyConversion::Convert(const std::string& currency) {
    // Names must match exactly, including case: "gold" is logged as invalid and gives no value.
    if (currency == "Gold") return Currency::Gold;
    if (currency == "Gems") return Currency::Gems;
    if (currency == "Xp") return Currency::Xp;
    if (currency == "Trophies") return Currency::Trophies;
    Log::Error("Invalid currency {0}", currency);
    return std::nullopt;
}

// A bad name is logged again on each call. isValid() stops at a bad `from`, so a bad `to` beside
// it goes unreported there.
std::optional<Currency> CurrencyConversion::fromCurrency() const {
    return Convert(from);
}

std::optional<Currency> CurrencyConversion::toCurrency() const {
    return Convert(to);
}

}  // namespace VModules::GameConfiguration::ConfigLoader
