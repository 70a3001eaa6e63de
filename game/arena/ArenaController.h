#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/cars/effects/SparklesController.h"
#include "game/core/Order.h"

class Car;
class DangerMetaManager;
class GameplayVFXManager;
class PhysicalBonusController;
class PlayerCarController;
class SpawnController;
class UltimateController;
namespace VPoolManagement {
class Pool;
}

/// The controller of a fight scene. Elsewhere there is none, so whoever needs it asks first.
class ArenaController : public Component {
public:
    static constexpr int order = Order::arena;

    static Ref<ArenaController> m_instance;

    // What cars, weapons and effects use of a fight
    Ref<Car> _player1Car;
    Ref<Car> _player2Car;
    bool _turn = false;       // the arena allows a turn button
    bool _turnWall = false;   // a reverse wall also turns the car to face the other way
    float _centerOfMass = 0;  // added to every car's centre of mass
    Ref<UltimateController> ultimateController;
    Ref<SpawnController> m_spawnController;
    Ref<VPoolManagement::Pool> m_pool;
    Ref<GameplayVFXManager> m_vfxManager;
    Ref<DangerMetaManager> m_dangerMetaManager;
    Ref<SparklesController> m_sparklesController;
    Ref<PhysicalBonusController> m_physicalBonusController;
    std::vector<Ref<PlayerCarController>> m_playerCarControllers;

    /// The car of player 1 for id 1, otherwise that of player 2.
    Car* GetOwnCar(int playerId) const;
    Car* GetOpponentCar(int playerId) const;
    /// The death walls have begun to close in.
    bool DeathWallActivated() const;
    void AddSparklesSpawnRequest(const SparklesController::SparklesSpawnInfo& info);
};
