/*
 * Rebuilds the authored list so that a currency's number is its index, which reduces the lookup to
 * one bounds check and one array access.
 */
#include "game/economy/wallet/CurrencyVisualSettings.h"

#include "engine/graphics/Sprite.h"
#include "engine/objects/Known.h"

static const KnownAsset<CurrencyVisualSettings> known("CurrencyVisualSettings");

void CurrencyVisualSettings::OnAuthored() {
    std::vector<Settings> ordered;
    for (int i = 0; i <= static_cast<int>(Currency::PartsLack); ++i)
        ordered.push_back({static_cast<Currency>(i), nullptr});
    // Of two entries for one currency the later wins; a currency without an entry keeps a null
    // sprite.
    for (const Settings& own : m_settings) ordered[static_cast<size_t>(own.currency)].sprite = own.sprite;
    m_settings = std::move(ordered);
}

Sprite* CurrencyVisualSettings::GetSprite(Currency currency) const {
    auto index = static_cast<size_t>(currency);
    return index < m_settings.size() ? m_settings[index].sprite.get() : nullptr;
}
