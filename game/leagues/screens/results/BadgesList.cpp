/*
 * Finds the record of a badge type and turns its text key into a localised description.
 */
#include "game/leagues/screens/results/BadgesList.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/graphics/Sprite.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"

static const KnownAsset<BadgesList> known("BadgesList");

std::string BadgesList::BadgeInfo::description() const {
    // A record without a key, such as the empty one for an unlisted type, has no text to look up.
    if (localization.empty()) return "";
    return Format(Localization::GetText(LocalizationKey(localization)),
                  Config::Settings()->fastWinBadgeSeconds);
}

BadgesList::BadgeInfo BadgesList::GetBadgeInfo(BadgeType type) const {
    // The first match wins if a type is listed twice.
    auto found = std::ranges::find(m_badgesInfo, type, &BadgeInfo::type);
    return found == m_badgesInfo.end() ? BadgeInfo() : *found;
}
