// How a car drives, rights itself and turns round: its step, and what others ask about it.

#include <cmath>

#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

namespace {
constexpr float recentInput = 0.05f;
constexpr float leastAirInput = 0.1f;
constexpr float groundRayExtra = 1;
constexpr float extraGravity = 19.8f;
constexpr float upsideDown = -0.5f;    // how far up its roof points
constexpr float velocityTurn = 0.95f;  // part of a change of the ground's slope that the velocity follows
constexpr int clearanceRays = 360;
constexpr float clearanceReach = 5;

int Sign(float value) {
    return value > 0 ? 1 : value < 0 ? -1 : 0;
}
}  // namespace

// One physics step of the car. The air answers are forgotten first, so that all questions in this
// step share fresh ones, and a car without health dies before anything drives it. The ground's
// direction has to be known before the car is righted, and the moves run before steering in the
// air and pitching.
void Car::OnFixedStep() {
    if (isInUI()) return;
    m_cachedIsInTheAir.reset();
    m_cachedIsInTheAirWithoutHysteresis.reset();
    if (m_health <= 0) Kill();
    if (_dead) return;

    UpdateWheels();
    TimeController* clock = GameComponentsLocator::Get<TimeController>();
    float dt = clock ? clock->FixedDeltaTime() : 0;
    m_carDeltaTime = dt;
    // While a dash is moving the car, stun and freeze neither hold it nor run down.
    if (!m_dash || !m_dash->isMovementUsing()) {
        // Both are called before either result is tested, so the two times run down together.
        // Joined in one condition, a stun would stop the ice from thawing.
        bool isHeldByStun = UpdateStun(dt);
        bool isHeldByIce = UpdateFreeze(dt);
        if (isHeldByStun || isHeldByIce) return;
    }
    _turnReloadTime -= m_carDeltaTime;
    CalculateDownVector();
    HelpOntoWheels();
    FaceOpponent();
    // A move may end another one's registration.
    for (size_t i = 0; i < m_specialMovements.size(); ++i)
        if (m_specialMovements[i]) m_specialMovements[i]->OnFixedUpdate(m_carDeltaTime);
    SteerInTheAir();
    Pitch();
}

void Car::UpdateWheels() {
    // In the air the wheels keep the last order they were given.
    if (isInTheAir()) return;
    for (auto& wheel : m_wheels) {
        wheel.part->_speed = _maxSpeed;
        wheel.part->_power = _maxPower;
        // Ice comes first: a frozen car's wheels are blocked even if it is also stunned or
        // overturned, where they would otherwise roll freely.
        if (m_isFrozen)
            wheel.part->Block();
        else if (m_movementDirection == 0 || std::isnan(m_movementDirection) || _carOverturned || m_isStunned)
            wheel.part->Neutral();
        else
            wheel.part->Move(m_movementDirection * GetSpeedMultiplier());
    }
}

// Finds which way is down for the car. Each wheel casts a ray along the car's own down, reaching 1
// beyond its scaled radius, and the normals of the hits are averaged. PushByForce and
// HelpOntoWheels rely on the result.
void Car::CalculateDownVector() {
    Vector2 down = -mainRigidbody()->object().up();
    Vector2 sum;
    float count = 0;
    for (auto& wheel : m_wheels) {
        float length = groundRayExtra + wheel.radius * wheel.transform->scale().y;
        if (RayHit hit = Physics::Ray(wheel.transform->position().flat(), down, length, _raycastMask)) {
            sum += hit.normal;
            ++count;
        }
    }
    Body& body = *mainRigidbody();
    // The engine's gravity is off in this mode; the pull along the ground's normal below replaces
    // it, which can hold the car to walls and ceilings.
    if (_alternativeGravity) body.gravityScale(0);
    // With no ground in reach, down is the world's down again, and the extra pull applies in both
    // gravity modes.
    if (count == 0) {
        body.velocity(body.velocity() + Vector2{0, -1} * m_carDeltaTime * extraGravity);
        m_downVector = {0, -1};
        return;
    }
    Vector2 normal = sum / count;
    if (_alternativeGravity) body.velocity(body.velocity() - normal * m_carDeltaTime * extraGravity);
    Vector2 old = m_downVector;
    m_downVector = -normal;
    // On a curve the velocity follows the ground, so a change of 20 degrees turns it by 19. When
    // down was straight down before, as after a flight, nothing is turned and a landing keeps its
    // velocity.
    if (old != Vector2{0, -1})
        body.velocity(body.velocity().Turned(velocityTurn * AngleBetween(old.Angle(), m_downVector.Angle())));
}

