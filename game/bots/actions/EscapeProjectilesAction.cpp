/*
 * Works out how close the opponent's shots will come to the car's predicted position and moves the
 * car out of their way. Escape takes the shots in turn and EscapeFrom picks the geometry for a
 * homing, falling or straight one. The last two hand the nearest point to Dodge, which drives,
 * jumps or asks for a shield. The first shot that answers Running ends the round. A decision to
 * drive or jump stays locked until the action exits.
 */
#include "game/bots/actions/EscapeProjectilesAction.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/arena/CustomArena.h"
#include "game/bots/AICommons.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/configuration/Config.h"

static const KnownBehaviour<EscapeProjectilesAction> known("EscapeProjectilesAction");

NodeStatus EscapeProjectilesAction::Escape() {
    Car& car = *m_context->botCar;
    // Cleared on each run, because Dodge only ever sets it and the request would outlive its shot.
    m_context->shieldParameters.needShieldsAgainstBullets = false;
    // Happens once: the list then has two entries, null ones included, so it is not empty again.
    if (m_walls.empty()) {
        m_walls = {m_context->arena->_deathwallLeft, m_context->arena->_deathwallRight};
        m_selfRigidBody = car.mainRigidbody();
    }
    if (car.HasSyphonsActive() || !m_context->dangerMetaManager) return NodeStatus::Success;
    for (WeaponProjectile* projectile : m_context->dangerMetaManager->GetProjectiles()) {
        if (!projectile || projectile->playerNumber() == car.playerNumber()) continue;
        // Only Running stops the search. Success, and the Failure of an arc that stays too low,
        // both lead on to the next shot.
        if (EscapeFrom(*projectile) == NodeStatus::Running) return NodeStatus::Running;
    }
    return NodeStatus::Success;
}

NodeStatus EscapeProjectilesAction::EscapeFrom(const WeaponProjectile& projectile) {
    if (projectile.IsFixedHoming()) return EscapeFromHoming(projectile);
    // EscapeFromParabolic divides by gravity, so without any the shot has to count as straight.
    bool falls = projectile._gravityScale > 0.1f && Physics::gravity().y != 0;
    return falls ? EscapeFromParabolic(projectile) : EscapeFromStraight(projectile);
}

NodeStatus EscapeProjectilesAction::EscapeFromStraight(const WeaponProjectile& projectile) {
    Vector2 place = projectile.object().position().flat();
    Vector2 velocity = projectile.velocity();
    Vector2 own = AICommons::PredictedSelfPosition(*m_context);
    float speedSquared = velocity.SquaredLength();
    if (speedSquared == 0) return NodeStatus::Success;
    // The moment of closest approach: a shot at x 0 with speed 20 is nearest to a car at x 10
    // after 10 * 20 / 400 = 0.5 seconds. It is negative once the shot has passed.
    float time = Dot(own - place, velocity) / speedSquared;
    float noticeTime = m_context->projectileNoticeTimeUpdated;
    // With a notice time of 0.5 anything under 0.15 seconds is too late; the limit never exceeds
    // 0.2. The last test below drops shots that run out before they arrive, with a fifth to spare.
    bool isTooLate = time < std::min(0.3f * noticeTime, 0.2f);
    if (isTooLate || time > noticeTime || time > 1.2f * projectile.timeLeft()) return NodeStatus::Success;
    return Dodge(projectile, place + velocity * time - own, velocity, false);
}

/// Looks at the chord between the points where the shot passes the car's x and the car's height.
NodeStatus EscapeProjectilesAction::EscapeFromParabolic(const WeaponProjectile& projectile) {
    m_context->AddDebugOutput("move", "parabolic projectile");
    Vector2 place = projectile.object().position().flat();
    Vector2 velocity = projectile.body()->velocity();
    Vector2 own = AICommons::PredictedSelfPosition(*m_context);
    float gravity = Physics::gravity().y * projectile._gravityScale;
    if (velocity.x == 0) return NodeStatus::Success;
    // With gravity -10, a rise of 10 and a shot 15 above the car this is 100 + 300 = 400. The root
    // is 20, and the shot comes down to the car's height after (-10 - 20) / -10 = 3 seconds.
    float underRoot = velocity.y * velocity.y - 2 * gravity * (place.y - own.y);
    if (underRoot < 0) return NodeStatus::Failure;  // it never comes as high

    float root = std::sqrt(underRoot);
    float untilLanding = (-velocity.y - root) / gravity;
    if (m_arcNoticeRatio > 0 && untilLanding > m_arcNoticeRatio * m_context->projectileNoticeTimeUpdated)
        return NodeStatus::Success;

    float time = (own.x - place.x) / velocity.x;
    Vector2 above = {own.x, place.y + time * velocity.y + 0.5f * gravity * time * time};
    float onTheWayUp = place.x + (root - velocity.y) / gravity * velocity.x;
    float onTheWayDown = place.x + untilLanding * velocity.x;
    bool isUpNearer = std::abs(onTheWayUp - own.x) < std::abs(onTheWayDown - own.x);
    Vector2 beside = {isUpNearer ? onTheWayUp : onTheWayDown, own.y};
    // Both points and the car form a right triangle, so the foot of the perpendicular lies between
    // them without clamping. With one point 3 above and the other 4 beside, it is 2.4 away. A
    // length of zero means that the arc goes through the car.
    Vector2 chord = beside - above;
    float length = chord.SquaredLength();
    Vector2 nearest = length > 0 ? above + chord * (Dot(own - above, chord) / length) : above;
    if (m_context->assistImage1) m_context->assistImage1->position(nearest);
    return Dodge(projectile, nearest - own, velocity, true);
}

