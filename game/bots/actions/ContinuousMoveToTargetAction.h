#pragma once

#include "game/arena/CustomArena.h"
#include "game/bots/actions/BotAction.h"

/// Drives the bot to where it wants to be, around what hurts on the ground. Failure while it steers, Success
/// when it has arrived.
class ContinuousMoveToTargetAction : public BotAction {
public:
    static void Describe(auto& action) {
        action("_safeDistanceFromDangerArea", &ContinuousMoveToTargetAction::_safeDistanceFromDangerArea);
        action("m_jumpTime", &ContinuousMoveToTargetAction::m_jumpTime);
        action("m_farDashMult", &ContinuousMoveToTargetAction::m_farDashMult);
        action("m_nearDashMult", &ContinuousMoveToTargetAction::m_nearDashMult);
    }

protected:
    NodeStatus Act() override;
    void OnExit(BehaviourAgent& agent) override { m_timeInsideTheArea = 0; }

private:
    /// Where to, and whether the bot has anything to do for it.
    struct Course {
        int direction = 0;
        bool isSteering = true;
    };

    Course StayBetween(float left, float right);
    Course KeepDistance(float near, float far, float wallDistanceSqr);
    /// Whether the bot would soon flee from something on this side: a death wall, an edge, lava.
    bool IsTurnedBackSoon(int side) const;
    CustomArena::DangerArea* FindDangerArea() const;
    void LeaveDangerArea(const CustomArena::DangerArea& area);
    int AvoidDangerArea(const CustomArena::DangerArea& area, int direction);
    void JumpWhenStuck(int direction);
    /// With a syphon on, dangerous ground heals.
    bool WantsToHeal() const;

    float _safeDistanceFromDangerArea = 5;
    float m_jumpTime = 0.8f;      // inside of a danger area until the bot tries a jump
    float m_farDashMult = 1.2f;   // dashes to the opponent from beyond so many times the band's far end
    float m_nearDashMult = 0.5f;  // and away from it when nearer than that part of its near end
    float m_timeInsideTheArea = 0;
    float m_timeStuck = 0;
    bool m_isCornered = false;  // without room behind it, so it drives at the opponent until it is past
};