void Car::HelpOntoWheels() {
    if (!_turnoverActive) {
        _carOverturnDirection = 0;
        _carOverturned = false;
        return;
    }
    Body& body = *mainRigidbody();
    // A signed angle, 0 when the car stands square on its ground. Its size decides whether help is
    // needed, its sign which way to roll.
    float tilt = AngleBetween(m_downVector.Angle(), (-body.object().up()).Angle());
    if (isInTheAir() && m_bodyPart->HasCarCollision()) {
        // The ground may call for the other way round.
        _carOverturned = false;
        if (std::abs(tilt) >= turnoverAngle) body.AddTorque(-tilt * turnoverForce * m_carDeltaTime);
        // Two can wedge each other off the ground, so every second they hop.
        constexpr float patience = 1.5f, hop = 0.1f, push = 200;
        // The count starts after 1.5 seconds in the air, and the first tenth of each further
        // second lifts the car. At 2.55 seconds airTime is 1.05 with a remainder of 0.05, so it is
        // pushed; at 2.7 it isn't.
        const float airTime = m_wheels.front().part->airTime() - patience;
        if (airTime > 0 && std::fmod(airTime, 1.0f) < hop)
            body.velocity(body.velocity() + Vector2{0, push * m_carDeltaTime});
        return;
    }
    if (!_carOverturned) {
        if (!IsCarOverturned()) return;
        _carOverturned = true;
        // The direction is fixed once when the help begins. Tilt changes sign as the car passes
        // fully upside down, so following it would rock the car back and forth on its roof.
        _carOverturnDirection = -Sign(tilt);
    }
    if (std::abs(tilt) < turnoverAngle) {
        _carOverturnDirection = 0;
        _carOverturned = false;
    } else if (m_bodyPart->HasFloorCollision() || !isInTheAir()) {
        body.AddTorque(std::abs(tilt) * static_cast<float>(_carOverturnDirection) * turnoverForce *
                       m_carDeltaTime);
    }
}

void Car::FaceOpponent() {
    if (!m_opponentCar || !CanTurn()) return;
    bool isOpponentAhead = position().x <= m_opponentCar->position().x;
    // On a ceiling front and back change sides. In a tumble they don't yet: the next turn has to wait.
    if (mainRigidbody()->object().up().y < upsideDown) isOpponentAhead = !isOpponentAhead;
    // m_isFlipped means facing left, so equal values mean the car looks away from its opponent. An
    // opponent at the same x counts as being to the right.
    if (isOpponentAhead == m_isFlipped) Turn();
}

void Car::SteerInTheAir() {
    if (!_allowAirControl || std::abs(m_movementDirection) <= leastAirInput || !isInTheAir()) return;
    Body& body = *mainRigidbody();
    Vector2 velocity = body.velocity();
    // The limit stops further steering but doesn't brake: a car thrown faster than this keeps its
    // speed.
    if (std::abs(velocity.x) >= _maxAirMovementSpeed) return;
    velocity.x += m_movementDirection * GetSpeedMultiplier() * m_carDeltaTime * _airMovementSpeed;
    body.velocity(velocity);
}

