#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "game/cars/moves/CarCollisionModeController.h"

class Car;

namespace Gameplay::Cars::SpecialMovements {

/// Base of what a car can do besides driving. While switched on it takes part in its car's steps.
class SpecialMovement : public Component {
public:
    /// Called in the car's step, with the car's own step length.
    virtual void OnFixedUpdate(float dt) = 0;
    virtual bool isMovementExists() const { return isOn(); }
    virtual bool isMovementAvailableToUse() const;
    virtual bool isMovementControllingByPlayer() const = 0;
    virtual bool isMovementUsing() const = 0;

    Car* car() const;
    int usageCount() const { return m_usageCount; }
    void IncreaseUsageCount() { ++m_usageCount; }
    void SetUnlocked(bool value) { m_isUnlocked = value; }
    bool IsUnlocked() const { return m_isUnlocked; }

    /// While claimed by any move, the car's bodies never pass through anything thin.
    bool isContinuousCollisionMode() const { return m_collisionModeToken != nullptr; }
    void isContinuousCollisionMode(bool value);

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& movement) {
        movement("m_carCollisionModeController", &SpecialMovement::m_carCollisionModeController);
    }

protected:
    /// The value for the car's level; levels past the end of the list get its last one.
    template <class T>
    T GetProgressionValue(const std::vector<T>& list, T usual) const {
        if (list.empty()) return usual;
        return list[static_cast<size_t>(std::clamp(carLevel(), 0, static_cast<int>(list.size()) - 1))];
    }

private:
    int carLevel() const;

    Ref<CarCollisionModeController> m_carCollisionModeController;
    mutable Ref<Car> m_car;
    int m_usageCount = 0;
    bool m_isUnlocked = false;
    std::shared_ptr<CarCollisionModeController::Token> m_collisionModeToken;
};

}  // namespace Gameplay::Cars::SpecialMovements

using Gameplay::Cars::SpecialMovements::SpecialMovement;
