#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/configuration/document/ABaseConfigClass.h"
#include "game/configuration/document/Duration.h"
#include "game/terms/Currency.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Something to win, buy or pay with. Amounts lie from Min up to, not including, Min + Delta; exactly Min
/// when Delta is 0.
struct Rewards : ConfigRow<Rewards> {
    bool isDynamic = false;  // one of the choices of a box
    float chance = 0;        // its weight there
    int goldMin = 0;
    int goldDelta = 0;
    int gemsMin = 0;
    int gemsDelta = 0;
    int xpMin = 0;
    int xpDelta = 0;
    int trophiesMin = 0;
    int trophiesDelta = 0;
    int regularKeysMin = 0;
    int regularKeysDelta = 0;
    int specialKeysMin = 0;
    int specialKeysDelta = 0;
    std::vector<std::string> shards;  // rows of the shards section
    std::vector<std::string> gachas;  // boxes
    std::vector<std::string> cars;    // "id", or "id:level" with levels from 1
    Duration vip;
    bool noAds = false;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("isDynamic", &Rewards::isDynamic);
        row("chance", &Rewards::chance);
        row("goldMin", &Rewards::goldMin);
        row("goldDelta", &Rewards::goldDelta);
        row("gemsMin", &Rewards::gemsMin);
        row("gemsDelta", &Rewards::gemsDelta);
        row("xpMin", &Rewards::xpMin);
        row("xpDelta", &Rewards::xpDelta);
        row("trophiesMin", &Rewards::trophiesMin);
        row("trophiesDelta", &Rewards::trophiesDelta);
        row("regularKeysMin", &Rewards::regularKeysMin);
        row("regularKeysDelta", &Rewards::regularKeysDelta);
        row("specialKeysMin", &Rewards::specialKeysMin);
        row("specialKeysDelta", &Rewards::specialKeysDelta);
        row("shards", &Rewards::shards);
        row("gachas", &Rewards::gachas);
        row("cars", &Rewards::cars);
        row("vip", &Rewards::vip);
        row("noAds", &Rewards::noAds);
    }
};

/// A box with prizes.
struct Gacha : ConfigRow<Gacha> {
    std::string analyticsType;
    std::string analyticsReason;
    std::string place;  // "Store", "MainMenu", "Leagues", "WeeklyLeagues", "PowerRoad" or "Offers"
    int placePriority = 0;
    std::string visualId;
    int timer = 0;        // seconds it takes to open
    int keys = 0;         // price
    int specialKeys = 0;  // price when keys is 0
    bool hasDifferentChancesToAvailableCarShards = false;
    float chanceToAvailableCarShards = 0;  // that shards are for a machine the player owns
    bool hasCompetitiveLeagueMultiplier = false;
    std::vector<std::string> staticRewards;    // always inside
    std::vector<std::string> dynamicRewards0;  // one of each group, chosen by weight
    std::vector<std::string> dynamicRewards1;
    std::vector<std::string> dynamicRewards2;
    std::vector<int> reopenPriceSequence;  // gems
    int additionalRewardCount = 0;         // for watched ads
    std::string infoReward;
    std::vector<int> infoRarityChances;  // percent from Common to Legendary

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("analyticsType", &Gacha::analyticsType);
        row("analyticsReason", &Gacha::analyticsReason);
        row("place", &Gacha::place);
        row("placePriority", &Gacha::placePriority);
        row("visualId", &Gacha::visualId);
        row("timer", &Gacha::timer);
        row("keys", &Gacha::keys);
        row("specialKeys", &Gacha::specialKeys);
        row("hasDifferentChancesToAvailableCarShards", &Gacha::hasDifferentChancesToAvailableCarShards);
        row("chanceToAvailableCarShards", &Gacha::chanceToAvailableCarShards);
        row("hasCompetitiveLeagueMultiplier", &Gacha::hasCompetitiveLeagueMultiplier);
        row("staticRewards", &Gacha::staticRewards);
        row("dynamicRewards0", &Gacha::dynamicRewards0);
        row("dynamicRewards1", &Gacha::dynamicRewards1);
        row("dynamicRewards2", &Gacha::dynamicRewards2);
        row("reopenPriceSequence", &Gacha::reopenPriceSequence);
        row("additionalRewardCount", &Gacha::additionalRewardCount);
        row("infoReward", &Gacha::infoReward);
        row("infoRarityChances", &Gacha::infoRarityChances);
    }
};

/// What the wallet exchanges.
struct CurrencyConversion : ConfigRow<CurrencyConversion> {
    std::string from;  // "Gold", "Gems", "Xp" or "Trophies"
    std::string to;
    int conversionRate = 0;  // units of `to` for one of `from`

    /// None, with an error line, for any other text.
    static std::optional<Currency> Convert(const std::string& currency);
    std::optional<Currency> fromCurrency() const;
    std::optional<Currency> toCurrency() const;
    bool isValid() const { return fromCurrency() && toCurrency(); }

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("from", &CurrencyConversion::from);
        row("to", &CurrencyConversion::to);
        row("conversionRate", &CurrencyConversion::conversionRate);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
