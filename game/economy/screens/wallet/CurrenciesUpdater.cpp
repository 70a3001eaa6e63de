/*
 * Writes wallet amounts to the currency bars of a screen and plays their animation when one
 * changes. Everything is written once on enabling, without animation, and afterwards two events
 * keep it up to date. One of them reports a change in the wallet, the other the moment at which it
 * should be seen.
 */
#include "game/economy/screens/wallet/CurrenciesUpdater.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "game/core/NumbersFormatter.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/economy/screens/wallet/CurrencyBar.h"
#include "game/economy/wallet/CurrencyManager.h"

static const Known<CurrencyBar> knownBar("CurrencyBar");

namespace MOXA2 {

static const Known<CurrenciesUpdater> known("CurrenciesUpdater");

void CurrenciesUpdater::OnCreate() {
    for (auto& [currency, bar] : elements) {
        // A currency without an entry keeps the glow its bar already has.
        auto glow = std::ranges::find(m_currenciesColour, currency, &CurrenciesColour::currency);
        if (glow != m_currenciesColour.end()) bar->SetGlow(glow->color);
    }
    m_canvas = object().GetAbove<Canvas>();
}

void CurrenciesUpdater::OnEnable() {
    Listen(this, &CurrenciesUpdater::onCurrencyChangeEvent);
    Listen(this, &CurrenciesUpdater::onCurrencyVisualEvent);
    UpdateCurrencies();
}

void CurrenciesUpdater::UpdateCurrencies() {
    for (auto& [currency, bar] : elements)
        UpdateCurrencyText(currency, CurrencyManager::GetCurrency(currency));
}

void CurrenciesUpdater::UpdateCurrencyText(Currency currency, int value) {
    if (CurrencyBar* bar = BarOf(currency)) bar->SetText(NumbersFormatter::ToKMB(value));
}

void CurrenciesUpdater::AnimateCurrencyChange(Currency currency) {
    if (CurrencyBar* bar = BarOf(currency)) bar->Animate();
}

void CurrenciesUpdater::onCurrencyChangeEvent(const CurrencyChangeEvent& event) {
    // The bar keeps its old amount until the visual event comes. With no canvas above, or a
    // disabled one, the change is shown at once.
    if (m_updateOnVisualEventsOnly && m_canvas && m_canvas->enabled()) return;
    UpdateCurrencyText(event.currency, event.value);
    AnimateCurrencyChange(event.currency);
}

void CurrenciesUpdater::onCurrencyVisualEvent(const CurrencyVisualUpdate& event) {
    // Read from the wallet, so several changes that were held back appear together.
    UpdateCurrencyText(event.currency, CurrencyManager::GetCurrency(event.currency));
    AnimateCurrencyChange(event.currency);
}

CurrencyBar* CurrenciesUpdater::BarOf(Currency currency) const {
    // With two elements for the same currency, only the first is found.
    auto element = std::ranges::find(elements, currency, &CurrencyElements::currency);
    return element == elements.end() ? nullptr : element->currencyBar.get();
}

}  // namespace MOXA2
