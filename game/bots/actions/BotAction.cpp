/*
 * Refreshes m_context from the agent's blackboard before each Act, so subclasses can rely on it
 * there.
 */
#include "game/bots/actions/BotAction.h"

#include "engine/behaviour/BehaviourAgent.h"

NodeStatus BotAction::Execute(BehaviourAgent& agent) {
    m_context = agent.blackboard<BotContext>();
    return Act();
}
