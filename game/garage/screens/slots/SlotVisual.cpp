/*
 * Runs the marker on one mount of the garage machine. init ties it to the panel, the mount and the
 * machine, finds its parts by child name and shows the first item; it must come before any other
 * call, since the rest uses those pointers. A press goes to the panel and the machine, and a
 * chosen item comes back through setItem, which writes it to the mount.
 */
#include "game/garage/screens/slots/SlotVisual.h"

#include "engine/base/Log.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/garage/screens/slots/GarageCar.h"
#include "game/garage/screens/slots/WeaponsPanel.h"
#include "game/garage/screens/widgets/PartVisual.h"

static const Known<SlotVisual> known("SlotVisual");

void SlotVisual::init(WeaponsPanel& panel, Slot& mount, GarageCar& car, const std::string& installedPartId,
                      int carLevel) {
    m_weaponsPanel = &panel;
    slot = &mount;
    m_type = mount.type;
    m_car = &car;
    // The names must match the children of the marker's prefab, since the results are used without
    // a check.
    m_lockVisual = object().Child("Lock");
    m_visual = object().Child("SlotVisual");
    m_selection = object().Child("Selection");
    m_partVisual = object().GetBelow<PartVisual>(true);
    m_unlockText = m_lockVisual->GetBelow<Label>(true);
    m_visual->Get<SpriteRenderer>()->sortingOrder(3);
    m_visual->Child("inside")->Get<SpriteRenderer>()->color(m_type == SlotType::Gadget ? Color{0, 1, 0, 1}
                                                                                       : Color());

    if (!installedPartId.empty()) {
        // An id without a configuration is logged and the mount stays as it was.
        if (auto* weapon = Config::Instance()->GetWeaponConfig(installedPartId))
            updateItem(installedPartId, weapon->prefab);
        else
            Log::Warning("config not found for {0}", installedPartId);
    }
    updateVisual(carLevel);
}

void SlotVisual::updateVisual(int carLevel) {
    // Levels count from 0 here but from 1 on screen: a mount with unlocksAt 3 is locked at level 2
    // and shows 4.
    m_isLocked = carLevel < slot->unlocksAt;
    m_lockVisual->active(m_isLocked);
    if (m_isLocked) m_unlockText->text(std::to_string(slot->unlocksAt + 1));
    m_partVisual->object().active(!m_isLocked);
}

void SlotVisual::updateItem(const std::string& weaponId, const std::string& pictureId) {
    // The mount is the record that GarageCar::isInstalled reads, so it has to change along with
    // the picture.
    slot->installedWeaponId = weaponId;
    m_partVisual->updateVisual(pictureId, true);
    showEmpty(pictureId.empty());
}

void SlotVisual::setItem(const std::string& weaponId, const std::string& pictureId) {
    // init uses updateItem directly, because Unselect below also acts on the panel and the touch
    // zone, which suits only a choice by the player.
    updateItem(weaponId, pictureId);
    m_car->Unselect();
}

void SlotVisual::clearItem() {
    m_partVisual->updateVisual("", true);
}

void SlotVisual::OnClick() {
    // A locked mount ignores presses, so it can't be selected or given to the panel.
    if (m_isLocked) return;
    m_weaponsPanel->UpdateWithSlot(this);
    m_car->OnSlotPressed(*this);
}
