#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class Car;
class CarStats;
class Slot;
class SlotVisual;
class WeaponsPanel;

/// The machine of the slot garage, with a marker on each of its mounts. What is installed there is not saved.
class GarageCar : public Component {
public:
    Ref<Object> slotPrefab;
    Ref<WeaponsPanel> weaponsPanel;
    Ref<Object> bigTouchZone;
    Ref<CarStats> carStats;

    /// None when `LoadingParams` names none.
    Car* GetCar() const { return m_instantiatedCar; }
    bool isInstalled(const std::string& partId) const;
    void OnSlotPressed(SlotVisual& marker);
    void OutsidePress();
    void Unselect();
    void ShowTouchZone(bool visible) { bigTouchZone->active(visible); }

    void OnCreate() override;
    void OnFirstRun() override;

    static void Describe(auto& own) {
        own.Needed("slotPrefab", &GarageCar::slotPrefab);
        own.Needed("weaponsPanel", &GarageCar::weaponsPanel);
        own.Needed("bigTouchZone", &GarageCar::bigTouchZone);
        own.Needed("carStats", &GarageCar::carStats);
        own("m_slotTypes", &GarageCar::m_slotTypes);
        own("m_slotUnlockLevels", &GarageCar::m_slotUnlockLevels);
        own("m_installedItems", &GarageCar::m_installedItems);
        own("OutsidePress", &GarageCar::OutsidePress);
    }

private:
    void ShowSlots();
    void addSlotVisual(Object& parent, Slot& slot, const std::string& installed);
    void unselectAllSlots();

    std::vector<int> m_slotTypes;               // one code for each mount, as in the balance rows
    std::vector<int> m_slotUnlockLevels;        // counted from 0
    std::vector<std::string> m_installedItems;  // may be fewer
    Ref<Car> m_instantiatedCar;
    int m_level = 0;
};
