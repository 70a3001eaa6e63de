#pragma once

#include <vector>

#include "game/network/protocol/Records.h"
#include "game/terms/Currency.h"

namespace Server {

/// The player's currencies as the back end knows them.
class ResourceHelper {
public:
    static std::vector<Currency> SupportedCurrencies();
    /// Unknown for the others.
    static ProtocolCommons::Resource_Type ConvertType(Currency currency);
    /// With the amount that the player has; empty for the others.
    static ProtocolCommons::Resource FromCurrency(Currency currency);
};

}  // namespace Server
