/*
 * Shows a drawing from the start of a burst until its own countdown ends. OnBurstStart sets the
 * time and OnFixedStep counts it down; Show by itself sets none.
 */
#include "game/cars/weapons/UltimateVisual.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<UltimateVisual> known("UltimateVisual");

static constexpr float atLeast = 1;
static constexpr float leaves = 0.15f;

void UltimateVisual::OnBurstStart() {
    // A cooldown of 4 gives 4.15 s; the -1 of a shield without an end gives 1.15.
    m_time = std::max(Get<CarPartWeapon>()->GetUltimateCooldown(), atLeast) + leaves;
    Show();
}

void UltimateVisual::Show() {
    m_animator->object().active(true);
    m_animator->SetBool("Leaving", false);
}

void UltimateVisual::OnFixedStep() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    if (m_time <= 0 || !clock) return;
    m_time -= clock->FixedDeltaTime();
    // The last 0.15 s are for the leaving animation, before the object is switched off.
    if (m_time <= leaves) m_animator->SetBool("Leaving", true);
    if (m_time <= 0) m_animator->object().active(false);
}
