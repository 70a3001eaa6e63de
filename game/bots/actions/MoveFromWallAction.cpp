/*
 * Steers by the signed distance to the nearest active death wall: away from it, or towards it
 * while a syphon lasts and enough health is missing. Running means that it has set a direction;
 * Success leaves the movement as it was.
 */
#include "game/bots/actions/MoveFromWallAction.h"

#include <cmath>

#include "game/arena/CustomArena.h"
#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"

static const KnownBehaviour<MoveFromWallAction> known("MoveFromWallAction");

NodeStatus MoveFromWallAction::Act() {
    constexpr float worthHealing = 50, timeToLeave = 1.5f;
    Car& car = *m_context->botCar;
    float toWall = ToNearestWall();
    if (std::abs(toWall) >= m_context->desiredDistanceFromDeathWall) return NodeStatus::Success;
    // A syphon with 1.5 seconds or less left no longer counts, which leaves that time for driving
    // away.
    bool heals = car.SyphonTimeLeft() > timeToLeave;
    if (heals && car._health() >= car._maxHealth() - worthHealing) return NodeStatus::Success;
    car.movementDirection(static_cast<float>(heals ? Sign(toWall) : Sign(-toWall)));
    if (!heals) JumpOff(Sign(toWall));
    m_context->AddDebugOutput("move", heals ? "healing wall!!" : "from wall");
    return NodeStatus::Running;
}

float MoveFromWallAction::ToNearestWall() const {
    float own = AICommons::PredictedSelfPosition(*m_context).x;
    // Stays infinite without an active wall, so Act sees it as far enough away.
    float nearest = INFINITY;
    for (Object* wall : {m_context->arena->_deathwallLeft.get(), m_context->arena->_deathwallRight.get()}) {
        if (!wall || !wall->isActiveInTree()) continue;
        float toWall = wall->position().x - own;
        if (std::abs(toWall) < std::abs(nearest)) nearest = toWall;
    }
    return nearest;
}

/// A machine that has tipped over against the wall stands on it with its wheels, and can't drive away.
void MoveFromWallAction::JumpOff(int side) {
    constexpr float steep = 0.7f;
    if (m_context->botCar->_downVector().x * static_cast<float>(side) > steep) AICommons::Jump(*m_context);
}
