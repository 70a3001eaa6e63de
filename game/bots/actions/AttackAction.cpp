/*
 * Runs every eligible ranged weapon through its own small state machine, one step per tick. A
 * weapon without a decision asks SearchForAttack of the derived class, which calls OnDecideToShoot
 * to set the delay, the charge and the hold time. Process then counts these down in that order and
 * ends in Shoot. A shot kept for a jump raises a flag in the shared jump parameters, which
 * AttackJumpAction reads.
 */
#include "game/bots/actions/AttackAction.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/configuration/Config.h"

// Success means that the bot holds its fire for now. Once the weapons have had their step the
// result is Failure, whatever Process returned for them.
NodeStatus AttackAction::Act() {
    if (m_context->opponentCar->HasSyphonsActive() && !AICommons::ChanceToAttackDuringOpponentSyphon())
        return NodeStatus::Success;
    if (m_context->timeSinceTheFightStarted < m_context->settings->shootDelayOnMatchStart)
        return NodeStatus::Success;
    // Collected once, at the first tick that gets this far, because the entries carry delays and
    // decisions from one tick to the next.
    if (!m_hasWeapons) {
        m_hasWeapons = true;
        for (CarPartWeapon* weapon : m_context->botCar->rangeWeapons())
            if (IsEligible(*weapon)) m_weapons.push_back({weapon, m_context});
    }
    // Cleared in every tick and raised again by Shoot for as long as a weapon waits, so the wish
    // to jump ends with the last waiting weapon.
    isReadyForJump() = false;
    for (auto& params : m_weapons)
        if (params.weapon) Process(params);
    return NodeStatus::Failure;
}

NodeStatus AttackAction::Process(WeaponParams& params) {
    CarPartWeapon& weapon = *params.weapon;
    float dt = params.context->timer.deltaTime;
    // The hold time starts only after the hesitation and the charging. The test for 0 keeps
    // notHolding at -1: a hold of 0.03 with frames of 0.02 goes to 0.01, then to -0.01, and stays
    // there.
    if (params.afterDecisionDelay <= 0 && params.prechargeDuration <= 0 && params.shootHoldDuration >= 0)
        params.shootHoldDuration -= dt;
    bool isHolding = params.shootHoldDuration > 0;
    if (isHolding && weapon.ammo() && weapon.ammo()->GetCurrentAmmo() <= 0) {
        params.shootHoldDuration = WeaponParams::notHolding;
        return NodeStatus::Failure;
    }
    // A reloading weapon stops here, so its hesitation and charging wait, while the hold time
    // above goes on.
    if (!weapon.IsReadyToUse()) {
        params.context->AddDebugOutput(weapon.object().name(), "reloading...");
        return isHolding ? NodeStatus::Running : NodeStatus::Failure;
    }
    if (params.afterDecisionDelay > 0) {
        params.afterDecisionDelay -= dt;
        return NodeStatus::Failure;
    }
    // Shoot clears the decision after the first shot. The test of isHolding is what lets a held
    // weapon go on firing instead of searching again.
    if (params.attackDecisionMade <= WeaponParams::undecided && !isHolding) return SearchForAttack(params);
    return params.prechargeDuration > 0 ? Precharge(params) : Shoot(params);
}

NodeStatus AttackAction::Precharge(WeaponParams& params) {
    params.prechargeDuration -= params.context->timer.deltaTime;
    if (auto* charge = params.weapon->chargeBehaviour()) {
        if (!charge->IsCharging()) charge->OnChargeStart();
        // A weapon that shoots at full charge needn't wait out the rest of the time; the next step
        // goes to Shoot.
        if (charge->ShootOnMaxCharge() && charge->IsMaxCharge()) params.prechargeDuration = 0;
    }
    return NodeStatus::Running;
}

NodeStatus AttackAction::Shoot(WeaponParams& params) {
    CarPartWeapon& weapon = *params.weapon;
    bool waitsForTop = params.jumpAttackDecisionMade && !params.context->jumpParameters.isInHighJumpPoint &&
                       AICommons::WeaponIsEligibleForJump(weapon, params.context->botCar);
    if (waitsForTop) {
        isReadyForJump() = true;
        return NodeStatus::Running;
    }
    weapon.Attack(false);
    params.attackDecisionMade = WeaponParams::undecided;
    auto* charge = weapon.chargeBehaviour();
    if (charge && charge->IsCharging()) charge->OnChargeEnd();
    return params.shootHoldDuration > 0 ? NodeStatus::Running : NodeStatus::Success;
}

// Autoaim and other actions have a flag each, so neither clears what the other has raised.
bool& AttackAction::isReadyForJump() {
    auto& jump = m_context->jumpParameters;
    return IsAutoaim() ? jump.hasAutoaimWeaponReadyForJump : jump.hasRangedWeaponReadyForJump;
}

void AttackAction::OnDecideToShoot(WeaponParams& params, float charge, bool waitingTooLong) {
    const CarPartWeapon& weapon = *params.weapon;
    float delay = params.context->shootDelay;
    params.attackDecisionMade = charge;
    params.jumpAttackDecisionMade = !waitingTooLong && AICommons::WillJumpToShoot(*params.context);
    params.waitingTime = 0;
    // With a shootDelay of 0.4 the bot hesitates for 0.2 to 0.4.
    params.afterDecisionDelay = Random::Game().Range(0.5f * delay, delay);
    if (weapon.ContinuousShoot()) params.shootHoldDuration = GetButtonTime(weapon);
    auto* own = weapon.chargeBehaviour();
    // A longest charge time of 2 and a charge of 0.6 give 1.2.
    params.prechargeDuration = own && own->CanCharge() ? own->GetMaxChargeTime() * charge : 0;
}

// Ten rounds with a reload time of 0.2 take 2, and 2.1 with the margin, so the trigger is held for
// 0.21 to 2.1. If the ammunition runs out earlier, Process ends the hold.
float AttackAction::GetButtonTime(const CarPartWeapon& weapon) {
    if (!weapon.ammo()) return 0;
    float toEmptyIt = weapon.GetReloadTime() * static_cast<float>(weapon.ammo()->GetCurrentAmmo()) * 1.05f;
    return Random::Game().Range(0.1f * toEmptyIt, toEmptyIt);
}

float AttackAction::GetCharge(const WeaponParams& params) const {
    constexpr float slow = 10, nearlyDead = 0.3f;
    auto* own = params.weapon->chargeBehaviour();
    if (!own || !own->CanCharge()) return 0;
    const Car& opponent = *params.context->opponentCar;
    float charge = Random::Game().Range(0.4f, 1.0f);
    // Closes half of the gap to a full charge against a slow target: 0.6 becomes 0.8. If either
    // car is nearly dead, the next step halves that to 0.4, which a binary weapon rounds to 0.
    if (opponent.mainRigidbody()->velocity().Length() < slow) charge += (1 - charge) * 0.5f;
    if (opponent.GetRemainingHealthRatio() < nearlyDead ||
        params.context->botCar->GetRemainingHealthRatio() < nearlyDead)
        charge *= 0.5f;
    return own->IsBinary() ? std::round(charge) : charge;
}
