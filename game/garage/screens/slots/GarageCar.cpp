/*
 * Copies the machine named in LoadingParams under this object and puts a marker on each mount that
 * is not disabled. The markers report presses to the weapons panel and to this class, which keeps
 * one marker selected at most and shows the touch zone that catches a press elsewhere. The mounts
 * themselves hold the installed ids, so later changes through a marker are seen by isInstalled.
 */
#include "game/garage/screens/slots/GarageCar.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/Slot.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/screens/slots/LoadingParams.h"
#include "game/garage/screens/slots/SlotVisual.h"
#include "game/garage/screens/slots/WeaponsPanel.h"
#include "game/garage/screens/widgets/CarStats.h"

static const Known<GarageCar> known("GarageCar");

void GarageCar::OnCreate() {
    constexpr float carScale = 30;
    const std::string& id = LoadingParams::currentPrefabName;
    // Must be set before this object is created, as it is read only here. Without it
    // m_instantiatedCar stays null.
    if (id.empty()) return;
    Car* original = Config::Instance()->GetCarTemplate(id);
    if (!original) return Log::Info("no car stored for this view to show");

    Car& car = Copy(*original, &object());
    CarHelper::DisablePhysicsComponents(car.object());
    car.SetCarId(id);
    car.object().localScale({carScale, carScale});
    car.object().localPosition(Vector3());
    m_instantiatedCar = &car;
    m_level = CarsManager::GetCarLevel(id);
    // The lists are matched by index, so a different count would give mounts the wrong types. The
    // machine then stays visible and GetCar returns it, but it gets no markers and its stats are
    // not updated.
    if (car.Slots().size() != m_slotTypes.size())
        return Log::Error("different number of slots in config and prefab");
    ShowSlots();
    carStats->UpdateForCar(&car);
}

void GarageCar::ShowSlots() {
    for (size_t i = 0; i < m_slotTypes.size(); ++i) {
        Slot& slot = *m_instantiatedCar->Slots()[i];
        slot.setTypeFromInt(m_slotTypes[i]);
        // A mount without an entry is open from level 0.
        slot.unlocksAt = i < m_slotUnlockLevels.size() ? m_slotUnlockLevels[i] : 0;
        // The list may be shorter than the mounts, so the index is tested first. At level 2, a
        // mount that unlocks at 3 starts empty even if an item is listed for it.
        bool isFilled = i < m_installedItems.size() && m_level >= slot.unlocksAt;
        if (slot.type != SlotType::Disabled)
            addSlotVisual(slot.object(), slot, isFilled ? m_installedItems[i] : "");
    }
}

void GarageCar::addSlotVisual(Object& parent, Slot& slot, const std::string& installed) {
    constexpr float markerScale = 0.014f;
    Object& marker = Copy(*slotPrefab, &parent);
    marker.angle(0);
    marker.localScale({markerScale, markerScale});
    marker.localPosition(Vector3());
    marker.Get<SlotVisual>()->init(*weaponsPanel, slot, *this, installed, m_level);
}

void GarageCar::OnFirstRun() {
    // The panel starts with no mount chosen.
    weaponsPanel->UpdateWithSlot(nullptr);
}

bool GarageCar::isInstalled(const std::string& partId) const {
    // False while there is no machine. It compares with what the mounts hold now, not with the
    // initial list.
    return m_instantiatedCar && std::ranges::any_of(m_instantiatedCar->Slots(), [&](auto& slot) {
               return slot->installedWeaponId == partId;
           });
}

void GarageCar::OnSlotPressed(SlotVisual& marker) {
    // Clears the others first, so that the pressed marker alone ends up selected.
    unselectAllSlots();
    marker.setSelected(true);
    ShowTouchZone(true);
}

void GarageCar::unselectAllSlots() {
    for (auto* marker : object().GetAllBelow<SlotVisual>(true)) marker->setSelected(false);
}

void GarageCar::OutsidePress() {
    // The popup hides what this stands in.
    if (!object().parent() || object().parent()->active())
        Unselect();
    else
        weaponsPanel->OnInfoPopupClosed();
}

// Undoes OnSlotPressed and tells the panel too. SlotVisual::setItem also ends here once an item
// has been chosen.
void GarageCar::Unselect() {
    unselectAllSlots();
    ShowTouchZone(false);
    weaponsPanel->Unselect();
}
