/*
 * Aims a weapon, works out the distances at which it is of use and previews a charged shot.
 * SetWeaponAngle with a point turns that point into a target angle within the limits; the other
 * setters apply the target at once or, in the Lerp one, by a share of the way that grows with
 * _aimTime. Steady supplies the frame for the aim and for the direction of both dots and shots, so
 * these agree with each other.
 */
#include <algorithm>
#include <cmath>

#include "engine/physics/Physics.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/RotationBehaviour.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/LaserBehaviour.h"
#include "game/cars/weapons/TrajectoryRenderer.h"

static float Sign(float value) {
    return value < 0 ? -1.0f : 1.0f;
}

/// A mirrored weapon fires mirrored.
float CarPartWeapon::GetWorldScaledRotation(float angle) const {
    return Steady(object()).Vector(Vector2::FromAngle(angle)).Angle();
}

// Gives the piece's place as if the picture node lay exactly on the body: the node's own transform
// is taken out and the body's put in its stead. A shift, turn or stretch of the picture therefore
// does not reach aim or shots. Where the parents are not arranged like this, the plain world
// transform serves.
Matrix CarPartWeapon::Steady(const Object& piece) const {
    const Object* body = _car ? _car->body() : nullptr;
    const Object* picture = object().parent() ? object().parent()->parent() : nullptr;  // above the slot
    if (!body || !picture || picture->parent() != body) return piece.toWorld();
    return body->toWorld() * picture->toWorld().Inverse() * piece.toWorld();
}

// Turning

void CarPartWeapon::SetWeaponAngle(Vector3 globalPosition) {
    _aimTime = 0;
    // The Lerp setter starts from here, so the present angle is kept before the target changes.
    _oldAngle = AngleBetween(0, object().localAngle());
    Vector2 way = globalPosition.flat() - Steady(object()).origin;
    const Object* mount = object().parent();
    float side = mount ? Sign(mount->scale().x) : 1;
    float mountAngle = mount ? mount->angle() * side : 0;
    float angle = AngleBetween(0, Vector2{way.x * side, way.y}.Angle() - mountAngle);
    // Limits count backwards from 180: a minimum of 90 and a maximum of 200 allow -20 to 90, so
    // 120 becomes 90. A full circle needs no clamp.
    if (_maxAngle - _minAngle < 360) angle = std::max(std::min(angle, 180 - _minAngle), 180 - _maxAngle);
    _weaponAngle = angle;
    _slowMoveToAngle = true;
}

void CarPartWeapon::SetWeaponAngle() {
    object().angle(_weaponAngle);
    _slowMoveToAngle = false;
}

void CarPartWeapon::SetWeaponLocalAngle() {
    // A weapon flipped upside down turns the other way for the same local angle, hence the sign.
    object().localAngle(_weaponAngle * Sign(object().scale().y));
    _slowMoveToAngle = false;
}

void CarPartWeapon::SetWeaponLocalAngleLerp() {
    // The barrel holds still while a ray is out.
    if (m_laserBehaviour && m_laserBehaviour->HasLaserRay()) return;
    // One that may not turn all round never takes the way past its limits.
    bool isFree = _maxAngle - _minAngle >= 360;
    // From 170 to -170 a free weapon turns 20, a limited one goes back 340 through 0.
    float way = isFree ? AngleBetween(_oldAngle, _weaponAngle) : _weaponAngle - _oldAngle;
    // Time for the turn grows with its size: 89 degrees at speed 90 take 1 s. The added 1 prevents
    // a division by 0 when there is no way to go.
    float share = Clamp01(_aimTime * _aimSpeed / (std::abs(way) + 1));
    object().localAngle((_oldAngle + way * share) * Sign(object().scale().y));
}

/// Parts that keep their angle to the car, such as the mount, count from where the weapon points now.
void CarPartWeapon::UpdateInitialRotations() {
    Object* root = _car ? _car->body() : nullptr;
    // The present turn is negated to cancel it out in the parts, with the sign reversed on a
    // mirrored weapon.
    float offset = -object().localAngle() * Sign(object().scale().x);
    for (auto& part : m_rotationParts) {
        part->rootTransform(root);
        part->additionalRootAngularOffset(offset);
    }
}

// Distances

void CarPartWeapon::CalculateDistances() {
    if (_weaponDrop > 0) {
        // Range of a throw over level ground: speed 20 at 45 degrees with a fall of 10 reaches 40.
        float fall = std::abs(Physics::gravity().y * _weaponDrop);
        auto range = [&](float speed) {
            return fall > 0 ? speed * speed * std::sin(2 * _weaponAngle * toRadians) / fall : 0;
        };
        bool charges = m_chargeBehaviour && m_chargeBehaviour->CanCharge(ChargeType::Speed);
        m_minEffectiveDistance = range(charges ? m_chargeBehaviour->GetMinSpeed() : _startSpeed);
        m_maxEffectiveDistance =
            std::max(range(charges ? m_chargeBehaviour->GetMaxSpeed() : _startSpeed), hitDistance);
        // Three quarters of the way up: between 20 and 40 this is 35.
        m_suggestedEffectiveDistance = Lerp(m_minEffectiveDistance, m_maxEffectiveDistance, 0.75f);
        return;
    }
    m_minEffectiveDistance = 0;
    m_maxEffectiveDistance = 1000;
    // Stays a little short of where the shot vanishes: a radius of 50 gives 45, and 2 s at speed
    // 30 give 57, so 45 holds.
    if (_despawnRadius > 0) m_maxEffectiveDistance = std::min(m_maxEffectiveDistance, _despawnRadius * 0.9f);
    if (_despawnTime > 0)
        m_maxEffectiveDistance = std::min(m_maxEffectiveDistance, _despawnTime * _startSpeed * 0.95f);
    m_suggestedEffectiveDistance = std::min(hitDistance, m_maxEffectiveDistance);
}

void CarPartWeapon::UpdateTrajectory() {
    if (!m_trajectory) return;
    // Nobody looks over the opponent's shoulder, unless both share the screen.
    auto* series = GameModeManager::Instance();
    bool isShared = series && series->GameMode() == GameMode::LocalMultiplayer;
    bool isShown = _car && (isShared || _car->playerNumber() <= 1) && m_chargeBehaviour &&
                   m_chargeBehaviour->IsCharging();
    // Enabled before the positions are set, because the renderer has dots just while it is on.
    m_trajectory->enabled(isShown);
    if (!isShown) return;
    m_trajectory->UpdatePositions({
        .sourcePosition = GetFirePoint().flat(),
        .direction = Vector2::FromAngle(GetWorldScaledRotation(0)),
        .speed = Charged(ChargeType::Speed, _startSpeed),
        .gravity = Physics::gravity() * _weaponDrop,
        .coneAngle = Charged(ChargeType::BulletAngle, static_cast<float>(_bulletsAngle)),
    });
}