void Car::Pitch() {
    if (_rotation == 0) return;
    Body& body = *mainRigidbody();
    float spin = body.angularVelocity();
    // The limit is tested in the direction of the pitch alone, so a spin the other way can be
    // countered however fast it is. With a limit of 100, pitching negative works at a spin of 300
    // and stops at -100.
    if (_rotation < 0 ? spin > -_pitchSpeed : spin < _pitchSpeed)
        body.AddTorque(_rotation * _pitchForce * m_carDeltaTime);
}

// The air

bool Car::isInTheAir() {
    return CheckIsInTheAir(m_cachedIsInTheAir, true);
}

bool Car::isInTheAirWithoutHysteresis() {
    return CheckIsInTheAir(m_cachedIsInTheAirWithoutHysteresis, false);
}

// A car is in the air when all its wheels are, so the search ends at the first one on the ground.
// A car without wheels counts as grounded. The answer is kept until OnFixedStep clears it.
bool Car::CheckIsInTheAir(Air& cache, bool withHysteresis) {
    if (!cache) {
        cache = !m_wheels.empty();
        for (auto& wheel : m_wheels)
            if (!wheel.part->InAir(withHysteresis)) {
                cache = false;
                break;
            }
    }
    return *cache;
}

// Input

void Car::movementDirection(float value) {
    m_movementDirection = value;
    if (TimeController* clock = GameComponentsLocator::Get<TimeController>())
        m_movementDirectionLastTime = clock->FixedTime();
}

float Car::movementDirectionInLastFrames() const {
    TimeController* clock = GameComponentsLocator::Get<TimeController>();
    // An input older than 0.05 seconds counts as released: set at 2.00, it reads 0 at 2.06.
    // Without a clock its age is unknown and the value is returned as it is.
    return clock && clock->FixedTime() - m_movementDirectionLastTime > recentInput ? 0 : m_movementDirection;
}

bool Car::isStopped() const {
    return std::abs(m_movementDirection) < 0.0001f;
}

// Facing

int Car::direction() const {
    return Sign(m_bodyPart->object().localScale().x);
}

bool Car::CanTurn() {
    return !isInTheAir() && _turnReloadTime <= 0 && !m_isStunned && !m_isFrozen;
}

void Car::Turn() {
    Flip();
    _turnReloadTime = turnDelay;
}

// Changes the flag and starts the animation; the scale that direction() reads follows in
// UpdateFlipScale. Unlike Turn, it sets no delay before the next turn.
void Car::Flip() {
    if (_dead) return;
    m_isFlipped = !m_isFlipped;
    m_animatedCar->OnFlip();
}

void Car::UpdateFlipScale() {
    m_bodyPart->object().localScale({m_isFlipped ? -1.0f : 1.0f, 1});
}

void Car::ChangeDirection(int direction) {
    // The direction is mirrored for player 2, so 1 makes that car drive towards -1.
    if (_autoMove) m_movementDirection = static_cast<float>(m_playerNumber == 2 ? -direction : direction);
    ArenaController* arena = ArenaController::m_instance;
    if (arena && arena->_turnWall && (m_movementDirection < 0) != m_isFlipped) Flip();
}

// The surroundings

bool Car::IsCarOverturned() const {
    // A car lying on its roof that can still jump doesn't count as overturned, so it gets no help
    // yet.
    return m_bodyPart->HasFloorCollision() && (!m_jump || !m_jump->isMovementAvailableToUse());
}

// Casts one ray per degree around the point, 360 in each call, so it is costly to ask often. With
// nothing in reach the result is 5, which means "5 or more".
float Car::MinDistance(Vector2 pos) const {
    float nearest = clearanceReach;
    for (int i = 0; i < clearanceRays; ++i)
        if (RayHit hit =
                Physics::Ray(pos, DegreeToVector2(static_cast<float>(i)), clearanceReach, _raycastMask))
            nearest = std::min(nearest, hit.distance);
    return nearest;
}

Vector2 Car::RadianToVector2(float radians) {
    return {std::cos(radians), std::sin(radians)};
}

Vector2 Car::DegreeToVector2(float degrees) {
    return RadianToVector2(degrees * 0.017453292f);
}
