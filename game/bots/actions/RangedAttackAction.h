#pragma once

#include "game/bots/actions/AttackAction.h"

/// Fires weapons that are aimed by distance.
class RangedAttackAction : public AttackAction {
public:
    static void Describe(auto& action) { action("m_maxWaitingTime", &RangedAttackAction::m_maxWaitingTime); }

protected:
    NodeStatus SearchForAttack(WeaponParams& params) override;
    bool IsEligible(const CarPartWeapon& weapon) const override;

private:
    /// What sends out no shot works at once, so it counts where the opponent is, not where it will be.
    bool IsWithinReach(const CarPartWeapon& weapon) const;
    /// How far to charge, so that the shot falls where the opponent is.
    float ChargeForDistance(const WeaponParams& params, float distance) const;

    float m_maxWaitingTime = 1;  // for a good distance
};
