/*
 * Drives a behaviour tree frame by frame: reInit builds and starts it, OnFrame decides by mode and
 * elapsed time whether an update is due, and Tick carries that out between the two events.
 */
#include "engine/behaviour/BehaviourAgent.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"

static const Known<BehaviourAgent> known("BehaviourAgent");

void BehaviourAgent::reInit() {
    m_blackboard = Get<Blackboard>();
    if (m_behaviourTree) m_root = m_behaviourTree->Make();
    m_isRunning = true;
    m_elapsed = 0;
    if (m_root) m_root->Start(*this);
}

void BehaviourAgent::OnFirstRun() {
    // Others may have started it before its own time.
    if (!m_root) reInit();
}

void BehaviourAgent::OnFrame() {
    if (!m_isRunning || m_updateMode == UpdateMode::Manual) return;
    m_elapsed += Clock::frameTime();
    if (m_updateMode == UpdateMode::AtInterval && m_elapsed < m_updateInterval) return;
    m_elapsed = 0;
    Tick();
}

void BehaviourAgent::Tick() {
    auto root = m_root;
    if (!root) return;
    beforeUpdate();
    // A tree that has ended starts over from None; a Running one keeps its states to go on from.
    if (root->status() != NodeStatus::Running) root->Reset();
    root->Run(*this);
    afterUpdate();
}
