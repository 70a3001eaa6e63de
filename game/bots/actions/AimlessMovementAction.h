#pragma once

#include "game/bots/actions/BotAction.h"

/// Rolls a little to one side, and to the other the next time.
class AimlessMovementAction : public BotAction {
public:
    static void Describe(auto& action) { action("m_direction", &AimlessMovementAction::m_direction); }

protected:
    NodeStatus Act() override;

private:
    int m_direction = 1;
};
