/*
 * Turns what the physics reports about one piece of a car into effects on the whole car: damage,
 * pushes, kill zones, changes of direction. The tag of the other object picks the case, and
 * bullets, pellets and blasts all end in Car::ApplyDamage. Marks on the projectile or the blast
 * are shared between the parts, so that a hit on several at once counts once. SetCar has to come
 * before the first contact, since the handlers use the car without a test.
 */
#include "game/cars/body/CarPart.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Layers.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/UltimateController.h"

static const Known<CarPart> known("CarPart");

Collider* CarPart::partCollider() {
    // Looked up at the first request and then kept. An object without a collider gives null and is
    // asked again next time.
    if (!m_collider) m_collider = object().Get<Collider>();
    return m_collider;
}

void CarPart::SetCar(Car* car) {
    _car = car;
    object().layer(LayerOf(*car, "Body"));
}

int CarPart::LayerOf(const Car& car, std::string_view kind) {
    static std::string name;  // keeps its memory, since every shot asks
    name = "Player";
    name += std::to_string(car.playerNumber());
    name += kind;
    // Player 1 and "Body" give "Player1Body". A negative result for the name becomes layer 0.
    return std::max(Layers::Named(name), 0);
}

bool CarPart::IsDangerZone(const Object& object) {
    return object.tag() == "DangerZone" || object.tag() == "DangerReverseZone";
}

void CarPart::OnContactBegin(const Contact& contact) {
    if (_partType == PartType::WeaponClose) return;
    Object& other = contact.other->object();
    const std::string& tag = other.tag();
    // The car is sent away from the wall: a part at x = 3 beside a wall at x = 1 gives 1. A
    // "DangerReverseZone" does this at the first touch and then hurts through OnContactStay.
    if (tag == "ReverseWall" || tag == "DangerReverseZone")
        _car->ChangeDirection(object().position().x > other.position().x ? 1 : -1);
    else if (tag == "Floor" && _partType == PartType::Body)
        ++m_floorCollision;
    else if (tag == "Car" && _partType == PartType::Body)
        ++m_carCollision;
    else if (tag == "DeathZone")
        _car->EnterKillZone();
}

void CarPart::OnContactStay(const Contact& contact) {
    Object& other = contact.other->object();
    if (_partType != PartType::WeaponClose && IsDangerZone(other)) _car->InDangerZone(other, &contact);
}

// Has to mirror OnContactBegin, where the body alone counts. A count that misses one end would
// leave the car believing it still touches the floor.
void CarPart::OnContactEnd(const Contact& contact) {
    if (_partType != PartType::Body) return;
    const std::string& tag = contact.other->object().tag();
    if (tag == "Floor") --m_floorCollision;
    if (tag == "Car") --m_carCollision;
}

void CarPart::OnTriggerStay(const Contact& contact) {
    Object& other = contact.other->object();
    // A trigger has no contact points to hand on, so the car takes the damage without sparks.
    if (IsDangerZone(other)) _car->InDangerZone(other, nullptr);
}

void CarPart::OnTriggerEnter(const Contact& contact) {
    if (_partType == PartType::WeaponClose) return;
    Object& other = contact.other->object();
    const std::string& tag = other.tag();
    if (tag == "DeathZone")
        _car->EnterKillZone();
    else if (tag == "Bullet")
        HitByBullet(other);
    else if (tag == "BulletShotgun")
        HitByPellet(other);
    else if (tag == "Explosion")
        HitByExplosion(other);
}

void CarPart::HitByBullet(Object& bullet) {
    auto* projectile = bullet.Get<WeaponProjectile>();
    if (!projectile || projectile->_damageDone) return;
    // A projectile that does no damage on impact still ends here; it just skips the hit.
    if (!projectile->noDamageOnImpact) TakeHit(*projectile);
    projectile->DestroyProjectile(true, bullet.position());
}

void CarPart::HitByPellet(Object& pellet) {
    auto* projectile = pellet.Get<WeaponProjectile>();
    if (!projectile || projectile->_damageDone) return;
    TakeHit(*projectile);
    projectile->DestroyProjectile(true, pellet.position());
}

void CarPart::TakeHit(WeaponProjectile& projectile) {
    _car->ApplyDamage(projectile.damage(), Car::DamageType::Instantaneous, Car::DamageReason::Opponent);
    GainUltimate(projectile.playerNumber(), projectile.ultimateGain());
    // Marked before the projectile is told of its hit, so another part touched in the same step
    // finds it spent.
    projectile._damageDone = true;
    projectile.OnBulletHit();
    _car->PushByForce(projectile.pushForce(), projectile.velocity().x < 0 ? -1 : 1);
}

void CarPart::HitByExplosion(Object& explosion) {
    auto* effect = explosion.Get<GrenadeExplosion>();
    if (!effect || effect->description().damageDone || effect->_damageDoneThisFrame ||
        effect->isDamageOverTime)
        return;
    // Returns before the blast is marked, so a shielded wheel doesn't use it up and an unshielded
    // part can still take the damage.
    if (IsProtectedFrom(*effect)) return;
    const ExplosionDescription& blast = effect->description();
    _car->ApplyDamage(ShareOf(*effect) * blast.damage, Car::DamageType::Instantaneous,
                      Car::DamageReason::Opponent);
    GainUltimate(effect->playerId, blast.ultimateGain);
    // Pushes away from the blast; a car at the very same x goes to the right.
    _car->PushByForce(blast.pushForce, _car->position().x < explosion.position().x ? -1 : 1);
    effect->_damageDoneThisFrame = true;
}

/// All of a blast's damage in its middle, less towards its edge.
float CarPart::ShareOf(const GrenadeExplosion& effect) {
    const ExplosionDescription& blast = effect.description();
    Collider* collider = partCollider();
    if (!collider || blast.explosionMinimalDamagePercent >= 100) return 1;
    Vector2 middle = effect.object().position().flat();
    float distance = Distance(collider->bounds().Nearest(middle), middle);
    // A blast without a range does full damage at its middle and the minimum anywhere else, which
    // avoids dividing by zero.
    float share = blast.range > 0 ? Clamp01(distance / blast.range) : distance > 0 ? 1 : 0;
    // With a range of 4, a distance of 2 and a minimum of 50 percent, the share is 0.5 and the
    // part takes 0.75 of the damage.
    return Lerp(1, blast.explosionMinimalDamagePercent / 100, share);
}

bool CarPart::IsProtectedFrom(const GrenadeExplosion& effect) {
    Vector3 origin = effect.object().position();
    float range = effect.description().range;
    // Wheels and the body ask the shields different questions. Any other kind of part is logged
    // and counts as unprotected.
    switch (_partType) {
        case PartType::Wheel:
            return _car->IsWheelProtectedFromExplosion(origin, range,
                                                       dynamic_cast<CircleCollider*>(partCollider()));
        case PartType::Body:
            return _car->IsCarProtectedFromExplosion(origin, range);
        default:
            Log::Error("testing collision with {0}", object().name());
            return false;
    }
}

void CarPart::GainUltimate(int playerNumber, float gain) {
    // Without an arena the gain is dropped.
    if (ArenaController* arena = ArenaController::m_instance)
        arena->ultimateController->GainUltimateValue(playerNumber, gain);
}
