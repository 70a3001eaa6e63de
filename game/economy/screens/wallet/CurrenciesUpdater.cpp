#include "game/economy/screens/wallet/CurrenciesUpdater.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/core/NumbersFormatter.h"

static const Known<CurrencyBar> knownBar("CurrencyBar");

namespace MOXA2 {

static const Known<CurrenciesUpdater> known("CurrenciesUpdater");

void CurrenciesUpdater::OnEnable() {
    Listen(this, &CurrenciesUpdater::onCurrencyChangeEvent);
    UpdateCurrencies();
}

void CurrenciesUpdater::UpdateCurrencies() {
    for (auto& [currency, bar] : elements)
        bar->SetText(NumbersFormatter::ToKMB(CurrencyManager::GetCurrency(currency)));
}

void CurrenciesUpdater::onCurrencyChangeEvent(const CurrencyChangeEvent& event) {
    auto element = std::find_if(elements.begin(), elements.end(),
                                [&](auto& one) { return one.currency == event.currency; });
    if (element == elements.end()) return;
    element->currencyBar->SetText(NumbersFormatter::ToKMB(event.value));
    element->currencyBar->Animate();
}

}  // namespace MOXA2
