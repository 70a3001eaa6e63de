#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/cars/body/IGameplayElement.h"

class Body;
class Car;
class Collider;
class GrenadeExplosion;
class WeaponProjectile;

/// A piece of a car with a body and a collider of its own. What touches it is felt by the car.
class CarPart : public Component, public IGameplayElement {
public:
    enum class PartType { Body = 0, Wheel = 1, Weapon = 2, WeaponClose = 3, CriticalZone = 4 };

    Ref<Car> _car;
    PartType _partType = PartType::Body;
    Ref<::Body> _rigidbody;

    GameplayElementMode mode() const override { return m_mode; }
    void mode(GameplayElementMode value) override { m_mode = value; }
    bool isInUI() const override { return m_mode == GameplayElementMode::UI; }
    bool isInGameplay() const override { return m_mode == GameplayElementMode::Gameplay; }

    virtual Collider* partCollider();
    /// Binds the part to its car and to the layers of the car's player.
    virtual void SetCar(Car* car);

    const std::string& partId() const { return m_partId; }
    void partId(const std::string& value) { m_partId = value; }
    const std::string& partName() const { return m_partName; }
    void partName(const std::string& value) { m_partName = value; }
    bool HasFloorCollision() const { return m_floorCollision > 0; }
    bool HasCarCollision() const { return m_carCollision > 0; }

    // A collider on another object may hand its contacts on to these.
    void OnContactBegin(const Contact& contact) override;
    void OnContactStay(const Contact& contact) override;
    void OnContactEnd(const Contact& contact) override;
    void OnTriggerEnter(const Contact& contact) override;
    void OnTriggerStay(const Contact& contact) override;

    static void Describe(auto& part) {
        part("_partType", &CarPart::_partType);
        part("_rigidbody", &CarPart::_rigidbody);
    }

protected:
    /// The physics layer of a car's parts of this kind: "Body", "Wheel", "Weapon".
    static int LayerOf(const Car& car, std::string_view kind);
    static bool IsDangerZone(const Object& object);

    int m_floorCollision = 0;  // things tagged "Floor" that the body touches now
    int m_carCollision = 0;    // parts of other cars
    GameplayElementMode m_mode = GameplayElementMode::Gameplay;
    Ref<Collider> m_collider;
    std::string m_partId;
    std::string m_partName;

private:
    void HitByBullet(Object& bullet);
    void HitByPellet(Object& pellet);
    void HitByExplosion(Object& explosion);
    void TakeHit(WeaponProjectile& projectile);
    float ShareOf(const GrenadeExplosion& effect);
    bool IsProtectedFrom(const GrenadeExplosion& effect);
    static void GainUltimate(int playerNumber, float gain);
};
