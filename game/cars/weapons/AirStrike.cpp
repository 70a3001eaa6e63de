/*
 * Marks a weapon's shots as an air strike and keeps a pooled highlight on its car. The start of a
 * burst lights it and sets a countdown, which the fixed steps run down until RemoveHighlight gives
 * it back.
 */
#include "game/cars/weapons/AirStrike.h"

#include "engine/objects/Known.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/BulletDescription.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<AirStrike> known("AirStrike");

void AirStrike::ChangeSpawnDescription(BulletDescription& description) {
    description.airStrikeSettings = m_settings;
}

void AirStrike::OnBurstStart() {
    // A burst may begin while the last highlight is still lit; that one must go back to the pool
    // before its pointer is replaced.
    RemoveHighlight();
    Pool* pool = ArenaController::m_instance ? ArenaController::m_instance->m_pool.get() : nullptr;
    if (!pool || !m_highlightTemplate || !m_controller->Car()) return;
    m_vehicleHighlight = pool->GetAndActivate(m_highlightTemplate);
    Object& highlight = m_vehicleHighlight->object();
    highlight.SetParent(m_controller->Car()->body());
    highlight.localAngle(0);
    highlight.localPosition(Vector2{});
    m_activeTime = m_controller->GetUltimateCooldown();
}

void AirStrike::OnFixedStep() {
    if (m_activeTime <= 0) return;
    auto* clock = GameComponentsLocator::Get<TimeController>();
    if (clock) m_activeTime -= clock->FixedDeltaTime();
    if (m_activeTime <= 0) RemoveHighlight();
}

// May be called with nothing lit. Clearing the pointer keeps a highlight from being returned
// twice.
void AirStrike::RemoveHighlight() {
    if (m_vehicleHighlight) m_vehicleHighlight->RemoveToPool();
    m_vehicleHighlight = nullptr;
}
