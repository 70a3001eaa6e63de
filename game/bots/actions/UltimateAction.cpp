/*
 * Fires the ultimate once the start delay is over, it is ready and IsWanted agrees. Act returns
 * Success only during that delay, and Failure otherwise, even after it has fired.
 */
#include "game/bots/actions/UltimateAction.h"

#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/HealBehaviour.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/Config.h"

static const KnownBehaviour<UltimateAction> known("UltimateAction");

NodeStatus UltimateAction::Act() {
    if (!m_context->canUseUltimate) return NodeStatus::Failure;
    if (m_context->timeSinceTheFightStarted < m_context->settings->shootDelayOnMatchStart)
        return NodeStatus::Success;
    const Car& car = *m_context->botCar;
    CarPartWeapon* ultimate = car.ultimateWeapon();
    // IsWanted comes last because its yes to a healing ultimate also re-evaluates the early-heal
    // choice.
    if (ultimate && m_context->ultimateController->IsUltimateReady(car.playerNumber()) && IsWanted(*ultimate))
        ultimate->Attack(false);
    return NodeStatus::Failure;
}

bool UltimateAction::IsWanted(const CarPartWeapon& ultimate) {
    const Car& car = *m_context->botCar;
    float healing = ultimate.healBehaviour() ? ultimate.healBehaviour()->GetHealing() : 0;
    if (healing > 0) {
        bool isEarly = m_context->willHealMinimalDamage && car._health() < car._maxHealth();
        // With 1000 full health and 300 healing, it waits until health is 700 or less.
        bool isWanted = isEarly || car._health() + healing <= car._maxHealth();
        if (isWanted) AICommons::ReevalHealMinDamage(*m_context);
        return isWanted;
    }
    bool isSyphon = ultimate.explosionTemplate && ultimate.explosionTemplate->isSyphon;
    // An opponent's active syphon holds back other ultimates, but not a syphon of the car's own.
    return WorthToWasteUltimate() && (isSyphon || !m_context->opponentCar->HasSyphonsActive());
}

bool UltimateAction::WorthToWasteUltimate() const {
    constexpr float lost = 0.1f, won = 0.9f;
    float own = m_context->botCar->GetRemainingHealthRatio();
    float opponent = m_context->opponentCar->GetRemainingHealthRatio();
    // At 0.05 against 0.95 it is kept, at 0.05 against 0.5 it is fired.
    return !(own < lost && opponent > won) && !(own > won && opponent < lost);
}
