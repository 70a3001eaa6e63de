/*
 * Sets the starting look on creation: the usable face and its text on, the disabled face off. Each
 * part is checked first, so an unset one is passed over.
 */
#include "game/services/screens/ads/BigButtonAd.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

void BigButtonAd::Describe(auto& button) {
    button("m_active", &BigButtonAd::m_active);
    button("m_disabled", &BigButtonAd::m_disabled);
    button("m_activeText", &BigButtonAd::m_activeText);
}

static const Known<BigButtonAd> known("BigButtonAd");

void BigButtonAd::OnCreate() {
    if (m_active) m_active->active(true);
    if (m_disabled) m_disabled->active(false);
    if (m_activeText) m_activeText->object().active(true);
}
