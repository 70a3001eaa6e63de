// How a car falls apart.

#include "engine/base/Random.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarKilled.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/body/MaterialReplacer.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/core/audio/AudioController.h"

namespace {
float Between(float min, float max) {
    return Random::Game().Range(min, max);
}

/// Across the car, away from its own end.
float Sideways(const Object& piece, float min, float max) {
    // The sign comes from the local x, so a piece at x = -2 is thrown with a force between min and
    // max, one at x = 2 with the same range negated. A piece at exactly 0 counts as being on the
    // positive end.
    return piece.localPosition().x < 0 ? Between(min, max) : -Between(min, max);
}
}  // namespace

// OnFixedStep calls this in its first step with no health left; the _dead flag keeps a second call
// from throwing the parts again.
void Car::Kill() {
    if (_dead) return;
    // Listeners run while the wheels and weapons are still attached and _dead is still false.
    EventManager::Raise(CarKilled(this));
    if (m_dash) m_dash->Cancel();
    movementDirection(0);
    _dead = true;
    AudioController::Stop(GetCloseWeaponAudioSource());
    DetachWheels();
    DetachSecondaryWeapons();
    Body& body = *mainRigidbody();
    if (_alternativeGravity) body.gravityScale(1);  // nothing else pulls a wreck down
    // The push upwards acts up to 3.5 to the side of the body's position, so the wreck spins as it
    // rises.
    body.AddForceAt({0, Between(60000, 80000)}, body.position() + Vector2{Between(-3.5f, 3.5f), 0});
    if (auto* replacer = object().Get<MaterialReplacer>()) replacer->PushMaterial(m_destroyedMaterial);
    // Wherever the wreck falls, it hides nobody who has won.
    if (auto* looks = object().Get<SortingGroup>()) looks->sortingOrder(-1);
    // A dead car's step returns before UpdateStun and UpdateFreeze, so their effects have to be
    // ended here or they would stay on the wreck.
    OnStunEnded();
    OnFreezeEnded();
    UpdateSmoke();
    m_animatedCar->OnDead();
    for (auto& weapon : Weapons())
        if (weapon->chargeBehaviour()) weapon->chargeBehaviour()->OnChargeEnd();
}

void Car::DetachWheels() {
    for (auto& wheel : m_wheels) {
        if (!wheel.IsValid()) continue;
        wheel.part->Detach();
        Object& piece = wheel.part->object();
        // The force is worked out before SetParent, because Sideways reads a local position that
        // depends on the parent.
        Vector2 force = {Sideways(piece, 10000, 20000), Between(10000, 20000)};
        piece.SetParent(&object());
        wheel.part->_rigidbody->AddForce(force);
    }
}

void Car::DetachSecondaryWeapons() {
    for (auto& weapon : Weapons()) {
        if (weapon == mainWeapon()) continue;
        Object& piece = weapon->object();
        // A weapon with a body of its own has it made dynamic and its collider solid; one without
        // gets both here, so the code below can rely on a body.
        if (weapon->_rigidbody) {
            weapon->_rigidbody->kind(Body::Kind::Dynamic);
            if (Collider* collider = weapon->partCollider()) collider->isTrigger(false);
        } else {
            piece.Add<BoxCollider>();
            weapon->_rigidbody = &piece.Add<Body>();
        }
        Body& body = *weapon->_rigidbody;
        Vector2 force = {Sideways(piece, 1000, 2000), Between(10, 100)};
        body.mass(1);
        piece.SetParent(&object());
        body.AddForceAt(force, piece.position().flat() + Vector2{Between(-1, 1), 0});
    }
}
