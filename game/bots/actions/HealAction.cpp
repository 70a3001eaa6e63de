/*
 * Finds the car's healing gadget once, then fires it when the missing health exceeds what it
 * heals, or on any damage while willHealMinimalDamage is set.
 */
#include "game/bots/actions/HealAction.h"

#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/HealBehaviour.h"

static const KnownBehaviour<HealAction> known("HealAction");

NodeStatus HealAction::Act() {
    if (!m_searchedForHeal) SearchForHeal();
    const Car& car = *m_context->botCar;
    if (!m_heal || car.IsDead() || m_heal->ReloadTimeLeft() > 0) return NodeStatus::Failure;
    float health = car._health(), full = car._maxHealth();
    bool isEarly = m_context->willHealMinimalDamage && health < full;
    // With 1000 full health and a heal of 200, the car waits at 800 and heals at 799.
    if (!isEarly && health >= full - m_heal->healBehaviour()->GetHealing()) return NodeStatus::Failure;
    m_heal->Attack(false);
    m_context->AddDebugOutput("defence", "healing...");
    AICommons::ReevalHealMinDamage(*m_context);
    return NodeStatus::Success;
}

void HealAction::SearchForHeal() {
    // Set before the search, so a car without a heal is not searched again.
    m_searchedForHeal = true;
    for (CarPartWeapon* gadget : m_context->botCar->gadgets()) {
        if (!gadget->healBehaviour() || gadget->healBehaviour()->GetHealing() <= 0) continue;
        m_heal = gadget;
        m_context->AddDebugOutput("defence", "found the heal");
        return;
    }
}
