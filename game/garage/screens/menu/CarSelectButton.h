#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"

class Animator;
class Button;
class Canvas;
class CanvasGroup;
class Car;
class CarScroll;
class GameplayToUI;
class Label;
class Material;
class ParticleSystem;
class ReputationUnlockCondition;
class UpgradeCarWindowOpener;
struct CarVisualsUpdated;
struct NewShardsReceived;

/// The tile of one machine in the garage. The machine is built when the tile is first seen, and rolls with
/// it.
class CarSelectButton : public Component {
public:
    const std::string& carId() const { return m_carId; }
    bool highlighted() const { return m_highlighted; }
    void highlighted(bool value);
    /// For when its upgrade window has closed.
    const std::function<void()>& updateUi() const;
    void updateUi(std::function<void()> callback);
    void SetCarScroll(CarScroll& carScroll);

    /// A new one looks locked until its show.
    void SpawnCar(const std::string& carId, bool isNewUnlock);
    void SetAvailable(bool available);
    bool isAvailable() const { return m_isAvailable; }
    /// A tap then brings it to the middle, instead of opening its window.
    void SetAlternativeBehaviour(bool alternative);
    void EnableButton(bool enable);
    /// Of what a locked one needs.
    void FadeText(float fadeAmount);
    void ChangeOrderInLayers(bool up);

    void OnButtonPress();
    void OpenUpgrade();

    void OnEnable() override;
    void OnLateFrame() override;

    static void Describe(auto& tile) {
        tile.Needed("m_carRenderer", &CarSelectButton::m_carRenderer);
        tile("m_availableMaterial", &CarSelectButton::m_availableMaterial);
        tile.Needed("m_notAvailableMaterial", &CarSelectButton::m_notAvailableMaterial);
        tile.Needed("m_upgradeOpener", &CarSelectButton::m_upgradeOpener);
        tile.Needed("m_animator", &CarSelectButton::m_animator);
        tile.Needed("m_canvas", &CarSelectButton::m_canvas);
        tile.Needed("m_button", &CarSelectButton::m_button);
        tile.Needed("m_lock", &CarSelectButton::m_lock);
        tile.Needed("m_unlockCondition", &CarSelectButton::m_unlockCondition);
        tile.Needed("m_carTitle", &CarSelectButton::m_carTitle);
        tile("m_levelUnlockGroup", &CarSelectButton::m_levelUnlockGroup);
        tile.Needed("m_repUnlock", &CarSelectButton::m_repUnlock);
        tile("m_upgradeParticles", &CarSelectButton::m_upgradeParticles);
        tile("m_evolveParticles", &CarSelectButton::m_evolveParticles);
        tile("m_physicalCarRotationRatio", &CarSelectButton::m_physicalCarRotationRatio);
        tile("m_physicalCarMovementRatio", &CarSelectButton::m_physicalCarMovementRatio);
        tile("OnButtonPress", &CarSelectButton::OnButtonPress);
        tile("OpenUpgrade", &CarSelectButton::OpenUpgrade);
    }

private:
    void ShowUnlockCondition();
    void BuildCar();
    void UpdateAngles();
    void UpdateUpgradeEffects();
    void TakeTouches(bool takes);
    void OnNewShards(const NewShardsReceived&) { UpdateUpgradeEffects(); }
    void OnCarVisualsUpdated(const CarVisualsUpdated& update);

    Ref<GameplayToUI> m_carRenderer;
    Ref<Material> m_availableMaterial;
    Ref<Material> m_notAvailableMaterial;
    Ref<UpgradeCarWindowOpener> m_upgradeOpener;
    Ref<Animator> m_animator;
    Ref<Canvas> m_canvas;
    Ref<Button> m_button;
    Ref<Object> m_lock;
    Ref<CanvasGroup> m_unlockCondition;
    Ref<Label> m_carTitle;  // for one that comes in an offer
    Ref<Object> m_levelUnlockGroup;
    Ref<ReputationUnlockCondition> m_repUnlock;
    Ref<ParticleSystem> m_upgradeParticles;
    Ref<ParticleSystem> m_evolveParticles;
    float m_physicalCarRotationRatio = 1;
    float m_physicalCarMovementRatio = 1;  // the machine's way for a unit of the tile's

    std::string m_carId;
    bool m_highlighted = false;
    bool m_isAvailable = true;
    bool m_alternativeBehaviour = false;
    bool m_availabilityOverride = true;  // off during the unlock show
    bool m_needToSpawnCarDeferred = false;
    Ref<Car> m_sourceCar;
    Ref<CarScroll> m_carScroll;
};
