/*
 * Steers the car towards the band that the context holds, either world positions or distances to
 * the opponent. Act gets a Course from StayBetween or KeepDistance, lets the nearest danger area
 * override it, then drives and watches for being stuck. Fleeing from inside an area cuts this
 * short with Running, and a course that needs no steering ends in Success before the car is
 * touched. FindDangerArea must run first, because it caches the distance and direction that the
 * other danger methods read.
 */
#include "game/bots/actions/ContinuousMoveToTargetAction.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Body.h"
#include "game/arena/props/PlatformEdge.h"
#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"

static const KnownBehaviour<ContinuousMoveToTargetAction> known("ContinuousMoveToTargetAction");

NodeStatus ContinuousMoveToTargetAction::Act() {
    Car& car = *m_context->botCar;
    if (m_context->opponentCar->IsDead()) return NodeStatus::Failure;
    float near = m_context->targetNearDistance, far = m_context->targetFarDistance;
    float wallDistanceSqr = AICommons::DistanceToClosestWallSquared(*m_context, car.CarTransform());
    Course course =
        m_context->absoluteLocation ? StayBetween(near, far) : KeepDistance(near, far, wallDistanceSqr);
    if (auto* area = m_context->settings->ignoreLava ? nullptr : FindDangerArea()) {
        bool isInside = area->_radius > area->_cachedDistance;
        // Getting out goes before any course. With a syphon the car may stay inside, and it stops
        // there while it has enough to heal.
        if (isInside && !car.HasSyphonsActive()) {
            LeaveDangerArea(*area);
            return NodeStatus::Running;
        }
        if (!isInside) {
            course.direction = AvoidDangerArea(*area, course.direction);
        } else if (WantsToHeal()) {
            m_context->AddDebugOutput("move", "staying inside");
            course.direction = 0;
        }
    }
    if (!course.isSteering) return NodeStatus::Success;
    car.movementDirection(static_cast<float>(course.direction));
    JumpWhenStuck(course.direction);
    return NodeStatus::Failure;
}

/// Two machines can stand wheel against wheel, and an edge can hold one that drives at it. Ice and stuns pass
/// by themselves.
void ContinuousMoveToTargetAction::JumpWhenStuck(int direction) {
    constexpr float patience = 1, still = 1;
    const Car& car = *m_context->botCar;
    bool isStuck = direction != 0 && !car.isFrozen() && !car.isStunned() &&
                   car.mainRigidbody()->velocity().Length() < still;
    // Only an unbroken spell counts: moving at speed 1 or more, having no direction, ice or a stun
    // starts it again from zero. After more than a second the jump is requested on each such run
    // until the car moves.
    m_timeStuck = isStuck ? m_timeStuck + m_context->timer.deltaTime : 0;
    if (m_timeStuck > patience) AICommons::Jump(*m_context);
}

ContinuousMoveToTargetAction::Course ContinuousMoveToTargetAction::StayBetween(float left, float right) {
    // Uses the predicted position, so the car stops steering before it has drifted past. In a band
    // from 28 to 32, a predicted x of 35 gives -1.
    float own = AICommons::PredictedSelfPosition(*m_context).x;
    if (own > right) {
        m_context->AddDebugOutput("move", "to bubble left");
        return {-1};
    }
    if (own < left) {
        m_context->AddDebugOutput("move", "to bubble right");
        return {1};
    }
    m_context->AddDebugOutput("move", "almost inside");
    return {0, false};
}

ContinuousMoveToTargetAction::Course ContinuousMoveToTargetAction::KeepDistance(float near, float far,
                                                                                float wallDistanceSqr) {
    float toOpponent = AICommons::SignedDistanceToOpponent(*m_context);
    float distance = std::abs(toOpponent);
    int toMiddle = Sign(m_context->arena->object().position().x - m_context->botCar->position().x);
    // Too near, with the opponent on the way to the arena's middle, so that backing off leads
    // outwards. With the middle at 0, the bot at 40 and the opponent at 30, both signs are -1 and
    // a near distance above 10 makes it blocked.
    bool isBlocked = distance < near && Sign(toOpponent) == toMiddle;
    // Once cornered, the bot stays so for as long as it is blocked, even when the wall is no
    // longer close. Without that memory it would turn back to the wall after its first steps away
    // from it. Getting past the opponent or reaching the near distance clears it.
    m_isCornered = isBlocked && (m_isCornered || wallDistanceSqr < m_context->minWallDistanceSqr ||
                                 IsTurnedBackSoon(-toMiddle));
    if (distance > far) {
        m_context->AddDebugOutput("move", "to opponent");
        int direction = Sign(toOpponent);
        // With a far end of 50 and a factor of 1.2 the bot dashes from beyond 60, and between 50
        // and 60 it just drives.
        if (distance > far * m_farDashMult) AICommons::Dash(*m_context, false, direction);
        return {direction};
    }
    if (distance >= near) return {0, false};
    if (m_isCornered) {
        m_context->AddDebugOutput("move", "out of the corner");
        // The opponent stands on this side too, so this drives at it and past it.
        return {toMiddle};
    }
    m_context->AddDebugOutput("move", "from opponent");
    int direction = Sign(-toOpponent);
    // With a near end of 20 and a factor of 0.5, it dashes away only when closer than 10.
    if (distance < near * m_nearDashMult) AICommons::Dash(*m_context, false, direction);
    return {direction};
}

