/*
 * Runs a dash in two stages: Use checks the conditions and sets the state, then the next
 * OnFixedUpdate prepares the bodies and launches them. Later steps hold the speed until
 * TryStopDashing sees a hit or the end of the time. Prepare keeps each body's mass and gravity in
 * m_physicalCache and Restore puts them back, so a dash has to finish through End, as Cancel and
 * OnDisable also do.
 */
#include "game/cars/moves/Dash.h"

#include <cmath>
#include <optional>

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/SpawnController.h"
#include "game/configuration/Config.h"
#include "game/core/audio/AudioController.h"

namespace Gameplay::Cars::SpecialMovements {

static const Known<Dash> known("Dash");

bool Dash::isMovementExists() const {
    return isOn() && m_velocity > 0 && m_dashDuration > 0;
}

bool Dash::isMovementAvailableToUse() const {
    return SpecialMovement::isMovementAvailableToUse() && m_cooldown <= 0;
}

float Dash::cooldownFillPercent() const {
    if (!isMovementExists()) return 0;
    // Without a cooldown it is always full, which also avoids dividing by zero. With 0.5 left of 2
    // the result is 0.75.
    if (m_cooldownDuration <= 0) return 1;
    return 1 - Clamp01(m_cooldown / m_cooldownDuration);
}

float Dash::damage() const {
    const auto* moves = Config::specialMovements();
    return moves ? GetProgressionValue(moves->dashDamageProgression, 0.0f) : 0;
}

// Where to

Vector2 Dash::carWorldDirection() const {
    return car()->CarTransform().toWorld().xAxis.Normalized();
}

float Dash::dashWorldHorisontalDirection() const {
    // A direction of 0 means none was given, and the car's facing decides.
    if (m_worldMovementDirection != 0) return static_cast<float>(m_worldMovementDirection);
    return carWorldDirection().x >= 0 ? 1 : -1;
}

bool Dash::isForwardDashing() const {
    // Both sides ask whether x points right, so a car facing right and sent to -1 dashes
    // backwards.
    return (carWorldDirection().x >= 0) == (dashWorldHorisontalDirection() >= 0);
}

Vector2 Dash::dashWorldDirection() const {
    // The dash stays on the car's axis even when tilted: facing (0.8, 0.6) and sent to -1, it goes
    // along (-0.8, -0.6).
    return isForwardDashing() ? carWorldDirection() : -carWorldDirection();
}

// A dash

int Dash::nextDirection() const {
    // A value of 0 counts as rightwards.
    return car()->movementDirectionInLastFrames() >= 0 ? 1 : -1;
}

void Dash::Use(int movementDirection) {
    if (!isMovementAvailableToUse()) return;
    m_isFirstDashingFrame = m_isDashing = true;
    m_dashTime = 0;
    m_cooldown = m_cooldownDuration;
    if (m_trailEffect) m_trailEffect->active(true);
    // Must be set before isForwardDashing is asked below, since that reads it.
    m_worldMovementDirection = movementDirection;
    IncreaseUsageCount();
    AudioController::Play(AudioIds::Dash);
    car()->animatedCar()->OnDashingStarted(isForwardDashing());
}

void Dash::OnFixedUpdate(float dt) {
    // Counts down during the dash too, as the cooldown starts with Use.
    m_cooldown = std::max(0.0f, m_cooldown - dt);
    if (!m_isDashing) return;
    Body& body = *car()->mainRigidbody();
    if (m_isFirstDashingFrame) {
        StartEffect();
        Prepare();
        // Comes after Prepare, which sets all velocities to zero.
        body.velocity(dashWorldDirection() * m_velocity);
    }
    m_isFirstDashingFrame = false;
    m_dashTime += dt;
    // Only the direction is taken from the physics. A slope may turn the dash, but the speed is
    // brought back to m_velocity in each step.
    if (!TryStopDashing()) body.velocity(body.velocity().Normalized() * m_velocity);
}

bool Dash::TryStopDashing() {
    Vector2 velocity = car()->mainRigidbody()->velocity();
    // The speed was full after the last step, so a big loss means a collision: with m_velocity 20
    // and a part of 0.5, anything under 10 is a hit. This has to be tested before the speed is
    // refilled, or the loss would be hidden.
    bool hasHit = velocity.Length() < m_velocity * m_velocityDecelerationForStopDashing;
    if (!hasHit && m_dashTime < m_dashDuration) return false;
    // A hit stops the car dead, while running out of time leaves it a share of its velocity.
    End(hasHit ? Vector2{} : velocity * m_inertiaAfterDashing);
    if (hasHit) CollisionEffect();
    return true;
}

void Dash::End(Vector2 velocity) {
    m_isDashing = false;
    m_dashTime = 0;
    car()->animatedCar()->OnDashingEnded();
    Restore(velocity);
}

void Dash::Cancel() {
    if (m_isDashing && car()) End(car()->mainRigidbody()->velocity() * m_inertiaAfterDashing);
}

void Dash::OnDisable() {
    Cancel();
    SpecialMovement::OnDisable();
}

/// Makes one rigid piece of body and wheels.
void Dash::Prepare() {
    // Puts back anything still cached from before. Otherwise the zero masses of an earlier dash
    // would be stored as the real ones.
    Restore({});
    float mass = 0;
    auto take = [&](Body& body) {
        m_physicalCache.push_back({&body, body.mass(), body.gravityScale()});
        mass += body.mass();
        body.mass(0);
        body.velocity({});
        body.angularVelocity(0);
        body.gravityScale(0);
    };
    for (CarPartWheel* wheel : car()->wheels()) {
        take(*wheel->_rigidbody);
        wheel->isFixedConnection(true);
    }
    // The main body goes last because taking it zeroes its mass, which is then set from the sum:
    // wheels of 10 and 10 and a body of 80 at 0.5 give 50.
    take(*car()->mainRigidbody());
    car()->mainRigidbody()->mass(mass * m_massPercentInDashing);
    isContinuousCollisionMode(true);
}

void Dash::Restore(Vector2 velocity) {
    for (auto& part : m_physicalCache) {
        if (!part.body) continue;
        part.body->mass(part.mass);
        part.body->gravityScale(part.gravityScale);
        part.body->velocity(velocity);
        part.body->angularVelocity(0);
    }
    // With the cache empty, another Restore changes no masses or velocities.
    m_physicalCache.clear();
    isContinuousCollisionMode(false);
    car()->isFixedJointWheels(false);
}

// What others notice

bool Dash::IsSurface(const Object& object) {
    return object.layer() == Layers::Named("ArenaSurface");
}

/// Dust where the rearmost wheel pushes off.
void Dash::StartEffect() {
    Vector2 direction = dashWorldDirection();
    std::optional<Vector2> rearmost;
    std::vector<Contact> contacts;
    for (CarPartWheel* wheel : car()->wheels()) {
        Physics::ContactsOf(*wheel->circleCollider(), contacts);
        for (const Contact& contact : contacts) {
            if (!IsSurface(contact.other->object())) continue;
            // A negative product means the point lies behind the best so far: dashing along (1,
            // 0), x 2 replaces x 5 because 2 - 5 is below zero.
            for (Vector2 point : contact.points())
                if (!rearmost || Dot(point - *rearmost, direction) < 0) rearmost = point;
        }
    }
    // A car whose wheels touch no arena surface raises no dust.
    if (!rearmost) return;
    // The absolute x keeps the angle within a quarter turn, and the mirrored scale below handles
    // leftward dashes: (-0.8, 0.6) gives about 0.64 radians and a scale of -1.
    float slope = std::atan2(direction.y, std::abs(direction.x));
    EventManager::Raise(SpawnVFX(GameplayVFXManager::vfxType::DashDust, Vector3(*rearmost), slope,
                                 {direction.x < 0 ? -1.0f : 1.0f, 1, 1}));
}

void Dash::CollisionEffect() {
    EventManager::Raise(AddShake(m_shakeAmountOnCollision));
    AudioController::Play(AudioIds::MachineImpact);
    constexpr float halfLength = 3;
    // The clash appears 3 units from the car's position towards the dash, so at the rear when
    // dashing backwards.
    Vector2 end = car()->position().flat() + dashWorldDirection() * halfLength;
    GameplayVFXManager::SpawnVFXAtLocation(m_clash, Vector3(end), 0, {1, 1, 1});
    ArenaController* arena = ArenaController::m_instance;
    // Shake, sound and clash happen on every hit; the explosion also needs its template and an
    // arena.
    if (!m_effectOnCollision || !arena) return;
    auto blow =
        ExplosionDescription::GetPrepared(m_effectOnCollision, car()->playerNumber(), nullptr, false, true);
    blow.SetSerializedDescription(m_effectOnCollisionSettings);
    // Set after the serialized settings, so that the value for the car's level is the one that
    // stands.
    blow.damage = damage();
    arena->m_spawnController->Spawn(blow);
}

}  // namespace Gameplay::Cars::SpecialMovements
