#pragma once

#include <string>

#include "engine/graphics/Material.h"
#include "engine/objects/Component.h"

class Car;

/// A machine of the garage that can be chosen: it rolls to its place beside the others, and is dark and
/// locked as long as the player doesn't own it.
class CarSelectButton : public Component {
public:
    /// It is built when it is first seen. A new one stays locked until the garage shows it.
    void SpawnCar(const std::string& carId, bool isNewUnlock);
    const std::string& carId() const { return m_carId; }
    void SetAvailable(bool available);

    /// How many places it stands to the right of the middle.
    void Place(float places);

    static void Describe(auto& button) {
        button.Needed("m_lock", &CarSelectButton::m_lock);
        button.Needed("m_notAvailableMaterial", &CarSelectButton::m_notAvailableMaterial);
        button("m_physicalCarRotationRatio", &CarSelectButton::m_physicalCarRotationRatio);
    }

private:
    void Build();

    std::string m_carId;
    bool m_isAvailable = true;
    Ref<Object> m_lock;
    Ref<Material> m_notAvailableMaterial;
    float m_physicalCarRotationRatio = 1;
    Ref<Car> m_sourceCar;
};
