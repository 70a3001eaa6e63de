/*
 * Declares the plate for one machine of a team. Its state is the id, the index and the number of
 * plates; the setters store a value and bring the widgets up to date at once. Whether the plate
 * counts as filled isn't stored but asked of the configuration each time, through hasValidCar. A
 * tap goes to the upgrade window when it is filled and to the caller's callback when it is empty.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"

class Animator;
class CarLevelIcon;
class Label;
class Rectangle;
class Slider;
class UpgradeCarWindowOpener;
struct CurrencyVisualUpdate;

/// A place for one machine of a team, with its level and health. A tap opens its upgrade window.
class CarPlate : public Component {
public:
    /// For a tap on an empty plate.
    const std::function<void()>& onSelectCar() const { return m_onSelectCar; }
    // Replaces the earlier callback. It may be empty; then a tap on an empty plate does nothing.
    void onSelectCar(std::function<void()> callback) { m_onSelectCar = std::move(callback); }

    const std::string& carId() const { return m_carId; }
    // Rebuilds the model even when the id is the same, so this also serves to refresh it.
    void carId(const std::string& value);
    bool hasValidCar() const;
    /// Zero-based.
    int index() const { return m_index; }
    void index(int value);
    int platesCount() const { return m_platesCount; }
    void platesCount(int value);

    Rectangle& healthBar() const;
    float healthPercent() const;
    // Handed to the slider as it is, without clamping or scaling here.
    void healthPercent(float value);
    bool showHealth() const;
    void showHealth(bool value);
    void PlayHealthRefill();

    void OnUpgradeButton();

    // Draws whichever id the plate holds at creation, so that the filled and the empty object are
    // never both left as they were.
    void OnCreate() override { Redraw(); }
    void OnEnable() override;

    // The Needed references are used without a check throughout the class.
    static void Describe(auto& plate) {
        plate.Needed("m_active", &CarPlate::m_active);
        plate.Needed("m_innactive", &CarPlate::m_innactive);
        plate.Needed("m_carBoundingBox", &CarPlate::m_carBoundingBox);
        plate.Needed("m_carLevelIcon", &CarPlate::m_carLevelIcon);
        plate.Needed("m_healthSlider", &CarPlate::m_healthSlider);
        plate.Needed("m_upgradeMark", &CarPlate::m_upgradeMark);
        plate.Needed("m_upgradeMarkAnimator", &CarPlate::m_upgradeMarkAnimator);
        plate.Needed("m_upgradeOpener", &CarPlate::m_upgradeOpener);
        plate.Needed("m_indexText", &CarPlate::m_indexText);
        plate.Needed("m_healthAnimator", &CarPlate::m_healthAnimator);
        plate("m_carId", &CarPlate::m_carId);
        plate("m_index", &CarPlate::m_index);
        plate("m_platesCount", &CarPlate::m_platesCount);
        plate("OnUpgradeButton", &CarPlate::OnUpgradeButton);
    }

private:
    void Redraw();
    void UpdateUpgradeMark();
    // Currency affects just the mark, so the model needn't be built again.
    void OnCurrencyVisualUpdate(const CurrencyVisualUpdate&) { UpdateUpgradeMark(); }

    Ref<Object> m_active;
    Ref<Object> m_innactive;  // seen while it is empty
    Ref<Object> m_carBoundingBox;
    Ref<CarLevelIcon> m_carLevelIcon;
    Ref<Slider> m_healthSlider;
    Ref<Object> m_upgradeMark;
    Ref<Animator> m_upgradeMarkAnimator;
    Ref<UpgradeCarWindowOpener> m_upgradeOpener;
    Ref<Label> m_indexText;
    Ref<Animator> m_healthAnimator;
    std::string m_carId;
    int m_index = 0;
    int m_platesCount = 0;
    std::function<void()> m_onSelectCar;
};