/// It can't be outrun, but led into a wall, past the opponent or over the car.
NodeStatus EscapeProjectilesAction::EscapeFromHoming(const WeaponProjectile& projectile) {
    constexpr float nearWall = 10, nearOpponent = 24, fast = 5;
    float place = projectile.object().position().x;
    for (auto& wall : m_walls) {
        if (!wall || std::abs(place - wall->position().x) >= nearWall) continue;
        DriveAndDash(Side(place - wall->position().x));
        return NodeStatus::Running;
    }
    float fromOpponent = place - AICommons::PredictedOpponentPosition(*m_context).x;
    float speed = m_selfRigidBody->velocity().x;
    if (m_context->enemyHasCloseRangeWeapon && std::abs(fromOpponent) < nearOpponent)
        DriveAndDash(Side(fromOpponent));
    else
        DriveAndDash(Side(std::abs(speed) > fast ? speed : m_context->botCar->position().x - place));
    // Homing shots always claim the run, so those after them in the list have to wait.
    return NodeStatus::Running;
}

NodeStatus EscapeProjectilesAction::Dodge(const WeaponProjectile& projectile, Vector2 toShot,
                                          Vector2 velocity, bool isParabolic) {
    float modifier = m_context->estimationModifier;
    float distance = toShot.Length(), range = projectile.explosionRange();
    if (distance - range > m_context->settings->projectileDangerRadius * modifier) return NodeStatus::Success;
    // A usable shield replaces the dodge, and Success lets the search go on.
    if (AICommons::HasUsableShield(*m_context)) {
        m_context->shieldParameters.needShieldsAgainstBullets = true;
        return NodeStatus::Success;
    }
    m_context->AddDebugOutput("move", "avoiding projectile");
    Vector2 up = m_context->botCar->CarTransform().up();
    double angle = distance > 0 ? std::abs(std::atan2(Cross(up, toShot), Dot(up, toShot))) * toDegrees : 0;
    // Folded into 0 to 90, so a shot below counts like one above: 150 becomes 30.
    if (angle > 90) angle = 180 - angle;
    float escapeRadius = m_context->settings->projectileEscapeRadius * modifier;
    bool isNear = (toShot.y > 0 ? distance : distance - range) < escapeRadius;

    int away = Sign(-toShot.x);
    bool mayJump = true;
    // With the default limits and no lock, a near shot under 15 degrees calls for a jump, one over
    // 45 for driving. In between the car drives first and may jump after m_jumpStartTime; with an
    // arc, only if it drives the way the shot flies.
    if ((angle > m_moveAngleVectorLimit && isNear) || m_moveDecisionLocked) {
        m_escapeTime += m_context->timer.deltaTime;
        m_moveDecisionLocked = true;
        DriveAndDash(away);
        mayJump = m_escapeTime >= m_jumpStartTime && (!isParabolic || away == Sign(velocity.x));
    }
    if ((isNear && angle < m_jumpAngleVectorLimit && mayJump) || m_jumpDecisionLocked) {
        m_jumpDecisionLocked = true;
        AICommons::Jump(*m_context);
        if (m_context->jumpParameters.isInHighJumpPoint) AICommons::Dash(*m_context, true, away);
    }
    return NodeStatus::Running;
}

void EscapeProjectilesAction::DriveAndDash(int direction) {
    m_context->botCar->movementDirection(static_cast<float>(direction));
    AICommons::Dash(*m_context, true, direction);
}
