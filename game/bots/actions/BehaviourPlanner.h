#pragma once

#include "game/bots/actions/BotAction.h"

/// Decides now and then how far from the opponent the bot wants to be: as its weapons like it, or within its
/// own shield.
class BehaviourPlanner : public BotAction {
public:
    static void Describe(auto& planner) {
        planner("m_decisionCooldown", &BehaviourPlanner::m_decisionCooldown);
        planner("m_closeDistance", &BehaviourPlanner::m_closeDistance);
        planner("m_time", &BehaviourPlanner::m_time);
    }

protected:
    NodeStatus Act() override;

private:
    void DecideAttackPlan();
    bool PrefersCloseWeapon(float distance) const;
    bool HidesInBubble(float distance);
    void KeepDistance(float near, float far);

    float m_decisionCooldown = 0.4f;
    float m_closeDistance = 26;  // nearer than that a close weapon is always the better one
    float m_time = 0;            // until the next decision
};
