#pragma once

#include "engine/behaviour/BehaviourNode.h"
#include "game/bots/BotContext.h"

/// Base of everything a bot does. It knows the bot's context from its first run on; the agent's blackboard
/// must be one.
class BotAction : public BehaviourNode {
protected:
    virtual NodeStatus Act() = 0;

    /// -1, 0 or 1.
    static int Sign(float value) { return (value > 0) - (value < 0); }
    /// -1 or 1.
    static int Side(float value) { return value < 0 ? -1 : 1; }

    BotContext* m_context = nullptr;

private:
    NodeStatus Execute(BehaviourAgent& agent) final;
};
