#pragma once

#include <vector>

#include "game/economy/screens/wallet/CurrencyBar.h"
#include "game/economy/wallet/CurrencyManager.h"

namespace MOXA2 {

/// Keeps a screen's currency bars in step with the wallet.
class CurrenciesUpdater : public Component {
public:
    struct CurrencyElements {
        Currency currency = Currency::Gold;
        Ref<CurrencyBar> currencyBar;
        static void Describe(auto& element) {
            element("currency", &CurrencyElements::currency);
            element.Needed("currencyBar", &CurrencyElements::currencyBar);
        }
    };

    void UpdateCurrencies();

    void OnEnable() override;

    static void Describe(auto& updater) { updater("elements", &CurrenciesUpdater::elements); }

private:
    void onCurrencyChangeEvent(const CurrencyChangeEvent& event);

    std::vector<CurrencyElements> elements;
};

}  // namespace MOXA2
