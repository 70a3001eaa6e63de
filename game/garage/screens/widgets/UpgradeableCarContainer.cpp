/*
 * Shows a live machine in a menu and plays the effects that go with it. `RenderCar` has to come
 * first, since it sets the machine and the id on which the gadget and the ultimate depend; without
 * a machine those two do nothing.
 */
#include "game/garage/screens/widgets/UpgradeableCarContainer.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/Slot.h"
#include "game/cars/weapons/UltimateVisual.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/screens/widgets/ShownCar.h"
#include "game/ui/live/GameplayToUI.h"

static const Known<UpgradeableCarContainer> known("UpgradeableCarContainer");

Car* UpgradeableCarContainer::RenderCar(const std::string& carId, int forceCarLevel) {
    m_carId = carId;
    // Level 0 counts as forced too. The machine shown before is destroyed by `Spawn`, so a pointer
    // returned earlier must not be used after this.
    m_car = &ShownCar::Spawn(*m_carRenderer, carId,
                             forceCarLevel >= 0 ? forceCarLevel : CarsManager::GetCarLevel(carId));
    m_car->isAnimated(true);
    return m_car;
}

void UpgradeableCarContainer::OnUpgrade() {
    ParticleBurst::Replay(m_carUnlockVFX, m_carUnlockSystems);
    m_animator->SetTrigger("Upgrade");
}

void UpgradeableCarContainer::ShowGadget(bool show) {
    const auto* preset = Config::Instance()->GetCarSettings(m_carId);
    if (!m_car || !preset) return;
    // Slots are numbered from 1 in the settings. A 0 becomes a huge index through the cast and
    // fails the range test below.
    auto index = static_cast<size_t>(preset->secondaryWeaponSlot - 1);
    if (index >= m_car->Slots().size() || !m_car->Slots()[index]) return;
    Object& slot = m_car->Slots()[index]->object();
    if (show && slot.parent()) {
        // The effect hangs beside the slot and not in it, so hiding the slot later does not hide
        // the effect.
        Object& effect = Copy(*m_gadgetVfx, slot.parent());
        effect.position(slot.position());
        // The copy is made after `ShownCar::Spawn` has set the machine's layer, so it has to be
        // given the same one.
        effect.SetLayerOfAll(GameplayToUI::layer());
    }
    slot.active(show);
}

void UpgradeableCarContainer::ShowUltimate() {
    auto* weapon = m_car ? m_car->ultimateWeapon() : nullptr;
    if (auto* visual = weapon ? weapon->Get<UltimateVisual>() : nullptr) visual->Show();
}

void UpgradeableCarContainer::ForceUpdate() {
    m_carRenderer->ForceUpdate();
}
