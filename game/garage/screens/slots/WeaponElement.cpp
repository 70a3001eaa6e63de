/*
 * Fills one tile from the parameters that the panel worked out and decides what a tap does: it
 * installs the weapon through the marker that the tile was made for, or shows the weapon's data
 * when there was none.
 */
#include "game/garage/screens/slots/WeaponElement.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/garage/screens/slots/SlotVisual.h"
#include "game/garage/screens/widgets/PartVisual.h"

static const Known<WeaponElement> known("WeaponElement");

void WeaponElement::init(SlotVisual* marker, const WeaponsPanel::ButtonParams& params, WeaponsPanel& panel) {
    m_slot = marker;
    weaponId = params.weaponId;
    prefabId = params.prefabId;
    m_isAvailable = params.isAvailable;
    m_isLocked = params.isLocked;
    m_isInstalled = params.isInstalled;
    m_unlocksAt = params.unlocksAt;
    m_weaponsPanel = &panel;
    if (auto* picture = object().GetBelow<PartVisual>()) {
        picture->updateVisual(prefabId, m_isAvailable);
        picture->object().localScale({100, 100});
    }
    if (Object* lock = object().Child("lock")) {
        lock->active(m_isLocked);
        // The level is counted from 0, so 4 reads as 5 to the player.
        if (auto* level = lock->GetBelow<Label>()) level->text(std::to_string(m_unlocksAt + 1));
    }
    if (Object* mark = object().Child("installed")) mark->active(m_isInstalled);
}

void WeaponElement::OnClick() {
    if (!m_slot) return ShowData();
    if (!m_isAvailable || m_isInstalled || m_isLocked) return;
    // Set before the marker is told, so that a further tap on this tile stops at the test above.
    m_isInstalled = true;
    m_slot->setItem(weaponId, prefabId);
}

void WeaponElement::ShowData() {
    m_weaponsPanel->ShowInfoPopup(weaponId, prefabId);
}
