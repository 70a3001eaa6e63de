/*
 * Pairs kinds of badge with the objects that show them and remembers the current choice. The
 * setter stores the choice and switches all the paired objects at once.
 */
#pragma once

#include <optional>

#include "engine/objects/Component.h"

/// The ribbons of a plate, of which it wears one at most.
class StoreItemBadges : public Component {
public:
    enum class Badge { Free = 0, BestValue = 1, TopChoise = 2 };
    struct BadgeInfo {
        Badge badge = Badge::Free;
        Ref<Object> gameObject;

        static void Describe(auto& info) {
            info("badge", &BadgeInfo::badge);
            info("gameObject", &BadgeInfo::gameObject);
        }
    };

    std::optional<Badge> badge() const { return m_badge; }
    void badge(std::optional<Badge> value);

    static void Describe(auto& badges) { badges("m_badges", &StoreItemBadges::m_badges); }

private:
    std::vector<BadgeInfo> m_badges;
    // Starts empty, but the objects keep the state they already have until the setter first runs.
    std::optional<Badge> m_badge;
};
