/*
 * Shows an amount as an icon and a number on two labels, the text and its shadow. Setting the
 * value or the currency redraws both, while the colour applies to the text alone and the shadow
 * can be switched off by itself.
 */
#pragma once

#include "engine/ui/Label.h"
#include "game/terms/Currency.h"

namespace Store {

/// An amount behind the icon of its currency.
class CurrencyValue : public Component {
public:
    int value() const { return m_value; }
    void value(int value);
    Currency currency() const { return m_currency; }
    void currency(Currency value);
    Color color() const { return m_text->color(); }
    void color(Color value) { m_text->color(value); }
    bool hasShadow() const { return m_shadow->enabled(); }
    void hasShadow(bool value) { m_shadow->enabled(value); }

    static void Describe(auto& amount) {
        // Values written through these field pointers bypass the setters and so cause no redraw.
        amount("m_currency", &CurrencyValue::m_currency);
        amount("m_value", &CurrencyValue::m_value);
        amount.Needed("m_text", &CurrencyValue::m_text);
        amount.Needed("m_shadow", &CurrencyValue::m_shadow);
    }

private:
    void Redraw();

    Currency m_currency = Currency::Gold;
    int m_value = 0;
    Ref<Label> m_text;
    Ref<Label> m_shadow;
};

}  // namespace Store
