/*
 * Notes the clock on entry and stays Running until the duration, read anew at each check, has
 * passed since then.
 */
#include "game/bots/actions/WaitCorrect.h"

#include "engine/behaviour/BehaviourAgent.h"

static const KnownBehaviour<WaitCorrect> known("WaitCorrect");

void WaitCorrect::OnEnter(BehaviourAgent& agent) {
    m_startTime = agent.blackboard<BotContext>()->timer.time;
}

NodeStatus WaitCorrect::Act() {
    bool isOver = m_context->timer.time >= m_startTime + m_duration.Get(m_context);
    return isOver ? NodeStatus::Success : NodeStatus::Running;
}
