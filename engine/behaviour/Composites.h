#pragma once

#include "engine/behaviour/BehaviourNode.h"

/// A node with any number of children, in order.
class CompositeNode : public BehaviourNode {
public:
    const std::vector<std::unique_ptr<BehaviourNode>>& children() const override { return m_children; }

private:
    friend class BehaviourTree;
    std::vector<std::unique_ptr<BehaviourNode>> m_children;
};

/// Runs its children in order until one doesn't give the status that lets it go on. Goes on from a Running
/// child.
class OrderedNode : public CompositeNode {
protected:
    OrderedNode(NodeStatus goesOn, bool isReactive) : m_goesOn(goesOn), m_isReactive(isReactive) {}
    void OnEnter(BehaviourAgent& agent) override { m_current = 0; }
    NodeStatus Execute(BehaviourAgent& agent) override;

private:
    NodeStatus m_goesOn;
    bool m_isReactive;
    size_t m_current = 0;
};

/// Success when all children succeed, in order.
class Sequence : public OrderedNode {
public:
    Sequence() : OrderedNode(NodeStatus::Success, false) {}
};

/// Success with the first child that succeeds.
class Selector : public OrderedNode {
public:
    Selector() : OrderedNode(NodeStatus::Failure, false) {}
};

/// A sequence that begins with its first child in every run. A later child that was Running is aborted when
/// an earlier one ends the run.
class ReactiveSequence : public OrderedNode {
public:
    ReactiveSequence() : OrderedNode(NodeStatus::Success, true) {}
};

/// A selector that begins with its first child in every run, and aborts like a reactive sequence.
class ReactiveSelector : public OrderedNode {
public:
    ReactiveSelector() : OrderedNode(NodeStatus::Failure, true) {}
};

/// Runs every child in every run, whatever came of it before.
class Parallel : public CompositeNode {
public:
    enum class Result {
        AlwaysRunning,
        AllSucceed,   ///< Failure if one fails, Running while one runs.
        AnySucceeds,  ///< Success if one succeeds, Running while one runs.
    };

    static void Describe(auto& parallel) { parallel("result", &Parallel::m_result); }

protected:
    NodeStatus Execute(BehaviourAgent& agent) override;

private:
    Result m_result = Result::AllSucceed;
};

/// Chooses one child when it is entered and runs that. Success without a choice.
class RandomChoice : public CompositeNode {
protected:
    void OnEnter(BehaviourAgent& agent) override;
    NodeStatus Execute(BehaviourAgent& agent) override;
    /// Null for none.
    virtual BehaviourNode* ChooseRandomChild();

private:
    BehaviourNode* m_chosen = nullptr;
};

/// Each child's weight is its chance; what is left of 1 is the chance of choosing none.
class WeightedRandom : public RandomChoice {
protected:
    void OnStart(BehaviourAgent& agent) override;
    BehaviourNode* ChooseRandomChild() override;

private:
    std::vector<float> m_weights;
};
