#pragma once

enum class BadgeType {
    WinBadge = 0,
    FlawlessBadge = 1,
    FastBadge = 2,
    LeagueFlawlessBadge = 3,
    LeagueFastBadge = 4,
    BossBadge = 5,
};

/// Something well done in a fight, and the keys that are counted with it.
struct Badge {
    BadgeType type = BadgeType::WinBadge;
    int regularKeys = 0;
    int specialKeys = 0;
};