bool ContinuousMoveToTargetAction::IsTurnedBackSoon(int side) const {
    constexpr float margin = 2;
    const CustomArena& arena = *m_context->arena;
    float own = AICommons::PredictedSelfPosition(*m_context).x;
    // Measures along the given side, so things behind the bot come out negative and don't count.
    // For a bot at 30 looking to side 1, an object at 36 that is kept 5 away is near, as 6 is less
    // than 5 + 2; one at 29 gives -1.
    auto isNear = [&](const Object& object, float keptAway) {
        float way = (object.position().x - own) * static_cast<float>(side);
        return way > 0 && way < keptAway + margin;
    };
    float fromWalls = m_context->desiredDistanceFromDeathWall;
    for (Object* wall : {arena._deathwallLeft.get(), arena._deathwallRight.get()})
        if (wall && wall->isActiveInTree() && isNear(*wall, fromWalls)) return true;
    for (auto& edge : arena.GetPlatformEdges())
        if (edge && isNear(edge->object(), fromWalls)) return true;
    // Lava turns the bot back only under the conditions in which Act would make it flee, so the
    // same exceptions apply here.
    if (m_context->settings->ignoreLava || m_context->botCar->HasSyphonsActive()) return false;
    return std::ranges::any_of(arena._dangerAreas, [&](auto& area) {
        return area._object && isNear(*area._object, area._radius + _safeDistanceFromDangerArea);
    });
}

// Picks the area whose middle is nearest to the predicted position. Though const, it writes to the
// arena's areas: the result is valid together with its cached values, which are as old as the last
// call.
CustomArena::DangerArea* ContinuousMoveToTargetAction::FindDangerArea() const {
    float own = AICommons::PredictedSelfPosition(*m_context).x;
    CustomArena::DangerArea* nearest = nullptr;
    for (auto& area : m_context->arena->_dangerAreas) {
        if (!area._object) continue;
        float direction = area._object->position().x - own;
        float distance = std::abs(direction);
        // Areas are noticed before the car is in them: with a radius of 10 and a margin of 5, a
        // middle 14 away is found, and Act then treats the car as outside.
        if (distance > area._radius + _safeDistanceFromDangerArea) continue;
        if (nearest && distance > nearest->_cachedDistance) continue;
        area._cachedDistance = distance;
        // Signed, positive when the area lies at a higher x than the car.
        area._cachedDirection = direction;
        nearest = &area;
    }
    return nearest;
}

/// By the shorter way, but never into the corner between the area and a wall.
void ContinuousMoveToTargetAction::LeaveDangerArea(const CustomArena::DangerArea& area) {
    m_context->AddDebugOutput("move", "inside danger zone");
    float fromAreaToWallSqr = AICommons::DistanceToClosestWallSquared(*m_context, *area._object);
    // Both sides are squared. An area of radius 10 with a wall 8 from its middle gives 100 > 64:
    // it reaches the wall, so the way out is towards the arena's middle, even if that is longer.
    bool isBesideWall = area._radius * area._radius > fromAreaToWallSqr;
    float middle = m_context->arena->object().position().x;
    int direction = isBesideWall ? Sign(middle - area._object->position().x) : -Sign(area._cachedDirection);
    m_context->botCar->movementDirection(static_cast<float>(direction));
    m_timeInsideTheArea += m_context->timer.deltaTime;
    // The time is cleared in OnExit, so until then separate stays add up.
    if (m_timeInsideTheArea > m_jumpTime) AICommons::Jump(*m_context);
    AICommons::Dash(*m_context, true, direction);
}

int ContinuousMoveToTargetAction::AvoidDangerArea(const CustomArena::DangerArea& area, int direction) {
    Car& car = *m_context->botCar;
    bool hasSyphon = car.HasSyphonsActive();
    int toArea = Sign(area._cachedDirection);
    // Without a syphon the car stops short of the area; with one it may drive on into it.
    if (direction == toArea) {
        m_context->AddDebugOutput("move", "moving into danger zone");
        if (!hasSyphon) direction = 0;
    } else if (!hasSyphon) {
        m_context->AddDebugOutput("move", "moving out of danger zone");
    } else if (WantsToHeal()) {
        m_context->AddDebugOutput("move", "heal from lava!!");
        direction = toArea;
    }
    bool isDriftingThere = Sign(car.mainRigidbody()->velocity().x) == toArea;
    // Stopping is not enough while the car still slides towards the area, so it steers against the
    // slide: area on the right, direction 0 and velocity 3 give -1. With a syphon it just lets
    // itself slide in.
    if (direction == 0 && isDriftingThere) direction = hasSyphon ? 0 : -toArea;
    return direction;
}

bool ContinuousMoveToTargetAction::WantsToHeal() const {
    constexpr float worthIt = 50;
    // With a maximum of 200, healing is worth it below 150.
    return m_context->botCar->_health() < m_context->botCar->_maxHealth() - worthIt;
}
