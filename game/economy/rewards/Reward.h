#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/terms/Currency.h"

namespace VModules::GameConfiguration::ConfigLoader {
struct Rewards;
}

namespace Rewards {

/// Something that the player gets. `RewardsManager::ApplyReward` hands it over.
class Reward {
public:
    /// In the order in which they were added.
    using Amounts = std::vector<std::pair<Currency, int>>;

    static Reward FromCurrencies(Amounts currencies);
    /// Amounts for which there may be no room when they are handed over.
    static Reward FromCurrenciesWithCap(Amounts currencies);
    /// With amounts drawn from the row's ranges.
    static Reward FromRaw(const VModules::GameConfiguration::ConfigLoader::Rewards& row);

    int GetCurrency(Currency currency) const;
    bool HasCurrency(Currency currency) const { return GetCurrency(currency) != 0; }
    void SetCurrency(Currency currency, int value);
    int GetCurrencyWithCap(Currency currency, bool useCap) const;
    int GetSummaryCurrency(Currency currency, bool useCap) const {
        return GetCurrency(currency) + GetCurrencyWithCap(currency, useCap);
    }

    const Amounts& currencies() const { return m_currencies; }
    const std::vector<std::string>& gachas() const { return m_gachas; }
    const std::vector<std::string>& cars() const { return m_cars; }
    const std::vector<std::string>& rewardIds() const { return m_rewardIds; }
    /// "" for one that was put together in code.
    std::string rewardId() const;
    int64_t vip() const { return m_vip; }
    bool HasNoAds() const { return m_noAds; }
    bool isDynamic() const { return m_isDynamic; }

    /// Adds all but the freedom from ads.
    void Merge(const Reward& other);

private:
    Amounts m_currencies;
    Amounts m_currenciesWithCap;
    std::vector<std::string> m_gachas;     // ids, one for each box
    std::vector<std::string> m_rewardIds;  // rows from which it was drawn
    std::vector<std::string> m_cars;       // "id", or "id:level" with levels from 1
    int64_t m_vip = 0;                     // seconds
    bool m_noAds = false;
    bool m_isDynamic = false;  // put together in code
};

}  // namespace Rewards
