#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/garage/screens/widgets/ParticleBurst.h"

class Animator;
class Car;
class GameplayToUI;

/// A live machine that cheers when it is upgraded. A ready one is the template "garage/live-car".
class UpgradeableCarContainer : public Component {
public:
    /// At its own level when `forceCarLevel` is below 0.
    Car* RenderCar(const std::string& carId, int forceCarLevel = -1);
    void OnUpgrade();
    /// It comes with an effect.
    void ShowGadget(bool show);
    /// As in a fight, where it stands on the roof only while it works.
    void ShowUltimate();
    void ForceUpdate();

    void OnAuthored() override { m_carUnlockSystems = ParticleBurst::Gather(m_carUnlockVFX); }

    static void Describe(auto& container) {
        container.Needed("m_carRenderer", &UpgradeableCarContainer::m_carRenderer);
        container("m_carUnlockVFX", &UpgradeableCarContainer::m_carUnlockVFX);
        container("m_carUnlockSystems", &UpgradeableCarContainer::m_carUnlockSystems);
        container.Needed("m_animator", &UpgradeableCarContainer::m_animator);
        container.Needed("m_gadgetVfx", &UpgradeableCarContainer::m_gadgetVfx);
    }

private:
    Ref<GameplayToUI> m_carRenderer;
    Ref<Object> m_carUnlockVFX;
    ParticleBurst::Systems m_carUnlockSystems;
    Ref<Animator> m_animator;
    Ref<Object> m_gadgetVfx;
    std::string m_carId;
    Ref<Car> m_car;
};
