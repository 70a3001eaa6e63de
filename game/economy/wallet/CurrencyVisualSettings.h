#pragma once

#include <vector>

#include "engine/objects/Asset.h"
#include "game/terms/Currency.h"

class Sprite;

/// The settings "CurrencyVisualSettings": a picture for each currency.
class CurrencyVisualSettings : public Asset {
public:
    struct Settings {
        Currency currency = Currency::Gold;
        Ref<Sprite> sprite;

        static void Describe(auto& settings) {
            settings("currency", &Settings::currency);
            settings("sprite", &Settings::sprite);
        }
    };

    /// None for a currency that the list does not reach.
    Sprite* GetSprite(Currency currency) const;

    /// Gives every currency its place in the list.
    void OnAuthored() override;

    static void Describe(auto& visuals) { visuals("m_settings", &CurrencyVisualSettings::m_settings); }

private:
    std::vector<Settings> m_settings;
};
