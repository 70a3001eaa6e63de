#pragma once

#include <memory>

#include "engine/behaviour/BehaviourTree.h"
#include "engine/behaviour/Blackboard.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

/// Runs a behaviour tree. The blackboard is the one on the same object.
class BehaviourAgent : public Component {
public:
    enum class UpdateMode { EveryFrame, AtInterval, Manual };

    Ref<BehaviourTree> behaviourTree() const { return m_behaviourTree; }
    /// Counts from the next `reInit` on.
    void setBehaviourTree(Ref<BehaviourTree> tree) { m_behaviourTree = tree; }
    /// Begins with a fresh tree.
    void reInit();

    UpdateMode updateMode() const { return m_updateMode; }
    void updateMode(UpdateMode value) { m_updateMode = value; }
    bool isRunning() const { return m_isRunning; }
    void isRunning(bool value) { m_isRunning = value; }

    /// One update of the tree, in any mode. Nothing without a tree.
    void Tick();
    Event<> beforeUpdate;
    Event<> afterUpdate;

    Blackboard* blackboard() const { return m_blackboard; }
    /// The blackboard as its own class; null when it is another.
    template <class T>
    T* blackboard() const {
        return dynamic_cast<T*>(m_blackboard.get());
    }
    BehaviourNode* root() const { return m_root.get(); }

    void OnFirstRun() override;
    void OnFrame() override;

    static void Describe(auto& agent) {
        agent("behaviourTree", &BehaviourAgent::m_behaviourTree);
        agent("updateMode", &BehaviourAgent::m_updateMode);
        agent("updateInterval", &BehaviourAgent::m_updateInterval);
        agent("beforeUpdate", &BehaviourAgent::beforeUpdate);
        agent("afterUpdate", &BehaviourAgent::afterUpdate);
    }

private:
    Ref<BehaviourTree> m_behaviourTree;
    UpdateMode m_updateMode = UpdateMode::EveryFrame;
    float m_updateInterval = 0.1f;
    Ref<Blackboard> m_blackboard;
    std::shared_ptr<BehaviourNode> m_root;  // a tick holds on to its own tree
    bool m_isRunning = false;
    float m_elapsed = 0;  // since the last update
};
