#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/cars/weapons/Slot.h"

class GarageCar;
class Label;
class PartVisual;
class WeaponsPanel;

/// The marker of one mount in the slot garage. It has the children "Lock", "SlotVisual" (the empty mount) and
/// "Selection", and a `PartVisual`.
class SlotVisual : public Component {
public:
    Ref<Slot> slot;

    void init(WeaponsPanel& panel, Slot& mount, GarageCar& car, const std::string& installedPartId,
              int carLevel);
    SlotType type() const { return m_type; }
    void OnClick();
    /// Installs a weapon, which ends the choice.
    void setItem(const std::string& weaponId, const std::string& pictureId);
    void updateItem(const std::string& weaponId, const std::string& pictureId);
    void updateVisual(int carLevel);
    void clearItem();
    void showEmpty(bool show) { m_visual->active(show); }
    void setSelected(bool selected) { m_selection->active(selected); }

    static void Describe(auto& own) { own("OnClick", &SlotVisual::OnClick); }

private:
    Ref<WeaponsPanel> m_weaponsPanel;
    SlotType m_type = SlotType::Weapon;
    Ref<GarageCar> m_car;
    bool m_isLocked = false;
    Ref<Object> m_visual;
    Ref<Object> m_selection;
    Ref<PartVisual> m_partVisual;
    Ref<Object> m_lockVisual;
    Ref<Label> m_unlockText;
};
