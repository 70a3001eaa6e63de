#include "game/economy/rewards/Reward.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "game/configuration/document/EconomySections.h"
#include "game/economy/wallet/CurrencyManager.h"

namespace Rewards {

namespace {

int In(const Reward::Amounts& amounts, Currency currency) {
    auto found = std::ranges::find(amounts, currency, &std::pair<Currency, int>::first);
    return found == amounts.end() ? 0 : found->second;
}

void Add(Reward::Amounts& amounts, const Reward::Amounts& others) {
    for (auto& [currency, value] : others) {
        auto found = std::ranges::find(amounts, currency, &std::pair<Currency, int>::first);
        if (found == amounts.end())
            amounts.emplace_back(currency, value);
        else
            found->second += value;
    }
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& others) {
    list.insert(list.end(), others.begin(), others.end());
}

}  // namespace

Reward Reward::FromCurrencies(Amounts currencies) {
    Reward reward;
    reward.m_currencies = std::move(currencies);
    reward.m_isDynamic = true;
    return reward;
}

Reward Reward::FromCurrenciesWithCap(Amounts currencies) {
    Reward reward;
    reward.m_currenciesWithCap = std::move(currencies);
    reward.m_isDynamic = true;
    return reward;
}

Reward Reward::FromRaw(const VModules::GameConfiguration::ConfigLoader::Rewards& row) {
    Reward reward;
    auto draw = [&](Currency currency, int min, int delta) {
        reward.SetCurrency(currency, Random::Game().Range(min, min + delta));
    };
    draw(Currency::Gems, row.gemsMin, row.gemsDelta);
    draw(Currency::Gold, row.goldMin, row.goldDelta);
    draw(Currency::Xp, row.xpMin, row.xpDelta);
    draw(Currency::Trophies, row.trophiesMin, row.trophiesDelta);
    draw(Currency::GachaRegularKey, row.regularKeysMin, row.regularKeysDelta);
    draw(Currency::GachaSpecialKey, row.specialKeysMin, row.specialKeysDelta);
    reward.m_gachas = row.gachas;
    reward.m_rewardIds = {row.id};
    reward.m_cars = row.cars;
    reward.m_vip = static_cast<int64_t>(row.vip.secondsValue);
    reward.m_noAds = row.noAds;
    return reward;
}

int Reward::GetCurrency(Currency currency) const {
    return In(m_currencies, currency);
}

void Reward::SetCurrency(Currency currency, int value) {
    if (value == 0) {
        std::erase_if(m_currencies, [=](auto& one) { return one.first == currency; });
        return;
    }
    Add(m_currencies, {{currency, value - GetCurrency(currency)}});
}

int Reward::GetCurrencyWithCap(Currency currency, bool useCap) const {
    int value = In(m_currenciesWithCap, currency);
    return useCap ? std::min(value, CurrencyManager::GetCurrentRemainingCountToCap(currency)) : value;
}

std::string Reward::rewardId() const {
    return m_isDynamic || m_rewardIds.empty() ? "" : m_rewardIds.front();
}

void Reward::Merge(const Reward& other) {
    Add(m_currencies, other.m_currencies);
    Add(m_currenciesWithCap, other.m_currenciesWithCap);
    Append(m_gachas, other.m_gachas);
    Append(m_rewardIds, other.m_rewardIds);
    Append(m_cars, other.m_cars);
    m_vip += other.m_vip;
}

}  // namespace Rewards
