/*
 * Carries a node through its life: Run enters, checks, executes and leaves it, and the other calls
 * pass down through children(). The status from the last run decides whether the next one enters
 * again.
 */
#include "engine/behaviour/BehaviourNode.h"

NodeStatus BehaviourNode::Run(BehaviourAgent& agent) {
    if (m_status != NodeStatus::Running) {
        OnEnter(agent);
        for (auto& service : m_services) service->OnEnter(agent);
    }
    bool mayRun = true;
    // &= doesn't stop early, so later constraints are asked even after one has failed.
    for (auto& constraint : m_constraints) mayRun &= constraint->IsMet(agent) != constraint->invert;
    if (mayRun) {
        m_status = Execute(agent);
        for (auto& service : m_services) service->OnExecute(agent);
        if (m_status == NodeStatus::Running) return m_status;
    } else {
        // This also ends a node that was Running, and Leave then aborts what still runs below it.
        m_status = NodeStatus::Failure;
    }
    Leave(agent);
    return m_status;
}

void BehaviourNode::Leave(BehaviourAgent& agent) {
    OnExit(agent);
    for (auto& service : m_services) service->OnExit(agent);
    for (auto& child : children()) child->Abort(agent);
}

void BehaviourNode::Abort(BehaviourAgent& agent) {
    if (m_status != NodeStatus::Running) return;
    // Set before the exit hooks, so that aborting again from within them does nothing.
    m_status = NodeStatus::None;
    Leave(agent);
}

void BehaviourNode::Reset() {
    m_status = NodeStatus::None;
    for (auto& child : children()) child->Reset();
}

void BehaviourNode::Start(BehaviourAgent& agent) {
    m_status = NodeStatus::None;
    OnStart(agent);
    for (auto& child : children()) child->Start(agent);
}

const std::vector<std::unique_ptr<BehaviourNode>>& BehaviourNode::children() const {
    // Nodes without children share one empty list, since a reference must be returned.
    static const std::vector<std::unique_ptr<BehaviourNode>> none;
    return none;
}
