#pragma once

#include "game/bots/actions/BotAction.h"

/// Jumps when the opponent is close and stomps from the top.
class StompAction : public BotAction {
public:
    static void Describe(auto& action) { action("m_distanceToStomp", &StompAction::m_distanceToStomp); }

protected:
    NodeStatus Act() override;

private:
    float m_distanceToStomp = -1;  // the reach of the car's own stomp, once it is known
};
