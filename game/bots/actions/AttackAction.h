#pragma once

#include <vector>

#include "game/bots/actions/BotAction.h"

/// Base of the actions that fire ranged weapons. Each weapon goes its own way: the bot decides to shoot,
/// hesitates like a human, charges, holds the trigger of what fires on, or keeps the shot for the top of a
/// jump.
class AttackAction : public BotAction {
protected:
    struct WeaponParams {
        static constexpr float undecided = -1;
        static constexpr float notHolding = -1;

        Ref<CarPartWeapon> weapon;
        BotContext* context = nullptr;
        float waitingTime = 0;                 // ready, but without a decision
        float afterDecisionDelay = 0;          // what is left of the hesitation
        float attackDecisionMade = undecided;  // how far to charge, from 0 to 1
        float shootHoldDuration = notHolding;
        float prechargeDuration = 0;
        bool jumpAttackDecisionMade = false;
    };

    virtual bool IsAutoaim() const { return false; }
    /// Success once it has decided to shoot.
    virtual NodeStatus SearchForAttack(WeaponParams& params) { return NodeStatus::Failure; }
    virtual bool IsEligible(const CarPartWeapon& weapon) const { return false; }

    NodeStatus Act() override;

    void OnDecideToShoot(WeaponParams& params, float charge, bool waitingTooLong);
    void OnNotShootWhenReady(WeaponParams& params) { params.waitingTime += params.context->timer.deltaTime; }
    /// By how both cars stand; 0 for a weapon that can't charge.
    float GetCharge(const WeaponParams& params) const;

private:
    NodeStatus Process(WeaponParams& params);
    NodeStatus Precharge(WeaponParams& params);
    NodeStatus Shoot(WeaponParams& params);
    bool& isReadyForJump();
    static float GetButtonTime(const CarPartWeapon& weapon);

    std::vector<WeaponParams> m_weapons;
    bool m_hasWeapons = false;
};
