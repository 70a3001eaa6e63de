#pragma once

#include <memory>
#include <vector>

#include "engine/behaviour/KnownBehaviour.h"

class BehaviourAgent;

enum class NodeStatus { Failure, Success, Running, None };

/// Decides whether a node may run. It is asked before each execution, also while the node is Running.
class BehaviourConstraint {
public:
    virtual ~BehaviourConstraint() = default;

    virtual bool IsMet(BehaviourAgent& agent) = 0;

    /// The node runs when the answer differs from this.
    bool invert = false;
};

/// Work that goes along with a node while it is active.
class BehaviourService {
public:
    virtual ~BehaviourService() = default;

    virtual void OnEnter(BehaviourAgent& agent) {}
    virtual void OnExecute(BehaviourAgent& agent) {}
    virtual void OnExit(BehaviourAgent& agent) {}
};

/// One step of a behaviour tree. Actions derive from it, describe their fields like components and make
/// themselves known with `static const KnownBehaviour<Wait> known("Wait");`. Their fields live as long as the
/// tree.
///
/// A run calls `OnEnter` unless the node was Running, then `Execute`, and `OnExit` unless the node is Running
/// now. A constraint that fails means Failure without `Execute`, but with `OnExit`. Whatever still runs below
/// a node that has ended is aborted, so that nothing keeps a lock which only its exit opens.
class BehaviourNode {
public:
    BehaviourNode() = default;
    BehaviourNode(const BehaviourNode&) = delete;
    virtual ~BehaviourNode() = default;

    NodeStatus status() const { return m_status; }
    /// What it is worth to a parent that chooses by weight.
    float weight() const { return m_weight; }

    NodeStatus Run(BehaviourAgent& agent);
    /// Ends a Running node with its exit hooks, then what runs below it, and leaves them at None. A node that
    /// is not Running is left alone.
    void Abort(BehaviourAgent& agent);
    /// Back to None with all below, without exits.
    void Reset();
    /// Tells the node and all below that the agent begins.
    void Start(BehaviourAgent& agent);

    virtual const std::vector<std::unique_ptr<BehaviourNode>>& children() const;

protected:
    /// When the agent starts or starts anew; children follow.
    virtual void OnStart(BehaviourAgent& agent) {}
    virtual void OnEnter(BehaviourAgent& agent) {}
    virtual NodeStatus Execute(BehaviourAgent& agent) = 0;
    virtual void OnExit(BehaviourAgent& agent) {}

private:
    friend class BehaviourTree;

    void Leave(BehaviourAgent& agent);

    NodeStatus m_status = NodeStatus::None;
    float m_weight = 0;
    std::vector<std::unique_ptr<BehaviourConstraint>> m_constraints;
    std::vector<std::unique_ptr<BehaviourService>> m_services;
};
