#pragma once

#include "game/garage/screens/slots/WeaponsPanel.h"

/// A weapon's tile in the slot garage. It may have the children "lock" and "installed", and a `PartVisual`.
class WeaponElement : public Component {
public:
    std::string weaponId;
    std::string prefabId;

    void init(SlotVisual* marker, const WeaponsPanel::ButtonParams& params, WeaponsPanel& panel);
    /// Installs the weapon; without a selected mount, tells of it.
    void OnClick();
    void ShowData();

    static void Describe(auto& own) { own("OnClick", &WeaponElement::OnClick); }

private:
    Ref<SlotVisual> m_slot;  // selected when the tile was made
    bool m_isAvailable = false;
    bool m_isLocked = false;
    bool m_isInstalled = false;
    int m_unlocksAt = 0;
    Ref<WeaponsPanel> m_weaponsPanel;
};
