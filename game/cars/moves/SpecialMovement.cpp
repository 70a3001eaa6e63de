/*
 * Gives the moves their shared car lookup, conditions for use and claim on continuous collision.
 * Enabling registers the move with its car; disabling drops the claim and unregisters it.
 */
#include "game/cars/moves/SpecialMovement.h"

#include "game/cars/body/Car.h"

namespace Gameplay::Cars::SpecialMovements {

Car* SpecialMovement::car() const {
    // Looked up on first need, and again whenever the reference is empty.
    if (!m_car) m_car = object().Get<Car>();
    return m_car;
}

int SpecialMovement::carLevel() const {
    return car()->level();
}

bool SpecialMovement::isMovementAvailableToUse() const {
    return isMovementExists() && !isMovementUsing() && !car()->isStunned() && !car()->isFrozen() &&
           m_isUnlocked;
}

void SpecialMovement::isContinuousCollisionMode(bool value) {
    // Keeps each move to one token at most, and keeps a repeated false from calling Release on
    // null.
    if (value == isContinuousCollisionMode()) return;
    if (value)
        m_collisionModeToken = m_carCollisionModeController->SetContinuousMode();
    else
        std::exchange(m_collisionModeToken, nullptr)->Release();
}

void SpecialMovement::OnEnable() {
    car()->Register(this);
}

void SpecialMovement::OnDisable() {
    isContinuousCollisionMode(false);
    if (Car* own = car()) own->Unregister(this);
}

}  // namespace Gameplay::Cars::SpecialMovements
