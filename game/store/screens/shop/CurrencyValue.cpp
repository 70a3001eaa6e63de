/*
 * Keeps a label and its shadow in step with an amount and its currency: either setter stores its
 * own part and redraws both texts from the stored pair.
 */
#include "game/store/screens/shop/CurrencyValue.h"

#include "engine/objects/Known.h"
#include "game/economy/wallet/CurrencyManager.h"

namespace Store {

static const Known<CurrencyValue> known("CurrencyValue");

void CurrencyValue::value(int value) {
    m_value = value;
    Redraw();
}

void CurrencyValue::currency(Currency value) {
    m_currency = value;
    Redraw();
}

void CurrencyValue::Redraw() {
    m_text->text(Format("{0} {1}", CurrencyManager::GetCurrencyIcon(m_currency, false), m_value));
    m_shadow->text(Format("{0} {1}", CurrencyManager::GetCurrencyIcon(m_currency, true), m_value));
}

}  // namespace Store
