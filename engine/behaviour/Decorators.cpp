/*
 * Registers the nodes with one child, which run that child once in each run and change the status
 * it gives.
 */
#include "engine/behaviour/Decorators.h"

static const KnownBehaviour<Invert> invert("Invert");
static const KnownBehaviour<Succeed> succeed("Succeed");
static const KnownBehaviour<Repeat> repeat("Repeat");

NodeStatus Invert::Execute(BehaviourAgent& agent) {
    NodeStatus status = child().Run(agent);
    return status == NodeStatus::Success   ? NodeStatus::Failure
           : status == NodeStatus::Failure ? NodeStatus::Success
                                           : status;
}

NodeStatus Succeed::Execute(BehaviourAgent& agent) {
    return child().Run(agent) == NodeStatus::Running ? NodeStatus::Running : NodeStatus::Success;
}

NodeStatus Repeat::Execute(BehaviourAgent& agent) {
    // A Running child isn't counted. With a count of 2, its first end gives Running and its second
    // Success.
    if (child().Run(agent) != NodeStatus::Running) ++m_done;
    return m_count > 0 && m_done >= m_count ? NodeStatus::Success : NodeStatus::Running;
}
