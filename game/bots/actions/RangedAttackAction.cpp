/*
 * Decides when a weapon aimed by distance should fire and how far to charge it. SearchForAttack
 * either reports a shot through OnDecideToShoot or a missed chance through OnNotShootWhenReady, so
 * each path has to call one of them. Auto-aimed weapons and lasers are left out by IsEligible.
 */
#include "game/bots/actions/RangedAttackAction.h"

#include <cmath>

#include "engine/base/Random.h"
#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"

static const KnownBehaviour<RangedAttackAction> known("RangedAttackAction");

bool RangedAttackAction::IsEligible(const CarPartWeapon& weapon) const {
    return !weapon.autoAim && !weapon.laserBehaviour() && weapon.MaxEffectiveDistance() > 0;
}

NodeStatus RangedAttackAction::SearchForAttack(WeaponParams& params) {
    constexpr float nearPart = 0.8f, tolerance = 4, straight = 0.2f;
    const CarPartWeapon& weapon = *params.weapon;
    params.context->AddDebugOutput(weapon.object().name(), "looking for opponent...");
    if (!weapon.projectileTemplate && !IsWithinReach(weapon)) {
        OnNotShootWhenReady(params);
        return NodeStatus::Failure;
    }
    float distance = std::abs(AICommons::SignedDistanceToOpponent(*params.context));
    float suggested = weapon.AIEffectiveDistance();
    bool canCharge = weapon.chargeBehaviour() && weapon.chargeBehaviour()->CanCharge();
    // With a suggested distance of 20, a weapon that can't charge is too close below 16 and ideal
    // from 16 up to 24.
    bool isTooClose = distance < (canCharge ? weapon.MinEffectiveDistance() : nearPart * suggested);
    bool isIdeal = !isTooClose && distance < suggested + tolerance;
    bool waitsTooLong = params.waitingTime >= m_maxWaitingTime;
    // A shot that hardly drops may be fired from too close, and a chargeable weapon from beyond
    // the suggested distance.
    if (waitsTooLong || isIdeal || (isTooClose && weapon._weaponDrop < straight) ||
        (canCharge && distance > suggested)) {
        OnDecideToShoot(params, ChargeForDistance(params, distance), waitsTooLong);
        return NodeStatus::Success;
    }
    OnNotShootWhenReady(params);
    return NodeStatus::Failure;
}

bool RangedAttackAction::IsWithinReach(const CarPartWeapon& weapon) const {
    Vector2 own = m_context->botCar->position().flat();
    return Distance(own, m_context->opponentCar->position().flat()) <= weapon.hitDistance;
}

float RangedAttackAction::ChargeForDistance(const WeaponParams& params, float distance) const {
    const CarPartWeapon& weapon = *params.weapon;
    auto* own = weapon.chargeBehaviour();
    bool chargesSpeed = own && own->CanCharge(WeaponChargeBehaviour::ParameterType::Speed);
    if (!chargesSpeed || weapon._weaponDrop <= 0) return GetCharge(params);
    float error = params.context->chargeWeaponError;
    // Centred on zero: an error of 0.2 gives -0.1 to 0.1.
    error = Random::Game().Range(0.0f, error) - 0.5f * error;
    params.context->AddDebugOutput("error", "", error);
    float nearest = weapon.MinEffectiveDistance(), farthest = weapon.MaxEffectiveDistance();
    // Keeps the division below from a zero or negative range. Between 10 and 30, a distance of 20
    // gives half a charge before the error.
    if (farthest <= nearest) return 0;
    return Clamp01(error + (distance - nearest) / (farthest - nearest));
}
