#pragma once

#include <string>
#include <vector>

#include "engine/objects/Asset.h"
#include "game/leagues/screens/results/Badge.h"

class Sprite;

/// The settings "BadgesList": what each badge looks like and is given for.
class BadgesList : public Asset {
public:
    struct BadgeInfo {
        BadgeType type = BadgeType::WinBadge;
        Ref<Sprite> sprite;
        std::string localization;  // text key; {0} is the time of a fast win

        /// In the player's language.
        std::string description() const;

        static void Describe(auto& info) {
            info("type", &BadgeInfo::type);
            info("sprite", &BadgeInfo::sprite);
            info("localization", &BadgeInfo::localization);
        }
    };

    /// An empty record for a type that is not listed.
    BadgeInfo GetBadgeInfo(BadgeType type) const;

    static void Describe(auto& list) { list("m_badgesInfo", &BadgesList::m_badgesInfo); }

private:
    std::vector<BadgeInfo> m_badgesInfo;
};
