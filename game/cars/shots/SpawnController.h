#pragma once

#include <vector>

#include "game/cars/shots/BulletDescription.h"
#include "game/core/Pool.h"

class Car;

/// What is fired in a frame waits here for the arena's next physics step and then comes into play together,
/// in the order in which it was filed.
class SpawnController : public Component {
public:
    void Spawn(BulletDescription description);
    void Spawn(ExplosionDescription description);

    /// The arena calls it in its own step.
    void CustomFixedUpdate() { HandleRequests(); }
    void HandleRequests();
    void ResetState();

    Pool* pool() const;
    Car* GetCarById(int playerNumber) const;

private:
    void SpawnBullet(const BulletDescription& description);
    void SpawnExplosion(const ExplosionDescription& description);

    std::vector<BulletDescription> m_bulletRequests;
    std::vector<ExplosionDescription> m_explosionRequests;
};
