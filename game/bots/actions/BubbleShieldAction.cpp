/*
 * Fires the bubble gadget once it is reloaded, the car is on the ground without a bubble, and
 * AICommons::NeedShield agrees.
 */
#include "game/bots/actions/BubbleShieldAction.h"

#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/CarPartWeapon.h"

static const KnownBehaviour<BubbleShieldAction> known("BubbleShieldAction");

NodeStatus BubbleShieldAction::Act() {
    auto& shields = m_context->shieldParameters;
    CarPartWeapon* gadget = shields.bubbleShieldGadget;
    // A bubble that travels with the car is not handled here, and canEnableShield is left as it
    // was.
    if (!gadget || gadget->explosionTemplate->stayWithCar) return NodeStatus::Failure;
    Car& car = *m_context->botCar;
    shields.canEnableShield = gadget->ReloadTimeLeft() <= 0 && !car.isInTheAir() && !car.GetBubble();
    if (shields.canEnableShield && AICommons::NeedShield(*m_context)) {
        gadget->Attack(false);
        // The readiness was worked out before the shot, so it is withdrawn by hand for whoever
        // reads it next.
        shields.canEnableShield = false;
    }
    AICommons::ProcessActivationError(*m_context);
    return NodeStatus::Success;
}
