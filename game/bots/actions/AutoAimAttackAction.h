#pragma once

#include <cstdint>

#include "game/bots/actions/AttackAction.h"

/// Fires weapons that aim by themselves, when a car stands in their way.
class AutoAimAttackAction : public AttackAction {
public:
    static void Describe(auto& action) { action("m_raycastMask", &AutoAimAttackAction::m_raycastMask); }

protected:
    bool IsAutoaim() const override { return true; }
    NodeStatus SearchForAttack(WeaponParams& params) override;
    bool IsEligible(const CarPartWeapon& weapon) const override;

private:
    bool SeesCar(const CarPartWeapon& weapon, bool showsRay);

    int m_raycastMask = 0;  // layers that stop its look; 0 for the opponent, the ground and the rest
};
