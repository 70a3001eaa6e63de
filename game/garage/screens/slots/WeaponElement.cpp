#include "game/garage/screens/slots/WeaponElement.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/garage/screens/slots/SlotVisual.h"
#include "game/garage/screens/widgets/PartVisual.h"

static const Known<WeaponElement> known("WeaponElement");

void WeaponElement::init(SlotVisual* marker, const WeaponsPanel::ButtonParams& params, WeaponsPanel& panel) {
    m_slot = marker;
    m_params = params;
    m_weaponsPanel = &panel;
    if (auto* picture = object().GetBelow<PartVisual>()) {
        picture->updateVisual(params.prefabId, params.isAvailable);
        picture->object().localScale({100, 100});
    }
    if (Object* lock = object().Child("lock")) {
        lock->active(params.isLocked);
        if (auto* level = lock->GetBelow<Label>()) level->text(std::to_string(params.unlocksAt + 1));
    }
    if (Object* mark = object().Child("installed")) mark->active(params.isInstalled);
}

void WeaponElement::OnClick() {
    if (!m_slot) return ShowData();
    if (!m_params.isAvailable || m_params.isInstalled || m_params.isLocked) return;
    m_params.isInstalled = true;
    m_slot->setItem(m_params.weaponId, m_params.prefabId);
}

void WeaponElement::ShowData() {
    m_weaponsPanel->ShowInfoPopup(m_params.weaponId, m_params.prefabId);
}
