/*
 * Builds the grid of weapon tiles anew when the selected mount changes or a refresh is asked for.
 * The listed ids are looked up in the config and become parameters, which depend on the machine's
 * level, its installed weapons and the selected mount. Each set of parameters fills one copied
 * tile, which keeps a reference to this panel and comes back to it to open the popup. Until the
 * first run nothing is listed.
 */
#include "game/garage/screens/slots/WeaponsPanel.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/core/ObjectUtilities.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/screens/slots/GarageCar.h"
#include "game/garage/screens/slots/ItemPopup.h"
#include "game/garage/screens/slots/SlotVisual.h"
#include "game/garage/screens/slots/WeaponElement.h"

static const Known<WeaponsPanel> known("WeaponsPanel");

void WeaponsPanel::OnFirstRun() {
    m_hasStarted = true;
    // The machine's view may have had its first run already, and asked in vain.
    populateList();
}

void WeaponsPanel::UpdateWithSlot(SlotVisual* marker) {
    // Kept even before the first run, so that the list made then already fits the mount.
    m_slotVisual = marker;
    populateList();
}

void WeaponsPanel::populateList() {
    constexpr int columns = 4;
    if (!m_hasStarted) return;
    Object& back = *object().Child("weaponsBack");
    TransformExtentions::RemoveAllChildren(back);
    int count = 0;
    for (const ButtonParams& item : getItemsList(car->GetCar())) {
        auto column = static_cast<float>(count % columns), row = static_cast<float>(count / columns);
        // Four tiles to a row: the sixth has a count of 5, so it is in column 1 of row 1, at x =
        // -10 and y = 4.25.
        addWeaponButton(back, item, {(column - 1.4f) * 25, 18 - 13.75f * row, -1});
        ++count;
    }
}

// Gives nothing without a machine. An id without a config is left out, and since tiles are counted
// from the result, it leaves no gap in the grid.
std::vector<WeaponsPanel::ButtonParams> WeaponsPanel::getItemsList(const Car* shown) const {
    std::vector<ButtonParams> items;
    if (!shown) return items;
    int level = CarsManager::GetCarLevel(shown->_carId());
    for (const std::string& id : m_weaponIds) {
        auto* weapon = Config::Instance()->GetWeaponConfig(id);
        if (!weapon) {
            Log::Warning("config not found for {0}", id);
            continue;
        }
        SlotType type = Slot::getTypeFromInt(weapon->type);
        // An unlockLevel of 5 locks the weapon at level 3 but not at 4; unlocksAt is then 4, which
        // the tile shows as 5.
        items.push_back({.weaponId = id,
                         .prefabId = weapon->prefab,
                         .isAvailable = !m_slotVisual || type == m_slotVisual->type(),
                         .isLocked = level < weapon->unlockLevel - 1,
                         .isInstalled = car->isInstalled(id),
                         .type = type,
                         .unlocksAt = weapon->unlockLevel - 1});
    }
    return items;
}

void WeaponsPanel::addWeaponButton(Object& parent, const ButtonParams& params, Vector3 place) {
    Object& tile = Copy(*weaponElement, &parent);
    tile.name(params.weaponId);
    tile.localPosition(place);
    tile.localScale({0.22f, 0.2f});
    tile.Get<WeaponElement>()->init(m_slotVisual, params, *this);
}

void WeaponsPanel::ShowInfoPopup(const std::string& itemId, const std::string& pictureId) {
    ShowPopup(true);
    weaponInfoPopup->GetBelow<ItemPopup>()->Init(car->GetCar()->_carId(), itemId, pictureId);
}

void WeaponsPanel::OnInfoPopupClosed() {
    // A close that comes while the popup is hidden changes nothing.
    if (weaponInfoPopup->active()) ShowPopup(false);
}

void WeaponsPanel::ShowPopup(bool show) {
    bigTouchzone->active(show);
    carElement->active(!show);
    weaponInfoPopup->active(show);
}
