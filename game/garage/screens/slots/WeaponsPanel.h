/*
 * Declares the panel that turns a list of weapon ids into tiles for the selected mount.
 * UpdateWithSlot() stores the mount and lists the weapons again, while UpdateWithCurrentSlot()
 * lists them for the mount already stored, as after a change of what is installed. The list goes
 * through getItemsList(), whose results are handed to the tiles one by one.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/cars/weapons/Slot.h"

class Car;
class GarageCar;
class SlotVisual;

/// The weapons that the slot garage offers, as tiles below its child "weaponsBack".
class WeaponsPanel : public Component {
public:
    struct ButtonParams {
        std::string weaponId;
        std::string prefabId;
        bool isAvailable = false;  // fits the selected mount, or none is selected
        bool isLocked = false;
        bool isInstalled = false;
        SlotType type = SlotType::Weapon;
        int unlocksAt = 0;  // counted from 0
    };

    Ref<Object> weaponElement;
    Ref<GarageCar> car;
    Ref<Object> carElement;
    Ref<Object> weaponInfoPopup;
    Ref<Object> bigTouchzone;

    /// Lists the weapons for a mount, or for none.
    void UpdateWithSlot(SlotVisual* marker);
    void UpdateWithCurrentSlot() { populateList(); }
    void Unselect() { UpdateWithSlot(nullptr); }
    // `shown` gives only the level; what is installed comes from `car` and what fits from the
    // selected mount.
    std::vector<ButtonParams> getItemsList(const Car* shown) const;
    void ShowInfoPopup(const std::string& itemId, const std::string& pictureId);
    void OnInfoPopupClosed();
    static bool isWeaponLocked() { return false; }
    static bool isAvailable() { return true; }

    void OnFirstRun() override;

    static void Describe(auto& own) {
        own.Needed("weaponElement", &WeaponsPanel::weaponElement);
        own.Needed("car", &WeaponsPanel::car);
        own.Needed("carElement", &WeaponsPanel::carElement);
        own.Needed("weaponInfoPopup", &WeaponsPanel::weaponInfoPopup);
        own.Needed("bigTouchzone", &WeaponsPanel::bigTouchzone);
        own("m_weaponIds", &WeaponsPanel::m_weaponIds);
    }

private:
    void populateList();
    void addWeaponButton(Object& parent, const ButtonParams& params, Vector3 place);
    // The popup and the touch zone appear together, and the machine is hidden for as long.
    void ShowPopup(bool show);

    std::vector<std::string> m_weaponIds;
    // Null when no mount is selected; every listed weapon then counts as available.
    Ref<SlotVisual> m_slotVisual;
    // Until this is set, populateList() does nothing.
    bool m_hasStarted = false;
};
