#pragma once

#include "engine/behaviour/BehaviourNode.h"

/// A node with one child.
class DecoratorNode : public BehaviourNode {
public:
    const std::vector<std::unique_ptr<BehaviourNode>>& children() const override { return m_child; }
    BehaviourNode& child() const { return *m_child.front(); }

private:
    friend class BehaviourTree;
    std::vector<std::unique_ptr<BehaviourNode>> m_child;
};

/// Turns Success into Failure and back.
class Invert : public DecoratorNode {
protected:
    NodeStatus Execute(BehaviourAgent& agent) override;
};

/// Success whenever its child has ended.
class Succeed : public DecoratorNode {
protected:
    NodeStatus Execute(BehaviourAgent& agent) override;
};

/// Runs its child again and again, once a run, whatever comes of it: `count` times, or for ever with 0.
class Repeat : public DecoratorNode {
public:
    static void Describe(auto& repeat) { repeat("count", &Repeat::m_count); }

protected:
    void OnEnter(BehaviourAgent& agent) override { m_done = 0; }
    NodeStatus Execute(BehaviourAgent& agent) override;

private:
    int m_count = 0;
    int m_done = 0;
};
