/*
 * Registers the nodes with many children and decides which of them run and what their statuses add
 * up to. Between runs an ordered node remembers its place and a random one its choice; entering
 * the node sets either anew.
 */
#include "engine/behaviour/Composites.h"

#include "engine/base/Random.h"

static const KnownBehaviour<Sequence> sequence("Sequence");
static const KnownBehaviour<Selector> selector("Selector");
static const KnownBehaviour<ReactiveSequence> reactiveSequence("ReactiveSequence");
static const KnownBehaviour<ReactiveSelector> reactiveSelector("ReactiveSelector");
static const KnownBehaviour<Parallel> parallel("Parallel");
static const KnownBehaviour<RandomChoice> randomChoice("RandomChoice");
static const KnownBehaviour<WeightedRandom> weightedRandom("WeightedRandom");

NodeStatus OrderedNode::Execute(BehaviourAgent& agent) {
    size_t before = m_current;
    NodeStatus status = m_goesOn;
    for (m_current = m_isReactive ? 0 : before; m_current < children().size(); ++m_current) {
        status = children()[m_current]->Run(agent);
        if (status != m_goesOn) break;
    }
    // Only a reactive node can stop ahead of where it stood. Say child 2 was Running: the loop
    // begins at 0, child 0 ends it, and 0 < 2, so child 2 is aborted.
    if (m_current < before) children()[before]->Abort(agent);
    return status;
}

NodeStatus Parallel::Execute(BehaviourAgent& agent) {
    bool isRunning = false, hasFailed = false, hasSucceeded = false;
    for (auto& child : children()) {
        NodeStatus status = child->Run(agent);
        isRunning |= status == NodeStatus::Running;
        hasFailed |= status == NodeStatus::Failure;
        hasSucceeded |= status == NodeStatus::Success;
    }
    // The order decides mixed results: for AllSucceed a failure outweighs a child that still runs.
    // Without children AllSucceed gives Success and AnySucceeds Failure.
    if (m_result == Result::AlwaysRunning) return NodeStatus::Running;
    if (m_result == Result::AllSucceed && hasFailed) return NodeStatus::Failure;
    if (m_result == Result::AnySucceeds && hasSucceeded) return NodeStatus::Success;
    if (isRunning) return NodeStatus::Running;
    return m_result == Result::AllSucceed ? NodeStatus::Success : NodeStatus::Failure;
}

void RandomChoice::OnEnter(BehaviourAgent&) {
    m_chosen = ChooseRandomChild();
}

NodeStatus RandomChoice::Execute(BehaviourAgent& agent) {
    return m_chosen ? m_chosen->Run(agent) : NodeStatus::Success;
}

BehaviourNode* RandomChoice::ChooseRandomChild() {
    return children().empty() ? nullptr : Random::Game().Among(children()).get();
}

void WeightedRandom::OnStart(BehaviourAgent&) {
    m_weights.clear();
    for (auto& child : children()) m_weights.push_back(child->weight());
}

BehaviourNode* WeightedRandom::ChooseRandomChild() {
    float draw = Random::Game().Value();
    // The weights are laid end to end. With 0.4 and 0.3, a draw of 0.6 passes the first, becomes
    // 0.2 and takes the second; 0.8 passes both, and the null makes Execute succeed.
    for (size_t i = 0; i < m_weights.size(); ++i) {
        if (draw < m_weights[i]) return children()[i].get();
        draw -= m_weights[i];
    }
    return nullptr;
}
