#pragma once

#include "game/bots/actions/BotAction.h"

/// Waits on the match clock, which stands still while the fight is paused.
class WaitCorrect : public BotAction {
public:
    static void Describe(auto& wait) { wait("m_duration", &WaitCorrect::m_duration); }

protected:
    void OnEnter(BehaviourAgent& agent) override;
    NodeStatus Act() override;

private:
    MemoryVariable m_duration;
    float m_startTime = 0;
};
