/*
 * Shared judgements for a bot's actions, all worked out from the context they are handed.
 * Distances come from the cars' present or predicted places, and chances are drawn from the game's
 * random numbers, which a seed can repeat. Dashes, jumps and mistaken shields are not carried out
 * here: the methods only set requests in the context for other actions to act on.
 */
#include "game/bots/AICommons.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/graphics/Drawable.h"
#include "engine/physics/Body.h"
#include "game/arena/CustomArena.h"
#include "game/arena/props/PlatformEdge.h"
#include "game/bots/BotContext.h"
#include "game/cars/body/Car.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/configuration/Config.h"

// Assumes the speed along x stays as it is: at speed 10, half a second puts the car 5 units ahead.
static Vector2 Predicted(const Car& car, float seconds) {
    return car.position().flat() + Vector2(car.mainRigidbody()->velocity().x * seconds, 0);
}

Vector2 AICommons::PredictedOpponentPosition(const BotContext& context) {
    return Predicted(*context.opponentCar, context.settings->opponentPositionPrediction);
}

Vector2 AICommons::PredictedSelfPosition(const BotContext& context) {
    return Predicted(*context.botCar, context.settings->selfPositionPrediction);
}

float AICommons::SignedDistanceToOpponent(const BotContext& context) {
    // Both cars are looked at ahead of time. If the bot at 0 drives right at 10 and the opponent
    // stands at 20, half a second of prediction gives 15, not 20.
    return PredictedOpponentPosition(context).x - PredictedSelfPosition(context).x;
}

float AICommons::SignedDistanceToNearestDeathWall(const BotContext& context) {
    float own = context.botCar->position().x;
    float toLeft = context.arena->_deathwallLeft->position().x - own;
    float toRight = context.arena->_deathwallRight->position().x - own;
    // The sizes are compared but the signed value is returned: walls at -8 and 5 from the car give
    // 5. If both are equally far, the right one is taken.
    return std::abs(toLeft) < std::abs(toRight) ? toLeft : toRight;
}

float AICommons::DistanceToClosestWallSquared(const BotContext& context, const Object& target) {
    return DistanceToClosestWallSquared(context, target.position().flat());
}

float AICommons::DistanceToClosestWallSquared(const BotContext& context, Vector2 point) {
    // Stays infinite if neither wall has a look to measure, so no wall then seems near.
    float nearest = INFINITY;
    for (Object* wall : {context.arena->_wallLeft.get(), context.arena->_wallRight.get()}) {
        auto* look = wall ? wall->GetBelow<Drawable>() : nullptr;
        if (!look) continue;
        // Left squared to save the root, so callers have to compare it with a squared limit.
        nearest = std::min(nearest, (look->bounds().Nearest(point) - point).SquaredLength());
    }
    return nearest;
}

bool AICommons::WeaponIsEligibleForJump(const CarPartWeapon& weapon, const Car* car) {
    // The shot waits for the top of the jump, so one that has begun counts.
    const auto* jump = car ? car->jump() : nullptr;
    if (!jump || !(jump->isMovementAvailableToUse() || jump->isMovementUsing())) return false;
    // A weapon that has a charge behaviour but can't charge just now is still allowed.
    bool canCharge = weapon.chargeBehaviour() && weapon.chargeBehaviour()->CanCharge();
    return !weapon.HasHomingBehaviour() && !canCharge && !weapon.laserBehaviour();
}

bool AICommons::WillJumpToShoot(const BotContext& context) {
    constexpr float nearest = 15;
    // The chance is drawn only from 15 units on, to either side. Swapping the two tests would use
    // up a random number at close range too and change how seeded fights run.
    return std::abs(SignedDistanceToOpponent(context)) >= nearest &&
           Random::Game().Value() < context.jumpParameters.jumpToShootChance;
}

bool AICommons::ChanceToAttackDuringOpponentSyphon() {
    return Random::Game().Value() < 0.2f;
}

void AICommons::ReevalHealMinDamage(BotContext& context) {
    context.willHealMinimalDamage = Random::Game().Value() <= context.willHealMinimalDamageChance;
}

float AICommons::EstimationModifier(const BotContext& context) {
    // Half the spread goes to each side of 1: a spread of 0.4 gives a factor from 0.8 to 1.2.
    float spread = context.settings->estimationCommonSpread / 2;
    return 1 + Random::Game().Range(-spread, spread);
}

bool AICommons::NeedShield(const BotContext& context) {
    auto& shields = context.shieldParameters;
    return shields.needShieldsAgainstBullets || shields.needShieldsAgainstGrenades ||
           shields.needShieldsAgainstLaser || shields.needShieldsAgainstError;
}

bool AICommons::IgnoresShieldActivation(const BotContext& context) {
    return context.shieldErrorData.willActivateByMistake;
}

bool AICommons::HasUsableShield(const BotContext& context) {
    // A shield that is already up, or around the car, counts even while a mistake is pending; that
    // only rules out one still to be raised.
    return context.botCar->IsShieldOn() || context.botCar->IsInsideShield() ||
           (context.shieldParameters.canEnableShield && !IgnoresShieldActivation(context));
}

void AICommons::ProcessActivationError(BotContext& context) {
    auto& shields = context.shieldParameters;
    auto& error = context.shieldErrorData;
    // Withdrawn at each call, so a mistaken request lasts for one call only.
    shields.needShieldsAgainstError = false;
    // While no shield can be raised the interval stands still, and a pending mistake waits with
    // it.
    if (!shields.canEnableShield) return;
    if (error.currentTime <= 0) {
        // Each interval draws anew whether a mistake comes and at what remaining time. With an
        // interval of 4 and a drawn 1.5, the request comes once the time left is down to 1.5,
        // about 2.5 seconds later.
        error.willActivateByMistake = Random::Game().Value() <= error.activateByMistakeChance;
        error.currentErrorTimer =
            error.willActivateByMistake ? Random::Game().Range(0.0f, error.errorInterval) : 0;
        error.currentTime = error.errorInterval;
        return;
    }
    if (error.currentTime <= error.currentErrorTimer && error.willActivateByMistake) {
        shields.needShieldsAgainstError = true;
        // Cleared so that the mistake comes once an interval, and so that `HasUsableShield` can
        // count on the shield again.
        error.willActivateByMistake = false;
    }
    error.currentTime -= context.timer.deltaTime;
}

void AICommons::Dash(BotContext& context, bool urgent, int direction) {
    auto& dash = context.dashParameters;
    // Each kind looks at its own cooldown, so an urgent dash can pass while the other kind still
    // waits. The cooldowns aren't started here, and a later request replaces the direction of an
    // earlier one.
    if ((urgent ? dash.dashUrgentCooldown : dash.dashInurgentCooldown) > 0) return;
    dash.dashDirection = direction;
    dash.shallUseDash = true;
}

void AICommons::Jump(BotContext& context) {
    context.jumpParameters.shouldContinueJumping = true;
    // Drops what was left of a run-up, so the jump needn't wait for it.
    context.jumpParameters.runDurationBeforeJump = 0;
}
