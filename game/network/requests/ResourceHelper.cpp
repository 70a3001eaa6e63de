/*
 * Maps the game's currencies to the back end's resource types through one table, which both the
 * list of supported currencies and the conversion read, so a new pair there is enough to support
 * another currency.
 */
#include "game/network/requests/ResourceHelper.h"

#include "game/economy/wallet/CurrencyManager.h"
#include "protocol_commons.pb.h"

using ProtocolCommons::Resource;

namespace Server {

static constexpr std::pair<Currency, Resource::Type> s_types[] = {
    {Currency::Gold, Resource::COINS},
    {Currency::Gems, Resource::GEMS},
    {Currency::GachaRegularKey, Resource::KEYS},
    {Currency::GachaSpecialKey, Resource::SPECIAL_KEYS},
};

std::vector<Currency> ResourceHelper::SupportedCurrencies() {
    std::vector<Currency> supported;
    for (auto [currency, type] : s_types) supported.push_back(currency);
    return supported;
}

Resource::Type ResourceHelper::ConvertType(Currency currency) {
    for (auto [listed, type] : s_types)
        if (listed == currency) return type;
    return Resource::UNKNOWN;
}

Resource ResourceHelper::FromCurrency(Currency currency) {
    Resource resource;
    resource.set_type(ConvertType(currency));
    // A currency outside the table gets no count, and the wallet is not asked for it.
    if (resource.type() != Resource::UNKNOWN) resource.set_count(CurrencyManager::GetCurrency(currency));
    return resource;
}

}  // namespace Server
