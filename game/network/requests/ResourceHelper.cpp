#include "game/network/requests/ResourceHelper.h"

#include "game/economy/wallet/CurrencyManager.h"
#include "protocol_commons.pb.h"

using ProtocolCommons::Resource;

namespace Server {

std::span<const Currency> ResourceHelper::SupportedCurrencies() {
    static constexpr Currency supported[] = {Currency::Gold, Currency::Gems, Currency::GachaRegularKey,
                                             Currency::GachaSpecialKey};
    return supported;
}

Resource::Type ResourceHelper::ConvertType(Currency currency) {
    switch (currency) {
        case Currency::Gold:
            return Resource::COINS;
        case Currency::Gems:
            return Resource::GEMS;
        case Currency::GachaRegularKey:
            return Resource::KEYS;
        case Currency::GachaSpecialKey:
            return Resource::SPECIAL_KEYS;
        default:
            return Resource::UNKNOWN;
    }
}

Resource ResourceHelper::FromCurrency(Currency currency) {
    Resource resource;
    resource.set_type(ConvertType(currency));
    if (resource.type() != Resource::UNKNOWN) resource.set_count(CurrencyManager::GetCurrency(currency));
    return resource;
}

}  // namespace Server
