#pragma once

#include <functional>

struct PlayerLevelChanged;

/// Tells the player over the menu which level was reached and what it has brought.
class LevelUpNotice {
public:
    /// Hands over what a new level brings and gives what tells of it. Nothing when no level was reached.
    static std::function<void()> Claim();

private:
    void OnPlayerLevelChanged(const PlayerLevelChanged& change);
    std::function<void()> m_tell;
};
