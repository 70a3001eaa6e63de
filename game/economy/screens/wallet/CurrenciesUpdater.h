/*
 * Declares the component that links currencies to their bars on a screen. Amounts come in through
 * the event handlers or the public methods, and both ways end in a lookup by currency that leaves
 * out those the screen doesn't show.
 */
#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "game/terms/Currency.h"

class Canvas;
class CurrencyBar;
struct CurrencyChangeEvent;
struct CurrencyVisualUpdate;

namespace MOXA2 {

/// Keeps a screen's currency bars in step with the wallet. A ready one is the template "economy/wallet".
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
    // A glow colour for one currency, handed to its bar once, in OnCreate.
    struct CurrenciesColour {
        Currency currency = Currency::Gold;
        Color color;
        static void Describe(auto& glow) {
            glow("currency", &CurrenciesColour::currency);
            glow("color", &CurrenciesColour::color);
        }
    };

    void UpdateCurrencies();
    // Shows the `value` it is given without asking the wallet, and does nothing if the currency
    // has no bar here.
    void UpdateCurrencyText(Currency currency, int value);
    void AnimateCurrencyChange(Currency currency);

    void OnCreate() override;
    void OnEnable() override;

    static void Describe(auto& updater) {
        updater("elements", &CurrenciesUpdater::elements);
        updater("m_updateOnVisualEventsOnly", &CurrenciesUpdater::m_updateOnVisualEventsOnly);
        updater("m_currenciesColour", &CurrenciesUpdater::m_currenciesColour);
    }

private:
    void onCurrencyChangeEvent(const CurrencyChangeEvent& event);
    void onCurrencyVisualEvent(const CurrencyVisualUpdate& event);
    // Null if the screen has no bar for the currency, so callers must check.
    CurrencyBar* BarOf(Currency currency) const;

    // Looked up in OnCreate; null if there is no canvas above.
    Ref<Canvas> m_canvas;
    std::vector<CurrencyElements> elements;
    bool m_updateOnVisualEventsOnly = false;  // while it is seen
    std::vector<CurrenciesColour> m_currenciesColour;
};

}  // namespace MOXA2
