#pragma once

#include "game/bots/actions/BotAction.h"

/// Dashes when it is asked for, after the time that a human needs to react.
class DashAction : public BotAction {
public:
    static void Describe(auto& action) { action("m_maxCooldown", &DashAction::m_maxCooldown); }

protected:
    NodeStatus Act() override;

private:
    float m_maxCooldown = 0.5f;  // from a request to the dash
    float m_cooldownSinceWantToDash = 0;
    bool m_shouldDash = false;
    int m_direction = 1;
};
