#pragma once

#include <string>

#include "game/core/localization/LocalizationAlias.h"  // made from content/texts/en.json

/// How the game gets its texts: `Localization::GetText(LocalizationAlias::TAP_TO_CONTINUE)`.
class Localization {
public:
    static std::string GetText(const LocalizationKey& key);
    /// At start: the language of the device, or the one that a developer has chosen.
    static void SetLanguage();
};
