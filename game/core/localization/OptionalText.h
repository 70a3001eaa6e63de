#pragma once

#include "game/core/localization/Localization.h"

/// The text by a key that may be left out: "" without one.
inline std::string OptionalText(const LocalizationKey& key) {
    return key.GetLocalizationKey().empty() ? "" : Localization::GetText(key);
}
